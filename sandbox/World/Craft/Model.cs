using System.Numerics;

namespace Zq.Sandbox.World.Craft;

/// <summary>Builds one static model out of simple bodies. Scene space: X right, Y up, Z to the model's front.</summary>
public sealed class Model(string name)
{
    public string Name => name;
    /// <summary>Where the next bodies stand: turned and moved, never mirrored.</summary>
    public Matrix4x4 At = Matrix4x4.Identity;

    private readonly Dictionary<Surface, GlbPart> _parts = [];
    public IEnumerable<(Surface Surface, GlbPart Part)> Parts => _parts.Select(p => (p.Key, p.Value));

    public Model Stand(float x, float y, float z, float yaw = 0)
    {
        At = Matrix4x4.CreateRotationY(yaw) * Matrix4x4.CreateTranslation(x, y, z);
        return this;
    }

    public Model Home()
    {
        At = Matrix4x4.Identity;
        return this;
    }

    public int Vertex(Surface s, Vector3 position, Vector3 normal, Vector2 uv)
    {
        if (!_parts.TryGetValue(s, out var part)) _parts[s] = part = new GlbPart();
        part.Positions.Add(Vector3.Transform(position, At));
        part.Normals.Add(Vector3.Normalize(Vector3.TransformNormal(normal, At)));
        part.Uvs.Add(uv);
        return part.Positions.Count - 1;
    }

    public void Face(Surface s, int a, int b, int c) => _parts[s].Triangles.AddRange([a, b, c]);

    /// <summary>
    /// Corners as seen from the front: bottom left, bottom right, top right, top left. The picture keeps its size and runs on into the neighbours.
    /// </summary>
    public void Quad(Surface s, Vector3 a, Vector3 b, Vector3 c, Vector3 d, bool turned = false)
    {
        // One side may have shrunk to a point.
        var right = Vector3.Normalize((b - a).LengthSquared() > 1e-4f ? b - a : c - d);
        var normal = Vector3.Cross((d - a).LengthSquared() > 1e-4f ? d - a : c - b, right);
        var up = Vector3.Normalize(Vector3.Cross(right, normal));
        Vector2 Map(Vector3 p)
        {
            var uv = new Vector2(Vector3.Dot(p, right), Vector3.Dot(p, up)) / s.Span;
            return turned ? new Vector2(uv.Y, uv.X) : uv;
        }
        int i = Vertex(s, a, normal, Map(a));
        Vertex(s, b, normal, Map(b));
        Vertex(s, c, normal, Map(c));
        Vertex(s, d, normal, Map(d));
        Face(s, i, i + 3, i + 2);
        Face(s, i, i + 2, i + 1);
    }

    /// <summary>A quad that shows one part of its picture: (u0, v0) bottom left to (u1, v1) top right.</summary>
    public void Picture(Surface s, Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector4 uv, Vector3? light = null)
    {
        var normal = light ?? Vector3.Cross(d - a, b - a);
        int i = Vertex(s, a, normal, new(uv.X, uv.Y));
        Vertex(s, b, normal, new(uv.Z, uv.Y));
        Vertex(s, c, normal, new(uv.Z, uv.W));
        Vertex(s, d, normal, new(uv.X, uv.W));
        Face(s, i, i + 3, i + 2);
        Face(s, i, i + 2, i + 1);
    }

    /// <summary>Corners clockwise as seen from the front.</summary>
    public void Triangle(Surface s, Vector3 a, Vector3 b, Vector3 c)
    {
        var normal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
        var right = MathF.Abs(normal.Y) > 0.9f ? Vector3.UnitX : Vector3.Normalize(Vector3.Cross(normal, Vector3.UnitY));
        var up = Vector3.Normalize(Vector3.Cross(right, normal));
        Vector2 Map(Vector3 p) => new Vector2(Vector3.Dot(p, right), Vector3.Dot(p, up)) / s.Span;
        int i = Vertex(s, a, normal, Map(a));
        Vertex(s, b, normal, Map(b));
        Vertex(s, c, normal, Map(c));
        Face(s, i, i + 1, i + 2);
    }

    [Flags]
    public enum Sides { None = 0, Bottom = 1, Top = 2 }

    /// <summary>A box between two corners; `turned` lays the grain across.</summary>
    public void Box(Surface s, Vector3 min, Vector3 max, Sides open = Sides.Bottom, bool turned = false)
    {
        Vector3 P(int x, int y, int z) => new(x == 0 ? min.X : max.X, y == 0 ? min.Y : max.Y, z == 0 ? min.Z : max.Z);
        Quad(s, P(0, 0, 0), P(1, 0, 0), P(1, 1, 0), P(0, 1, 0), turned);
        Quad(s, P(1, 0, 1), P(0, 0, 1), P(0, 1, 1), P(1, 1, 1), turned);
        Quad(s, P(0, 0, 1), P(0, 0, 0), P(0, 1, 0), P(0, 1, 1), turned);
        Quad(s, P(1, 0, 0), P(1, 0, 1), P(1, 1, 1), P(1, 1, 0), turned);
        if (!open.HasFlag(Sides.Top)) Quad(s, P(0, 1, 0), P(1, 1, 0), P(1, 1, 1), P(0, 1, 1), turned);
        if (!open.HasFlag(Sides.Bottom)) Quad(s, P(0, 0, 1), P(1, 0, 1), P(1, 0, 0), P(0, 0, 0), turned);
    }

    /// <summary>A box round a centre line standing at (x, z).</summary>
    public void Block(Surface s, float x, float y, float z, float width, float height, float depth, Sides open = Sides.Bottom, bool turned = false) =>
        Box(s, new(x - width / 2, y, z - depth / 2), new(x + width / 2, y + height, z + depth / 2), open, turned);

    /// <summary>A body turned round the upright axis: radius and height along its outline, from the bottom up.</summary>
    public void Lathe(Surface s, float x, float z, int sides, bool smooth, params (float Radius, float Y)[] outline)
    {
        float widest = outline.Max(o => o.Radius), turns = MathF.Max(1, MathF.Round(widest * MathF.Tau / s.Span)), along = outline[0].Y / s.Span;
        for (int i = 0; i + 1 < outline.Length; i++)
        {
            var (r0, y0) = outline[i];
            var (r1, y1) = outline[i + 1];
            float length = MathF.Sqrt((r1 - r0) * (r1 - r0) + (y1 - y0) * (y1 - y0));
            if (length < 1e-4f) continue;
            float outwards = (y1 - y0) / length, upwards = (r0 - r1) / length, next = along + length / s.Span;
            for (int k = 0; k < sides; k++)
            {
                float a0 = k * MathF.Tau / sides, a1 = (k + 1) * MathF.Tau / sides, middle = (a0 + a1) / 2;
                Vector3 On(float angle, float r, float y) => new(x + MathF.Sin(angle) * r, y, z + MathF.Cos(angle) * r);
                Vector3 Out(float angle) => new(MathF.Sin(smooth ? angle : middle) * outwards, upwards, MathF.Cos(smooth ? angle : middle) * outwards);
                float u0 = k * turns / sides, u1 = (k + 1) * turns / sides;
                // Seen from outside the angle grows to the left.
                int v = Vertex(s, On(a1, r0, y0), Out(a1), new(u1, along));
                Vertex(s, On(a0, r0, y0), Out(a0), new(u0, along));
                Vertex(s, On(a0, r1, y1), Out(a0), new(u0, next));
                Vertex(s, On(a1, r1, y1), Out(a1), new(u1, next));
                if (r1 > 0) Face(s, v, v + 3, v + 2);
                if (r0 > 0) Face(s, v, v + 2, v + 1);
            }
            along = next;
        }
    }

    /// <summary>A bent round beam through points, one radius each.</summary>
    public void Tube(Surface s, int sides, params (Vector3 Point, float Radius)[] line)
    {
        float along = 0;
        int before = -1;
        for (int i = 0; i < line.Length; i++)
        {
            var ahead = Vector3.Normalize(line[Math.Min(i + 1, line.Length - 1)].Point - line[Math.Max(i - 1, 0)].Point);
            var side = Vector3.Normalize(Vector3.Cross(ahead, MathF.Abs(ahead.Z) > 0.9f ? Vector3.UnitX : Vector3.UnitZ));
            var other = Vector3.Cross(side, ahead);
            if (i > 0) along += Vector3.Distance(line[i].Point, line[i - 1].Point) / s.Span;
            int first = -1;
            for (int k = 0; k <= sides; k++)
            {
                float a = k * MathF.Tau / sides;
                var outward = side * MathF.Cos(a) + other * MathF.Sin(a);
                int v = Vertex(s, line[i].Point + outward * line[i].Radius, outward,
                    new((float)k / sides * MathF.Max(1, MathF.Round(line[0].Radius * MathF.Tau / s.Span)), along));
                if (k == 0) first = v;
            }
            for (int k = 0; k < sides && before >= 0; k++)
            {
                Face(s, before + k, first + k, first + k + 1);
                Face(s, before + k, first + k + 1, before + k + 1);
            }
            before = first;
        }
    }

    /// <summary>
    /// A lump: a ball of 20 · 4^detail triangles, stretched and dented by noise. Rocks are flat-shaded and may have
    /// slices cut off, which gives them broken edges.
    /// </summary>
    public void Lump(Surface s, Vector3 centre, Vector3 radius, int detail, float dents, int seed,
        bool smooth = false, float floor = float.MinValue, int cuts = 0)
    {
        var (points, faces) = Ball(detail);
        var shaped = new Vector3[points.Length];
        for (int i = 0; i < points.Length; i++)
        {
            var p = points[i];
            for (int k = 0; k < cuts; k++)
            {
                float y = Noise.Hash(k, seed, 801) * 1.5f - 0.6f, a = (k + Noise.Hash(k, seed, 802)) * 2.4f, ring = MathF.Sqrt(MathF.Max(0, 1 - y * y));
                Vector3 face = new(MathF.Sin(a) * ring, y, MathF.Cos(a) * ring);
                float over = Vector3.Dot(p, face) - (0.62f + 0.2f * Noise.Hash(k, seed, 803));
                if (over > 0) p -= face * over;
            }
            float dent = Noise.Cloud(p.X * 1.3f + 7 + p.Z * 0.7f, p.Y * 1.3f + 9 - p.Z * 1.1f, 2, seed: seed) - 0.5f;
            var q = p * radius * (1 + dent * dents * 2);
            shaped[i] = centre + q;
            if (shaped[i].Y < floor) shaped[i].Y = floor;
        }
        foreach (var (a, b, c) in faces)
        {
            Vector3 pa = shaped[a], pb = shaped[b], pc = shaped[c];
            var normal = Vector3.Cross(pb - pa, pc - pa);
            if (normal.LengthSquared() < 1e-4f) continue;
            normal = Vector3.Normalize(normal);
            // Flat faces take the picture from the side they look to.
            Vector2 Map(Vector3 p) => (MathF.Abs(normal.Y) > 0.6f
                ? new Vector2(p.X, p.Z)
                : MathF.Abs(normal.X) > MathF.Abs(normal.Z) ? new Vector2(p.Z, p.Y) : new Vector2(p.X, p.Y)) / s.Span;
            int v = Vertex(s, pa, smooth ? points[a] : normal, Map(pa));
            Vertex(s, pb, smooth ? points[b] : normal, Map(pb));
            Vertex(s, pc, smooth ? points[c] : normal, Map(pc));
            Face(s, v, v + 1, v + 2);
        }
    }

    private static (Vector3[] Points, List<(int, int, int)> Faces) Ball(int detail)
    {
        float t = (1 + MathF.Sqrt(5)) / 2;
        List<Vector3> points = [.. new Vector3[] { new(-1, t, 0), new(1, t, 0), new(-1, -t, 0), new(1, -t, 0), new(0, -1, t), new(0, 1, t),
            new(0, -1, -t), new(0, 1, -t), new(t, 0, -1), new(t, 0, 1), new(-t, 0, -1), new(-t, 0, 1) }.Select(Vector3.Normalize)];
        List<(int, int, int)> faces = [(0, 11, 5), (0, 5, 1), (0, 1, 7), (0, 7, 10), (0, 10, 11), (1, 5, 9), (5, 11, 4), (11, 10, 2), (10, 7, 6), (7, 1, 8),
            (3, 9, 4), (3, 4, 2), (3, 2, 6), (3, 6, 8), (3, 8, 9), (4, 9, 5), (2, 4, 11), (6, 2, 10), (8, 6, 7), (9, 8, 1)];
        for (int d = 0; d < detail; d++)
        {
            var middles = new Dictionary<(int, int), int>();
            int Middle(int a, int b)
            {
                var key = a < b ? (a, b) : (b, a);
                if (middles.TryGetValue(key, out int m)) return m;
                points.Add(Vector3.Normalize(points[a] + points[b]));
                return middles[key] = points.Count - 1;
            }
            List<(int, int, int)> finer = [];
            foreach (var (a, b, c) in faces)
            {
                int ab = Middle(a, b), bc = Middle(b, c), ca = Middle(c, a);
                finer.AddRange([(a, ab, ca), (b, bc, ab), (c, ca, bc), (ab, bc, ca)]);
            }
            faces = finer;
        }
        // The outward side must be the front in scene space.
        var (x, y, z) = faces[0];
        bool outward = Vector3.Dot(Vector3.Cross(points[y] - points[x], points[z] - points[x]), points[x]) > 0;
        return ([.. points], outward ? faces : [.. faces.Select(f => (f.Item1, f.Item3, f.Item2))]);
    }

    /// <summary>Its cloth stops the camera too: for a roof that would hide the player from it.</summary>
    public bool AllSolid { get; init; }

    /// <summary>None of it stops the camera: a pole hides nobody, and would make the view jump at every passing.</summary>
    public bool AllAiry { get; init; }

    /// <summary>
    /// The finished file. What nobody should bump into goes into a mesh of its own: the game makes no colliders for names of greenery.
    /// </summary>
    public byte[] ToGlb()
    {
        var glb = new GlbWriter();
        foreach (var (surface, part) in _parts)
            part.Material = glb.Material(surface.ToMaterial(glb));
        var solid = _parts.Where(p => AllSolid || !AllAiry && !p.Key.Airy).Select(p => p.Value).ToArray();
        var airy = _parts.Values.Except(solid).ToArray();
        if (solid.Length > 0) glb.Mesh(name, solid);
        if (airy.Length > 0) glb.Mesh(name + "_foliage", airy);
        return glb.ToArray();
    }
}
