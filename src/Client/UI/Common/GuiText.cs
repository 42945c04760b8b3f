using System.Runtime.CompilerServices;

namespace Zq.UI.Common;

/// <summary>
/// A text to draw. Takes a string, or an interpolated one that is put together in a rented buffer: a text that
/// was drawn before is found again by its characters, so a label repainted every frame makes no garbage.
/// Write <c>Label(r, $"等级 {level}")</c>, not <c>"等级 " + level</c>; and in a <c>? :</c>, where the compiler would make
/// a string of it, <c>Texts.Of($"...")</c>.
/// </summary>
[InterpolatedStringHandler]
public ref struct GuiText
{
    private const int MostKept = 8192;
    private static readonly Dictionary<string, string> Kept = [];
    private static readonly Dictionary<string, string>.AlternateLookup<ReadOnlySpan<char>> ByChars = Kept.GetAlternateLookup<ReadOnlySpan<char>>();

    private DefaultInterpolatedStringHandler _parts;
    private string? _text;

    public GuiText(int literalLength, int formattedCount) => _parts = new DefaultInterpolatedStringHandler(literalLength, formattedCount);

    private GuiText(string? text) => _text = text ?? "";

    public static implicit operator GuiText(string? text) => new(text);

    public void AppendLiteral(string value) => _parts.AppendLiteral(value);
    public void AppendFormatted(string? value) => _parts.AppendFormatted(value);
    public void AppendFormatted(ReadOnlySpan<char> value) => _parts.AppendFormatted(value);

    /// <summary>Numbers and times format themselves: the runtime's own way boxes them until it has been optimised.</summary>
    public void AppendFormatted<T>(T value, string? format = null) where T : ISpanFormattable
    {
        Span<char> chars = stackalloc char[64];
        if (value.TryFormat(chars, out var length, format, null)) _parts.AppendFormatted(chars[..length]);
        else _parts.AppendFormatted(value, format);
    }

    /// <summary>The finished string; hands the buffer back, so every text that is passed on is asked once.</summary>
    public override string ToString()
    {
        if (_text != null) return _text;
        var chars = _parts.Text;
        if (!ByChars.TryGetValue(chars, out _text))
        {
            if (Kept.Count >= MostKept) Kept.Clear();
            _text = chars.ToString();
            Kept[_text] = _text;
        }
        _parts.Clear();
        return _text;
    }
}
