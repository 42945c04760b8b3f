/*
 * Draws the enchant drawer for the skill in SkillEnchantState. Tapping a cell in the route table
 * stores a pick and asks for its price through OnDetail; the answer arrives in info.Cur, and Draw
 * passes it on as cost to the preview, the materials and the SP line. Enchant sends the request
 * only when that cost matches the pick in type and level. StepTo decides for both the table and
 * the price which levels can be reached from the present one. The blessed option changes the type
 * of the pick and so asks for the price anew.
 */
using System.Numerics;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.State.Skills;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>
/// The drawer beside the skill book that enchants one skill: before and after, the routes with their levels, and the
/// price. A level above 100 is route × 100 + enchant level.
/// </summary>
public sealed class SkillEnchantWnd
{
    /// <summary>Route types, as the server counts them.</summary>
    public const int Normal = 0, Blessed = 1, RouteChange = 3;

    /// <summary>
    /// NoPick differs from all three route types, so it can't match a price that has one of them.
    /// </summary>
    private const int NoPick = -1, RouteRows = 3, RouteColumns = 10, LongestDesc = 60;
    private const string SlotBox = "ItemWindow_DF_Slotbox_2x2";

    /// <summary>
    /// The order counts: Draw keeps a price when its step is at least Next, which takes in Switch
    /// and leaves out Far and Reached.
    /// </summary>
    private enum Step { Far, Reached, Next, Switch }

    public bool Open;
    public Rect ScreenRect;

    /// <summary>The skill book, in units.</summary>
    public Rect Beside;

    public Func<int, string> Name = _ => "", Icon = _ => "", ItemName = _ => "";
    public Func<int, int, string> Desc = (_, _) => "";
    public Func<int, int, bool> LevelExists = (_, _) => true;
    public Func<int, Texture?>? ItemIcon;
    public Func<int, long> Have = _ => 0;
    public Func<long> Sp = () => 0, Adena = () => 0;
    public Func<int> MyLevel = () => 0;

    /// <summary>Route type, skill id, level.</summary>
    public Action<int, int, int>? OnDetail, OnEnchant;

    private readonly WindowFrame _frame;
    private readonly List<int> _routes = [];
    private bool _safe;
    /// <summary>
    /// A _pickLevel of 0 means that no cell is picked. _routeTop is the index of the first route on
    /// view.
    /// </summary>
    private int _routeTop, _pickLevel, _pickType = NoPick;
    private string _note = "";

    /// <summary>
    /// The frame is made here and not in a static field, because its placement reads this window's
    /// Beside.
    /// </summary>
    public SkillEnchantWnd() => _frame = new WindowFrame("技能强化", "技能强化", 447, 513, BesideBook) { Layout = "MagicSkillDrawerWnd" };

    /// <summary>For another skill; the blessed option stays as it is.</summary>
    public void Reset() => (_note, _pickLevel, _pickType, _routeTop) = ("", 0, NoPick, 0);

    /// <param name="level">At which the player has the skill; 0 when not at all.</param>
    public void Draw(SkillEnchantState? info, int level)
    {
        ScreenRect = default;
        if (!Open || info == null) return;
        using var w = _frame.Draw(ref Open, ref ScreenRect);
        if (!w.Shown) return;
        // Without a level from the caller, or before the state holds a skill, the state's own
        // level is used.
        if (level < 1 || info.SkillId == 0) level = info.Level;

        // A price goes with its step, however late it comes.
        var cost = info.Cur is { Level: var to } && StepTo(to / 100, to % 100, Reached(level), info.CanEnchant) >= Step.Next ? info.Cur : null;

        Guide(El(w, "ResearchGuideBg", 8, 8, 431, 60), info);
        // Cost is null until a price for a reachable step is there. At level 103 a price for 104
        // counts; once the skill is at 104 that step is Reached and the price vanishes.
        BeforeAndAfter(w, info, level, cost);
        Routes(w, info, level);
        BlessedOption(El(w, "SafeEnchant", 313, 351, 123, 13), info.SkillId);
        Materials(w, cost);
        Purse(w, cost?.Sp ?? 0);

        // Help is only a text in _note; it stands in the guide box until another note or a new
        // pick replaces it.
        if (ZqGui.Button(El(w, "btnGuide", 7, 452, 84, 27), "求助")) _note = "一般强化失败会退回原等级；受祝福的强化要「受祝福的技能强化书」，失败不退。";
        using (ZqGui.About((info.SkillId, cost)))
        using (ZqGui.Off(info.Asking.Waits()))
            if (ZqGui.Button(El(w, "btnResearch", 205, 452, 150, 27), _pickType == RouteChange ? "变更路线" : "技能强化")) Enchant(info.SkillId, cost);
        if (ZqGui.Button(El(w, "btnClose", 356, 452, 84, 27), "关闭")) Open = false;
    }

    /// <summary>
    /// Two units right of the book, but pulled back at the screen's edge, where it may cover the
    /// book. On a screen 600 high, y is kept between 0 and 600 - 513 = 87. The inner Max is needed
    /// on a lower screen, since Math.Clamp throws when its maximum is below its minimum.
    /// </summary>
    private Vector2 BesideBook(float w, float h) =>
        new(MathF.Min(Beside.Right + 2, ZqGui.ScreenW - w), Math.Clamp(Beside.Y, 0, MathF.Max(0, ZqGui.ScreenH - h)));

    /// <summary>The drawer's own rectangles count from under the title.</summary>
    private static Rect El(in WindowScope w, string name, float x, float y, float width, float height) => w.El(name, x, y + 27, width, height);

    private void Guide(Rect box, SkillEnchantState info)
    {
        // The order matters, as each case takes the earlier ones as ruled out: no skill, level too
        // low, no information, a step open, and at the end the highest level.
        var guide = info.SkillId == 0 ? "在技能视窗点选要强化的技能。"
            : MyLevel() <= 75 ? "76 级以上、完成三次转职才能强化技能。"
            : !info.HasInfo ? "这个技能不能强化，或服务器还没回资料。"
            : info.CanEnchant ? "选「强化方式」里框起来的那一格，看所需材料，再按「技能强化」。勾「受祝福的技能强化」失败不会退回。"
            : "这个技能已经强化到最高了。";
        Kit.Group(box);
        ZqGui.Paragraph(box.At(8, 6, box.W - 16, 34), guide, ZqGui.TextGray);

        // The longest guide takes two lines; a note then shares the result's line and waits for it to go.
        var twoLines = ZqGui.LabelWidth(guide) > box.W - 16;
        // A negative LastResult means there is nothing to report; otherwise the result shows only
        // while it is recent.
        var result = info.LastResult >= 0 && Texts.Recent(info.ResultTime, 3);
        if (!(twoLines && result)) Kit.Note(box.At(8, twoLines ? 40 : 26, box.W - 16, 16), _note);
        if (!result) return;
        // Only 1 counts as success; any other result that gets this far is shown as a failure.
        if (info.LastResult == 1) ZqGui.LabelCenter(box.At(0, 40, box.W, 16), "强化成功！", new Color(1, 0.85f, 0.35f));
        else ZqGui.LabelCenter(box.At(0, 40, box.W, 16), "强化失败，技能退回原本等级。", ZqGui.TextRed);
    }

    private void BeforeAndAfter(in WindowScope w, SkillEnchantState info, int level, SkillEnchantState.Detail? cost)
    {
        ZqGui.Head(El(w, "ResearchSkillTitle", 15, 74, 200, 18), "强化前技能");
        SkillBox(El(w, "ResearchSkillBg", 8, 90, 213, 100), info.SkillId, level);
        ZqGui.Head(El(w, "ExpectationSkillTitle", 233, 74, 200, 18), "强化后技能");
        // Without a price the id is 0, and SkillBox then draws nothing but the empty frame.
        SkillBox(El(w, "ExpectationSkillBg", 226, 90, 213, 100), cost?.SkillId ?? 0, cost?.Level ?? 0);
        ZqGui.Tex(El(w, "ExpectationSkillArrow", 217, 104, 17, 13), "SkillWnd_DF_ExpectationSkillArrow");
        if (cost != null) ZqGui.Value(El(w, "SucessProbablity", 232, 171, 201, 17), $"成功率 : {cost.Chance}%", ZqGui.TextGold);
    }

    private void SkillBox(Rect r, int id, int level)
    {
        Kit.Group(r);
        if (id == 0) return;
        Slot(r.At(3, 4, 36, 36));
        var cell = Kit.Icon(r.At(4, 5, 34, 34), UiTex.Get(Icon(id)));
        ZqGui.Label(r.At(46, 9, r.W - 50, 16), Texts.SkillTitle(Name, id, level), ZqGui.TextWhite);
        // Level 203 shows the name of route 2 and "+3"; at 100 and below there is no route to
        // name.
        if (level > 100) ZqGui.Label(r.At(46, 23, r.W - 50, 16), $"{RouteName(id, level)} +{level % 100}", ZqGui.TextGold);
        var desc = Desc(id, level);
        // Only the first 60 characters fit into the box; the tip below gets the whole text.
        ZqGui.FinePrint(r.At(6, 44, r.W - 12, r.H - 48), desc.Length > LongestDesc ? Texts.Of($"{desc.AsSpan(0, LongestDesc)}…") : desc);
        if (cell.Asked) cell.Tip(Texts.SkillName(Name, id), desc);
    }

    /// <summary>One slot out of a texture that holds many.</summary>
    private static void Slot(Rect r) => ZqGui.TexPart(r, SlotBox, new Rect(0, 0, 36, 36));

    /// <summary>Descriptions end like "强化威力：……", which is all that names a route.</summary>
    internal string RouteName(int id, int level)
    {
        var desc = Desc(id, level).AsSpan();
        // The last occurrence is taken, because the word may also stand earlier in the
        // description.
        var mark = desc.LastIndexOf("强化");
        // Skips the two characters of the word itself; when it is missing the rest is empty, and
        // no colon is found.
        var rest = mark < 0 ? [] : desc[(mark + 2)..];
        // The colon's index is the length of the name, so 1 to 8 characters are accepted: "威力："
        // gives index 2 and "威力". No colon, an empty name or a longer one falls back to the
        // number, as in "路线 2" for level 203.
        return rest.IndexOfAny(':', '：') is >= 1 and <= 8 and var colon ? Texts.Of($"{rest[..colon]}") : Texts.Of($"路线 {level / 100}");
    }

    private void Routes(in WindowScope w, SkillEnchantState info, int level)
    {
        ZqGui.Head(El(w, "ResearchRootTitle", 15, 196, 300, 18), "强化方式");
        var box = El(w, "ResearchRootBg", 8, 213, 431, 132);
        Kit.Group(box);

        _routes.Clear();
        foreach (var offered in info.Routes) AddRoute(offered);
        // The player's own route is added even if it isn't among those offered, so that the levels
        // reached stay in the table.
        AddRoute(level);
        _routes.Sort();
        var lastTop = Math.Max(0, _routes.Count - RouteRows);
        // Another skill may have fewer routes; the table then starts from the top again.
        if (_routeTop > lastTop) _routeTop = 0;

        var mine = Reached(level);
        for (var row = 0; row < RouteRows && _routeTop + row < _routes.Count; row++)
            for (var column = 0; column < RouteColumns; column++)
            {
                // Ten levels are on view, beginning with the tens the player is in: +3 gives 1 to
                // 10, and +10 gives 11 to 20. The next level is thus among the columns.
                var (route, enchant) = (_routes[_routeTop + row], mine.Enchant / 10 * 10 + 1 + column);
                var r = El(w, Texts.Of($"ResearchRoot_{row + 1}_{column}"), 13 + column * 43, 218 + row * 43, 34, 34);
                RouteCell(r, info.SkillId, route, enchant, StepTo(route, enchant, mine, info.CanEnchant), named: column == 0);
            }
        if (lastTop > 0) Arrows(box, lastTop);
    }

    private void AddRoute(int level)
    {
        // Levels up to 100 have no route. 101 and 105 both give route 1, which is listed once.
        if (level > 100 && !_routes.Contains(level / 100)) _routes.Add(level / 100);
    }

    /// <summary>
    /// Level 203 gives (2, 3). The default (0, 0) stands for a skill not yet enchanted.
    /// </summary>
    private static (int Route, int Enchant) Reached(int level) => level > 100 ? (level / 100, level % 100) : default;

    /// <summary>
    /// From (1, 3), level 3 of route 1 is Reached, 4 is Next if enchanting is allowed, and 5 is
    /// Far. On route 2 only level 3 is a Switch, since changing route keeps the enchant level. From
    /// (0, 0) the first level of any route is Next.
    /// </summary>
    private static Step StepTo(int route, int enchant, (int Route, int Enchant) mine, bool canEnchant)
    {
        if (route == mine.Route && enchant <= mine.Enchant) return Step.Reached;
        if (mine.Route == 0 || route == mine.Route) return canEnchant && enchant == mine.Enchant + 1 ? Step.Next : Step.Far;
        return enchant == mine.Enchant ? Step.Switch : Step.Far;
    }

    private void RouteCell(Rect r, int id, int route, int enchant, Step step, bool named)
    {
        var level = route * 100 + enchant;
        // A level the skill doesn't have is only a dark patch, with no number, tip or tap.
        if (!LevelExists(id, level))
        {
            ZqGui.Fill(r, new Color(0, 0, 0, 0.35f));
            return;
        }
        ZqGui.Nine(r, "GroupBox.GroupBox_DF_2nd", 2);
        ZqGui.Fill(r.Inset(2), step switch
        {
            Step.Reached => new Color(0.55f, 0.42f, 0.12f, 0.9f),
            Step.Next => new Color(0.22f, 0.32f, 0.45f, 0.9f),
            Step.Switch => new Color(0.25f, 0.2f, 0.35f, 0.9f),
            _ => new Color(0.1f, 0.1f, 0.1f, 0.8f),
        });
        ZqGui.Center(r, $"+{enchant}", step == Step.Far ? ZqGui.TextGray : ZqGui.TextWhite);
        if (level == _pickLevel) ZqGui.SelectionFrame(r);
        // Only the first cell of a row has a tip, which names the route for the whole row.
        if (named && ZqGui.TipWanted(r)) ZqGui.Tip(r, RouteName(id, level), Desc(id, level));
        if (step is not (Step.Next or Step.Switch) || !Kit.Tapped(r)) return;

        (_pickLevel, _note) = (level, "");
        // A change of route has its own type, whatever the blessed option says.
        _pickType = step == Step.Switch ? RouteChange : _safe ? Blessed : Normal;
        // Asks for the price of this pick; until it comes, Enchant finds no matching cost and only
        // leaves a note.
        OnDetail?.Invoke(_pickType, id, level);
    }

    /// <summary>They may lie over the last column of cells.</summary>
    private void Arrows(Rect box, int lastTop)
    {
        Rect up = box.At(box.W - 20, 2, 18, 18), down = box.At(box.W - 20, box.H - 20, 18, 18);
        using var _ = ZqGui.Layer(this, up);
        // Adds the lower button to the layer opened for the upper one, so that cells under either
        // don't take its taps.
        ZqGui.Cover(down);
        if (ZqGui.Button(up, "▲", rapid: true)) _routeTop = Math.Max(0, _routeTop - 1);
        if (ZqGui.Button(down, "▼", rapid: true)) _routeTop = Math.Min(lastTop, _routeTop + 1);
    }

    private void BlessedOption(Rect r, int id)
    {
        Kit.CheckBox(r.At(0, 0, 13, 13), _safe);
        ZqGui.Label(r.At(16, -2, 120, 16), "受祝福的技能强化");
        // The area for taps is larger than the box and takes in most of the label.
        if (!Kit.Tapped(r.At(-4, -6, 130, 24))) return;
        _safe = !_safe;
        // With nothing picked there is no price to ask for, and a change of route doesn't depend
        // on the option.
        if (_pickLevel == 0 || _pickType == RouteChange) return;
        _pickType = _safe ? Blessed : Normal;
        // The type of the pick has changed, so the price on hand no longer matches and a new one
        // is needed.
        OnDetail?.Invoke(_pickType, id, _pickLevel);
    }

    private void Materials(in WindowScope w, SkillEnchantState.Detail? cost)
    {
        ZqGui.Head(El(w, "EnchantMaterialTitle", 15, 351, 200, 18), "所需材料");
        Kit.Group(El(w, "EnchantMaterialIconBg", 8, 368, 431, 43));
        // Room for two is enough: at most one book and one sum of adena are added below.
        Span<(int ItemId, long Count)> needs = stackalloc (int, long)[2];
        var count = 0;
        if (cost is { BookNeeded: true, BookId: > 0 }) needs[count++] = (cost.BookId, 1);
        if (cost is { Adena: > 0 }) needs[count++] = (cost.AdenaId, cost.Adena);

        // All three slots are drawn, and those past count stay empty.
        for (var i = 0; i < 3; i++)
        {
            var slot = El(w, Texts.Of($"EnchantMaterialIcon_{i}"), 13 + i * 142, 372, 34, 34);
            Slot(slot.At(-1, 0, 36, 36));
            if (i >= count) continue;
            var (itemId, needed) = needs[i];
            Kit.Icon(slot, ItemIcon?.Invoke(itemId));
            ZqGui.Label(slot.At(slot.W + 9, 2, 95, 15), Texts.ItemName(ItemName, itemId), ZqGui.TextWhite);
            // Red when the player has fewer than needed. This is only a display; Enchant doesn't
            // check it.
            ZqGui.Label(slot.At(slot.W + 9, 17, 95, 15), $"{needed:N0}", Have(itemId) < needed ? ZqGui.TextRed : ZqGui.TextGray);
        }
    }

    private void Purse(in WindowScope w, int neededSp)
    {
        // Without a price neededSp is 0, so only the player's own SP show.
        var sp = Sp();
        var box = El(w, "MySpBg", 8, 416, 213, 32);
        Kit.Group(box);
        ZqGui.Label(box.At(8, 9, 50, 14), "SP");
        // All the width beside the label: both numbers run into millions.
        ZqGui.Value(box.At(28, 8, box.W - 35, 16), neededSp >= 1 ? Texts.Of($"{sp:N0} / {neededSp:N0}") : Texts.Money(sp),
            sp < neededSp ? ZqGui.TextRed : null);

        box = El(w, "MyAdenaBg", 226, 416, 213, 32);
        Kit.Group(box);
        ZqGui.Label(box.At(8, 9, 50, 14), "金币");
        ZqGui.Tex(box.At(box.W - 140, 10, 18, 13), "Icon_DF_Common_Adena");
        Kit.Money(box.At(box.W - 118, 8, 111, 16), Adena());
    }

    /// <summary>
    /// Agrees to the cost that is shown, not to that of the other way to enchant. Only the SP are checked here; books and money are
    /// the server's to refuse.
    /// </summary>
    private void Enchant(int id, SkillEnchantState.Detail? cost)
    {
        // A price that hasn't come, or one for another type or level, stops here. After the
        // blessed option is switched, the old price therefore can't be agreed to by mistake.
        if (cost == null || (cost.Type, cost.Level) != (_pickType, _pickLevel)) _note = "先在「强化方式」点选一格。";
        else if (Sp() < cost.Sp) _note = "SP 不够。";
        else
        {
            // The pick is cleared right after sending, so each further try needs a new tap on a
            // cell and a new price.
            OnEnchant?.Invoke(_pickType, id, _pickLevel);
            (_note, _pickLevel, _pickType) = ("", 0, NoPick);
        }
    }
}
