using System.Runtime.InteropServices;

namespace Zq.Engine.Graphics;

/// <summary>
/// Centred lines for <see cref="Quads.Text"/>, in whole pixels. Measured at once; its letters are painted only when it is
/// drawn. There is no markup.
/// </summary>
public sealed class Text3D(Font3D font)
{
    /// <summary>Of the line's height: the size of the letters, and the height of their base line.</summary>
    private const float LetterSize = 0.88f, BaseLine = 0.17f;

    /// <summary>A letter's pictures, from the lower centre of the text.</summary>
    internal readonly record struct Placed(Font3D.Picture Ink, Font3D.Picture Shadow, int Line);

    private readonly List<float> _widths = [];
    private readonly List<Placed> _placed = [];
    private string? _text;

    /// <summary>The font's round in which all letters were placed; 0 for none.</summary>
    private int _placedIn;

    /// <summary>May be traded for another one of the same weight.</summary>
    public Font3D Font
    {
        get;
        set
        {
            if (field != value) (field, _placedIn) = (value, 0);
        }
    } = font;

    public int LineHeight { get; private set; }
    public int Lines => _widths.Count;
    public float Width { get; private set; }

    private int FontSize => Math.Max(1, (int)MathF.Round(LineHeight * LetterSize));

    public float LineWidth(int line) => _widths[line];

    /// <summary>Costs nothing while both stay as they are.</summary>
    public void Set(string text, int lineHeight)
    {
        if (text == _text && lineHeight == LineHeight) return;
        (_text, LineHeight, Width, _placedIn) = (text, lineHeight, 0, 0);
        _widths.Clear();
        foreach (var line in text.AsSpan().Split('\n'))
        {
            _widths.Add(FontFace.Width(text.AsSpan(line), FontSize, Font.Bold));
            Width = MathF.Max(Width, _widths[^1]);
        }
    }

    internal ReadOnlySpan<Placed> Letters()
    {
        Font.Prepare();
        if (_placedIn != Font.Round)
        {
            _placed.Clear();
            var number = 0;
            if (_text != null)
                foreach (var line in _text.AsSpan().Split('\n')) Place(_text.AsSpan(line), number++);
            _placedIn = Font.Behind ? 0 : Font.Round;
        }
        return CollectionsMarshal.AsSpan(_placed);
    }

    private void Place(ReadOnlySpan<char> line, int number)
    {
        var x = -_widths[number] / 2;
        var y = (number + 1 - Lines) * LineHeight - MathF.Round(LineHeight * BaseLine);
        for (var i = 0; i < line.Length;)
        {
            var code = TextLines.CodeAt(line, i, out var length);
            var (letter, pen) = (Font.Get(code, FontSize), MathF.Floor(x + 0.5f));
            if (letter.Ink.Place.W > 0) _placed.Add(new Placed(letter.Ink.Moved(pen, y), letter.Shadow.Moved(pen, y), number));
            x += FontFace.Advance(code, FontSize, Font.Bold);
            i += length;
        }
    }
}
