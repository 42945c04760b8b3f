using Zq.Data.Zqtext;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.UI;
using Zq.State.Items;
using Zq.State.Npc;
using Zq.State.Shortcuts;
using Zq.UI.Common;
using Zq.UI.Windows;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    /// <summary>At the first press of the last shortcut: which item of it was worn or used by itself, and who was the target.</summary>
    private (int On, int Target) _before;

    /// <summary>The macro that runs was pressed again: it casts and drinks, and leaves the gear as it is. Each start clears this first.</summary>
    private bool _gearStays;

    private void WireShortcutBar()
    {
        // what the last session left
        (_bar.ForceOn, _bar.Pending) = (false, null);
        WireRepeat();

        // what it asks
        _bar.Icon = ShortcutIcon;
        _bar.TipText = ShortcutTip;
        _bar.Caption = shortcut => shortcut.Type == ShortcutType.Macro ? S.Macros.Find(shortcut.Id)?.Acronym : null;
        _bar.Count = shortcut => ItemOf(shortcut)?.Count ?? 0;
        _bar.CooldownLeft = shortcut => shortcut.Type == ShortcutType.Skill ? (float)S.Skills.CooldownLeft(shortcut.Id) : 0;
        _bar.CooldownTotal = shortcut => shortcut.Type == ShortcutType.Skill ? S.Skills.CooldownTotal.GetValueOrDefault(shortcut.Id) : 0;
        _bar.IsAuto = shortcut => shortcut.Type == ShortcutType.Skill
            ? _repeat.Repeats(shortcut.Id)
            : ItemOf(shortcut) is { } item && S.Inventory.AutoShots.Contains(item.ItemId);

        // what it sends
        _bar.OnUse = PressShortcut;
        _bar.OnNote = AddChat;
        _bar.OnPlace = slot => PlaceShortcut(slot, _pendType, _pendId, _pendLv);
        _bar.OnDrop = DropOnBar;
        _bar.OnMall = OpenCarriedShop;
        _bar.OnForceAttack = () =>
        {
            _bar.ForceOn = !_bar.ForceOn;
            AddChat(_bar.ForceOn ? "强制攻击：开" : "强制攻击：关");
        };
        ZqGui.OnDiscard = Discard;
    }

    /// <summary>
    /// Across, the bar stands between the places of chat and menu bar, or over the menu bar on a screen too narrow for that;
    /// upright it ends above the menu bar where that has been moved under it.
    /// </summary>
    private void DrawShortcuts()
    {
        const float left = ChatWnd.Left + ChatWnd.Width + 4;
        var home = ZqGui.WithGrip(MenuBar.Home);
        var between = new Rect(left, 0, home.X - 4 - left, ZqGui.ScreenH);
        _bar.Room = ZqGui.Scr(between.W > 0.9f * ShortcutBar.RowW ? between : new Rect(left, 0, ZqGui.ScreenW - 4 - left, home.Y));

        Rect bar = _bar.ScreenRect, menu = _menu.ScreenRect;
        _bar.BottomLimit = bar.W > 0 && menu.W > 0 && bar.X < menu.Right && menu.X < bar.Right ? menu.Y - 4 : 0;
        _bar.Draw(S.Shortcuts);
    }

    private void PressShortcut(Shortcut shortcut)
    {
        var undoes = UndoesFirst(shortcut);
        var underWay = S.Macros.Runner is { Running: { } macro, Step: var step } && macro.Id == shortcut.Id && step < macro.Cmds.Count;
        if (undoes && (shortcut.Type != ShortcutType.Macro || underWay)) return;
        UseShortcut(shortcut);
        // One that goes from weapon to weapon ends with the same one however often it is pressed, and its spells need them.
        _gearStays |= undoes && ItemsOf(shortcut).Where(item => item?.Type2 == InventoryItem.Weapon).Distinct().Count() < 2;
    }

    /// <summary>A second press doesn't switch back what the first has switched. What the server has refused may be hammered, and so may a fight.</summary>
    private bool UndoesFirst(Shortcut shortcut)
    {
        var items = ItemsOf(shortcut);
        var on = items.FindIndex(item => item != null && (item.Equipped || S.Inventory.AutoShots.Contains(item.ItemId)));
        if (Gui.Event!.ClickCount == 1) _before = (on, S.Target.AimId);
        else if (shortcut.Type == ShortcutType.Action)
            return (ActionId)shortcut.Id switch
            {
                ActionId.Attack or ActionId.NextTarget or ActionId.PickUp => false,
                ActionId.Assist => S.Target.AimId != _before.Target,
                _ => !PetWnd.Commands(shortcut.Id),
            };
        return on != _before.On || items.Exists(item => item != null && S.Inventory.Dressing.WaitsLast(item.ObjectId));
    }

    private List<InventoryItem?> ItemsOf(Shortcut shortcut) =>
        shortcut.Type == ShortcutType.Macro ? S.Macros.Find(shortcut.Id)?.Cmds.ConvertAll(ItemOf) ?? [] : [ItemOf(shortcut)];

    private InventoryItem? ItemOf(Shortcut? shortcut) => shortcut?.Type == ShortcutType.Item ? S.Inventory.Items.GetValueOrDefault(shortcut.Id) : null;

    private Texture? ShortcutIcon(Shortcut shortcut) => shortcut.Type switch
    {
        ShortcutType.Item when ItemOf(shortcut) is { } item => UiTex.ItemIcon(item.ItemId),
        ShortcutType.Skill => UiTex.Get(Names.SkillIcon(shortcut.Id)),
        ShortcutType.Action => UiTex.Get(Names.Action(shortcut.Id)?.Icon),
        ShortcutType.Macro => MacroWnd.IconOf(S.Macros.Find(shortcut.Id)?.Icon ?? 0),
        _ => null,
    };

    private string[]? ShortcutTip(Shortcut shortcut) => shortcut.Type switch
    {
        ShortcutType.Item when ItemOf(shortcut) is { } item => [ItemLabel(item)],
        ShortcutType.Action when Names.Action(shortcut.Id) is { } action => [action.Name],
        ShortcutType.Skill => SkillTip(shortcut.Id, S.Skills.Find(shortcut.Id)?.Level ?? shortcut.Level),
        _ => null,
    };

    private static string[] SkillTip(int id, int level)
    {
        var name = Texts.SkillName(Names.Skill, id);
        var kind = Texts.SkillKind(Names.SkillMagic(id));
        return [$"{name}  Lv {level}", kind, .. Names.SkillTipLines(id, level) ?? []];
    }

    private void PlaceShortcut(int slot, ShortcutType type, int id, int level)
    {
        ShortcutRequests.Register(S, type, slot, id, level);
        _bar.Pending = null;
    }

    private void DropOnBar(int slot, ZqGui.DragItem dragged)
    {
        switch (dragged.Kind)
        {
            case ZqGui.DragItem.FromBag: PlaceShortcut(slot, ShortcutType.Item, dragged.Id, 0); break;
            case ZqGui.DragItem.Skill: PlaceShortcut(slot, ShortcutType.Skill, dragged.Id, dragged.Level); break;
            case ZqGui.DragItem.FromBar when dragged.FromSlot != slot: MoveShortcut(dragged, slot); break;
        }
    }

    /// <summary>Onto a filled slot the two change places.</summary>
    private void MoveShortcut(ZqGui.DragItem dragged, int slot)
    {
        var there = S.Shortcuts.Slots.GetValueOrDefault(slot);
        ShortcutRequests.Register(S, (ShortcutType)dragged.ScType, slot, dragged.Id, dragged.Level);
        if (there != null) ShortcutRequests.Register(S, there.Type, dragged.FromSlot, there.Id, there.Level);
        else DeleteShortcut(dragged.FromSlot);
    }

    private void DeleteShortcut(int slot)
    {
        ShortcutRequests.Delete(S, slot);
        S.Shortcuts.Slots.Remove(slot);
    }

    /// <summary>Something was let go where nothing took it.</summary>
    private void Discard(ZqGui.DragItem dragged)
    {
        if (dragged.Kind == ZqGui.DragItem.FromBar && !_bar.Locked) DeleteShortcut(dragged.FromSlot);
        if (dragged.Kind != ZqGui.DragItem.FromBag || ZqGui.LayerAt(Gui.Event!.ScreenPointer) != null) return;
        if (!S.Inventory.Items.TryGetValue(dragged.Id, out var item)) return;
        if (item.Equipped) AddChat("身上穿着的东西不能丢，要先脱下来");
        else _itemOps.AskFor(item, ItemOp.Drop);
    }

    private void OpenCarriedShop()
    {
        if (S.Inventory.FindByItemId(_bar.MallIconItem) is { } item) ItemRequests.Use(S, item.ObjectId);
        else NpcRequests.Click(S, "bypass -h shadowmall home");
    }
}
