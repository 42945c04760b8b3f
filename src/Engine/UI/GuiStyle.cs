using System.Numerics;
using Zq.Engine.Graphics;

namespace Zq.Engine.UI;

public enum Align { UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight }

public readonly record struct Padding(float Left, float Top, float Right, float Bottom)
{
    public static Padding All(float by) => new(by, by, by, by);
}

/// <summary>How text is set. Cheap to copy and to change between two calls: glyphs are cached by size, weight and character alone.</summary>
public sealed class GuiStyle
{
    public Align Align;
    public int FontSize = 16;
    public bool Bold;
    public Color TextColor = Color.White;
    public bool WordWrap;

    /// <summary>Text that leaves the rectangle is cut off.</summary>
    public bool Clip = true;
    public Padding Padding;

    /// <summary>Drawn behind buttons and text fields; null takes the built-in plain look.</summary>
    public Texture? Background;

    public GuiStyle() { }

    public GuiStyle(GuiStyle from)
    {
        Align = from.Align;
        FontSize = from.FontSize;
        Bold = from.Bold;
        TextColor = from.TextColor;
        WordWrap = from.WordWrap;
        Clip = from.Clip;
        Padding = from.Padding;
        Background = from.Background;
    }

    /// <summary>Width and height of the text set without wrapping, padding included. Widths add up: "ab" is "a" and "b".</summary>
    public Vector2 CalcSize(string text) => Gui.Measure(text, this);

    /// <summary>Height of the text wrapped into that width, padding included.</summary>
    public float CalcHeight(string text, float width) => Gui.MeasureHeight(text, this, width);
}
