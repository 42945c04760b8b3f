using Zq.Engine;
using Zq.Engine.UI;

namespace Zq.UI.Common;

/// <summary>
/// A view that is shorter than its content: wheel, dragging the content itself, clipping and a thumb. One field a
/// list:
/// <code>
/// using (var view = _scroll.View(area, members.Count * 18))
///     foreach (var row in view.Rows(18, members.Count)) { ... }
/// </code>
/// </summary>
public sealed class ScrollArea
{
    private float _dragY, _most, _share = 1;
    private int _press = -1;

    /// <summary>Units that a notch of the wheel scrolls.</summary>
    public float Notch { get; init; } = 12;

    /// <summary>A lighter thumb, as wide as its track, for a narrow track inside the list.</summary>
    public bool Slim { get; init; }

    /// <summary>Units scrolled from the top.</summary>
    public float Offset { get; set; }

    /// <summary>The last press inside became a scroll: its release chooses nothing.</summary>
    public bool Dragged { get; private set; }

    /// <summary>Scrolls by this pass's event and clips to the area; inside, the origin is the area's corner.</summary>
    /// <param name="track">Where the thumb runs, when that isn't the area's right edge.</param>
    public ViewScope View(Rect area, float contentHeight, Rect? track = null)
    {
        Input(area, contentHeight);
        Thumb(track ?? new Rect(area.Right - 8, area.Y, 8, area.H));
        return new ViewScope(this, Gui.BeginGroup(ZqGui.Scr(area)), area, track == null && _most > 0 ? area.W - 10 : area.W);
    }

    /// <summary>For <see cref="Lines"/> of that height: a notch scrolls one of them.</summary>
    public static ScrollArea ByLines(float pitch) => new() { Notch = pitch, Slim = true };

    /// <summary>A view of as many whole lines as the area holds. They keep its width: the thumb runs beside it.</summary>
    public ViewScope Lines(Rect area, int count)
    {
        area = area with { H = MathF.Max(1, MathF.Floor(area.H / Notch)) * Notch };
        return View(area, count * Notch, Beside(area));
    }

    /// <summary>A track in the margin right of the area.</summary>
    public static Rect Beside(Rect area) => new(area.Right + 1, area.Y, 3, area.H);

    public void Input(Rect area, float contentHeight)
    {
        var e = Gui.Event!;
        if (e.Kind == GuiEventKind.ScrollWheel && ZqGui.Over(ZqGui.Scr(area)))
        {
            Offset += e.Delta.Y * Notch;
            e.Use();
        }
        else if (e.Kind == GuiEventKind.MouseDown && ZqGui.Over(ZqGui.Scr(area)))
        {
            Dragged = false;
            _press = e.PressId;
            _dragY = e.ScreenPointer.Y;
        }
        else if (e.Kind == GuiEventKind.MouseDrag && _press == e.PressId && _most > 0 && !ZqGui.DragBusy)
        {
            var moved = e.ScreenPointer.Y - _dragY;
            if (Dragged || MathF.Abs(moved) > 4 * ZqGui.S)
            {
                Dragged = true;
                Offset -= moved / ZqGui.S;
                _dragY = e.ScreenPointer.Y;
                e.Use();
            }
        }
        else if (e.RawKind == GuiEventKind.MouseUp) _press = -1;
        _most = MathF.Max(0, contentHeight - area.H);
        _share = area.H / MathF.Max(1, contentHeight);
        Offset = Math.Clamp(Offset, 0, _most);
    }

    /// <summary>Shows the place in the content; nothing when all of it is visible.</summary>
    public void Thumb(Rect track)
    {
        if (_most <= 0) return;
        var h = Slim ? MathF.Max(20, track.H * _share) : MathF.Max(16, track.H * Math.Clamp(_share, 0.08f, 1));
        var thumb = new Rect(track.X, track.Y + Offset / _most * (track.H - h), track.W, h);
        ZqGui.Fill(track, new Color(0, 0, 0, Slim ? 0.35f : 0.4f));
        if (Slim) ZqGui.Fill(thumb, new Color(0.75f, 0.68f, 0.48f, 0.8f));
        else ZqGui.Fill(thumb.At(1, 0, thumb.W - 2, h), new Color(0.6f, 0.55f, 0.42f, 0.9f));
    }

    public readonly ref struct ViewScope(ScrollArea scroll, Gui.GroupScope group, Rect area, float rowW) : IDisposable
    {
        private readonly Gui.GroupScope _group = group;

        /// <summary>A rectangle of the content where it now lies in the view.</summary>
        public Rect At(float x, float y, float w, float h) => new(x, y - scroll.Offset, w, h);

        /// <summary>The rows that can be seen, beside the thumb.</summary>
        public RowList Rows(float pitch, int count)
        {
            var first = Math.Max(0, (int)(scroll.Offset / pitch));
            var end = Math.Min(count, (int)MathF.Ceiling((scroll.Offset + area.H) / pitch));
            return new RowList(new Rect(0, first * pitch - scroll.Offset, rowW, pitch), first, Math.Max(first, end), scroll);
        }

        public void Dispose() => _group.Dispose();
    }
}
