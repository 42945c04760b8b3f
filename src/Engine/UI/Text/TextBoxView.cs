using System.Numerics;
using Zq.Engine.Graphics;

namespace Zq.Engine.UI;

/// <summary>A text inside its box: which character lies where, how far it is scrolled, and its painting.</summary>
internal sealed class TextBoxView
{
    private static readonly Color SelectionColor = new(0.75f, 0.45f, 0.15f, 0.45f);

    private readonly GuiStyle _style = new() { Clip = false };
    private Rect _inner;
    private string _text = "";
    private float _width, _height, _top, _share;

    public Vector2 Scroll;

    public int LineHeight => FontFace.LineHeight(_style.FontSize);

    /// <summary>Says what is shown where; before everything else, in every pass.</summary>
    public void Set(Rect rect, string text, GuiStyle style, bool lines)
    {
        _inner = TextMetrics.Inner(rect, style);
        _text = text;
        var shares = TextMetrics.Shares(style.Align);
        _share = shares.X;
        (_style.FontSize, _style.Bold, _style.TextColor, _style.WordWrap) = (style.FontSize, style.Bold, style.TextColor, lines);
        _style.Align = (Align)((int)style.Align % 3);
        // Room for whole lines only, or the end of a long text would begin with half a one.
        if (lines && _inner.H > LineHeight) _inner = _inner with { H = MathF.Floor(_inner.H / LineHeight) * LineHeight };
        var size = TextMetrics.Measure(text, _style, WrapWidth);
        _height = size.Y;
        _width = lines ? _inner.W : MathF.Max(_inner.W, size.X);
        _top = MathF.Max(0, _inner.H - size.Y) * shares.Y;
        var most = new Vector2(_width - _inner.W + (_width > _inner.W ? CaretWidth : 0), lines ? MathF.Max(0, size.Y - _inner.H) : 0);
        Scroll = Vector2.Clamp(Scroll, default, most);
    }

    private float WrapWidth => _style.WordWrap ? MathF.Max(1, _inner.W) : 0;
    private float CaretWidth => MathF.Max(1, MathF.Round(_style.FontSize / 14f));

    private TextLines Lines => new(_text, _style.FontSize, _style.Bold, WrapWidth);

    /// <summary>The place between two characters that is nearest to a point of the current coordinates.</summary>
    public int IndexAt(Vector2 point)
    {
        var local = point - _inner.Position + Scroll - new Vector2(0, _top);
        var lines = Lines;
        for (var bottom = LineHeight; lines.Next(); bottom += LineHeight)
            if (local.Y < bottom || lines.End >= _text.Length) return IndexIn(lines.Start, lines.End, local.X);
        return _text.Length;
    }

    private int IndexIn(int start, int end, float x)
    {
        x -= LineX(start, end);
        for (var i = start; i < end;)
        {
            var advance = FontFace.Advance(TextLines.CodeAt(_text, i, out var length), _style.FontSize, _style.Bold);
            if (x < advance / 2) return i;
            x -= advance;
            i += length;
        }
        return end;
    }

    private float LineX(int start, int end) => _share == 0 ? 0 : (_width - Width(start, end)) * _share;

    private float Width(int start, int end) => FontFace.Width(_text.AsSpan(start, Math.Max(0, end - start)), _style.FontSize, _style.Bold);

    /// <summary>Top left of the caret, from the corner of the unscrolled text.</summary>
    public Vector2 PlaceOf(int index)
    {
        var place = default(Vector2);
        var lines = Lines;
        for (var y = 0f; lines.Next() && lines.Start <= index; y += LineHeight)
            place = new Vector2(LineX(lines.Start, lines.End) + Width(lines.Start, Math.Min(index, lines.End)), y);
        return place;
    }

    /// <summary>The same place one line up or down; null beyond the first and last.</summary>
    public int? IndexInLine(int index, int by)
    {
        var place = PlaceOf(index) + new Vector2(0, (by + 0.5f) * LineHeight);
        if (place.Y < 0 || place.Y > _height) return null;
        return IndexAt(place + _inner.Position - Scroll + new Vector2(0, _top));
    }

    /// <summary>Ends of the line that holds the index.</summary>
    public (int Start, int End) LineOf(int index)
    {
        var found = (0, _text.Length);
        var lines = Lines;
        while (lines.Next() && lines.Start <= index) found = (lines.Start, lines.End);
        return found;
    }

    /// <summary>Scrolls as little as needed to show the caret.</summary>
    public void Follow(int index)
    {
        var place = PlaceOf(index);
        var seen = new Vector2(CaretWidth, MathF.Min(LineHeight, _inner.H));
        Scroll = Vector2.Max(Vector2.Min(Scroll, place), place + seen - _inner.Size);
        Scroll = Vector2.Max(Scroll, default);
    }

    // ---- painting ----

    public void PaintText()
    {
        using var box = Gui.BeginGroup(_inner);
        Gui.Label(new Rect(-Scroll.X, _top - Scroll.Y, _width, _height), _text, _style);
    }

    public void PaintSelection(int from, int to) => PaintBand(from, to, LineHeight, SelectionColor);

    /// <summary>Marks what the input method is composing.</summary>
    public void PaintUnderline(int from, int to) => PaintBand(from, to, CaretWidth, _style.TextColor);

    /// <summary>A band of this height at the foot of each line, as far as the characters reach.</summary>
    private void PaintBand(int from, int to, float height, Color color)
    {
        using var box = Gui.BeginGroup(_inner);
        var lines = Lines;
        for (var y = _top - Scroll.Y + (LineHeight - height); lines.Next(); y += LineHeight)
        {
            var (start, end) = (Math.Max(from, lines.Start), Math.Min(to, lines.End));
            if (start < end) Gui.Fill(new Rect(LineX(lines.Start, lines.End) + Width(lines.Start, start) - Scroll.X, y, Width(start, end), height), color);
        }
    }

    /// <summary>Paints the caret when it is in the light half of its blinking, and gives its box on the screen.</summary>
    public Rect PaintCaret(int index, bool lit)
    {
        using var box = Gui.BeginGroup(_inner);
        var place = PlaceOf(index) - Scroll + new Vector2(0, _top);
        if (lit) Gui.Fill(new Rect(MathF.Round(place.X), place.Y, CaretWidth, LineHeight), _style.TextColor);
        var corner = Gui.ToScreen(place);
        return new Rect(corner.X, corner.Y, CaretWidth, LineHeight);
    }
}
