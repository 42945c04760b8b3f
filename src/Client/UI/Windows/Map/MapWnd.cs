/*
 * Draws the map window and keeps its state: where the view looks, which continent tab is lit and
 * whether the news pane is out. The owner sets Open and supplies positions, time and rows through
 * delegates; Draw hands back the window's place in ScreenRect. Within a pass Center comes first,
 * then the tabs, then the view, since each may move _center for the next. While _follow is true
 * every pass with a known position centres on the player again; panning, a tab of the other
 * continent or the party button ends that, and FindMe restores it.
 */
using System.Numerics;
using Zq.Engine;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The world's map, small or filling the screen, with the player, NPCs and the party on it; beside it the world's news.</summary>
public sealed partial class MapWnd
{
    /// <summary>A mark on the map, in world units; a heading of 65536 is a full turn.</summary>
    public readonly record struct Pt(int X, int Y, int Heading, string Name);

    /// <summary>
    /// Shared by the small and the large frame as their layout name, and by the view as the owner
    /// of its drag.
    /// </summary>
    private const string WN = "MinimapWnd";
    private const int WestTab = 0, EastTab = 1, GuideLines = 13;

    private static readonly WindowFrame Small = new("地图", "地图", 338, 423, Spots.At(8, 60)) { Layout = WN, Anchored = true, Dark = false };
    private static readonly (string Name, float W)[] GuideTabs = [("任务", 88), ("被诅咒的武器", 96), ("领地守护物", 96)];

    public bool Open, Big, Guide;
    public Rect ScreenRect;
    /// <summary>
    /// Null while the position isn't known: no arrow is drawn and the place stays blank.
    /// </summary>
    public Func<Pt?> Me = () => null;
    public Func<IReadOnlyList<Pt>> Npcs = () => [], Party = () => [];
    /// <summary>
    /// GameMinute counts from midnight, so the default 720 is noon.
    /// </summary>
    public Func<int> GameMinute = () => 720, SevenSigns = () => 0;
    public Func<int, IReadOnlyList<string>> GuideRows = _ => [];
    public Action<string>? OnOther;

    private WindowFrame? _large;
    private int _tab = EastTab, _guideTab;
    /// <summary>
    /// The world point in the middle of the view.
    /// </summary>
    private Vector2 _center;
    /// <summary>
    /// _centered turns true with the first known position, which picks the tab just once.
    /// </summary>
    private bool _follow = true, _centered;

    public void Draw()
    {
        // Cleared before the early returns, so a closed window leaves no stale area behind.
        ScreenRect = default;
        if (!Open) return;
        // The buttons below may change Big within this pass; the copy keeps the layout of one pass
        // in one size.
        var big = Big;
        using var w = (big ? Large() : Small).Draw(ref Open, ref ScreenRect);
        if (!w.Shown) return;
        var me = Me();
        Center(me);

        var frame = big ? w.At(5, 57, w.R.W - 10, w.R.H - 93) : w.El("TexMapStroke", 5, 57, 328, 330);
        var view = big ? frame.Inset(1) : w.El("Minimap", 6, 58, 326, 327);
        ZqGui.Nine(big ? w.At(0, 31, w.R.W, w.R.H - 65) : w.El("TabBg", 0, 31, 339, 362), "tab.Tab_DF_bg", 8);
        DrawTabs(big ? w.At(8, 31, 186, 23) : w.El("MapSelectTab", 8, 31, 186, 23), me);
        Kit.Group(frame);
        DrawView(view, me);
        DrawClock(w.El("texSun", 11, 62, 25, 25));
        DrawWhere(view, me);
        DrawZoom(view);

        if (big) DrawLargeButtons(w.At(w.R.W - 251, w.R.H - 32, 78, 27), me);
        else DrawSmallButtons(w, me);
        // Reads Big itself, not the copy, so the pane is gone in the same pass in which the map is
        // enlarged.
        if (!Guide || Big) return;
        var pane = w.At(w.R.W + 2, 28, 360, 346);
        ZqGui.Cover(pane);
        DrawGuide(pane);
    }

    private WindowFrame Large()
    {
        // Leaves 10 units free on each side, up to 1030 by 800: a screen of 1280 by 720 units
        // gives 1030 by 700. The frame is kept until that size changes.
        var (w, h) = (MathF.Min(ZqGui.ScreenW - 20, 1030), MathF.Min(ZqGui.ScreenH - 20, 800));
        if (_large == null || _large.Size != (w, h))
            _large = new WindowFrame("地图大", "地图", w, h, Spots.At(10, 10)) { Layout = WN, OwnSize = true, Dark = false };
        return _large;
    }

    // ---- where it looks ----

    private static int TabOf(Pt at) => InWest(at) ? WestTab : EastTab;

    private Vector2 TabCenter => _tab == WestTab ? WestCenter : EastCenter;

    private void Center(Pt? me)
    {
        if (me is { } at)
        {
            // Later moves of the player don't switch the tab, so walking into the other continent
            // leaves the user's choice alone.
            if (!_centered) (_centered, _tab) = (true, TabOf(at));
            if (_follow) _center = new Vector2(at.X, at.Y);
        }
        // A centre at the world's origin counts as not yet set, and the tab's own centre takes its
        // place.
        if (!_follow && _center.LengthSquared() < 1e-10f) _center = TabCenter;
    }

    private void DrawTabs(Rect both, Pt? me)
    {
        // TabPressed has already put the new tab into _tab when the lines below compare it.
        if (!Kit.TabPressed(both with { W = both.W / 2 }, 0, ref _tab, WestName, "亚丁大陆")) return;
        // On the player's own continent the map follows him again, but _center only moves at the
        // next pass, since Center has already run. Otherwise, or with no known position, it goes
        // to the tab's centre at once.
        _follow = me is { } at && TabOf(at) == _tab;
        if (!_follow) _center = TabCenter;
    }

    private void FindMe(Pt? me)
    {
        // Set even without a position; the map then jumps to the player as soon as one is known.
        _follow = true;
        if (me is { } at) _tab = TabOf(at);
    }

    private void FindParty()
    {
        // Goes to the first member only and leaves the tab as it is. An empty party sends a
        // message through OnOther instead.
        if (Party() is [var first, ..]) (_center, _follow) = (new Vector2(first.X, first.Y), false);
        else OnOther?.Invoke("没有队员（或队员的位置还没传来）");
    }

    // ---- round the view ----

    private void DrawSmallButtons(in WindowScope w, Pt? me)
    {
        if (ZqGui.Button(w.El("OpenGuideWnd", 249, 28, 82, 25), "世界信息")) Guide = !Guide;
        if (ZqGui.Button(w.El("MyLocButton", 7, 392, 81, 27), "我的位置")) FindMe(me);
        if (ZqGui.Button(w.El("PartyLocButton", 88, 392, 81, 27), "队员", rapid: true)) FindParty();
        if (ZqGui.Button(w.El("btnLocatingTool", 169, 392, 81, 27), "追踪工具")) OnOther?.Invoke("追踪工具");
        // Closes the pane too, or it would be out again on returning to the small map.
        if (ZqGui.Button(w.El("ExpandButton", 250, 392, 81, 27), "放大地图")) (Big, Guide) = (true, false);
    }

    private void DrawLargeButtons(Rect first, Pt? me)
    {
        if (ZqGui.Button(first, "队员", rapid: true)) FindParty();
        if (ZqGui.Button(first.Moved(81, 0), "我的位置")) FindMe(me);
        if (ZqGui.Button(first.Moved(162, 0), "缩小")) Big = false;
    }

    private void DrawClock(Rect icon)
    {
        var minute = GameMinute();
        // Twelve-hour time with 12 in place of 0: minute 0 gives (0 + 11) % 12 + 1 = 12, minute
        // 780 gives (13 + 11) % 12 + 1 = 1.
        Kit.OnWorld(icon.At(icon.W + 2, 6, 120, 14), $"{(minute < 720 ? "上午 " : "下午 ")}{(minute / 60 + 11) % 12 + 1}:{minute % 60:00}", ZqGui.TextWhite);
        // The sun shows from 6:00 up to and including 17:59.
        ZqGui.Tex(icon, minute is >= 360 and < 1080 ? "Minimap.map_Sun" : "Minimap.map_Moon");
    }

    private void DrawWhere(Rect view, Pt? me)
    {
        // Any value other than 1 and 2 reads as the competition period.
        var period = SevenSigns() switch { 1 => "封印有效期间（黄昏）", 2 => "封印有效期间（黎明）", _ => "竞争期间" };
        ZqGui.Fill(view.At(0, view.H - 38, view.W, 34), new Color(0, 0, 0, 0.35f));
        Write(view.At(18, view.H - 36, view.W - 60, 14), $"目前的位置：{(me is { } at ? Place(at) : "")}");
        Write(view.At(18, view.H - 20, view.W - 60, 14), $"七封印：{period}");
    }

    /// <summary>White with a shadow: the picture under it may be pale.</summary>
    private static void Write(Rect r, GuiText text)
    {
        var line = text.ToString();
        ZqGui.Label(r.Moved(0.7f, 0.7f), line, new Color(0, 0, 0, 0.85f));
        ZqGui.Label(r, line, ZqGui.TextWhite);
    }

    private void DrawGuide(Rect pane)
    {
        ZqGui.Fill(pane, new Color(0.08f, 0.08f, 0.09f, 0.92f));
        var x = 4f;
        for (var i = 0; i < GuideTabs.Length; i++)
        {
            // Handled before the heading and rows are drawn, so a pressed tab shows its own rows
            // in the same pass.
            if (ZqGui.Tab(pane.At(x, 2, GuideTabs[i].W, 22), GuideTabs[i].Name, i == _guideTab)) _guideTab = i;
            x += GuideTabs[i].W + 2;
        }
        ZqGui.Fill(pane.At(4, 28, 352, 18), new Color(0.25f, 0.23f, 0.2f));
        ZqGui.LabelCenter(pane.At(4, 28, 352, 18), GuideTabs[_guideTab].Name, ZqGui.TextWhite);

        // Rows past the thirteenth aren't shown, and missing ones become striped blanks. The last
        // line ends at 48 + 20 * 12 + 19 = 307, above the button at 318.
        var rows = GuideRows(_guideTab);
        for (var i = 0; i < GuideLines; i++)
        {
            var r = pane.At(4, 48 + 20 * i, 352, 19);
            if (i < rows.Count) ZqGui.Label(r.At(6, 3, 340, 14), rows[i], ZqGui.TextWhite);
            else ZqGui.Fill(r, i % 2 == 0 ? new Color(0.16f, 0.16f, 0.17f) : new Color(0.12f, 0.12f, 0.13f));
        }
        if (ZqGui.Button(pane.At(142, 318, 76, 24), "关闭")) Guide = false;
    }
}
