using System.Numerics;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.UI;

namespace Zq.UI.Common;

// Who gets a press. Windows and overlays announce in the paint pass what they cover, in the order in which they
// are painted. Whatever the next events hit belongs to the uppermost of them: what lies under it feels no press,
// no wheel and no hovering. Controls need not know of it; they ask Over. Whoever else must know who lies where asks LayerAt.
public static partial class ZqGui
{
    /// <param name="Outermost">The layer that the others were opened in.</param>
    internal readonly record struct Covered(object Layer, object Outermost, Rect Pixels);

    private static List<Covered> _covers = [], _coversBefore = [];
    private static int _coversFrame = -1;
    private static readonly List<object> LayerStack = [];
    private static object? _entered;        // the last layer that was begun in this pass

    /// <summary>
    /// What is drawn until the scope closes belongs to this layer, a window's key for example. It covers nothing
    /// until <see cref="Cover"/> says what.
    /// </summary>
    public static LayerScope Layer(object id)
    {
        LayerStack.Add(_entered = id);
        Gui.Layer++;
        // Also one that covers nothing lies under what is painted after it.
        if (Painting) _covers.Add(new Covered(id, LayerStack[0], default));
        return default;
    }

    public static LayerScope Layer(object id, Rect covers)
    {
        var scope = Layer(id);
        Cover(covers);
        return scope;
    }

    /// <summary>Takes the rectangle (in units) from everything painted so far. Outside of all layers it does nothing.</summary>
    public static void Cover(Rect r)
    {
        if (Painting && LayerStack.Count > 0) _covers.Add(new Covered(LayerStack[^1], LayerStack[0], Gui.ToScreen(Scr(r))));
    }

    public readonly ref struct LayerScope
    {
        public void Dispose() => LayerStack.RemoveAt(LayerStack.Count - 1);
    }

    /// <summary>
    /// The uppermost layer at a point (pixels from the top left), or null for the world. It is the outermost one there: a
    /// window's count box counts as that window, also where it hangs over the edge.
    /// </summary>
    public static object? LayerAt(Vector2 point) => LayersAt(point).FirstOrDefault();

    /// <summary>All that lie over each other there, the uppermost first.</summary>
    public static IEnumerable<object> LayersAt(Vector2 point)
    {
        var covers = Known;
        for (var i = covers.Count - 1; i >= 0; i--)
            if (covers[i].Pixels.Contains(point)) yield return covers[i].Outermost;
    }

    /// <summary>The pixels of an outermost layer with all that was opened in it, as far as this frame has painted it.</summary>
    public static Rect Extent(object layer)
    {
        var extent = default(Rect);
        foreach (var (_, outermost, pixels) in _covers)
            if (outermost == layer && pixels.W > 0) extent = extent.W > 0 ? extent.Union(pixels) : pixels;
        return extent;
    }

    /// <summary>For tests: the whole record, bottom first.</summary>
    internal static IReadOnlyList<Covered> Covers => _covers;

    /// <summary>The last finished list: during the paint this frame's is still being written.</summary>
    private static List<Covered> Known => Painting ? _coversBefore : _covers;

    /// <summary>The pointer is on the rectangle (pixels), inside the clip, and on nothing that lies above it.</summary>
    public static bool Over(Rect screenRect) => !_off && Gui.Event is { } e && Gui.PointerIn(screenRect) && !IsCovered(e.ScreenPointer);

    /// <summary>Something above the current layer lies at the point (pixels from the top left).</summary>
    public static bool IsCovered(Vector2 point)
    {
        var covers = Known;
        // What belongs to no layer lies over all that were drawn before it.
        var own = LayerStack.Count > 0 ? LayerStack[^1] : _entered;
        for (var i = covers.Count - 1; i >= 0; i--)
            if (covers[i].Pixels.Contains(point)) return !covers[i].Layer.Equals(own) && (own == null || Knows(covers, own, i));
        return false;

        // A layer that was not painted yet is new, and new things open on top.
        static bool Knows(List<Covered> covers, object own, int before)
        {
            for (var i = before - 1; i >= 0; i--)
                if (covers[i].Layer.Equals(own)) return true;
            return false;
        }
    }

    private static void BeginLayers()
    {
        if (LayerStack.Count == 0) _entered = null;
        if (!Painting || _coversFrame == Time.Frame) return;
        _coversFrame = Time.Frame;
        (_covers, _coversBefore) = (_coversBefore, _covers);
        _covers.Clear();
    }
}
