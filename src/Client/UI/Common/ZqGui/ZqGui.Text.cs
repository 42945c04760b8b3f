using Zq.Engine;
using Zq.Engine.UI;

namespace Zq.UI.Common;

// Texts in the toolkit's styles. An absent colour is the style's own.
public static partial class ZqGui
{
    /// <summary>This pass draws; the others only read an event. Work that only feeds the picture can ask first.</summary>
    public static bool Painting => Gui.Event is { Kind: GuiEventKind.Repaint };

    public static void Label(Rect r, GuiText text, Color? color = null) => Write(r, text.ToString(), _label, color);

    /// <summary>A label whose letters shrink, down to seven tenths, when it is longer than its place.</summary>
    public static void LabelFit(Rect r, GuiText text, Color? color = null) => Fit(r, text.ToString(), _label, color);

    /// <summary>The same for a <see cref="Value"/>.</summary>
    public static void ValueFit(Rect r, GuiText text, Color? color = null) => Fit(r, text.ToString(), _value, color);

    /// <summary>The same for a <see cref="LabelCenter"/>.</summary>
    public static void LabelCenterFit(Rect r, GuiText text, Color? color = null) => Fit(r, text.ToString(), _labelCenter, color, shadow: true);

    private static void Fit(Rect r, string text, GuiStyle style, Color? color, bool shadow = false)
    {
        if (!Painting) return;
        var size = style.FontSize;
        while (style.FontSize > 0.7f * size && style.CalcSize(text).X > r.W * S) style.FontSize--;
        if (shadow) Shadowed(r, text, style, color);
        else Write(r, text, style, color);
        style.FontSize = size;
    }

    /// <summary>Right-aligned, white.</summary>
    public static void Value(Rect r, GuiText text, Color? color = null) => Write(r, text.ToString(), _value, color);

    /// <summary>Small, centred, with a shadow.</summary>
    public static void Center(Rect r, GuiText text, Color? color = null) => Shadowed(r, text, _small, color);

    /// <summary>Centred, with a shadow, in the size of the labels.</summary>
    public static void LabelCenter(Rect r, GuiText text, Color? color = null) => Shadowed(r, text, _labelCenter, color);

    public static void Head(Rect r, GuiText text) => Write(r, text.ToString(), _head, null);

    public static void Shadowed(Rect r, GuiText text, GuiStyle style) => Shadowed(r, text, style, null);

    private static void Shadowed(Rect r, GuiText text, GuiStyle style, Color? color)
    {
        var s = text.ToString();
        if (s.Length == 0 || !Painting) return;
        var p = Scr(r);
        Write(p.Moved(0.7f * S, 0.7f * S), s, style, new Color(0, 0, 0, 0.85f), pixels: true);
        Write(p, s, style, color, pixels: true);
    }

    /// <summary>Wraps into the width; the rectangle's height only cuts.</summary>
    public static void Paragraph(Rect r, GuiText text, Color? color = null) => Write(r, text.ToString(), _tipLine, color ?? TextWhite);

    /// <summary>Wrapped, and centred both ways.</summary>
    public static void ParagraphCenter(Rect r, GuiText text, Color? color = null) => Write(r, text.ToString(), _wrapCenter, color ?? TextWhite);

    /// <summary>Wrapped, small and grey.</summary>
    public static void FinePrint(Rect r, GuiText text) => Write(r, text.ToString(), _wrapSmall, null);

    /// <summary>Height in units of a text that <see cref="Paragraph"/> wraps into that width.</summary>
    public static float ParagraphHeight(GuiText text, float width) => _tipLine.CalcHeight(text.ToString(), width * S) / S;

    /// <summary>Width in units of a label's text.</summary>
    public static float LabelWidth(GuiText text) => _label.CalcSize(text.ToString()).X / S;

    private static void Write(Rect r, string text, GuiStyle style, Color? color, bool pixels = false)
    {
        if (text.Length == 0 || !Painting) return;
        var own = style.TextColor;
        if (color is { } c) style.TextColor = c;
        Gui.Label(pixels ? r : Scr(r), text, style);
        style.TextColor = own;
    }
}
