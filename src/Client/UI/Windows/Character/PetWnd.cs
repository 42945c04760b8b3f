/*
 * Draws the window of the own pet or summon from the PetState given each frame: name and gauges on
 * top, then one of three tabs. The pet's type decides what is offered, namely the bag tab, the
 * food gauge and the category of actions. The bag itself is drawn by the DrawInventory callback,
 * and a tapped action leaves as its id through OnAction. Pair and Commands are static and usable
 * without a window.
 */
using Zq.Data.Zqtext;
using Zq.Engine;
using Zq.State.Pets;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The own pet or summon: its gauges, and tabs for its figures, its orders and a pet's bag.</summary>
public sealed class PetWnd
{
    /// <summary>The type of a pet, which eats and carries things; every other is a summon.</summary>
    public const int Kept = 1;

    /// <summary>
    /// The bag has to stay last: the tab row for a summon is cut off at BagTab, and the numbers are
    /// positions in that row.
    /// </summary>
    private const int InfoTab = 0, ActionTab = 1, BagTab = 2;
    private const int PetActions = 4, SummonActions = 5;

    private static readonly WindowFrame Frame = new("召唤界面", "召唤界面", 262, 270, Spots.At(200, 120)) { Dark = false };

    public bool Open;
    public Rect ScreenRect;
    public Func<int, bool> IsDead = _ => false;
    public Action<int>? OnAction;
    public Action<Rect>? DrawInventory;

    private int _tab;
    private List<Names.ActionInfo> _actions = [];
    /// <summary>
    /// The action table and category from which _actions was last filled.
    /// </summary>
    private (IReadOnlyList<Names.ActionInfo>? Table, int Category) _actionsOf;

    /// <summary>Whether that action is one for a pet or a summon.</summary>
    public static bool Commands(int action) => Names.Action(action)?.Category is PetActions or SummonActions;

    /// <summary>A line of two figures; the next one goes under it.</summary>
    public static void Pair(Rect c, float half, ref float y, string first, int firstValue, string second, int secondValue)
    {
        // The label and its value share the left edge and the line, so a long label and a wide
        // value can meet.
        ZqGui.Label(new Rect(c.X + 4, y, 70, 15), first);
        ZqGui.Value(new Rect(c.X + 4, y, half - 10, 15), $"{firstValue}", ZqGui.TextGold);
        ZqGui.Label(new Rect(c.X + half + 4, y, 70, 15), second);
        ZqGui.Value(new Rect(c.X + half, y, half - 6, 15), $"{secondValue}", ZqGui.TextGold);
        y += 15;
    }

    public void Draw(PetState? state)
    {
        using var w = Frame.Draw(Open && state?.Pet != null, ref ScreenRect);
        if (w.Closed) Open = false;
        if (!w.Shown) return;
        var (pet, c) = (state!.Pet!, w.Content);

        ZqGui.Label(c.At(4, 0, c.W, 16), $"Lv {pet.Level}  {PartyWnd.PetName(pet)}", ZqGui.TextWhite);
        var rest = c.Below(18);
        // A dead pet shows 0, whatever HP its last figures still hold.
        Gauge(ref rest, "体力", "HP", IsDead(pet.ObjectId) ? 0 : pet.Hp, pet.MaxHp);
        Gauge(ref rest, "魔力", "MP", pet.Mp, pet.MaxMp);
        // The limit must be above 0 too, so a pet without one gets no food gauge.
        if (pet is { Type: Kept, MaxFed: > 0 }) Gauge(ref rest, "饱食", "CP", pet.Fed, pet.MaxFed);

        var hasBag = pet.Type == Kept && DrawInventory != null;
        // Someone may be on the bag tab when a summon takes the pet's place. Going back to the
        // first tab keeps _tab within the shorter row and DrawInventory from being called while
        // null.
        if (!hasBag && _tab == BagTab) _tab = InfoTab;
        ReadOnlySpan<string> tabs = ["情报", "动作", "背包"];
        Kit.Tabs(rest.At(0, 4, 72, 22), ref _tab, hasBag ? tabs : tabs[..BagTab]);

        // Each gauge moved rest down by 14, so the tabs and this area sit lower when the food
        // gauge is there.
        var area = rest.Below(30);
        if (_tab == BagTab) DrawInventory!(area);
        else if (_tab == ActionTab) DrawActions(area, pet.Type == Kept ? PetActions : SummonActions);
        else DrawInfo(area, pet);
    }

    private static void Gauge(ref Rect rest, string label, string kind, int value, int max)
    {
        ZqGui.Label(rest.At(4, 0, 34, 13), label);
        ZqGui.Gauge(rest.At(38, 0, rest.W - 42, 12), kind, value, max, $"{value}/{max}");
        rest = rest.Below(14);
    }

    private void DrawActions(Rect area, int category)
    {
        // Fills the list only when the table or the category differs from last time, as when a
        // summon follows a pet. The comparison has to come before the key is stored on the next
        // line.
        if (_actionsOf != (Names.Actions, category)) _actions = [.. Names.ActionsOf(category)];
        _actionsOf = (Names.Actions, category);
        for (var i = 0; i < _actions.Count; i++)
        {
            // Six to a row: index 7 gives column 1 and row 1, so x 37 and y 36.
            var cell = Kit.Icon(area.At(i % 6 * 37, i / 6 * 36, 34, 34), UiTex.Get(_actions[i].Icon));
            if (cell.Tapped) OnAction?.Invoke(_actions[i].Id);
        }
    }

    private static void DrawInfo(Rect area, PetInfo pet)
    {
        ZqGui.Panel(area);
        float half = area.W / 2, y = area.Y + 2;
        Pair(area, half, ref y, "攻击力", pet.PAtk, "魔法攻击力", pet.MAtk);
        Pair(area, half, ref y, "防御力", pet.PDef, "魔法防御力", pet.MDef);
        Pair(area, half, ref y, "命中率", pet.Accuracy, "回避率", pet.Evasion);
        Pair(area, half, ref y, "致命攻击率", pet.Critical, "移动速度", pet.Speed);
        Pair(area, half, ref y, "攻击速度", pet.AtkSpd, "施法速度", pet.CastSpd);
        y += 6;
        Pair(area, half, ref y, "灵魂弹消耗", pet.Soulshots, "魔灵弹消耗", pet.Spiritshots);
    }
}
