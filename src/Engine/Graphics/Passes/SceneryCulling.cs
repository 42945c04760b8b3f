/*
 * Goes through the groups of a scenery and adds to a draw list what one view sees of each. Find
 * tests the bounding balls against the view's planes and leaves the survivors' indices and depths
 * in the shared arrays. Add then sorts these, works out how far each is faded and writes instances
 * and draw items. The arrays hold one group at a time, so Add has to follow its Find before the
 * next group begins.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Zq.Engine.Graphics;

/// <summary>Picks what a camera sees of a <see cref="Scenery"/>: eight balls at a time against the sides of the view.</summary>
internal sealed class SceneryCulling
{
    /// <summary>
    /// Indices into the group, paired place by place with _depths; only the first _count places
    /// count. Both grow but never shrink.
    /// </summary>
    private int[] _seen = new int[256];
    private float[] _depths = new float[256];
    private int _count;

    public void Collect(Scenery scenery, View view, SceneDrawList list)
    {
        foreach (var group in scenery.Groups)
        {
            var key = group.Key;
            // As uint a negative section becomes huge, so one comparison refuses both ends of the
            // range.
            if ((view.Layers >> key.Layer & 1) == 0 || !key.Mesh.Exists || !key.Material.Exists || (uint)key.Section >= (uint)key.Mesh.Sections.Length)
                continue;
            Find(group, view);
            if (_count > 0) Add(group, view, list);
        }
    }

    private void Find(SceneryGroup group, View view)
    {
        _count = 0;
        // The old contents may go, since _count has just been set to zero.
        if (_seen.Length < group.Count + 8)
        {
            _seen = new int[group.X.Length + 8];
            _depths = new float[group.X.Length + 8];
        }
        var (eyeX, eyeY, eyeZ) = (Vector256.Create(view.Eye.X), Vector256.Create(view.Eye.Y), Vector256.Create(view.Eye.Z));
        for (var i = 0; i < group.Count; i += 8)   // the arrays' lengths are multiples of eight
        {
            var x = Vector256.LoadUnsafe(ref group.X[i]) - eyeX;
            var y = Vector256.LoadUnsafe(ref group.Y[i]) - eyeY;
            var z = Vector256.LoadUnsafe(ref group.Z[i]) - eyeZ;
            var radius = Vector256.LoadUnsafe(ref group.Radius[i]);
            // Things that are switched off have a negative radius and drop out here.
            var inside = Vector256.GreaterThan(radius, Vector256<float>.Zero);
            foreach (var p in view.Planes)
                inside &= Vector256.GreaterThan(x * p.X + y * p.Y + z * p.Z + Vector256.Create(p.W) + radius, Vector256<float>.Zero);
            var bits = inside.ExtractMostSignificantBits();
            // The last eight may reach past Count, where removed things leave old values. With
            // Count 13 and i 8, five are left and the mask is 11111 in binary.
            if (group.Count - i < 8) bits &= (1u << group.Count - i) - 1;
            for (; bits != 0; bits &= bits - 1)
            {
                var n = i + BitOperations.TrailingZeroCount(bits);
                var middle = new Vector3(group.X[n], group.Y[n], group.Z[n]) - view.Eye;
                // The box is tried only where Sees did not report the ball as whole.
                if (!view.Sees(middle, group.Radius[n], out var whole) || !whole && !BoxTouches(group, n, middle, view)) continue;
                _depths[_count] = view.DepthOf(middle);
                _seen[_count++] = n;
            }
        }
    }

    /// <summary>The turned box is smaller than the ball: fewer things at the edges of the picture.</summary>
    private static bool BoxTouches(SceneryGroup group, int i, Vector3 middle, View view)
    {
        var (a, b, c) = (group.Rows[i * 3], group.Rows[i * 3 + 1], group.Rows[i * 3 + 2]);
        var half = group.Key.Mesh.Bounds.Extents;
        foreach (var p in view.Planes)
        {
            // The scale stays in this vector, so the mesh's unscaled extents fit it: scale 2 along
            // x, half size 3 and a plane facing x give a reach of 6.
            var along = a * p.X + b * p.Y + c * p.Z;   // the plane's direction in the thing's own space
            var reach = MathF.Abs(along.X) * half.X + MathF.Abs(along.Y) * half.Y + MathF.Abs(along.Z) * half.Z;
            if (p.X * middle.X + p.Y * middle.Y + p.Z * middle.Z + p.W < -reach) return false;
        }
        return true;
    }

    /// <summary>Near to far; those that are partly faded apart, since only they need the dearer shader.</summary>
    private void Add(SceneryGroup group, View view, SceneDrawList list)
    {
        new Span<float>(_depths, 0, _count).Sort(new Span<int>(_seen, 0, _count));
        var surface = SurfaceValues.Of(group.Key.Material);
        // When neither holds, every fade is 1 and FadeOf is spared.
        var fades = Fading.Fades(surface.Fade) || view.Now - group.LastStart < 1;
        var item = new DrawItem
        {
            Mesh = group.Key.Mesh, Section = group.Key.Section, Material = group.Key.Material, Mirrored = group.Key.Mirrored, First = list.InstanceCount,
        };
        if (group.Key.Material.Queue >= RenderQueue.Transparent)
        {
            AddClear(group, view, list, surface, fades, item);
            return;
        }
        var faded = 0;
        // Kept apart because the first places of _depths may be overwritten with fades below.
        var nearest = 0f;
        for (var k = 0; k < _count; k++)
        {
            var i = _seen[k];
            var fade = fades ? FadeOf(group, i, surface, view) : 1;
            if (fade == 0) continue;
            if (fade != 1)
            {
                (_seen[faded], _depths[faded]) = (i, fade);   // behind k: these places are free
                faded++;
                continue;
            }
            if (item.Count++ == 0) nearest = _depths[k];
            Put(group, i, view, 1, ref list.AddInstance());
        }
        if (item.Count > 0) list.Add(item, nearest);
        if (faded == 0) return;
        (item.First, item.Count, item.Fading) = (list.InstanceCount, faded, true);
        // An item's instances must lie in one run, so the faded ones wait until the solid ones are
        // written. Here _depths holds their fades.
        for (var k = 0; k < faded; k++) Put(group, _seen[k], view, _depths[k], ref list.AddInstance());
        // In the list's key this depth gives slice 5, as log2(5000 / 150) is about 5.06: within
        // one queue it comes after solid things nearer than 4800.
        list.Add(item, 5000);
    }

    /// <summary>One by one, since other clear things may stand between them.</summary>
    private void AddClear(SceneryGroup group, View view, SceneDrawList list, SurfaceValues surface, bool fades, DrawItem item)
    {
        // The list copies the item, so one variable serves for all of them.
        item.Count = 1;
        for (var k = 0; k < _count; k++)
        {
            var fade = fades ? FadeOf(group, _seen[k], surface, view) : 1;
            if (fade == 0) continue;
            (item.First, item.Fading) = (list.InstanceCount, fade != 1);
            Put(group, _seen[k], view, fade, ref list.AddInstance());
            list.Add(item, _depths[k]);
        }
    }

    private static float FadeOf(SceneryGroup group, int i, SurfaceValues surface, View view)
    {
        var (a, b, c) = (group.Rows[i * 3], group.Rows[i * 3 + 1], group.Rows[i * 3 + 2]);
        // With w as 1 the dot products include the translation and give a place in the world.
        var center = surface.FadeCenter with { W = 1 };
        var place = new Vector3(Vector4.Dot(a, center), Vector4.Dot(b, center), Vector4.Dot(c, center));
        var distance = Vector3.Distance(place, view.FadeEye);
        if (surface.FadeCenter.W > 1)
        {
            var x = a.X * a.X + b.X * b.X + c.X * c.X;
            var z = a.Z * a.Z + b.Z * b.Z + c.Z * c.Z;
            // Scale widens the distance at which it fades: with W 3 and a larger sideways scale of
            // 2, a distance of 10 counts as 6. The y axis has no say.
            distance = MathF.Max(0, distance - (surface.FadeCenter.W - 1) * MathF.Sqrt(MathF.Max(x, z)));
        }
        return Fading.Arriving(Fading.At(surface.Fade, distance), view.Now, group.StreamStart[i]);
    }

    /// <summary>
    /// Turns the stored rows back into axis columns. The eye is taken off the place because
    /// InstanceData.Set expects it relative to the eye.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void Put(SceneryGroup group, int i, View view, float fade, ref InstanceData into)
    {
        var (a, b, c) = (group.Rows[i * 3], group.Rows[i * 3 + 1], group.Rows[i * 3 + 2]);
        into.Set(view, new Vector3(a.X, b.X, c.X), new Vector3(a.Y, b.Y, c.Y), new Vector3(a.Z, b.Z, c.Z), new Vector3(a.W, b.W, c.W) - view.Eye, fade);
    }
}
