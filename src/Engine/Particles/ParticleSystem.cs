using System.Buffers;
using System.Numerics;
using Zq.Engine.Scenes;

namespace Zq.Engine.Particles;

/// <summary>
/// Gives birth to particles at its object and moves them, once a frame after everything else has its place. It brings
/// its <see cref="Renderer"/> with it and never ends its object.
/// <code>
/// var spray = o.Add&lt;ParticleSystem&gt;();
/// spray.Main.Speed = ParticleValue.Range(20, 45);
/// spray.Emission.Rate = 40;
/// spray.Renderer.Material = drops;
/// </code>
/// </summary>
public sealed class ParticleSystem : Component, ILiveItem
{
    /// <summary>Whatever the settings ask for.</summary>
    public const int MostParticles = 10_000;

    /// <summary>Of one system and of all in a scene together, as <see cref="ParticleRenderer.Load"/> counts: beyond it none is born.</summary>
    private const int MostLoad = 32_768, MostLoadOfScene = 200_000;

    /// <summary>An object that gets farther in one step was put there: nothing is born on the way.</summary>
    private const float Leap = 500;

    public MainModule Main = new();
    public EmissionModule Emission = new();
    public ShapeModule Shape = new();
    public VelocityModule Velocity = new();
    public ForceModule Force;
    public SpinModule Spin;

    /// <summary>All movement but the orbit dies away as e^(−drag · t).</summary>
    public float Drag;

    /// <summary>Multiplies the colour of birth.</summary>
    public Gradient? ColorOverLife;

    /// <summary>Multiplies the size of birth.</summary>
    public ParticleValue SizeOverLife = 1;

    /// <summary>From 0 to 1 over the life, for the shader's <c>custom</c>, whose fourth number is 1.</summary>
    public ParticleAxes Custom = ParticleAxes.All(1);

    private Particle[] _particles = [];
    private Dice _dice = new();
    private bool _fresh, _burstDue;
    private float _clock, _owed;    // seconds since the end of the delay; the particles that are due
    private Vector3 _lastPlace;

    /// <summary>Particles in the world are kept relative to a place near them, where a float's steps are fine.</summary>
    private Vector3 _anchor;

    int ILiveItem.LiveSlot { get; set; } = -1;

    public ParticleRenderer Renderer { get; private set; } = null!;
    public bool Emitting { get; private set; }
    public int Count { get; private set; }
    public ReadOnlySpan<Particle> Particles => new(_particles, 0, Count);

    /// <summary>Its load when it has as many particles as it may.</summary>
    public int FullLoad => Most * Renderer.Load;

    internal int Load => Count * Renderer.Load;

    internal ref Particle this[int index] => ref _particles[index];

    /// <summary>From the particles' positions to the world.</summary>
    public Matrix4x4 ToWorld => Main.Space == ParticleSpace.Local ? Object.LocalToWorld : Matrix4x4.CreateTranslation(_anchor);

    /// <summary>Round the positions of the last step, in the particles' space.</summary>
    internal Bounds Reach { get; private set; }

    /// <summary>The longest diagonal that a particle had at its birth.</summary>
    internal float Largest { get; private set; }

    /// <summary>Begins with the delay, unless it is emitting already.</summary>
    public void Play()
    {
        if (!Emitting) (Emitting, _fresh) = (true, true);
    }

    /// <summary>No more are born; those that are out live on.</summary>
    public void Stop() => Emitting = false;

    public void Clear() => (Count, Largest) = (0, 0);

    public void StopAndClear()
    {
        Stop();
        Clear();
    }

    public void Restart()
    {
        StopAndClear();
        Play();
    }

    /// <summary>Does something to every system on an object and below it, inactive ones too.</summary>
    public static void ForAll(SceneObject root, Action<ParticleSystem> action)
    {
        if (root.Get<ParticleSystem>() is { } system) action(system);
        for (var i = 0; i < root.Children.Count; i++) ForAll(root.Children[i], action);
    }

    /// <summary>The scene calls it once a frame.</summary>
    public void Step(float seconds)
    {
        if (!Emitting && Count == 0) return;
        var world = Object.LocalToWorld;
        KeepAnchorNear(world.Translation);
        var motion = new ParticleMotion(this, world, _anchor);
        Count = motion.Advance(_particles.AsSpan(0, Count), seconds);
        if (Emitting) Emit(ref motion, world.Translation, seconds);
        Reach = motion.Reach;
    }

    private void KeepAnchorNear(Vector3 place)
    {
        if (Main.Space == ParticleSpace.Local || Count > 0 && Vector3.DistanceSquared(place, _anchor) < Leap * Leap) return;
        foreach (ref var particle in _particles.AsSpan(0, Count)) particle.Position += _anchor - place;
        _anchor = place;
    }

    /// <summary>Births are spread over the step and over the way that the object took, so that a fast one leaves no gaps.</summary>
    private void Emit(ref ParticleMotion motion, Vector3 place, float seconds)
    {
        if (_fresh) (_fresh, _burstDue, _clock, _owed, _lastPlace) = (false, true, -MathF.Max(0, Main.Delay.At(_dice.Next())), 0, place);
        var back = Main.Space == ParticleSpace.World && Vector3.DistanceSquared(place, _lastPlace) < Leap * Leap ? _lastPlace - place : default;
        _lastPlace = place;
        var from = MathF.Max(_clock, 0);
        var now = _clock += seconds;
        if (now < 0) return;

        var until = Main.Loop ? now : MathF.Min(now, Main.Duration);
        if (!Main.Loop && !(now < Main.Duration)) Emitting = false;
        if (Main.Loop) _clock = 0;      // nothing depends on it any more, and it would grow coarse
        var burst = _burstDue ? Emission.Burst : 0;
        _burstDue = false;
        if (!Emission.Enabled) return;

        for (var left = Math.Min(burst, Room); left > 0; left--) Bear(ref motion, default, 0);
        if (!(Emission.Rate > 0 && until > from)) return;
        _owed = MathF.Min(_owed + Emission.Rate * (until - from), MostParticles);
        var due = (int)(_owed + 1e-3f);
        _owed -= due;
        // A birth is often due a moment before the death that makes room for it: without this, a whole life would be missing.
        if (due > Room) (due, _owed) = (Room, _owed + 1);
        for (var i = 0; i < due; i++)
        {
            var age = now - float.Lerp(from, until, (i + 1f) / due);
            Bear(ref motion, back * (age / seconds), age);
        }
    }

    private int Most => Math.Clamp(Main.MaxParticles, 0, Math.Min(MostParticles, MostLoad / Renderer.Load));

    private int Room => Math.Max(0, Math.Min(Most - Count, (MostLoadOfScene - Scene.ParticleLoad) / Renderer.Load));

    private void Bear(ref ParticleMotion motion, Vector3 shift, float age)
    {
        var lifetime = Main.Lifetime.At(_dice.Next());
        if (!(lifetime > 0)) return;
        if (Count == _particles.Length) Grow();
        Scene.ParticleLoad += Renderer.Load;

        ref var particle = ref _particles[Count];
        var (place, way) = Shape.Draw(ref _dice);
        particle = default;
        particle.Pace = 1 / lifetime;
        particle.Position = motion.PlaceOf(place) + shift;
        particle.Velocity = motion.WayOf(way) * Main.Speed.At(_dice.Next());
        particle.Size = Main.SizePerAxis ? Main.Size.At(new Vector3(_dice.Next())) : new Vector3(Main.Size.X.At(_dice.Next()));
        particle.Color = Vector4.Lerp(VectorOf(Main.ColorMin), VectorOf(Main.ColorMax), _dice.Next());
        particle.Rotation = Angles(Main.Rotation, Main.RotationPerAxis);
        if (Spin.Enabled) particle.Spin = Angles(Spin.Speed, Spin.PerAxis);
        if (Velocity.Enabled)
        {
            particle.Linear = Velocity.Linear.At(_dice.Three());
            particle.Radial = Velocity.Radial.At(_dice.Next());
            particle.Orbit = Velocity.Orbital.At(_dice.Three());
        }
        Largest = MathF.Max(Largest, particle.Size.Length());
        Count += motion.Advance(new Span<Particle>(ref particle), age);
    }

    private Vector3 Angles(in ParticleAxes angles, bool perAxis) => perAxis ? angles.At(_dice.Three()) : new Vector3(0, 0, angles.Z.At(_dice.Next()));

    private static Vector4 VectorOf(Color color) => new(color.R, color.G, color.B, color.A);

    private void Grow()
    {
        var larger = ArrayPool<Particle>.Shared.Rent(Math.Max(16, Count * 2));
        Particles.CopyTo(larger);
        ReturnMemory();
        _particles = larger;
    }

    private void ReturnMemory()
    {
        ArrayPool<Particle>.Shared.Return(_particles);
        _particles = [];
    }

    protected internal override void OnCreated()
    {
        Renderer = Object.Add<ParticleRenderer>();
        Renderer.Source = this;
    }

    protected internal override void OnEnabled()
    {
        Scene.Particles.Add(this);
        if (Main.PlayOnAwake) Play();
    }

    protected internal override void OnDisabled()
    {
        Scene.Particles.Remove(this);
        StopAndClear();
        ReturnMemory();
    }

    protected internal override void OnCloned(CloneMap map)
    {
        ((ILiveItem)this).LiveSlot = -1;
        (_particles, _dice, Renderer) = ([], new Dice(), map.Of(Renderer));
        StopAndClear();
    }
}
