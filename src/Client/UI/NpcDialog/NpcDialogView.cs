using Zq.Engine;
using Zq.Engine.Scenes;
using Zq.Engine.UI;
using Zq.UI.Common;
using Zq.UI.Html;

namespace Zq.UI.NpcDialog;

/// <summary>
/// The window in which NPCs speak, over the other windows. It hands back the action of what the player
/// presses, and knows nothing of the server. This file: the window and its scroll bar.
/// </summary>
public sealed partial class NpcDialogView : Component
{
    private const float BarW = 12, ButtonScroll = 30;
    private const string Key = "NPC对话";

    public string Title = "";

    /// <summary>As <see cref="ZqHtmlPage.OnAction"/>.</summary>
    public Action<string, string>? OnAction;
    public Action? OnClose;

    /// <summary>A link with that action can't be pressed now.</summary>
    public Func<string?, bool> Waits = _ => false;

    public Action<string> Log = _ => { };
    public bool Wide;

    /// <summary>Names the pictures that are missing, in their place.</summary>
    public bool ShowMissing;

    private List<Item> _items = [];
    private int _wording;
    private readonly ScrollArea _scroll = new();

    /// <summary>Shows the page in the place of the items, when it needs that.</summary>
    private readonly ZqHtmlPage _layout;
    private bool _laidOut;

    /// <summary>The press that holds the thumb.</summary>
    private int _thumbPress = -1;

    /// <summary>Units by which it has stepped aside, for as long as it stays open.</summary>
    private float _aside;

    /// <summary>Pixels that it is to leave free in its next pass.</summary>
    private Rect? _avoid;

    /// <summary>Pixels of the window in the last pass; empty while nothing is shown.</summary>
    public Rect Area { get; private set; }

    public bool Visible => _items.Count > 0;

    public NpcDialogView() => _layout = new ZqHtmlPage(_scroll)
    {
        Id = Key, OfNpc = true, OnAction = (action, unfilled) => OnAction?.Invoke(action, unfilled), Waits = action => Waits(action), Log = line => Log(line),
    };

    /// <summary>Replaces the page. Without a title the one that is shown stays; an empty page hides the window.</summary>
    public void Show(string title, string? html)
    {
        if (title != "" || !Visible) Title = title;
        if (!Visible) (_aside, _avoid) = (0, null);
        (_items, _laidOutFor) = ([], default);
        var page = string.IsNullOrEmpty(html) ? null : new NpcPage(html);
        _laidOut = page?.NeedsLayout == true;
        _layout.Load(_laidOut ? html : "");     // in any case from the top, and with no box open
        if (page == null) return;
        _wording = ZqHtmlPage.Wording(html!);
        _items = page.Items;
        if (page.Title != "") Title = page.Title;
    }

    public void Close()
    {
        _items = [];
        TextBox.Release(Key + ".");
        OnClose?.Invoke();
    }

    /// <summary>It lies over all windows, and would hide the one (pixels) that a link of it has just opened.</summary>
    public void StepAside(Rect window) => _avoid = window;

    public void Draw()
    {
        Area = default;
        if (!Visible) return;
        var key = Wide ? "社区板" : Key;
        var home = Home().Moved(_aside, 0);
        var window = ZqGui.IsMobile && !Wide ? home : ZqGui.Place(key, home);
        if (_avoid is { } other) window = Beside(window, ZqGui.Units(other));
        using var layer = ZqGui.Layer(key, window);
        Area = ZqGui.Scr(window);

        ZqGui.Fill(window.At(3, 15, window.W - 6, window.H - 18), new Color(0.075f, 0.07f, 0.065f, 0.97f));
        ZqGui.Window(window, Title, out var close);
        ZqGui.Nine(window.At(5, 35, window.W - 10, window.H - 44), "GroupBox_DF", 6);
        if (close) Close();
        else Page(window.At(10, 39, window.W - 18, window.H - 51), window.W - 32);
    }

    private Rect Home()
    {
        var w = MathF.Min(Wide ? 780 : ZqGui.IsMobile ? 416 : 312, ZqGui.ScreenW - 20);
        var h = MathF.Min(Wide ? 600 : 410, ZqGui.ScreenH - 20);
        return new Rect((ZqGui.ScreenW - w) / 2, MathF.Max((ZqGui.ScreenH - h) / 2 - 20, 6), w, h);
    }

    /// <summary>On the side where there is more room, as far as the screen allows.</summary>
    private Rect Beside(Rect window, Rect other)
    {
        _avoid = null;
        if (window.Intersect(other) is not { W: > 0, H: > 0 }) return window;
        var moved = ZqGui.OnScreen(window with { X = other.X > ZqGui.ScreenW - other.Right + 1 ? other.X - window.W : other.Right });
        _aside += moved.X - window.X;
        return window with { X = moved.X };
    }

    private void Page(Rect view, float textWidth)
    {
        if (_laidOut) _height = _layout.ContentHeight;
        else LayOut(textWidth);
        if (_height > view.H) ScrollBar(new Rect(view.Right - BarW, view.Y, BarW, view.H));
        if (_laidOut)
        {
            _layout.Draw(view);
            return;
        }
        _scroll.Input(view, _height);

        string? action;
        using (Gui.BeginGroup(ZqGui.Scr(view))) action = DrawUnits(textWidth, view.H);
        if (action != null && !_scroll.Dragged) OnAction?.Invoke(action, action);
    }

    private void ScrollBar(Rect bar)
    {
        Rect up = bar with { H = BarW }, down = bar.Below(bar.H - BarW), track = bar.At(0, BarW, BarW, bar.H - 2 * BarW);
        if (UiTex.Get("SCROLLBAR.ScrollBarBack") != null) ZqGui.Tex(track, "SCROLLBAR.ScrollBarBack");
        else ZqGui.Fill(track, new Color(0, 0, 0, 0.4f));
        ZqGui.Tex(up, "SCROLLBAR.ScrollBarUpBtn");
        ZqGui.Tex(down, "SCROLLBAR.ScrollBarDownBtn");
        if (ZqGui.RapidHit(ZqGui.Scr(up))) _scroll.Offset -= ButtonScroll;
        if (ZqGui.RapidHit(ZqGui.Scr(down))) _scroll.Offset += ButtonScroll;

        var most = _height - bar.H;
        var length = MathF.Max(18, track.H * Math.Clamp(bar.H / _height, 0.1f, 1));
        var thumb = track.At(0, (track.H - length) * _scroll.Offset / most, BarW, length);
        ZqGui.Tex(thumb with { H = 4 }, "SCROLLBAR.SliderBarTop");
        ZqGui.Tex(thumb.At(0, 4, BarW, length - 8), "SCROLLBAR.SliderBarCenter");
        ZqGui.Tex(thumb.Below(length - 4), "SCROLLBAR.SliderBarBottom");
        DragThumb(thumb, most / MathF.Max(1, track.H - length));
    }

    /// <summary>Taken from the page, whose own drag would move the thumb against the pointer.</summary>
    private void DragThumb(Rect thumb, float pagePerUnit)
    {
        var e = Gui.Event!;
        if (ZqGui.DragPress(thumb)) _thumbPress = e.PressId;
        else if (e.Kind == GuiEventKind.MouseDrag && e.PressId == _thumbPress) _scroll.Offset += e.Delta.Y / ZqGui.S * pagePerUnit;
        else return;
        e.Use();
    }
}
