using System.Numerics;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Collision;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Render;

namespace Zq.World.Map;

/// <summary>
/// Switches the scenery of one block by its distance from the eye, and gives what is solid and near a surface for
/// rays. The fading itself is the shaders' work; they only get new distances when the display tier changes.
/// </summary>
public sealed class StaticLod : Component, IUpdate
{
    public const int GroundLayer = 30;

    private const float ColliderNear = 700, ColliderFar = 1100, Period = 0.15f;
    private const int CollidersEach = 4;

    // Drawn a little beyond the end of the fade, so that the switch is never seen.
    private const float SwitchMargin = 120;

    private static readonly int FadeId = PropertySet.Id("_Fade"), CenterId = PropertySet.Id("_FadeCenter");
    private static readonly int StreamStartId = PropertySet.Id("_StreamStart"), StartupStartId = Fading.AddArrival("_ZqStartupStart");

    private static readonly Dictionary<SceneObject, Proto> Protos = [];

    /// <summary>The measures of a prototype, shared by all its instances.</summary>
    public sealed class Proto
    {
        public Vector3 Center;

        /// <summary>Horizontal radius of the box round the model.</summary>
        public float R;

        public readonly List<Material> Mats = [];
        internal MeshRenderer[] Parts = [];

        /// <summary>What can be stood on and run into: everything but foliage.</summary>
        internal Shape[] Solids = [];

        /// <summary>Distance beyond which instances are off, for the tier of <see cref="ApplyTier"/>.</summary>
        internal float ShownTo;
    }

    private struct Inst
    {
        public Proto P;
        public Vector3 C;       // the model's middle in the world
        public float RW;        // its radius there
        public int First, Count;
        public bool Hidden;
        public Matrix4x4 World;
        public Solid[]? Col;    // empty when nothing of it is solid
    }

    private readonly List<SceneryId> _ids = [];
    private readonly HashSet<Proto> _mine = [];
    private Inst[] _inst = [];
    private int _count;
    private double _next;

    public Camera? Cam;
    public int On3D { get; private set; }
    public int Hidden { get; private set; }
    public long SetupMs { get; private set; }
    public long MaxSliceMs { get; private set; }

    /// <summary>Colliders made since the start; tells the hitch log whether they were to blame.</summary>
    public static int ColliderCount { get; private set; }

    // ---- distances ----

    /// <summary>Where a model of radius r has faded away, and how wide its fade is.</summary>
    internal static (float End, float Band) Distances(float r, TierSet t)
    {
        if (r >= t.SmallR) return (t.FogEnd * 1.05f, t.FogEnd * 0.06f);
        var end = t.Static3DEnd(r);
        return (end, end * t.Band * 1.75f);
    }

    public static float Static3DEnd(Proto proto, TierSet t) => Distances(proto.R, t).End;

    public static bool IsFoliage(string? name) => Foliage.Is(name);

    // ---- prototypes ----

    public static Proto GetProto(SceneObject prototype) =>
        Protos.TryGetValue(prototype, out var proto) ? proto : Protos[prototype] = Measure(prototype);

    public static void Forget(SceneObject prototype) => Protos.Remove(prototype);

    internal static Proto Measure(SceneObject prototype)
    {
        var proto = new Proto { Parts = [.. prototype.GetInChildren<MeshRenderer>().Where(r => r.Mesh != null)] };
        Bounds? box = null;
        foreach (var part in proto.Parts)
        {
            box = box?.Join(part.Mesh!.Bounds) ?? part.Mesh!.Bounds;
            foreach (var material in part.Materials)
                if (material != null && !proto.Mats.Contains(material)) proto.Mats.Add(material);
        }
        if (box is not { } b) return proto;
        proto.Center = b.Center;
        proto.R = MathF.Sqrt(b.Extents.X * b.Extents.X + b.Extents.Z * b.Extents.Z);
        proto.Solids = [.. proto.Parts.Where(p => !IsFoliage(p.Mesh!.Name) && !IsFoliage(p.Object.Name)).Select(p => Shape.Of(p.Mesh!))];
        return proto;
    }

    // ---- the block's instances ----

    public static StaticLod Attach(MapPlacer placer, Camera? camera)
    {
        StaticLod? made = null;
        Steps.RunToEnd(AttachSteps(placer, camera, float.MaxValue, lod => made = lod));
        return made!;
    }

    /// <summary>Takes the instances over in steps of the given milliseconds; the first ones are switched meanwhile.</summary>
    public static IEnumerator<object?> AttachSteps(MapPlacer placer, Camera? camera, float budget, Action<StaticLod>? done)
    {
        var lod = placer.Root!.Add<StaticLod>();
        lod.Cam = placer.Waits ? null : camera;
        lod._inst = new Inst[placer.Instances.Count];
        lod._ids.AddRange(placer.Ids);
        var slice = new Slice();
        var total = new Slice();
        slice.Begin();
        total.Begin();
        foreach (var instance in placer.Instances)
        {
            lod.Take(instance, placer.Waits);
            if (lod._count % 64 != 0 || slice.Ms < budget) continue;
            slice.End();
            yield return null;
            slice.Begin();
        }
        slice.End();
        (lod.SetupMs, lod.MaxSliceMs) = ((long)total.Ms, (long)slice.Longest);
        lod.ApplyTier();
        DisplayTiers.Changed += lod.ApplyTier;
        done?.Invoke(lod);
    }

    private void Take(in MapPlacer.Instance instance, bool hidden)
    {
        var proto = GetProto(instance.Prototype);
        if (_mine.Add(proto)) ApplyTier(proto, DisplayTiers.Current);
        var m = instance.World;
        var widest = MathF.Max(new Vector3(m.M11, m.M12, m.M13).Length(), new Vector3(m.M31, m.M32, m.M33).Length());
        _inst[_count++] = new Inst
        {
            P = proto, C = Vector3.Transform(proto.Center, m), RW = proto.R * widest,
            First = instance.First, Count = instance.Count, World = m, Hidden = hidden,
        };
    }

    /// <summary>New distances for the shaders and the switches.</summary>
    public void ApplyTier()
    {
        foreach (var proto in _mine) ApplyTier(proto, DisplayTiers.Current);
        _next = 0;
    }

    private static void ApplyTier(Proto proto, TierSet tier)
    {
        var (end, band) = Distances(proto.R, tier);
        proto.ShownTo = end + band * 0.5f + SwitchMargin;
        foreach (var material in proto.Mats)
        {
            material.SetVector(CenterId, new Vector4(proto.Center, proto.R + 1));
            material.SetVector(FadeId, DisplayTiers.FadeOut(end, band));
        }
    }

    public void Update()
    {
        if (Cam is { Exists: true } && Time.Now >= _next) Switch(CollidersEach);
    }

    /// <summary>Shows at once, and makes solid, what has waited for the end of the block that stood there.</summary>
    public void TakeOver(Camera? camera)
    {
        Cam = camera;
        Switch(int.MaxValue);
    }

    private void Switch(int budget)
    {
        _next = Time.Now + Period;
        var eye = DisplayTiers.EyeOr(Cam);
        var scenery = Scene.Scenery;
        On3D = Hidden = 0;
        foreach (ref var inst in _inst.AsSpan(0, _count))
        {
            var distance = MathF.Max(0, Vector3.Distance(eye, inst.C) - inst.RW);
            var hidden = distance >= inst.P.ShownTo;
            if (hidden != inst.Hidden)
            {
                inst.Hidden = hidden;
                for (var i = 0; i < inst.Count; i++) scenery.SetVisible(_ids[inst.First + i], !hidden);
            }
            if (hidden) Hidden++;
            else On3D++;

            if (distance < ColliderNear && inst.Col == null && budget > 0)
            {
                budget--;
                inst.Col = Solidify(inst);
            }
            else if (distance > ColliderFar && inst.Col != null)
            {
                Soften(ref inst);
            }
        }
    }

    private Solid[] Solidify(in Inst inst)
    {
        var shapes = inst.P.Solids;
        if (shapes.Length == 0) return [];
        var solids = new Solid[shapes.Length];
        for (var i = 0; i < shapes.Length; i++) solids[i] = Scene.Colliders.Add(shapes[i], inst.World, GroundLayer);
        ColliderCount += solids.Length;
        return solids;
    }

    private void Soften(ref Inst inst)
    {
        foreach (var solid in inst.Col!) Scene.Colliders.Remove(solid);
        inst.Col = null;
    }

    protected override void OnDestroyed()
    {
        DisplayTiers.Changed -= ApplyTier;
        foreach (ref var inst in _inst.AsSpan(0, _count))
            if (inst.Col != null) Soften(ref inst);
        foreach (var id in _ids) Scene.Scenery.SetVisible(id, false);   // they are removed over several frames
        _count = 0;
    }

    // ---- scenery that is made of scene objects: doors, ships, the lobby ----

    /// <summary>Lets everything under the root fade in from now on.</summary>
    public static void StartStreaming(SceneObject? root, float? transitionStart = null)
    {
        if (root == null) return;
        var block = new PropertyBlock();
        block.SetFloat(StreamStartId, (float)Time.Now);
        if (transitionStart is { } start) block.SetFloat(StartupStartId, start);
        foreach (var renderer in root.GetInChildren<Renderer>()) renderer.Overrides = block;
    }
}
