using Zq.Engine;
using Zq.Engine.UI;

namespace Zq.UI.Common;

// Texts in the toolkit's styles. An absent colour is the style's own. What is longer than its place is made to fit: see TextFit.
public static partial class ZqGui
{
    /// <summary>This pass draws; the others only read an event. Work that only feeds the picture can ask first.</summary>
    public static bool Painting => Gui.Event is { Kind: GuiEventKind.Repaint };

    public static void Label(Rect r, GuiText text, Color? color = null) => Write(r, text.ToString(), _label, color);

    /// <summary>Right-aligned, white.</summary>
    public static void Value(Rect r, GuiText text, Color? color = null) => Write(r, text.ToString(), _value, color);

    /// <summary>Small, centred, with a shadow.</summary>
    public static void Center(Rect r, GuiText text, Color? color = null) => Shadowed(r, text, _small, color);

    /// <summary>Centred, with a shadow, in the size of the labels.</summary>
    public static void LabelCenter(Rect r, GuiText text, Color? color = null) => Shadowed(r, text, _labelCenter, color);

    public static void Head(Rect r, GuiText text) => Write(r, text.ToString(), _head, null);

    public static void Shadowed(Rect r, GuiText text, GuiStyle style) => Shadowed(r, text, style, null);

    private static void Shadowed(Rect r, GuiText text, GuiStyle style, Color? color) => Write(r, text.ToString(), style, color, (0.7f, 0.85f));

    /// <summary>In a style of the caller's.</summary>
    public static void Text(Rect r, GuiText text, GuiStyle style) => Write(r, text.ToString(), style, null);

    /// <summary>Wraps into the width.</summary>
    public static void Paragraph(Rect r, GuiText text, Color? color = null) => Write(r, text.ToString(), _tipLine, color ?? TextWhite);

    /// <summary>Wrapped, and centred both ways.</summary>
    public static void ParagraphCenter(Rect r, GuiText text, Color? color = null) => Write(r, text.ToString(), _wrapCenter, color ?? TextWhite);

    /// <summary>Wrapped, small and grey.</summary>
    public static void FinePrint(Rect r, GuiText text) => Write(r, text.ToString(), _wrapSmall, null);

    /// <summary>Height in units of a text that <see cref="Paragraph"/> wraps into that width.</summary>
    public static float ParagraphHeight(GuiText text, float width) => _tipLine.CalcHeight(text.ToString(), width * S) / S;

    /// <summary>Width in units of a label's text.</summary>
    public static float LabelWidth(GuiText text) => _label.CalcSize(text.ToString()).X / S;

    private static void Write(Rect r, string text, GuiStyle style, Color? color, (float Offset, float Alpha)? shadow = null)
    {
        if (text.Length == 0 || !Painting) return;
        var (p, own) = (Scr(r), (style.TextColor, style.FontSize, style.Clip));
        // What can be neither smaller nor shorter stands out over its edges.
        if (!TextFit.Shrink(text, style, p.W, p.H) && !style.WordWrap) (text, style.Clip) = (TextFit.Shorten(text, style, p.W), false);
        if (shadow is var (offset, alpha))
        {
            style.TextColor = Dark(alpha);
            Gui.Label(p.Moved(offset * S, offset * S), text, style);
        }
        style.TextColor = color ?? own.TextColor;
        Gui.Label(p, text, style);
        (style.TextColor, style.FontSize, style.Clip) = own;
    }
}
