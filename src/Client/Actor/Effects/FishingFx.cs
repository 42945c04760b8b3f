/*
 * Keeps one bobber with line and splash for each entry in the session's Floats. Update first
 * destroys bobbers whose angler has left that table, then makes missing ones, moves them, switches
 * their splash and stretches their line. _bobs holds them by the same id that finds the angler's
 * view. The ball mesh and the materials are static and shared by the bobbers; the materials are
 * made on first need.
 */
using System.Numerics;
using Zq.Actor.Presence;
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Particles;
using Zq.Engine.Scenes;
using Zq.State;
using Zq.World.Coords;
using Zq.World.Render;

namespace Zq.Actor.Effects;

/// <summary>For everybody who fishes: the bobber, the line from his rod, and the splash while a fish is on the hook.</summary>
public sealed class FishingFx : Component, IUpdate
{
    /// <summary>
    /// Also the name by which Update finds the drops among a bobber's children, so AddSplash must
    /// keep using it.
    /// </summary>
    private const string Splash = "水花", SpriteShader = "Engine/Sprite";

    /// <summary>The rod's tip, from the angler's feet.</summary>
    private const float RodAhead = 45, RodUp = 75;

    private static readonly Mesh Ball = RoundMeshes.Sphere("浮标");
    private static Material? _red, _white, _line, _splash;

    private readonly Dictionary<int, SceneObject> _bobs = [];
    private GameSession? _s;
    private ActorDirector? _dir;

    /// <summary>
    /// Only the splash material has a picture made here. Both are dropped together, so the next
    /// bobber builds them anew.
    /// </summary>
    static FishingFx() => DataCaches.Register(all: () =>
    {
        _splash?.MainTexture?.Dispose();
        _splash = null;
    });

    public static bool On { get; set; } = true;

    /// <summary>The bobber's diameter.</summary>
    public static float BobSize { get; set; } = 8;

    public void Init(GameSession session, ActorDirector? director) => (_s, _dir) = (session, director);

    public void Update()
    {
        if (_s?.RideFish is not { } state) return;
        // Removing from a Dictionary while walking it is allowed, adding is not; new bobbers are
        // therefore made in the second loop, which walks Floats.
        foreach (var (id, bob) in _bobs)
        {
            // When On is false no bobber passes this test, so switching off clears them all before
            // the return below.
            if (On && state.Floats.ContainsKey(id)) continue;
            bob.Destroy();
            _bobs.Remove(id);
        }
        if (!On) return;
        foreach (var (id, (x, y, z)) in state.Floats)
        {
            // A bobber destroyed from elsewhere is still listed, so its existence is checked too
            // and it is replaced.
            if (!_bobs.TryGetValue(id, out var bob) || !bob.Exists) bob = _bobs[id] = Make();
            var hooked = state.Hooked.Contains(id);
            // The id shifts the clock by up to six seconds, so that neighbouring bobbers don't
            // move in step.
            bob.Position = WorldCoords.ToScene(x, y, z) + Bobbing(Time.Now + id % 7, hooked);
            bob.ChildStartingWith(Splash)?.Get<ParticleSystem>()?.Emission.Enabled = hooked;
            // Comes after the move, because the line's end is read from the bobber's position.
            Stretch(bob.Get<LineRenderer>()!, _dir?.ViewOf(id));
        }
    }

    protected override void OnDestroyed()
    {
        foreach (var bob in _bobs.Values) bob.Destroy();
        _bobs.Clear();
    }

    /// <summary>
    /// On the hook, sines of unlike speeds make an uneven jerking, up to 5 units in height.
    /// Otherwise it rises and sinks by 0.8 about every 2.9 seconds.
    /// </summary>
    private static Vector3 Bobbing(double t, bool hooked) => hooked
        ? new Vector3((float)(2.5 * Math.Sin(9 * t)), (float)(3 * Math.Sin(14 * t) + 2 * Math.Sin(5.3 * t)), (float)(2.5 * Math.Cos(7 * t)))
        : new Vector3(0, (float)(0.8 * Math.Sin(2.2 * t)), 0);

    private static void Stretch(LineRenderer line, ActorView? angler)
    {
        line.Enabled = angler is { Exists: true };
        if (!line.Enabled) return;
        var ahead = angler!.Object.Forward with { Y = 0 };
        // An angler facing straight up or down leaves almost no level direction, and normalizing a
        // zero vector would give NaN; the Z axis stands in.
        ahead = ahead.LengthSquared() > 0.0001f ? Vector3.Normalize(ahead) : Vector3.UnitZ;
        line.From = angler.ViewPos + ahead * RodAhead + Vector3.UnitY * RodUp;
        line.To = line.Object.Position + Vector3.UnitY * (BobSize / 2);
    }

    private SceneObject Make()
    {
        var bob = new SceneObject("钓鱼浮标", Object);
        AddBall(bob, Mat(ref _red, new Color(0.85f, 0.12f, 0.1f)), 0, Vector3.One);
        // At a BobSize of 8 its centre lies 3.6 up and it is 4.4 high, so its top at 5.8 shows
        // above the red ball's 4.
        AddBall(bob, Mat(ref _white, new Color(0.95f, 0.95f, 0.92f)), 0.45f, new Vector3(0.7f, 0.55f, 0.7f));
        var line = bob.Add<LineRenderer>();
        line.Width = 0.35f;
        line.Material = _line ??= new Material(SpriteShader, "钓线") { Color = new Color(0.9f, 0.9f, 0.85f, 0.7f) };
        AddSplash(bob);
        return bob;
    }

    /// <summary>Height and size in diameters of the bobber.</summary>
    private static void AddBall(SceneObject bob, Material material, float height, Vector3 size)
    {
        var ball = new SceneObject("球", bob) { LocalPosition = Vector3.UnitY * (height * BobSize), LocalScale = size * BobSize }.Add<MeshRenderer>();
        (ball.Mesh, ball.Material) = (Ball, material);
    }

    private static void AddSplash(SceneObject bob)
    {
        var drops = new SceneObject(Splash, bob).Add<ParticleSystem>();
        var color = new Color(0.9f, 0.95f, 1, 0.8f);
        // At 40 drops a second, each living 0.6 seconds, about 24 exist at once, well below the
        // limit of 60. In world space they stay where they sprang up while the bobber jerks on.
        drops.Main = new MainModule
        {
            Lifetime = 0.6f,
            Speed = ParticleValue.Range(20, 45),
            Size = ParticleAxes.All(ParticleValue.Range(2, 5)),
            ColorMin = color,
            ColorMax = color,
            Gravity = 6,
            Space = ParticleSpace.World,
            MaxParticles = 60,
        };
        // Starts silent although Play is called below; Update opens it while a fish is hooked.
        drops.Emission = new EmissionModule { Enabled = false, Rate = 40 };
        drops.Shape = new ShapeModule { Enabled = true, Kind = ShapeKind.Cone, Angle = 35, Radius = BobSize / 2, Rotation = new Vector3(-90, 0, 0) };
        drops.Renderer.Material = _splash ??= new Material(SpriteShader, Splash) { MainTexture = Drop() };
        drops.Play();
    }

    /// <summary>
    /// The colour counts only when the slot is still empty; later calls return the material as it
    /// is.
    /// </summary>
    private static Material Mat(ref Material? slot, Color color) => slot ??= new Material(ModelMaterials.ShaderName, "浮标") { Color = color };

    /// <summary>White and round: without a texture the drops would be squares.</summary>
    private static Texture Drop()
    {
        const int size = 16;
        var pixels = new byte[size * size * 4];
        Array.Fill(pixels, byte.MaxValue);
        for (var i = 0; i < size * size; i++)
        {
            var fromMiddle = (new Vector2(i % size + 0.5f, i / size + 0.5f) * 2 / size - Vector2.One).Length();
            // Opaque up to 0.375 of the radius, then fading to nothing at the rim: halfway out the
            // alpha is 204, in the corners 0.
            pixels[4 * i + 3] = (byte)(255 * Math.Clamp((1 - fromMiddle) * 1.6f, 0, 1));
        }
        return new Texture(size, size, pixels, name: Splash);
    }
}
