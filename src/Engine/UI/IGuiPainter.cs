using Zq.Engine.Graphics;

namespace Zq.Engine.UI;

/// <summary>Takes what the repaint pass draws, from back to front. Rectangles are in the coordinates of the space.</summary>
internal interface IGuiPainter
{
    void Begin(int width, int height);

    /// <param name="uv">Part of the texture in 0 to 1, origin at the top left.</param>
    void Picture(GuiSpace space, Rect rect, Texture texture, Rect uv, Color color, bool blend);

    void Text(GuiSpace space, Rect rect, string text, GuiStyle style, Color color);

    void End();
}
