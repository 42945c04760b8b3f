/*
 * Draws a fixed set of sample widgets in immediate mode: OnGui goes through them in order on each
 * call, and what the user changes is kept in the fields, mostly handed over by ref. Start has to
 * set the UiTex folders before it adds the component, because the field initialisers and the
 * constructor read them. Outcomes from the prompt, the question, the delete button and the page
 * meet in _said, which DrawControls shows. Missing sample files leave the icons empty or the
 * background null, and the drawing methods allow for having no icons.
 */
using Zq.Boot;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.UI;
using Zq.UI.Common;
using Zq.UI.Html;

namespace Zq.Bench;

/// <summary>
/// Every widget of the interface on one screen, for the benchmark of the whole loop. F1 takes the
/// texture packs away and brings them back, F2 shows the windows as they look over a 3D scene.
/// </summary>
public sealed class WidgetPage : Component, IGuiPass
{
    /// <summary>
    /// The four frames are static, so they are shared by instances of the page; whether a window is
    /// open is kept in the instance's flags instead.
    /// </summary>
    private static readonly WindowFrame Controls = new("部件.控件", "控件", 300, 332, Spots.At(14, 92));
    private static readonly WindowFrame Shop = new("部件.商店", "物品与数量", 263, 410, Spots.At(322, 12));
    private static readonly WindowFrame Lists = new("部件.列表", "列表", 300, 300, Spots.At(592, 12));
    private static readonly WindowFrame Pages = new("部件.页面", "布告栏", 292, 412, Spots.At(900, 12));

    /// <summary>
    /// Title, left edge and width. DrawLists uses the same columns for the heads and the cells,
    /// which keeps them in line.
    /// </summary>
    private static readonly Column[] Members = [new("名称", 6, 96), new("等级", 108, 36), new("职业", 150, 60), new("贡献", 206, 60, Right: true)];

    /// <summary>
    /// Mixes wrapping text, nested colours, tables, inputs and a picture to put the page renderer
    /// to work. The names after $ in the actions are those of the edit and combobox variables, so
    /// rename them together.
    /// </summary>
    private const string Page = """
        <html><body><center><font color="LEVEL">冒险者布告栏</font></center><br1><hr>
        欢迎来到布告栏。这里的文字会自动换行，<a action="bypass hello $name">点这里打招呼</a>，颜色也<font color="7FC8FF">可以不同</font>。<br>
        <table width=100% cellpadding=3 bgcolor=222018><tr><td width=40% bgcolor=3A3222>物品</td><td bgcolor=3A3222 align=right>价格</td></tr>
        <tr><td>精炼石</td><td align=right>12,500</td></tr><tr><td bgcolor=2A2620>回城卷轴</td><td align=right bgcolor=2A2620>400</td></tr></table>
        <br>名字 <edit var="name" width=120> <button value="送出" action="bypass send $name $kind" width=60><br1>
        种类 <combobox var="kind" list="一般;交易;组队;血盟" width=90><br>
        <multiedit var="text" width=240 height=48><br>
        <img src="Icon.Icon_DF_Exclamation" width=32 height=32> 图片与文字同行。
        <table><tr><td width=60 height=40 valign=top>上</td><td width=60 height=40>中</td><td width=60 height=40 valign=bottom>下</td></tr></table>
        </body></html>
        """;

    private readonly ScrollArea _scroll = new();
    private readonly QtyPrompt _prompt = new();
    private readonly ZqHtmlPage _page = new() { Id = "部件页" };
    private readonly List<int> _items = [.. Enumerable.Range(0, 40)];
    /// <summary>
    /// Remembers the folder at construction, so that F1 can bring it back after setting UiTex.Dir
    /// to null.
    /// </summary>
    private readonly string? _packs = UiTex.Dir;
    private string[] _icons = [];
    private Texture? _background;
    /// <summary>
    /// _rect is handed to the four window frames in turn, so it belongs to none of them; the
    /// question has _askRect to itself.
    /// </summary>
    private Rect _rect, _askRect;
    /// <summary>
    /// The first four say whether a window is open and go by ref to its frame. They begin as true,
    /// like _asking, so that the whole load is there from the first frame.
    /// </summary>
    private bool _controls = true, _shop = true, _lists = true, _pages = true, _ticked = true, _asking = true;
    private int _tab, _row, _top, _chosen = 2, _picked = 4;
    private string _name = "晨星", _count = "1200", _note = "多行文字框\n第二行", _said = "";
    private Arm<int> _delete = new(4);

    public static void Start()
    {
        UiTex.Dir = Path.Combine(TestSettings.ClientData, "UI");
        UiTex.SystemDir = Path.Combine(TestSettings.ClientData, "system");
        new SceneObject("部件一览").Add<WidgetPage>();
    }

    public WidgetPage()
    {
        _page.Load(Page);
        _page.OnAction = action => _said = action;
        // Opens the quantity prompt at once, so it is part of the load without a click. It is
        // drawn by DrawShop.
        _prompt.Ask("回城卷轴", 9999, 10, n => _said = Texts.Of($"买了 {n}"));
        var names = Path.Combine(UiTex.SystemDir ?? "", "itemicon.tsv");
        // Takes the last tab-separated field of each line, drops repeats and keeps names 0, 3, 6
        // and so on of what remains. Without the file _icons stays empty, which the users of it
        // check before taking a remainder by its length.
        if (File.Exists(names)) _icons = [.. File.ReadLines(names).Select(line => line.Split('\t')[^1]).Distinct().Where((_, i) => i % 3 == 0)];
        var picture = Path.Combine(TestSettings.ClientData, "登录背景.jpg");
        if (File.Exists(picture)) _background = Texture.Decode(File.ReadAllBytes(picture), name: "登录背景");
    }

    /// <summary>
    /// The order matters: the background lies under the rest, keys act before the widgets are
    /// drawn, and tip and drag are finished after the widgets that may have set them.
    /// </summary>
    public void OnGui()
    {
        Gui.DrawTexture(new Rect(0, 0, Gui.ScreenWidth, Gui.ScreenHeight), _background, Fit.Cover);
        Keys();
        ZqGui.BeginFrame();
        ZqGui.DragUpdate();
        StatusBoxes();
        ShortcutBar();
        DrawControls();
        DrawShop();
        DrawLists();
        DrawPages();
        // The pattern reads as (not None) and var answer, so answer holds the choice made. The
        // question then closes, and as _asking is tested first, Ask isn't called again until the
        // button in DrawControls sets it.
        if (_asking && Kit.Ask("部件.问", "晨星 邀请你加入血盟「拂晓」", "同意", "拒绝", ref _askRect, yPart: 0.79f) is not Answer.None and var answer)
            (_asking, _said) = (false, answer.ToString());
        ZqGui.DrawTip();
        ZqGui.DragFinish();
    }

    private void Keys()
    {
        if (Gui.Event is not { Kind: GuiEventKind.KeyDown } e) return;
        if (e.Key == Key.F1)
        {
            // Resets UiTex before the folder changes, so that what was looked up under the old
            // folder doesn't stay in use.
            UiTex.Reset();
            UiTex.Dir = UiTex.Dir == null ? _packs : null;
        }
        // Lift is static and so keeps its setting beyond this page.
        if (e.Key == Key.F2) ZqGui.Lift = !ZqGui.Lift;
    }

    private void StatusBoxes()
    {
        // Movable gives the place and Stretch the size, both under one id, which StretchArrow at
        // the end has to repeat. The parts inside are laid out from r and follow it.
        var r = ZqGui.Stretch("部件.状态", ZqGui.Movable("部件.状态", new Rect(6, 6, 179, 80), 18));
        ZqGui.SmallFrame(r, rightEdge: true);
        ZqGui.Strip(new Rect(r.X + 1, r.Y + 1, 12, r.H - 2));
        ZqGui.Tex(ZqGui.L("StatusWnd", "StatusWnd_LevelTextBox_back", r), "PlayerStatusWnd.ps_levelback");
        ZqGui.Center(ZqGui.L("StatusWnd", "StatusWnd_LevelTextBox_back", r), "78");
        ZqGui.Label(ZqGui.L("StatusWnd", "UserName", r), _name, ZqGui.TextWhite);
        ZqGui.LabeledGauge(ZqGui.L("StatusWnd", "CPBar", r), "Large_CP", "CP", 4210, 5200, $"{4210}/{5200}");
        ZqGui.LabeledGauge(ZqGui.L("StatusWnd", "HPBar", r), "Large_HP", "HP", 6805, 9120, $"{6805}/{9120}");
        ZqGui.LabeledGauge(ZqGui.L("StatusWnd", "MPBar", r), "Large_MP", "MP", 1530, 3400, $"{1530}/{3400}");
        // The share and its text are separate arguments: 0.4273 of 1 has to be written out as
        // 42.73% by hand.
        ZqGui.Gauge(ZqGui.L("StatusWnd", "EXPBar", r), "Large_EXP", 0.4273, 1, "42.73%");
        ZqGui.Tex(ZqGui.L("StatusWnd", "LifeForceTex", r), "LifeForce.Icon_df_LifeForce_StatusWnd_02");
        ZqGui.Gauge(ZqGui.L("StatusWnd", "VpDetailBar", r), "LifeForce", 0.7, 1);
        ZqGui.StretchArrow("部件.状态", r);
    }

    private void ShortcutBar()
    {
        const string bar = "ShortcutWndHorizontal";
        // Anchored to the lower edge: on a screen 720 high the bar begins at 666.
        var r = ZqGui.Grip("部件.快捷栏", new Rect(24, ZqGui.ScreenH - 54, 506, 46));
        ZqGui.Nine(r, "Windows_DF_Small_Vertical_Bg", 5, 3, 3, 3);
        ZqGui.Bevel(r, 1);
        foreach (var button in new[] { "NumberBG", "NextBtn", "PrevBtn", "ExpandButton", "TooltipMaxBtn", "RotateBtn", "LockBtn" })
            ZqGui.Tex(ZqGui.L(bar, button, r), UiLayout.Get(bar, button)?.Tex0);
        ZqGui.Center(ZqGui.L(bar, "PageNumTextBox", r), "1");
        for (var i = 1; i <= 12; i++)
        {
            var cell = ZqGui.L(bar, Texts.Of($"Shortcut{i}"), r);
            ZqGui.Tex(ZqGui.L(bar, Texts.Of($"bakdrop{i}"), r), "ShortcutWnd.ShortcutWnd_DF_Slot");
            // All twelve slots get their backdrop, but only the first eight an icon, and none if
            // there are no icons or the layout gives the cell no width.
            if (i > 8 || _icons.Length == 0 || cell.W <= 0) continue;
            Kit.Icon(cell, UiTex.Get(_icons[i * 3 % _icons.Length]), i * 7, selected: i == 3);
            // Slots 6 to 8 show a sweep that takes eight seconds, each shifted by 0.3: at RealNow
            // = 4 slot 6 has 0.5 + 1.8 = 2.3, of which 0.3 remains.
            if (i > 5) CoolSweep.Draw(cell, (float)(Time.RealNow / 8 + i * 0.3) % 1);
            ZqGui.Center(cell.At(1, 0, 16, 10), $"F{i}");
        }
        // Shows different button states side by side: the second picture is an Over texture and
        // the third a Down one.
        for (var i = 0; i < 4; i++)
            ZqGui.TexPart(new Rect(546 + 40 * i, ZqGui.ScreenH - 48, 37, 36), i switch { 0 => "Icon.Icon_DF_MenuWnd_Character", 1 => "Icon.Icon_DF_MenuWnd_Inventory_Over", 2 => "Icon.Icon_DF_MenuWnd_Skill_Down", _ => "Icon.Icon_DF_MenuWnd_Map" }, new Rect(0, 0, 37, 36));
    }

    private void DrawControls()
    {
        using var w = Controls.Draw(ref _controls, ref _rect);
        // A window that isn't shown skips its content, but the using still ends the frame begun by
        // Draw.
        if (!w.Shown) return;
        var c = w.Content;
        Kit.Tabs(c.At(0, 0, 68, 22), ref _tab, "一般", "任务", "设定");
        ZqGui.Section(c.At(0, 28, c.W, 18), "文字");
        ZqGui.Label(c.At(4, 48, 90, 14), "标签 Label");
        ZqGui.Value(c.At(100, 48, 90, 14), $"{1234567:N0}");
        Kit.Money(c.At(190, 48, 90, 14), 99_000_000, tooMuch: true);
        ZqGui.Center(c.At(0, 64, 140, 14), "小字居中");
        ZqGui.LabelCenter(c.At(140, 64, 140, 14), "标签居中", ZqGui.TextGold);

        ZqGui.Section(c.At(0, 84, c.W, 18), "输入");
        _name = TextBox.Draw(c.At(4, 106, 130, 18), "部件.控件.名字", _name, 16);
        _count = TextBox.Draw(c.At(140, 106, 70, 18), "部件.控件.数量", _count, 12, numeric: true);
        // The result is dropped, so the box receives the same text on each call, whatever is
        // typed.
        TextBox.Draw(c.At(216, 106, 64, 18), "部件.控件.密码", "secret", 12, password: true);
        _note = TextBox.DrawArea(c.At(4, 128, 206, 44), "部件.控件.说明", _note, 200);
        Kit.Check(c.At(218, 130, 62, 16), "勾选", ref _ticked);
        // A fresh local on each call: the box stays unticked however often it is clicked, next to
        // one that keeps its state in a field.
        var off = false;
        Kit.Check(c.At(218, 150, 62, 16), "不勾", ref off);

        ZqGui.Section(c.At(0, 178, c.W, 18), "按钮与条");
        // This only sets up the prompt. It appears in the shop window, and not while that is
        // closed.
        if (ZqGui.Button(c.At(4, 202, 85, 26), "确定")) _prompt.Ask("回城卷轴", 9999, 10, n => _said = Texts.Of($"买了 {n}"));
        if (ZqGui.Button(c.At(96, 202, 85, 26), "问一问")) _asking = true;
        // _delete keeps the armed state from call to call; without it the confirming second step
        // couldn't follow the first.
        if (Kit.Armed(c.At(188, 202, 92, 26), ref _delete, 1, "删除", "确定删除？")) _said = "删除了";
        ZqGui.Gauge(c.At(4, 236, 130, 12), "HP", 70, 100, "70%");
        ZqGui.Gauge(c.At(140, 236, 70, 12), "Exp", 30, 100);
        ZqGui.Gauge(c.At(216, 236, 64, 5), "CP", 80, 100);
        if (_said != "") Kit.Note(c.At(4, 254, c.W - 8, 14), _said);
    }

    private void DrawShop()
    {
        using var w = Shop.Draw(ref _shop, ref _rect);
        if (!w.Shown) return;
        Kit.Group(w.At(7, 58, 247, 119));
        foreach (var (item, r) in Kit.Grid(w.At(11, 64, 238, 108), _items, ref _row))
        {
            // Numbers are made to vary in width: item 4 gets 1552 and item 39 gets 147,537. Items
            // 3, 8, 13 and so on also pass their own number as the fourth argument. With no icons
            // the picture is null and the cell still works.
            var cell = Kit.Icon(r, _icons.Length > 0 ? UiTex.Get(_icons[item * 5 % _icons.Length]) : null, item * item * 97, item % 5 == 3 ? item : 0, item == _picked);
            if (cell.Asked) cell.Tip($"物品 {item}", $"单价 {item * 1234:N0}", "<已装备>");
            if (cell.Pressed) cell.Drag(ZqGui.DragItem.FromBag, item);
            // A tap moves the selection, which shows from the next call on, because this cell has
            // already been drawn.
            if (cell.Tapped) _picked = item;
        }
        Kit.Steps(w.At(70, 181, 28, 17), 30);
        Kit.Group(w.At(7, 201, 247, 118));
        Kit.Empty(w.At(7, 201, 247, 118), "先点上面的物品");
        Kit.Group(w.At(7, 324, 247, 45));
        ZqGui.Label(w.At(13, 331, 36, 12), "价格");
        // The price of 1,200 exceeds the 1,000 coins below, so it is marked as too much.
        Kit.Money(w.At(139, 329, 110, 16), 1_200, tooMuch: true);
        ZqGui.Label(w.At(13, 350, 36, 13), "金币");
        Kit.Money(w.At(139, 348, 110, 16), 1_000);
        // Placed from the lower edge of the frame, 35 up: at the height of 410 that is 375. The
        // clicks of both buttons are ignored.
        ZqGui.Button(w.At(88, w.R.H - 35, 85, 27), "确定");
        ZqGui.Button(w.At(175, w.R.H - 35, 80, 27), "取消");
        // Comes last in the window so that the prompt lies over the goods.
        _prompt.Draw(w.R);
    }

    private void DrawLists()
    {
        using var w = Lists.Draw(ref _lists, ref _rect);
        if (!w.Shown) return;
        var c = w.Content;
        Kit.Group(c.At(0, 0, c.W, 112));
        // Nine rows of 26 in a height of 106, so four fit whole and _top keeps the scroll
        // position.
        foreach (var row in Kit.Rows(c.At(3, 3, c.W - 6, 106), 26, 9, ref _top))
        {
            // Index counts from 0 and the text from 1: the row chosen at the start, 2, reads as
            // letter 3.
            row.Mark(row.Index == _chosen);
            ZqGui.Label(row.At(6, 0, 180, 14), $"第 {row.Index + 1} 封信：明天一起打怪", ZqGui.TextWhite);
            ZqGui.Label(row.At(6, 12, 180, 13), "寄件人 晨星 ［附件］");
            ZqGui.Value(row.At(180, 6, 64, 14), $"剩 {row.Index + 2} 天", ZqGui.TextGray);
            if (row.Tapped) _chosen = row.Index;
        }
        Column.Heads(c.At(0, 118, c.W, 19), Members);
        // The content height of 30 · 18 = 540 has to match the row height and count given to Rows
        // below, or the end of the list couldn't be reached or would be followed by a gap.
        using var view = _scroll.View(c.At(0, 138, c.W, c.H - 138), 30 * 18);
        foreach (var row in view.Rows(18, 30))
        {
            row.Stripe();
            row.Mark(row.Index == 1);
            Members[0].Draw(row, $"盟友 {row.Index + 1}");
            Members[1].Draw(row, $"{40 + row.Index}");
            Members[2].Draw(row, row.Index % 2 == 0 ? "战士" : "法师", ZqGui.TextGray);
            // Grows from 0 to 358,005, which tries the right-aligned column with short and long
            // numbers.
            Members[3].Draw(row, $"{row.Index * 12_345:N0}");
        }
    }

    private void DrawPages()
    {
        using var w = Pages.Draw(ref _pages, ref _rect);
        // The page lives in a field, so what is typed into its inputs isn't lost by loading it
        // anew for each drawing.
        if (w.Shown) _page.Draw(w.Content);
    }
}
