namespace Zq.UI.Common;

// Another scale for a while; it is put back however the drawing ends.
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
}
