/*
 * Turns a copy of a weapon's effect into a light that stays on the blade. Build spawns the copy,
 * hangs it on the blade and goes through its emitters: glow layers are destroyed, Adapt makes the
 * others follow the blade, and MakeFlame reshapes the one that the caller's definition names. An
 * emitter's tag holds the index by which FxLibrary gives its definition. The static settings here
 * are read while a light is built, so a change doesn't reach lights that already hang.
 */
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.Particles;
using Zq.Engine.Scenes;
using Def = System.Collections.Generic.Dictionary<string, object?>;

namespace Zq.Actor.Effects;

// From a copy of the weapon's effect to a light on its blade, which lies along z.
public sealed partial class WeaponFlow
{
    /// <summary>
    /// Made at first use and then shared by all lights.
    /// </summary>
    private static Mesh? _plate, _flame;

    /// <summary>The flame is born in a box that is fitted to the blade.</summary>
    public static bool FitBlade { get; set; } = true;

    /// <summary>The box, in widths and thicknesses of the blade.</summary>
    public static float Wrap { get; set; } = 1;

    /// <summary>The box's ends, in parts of the way from the hand to the tip.</summary>
    public static float BladeFrom { get; set; } = -0.1f;
    /// <summary>
    /// With the tip at z = 100, −0.1 and 0.1 give a box from −10 to 10, round the hand.
    /// </summary>
    public static float BladeTo { get; set; } = 0.1f;

    public static (float Least, float Most) FlowSpeed { get; set; } = (4, 5.5f);

    /// <summary>A square round the origin.</summary>
    public static Mesh Plate => _plate ??= Squares("光片", new(-0.5f, -0.5f, 0), new(0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0));

    /// <summary>Two crossed squares that stand on the origin.</summary>
    public static Mesh Flame => _flame ??= Squares("流光火焰片",
        new(-0.5f, 0, 0), new(0.5f, 0, 0), new(-0.5f, 1, 0), new(0.5f, 1, 0),
        new(0, 0, -0.5f), new(0, 0, 0.5f), new(0, 1, -0.5f), new(0, 1, 0.5f));

    /// <summary>False when the effect can't be built.</summary>
    public static bool Build(SceneObject blade, int item, Def flow)
    {
        var (name, effect) = (NameOf(item), FxLibrary.WeaponFx(item));
        // The long hold keeps the copy from ending by itself while the weapon is worn.
        if (FxLibrary.Spawn(effect, blade.Position, blade.Rotation, hold: 1e6f, own: true) is not { } light)
        {
            Log(name + "：" + effect + " 建不出来");
            return false;
        }
        light.Name = name;
        light.SetParent(blade);
        (light.LocalPosition, light.LocalScale) = (Vector3.Zero, Vector3.One);
        // An effect laid out along y is turned by 90 degrees, so that it runs along the blade's z.
        light.LocalRotation = BladeIsY(effect) ? Rotations.Turn(90, 0) : Quaternion.Identity;

        // Dictionaries are compared by reference, so flow must be the very one that DefsOf lists,
        // not an equal copy. The −1 for no flame matches no emitter, as DefAt lets only valid
        // indices through.
        var flame = IsFlame(flow) ? DefsOf(effect).IndexOf(flow) : -1;
        var kept = 0;
        foreach (var tag in light.GetInChildren<FxEmitterTag>())
        {
            // An emitter without definition or particle system stays as it was spawned and isn't
            // counted.
            if (FxLibrary.DefAt(effect, tag.Index) is not { } def || tag.Object.Get<ParticleSystem>() is not { } system) continue;
            if (IsGlowLayer(effect, def))
            {
                tag.Object.Destroy();
                continue;
            }
            Adapt(system, def);
            if (tag.Index == flame) MakeFlame(blade, system);
            // Adapt has stopped the system, so it starts only now, with all changes made.
            system.Play();
            kept++;
        }
        Log($"挂上 {name}：{effect}，留 {kept} 个发射器（火＝第 {flame} 个）");
        if (EnchantGlow.IsHeroFx(effect!)) Log($"{effect} 发射器：{string.Concat(light.GetInChildren<ParticleRenderer>().Select(Describe))}");
        return true;
    }

    /// <summary>Whether the effect is laid out along y rather than z.</summary>
    public static bool BladeIsY(string? effect)
    {
        // Adds up, for each axis, the size of the birth box, the distance of the offset and the
        // mean velocity. Opposite velocities cancel: −2 and 6 count as 2.
        var spread = Vector3.Zero;
        foreach (var def in DefsOf(effect))
            spread += Vector3.Abs(V(def, "locBox", 1) - V(def, "locBox", 0)) + Vector3.Abs(V(MiniJson.A(def, "offset")))
                + Vector3.Abs(V(def, "vel", 0) + V(def, "vel", 1)) / 2;
        // A box of 1 by 0 by 10 gives false, so the effect lies along z. A tie counts as y, and so
        // does an effect with no numbers at all.
        return spread.Z <= spread.Y;
    }

    public static bool HasMesh(string? effect, string mesh) => DefsOf(effect).Exists(def => MiniJson.S(def, "mesh") == mesh);

    /// <summary>The system's y is the blade's z.</summary>
    public static void FitToBlade(SceneObject blade, ParticleSystem system)
    {
        if (blade.Get<MeshRenderer>()?.Mesh is not { Bounds: var box }) return;
        // The hand is at z = 0, so parts of the way are simply parts of this. In the box below,
        // the blade's z becomes the system's y and its y the system's −z; no side gets thinner
        // than 0.1.
        var top = box.Max.Z;
        system.Shape = new ShapeModule
        {
            Enabled = true,
            Kind = ShapeKind.Box,
            Position = new Vector3(box.Center.X, top * (BladeFrom + BladeTo) / 2, -box.Center.Y),
            Size = Vector3.Max(new Vector3(0.1f), new Vector3(box.Size.X * Wrap, top * (BladeTo - BladeFrom), box.Size.Y * Wrap)),
        };
        (system.Velocity.Enabled, system.Velocity.Radial) = (true, 0);
        // Replaces the emitter's own velocity by one along the blade. Radial speed and force are
        // off, since they would drive the flame away from it.
        system.Velocity.Linear = new ParticleAxes(0, ParticleValue.Range(FlowSpeed.Least, FlowSpeed.Most), 0);
        system.Force.Enabled = false;
    }

    /// <summary>
    /// The ends change places to keep the lesser first: 2 to 5 becomes −5 to −2. A curve comes back
    /// as it is.
    /// </summary>
    public static ParticleValue Neg(ParticleValue value) => value.Mode == ValueMode.Curve ? value : value with { Min = -value.Max, Max = -value.Min };

    /// <summary>Such meshes repeat the weapon's own, for a shine that the shell gives here.</summary>
    private static bool IsGlowLayer(string? effect, Def def) => MiniJson.S(def, "mesh") is { } mesh
        && (mesh.EndsWith("_brt", StringComparison.Ordinal) || mesh.EndsWith("_glow", StringComparison.Ordinal)
            || HasMesh(effect, mesh + "_brt") || HasMesh(effect, mesh + "_glow")
            || mesh.Contains("white_protect", StringComparison.OrdinalIgnoreCase) || MiniJson.S(def, "tex") == "w_env_shine");

    private static void Adapt(ParticleSystem system, Def def)
    {
        // Particles born before the change of space would turn up in wrong places, so they are
        // cleared first.
        system.StopAndClear();
        system.Main.Space = ParticleSpace.Local;
        var renderer = system.Renderer;
        if (renderer.Mode == ParticleMode.Mesh)
        {
            if (system.Main.RotationPerAxis) system.Main.Rotation.X = Neg(system.Main.Rotation.X);
            if (system.Spin is { Enabled: true, PerAxis: true }) system.Spin.Speed.X = Neg(system.Spin.Speed.X);
        }
        // By reference, so that the swap changes the system itself and not a copy.
        ref var orbit = ref system.Velocity.Orbital;
        if (def.ContainsKey("rev")) (orbit.Y, orbit.Z) = (orbit.Z, orbit.Y);
        // As a mesh the square can turn with the blade. This stands after the mesh branch, so the
        // reversal there doesn't touch these.
        if (renderer.Mode == ParticleMode.Horizontal) (renderer.Mode, renderer.Mesh) = (ParticleMode.Mesh, Plate);
        if (MiniJson.A(def, "pan") is { Count: >= 2 } pan) system.Object.Add<FlowPan>().Speed = V(pan).AsVector2();
    }

    private static void MakeFlame(SceneObject blade, ParticleSystem system)
    {
        if (FitBlade) FitToBlade(blade, system);
        var renderer = system.Renderer;
        if (renderer.Mode == ParticleMode.Stretched)
        {
            ref var main = ref system.Main;
            // Only the height is stretched, and never shrunk: a length of 2.5 on sizes 0.4 to 0.6
            // gives heights of 1 to 1.5 at unchanged width. Rotation and spin are then dropped, so
            // that the flames stand along the system's y.
            var form = new Vector3(1, MathF.Max(1, renderer.LengthScale), 1);
            (main.SizePerAxis, main.Size) = (true, ParticleAxes.Range(form * main.Size.X.Min, form * main.Size.X.Max));
            (main.RotationPerAxis, main.Rotation) = (true, default);
            system.Spin.Enabled = false;
            (renderer.Mode, renderer.Mesh) = (ParticleMode.Mesh, Flame);
        }
        if (renderer.Material is { } material && material.GetFloat("_AlphaMode") > 0.5f) renderer.Material = Adding(material);
    }

    private static Material Adding(Material covering)
    {
        // A copy, so that others who show the covering material keep it unchanged.
        var material = covering.Copy();
        material.Name += "（叠亮）";
        material.SetFloat("_SrcBlend", 1);
        material.SetFloat("_DstBlend", 1);
        material.SetFloat("_AlphaMode", 0);
        return material;
    }

    private static string Describe(ParticleRenderer renderer) =>
        $" [{renderer.Object.Name} {renderer.Mode} 网格{renderer.Mesh?.Name ?? "无"} 材质{renderer.Material?.MainTexture?.Name ?? "无"}]";

    /// <summary>
    /// A missing list or number counts as 0.
    /// </summary>
    private static Vector3 V(List<object?>? list) => new(FxLibrary.F(list, 0, 0), FxLibrary.F(list, 1, 0), FxLibrary.F(list, 2, 0));

    /// <summary>
    /// A missing key, an index past the end or an entry that isn't a list gives the zero vector, so
    /// BladeIsY can add up incomplete definitions.
    /// </summary>
    private static Vector3 V(Def def, string key, int index) => V(MiniJson.A(def, key)?.ElementAtOrDefault(index) as List<object?>);

    /// <summary>Four corners for each: lower left, lower right, upper left, upper right.</summary>
    private static Mesh Squares(string name, params Vector3[] corners) => new(name, corners, null,
        [.. corners.Select((_, i) => new Vector2(i & 1, i >> 1 & 1))],
        [.. Enumerable.Range(0, corners.Length / 4).SelectMany(square => new[] { 0, 2, 1, 1, 2, 3 }.Select(corner => 4 * square + corner))]);
}
