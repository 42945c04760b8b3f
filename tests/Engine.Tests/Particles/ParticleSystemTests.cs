/*
 * Checks how particle systems are born, move and die, and how curves and gradients are read, by
 * numbers instead of pictures. Most tests make a system with Burst, change its modules, let time
 * pass and compare counts or world positions. Time passes in two ways: Run sends whole frames of
 * 0.01 seconds through the headless application, while Step moves one system by a chosen length. A
 * Step(0) gives the burst at age zero and fixes the place from which the next step starts.
 */
using System.Numerics;
using Zq.Engine.App;
using Zq.Engine.Particles;
using Zq.Engine.Scenes;

namespace Zq.Engine.Tests.Particles;

public sealed class ParticleSystemTests : IDisposable
{
    private readonly HeadlessGui _app = new();

    public void Dispose() => _app.Dispose();

    private void Run(float seconds)
    {
        // Rounded, because a product such as 1.3f * 100 need not be a whole number and could cost
        // or add a frame.
        for (var i = 0; i < MathF.Round(seconds * 100); i++) _app.Frame(0.01f);
    }

    /// <summary>
    /// The life of 10 seconds outlasts the tests that keep it, so their counts and places do not
    /// suffer from deaths.
    /// </summary>
    private static ParticleSystem Burst(int count = 1, SceneObject? parent = null)
    {
        var system = new SceneObject("emitter", parent).Add<ParticleSystem>();
        (system.Main.Loop, system.Main.Lifetime, system.Emission.Burst) = (false, 10, count);
        return system;
    }

    /// <summary>
    /// Particle positions are relative to the system's ToWorld, in world space as well as in local
    /// space.
    /// </summary>
    private static Vector3 PlaceOf(ParticleSystem system, int i = 0) => Vector3.Transform(system.Particles[i].Position, system.ToWorld);

    private static void Close(Vector3 wanted, Vector3 got, float within = 0.05f) =>
        Assert.True(Vector3.Distance(wanted, got) <= within, $"{got} is not {wanted}");

    [Fact]
    public void Emission_waits_for_the_delay_lasts_for_the_duration_and_keeps_to_the_limit()
    {
        // Births last from 0.5 to 1.5 seconds. At 1.75 there are 3 + 10 * 1 = 13 and none has
        // reached its life of 2; at 3.75 even the last, born by 1.5, is dead.
        var system = Burst(3);
        (system.Main.Delay, system.Main.Duration, system.Main.Lifetime, system.Emission.Rate) = (0.5f, 1, 2, 10);
        Run(0.45f);
        Assert.Equal(0, system.Count);
        Run(1.3f);
        Assert.Equal((13, false), (system.Count, system.Emitting));
        Run(2);
        Assert.Equal(0, system.Count);

        (system.Main.Loop, system.Main.MaxParticles, system.Emission.Rate) = (true, int.MaxValue, float.PositiveInfinity);
        system.Restart();
        // The delay of 0.5 still holds after the restart, so the run must be longer.
        Run(0.6f);
        Assert.Equal(ParticleSystem.MostParticles, system.Count);
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(1, 0.37f)]
    [InlineData(3, 0.8f)]
    public void A_loop_that_just_fills_its_room_stays_full_in_uneven_frames_and_owes_one_birth_at_most(int most, float life)
    {
        // Rate times life equals the limit, so a place falls free just when the next birth is due.
        var system = Burst(0);
        (system.Main.Loop, system.Main.MaxParticles, system.Main.Lifetime, system.Emission.Rate) = (true, most, life, most / life);
        Run(life + 0.05f);
        var (frames, missing) = (new Random(1), 0);
        // Sums the empty places after each step. With a limit of 1 the sum must be 0: death and
        // the following birth have to fall into the same step. The seed keeps the uneven frames
        // the same in each run.
        for (var i = 0; i < 3000; i++, missing += most - system.Count) system.Step(0.01f + 0.02f * frames.NextSingle());
        Assert.InRange(missing, 0, (most - 1) * 30);

        // Five seconds without room outlive the old particles and hold back several births. Once
        // there is room, a tiny step may make up for one of them, not for all.
        system.Main.MaxParticles = 0;
        Run(5);
        system.Main.MaxParticles = 100;
        system.Step(0.0001f);
        Assert.Equal(1, system.Count);
    }

    [Theory]
    [InlineData(ParticleSpace.World, 0)]
    [InlineData(ParticleSpace.Local, 1000)]
    public void Velocity_turns_and_grows_with_the_object_and_only_local_particles_follow_it(ParticleSpace space, float followed)
    {
        // Floats near 300,000 are 0.03125 apart, while a frame moves the particle 0.5 * 2 * 0.01 =
        // 0.01; added to a world position, that would be rounded away.
        var home = new Vector3(300_000, 0, 0);      // a float's steps there are longer than the particle's
        var system = Burst();
        (system.Object.Position, system.Object.Rotation, system.Object.LocalScale) = (home, Rotations.Turn(0, 90), new Vector3(2));
        (system.Main.Space, system.Velocity.Enabled, system.Velocity.Linear.Z) = (space, true, 0.5f);
        Run(1);
        system.Object.Position += new Vector3(0, 1000, 0);
        Run(1);
        // The quarter turn sends +Z to +X, and scale 2 makes the speed 1, so two seconds give x +
        // 2. The later lift by 1000 shows in local space alone.
        Close(home + new Vector3(2, followed, 0), PlaceOf(system));
    }

    [Fact]
    public void An_orbit_keeps_its_radius_in_long_steps_and_what_is_drawn_in_stays_in()
    {
        var system = Burst();
        // A box of no size is a point, so the birthplace is exactly (15, 0, 0), 10 away from the
        // orbit's centre at x = 5.
        system.Shape = new ShapeModule { Enabled = true, Kind = ShapeKind.Box, Size = default, Position = new Vector3(15, 0, 0) };
        system.Velocity = new VelocityModule { Enabled = true, Orbital = new ParticleAxes(0, MathF.PI, 0), OrbitalOffset = new Vector3(5, 0, 0) };
        system.Step(0);
        // Four steps of 45 degrees make half a turn, to x = 5 - 10. Steps along the tangent would
        // instead widen the radius to about 12.7 at the first one.
        for (var i = 0; i < 4; i++) system.Step(0.25f);
        Close(new Vector3(-5, 0, 0), PlaceOf(system));

        // The centre is reached after about 0.3 seconds, and 10 is no multiple of the 0.33 moved
        // per frame, so a particle that overshot would swing about the centre.
        system.Velocity.Radial = -33;
        system.Restart();
        Run(1);
        Close(new Vector3(5, 0, 0), PlaceOf(system));
    }

    [Fact]
    public void Shapes_keep_births_within_them_and_a_fast_emitter_leaves_no_gaps()
    {
        var ring = Burst(200);
        // Thickness 0.2 leaves the radii 8 to 10. The turn about X lays the circle into the XZ
        // plane, and the arc of 180 keeps the half with Z above zero.
        ring.Shape = new ShapeModule { Enabled = true, Kind = ShapeKind.Circle, Radius = 10, Thickness = 0.2f, Arc = 180, Rotation = new Vector3(90, 0, 0) };
        ring.Step(0);
        Assert.All(ring.Particles.ToArray(),
            p => Assert.True(p.Position is { Y: > -0.01f and < 0.01f, Z: > -0.01f } && p.Position.Length() is > 7.99f and < 10.01f));

        var spray = Burst(200);
        (spray.Main.Speed, spray.Shape) = (1, new ShapeModule { Enabled = true, Kind = ShapeKind.Cone, Angle = 35, Rotation = new Vector3(-90, 0, 0) });
        spray.Step(0);
        // The cone is turned to point up; a heading at its rim has Y = cos(35°) = 0.819.
        Assert.All(spray.Particles.ToArray(), p => Assert.InRange(p.Heading.Y, 0.81f, 1.001f));

        var comet = Burst(0);
        (comet.Main.Space, comet.Emission.Rate) = (ParticleSpace.World, 40);
        comet.Step(0);
        // Four births are due in the 0.1 seconds in which the emitter travels 100, so they must be
        // spread along the way at 25, 50, 75 and 100.
        comet.Object.Position = new Vector3(100, 0, 0);
        comet.Step(0.1f);
        for (var i = 0; i < 4; i++) Close(new Vector3(25 * (i + 1), 0, 0), PlaceOf(comet, i));
    }

    [Fact]
    public void A_clone_has_its_own_settings_and_an_inactive_system_starts_anew()
    {
        // The inactive parent keeps the prototype from emitting; the clone is made without that
        // parent and is live.
        var park = new SceneObject("park") { Active = false };
        var prototype = Burst(5, park);
        var copy = prototype.Object.Clone().Get<ParticleSystem>()!;
        copy.Emission.Burst = 2;
        Run(0.1f);
        Assert.Equal((0, 5, 2), (prototype.Count, prototype.Emission.Burst, copy.Count));
        // The clone's renderer module must belong to the clone, not to the prototype.
        Assert.Same(copy.Object, copy.Renderer.Object);

        copy.Object.Active = false;
        Assert.Equal(0, copy.Count);
        copy.Object.Active = true;
        copy.Object.Destroy(0.5f);
        Run(0.4f);
        Assert.Equal(2, copy.Count);
        Run(0.2f);
        Assert.False(copy.Exists);
    }

    [Fact]
    public void Curves_pass_their_keys_and_gradients_blend_colour_and_alpha_apart()
    {
        // Keys come unsorted and two share the time 0.5, where the first one given wins. Outside
        // the keys the end values hold. At 0.25 a cubic that leaves with slope 2 and is level at
        // the peak gives 0.5 + 0.5 * 2 / 8 = 0.625.
        var curve = Curve.Smooth([(1, 0), (0, 0), (0.5f, 1), (0.5f, 9)]);
        Assert.Equal([0, 0, 0.625f, 1, 0], ((float[])[-1, 0, 0.25f, 0.5f, 2]).Select(t => MathF.Round(curve.At(t), 4)));
        Assert.Equal(0.5f, Curve.Straight([(0, 0), (0.5f, 1), (1, 0)]).At(0.75f), 1e-5f);

        // At 0.125 the colour is still before its first key and stays black, while alpha is
        // halfway to 1. At 0.75 the colour is halfway and alpha lies between two ones; the last
        // key, also at 1, must not pull it down.
        var gradient = new Gradient([(0.5f, Color.Black), (1, Color.White)], [(0, 0), (0.25f, 1), (1, 1), (1, 0)]);
        Assert.Equal(new Vector4(0, 0, 0, 0.5f), gradient.At(0.125f));
        Assert.Equal(new Vector4(0.5f, 0.5f, 0.5f, 1), gradient.At(0.75f));
    }
}
