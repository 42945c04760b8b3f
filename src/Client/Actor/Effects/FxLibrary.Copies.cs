using System.Numerics;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Particles;
using Zq.Engine.Scenes;

namespace Zq.Actor.Effects;

// Showing an effect and ending it.
public static partial class FxLibrary
{
    private static readonly Dictionary<float, PropertyBlock> _dimmed = [];
    private static readonly Dictionary<string, string> _labels = [];

    /// <summary>A playing copy without a parent, or null when the effect can't be built.</summary>
    /// <param name="hold">Seconds of emission; below 0 the effect's own.</param>
    /// <param name="bright">Below 1 it dims the emitters that add light or cover.</param>
    /// <param name="own">The caller will change its emitters. Otherwise they are kept for the next copy when this one ends.</param>
    public static SceneObject? Spawn(
        string? name, Vector3 position, Quaternion rotation, float hold = -1, float scale = 1, float bright = 1, bool own = false)
    {
        if (name == null || Proto(name) is not { } proto) return null;
        var shelf = own ? null : _shelves[name];
        var copy = shelf is { Children.Count: > 0 } ? Reuse(shelf, proto.Children.Count) : proto.Clone();
        copy.Name = _labels.GetValueOrDefault(name) ?? (_labels[name] = "特效 " + name);
        (copy.Position, copy.Rotation) = (position, rotation);
        if (scale > 0 && MathF.Abs(scale - 1) > 0.001f) copy.LocalScale = new Vector3(scale);
        if (bright < 0.999f) Dim(copy, bright);
        ParticleSystem.ForAll(copy, static system => system.Play());

        var life = copy.Add<FxLife>();
        (life.Proto, life.Shelf) = (name, shelf);
        life.StopAt = Time.Now + (hold >= 0 ? hold : _dur[name]);
        life.After = _life[name] + 0.2f;
        _alive[name] = _alive.GetValueOrDefault(name) + 1;
        _lastUse[name] = Time.Now;
        return copy;
    }

    private static SceneObject Reuse(SceneObject shelf, int emitters)
    {
        var copy = new SceneObject("");
        for (var i = 0; i < emitters; i++) shelf.Children[0].SetParent(copy);
        ParticleSystem.ForAll(copy, static system => system.Renderer.Overrides = null);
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
        if (copy.Get<FxLife>()?.Shelf is { } shelf)
            while (copy.Children.Count > 0) copy.Children[0].SetParent(shelf);
        copy.Destroy();
    }

    /// <summary>At the end of a world, whose effects would go on burning in the next. Those on a character go with him.</summary>
    public static void KillAll()
    {
        foreach (var root in Scene.Current.Roots.ToArray())
            if (root.Get<FxLife>() != null) Kill(root);
    }

    public static void Released(string name)
    {
        if (_alive.TryGetValue(name, out var count)) _alive[name] = Math.Max(0, count - 1);
    }

    private static void Dim(SceneObject copy, float bright)
    {
        if (!_dimmed.TryGetValue(bright, out var dimmed))
        {
            _dimmed[bright] = dimmed = new PropertyBlock();
            dimmed.SetFloat("_Boost", bright);
        }
        for (var i = 0; i < copy.Children.Count; i++)
        {
            if (copy.Children[i].Get<ParticleRenderer>() is not { } renderer) continue;
            if (renderer.Material == null || renderer.Material.GetFloat("_Lighten") > 0.5f) renderer.Overrides = dimmed;
        }
    }
}
