namespace Zq.Engine.Graphics;

/// <summary>
/// Cuts a text into the lines in which it is drawn: at line feeds, and, when a width is given, at spaces and
/// between ideographs. Measuring, drawing and the editor all use it, so they never disagree.
/// </summary>
internal ref struct TextLines
{
    private const string NeverFirst = "，。！？、：；）】》〉」』〕”’…％·,.!?:;)]}%";
    private const string NeverLast = "（【《〈「『〔“‘([{";

    private readonly ReadOnlySpan<char> _text;
    private readonly int _size;
    private readonly bool _bold;
    private readonly float _width;
    private int _next;

    /// <param name="width">0 or less: no wrapping.</param>
    public TextLines(ReadOnlySpan<char> text, int size, bool bold, float width)
    {
        _text = text;
        _size = size;
        _bold = bold;
        // A text measured without wrapping must fit into exactly that width.
        _width = width > 0 ? width + 0.01f : float.PositiveInfinity;
    }

    /// <summary>The current line, without the line feed or the spaces at which it was broken.</summary>
    public int Start { get; private set; }
    public int End { get; private set; }

    public bool Next()
    {
        if (_next > _text.Length) return false;
        Start = _next;
        if (float.IsPositiveInfinity(_width)) return NextUnwrapped();
        var x = 0f;
        var breakAt = -1;           // where the line may end, and where the next one then begins
        int breakNext = 0, previous = 0;
        for (var i = _next; i < _text.Length;)
        {
            var code = CodeAt(_text, i, out var length);
            if (code == '\n') return EndLine(i, i + 1);
            if (i > Start && code != ' ' && MayBreak(previous, code))
            {
                (breakAt, breakNext) = (i, i);
                while (breakAt > Start && _text[breakAt - 1] == ' ') breakAt--;
            }
            var advance = FontFace.Advance(code, _size, _bold);
            if (x + advance > _width && i > Start && code != ' ')
                return breakAt > Start ? EndLine(breakAt, breakNext) : EndLine(i, i);
            x += advance;
            previous = code;
            i += length;
        }
        return EndLine(_text.Length, _text.Length + 1);
    }

    private bool NextUnwrapped()
    {
        var length = _text[Start..].IndexOf('\n');
        return length < 0 ? EndLine(_text.Length, _text.Length + 1) : EndLine(Start + length, Start + length + 1);
    }

    private bool EndLine(int end, int next)
    {
        (End, _next) = (end, next);
        return true;
    }

    private static bool MayBreak(int before, int after)
    {
        if (before == ' ') return true;
        if (!FontFace.Get(before).Wide && !FontFace.Get(after).Wide) return false;
        return !NeverFirst.Contains((char)after) && !NeverLast.Contains((char)before);
    }

    /// <summary>The character at an index; a half surrogate pair counts as one of no width.</summary>
    public static int CodeAt(ReadOnlySpan<char> text, int index, out int length)
    {
        var c = text[index];
        length = 1;
        if (!char.IsHighSurrogate(c) || index + 1 >= text.Length || !char.IsLowSurrogate(text[index + 1])) return c;
        length = 2;
        return char.ConvertToUtf32(c, text[index + 1]);
    }
}
