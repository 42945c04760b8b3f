using System.Numerics;
using Zq.Actor.Model;
using Zq.Actor.Presence;
using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Particles;
using Zq.Engine.Scenes;
using Def = System.Collections.Generic.Dictionary<string, object?>;

namespace Zq.Actor.Effects;

/// <summary>
/// Light that flows along the blade of some weapons, made of the weapon's own effect. A light is known by its object's
/// name, so <see cref="Set"/> may be called in every frame.
/// </summary>
public sealed partial class WeaponFlow() : ViewScan(2500)
{
    public const string Mark = "武器流光 ";

    private static readonly Dictionary<int, Def?> _defCache = [];
    private static readonly Dictionary<int, string> Names = [];

    /// <summary>Items whose effect could not be built; they are not tried in every scan.</summary>
    private static readonly HashSet<int> Failed = [];

    static WeaponFlow() => DataCaches.Register(all: Forget, misses: Forget);

    public static bool On { get; set; } = true;

    public static void Set(CharacterRig? rig, int item)
    {
        if (rig is not { Exists: true }) return;
        var def = On ? FlowDef(item) : null;
        foreach (var renderer in rig.Attached)
        {
            if (!renderer.Exists) continue;
            var light = renderer.Object.ChildStartingWith(Mark);
            var name = def == null || IsShield(renderer) || Failed.Contains(item) ? null : NameOf(item);
            if (light?.Name == name) continue;
            light?.Destroy();
            if (name != null && !Build(renderer.Object, item, def!)) Failed.Add(item);
        }
    }

    /// <summary>The emitter of the item's effect that makes it a flowing light; null when it has none.</summary>
    public static Def? FlowDef(int item)
    {
        if (item == 0) return null;
        return _defCache.TryGetValue(item, out var known) ? known : _defCache[item] = FindFlowDef(item);
    }

    private protected override void Visit(ActorView view, bool near)
    {
        if (view.Lod is not { } lod) return;
        var item = near ? WeaponOf(view) : 0;
        Set(lod.Fine, item);
        Set(lod.Orig, item);
    }

    private static Def? FindFlowDef(int item)
    {
        if (FxLibrary.WeaponFx(item) is not { } effect || EnchantGlow.IsEnchantFx(effect)) return null;
        var defs = DefsOf(effect);
        if (defs.FindIndex(IsFlame) is >= 0 and var index)
        {
            Log($"{item}：{effect} 第 {index} 个发射器（贴图 {MiniJson.S(defs[index], "tex")}）");
            return defs[index];
        }
        if (!EnchantGlow.IsHeroFx(effect) || defs.Count == 0) return null;
        Log($"{item}：{effect} 英雄武器外层");
        return defs[0];
    }

    private static List<Def> DefsOf(string? effect)
    {
        var defs = new List<Def>();
        while (FxLibrary.DefAt(effect, defs.Count) is { } def) defs.Add(def);
        return defs;
    }

    private static bool IsFlame(Def def) => MiniJson.S(def, "kind") == "sprite" && FxLibrary.F(def, "dir", 0) == 1;

    private static string NameOf(int item) => Names.TryGetValue(item, out var name) ? name : Names[item] = Mark + item;

    private static void Log(string text) => EnchantGlow.LogPublic("[流光] " + text);

    private static void Forget()
    {
        _defCache.Clear();
        Failed.Clear();
    }
}

/// <summary>Scrolls the texture of the emitter that it sits on.</summary>
public sealed class FlowPan : Component, IStart, IUpdate
{
    private static readonly int StId = PropertySet.Id("_MainTex_ST");

    private PropertyBlock? _block;
    private Vector4 _st = new(1, 1, 0, 0);

    /// <summary>Cycles a second along u and v.</summary>
    public Vector2 Speed { get; set; }

    public void Start()
    {
        if (Object.Get<ParticleRenderer>() is not { Material: { } material } renderer) return;
        if (material.Shader.Has(StId)) _st = material.GetVector(StId);
        material.MainTexture?.Wrap = Wrap.Repeat;
        renderer.Overrides = _block = new PropertyBlock();
    }

    public void Update() => _block?.SetVector(StId, _st + new Vector4(0, 0, Cycle(Speed.X), Cycle(Speed.Y)));

    private static float Cycle(float speed)
    {
        var cycles = Time.Now * speed;
        return (float)(cycles - Math.Floor(cycles));
    }
}
