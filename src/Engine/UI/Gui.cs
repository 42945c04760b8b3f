using System.Numerics;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;

namespace Zq.Engine.UI;

public enum Fit { Stretch, Cover }

/// <summary>
/// Immediate-mode drawing and controls, for use inside <see cref="Scenes.IGuiPass.OnGui"/>. In every event but
/// the repaint drawing does nothing, but rectangles are still worked out. All sizes are real pixels, y down.
/// </summary>
public static partial class Gui
{
    // ---- state of the pass ----

    /// <summary>The event of the running pass; null outside of one.</summary>
    public static GuiEvent? Event => GuiHost.Current.Event;

    /// <summary>Multiplies textures and text; absolute, restored by callers. White at the start of every pass.</summary>
    public static Color Color { get; set; } = Color.White;

    /// <summary>Applied to everything drawn after it; pointer and clips follow. Identity at the start of every pass.</summary>
    public static Matrix3x2 Matrix { get => Space.Matrix; set => Space.Matrix = value; }

    /// <summary>Counts up from 0 in every pass, whenever what follows lies over all before it.</summary>
    public static int Layer { get; set; }

    public static int ScreenWidth => GuiHost.Current.Width;
    public static int ScreenHeight => GuiHost.Current.Height;

    private static GuiSpace Space => GuiHost.Current.Space;
    private static bool Painting => GuiHost.Current is { Event.RawKind: GuiEventKind.Repaint, Seen: true };

    /// <summary>Turns what follows clockwise about a point of the current coordinates.</summary>
    public static void RotateAround(float degrees, Vector2 pivot) => Space.RotateAround(degrees, pivot);

    /// <summary>Clips to the rectangle and moves the origin to its corner. Use with <c>using</c>, or close with <see cref="EndGroup"/>.</summary>
    public static GroupScope BeginGroup(Rect rect)
    {
        Space.Open(rect);
        return default;
    }

    public static void EndGroup() => Space.Close();

    /// <summary>Draws something that may fail alone: its exception is logged, and what follows finds groups, matrix and colour as they were.</summary>
    public static void Guarded(string place, Action draw)
    {
        var (depth, matrix, color) = (Space.Depth, Matrix, Color);
        try
        {
            draw();
        }
        catch (Exception e)
        {
            Log.Failure(place, e);
            while (Space.Depth > depth) Space.Close();
            (Matrix, Color) = (matrix, color);
        }
    }

    public static Vector2 ToScreen(Vector2 gui) => Vector2.Transform(gui, Space.ToScreen);

    public static Rect ToScreen(Rect gui)
    {
        Vector2 from = ToScreen(gui.Position), to = ToScreen(gui.Position + gui.Size);
        return new Rect(from.X, from.Y, to.X - from.X, to.Y - from.Y);
    }

    public static Vector2 ToGui(Vector2 screen) => Space.ToGui(screen);

    /// <summary>Inside the rectangle and inside the clip: what a click, a hover and a press ask.</summary>
    public static bool PointerIn(Rect rect) =>
        Event is { } e && rect.Contains(e.Pointer) && Space.Clip.Contains(e.ScreenPointer);

    // ---- drawing ----

    public static Texture White { get; } = new(1, 1, [255, 255, 255, 255], name: "white");

    public static void Fill(Rect rect, Color color) => Paint(rect, White, new Rect(0, 0, 1, 1), Color * color, true);

    public static void DrawTexture(Rect rect, Texture? texture, Fit fit = Fit.Stretch, bool blend = true)
    {
        if (texture == null) return;
        Paint(rect, texture, fit == Fit.Cover ? CoverPart(rect, texture) : new Rect(0, 0, 1, 1), Color, blend);
    }

    /// <summary>Part of a texture: uv in 0 to 1 with the origin at the bottom left, v up.</summary>
    public static void DrawTextureUv(Rect rect, Texture? texture, Rect uv, bool blend = true)
    {
        if (texture != null) Paint(rect, texture, new Rect(uv.X, 1 - uv.Y - uv.H, uv.W, uv.H), Color, blend);
    }

    /// <summary>Text as it is: no markup, since names come from other players.</summary>
    public static void Label(Rect rect, string text, GuiStyle? style = null)
    {
        if (!Painting || string.IsNullOrEmpty(text) || Space.Clip.IsEmpty) return;
        style ??= Skin.Label;
        GuiHost.Current.Painter.Text(Space, rect, text, style, Color * style.TextColor);
    }

    private static void Paint(Rect rect, Texture texture, Rect uv, Color color, bool blend)
    {
        if (!Painting || !texture.Exists || rect.W <= 0 || rect.H <= 0 || Space.Clip.IsEmpty) return;
        GuiHost.Current.Painter.Picture(Space, rect, texture, uv, color, blend);
    }

    /// <summary>The middle part of the texture that fills the rectangle without being distorted.</summary>
    private static Rect CoverPart(Rect rect, Texture texture)
    {
        var share = rect.W * texture.Height / (rect.H * texture.Width);
        return share > 1 ? new Rect(0, (1 - 1 / share) / 2, 1, 1 / share) : new Rect((1 - share) / 2, 0, share, 1);
    }

    // ---- measuring ----

    public static Vector2 Measure(string text, GuiStyle style) => TextMetrics.Measure(text, style, 0) + PaddingOf(style);

    public static float MeasureHeight(string text, GuiStyle style, float width)
    {
        var padding = PaddingOf(style);
        return TextMetrics.Height(text, style, MathF.Max(1, width - padding.X)) + padding.Y;
    }

    private static Vector2 PaddingOf(GuiStyle style) =>
        new(style.Padding.Left + style.Padding.Right, style.Padding.Top + style.Padding.Bottom);

    public readonly struct GroupScope : IDisposable
    {
        public void Dispose() => EndGroup();
    }
}
