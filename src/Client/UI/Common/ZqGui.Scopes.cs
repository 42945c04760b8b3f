using Zq.Engine;
using Zq.Engine.UI;

namespace Zq.UI.Common;

// Colour and scale for a while; both are put back however the drawing ends.
public static partial class ZqGui
{
    /// <summary>Multiplies everything drawn until the scope closes: <c>using var _ = ZqGui.Tint(grey);</c></summary>
    public static TintScope Tint(Color color)
    {
        var scope = new TintScope(Gui.Color);
        Gui.Color *= color;
        return scope;
    }

    /// <summary>Draws at that many pixels a unit, text styles included, until the scope closes.</summary>
    public static ScaleScope Scale(float pixelsPerUnit)
    {
        var scope = new ScaleScope(S);
        SetScale(pixelsPerUnit);
        return scope;
    }

    public readonly ref struct TintScope(Color before)
    {
        public void Dispose() => Gui.Color = before;
    }

    public readonly ref struct ScaleScope(float before)
    {
        public void Dispose() => SetScale(before);
    }
}
