/*
 * Draws the enchant dialog from the state it is handed and reports what the player wants through
 * callbacks. The normal path is to put in an item with OnPut, perhaps a helper with OnPutSupport,
 * then press the button, which only starts a timed bar. When the bar is full, Advance raises
 * OnEnchant, and the state's Waiting flag keeps the dialog busy until the result is in. The window
 * keeps only the bar and the list's row itself; the item, helper and result are read from
 * EnchantItemState on each Draw.
 */
using System.Numerics;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.State.Items;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The dialog of an enchant scroll: scroll, item and helper in their slots, and under them what can be put in next.</summary>
public sealed class ItemEnchantWnd
{
    private const string Layout = "ItemEnchantWnd", SlotFrame = "RefineryWnd.refineslot_item";
    /// <summary>
    /// The first two are the size of the dialog alone; CandidatesH is added below it while there is
    /// a list to show.
    /// </summary>
    private const float Width = 265, Height = 237, CandidatesH = 124;
    private const double ProgressSeconds = 2.2, ResultSeconds = 8;

    private static readonly WindowFrame Frame = new("物品强化", "物品强化", Width, Height, MiddleWithCandidates) { Layout = Layout };
    private static readonly List<InventoryItem> Nothing = [];

    public Rect ScreenRect;
    public Func<int, string> ItemName = _ => "";

    /// <summary>With the object id.</summary>
    public Action<int>? OnPut, OnPutSupport;

    public Action? OnEnchant, OnCancel;

    /// <summary>
    /// The second argument of both filters is the scroll's item id, which keeps the scroll itself
    /// out of the lists.
    /// </summary>
    private readonly BagList _targets = new((item, scroll) => item.IsGear && item.ItemId != scroll, BagList.WornFirst);
    private readonly BagList _supports;
    private int _row;

    /// <summary>The running bar, and the item that it was started for: no other is ever enchanted by it.</summary>
    private (double Start, int Target)? _progress;

    /// <summary>
    /// Built here and not at the field, because the filter calls IsSupport on this instance, which
    /// a field initializer can't do.
    /// </summary>
    public ItemEnchantWnd() => _supports = new BagList((item, scroll) => item.ItemId != scroll && IsSupport(item));

    /// <summary>Nothing but its name tells a helper from other goods.</summary>
    public bool IsSupport(InventoryItem item) => item.Type2 == InventoryItem.Other && ItemName(item.ItemId).Contains("辅助");

    public void Draw(EnchantItemState? enchant, InventoryState? inv)
    {
        ScreenRect = default;
        // Must come before Advance below, which sends the request: a bar whose item was swapped or
        // whose dialog was closed is dropped here and can't run to its end.
        if (enchant is not { Open: true } || _progress?.Target != enchant.TargetObj) _progress = null;
        if (enchant is not { Open: true }) return;

        var choosesTarget = enchant is { TargetObj: 0, Waiting: false };
        var candidates = Candidates(enchant, inv);
        // While an item is to be chosen the band shows even if nothing fits; for helpers it shows
        // only when there are some, as a helper is optional.
        var more = choosesTarget || candidates.Count > 0 ? CandidatesH : 0;
        using var w = Frame.Draw(true, ref ScreenRect, moreHeight: more);
        if (w.Closed)
        {
            Cancel();
            return;
        }

        // Cuts the candidates' band off again, so the elements keep their places whether or not
        // the frame has grown.
        var dialog = w.R with { H = w.R.H - more };
        var scroll = inv?.FindByItemId(enchant.ScrollItemId);
        var target = inv?.Items.GetValueOrDefault(enchant.TargetObj);
        Kit.Group(El(dialog, "Groupbox1", 5, 35, 254, 145));
        ZqGui.Tex(El(dialog, "BackPattern", 9, 39, 246, 137), "RefineryWnd.RefineWnd_back_pattern", new Color(1, 1, 1, 0.5f));
        Slots(dialog, enchant.ScrollItemId, scroll?.Count ?? 0, target, inv?.Items.GetValueOrDefault(enchant.SupportObj));
        var (text, color) = Instruction(enchant, target);
        ZqGui.ParagraphCenter(El(dialog, "InstructionTxt", 14, 142, 238, 30), text, color);
        Kit.Group(El(dialog, "Groupbox2", 5, 185, 254, 17));
        // More than drawing: Advance raises OnEnchant in the call that finds the bar full. The
        // instruction above was chosen before that, so it still shows the running text in that
        // call.
        ZqGui.Gauge(El(dialog, "EnchantProgress", 10, 190, 244, 7), "Attribute_Earth", Advance(enchant), 1);

        var ready = target != null && scroll != null && !enchant.Waiting && _progress == null;
        // The button stands first in the condition so that it is drawn even when not ready; a
        // press then does nothing.
        if (ZqGui.Button(El(dialog, "EnchantBtn", 48, 204, 84, 27), "强化") && ready) _progress = (Time.RealNow, enchant.TargetObj);
        // The list is skipped in the call that cancels, so the same click can't also put an item
        // in.
        if (ZqGui.Button(El(dialog, "ExitBtn", 133, 204, 84, 27), "取消")) Cancel();
        else if (more > 0 && inv != null) CandidateList(w.R.Below(dialog.H), candidates, choosesTarget);
    }

    /// <summary>The same place whether or not the candidates show.</summary>
    private static Vector2 MiddleWithCandidates(float w, float h) =>
        new((ZqGui.ScreenW - w) / 2, MathF.Max(20, (ZqGui.ScreenH - ZqGui.TopSize(Layout, Width, Height).H - CandidatesH) / 2));

    /// <summary>Elements lie against the dialog without its candidates.</summary>
    private static Rect El(Rect dialog, string name, float x, float y, float w, float h) => ZqGui.L(Layout, name, dialog, dialog.At(x, y, w, h));

    private List<InventoryItem> Candidates(EnchantItemState enchant, InventoryState? inv)
    {
        // Follows the steps of the dialog: nothing while waiting, then gear until an item is in,
        // then helpers until one is in, then nothing. Nothing is one shared list and must stay
        // empty.
        if (inv == null || enchant.Waiting) return Nothing;
        if (enchant.TargetObj == 0) return _targets.Of(inv, enchant.ScrollItemId);
        return enchant.SupportObj == 0 ? _supports.Of(inv, enchant.ScrollItemId) : Nothing;
    }

    private void Slots(Rect dialog, int scrollId, long scrolls, InventoryItem? target, InventoryItem? support)
    {
        var frame = El(dialog, "EnchantScriptSlotBackTex", 77, 60, 36, 36);
        var slot = El(dialog, "EnchantScriptSlot", 78, 60, 32, 32);
        Slot(frame, slot.At(-20, slot.H + 4, 72, 12), "强化卷轴");
        Item(slot, scrollId, scrolls, 0);

        slot = El(dialog, "EnchantItemSlot", 157, 60, 32, 32);
        // The frames of the second and third slot take their height from the first, so the three
        // stay in line even if the layout places the slots differently.
        Slot(El(dialog, "EnchantItemSlotBackTex", 156, 60, 36, 36) with { Y = frame.Y }, slot.At(-6, slot.H + 4, 60, 12), "装备");
        if (target != null) Item(slot, target.ItemId, 1, target.Enchant);

        slot = El(dialog, "EnchantSupportSlot", 212, 60, 32, 32);
        Slot(new Rect(slot.X - 1, frame.Y, 36, 36), slot.At(-6, slot.H + 4, 50, 12), "辅助");
        if (support != null && Kit.Item(slot, support.ItemId, support.Count) is { Asked: true } cell) cell.Tip(Title(support));
    }

    private static void Slot(Rect frame, Rect label, string caption)
    {
        if (UiTex.Get(SlotFrame) != null) ZqGui.Tex(frame, SlotFrame);
        else Kit.Slot(frame);
        // The label is centred under its frame, so only the height and size that the caller gives
        // count: a frame at 77, 36 wide, puts a label 72 wide at 95 - 36 = 59.
        ZqGui.LabelCenter(label with { X = frame.Center.X - label.W / 2 }, caption);
    }

    private void Item(Rect slot, int itemId, long count, int enchant)
    {
        if (Kit.Item(slot, itemId, count, enchant) is { Asked: true } cell) cell.Tip(Texts.ItemTitle(ItemName, itemId, enchant));
    }

    private (string Text, Color Color) Instruction(EnchantItemState enchant, InventoryItem? target)
    {
        // The order sets which text wins: running bar, waiting, item in place, and only then the
        // last result. A result therefore shows only while no item is in, and for ResultSeconds at
        // most; a negative LastResult counts as none.
        if (_progress != null) return ("强化中……", ZqGui.TextWhite);
        if (enchant.Waiting) return ("等待结果……", ZqGui.TextWhite);
        if (target != null) return (Texts.Of($"{Title(target)}\n按「强化」开始"), ZqGui.TextWhite);
        if (enchant.LastResult < 0 || !Texts.Recent(enchant.ResultAt, ResultSeconds)) return ("请放入要强化的装备", ZqGui.TextWhite);
        return (Result(enchant), enchant.LastResult == 0 ? ZqGui.TextGold : ZqGui.TextLoss);
    }

    private string Result(EnchantItemState enchant) => enchant.LastResult switch
    {
        0 => "强化成功！",
        1 when enchant.CrystalCount > 0 =>
            Texts.Of($"强化失败，装备碎成了结晶（{(ItemName(enchant.Crystal) is { Length: > 0 } name ? name : "结晶")} ×{enchant.CrystalCount}）"),
        1 => "强化失败，装备碎成了结晶",
        3 => "受祝福的强化失败，强化值变成 0",
        4 => "强化失败，装备消失了",
        5 => "强化失败，强化值保持不变",
        _ => "",
    };

    /// <summary>How full the bar is; when it has run through, the request goes out.</summary>
    private double Advance(EnchantItemState enchant)
    {
        if (_progress is not { } progress) return enchant.Waiting ? 1 : 0;
        // For a bar started at 10.0, the time 11.1 gives 1.1 / 2.2 = 0.5, and from 12.2 on the
        // request goes out.
        var done = (Time.RealNow - progress.Start) / ProgressSeconds;
        if (done < 1) return done;
        // Cleared before the callback, so one bar sends one request.
        _progress = null;
        OnEnchant?.Invoke();
        return 1;
    }

    private void Cancel()
    {
        _progress = null;
        OnCancel?.Invoke();
    }

    private void CandidateList(Rect band, List<InventoryItem> items, bool targets)
    {
        ZqGui.Label(band.At(11, -2, 200, 12), targets ? "点一下放进去：" : "辅助道具（可不放）点一下放进去：");
        foreach (var (item, r) in Kit.Grid(band.At(11, 11, 240, 108), items, ref _row))
        {
            // Gear is shown with a count of 1, helpers with the size of their stack.
            var cell = item.Cell(r, targets ? 1 : item.Count);
            if (cell.Asked) cell.Tip(Title(item), targets && item.Equipped ? "（穿着）" : "");
            if (cell.Tapped) (targets ? OnPut : OnPutSupport)?.Invoke(item.ObjectId);
        }
    }

    private string Title(InventoryItem item) => Texts.ItemTitle(ItemName, item.ItemId, item.Enchant);
}
