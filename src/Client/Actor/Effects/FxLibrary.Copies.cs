using System.Numerics;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Particles;
using Zq.Engine.Scenes;

namespace Zq.Actor.Effects;

// Showing an effect and ending it.
public static partial class FxLibrary
{
    /// <summary>A playing copy without a parent, or null when the effect can't be built.</summary>
    /// <param name="hold">Seconds of emission; below 0 the effect's own.</param>
    /// <param name="bright">Below 1 it dims the emitters that add light or cover.</param>
    public static SceneObject? Spawn(string? name, Vector3 position, Quaternion rotation, float hold = -1, float scale = 1, float bright = 1)
    {
        if (name == null || Proto(name) is not { } proto) return null;
        var copy = proto.Clone();
        copy.Name = "特效 " + name;
        (copy.Position, copy.Rotation) = (position, rotation);
        if (scale > 0 && MathF.Abs(scale - 1) > 0.001f) copy.LocalScale = new Vector3(scale);
        if (bright < 0.999f) Dim(copy, bright);
        ParticleSystem.ForAll(copy, static system => system.Play());

        var life = copy.Add<FxLife>();
        life.Proto = name;
        life.StopAt = Time.Now + (hold >= 0 ? hold : _dur[name]);
        life.After = _life[name] + 0.2f;
        _alive[name] = _alive.GetValueOrDefault(name) + 1;
        _lastUse[name] = Time.Now;
        return copy;
    }

    /// <summary>Ends the emission; the copy goes when its particles have lived out.</summary>
    public static void Stop(SceneObject? copy)
    {
        if (copy is { Exists: true }) copy.Get<FxLife>()?.StopNow();
    }

    public static void Kill(SceneObject? copy)
    {
        if (copy is not { Exists: true }) return;
        ParticleSystem.ForAll(copy, static system => system.StopAndClear());
        copy.Destroy();
    }

    public static void Released(string name)
    {
        if (_alive.TryGetValue(name, out var count)) _alive[name] = Math.Max(0, count - 1);
    }

    private static void Dim(SceneObject copy, float bright)
    {
        var dimmed = new PropertyBlock();
        dimmed.SetFloat("_Boost", bright);
        foreach (var renderer in copy.GetInChildren<ParticleRenderer>())
            if (renderer.Material == null || renderer.Material.GetFloat("_Lighten") > 0.5f) renderer.Overrides = dimmed;
    }
}
