/*
 * Builds one walking figure out of a table of tapered tubes and clones it into a grid, as a load
 * for skinning and draw calls. Model makes a chain of bones for each table row, writes the walk
 * into a single clip, and then makes the skinned meshes against the bones as they stand. Place
 * gives each clone its position, its moment in the walk and its own materials. The delegate from
 * Create takes the camera from the frame number but the animation from Time, so it has to be
 * called once per frame and in order.
 */
using System.Numerics;
using Zq.Engine;
using Zq.Engine.Animation;
using Zq.Engine.App;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.Bench;

/// <summary>60 walking figures of 12 parts, each part with its own mesh, material and five bones: 720 draws.</summary>
internal static class CrowdScene
{
    private const int Sides = 20, Rings = 10, ChainBones = 5, Figures = 60;

    /// <summary>
    /// Start is in the space of the whole figure, not of the parent bone. A negative Length lets
    /// the part hang down from Start. Bias, Swing and Phase are in radians.
    /// </summary>
    private readonly record struct Part(Vector3 Start, float Length, float Radius, int Parent, int ParentBone, float Bias, float Swing, float Phase);

    /// <summary>
    /// A row may name as Parent only a row above it, because Model looks up the parent's finished
    /// bones; -1 hangs the part on the root. Phases that differ by PI make left and right limbs
    /// swing against each other.
    /// </summary>
    private static readonly Part[] Parts =
    [
        new(new(0, 92, 0), 20, 17, -1, 0, 0, 0.03f, 0),
        new(new(0, 108, 0), 44, 19, 0, 4, 0, 0.05f, 1),
        new(new(0, 152, 0), 28, 12, 1, 4, 0, 0.06f, 2),
        new(new(0, 112, -24), 36, 10, 1, 2, 0, 0.06f, 3),
        new(new(25, 146, 0), -32, 7, 1, 4, 0, 0.5f, 0),
        new(new(-25, 146, 0), -32, 7, 1, 4, 0, 0.5f, MathF.PI),
        new(new(25, 117, 0), -32, 6, 4, 4, -0.35f, 0.2f, 0),
        new(new(-25, 117, 0), -32, 6, 5, 4, -0.35f, 0.2f, MathF.PI),
        new(new(10, 96, 0), -48, 10, 0, 0, -0.1f, 0.45f, MathF.PI),
        new(new(-10, 96, 0), -48, 10, 0, 0, -0.1f, 0.45f, 0),
        new(new(10, 51, 0), -51, 8, 8, 4, 0.35f, 0.3f, MathF.PI / 2),
        new(new(-10, 51, 0), -51, 8, 9, 4, 0.35f, 0.3f, 3 * MathF.PI / 2),
    ];

    /// <summary>
    /// Radius factors from one end of a part to the other, one for each ring, so there must be
    /// Rings + 1 of them.
    /// </summary>
    private static readonly float[] Profile = [0.05f, 0.7f, 0.95f, 1, 1, 1, 1, 1, 0.95f, 0.7f, 0.05f];

    public static Action<int> Create(BenchScreen screen)
    {
        var stage = new Stage(screen);
        var textures = Enumerable.Range(0, 40).Select(Stage.Surface).ToArray();
        var model = Model(stage.Scene);
        for (var i = 0; i < Figures; i++) Place(model, i, textures);
        // The model is hidden once the clones are taken, otherwise it would stand among them as
        // figure 61.
        model.Active = false;
        return f =>
        {
            var t = f / 60f;
            var eye = new Vector3(60 * MathF.Sin(t), 300, 790);
            stage.Look(eye, new Vector3(0, 50, 0) - eye);
            Time.Advance(1 / 60f);
            stage.Scene.Animate();
            stage.Draw();
        };
    }

    private static void Place(SceneObject model, int i, Texture[] textures)
    {
        var figure = model.Clone();
        // Ten columns 90 apart and six rows 120 apart, centred: before mirroring, figure 0 stands
        // at (-405, 0, -300) and figure 59 at (405, 0, 300).
        figure.Position = Stage.Mirror(new Vector3(90 * (i % 10 - 4.5f), 0, 120 * (i / 10 - 2.5f)));
        figure.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, -0.5f * MathF.Sin(i));
        // Since 7 and 60 have no common factor, the 60 figures are at 60 different frames of the
        // one-second walk.
        figure.Get<ClipPlayer>()!.Time = (7 * i - 1) / 60.0;   // the first frame moves it on by one
        var parts = figure.GetInChildren<SkinnedRenderer>();
        for (var p = 0; p < parts.Count; p++)
        {
            // Numbers the parts through all figures, 0 to 719. Each of the 40 textures serves 18
            // parts, and the remainder keeps colour values within 128 to 255: part 5 has red 128 +
            // 155 % 128 = 155.
            var m = Parts.Length * i + p;
            parts[p].Material = new Material("Bench/Lit")
            {
                MainTexture = textures[m % 40],
                Color = Color.FromBytes(128 + 31 * m % 128, 128 + 17 * m % 128, 128 + 53 * m % 128),
            };
        }
    }

    private static SceneObject Model(Scene scene)
    {
        var root = new SceneObject("figure", null, scene);
        var bones = new SceneObject[Parts.Length][];
        var walk = new Clip("walk");
        for (var p = 0; p < Parts.Length; p++)
        {
            bones[p] = Chain(p, Parts[p].Parent < 0 ? root : bones[Parts[p].Parent][Parts[p].ParentBone]);
            // The first bone takes the full angle and the other four 0.08 of it each, so a limb
            // turns at its joint and bends a little along its length, 1.32 times the angle at its
            // end.
            for (var b = 0; b < ChainBones; b++) AddWalk(walk, root, bones[p][b], Parts[p], b == 0 ? 1 : 0.08f);
        }
        for (var p = 0; p < Parts.Length; p++)
        {
            var part = root.Add<SkinnedRenderer>();
            (part.Mesh, part.Bones, part.Root) = (MeshOf(p, bones[p]), bones[p], root);
            part.LocalBounds = new Bounds(new Vector3(0, 92, 0), new Vector3(100));
        }
        var player = root.Add<ClipPlayer>();
        player.Bind();
        player.Play(walk, loop: true);
        return root;
    }

    private static SceneObject[] Chain(int p, SceneObject parent)
    {
        var chain = new SceneObject[ChainBones];
        for (var b = 0; b < ChainBones; b++)
        {
            var place = Stage.Mirror(Parts[p].Start + new Vector3(0, Parts[p].Length * b / ChainBones, 0));
            chain[b] = new SceneObject($"{p}.{b}", b == 0 ? parent : chain[b - 1]);
            // Set after the parent is known, as a position in the scene; the root still stands at
            // the origin here, so this equals the place within the figure.
            chain[b].Position = place;
        }
        return chain;
    }

    private static void AddWalk(Clip walk, SceneObject root, SceneObject bone, Part part, float share)
    {
        var path = bone.Name;
        // Gives the path from below the root, such as 0.0/0.1 for the second bone of part 0. The
        // bone must be a descendant of root, or the walk upwards runs into null.
        for (var o = bone.Parent!; o != root; o = o.Parent!) path = $"{o.Name}/{path}";
        var times = new float[61];
        var turns = new Quaternion[61];
        // Key 60 repeats key 0, as the sine has gone round once, so the loop closes without a
        // jump.
        for (var k = 0; k <= 60; k++)
        {
            times[k] = k / 60f;
            var angle = (part.Bias + part.Swing * MathF.Sin(MathF.Tau * k / 60 + part.Phase)) * share;
            turns[k] = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -angle);
        }
        walk.SetRotation(path, times, turns);
    }

    private static Mesh MeshOf(int p, SceneObject[] bones)
    {
        var (start, length, radius) = (Parts[p].Start, Parts[p].Length, Parts[p].Radius);
        List<Vector3> positions = [], normals = [];
        List<Vector2> uv = [];
        List<int> triangles = [];
        var joints = new List<VertexJoints>();
        for (var ring = 0; ring <= Rings; ring++)
            for (var s = 0; s <= Sides; s++)
            {
                var (v, q) = (ring / (float)Rings, Profile[ring]);
                var (sin, cos) = MathF.SinCos(MathF.Tau * s / Sides);
                var outward = new Vector3(sin, 0, cos);
                positions.Add(start + new Vector3(0, length * v, 0) + outward * radius * q);
                // Where the profile narrows, the normal tips towards the nearer end; the sign of
                // the length keeps it pointing out of parts that hang down.
                normals.Add(Vector3.Normalize(q * outward + new Vector3(0, (1 - q) * (2 * v - 1) * MathF.Sign(length), 0)));
                uv.Add(new Vector2(s / (float)Sides, v));
                // Bone b has full weight in the middle of its fifth, and vertices between two
                // middles are shared. At v = 0.4, at is 1.5, so bones 1 and 2 get 0.5 each; at v =
                // 1 it is held at 4, low stays 3 and bone 4 gets everything.
                var at = Math.Clamp(5 * v - 0.5f, 0, 4);
                var low = Math.Min((int)at, 3);
                joints.Add(new VertexJoints((ushort)low, (ushort)(low + 1), 0, 0, new Vector4(low + 1 - at, at - low, 0, 0)));
            }
        for (var ring = 0; ring < Rings; ring++)
            for (var s = 0; s < Sides; s++)
            {
                var (a, b) = (ring * (Sides + 1) + s, (ring + 1) * (Sides + 1) + s);
                // A negative length turns the rings upside down, so the winding is swapped to keep
                // the outside the front.
                triangles.AddRange(length > 0 ? [a, a + 1, b + 1, a, b + 1, b] : [a, b + 1, a + 1, a, b, b + 1]);
            }
        var mesh = Stage.MeshOf($"part {p}", positions, normals, uv, triangles);
        // The inverse bone matrices are taken in the pose the vertices were made for, so this must
        // happen before anything animates or moves the bones.
        mesh.SetSkin([.. joints], Array.ConvertAll(bones, b => b.WorldToLocal));
        return mesh;
    }
}
