/*
 * Shows HTML pages in a window of its own scale, under a row of fixed tabs. Show loads a page and
 * opens the window, and Draw then paints frame, tabs and page on each pass until Close. A pressed
 * tab and an action on the page both leave through OnAction; the tab itself loads nothing, so the
 * content changes only with the next Show.
 */
using Zq.Engine;
using Zq.Engine.UI;
using Zq.UI.Common;
using Zq.UI.Html;

namespace Zq.UI.Windows;

/// <summary>The community board. Its pages are made for one size, so it is drawn at a scale of its own that fits the screen.</summary>
public sealed class BoardWnd
{
    private const string Key = "布告栏";
    private const float Width = 784, Height = 578;

    public static readonly string[] Tabs = ["首页", "商店", "状态大师", "传送", "转职", "服务", "个人柜"];
    /// <summary>
    /// Matched to Tabs by index, so both must keep the same order and length.
    /// </summary>
    public static readonly string[] TabCmd =
        ["bypass _bbshome", "bypass _bbsgetfav", "bypass _bbslink", "bypass _bbsloc", "bypass _bbsclan", "bypass _bbsmemo", "bypass _bbsmail"];

    public bool Open;
    public Rect ScreenRect;

    /// <summary>As <see cref="ZqHtmlPage.OnAction"/>.</summary>
    public Action<string, string>? OnAction;

    /// <summary>As <see cref="ZqHtmlPage.Waits"/>.</summary>
    public Func<string?, bool> Waits = _ => false;

    public Action<string> Log = _ => { };

    private readonly ZqHtmlPage _page;
    private int _tab, _serial = -1;

    /// <summary>
    /// The lambdas read the fields at each call, so a handler set after construction still reaches
    /// the page.
    /// </summary>
    public BoardWnd() => _page = new ZqHtmlPage
    {
        Id = Key, OnAction = (action, unfilled) => OnAction?.Invoke(action, unfilled), Waits = action => Waits(action), Log = line => Log(line),
    };

    /// <summary>
    /// On a desktop 1080 high the fitting scale is 0.7 * 1080 / 578, about 1.31, and the smaller of
    /// that and S is used. At 720 it would be 0.87, so 1 is taken. On mobile the board fills 93% of
    /// the height.
    /// </summary>
    private static float OwnScale => ZqGui.IsMobile
        ? 0.93f * Gui.ScreenHeight / Height
        : 0.7f * Gui.ScreenHeight / Height is var fitting and >= 1 ? MathF.Min(ZqGui.S, fitting) : 1;

    /// <summary>A page that was shown already doesn't open the window again. The tabs ignore the page's own links.</summary>
    public void Show(string html, string[] links, int serial)
    {
        // A repeated serial neither reloads the page nor reopens a window the user has closed.
        if (serial == _serial) return;
        _serial = serial;
        _page.Load(html);
        Open = true;
    }

    public void Close()
    {
        Open = false;
        TextBox.Release(Key + ".");
    }

    public void Draw()
    {
        ScreenRect = default;
        if (!Open) return;
        using var scale = ZqGui.Scale(OwnScale);
        // Shrinks to leave 4 units on each side when the screen is smaller than the board.
        float w = MathF.Min(Width, ZqGui.ScreenW - 8), h = MathF.Min(Height, ZqGui.ScreenH - 8);
        var r = ZqGui.Place(Key, new Rect((ZqGui.ScreenW - w) / 2, MathF.Max(4, (ZqGui.ScreenH - h) / 2), w, h));
        using var layer = ZqGui.Layer(Key, r);
        ZqGui.Fill(r.At(3, 15, w - 6, h - 18), new Color(0.06f, 0.055f, 0.05f, 0.98f));
        ZqGui.Window(r, Key, out var closed);
        ScreenRect = ZqGui.Scr(r);
        if (closed)
        {
            Close();
            return;
        }

        // At the full 784 a seventh would be 110, so the cap of 108 applies; at 600 it is about
        // 83.7.
        var pitch = MathF.Min(108, (w - 14) / Tabs.Length);
        if (Kit.TabPressed(r.At(7, 31, pitch - 2, 23), 2, ref _tab, Tabs)) OnAction?.Invoke(TabCmd[_tab], TabCmd[_tab]);
        ZqGui.Fill(r.At(4, 55, w - 8, 1), new Color(0.45f, 0.42f, 0.35f, 0.8f));
        ZqGui.Nine(r.At(3, 57, w - 6, h - 62), "GroupBox_DF", 6);
        _page.Draw(r.At(8, 61, w - 14, h - 70));
    }
}
