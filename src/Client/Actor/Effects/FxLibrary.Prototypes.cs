/*
 * Builds one hidden prototype per effect, which Spawn clones, and frees it after a long idle time.
 * Proto creates the root and its shelf, lets AddEmitters fill the root, then has Claim count every
 * material, texture and mesh in use. Trim looks for effects without living copies or recent use,
 * drops their objects and releases their claims; a resource is disposed when the last prototype
 * claiming it is gone. The dictionaries are keyed by effect name and must stay in step.
 */
using Zq.Actor.Model;
using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using Zq.Engine.Particles;
using Zq.Engine.Scenes;

namespace Zq.Actor.Effects;

// Prototypes: built at the first use, dropped with all that only they used when they have long been idle.
public static partial class FxLibrary
{
    private const string ShaderName = "Zq/FxParticle";

    /// <summary>Seconds. A copy that nobody holds emits no longer, and lingers no longer, whatever its definition says.</summary>
    private const float LongestTime = 120;

    /// <summary>Of one effect, counted in sprites; emitters beyond it are left out. The other is what a system costs without any.</summary>
    private const int MostLoad = 100_000, SystemLoad = 200;

    /// <summary>
    /// A null value marks an effect that couldn't be built; Proto returns it at once and doesn't
    /// try again while the entry stands.
    /// </summary>
    private static readonly Dictionary<string, SceneObject?> _protos = [];

    /// <summary>For each prototype: the hidden parent of the emitters of its ended copies, set after set.</summary>
    private static readonly Dictionary<string, SceneObject> _shelves = [];

    /// <summary>
    /// The longest emission and the longest particle lifetime among an effect's emitters, in
    /// seconds.
    /// </summary>
    private static readonly Dictionary<string, float> _dur = [], _life = [];
    /// <summary>
    /// Raised by Spawn and lowered by Released; Trim leaves an effect alone while its count is
    /// above 0.
    /// </summary>
    private static readonly Dictionary<string, int> _alive = [];
    private static readonly Dictionary<string, double> _lastUse = [];
    private static readonly Dictionary<string, HashSet<IDisposable>> _uses = [];
    /// <summary>
    /// How many prototypes claim each resource, not how many emitters or copies use it.
    /// </summary>
    private static readonly Dictionary<IDisposable, int> _refs = [];
    private static readonly Park _park = new("特效原型（不显示）");
    private static Definitions? _builtFrom;
    private static Shader? _shader;
    private static double _nextTrim;

    // Of the prototype that is being built.
    private static bool _rowOrder;
    private static float _curDim = 1;

    /// <summary>Effects whose sheets are numbered row by row; they always add light.</summary>
    public static HashSet<string> RowOrder { get; } = ["NAttackDemageEffect"];

    /// <summary>Effects whose screen-blended emitters are dimmed.</summary>
    public static Dictionary<string, float> BrightenDimOf { get; } = new() { ["el_wind_strike_fl"] = 0.5f };

    public static int ProtoCount => _protos.Values.Count(proto => proto != null);

    public static SceneObject? Proto(string name)
    {
        // One that went with its scene is built anew.
        if (_protos.TryGetValue(name, out var known) && (known == null || known.Exists && known.Scene == Scene.Current)) return known;
        // Stored before anything can fail, so an unknown effect or a missing shader is remembered
        // as unbuildable on every early way out.
        _protos[name] = null;
        if (EmittersOf(name) is not { } emitters) return null;
        if ((_shader ??= Shader.Find(ShaderName)) == null)
        {
            Log.Warning("[特效] 找不到着色器 Zq/FxParticle");
            return null;
        }

        _builtFrom = Table.Value;
        var root = new SceneObject(name);
        _park.Put(root);
        _park.Put(_shelves[name] = new SceneObject("备用 " + name));
        (_rowOrder, _curDim) = (RowOrder.Contains(name), BrightenDimOf.GetValueOrDefault(name, 1));
        (_dur[name], _life[name]) = (0.1f, 0.1f);
        // The load is checked before an emitter is added, so the one that crosses the limit is
        // still built whole and the next ends the loop. Systems costing only the basic 200 would
        // reach 100,000 after 500 of them.
        for (int index = 0, load = 0; index < emitters.Count; index++)
        {
            if (emitters[index] is not Dictionary<string, object?> def) continue;
            if (load >= MostLoad)
            {
                WarnUnsound(name, def);
                break;
            }
            // Remembers where the new children begin, as one definition may add several systems
            // and only those should be added to the load.
            var first = root.Children.Count;
            AddEmitters(root, def, index);
            load += root.Children.Skip(first).Sum(o => LoadOf(o.Get<ParticleSystem>()!));
        }
        Claim(name, root);
        return _protos[name] = root;
    }

    /// <summary>Once a frame.</summary>
    public static void Trim()
    {
        if (Time.Now < _nextTrim) return;
        _nextTrim = Time.Now + 5;
        var idleSince = Time.Now - (Device.IsMobile ? 60 : 180);
        int dropped = 0, released = 0;
        foreach (var (name, resources) in _uses)
        {
            // An effect without a recorded use counts as idle, because the fallback equals the
            // limit and the comparison is strict.
            if (_alive.GetValueOrDefault(name) > 0 || _lastUse.GetValueOrDefault(name, idleSince) > idleSince) continue;
            // The objects go before the materials and meshes they draw with are disposed.
            Drop(name);
            foreach (var resource in resources)
                if (Release(resource)) released++;
            _uses.Remove(name);
            _lastUse.Remove(name);
            _alive.Remove(name);
            dropped++;
        }
        if (dropped > 0) Log.Info($"[特效] 放掉没在用的效果 {dropped} 种、资源 {released} 件（还留 {ProtoCount} 种）");
    }

    private static void Drop(string name)
    {
        if (_protos.Remove(name, out var proto)) proto?.Destroy();
        // The shelf goes too, since Proto makes a new one with every rebuild.
        if (_shelves.Remove(name, out var shelf)) shelf.Destroy();
    }

    private static void AddEmitters(SceneObject root, Dictionary<string, object?> def, int index)
    {
        var name = root.Name;
        // Only warns; the emitter is still built, with its values held in range along the way.
        if (!IsSound(def)) WarnUnsound(name, def);
        // Caught per definition, so one broken emitter doesn't cost the effect its others.
        try
        {
            var frames = Frames(def);
            foreach (var frame in frames)
            {
                var (emitting, lifetime) = Emitter(def, root, frame, frames.Count, index);
                // The clamp works as a capped maximum: from 2, an emitter of 5 seconds gives 5, a
                // following one of 3 leaves 5, and one of 500 gives 120. The lower bound starts at
                // 0.1 and never passes the cap, which Math.Clamp would reject.
                _dur[name] = Math.Clamp(emitting, _dur[name], LongestTime);
                _life[name] = Math.Clamp(lifetime, _life[name], LongestTime);
            }
        }
        catch (Exception e)
        {
            Log.Warning("[特效] " + name + "/" + MiniJson.S(def, "name") + " 建不起来：" + e.Message);
        }
    }

    /// <summary>Curves count since they take long to build; a flicker has three.</summary>
    private static int LoadOf(ParticleSystem system) =>
        SystemLoad + system.FullLoad + (system.SizeOverLife.Curve?.Keys.Length ?? 0) + 3 * (system.Custom.X.Curve?.Keys.Length ?? 0);

    private static void WarnUnsound(string name, Dictionary<string, object?> def) =>
        Log.Warning($"[特效] {name}/{MiniJson.S(def, "name")} 的数值不合理，已限制在范围内");

    private static bool IsSound(Dictionary<string, object?> def) =>
        AllFinite(def) && F(def, "max", 0) <= MostParticles
        && MiniJson.A(def, "colorScale") is not { Count: > MostRampKeys } && MiniJson.A(def, "sizeScale") is not { Count: > MostRampKeys }
        && Pair(def, "life", 1) is ( >= 0, >= 0 and <= LongestTime) && Pair(def, "delay", 0) is ( >= 0, >= 0 and <= LongestTime);

    /// <summary>
    /// The set lets each effect count a resource once, however many emitters share it and even when
    /// the prototype is rebuilt. A texture used by two effects has a count of 2 and survives the
    /// release of the first.
    /// </summary>
    private static void Claim(string name, SceneObject root)
    {
        if (!_uses.TryGetValue(name, out var uses)) _uses[name] = uses = [];
        foreach (var renderer in root.GetInChildren<ParticleRenderer>())
            foreach (var resource in (IDisposable?[])[renderer.Material, renderer.Material?.MainTexture, renderer.Mesh])
                if (resource != null && uses.Add(resource)) _refs[resource] = _refs.GetValueOrDefault(resource) + 1;
        // Without this, a prototype that was built but never spawned would look idle at the next
        // Trim.
        _lastUse[name] = Time.Now;
    }

    /// <summary>True when it was the last use.</summary>
    private static bool Release(IDisposable resource)
    {
        if (!_refs.ContainsKey(resource) || --_refs[resource] > 0) return false;
        _refs.Remove(resource);
        // Taken out of the caches before it is disposed, so that no later lookup hands out a dead
        // resource.
        RemoveWhere(_mats, material => material == resource);
        RemoveWhere(_tex, texture => texture == resource);
        RemoveWhere(_mesh, mesh => mesh == resource);
        resource.Dispose();
        return true;
    }

    /// <summary>
    /// Clears the counts without disposing anything; the textures and meshes stay in their caches,
    /// where ForgetFiles disposes them.
    /// </summary>
    private static void ForgetPrototypes()
    {
        _park.Clear();
        _nextTrim = 0;
        _protos.Clear();
        _shelves.Clear();
        _dur.Clear();
        _life.Clear();
        _alive.Clear();
        _lastUse.Clear();
        _uses.Clear();
        _refs.Clear();
    }
}
