/*
 * Turns one emitter definition into a configured particle system under a parent object, which
 * Proto then keeps as part of its prototype. Frames decides how many systems an emitter needs, and
 * Emitter is called once for each with that number as its split. Emitter creates the object and
 * passes the system and the definition through the Set methods, Revolution and VelocityLoss, which
 * write straight into its modules. Some of these steps overwrite or read what an earlier one
 * wrote, so their order is part of the result. The returned times feed the duration and lifetime
 * that Spawn uses.
 */
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine.Particles;
using Zq.Engine.Scenes;
using Def = System.Collections.Generic.Dictionary<string, object?>;

namespace Zq.Actor.Effects;

// From one emitter of a definition to a particle system. Definitions count in turns, and sprites in half-sizes.
public static partial class FxLibrary
{
    public const ParticleStreams FxStreams =
        ParticleStreams.Position | ParticleStreams.Normal | ParticleStreams.Color | ParticleStreams.Custom1 | ParticleStreams.Uv;

    /// <summary>Of one emitter, whatever its definition says.</summary>
    private const int MostParticles = 2000;

    /// <summary>Particles stay behind in the world unless their definition asks them to follow.</summary>
    public static bool CoordFollow { get; set; } = true;

    /// <summary>One system is built for each: random frames of a sheet are several systems with one frame each. -1 is the definition's own.</summary>
    public static List<int> Frames(Def def)
    {
        // The second value of "sub" is exclusive: [0, 4] gives the frames 0, 1, 2 and 3, while [4,
        // 20] is cut to eight, 4 to 11. A missing second value equals the first, so the count is 0
        // and the definition's own frame is used. The subtraction is done in long because two
        // extreme ints could overflow.
        if (IsMesh(def) || !B(def, "subRandom", false)) return [-1];
        var sub = MiniJson.A(def, "sub");
        var first = (int)F(sub, 0, 0);
        var count = (long)(int)F(sub, 1, first) - first;
        return count <= 1 ? [-1] : [.. Enumerable.Range(first, (int)Math.Min(count, 8))];
    }

    /// <summary>Builds one system under the parent; gives the seconds until its emission ends, and its longest lifetime.</summary>
    /// <param name="split">So many systems share the emitter's particles.</param>
    public static (float Emitting, float Lifetime) Emitter(Def def, SceneObject parent, int frameOverride = -1, int split = 1, int index = -1)
    {
        // First of all: a material that no prototype claims would outlive its texture.
        var mesh = IsMesh(def) ? MeshOf(MiniJson.S(def, "mesh")) : null;
        // Returning before the object exists leaves nothing behind under the parent. The zeros do
        // no harm, since AddEmitters only ever raises the effect's times.
        if (IsMesh(def) && mesh == null) return (0, 0);

        var o = new SceneObject(MiniJson.S(def, "name") ?? "发射器", parent);
        if (index >= 0) o.Add<FxEmitterTag>().Index = index;
        var system = o.Add<ParticleSystem>();
        // The prototype itself stays still; Spawn calls Play on each copy.
        system.StopAndClear();
        var life = Pair(def, "life", 1);
        // SetBeam replaces the size and mode that SetSize chose, and VelocityLoss looks at whether
        // SetVelocity enabled the module, so both must come after. The mesh mode further down is
        // set last and wins over any sprite mode.
        SetEmission(system, def, Math.Max(split, 1), life);
        SetSize(system, def);
        SetBeam(system, def);
        SetSizeOverLife(system, def);
        SetColors(system, def, MathF.Max(0.01f, Mean(life)));
        SetShape(system, def);
        SetVelocity(system, def);
        Revolution(system, def);
        VelocityLoss(system, def, life);
        SetRotation(system, def);
        system.Renderer.Material = MaterialOf(def, frameOverride);
        system.Renderer.Streams = FxStreams;
        if (mesh != null) (system.Renderer.Mode, system.Renderer.Mesh) = (ParticleMode.Mesh, mesh);
        // A looping emitter has a duration of 1, so it reports its longest delay plus one second.
        // Spawn falls back on this time when the caller gives no hold.
        return (system.Main.Delay.Max + system.Main.Duration, life.Max);
    }

    private static bool IsMesh(Def def) => MiniJson.S(def, "kind") == "mesh";

    /// <summary>
    /// Each end is halved before adding, so two very large values can't overflow to infinity.
    /// </summary>
    private static float Mean((float Min, float Max) range) => range.Min / 2 + range.Max / 2;

    private static void SetEmission(ParticleSystem system, Def def, int split, (float Min, float Max) life)
    {
        ref var main = ref system.Main;
        // Rounds up, so that no system of a split is left with zero particles: a max of 10 over 4
        // systems gives (10 + 3) / 4 = 3 each.
        var count = (Math.Clamp(MiniJson.I(def, "max", 10), 1, MostParticles) + split - 1) / split;
        main.Loop = B(def, "respawn", true);
        // With CoordFollow off, every emitter simulates in local space, whatever its "coord" says.
        main.Space = CoordFollow && MiniJson.I(def, "coord") == 0 ? ParticleSpace.World : ParticleSpace.Local;
        main.MaxParticles = count;
        main.Lifetime = ParticleValue.Range(life.Min, life.Max);
        if (Pair(def, "delay", 0) is { Max: > 0 } delay) main.Delay = ParticleValue.Range(delay.Min, delay.Max);

        var rate = F(def, "ipps", 0) / split;
        // Seconds until a non-looping emitter has used up its count: 100 particles at 50 a second
        // take 2.
        var emitting = rate > 0 ? count / rate : 0;
        // A loop ignores "ipps" and emits just fast enough to keep the count alive: 20 particles
        // living 2 seconds on average need 10 a second. Without a loop, a missing rate or an
        // emission of 0.05 seconds or less becomes a single burst of the whole count.
        if (main.Loop) (system.Emission.Rate, main.Duration) = (count / MathF.Max(0.05f, Mean(life)), 1);
        else if (emitting <= 0.05f) (system.Emission.Burst, main.Duration) = (count, 0.1f);
        else (system.Emission.Rate, main.Duration) = (rate, emitting);
    }

    private static void SetSize(ParticleSystem system, Def def)
    {
        ref var main = ref system.Main;
        var uniform = B(def, "uniform", false);
        if (IsMesh(def))
        {
            // A mesh takes its size as given, without the doubling that sprites get. A uniform one
            // uses the range of the Z axis for all three.
            var (least, most) = Triples(def, "size", Vector3.One);
            main.SizePerAxis = true;
            main.Size = uniform ? ParticleAxes.All(ParticleValue.Range(least.Z, most.Z)) : ParticleAxes.Range(least, most);
            return;
        }

        var (width, height) = SpriteSize(def, 100);
        var mode = MiniJson.I(def, "dir") switch { 1 => ParticleMode.Stretched, 4 => ParticleMode.Horizontal, _ => ParticleMode.Billboard };
        main.SizePerAxis = !uniform && mode != ParticleMode.Stretched;
        main.Size = main.SizePerAxis ? new ParticleAxes(width, height, 1) : ParticleAxes.All(width);
        system.Renderer.Mode = mode;
        // A stretched sprite has one size, its width, so its height survives only as a length
        // factor: a least width of 10 and a least height of 40 give 4. The width is checked first
        // to avoid dividing by zero.
        if (mode == ParticleMode.Stretched && width.Min > 0.001f) system.Renderer.LengthScale = MathF.Max(1, height.Min / width.Min);
    }

    private static (ParticleValue Width, ParticleValue Height) SpriteSize(Def def, float halfFallback)
    {
        var size = MiniJson.A(def, "size");
        var (least, most) = (2 * V2(size, 0, new Vector2(halfFallback)), 2 * V2(size, 1, new Vector2(halfFallback)));
        return (ParticleValue.Range(least.X, most.X), ParticleValue.Range(least.Y, most.Y));
    }

    private static void SetBeam(ParticleSystem system, Def def)
    {
        if (MiniJson.A(def, "beam") is not { } list) return;
        var beam = V3(list, new Vector3(0, -100, 0));
        var length = beam.Length();
        // The beam counts as vertical when Y makes up at least 0.8 of its length. For (30, -100,
        // 0) the length is about 104.4 and the limit 83.5, so it is vertical, and the length goes
        // into the sprite's height instead of its width.
        var vertical = MathF.Abs(beam.Y) >= 0.8f * length;
        var (width, height) = SpriteSize(def, 5);
        system.Main.SizePerAxis = true;
        system.Main.Size = vertical ? new ParticleAxes(width, length, 1) : new ParticleAxes(length, height, 1);
        system.Renderer.Mode = vertical ? ParticleMode.Vertical : ParticleMode.Billboard;
        system.Renderer.BeamAxis = beam;
    }

    private static void SetSizeOverLife(ParticleSystem system, Def def)
    {
        if (Ramp(def, "sizeScale") is not { Count: > 0 } entries) return;
        var points = entries.ConvertAll(e => (Time: Math.Clamp(F(e as List<object?>, 0, 0), 0, 1), Scale: F(e as List<object?>, 1, 0)));
        // The keys are divided by the largest absolute scale, which is handed back as the curve's
        // multiplier. The floor keeps a ramp of zeros from dividing by zero.
        var peak = MathF.Max(0.0001f, points.Max(p => MathF.Abs(p.Scale)));
        var repeats = Repeats(def, "sizeRepeat");
        var keys = new List<(float, float)>();
        // Squeezes the ramp into each of the repeats. With keys at 0 and 1 and two repeats the
        // times are 0, 0.5, 0.5001 and 1; the small shift keeps a restart from landing on the same
        // time as the end of the round before.
        for (var i = 0; i < repeats; i++)
            foreach (var (time, scale) in points)
                keys.Add((MathF.Min(1, (time + i) / repeats + (i > 0 && time == 0 ? 0.0001f : 0)), scale / peak));
        system.SizeOverLife = ParticleValue.Of(Curve.Smooth(keys), peak);
    }

    private static void SetShape(ParticleSystem system, Def def)
    {
        ref var shape = ref system.Shape;
        var offset = Triple(def, "offset");
        var (low, high) = B(def, "noBox", false) ? default : Triples(def, "locBox");
        (shape.Enabled, shape.Position) = (true, offset + (low + high) / 2);
        if (MiniJson.O(def, "polar") is { } polar)
        {
            SetRound(ref shape, Pair(polar, "r", 0));
            var (elevation, azimuth) = (Pair(polar, "el", 90), Pair(polar, "az", 0));
            // Only when both ends lie within a degree of 90 is the polar shape a flat circle;
            // otherwise it stays the sphere that SetRound has just set.
            if (MathF.Abs(elevation.Min - 90) >= 1 || MathF.Abs(elevation.Max - 90) >= 1) return;
            (shape.Kind, shape.Rotation) = (ShapeKind.Circle, new Vector3(90, 0, 0));
            shape.Arc = Math.Clamp(MathF.Abs(azimuth.Max - azimuth.Min), 1, 360);
        }
        else if (MiniJson.A(def, "sphere") is { } sphere) SetRound(ref shape, (F(sphere, 0, 0), F(sphere, 1, 0)));
        else if ((high - low).LengthSquared() > 0.0001f || offset.LengthSquared() >= 1e-10f)
            (shape.Kind, shape.Size) = (ShapeKind.Box, Vector3.Abs(high - low));
        else shape = new ShapeModule();
    }

    private static void SetRound(ref ShapeModule shape, (float Inner, float Outer) radius)
    {
        shape.Kind = ShapeKind.Sphere;
        shape.Radius = MathF.Max(0.01f, radius.Outer);
        // The share of the radius that emits: an inner radius of 2 and an outer of 8 give 0.75. An
        // outer radius of 0 gives 0 rather than a division by zero.
        shape.Thickness = radius.Outer > 0 ? Math.Clamp((radius.Outer - radius.Inner) / radius.Outer, 0, 1) : 0;
    }

    private static void SetVelocity(ParticleSystem system, Def def)
    {
        ref var velocity = ref system.Velocity;
        var (least, most) = Triples(def, "vel");
        // With a "velDir" of 1 or 2 the speed comes from "radial" alone and "vel" is not used; 2
        // reverses the sign.
        if (MiniJson.I(def, "velDir") is (1 or 2) and var way)
        {
            var (radial, sign) = (Pair(def, "radial", 0), way == 1 ? 1 : -1);
            (velocity.Enabled, velocity.Radial) = (true, ParticleValue.Range(sign * radial.Min, sign * radial.Max));
        }
        else if (least != Vector3.Zero || most != Vector3.Zero) (velocity.Enabled, velocity.Linear) = (true, ParticleAxes.Range(least, most));

        var acceleration = Triple(def, "acc");
        system.Force = new ForceModule { Enabled = acceleration != Vector3.Zero, Acceleration = acceleration };
    }

    private static void Revolution(ParticleSystem system, Def def)
    {
        var (least, most) = Radians(def, "rev");
        if (least.LengthSquared() < 1e-6f && most.LengthSquared() < 1e-6f) return;
        // The module must be switched on here, as an emitter may revolve without having any "vel"
        // of its own.
        system.Velocity.Enabled = true;
        system.Velocity.Orbital = ParticleAxes.Range(least, most);
        system.Velocity.OrbitalOffset = Triple(def, "revCenter");
    }

    private static void VelocityLoss(ParticleSystem system, Def def, (float Min, float Max) life)
    {
        var loss = F(def, "velLoss", 0);
        if (loss <= 0) return;
        if (def.ContainsKey("rev")) system.Drag = loss;
        else if (system.Velocity.Enabled)
        {
            // The speed falls as an exponential over the particle's life, sampled at nine points.
            // The curve runs from 0 to 1, so the loss is scaled by the mean lifetime: a loss of 1
            // over 2 seconds leaves exp(-1), about 0.37, at half life and 0.14 at the end.
            var lost = loss * MathF.Max(0.05f, Mean(life));
            system.Velocity.SpeedModifier = ParticleValue.Of(Curve.Smooth(Enumerable.Range(0, 9).Select(j => (j / 8f, MathF.Exp(-lost * j / 8)))));
        }
    }

    private static void SetRotation(ParticleSystem system, Def def)
    {
        var (start, speed) = (Radians(def, "spin0"), Radians(def, "spins"));
        var clockwise = Triple(def, "spinCW", new Vector3(0.5f));
        // The sign is chosen per axis for the whole emitter: below 0.25 it is negative, and the
        // default of 0.5 stays positive.
        var sense = new Vector3(Sense(clockwise.X), Sense(clockwise.Y), Sense(clockwise.Z));
        var (rotation, spin) = (ParticleAxes.Range(start.Min, start.Max), ParticleAxes.Range(speed.Min * sense, speed.Max * sense));

        // A sprite turns in its plane, by what the definition gives as the second axis.
        var mesh = IsMesh(def);
        system.Main.RotationPerAxis = mesh;
        system.Main.Rotation = mesh ? rotation : new ParticleAxes(0, 0, def.ContainsKey("beam") ? MathF.PI / 2 : rotation.Y);
        if (MiniJson.A(def, "spins") != null)
            system.Spin = new SpinModule { Enabled = true, PerAxis = mesh, Speed = mesh ? spin : new ParticleAxes(0, 0, spin.Y) };

        static float Sense(float clockwise) => clockwise < 0.25f ? -1 : 1;
    }

    private static (Vector3 Min, Vector3 Max) Radians(Def def, string key)
    {
        var (least, most) = Triples(def, key);
        return (least * MathF.Tau, most * MathF.Tau);
    }
}
