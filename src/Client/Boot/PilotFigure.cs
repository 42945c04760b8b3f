/*
 * Builds a jointed figure out of stretched balls and swings its four limbs along a sine wave.
 * Build creates the two materials and hangs the parts below one object; Limb adds a joint for each
 * arm and leg and notes it in _limbs. Update then only turns those joints, by an amount that
 * follows Running. Meshes and materials made on the way go into _owned, and OnDestroyed disposes
 * them with the component.
 */
using System.Numerics;
using Zq.Engine;
using Zq.Engine.App;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.Boot;

/// <summary>A plain wooden mannequin that swings its arms and legs: stands in for the player's character.</summary>
public sealed class PilotFigure : Component, IUpdate
{
    private const float StepsPerSecond = 1.6f, Swing = 0.75f;

    /// <summary>
    /// Limb is the empty joint object, not the ball below it, so turning it swings the ball about
    /// the shoulder or hip. Phase is in radians.
    /// </summary>
    private readonly List<(SceneObject Limb, float Phase)> _limbs = [];
    private readonly List<IDisposable> _owned = [];
    /// <summary>
    /// Share of the full swing, from 0 to 1, that eases towards Running.
    /// </summary>
    private float _effort;

    public bool Running;

    /// <summary>46 units high, standing at its parent's feet and looking forward.</summary>
    public static PilotFigure Build(SceneObject parent)
    {
        var figure = new SceneObject("木人", parent).Add<PilotFigure>();
        var wood = figure.Paint("木", new Color(0.95f, 0.76f, 0.52f));
        var cloth = figure.Paint("布", new Color(0.38f, 0.58f, 0.86f));
        figure.Part(figure.Object, "身", new Vector3(0, 28, 0), new Vector3(6, 10, 4), cloth);
        figure.Part(figure.Object, "头", new Vector3(0, 42, 0), new Vector3(3.2f, 3.8f, 3.4f), wood);
        foreach (var side in new[] { -1, 1 })
        {
            // The arm and leg of one side are half a turn apart, as are the two arms, so opposite
            // limbs swing together.
            figure.Limb("手", new Vector3(side * 6.4f, 35.5f, 0), 8, 1.7f, side > 0 ? 0 : MathF.PI, wood);
            figure.Limb("脚", new Vector3(side * 2.8f, 22, 0), 11, 2.4f, side > 0 ? MathF.PI : 0, cloth);
        }
        return figure;
    }

    private Material Paint(string name, Color color)
    {
        var material = new Material("Zq/CharacterLit", name) { Color = color };
        _owned.Add(material);
        return material;
    }

    private void Limb(string name, Vector3 joint, float half, float thick, float phase, Material paint)
    {
        var limb = new SceneObject(name, Object) { LocalPosition = joint };
        // The ball's centre lies half its length below the joint, so its top touches the joint. A
        // leg hangs from 22 with half length 11 and ends at 0, the ground.
        Part(limb, name, new Vector3(0, -half, 0), new Vector3(thick, half, thick), paint);
        _limbs.Add((limb, phase));
    }

    private void Part(SceneObject parent, string name, Vector3 middle, Vector3 half, Material paint)
    {
        var mesh = Ball(name, half);
        _owned.Add(mesh);
        var renderer = new SceneObject(name, parent) { LocalPosition = middle }.Add<MeshRenderer>();
        renderer.Mesh = mesh;
        renderer.Material = paint;
        renderer.FadeAnchor = Object;
    }

    private static Mesh Ball(string name, Vector3 half)
    {
        const int rings = 8, sides = 12;
        var (v, n) = (new List<Vector3>(), new List<Vector3>());
        var t = new List<int>();
        for (var r = 0; r <= rings; r++)
            for (var s = 0; s <= sides; s++)
            {
                var (up, round) = (MathF.PI * r / rings, MathF.Tau * s / sides);
                var p = new Vector3(MathF.Sin(up) * MathF.Sin(round), MathF.Cos(up), MathF.Sin(up) * MathF.Cos(round));
                v.Add(p * half);
                // On a stretched ball the normal is the unit point divided by the half sizes, not
                // multiplied as the position is; otherwise flattened sides would be lit wrongly.
                n.Add(Vector3.Normalize(p / half));
                // The last ring and the last side only close the grid: 9 × 13 points carry 8 × 12
                // quads.
                if (r == rings || s == sides) continue;
                var a = r * (sides + 1) + s;
                t.AddRange([a, a + sides + 1, a + 1, a + 1, a + sides + 1, a + sides + 2]);
            }
        return new Mesh(name, [.. v], [.. n], null, [.. t]);
    }

    public void Update()
    {
        // The cap at 1 keeps a long frame from overshooting the goal.
        _effort += ((Running ? 1 : 0) - _effort) * MathF.Min(1, 8 * Time.Delta);
        // Wrapped to one turn while still a double, so the float keeps its precision after a long
        // run.
        var beat = (float)(Time.Now * StepsPerSecond * Math.Tau % Math.Tau);
        foreach (var (limb, phase) in _limbs)
            limb.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.Sin(beat + phase) * Swing * _effort);
    }

    protected override void OnDestroyed()
    {
        foreach (var asset in _owned) asset.Dispose();
    }
}
