using System.Numerics;
using System.Runtime.InteropServices;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.Actor.Effects;

/// <summary>A weapon's shell. It has no renderer: only <see cref="AuraBloom"/> draws it.</summary>
public sealed class AuraSource : Component
{
    public Mesh? Mesh { get; set; }
    public Material? Mat { get; set; }

    /// <summary>The shell shines where this is seen: not for a hidden observer, nor for a camera that leaves its layer out.</summary>
    public Renderer? Weapon { get; set; }

    internal bool ShinesFor(Camera camera) =>
        Mesh is { Exists: true } && Mat != null && Scene == camera.Scene
        && (Weapon == null || Weapon.Enabled && (camera.Layers >> Weapon.Object.Layer & 1) != 0);

    protected override void OnEnabled() => AuraBloom.Sources.Add(this);
    protected override void OnDisabled() => AuraBloom.Sources.Remove(this);
}

/// <summary>
/// Beside a camera: draws the shells into a small picture, blurs that and lays it over what the camera has drawn, so
/// they shine through walls. It works only on the pixels round the shells in view.
/// </summary>
public sealed class AuraBloom : Component, ICameraEffect
{
    private const int Sideways = 0, Upwards = 1, Over = 2;
    private const float LogSeconds = 5;

    private static readonly int PassId = PropertySet.Id("_Pass"), GlowId = PropertySet.Id("_Glow"), BlendId = PropertySet.Id("_DstBlend");
    private static readonly int SpreadId = PropertySet.Id("_Spread"), IntensityId = PropertySet.Id("_Intensity");

    private readonly List<MeshDraw> _shells = [];
    private readonly TileCover _cover = new();
    private Material? _mat;
    private double _nextLog;

    /// <summary>The shells whose objects are active.</summary>
    public static List<AuraSource> Sources { get; } = [];

    /// <summary>The glow's picture is so many times narrower and lower than the camera's.</summary>
    public static int BloomScale { get; set; } = 4;

    public static int Passes { get; set; } = 8;

    /// <summary>A pass mixes two places that lie 0.3 times so many pixels of the glow's picture to either side.</summary>
    public static float Spread { get; set; } = 1.6f;

    public static float Gain { get; set; } = 7;

    /// <summary>Pixels of the glow's picture by which a shell's light gets beyond its mesh: three standard deviations of the blur.</summary>
    private static int Reach => (int)MathF.Ceiling(3 * MathF.Sqrt(Passes * MathF.Max(0.3f * Spread, 0.1f * Spread * Spread)));

    protected override void OnCreated() => _mat = Shader.Find("Zq/AuraBloom") is { } shader ? new Material(shader, "强化光放射") : null;

    public void Apply(SceneRenderer renderer, Camera camera)
    {
        if (_mat == null)
        {
            if (LogIsDue()) EnchantGlow.LogPublic("放射：缺着色器 Zq/AuraBloom");
            return;
        }
        if (Sources.Count == 0) return;
        var (width, height) = (Math.Max(1, (int)camera.TargetSize.X / BloomScale), Math.Max(1, (int)camera.TargetSize.Y / BloomScale));
        _cover.Begin(width, height);
        FindShells(renderer, camera);
        if (_shells.Count == 0) return;

        var (glow, spare) = (renderer.Temporary.Take(width, height, depth: true), renderer.Temporary.Take(width, height, depth: false));
        try
        {
            Radiate(renderer, glow, spare, camera.Target);
        }
        finally
        {
            renderer.Temporary.Release(glow);
            renderer.Temporary.Release(spare);
        }
        if (LogIsDue())
            EnchantGlow.LogPublic($"放射在跑：镜头 {Object.Name}，光壳 {Sources.Count} 个，图 {width}x{height}，扩散 {BloomScale}，推 {Spread}×{Passes}，亮度 {Gain}");
    }

    private void FindShells(SceneRenderer renderer, Camera camera)
    {
        _shells.Clear();
        foreach (var source in Sources)
        {
            if (!source.ShinesFor(camera)) continue;
            var (world, box) = (source.Object.LocalToWorld, source.Mesh!.Bounds);
            // The shader makes a shell half a unit thicker than its mesh.
            if (renderer.AreaOf(box with { Extents = box.Extents + new Vector3(0.5f) }, world) is not { } area) continue;
            _shells.Add(new MeshDraw(source.Mesh, source.Mat!, world));
            _cover.Add(area, Reach);
        }
    }

    private void Radiate(SceneRenderer renderer, RenderTexture glow, RenderTexture spare, RenderTexture? picture)
    {
        var areas = _cover.Areas();
        renderer.Clear(spare, Color.Clear);     // a pass reads a little beyond the areas
        renderer.Clear(glow, Color.Clear);
        renderer.DrawMeshes(CollectionsMarshal.AsSpan(_shells), glow);
        _mat!.SetFloat(SpreadId, Spread);
        _mat.SetFloat(IntensityId, Gain);
        for (var i = 0; i < Passes; i++)
        {
            renderer.Paint(Pass(Sideways, glow), spare, areas);
            renderer.Paint(Pass(Upwards, spare), glow, areas);
        }
        renderer.Paint(Pass(Over, glow), picture, areas);
    }

    private Material Pass(int pass, RenderTexture from)
    {
        _mat!.SetFloat(PassId, pass);
        _mat.SetFloat(BlendId, pass == Over ? 10 : 0);
        _mat.SetTexture(GlowId, from.Texture);
        return _mat;
    }

    private bool LogIsDue()
    {
        if (Time.RealNow < _nextLog) return false;
        _nextLog = Time.RealNow + LogSeconds;
        return true;
    }
}
