using Zq.Engine;
using Zq.Engine.UI;

namespace Zq.UI.Common;

// Another scale, or another look, for a while; it is put back however the drawing ends.
public static partial class ZqGui
{
    /// <summary>Draws at that many pixels a unit, text styles included, until the scope closes.</summary>
    public static ScaleScope Scale(float pixelsPerUnit)
    {
        var scope = new ScaleScope(S);
        SetScale(pixelsPerUnit);
        return scope;
    }

    public readonly ref struct ScaleScope(float before)
    {
        public void Dispose() => SetScale(before);
    }

    private static bool _off;

    /// <summary>
    /// What is drawn until the scope closes is pale and feels nothing, if it is off. A press that comes with its return was still
    /// for the pale one.
    /// </summary>
    public static OffScope Off(bool off)
    {
        var scope = new OffScope(_off, Gui.Color, _about);
        if (off && !_off) (Gui.Color, _about) = (Gui.Color * new Color(1, 1, 1, 0.4f), ~_about);
        _off |= off;
        return scope;
    }

    public readonly ref struct OffScope(bool before, Color color, int about)
    {
        public void Dispose() => (_off, Gui.Color, _about) = (before, color, about);
    }
}
