using System.Numerics;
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
    public static GuiEvent? Event => throw new NotImplementedException();

    /// <summary>Multiplies textures and text; absolute, restored by callers. White at the start of every pass.</summary>
    public static Color Color { get; set; } = Color.White;

    /// <summary>Applied to everything drawn after it; pointer and clips follow. Identity at the start of every pass.</summary>
    public static Matrix3x2 Matrix { get; set; } = Matrix3x2.Identity;

    public static int ScreenWidth => throw new NotImplementedException();
    public static int ScreenHeight => throw new NotImplementedException();

    /// <summary>Turns what follows clockwise about a point of the current coordinates.</summary>
    public static void RotateAround(float degrees, Vector2 pivot) => throw new NotImplementedException();

    /// <summary>Clips to the rectangle and moves the origin to its corner. Use with <c>using</c>, or close with <see cref="EndGroup"/>.</summary>
    public static GroupScope BeginGroup(Rect rect) => throw new NotImplementedException();

    public static void EndGroup() => throw new NotImplementedException();

    public static Vector2 ToScreen(Vector2 gui) => throw new NotImplementedException();
    public static Vector2 ToGui(Vector2 screen) => throw new NotImplementedException();

    /// <summary>Inside the rectangle and inside the clip: what a click, a hover and a press ask.</summary>
    public static bool PointerIn(Rect rect) => throw new NotImplementedException();

    // ---- drawing ----

    public static Texture White => throw new NotImplementedException();

    public static void Fill(Rect rect, Color color) => throw new NotImplementedException();

    public static void DrawTexture(Rect rect, Texture? texture, Fit fit = Fit.Stretch, bool blend = true) => throw new NotImplementedException();

    /// <summary>Part of a texture: uv in 0 to 1 with the origin at the bottom left, v up.</summary>
    public static void DrawTextureUv(Rect rect, Texture? texture, Rect uv, bool blend = true) => throw new NotImplementedException();

    /// <summary>Text as it is: no markup, since names come from other players.</summary>
    public static void Label(Rect rect, string text, GuiStyle? style = null) => throw new NotImplementedException();

    // ---- controls ----

    public static bool Button(Rect rect, string text, GuiStyle? style = null) => throw new NotImplementedException();

    /// <summary>A text field of its own, named by <paramref name="id"/>; gives the text as edited.</summary>
    public static string TextField(string id, Rect rect, string text, int maxLength = int.MaxValue, GuiStyle? style = null) => throw new NotImplementedException();

    // ---- measuring ----

    public static Vector2 Measure(string text, GuiStyle style) => throw new NotImplementedException();
    public static float MeasureHeight(string text, GuiStyle style, float width) => throw new NotImplementedException();

    public readonly struct GroupScope : IDisposable
    {
        public void Dispose() => EndGroup();
    }
}

/// <summary>The base styles of <see cref="Gui.Label"/>, <see cref="Gui.Button"/> and <see cref="Gui.TextField"/>; callers may change them.</summary>
public static class Skin
{
    public static readonly GuiStyle Label = new();
    public static readonly GuiStyle Button = new() { Align = Align.MiddleCenter, Padding = Padding.All(4) };
    public static readonly GuiStyle TextField = new() { Align = Align.MiddleLeft, Padding = new(6, 2, 6, 2) };
}
