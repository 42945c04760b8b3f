using System.Numerics;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.UI;
using Zq.State.Shortcuts;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>
/// One to four rows of twelve shortcuts, each row showing one of ten pages. It changes no slot itself: a change shows when
/// the server has answered. This file: its size and place.
/// </summary>
public sealed partial class ShortcutBar(Preferences preferences)
{
    public const float RowW = 506, RowH = 46;
    public const int PageSize = 12;

    private const int Pages = 10, MostRows = 4;
    private const float LeftStrip = 34, WidenX = 4 / 3f;
    private const string LockedKey = "快捷栏上锁", VerticalKey = "快捷栏竖排";
    private const string LockedNote = "快捷栏锁住了，先按右边的锁打开";

    public Rect ScreenRect;
    public float Scale = 1.35f;
    public readonly int[] RowPage = [0, 1, 2, 3];
    public int Rows = 2;

    /// <summary>The name of what waits to be put into the next tapped cell.</summary>
    public string? Pending;

    public bool ForceOn;
    public string ForceIcon = "action003";
    public int MallIconItem = 5588;

    /// <summary>Pixels: the vertical bar stays above this line. 0 is the screen's edge.</summary>
    public float BottomLimit;

    /// <summary>Pixels: the horizontal bar fits itself into this and stands on its floor. Empty is the whole screen.</summary>
    public Rect Room;

    public Func<Shortcut, Texture?> Icon = _ => null;
    public Func<Shortcut, long> Count = _ => 0;
    public Func<Shortcut, string?> Caption = _ => null;
    public Func<Shortcut, float> CooldownLeft = _ => 0, CooldownTotal = _ => 0;
    public Func<Shortcut, bool> IsAuto = _ => false;

    /// <summary>The title, then the lines.</summary>
    public Func<Shortcut, string[]?> TipText = _ => null;

    public Action<Shortcut>? OnUse;
    public Action<int>? OnPlace;
    public Action<int, ZqGui.DragItem>? OnDrop;
    public Action<string>? OnNote;

    /// <summary>Each has a fixed cell in the first row while it is set.</summary>
    public Action? OnForceAttack, OnMall;

    private bool _locked = preferences.GetInt(LockedKey) == 1, _vert = preferences.GetInt(VerticalKey) == 1;

    // Moving the bar, in pixels.
    private Vector2 _off, _dragStart, _dragLast;
    private bool _dragArmed, _drag;

    public bool Locked
    {
        get => _locked;
        set => Store(LockedKey, _locked = value);
    }

    public bool Vertical
    {
        get => ZqGui.IsMobile || _vert;
        set
        {
            if (!ZqGui.IsMobile) Store(VerticalKey, _vert = value);
        }
    }

    public void Draw(ShortcutState? shortcuts)
    {
        ScreenRect = default;
        if (shortcuts == null) return;
        using var scale = ZqGui.Scale(MathF.Min(ZqGui.S * Scale * (ZqGui.IsMobile ? 4 / 3f : 1), Length / RowW));
        if (ZqGui.IsMobile) DrawWidened(shortcuts);
        else DrawRows(shortcuts);
    }

    /// <summary>The pixels that a row may take.</summary>
    private float Length
    {
        get
        {
            var share = ZqGui.IsMobile ? 0.98f : 0.9f;
            return Vertical ? share * Floor : MathF.Min(share * Gui.ScreenWidth, FreeRoom.W);
        }
    }

    /// <summary>A limit near the top would shrink the bar to nothing; it doesn't count.</summary>
    private float Floor => BottomLimit > Gui.ScreenHeight / 3f ? MathF.Min(BottomLimit, Gui.ScreenHeight) : Gui.ScreenHeight;

    private Rect FreeRoom => Room.W > 0 ? Room : new Rect(0, 0, Gui.ScreenWidth, Gui.ScreenHeight);

    /// <summary>For thumbs: stretched to the left from the screen's right edge.</summary>
    private void DrawWidened(ShortcutState shortcuts)
    {
        var before = Gui.Matrix;
        float edge = Gui.ScreenWidth;
        Gui.Matrix *= Matrix3x2.CreateScale(WidenX, 1, new Vector2(edge, 0));
        try
        {
            DrawRows(shortcuts);
        }
        finally
        {
            Gui.Matrix = before;
        }
        ScreenRect = ScreenRect with { X = edge - (edge - ScreenRect.X) * WidenX, W = ScreenRect.W * WidenX };
    }

    private void DrawRows(ShortcutState shortcuts)
    {
        Rows = Math.Clamp(Rows, 1, MostRows);
        var (home, vertical, rows) = (Home(), Vertical, Rows);
        var bar = ZqGui.OnScreen(home.Moved(_off.X / ZqGui.S, _off.Y / ZqGui.S));
        ZqGui.Cover(bar);
        ScreenRect = ZqGui.Scr(bar);
        // What was dragged beyond the screen's edge need not be dragged back.
        if (!_dragArmed) _off = (bar.Position - home.Position) * ZqGui.S;
        Move(ZqGui.Scr(vertical ? bar with { H = LeftStrip } : bar with { W = LeftStrip }));

        for (var i = 0; i < rows; i++)
        {
            var back = (i + 1) * RowH;
            var row = vertical ? bar.At(bar.W - back, 0, RowH, RowW) : bar.At(0, bar.H - back, RowW, RowH);
            DrawRow(i, new ShortcutLayout(row), shortcuts);
        }
        ZqGui.DropHere(bar);   // between the cells: only what is dragged off the bar goes
        DrawPending(ZqGui.OnScreen(bar.At(0, -18, RowW, 16)));
        TrackHold(shortcuts);
    }

    /// <summary>At the right edge, or at the bottom and as near the middle as the room allows.</summary>
    private Rect Home()
    {
        var thick = Rows * RowH;
        if (Vertical) return new Rect(ZqGui.ScreenW - thick - 2, (Floor / ZqGui.S - RowW) / 2, thick, RowW);
        var room = ZqGui.Units(FreeRoom);
        var x = MathF.Max(room.X, MathF.Min((ZqGui.ScreenW - RowW) / 2, room.Right - RowW));
        return new Rect(x, room.Bottom - thick - 2, RowW, thick);
    }

    private void Move(Rect grip)
    {
        var e = Gui.Event!;
        if (ZqGui.IsMobile) (_off, _drag) = (default, false);
        else if (e.RawKind == GuiEventKind.MouseUp) _dragArmed = false;
        else if (e.RawKind == GuiEventKind.MouseDown)
        {
            _drag = false;
            _dragArmed = e.Kind == GuiEventKind.MouseDown && ZqGui.Over(grip);
            _dragStart = _dragLast = e.Pointer;
        }
        else if (e.Kind == GuiEventKind.MouseDrag && _dragArmed && (_drag || Vector2.Distance(e.Pointer, _dragStart) > 6 * ZqGui.S))
        {
            _drag = true;
            _off += e.Pointer - _dragLast;
            _dragLast = e.Pointer;
            e.Use();
        }
    }

    private void DrawPending(Rect strip)
    {
        if (string.IsNullOrEmpty(Pending)) return;
        ZqGui.Fill(strip, Black(0.6f));
        ZqGui.Center(strip, Locked ? LockedNote : Texts.Of($"点一格放上「{Pending}」"), ZqGui.TextGold);
    }

    private void Store(string key, bool on)
    {
        preferences.Set(key, on ? 1 : 0);
        preferences.Flush();
    }

    private static Color Black(float alpha) => new(0, 0, 0, alpha);
}
