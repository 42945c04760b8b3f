/*
 * Builds a fixed field of solids once, then gives back a delegate that draws it for a frame
 * number. Create makes the meshes and materials, scatters instances of them with a seeded
 * SceneRandom, and leaves camera and drawing to the delegate. MeshOf collects one solid in a
 * Shape, right-handed and counter-clockwise, and Stage.MeshOf mirrors it for the engine, so places
 * and camera must go through Stage's mirroring too.
 */
using System.Numerics;
using Zq.Engine.Graphics;

namespace Zq.Bench;

/// <summary>10,000 boxes, cylinders and cones of 40 kinds, of which the turning camera sees some 1,600 at a time.</summary>
internal static class SceneryScene
{
    /// <summary>
    /// Mesh and material are picked by the same i % Kinds, which makes 40 pairs of 250 instances
    /// each.
    /// </summary>
    private const int Kinds = 40, Sides = 25;

    public static Action<int> Create(BenchScreen screen)
    {
        var stage = new Stage(screen);
        var meshes = Enumerable.Range(0, Kinds).Select(MeshOf).ToArray();
        var materials = Enumerable.Range(0, Kinds).Select(k => new Material("Bench/Lit") { MainTexture = Stage.Surface(k) }).ToArray();
        var random = new SceneRandom(12345);
        for (var i = 0; i < 10_000; i++)
        {
            // The order of the draws is part of the scene: x, z, turn and scale come from one
            // sequence, so a draw added or moved changes the places after it.
            var (x, z) = (random.Between(-8000, 8000), random.Between(-8000, 8000));
            var (turn, scale) = (random.Between(0, MathF.Tau), random.Between(0.7f, 1.3f));
            // Clears a lane for the camera, whose z stays within ±60: 50 becomes 250, -50 becomes
            // -250. The widest box reaches about 107 from its middle (58 · √2 · 1.3), so the eye
            // doesn't enter one.
            if (MathF.Abs(z) < 200) z += z < 0 ? -200 : 200;
            // Row vectors apply from left to right: scale, turn, then move. The turn is negated
            // because mirroring z reverses its sense.
            var place = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateRotationY(-turn) * Matrix4x4.CreateTranslation(Stage.Mirror(new Vector3(x, 0, z)));
            stage.Scene.Scenery.Add(meshes[i % Kinds], 0, materials[i % Kinds], place);
        }
        return f =>
        {
            var t = f / 60f;
            // One full turn in six seconds: frame 90 is t = 1.5, a quarter turn, with the eye at x
            // = -300.
            var a = MathF.Tau * t / 6;
            stage.Look(new Vector3(-600 + 200 * t, 170, 60 * MathF.Sin(t)), new Vector3(MathF.Cos(a), -0.05f, MathF.Sin(a)));
            stage.Draw();
        };
    }

    private static Mesh MeshOf(int k)
    {
        // Radii run from 20 to 58 and heights from 60 to 180; k = 3 gives 22 and 100.
        float r = 20 + 2 * (7 * k % 20), h = 60 + 5 * (11 * k % 25);
        var shape = new Shape();
        switch (k % 3)
        {
            // Each pair of edges is ordered so that its cross product leaves the box: x × y is +Z
            // for the face at z = r, x × -z is +Y for the top.
            case 0:
                var (x, y, z) = (new Vector3(2 * r, 0, 0), new Vector3(0, h, 0), new Vector3(0, 0, 2 * r));
                shape.Face(new Vector3(-r, 0, r), x, y);
                shape.Face(new Vector3(r, 0, r), -z, y);
                shape.Face(new Vector3(r, 0, -r), -x, y);
                shape.Face(new Vector3(-r, 0, -r), z, y);
                shape.Face(new Vector3(-r, h, r), x, -z);
                shape.Face(new Vector3(-r, 0, -r), x, z);
                break;
            case 1:
                shape.Side(r, r, h, 5);
                shape.Cap(r, 0, -1);
                shape.Cap(r, h, 1);
                break;
            // Narrowing to radius 0 needs no upper cap; half the triangles of the last ring have
            // no area.
            default:
                shape.Side(r, 0, h, 6);
                shape.Cap(r, 0, -1);
                break;
        }
        return Stage.MeshOf($"kind {k}", shape.Positions, shape.Normals, shape.Uv, shape.Triangles);
    }

    private sealed class Shape
    {
        public readonly List<Vector3> Positions = [], Normals = [];
        public readonly List<Vector2> Uv = [];
        public readonly List<int> Triangles = [];

        /// <summary>5×5 squares from a corner along two edges; the outside is where their product points.</summary>
        public void Face(Vector3 corner, Vector3 right, Vector3 up)
        {
            var first = Positions.Count;
            var normal = Vector3.Normalize(Vector3.Cross(right, up));
            for (var y = 0; y <= 5; y++)
                for (var x = 0; x <= 5; x++) Vertex(corner + right * (x / 5f) + up * (y / 5f), normal, x / 5f, y / 5f);
            Squares(first, 5, 5);
        }

        /// <summary>Begins at +Z towards +X; the texture goes round twice.</summary>
        public void Side(float low, float high, float height, int rings)
        {
            var first = Positions.Count;
            // Runs to Sides inclusive: the 26th column lies on the first but has u = 2, not 0,
            // else the last square would run the texture backwards.
            for (var y = 0; y <= rings; y++)
                for (var s = 0; s <= Sides; s++)
                {
                    var (sin, cos) = MathF.SinCos(MathF.Tau * s / Sides);
                    var radius = low + (high - low) * y / rings;
                    // At right angles to the slope: level for a cylinder, tilted up by low - high
                    // for a cone.
                    var normal = Vector3.Normalize(new Vector3(sin * height, low - high, cos * height));
                    Vertex(new Vector3(sin * radius, height * y / rings, cos * radius), normal, 2f * s / Sides, y / (float)rings);
                }
            Squares(first, Sides, rings);
        }

        public void Cap(float radius, float height, int up)
        {
            var middle = Positions.Count;
            Vertex(new Vector3(0, height, 0), new Vector3(0, up, 0), 0.5f, 0.5f);
            for (var s = 0; s < Sides; s++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * s / Sides);
                Vertex(new Vector3(sin * radius, height, cos * radius), new Vector3(0, up, 0), 0.5f + sin / 2, 0.5f - up * cos / 2);
            }
            for (var s = 0; s < Sides; s++)
            {
                // The rim has no doubled corner, so the remainder leads the last triangle (s = 24)
                // back to middle + 1. A cap facing down swaps a and b to stay counter-clockwise
                // from outside.
                var (a, b) = (middle + 1 + s, middle + 1 + (s + 1) % Sides);
                Triangles.AddRange(up > 0 ? [middle, a, b] : [middle, b, a]);
            }
        }

        private void Vertex(Vector3 position, Vector3 normal, float u, float v)
        {
            Positions.Add(position);
            Normals.Add(normal);
            Uv.Add(new Vector2(u, v));
        }

        /// <summary>
        /// Expects width + 1 vertices a row, beginning at first. With width 5 and first 0 the first
        /// square is 0, 1, 7 and 0, 7, 6.
        /// </summary>
        private void Squares(int first, int width, int height)
        {
            for (var y = 0; y < height; y++)
                for (var x = 0; x < width; x++)
                {
                    var a = first + y * (width + 1) + x;
                    Triangles.AddRange([a, a + 1, a + width + 2, a, a + width + 2, a + width + 1]);
                }
        }
    }
}
