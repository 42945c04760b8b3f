using System.Numerics;
using Zq.Engine.Graphics;

namespace Zq.Engine.UI;

/// <summary>Sizes of texts and the place of a block of lines in its rectangle.</summary>
internal static class TextMetrics
{
    public static Vector2 Measure(ReadOnlySpan<char> text, GuiStyle style, float wrapWidth)
    {
        var lines = new TextLines(text, style.FontSize, style.Bold, wrapWidth);
        var (width, count) = (0f, 0);
        while (lines.Next())
        {
            width = MathF.Max(width, FontFace.Width(text[lines.Start..lines.End], style.FontSize, style.Bold));
            count++;
        }
        return new Vector2(width, count * FontFace.LineHeight(style.FontSize));
    }

    /// <summary>The height alone costs little: a text that isn't wrapped is only searched for its line feeds.</summary>
    public static float Height(ReadOnlySpan<char> text, GuiStyle style, float wrapWidth)
    {
        var lines = new TextLines(text, style.FontSize, style.Bold, wrapWidth);
        var count = 0;
        while (lines.Next()) count++;
        return count * FontFace.LineHeight(style.FontSize);
    }

    /// <summary>The part of the free room that lies before the text, across and down.</summary>
    public static Vector2 Shares(Align align) => new((int)align % 3 / 2f, (int)align / 3 / 2f);

    public static Rect Inner(Rect rect, GuiStyle style)
    {
        var p = style.Padding;
        return new Rect(rect.X + p.Left, rect.Y + p.Top, rect.W - p.Left - p.Right, rect.H - p.Top - p.Bottom);
    }
}
