/*
 * Hangs the glow on held weapons and takes it off again. ViewScan calls Visit for each character,
 * which passes his weapon and enchantment to Set; that goes through the rig's attached renderers
 * and calls SetAura for the shell and SetEffect for the particles. Each compares the name of the
 * child it finds with the wanted one and rebuilds only when they differ. Switching On off removes
 * both along the same path.
 */
using System.Numerics;
using Zq.Actor.Model;
using Zq.Actor.Presence;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.Particles;
using Zq.Engine.Scenes;
using Zq.State.Objects;

namespace Zq.Actor.Effects;

/// <summary>
/// Enchanted weapons glow: from one level on with a shell that only <see cref="AuraBloom"/> draws, from a higher one
/// also with particles. Both are known by their objects' names, so <see cref="Set"/> may be called in every frame.
/// </summary>
public sealed partial class EnchantGlow() : ViewScan(2500)
{
    /// <summary>
    /// Children are found by these beginnings. The space that ends EffectMark keeps it from
    /// matching a shell's name, and what follows it is the effect's name.
    /// </summary>
    public const string ShellMark = "强化光壳", EffectMark = "强化光 ";

    private const string HeroShell = ShellMark + " 英雄";

    /// <summary>
    /// Keeps each level's name, so that the comparison in SetAura needn't build a string at every
    /// call.
    /// </summary>
    private static readonly Dictionary<int, string> ShellNames = [];

    private bool _loggedViews;

    public static bool On { get; set; } = true;

    public static void Set(CharacterRig? rig, int item, int enchant, bool hero)
    {
        if (rig is not { Exists: true }) return;
        var effect = FxFor(item, enchant);
        var heroStyle = hero || HasOwnFx(item);
        foreach (var renderer in rig.Attached)
        {
            // The shell hangs on the renderer's own object, the particles on its parent, so a
            // renderer without parent is passed over.
            if (!renderer.Exists || renderer.Object.Parent is not { } weapon) continue;
            var shield = IsShield(renderer);
            SetAura(renderer, shield ? 0 : enchant, heroStyle && !shield);
            SetEffect(weapon, shield ? null : effect, item);
        }
    }

    /// <summary>
    /// Null tells SetEffect to take off what is there. The file is loaded first because EffectMin
    /// comes from it: with the default 7, level 6 gives null and level 7 the item's effect, if its
    /// name begins as IsEnchantFx asks.
    /// </summary>
    public static string? FxFor(int item, int enchant)
    {
        LoadAura();
        if (item == 0 || !On || enchant < EffectMin) return null;
        return FxLibrary.WeaponFx(item) is { } effect && IsEnchantFx(effect) ? effect : null;
    }

    /// <summary>Such a weapon has the hero's shell at every level.</summary>
    public static bool HasOwnFx(int item) => item != 0 && FxLibrary.WeaponFx(item) is { } effect && IsHeroFx(effect);

    internal static bool IsEnchantFx(string effect) => effect.StartsWith("c_u", StringComparison.Ordinal);
    internal static bool IsHeroFx(string effect) => effect.StartsWith("e_u092", StringComparison.Ordinal);

    public static void SetAura(Renderer renderer, int level, bool heroStyle)
    {
        LoadAura();
        var shell = renderer.Object.ChildStartingWith(ShellMark);
        // The hero's style needs no level. With the default EnchantMin of 4, level 3 gets no shell
        // and level 4 one named "强化光壳 +4".
        var wanted = On && _cube != null && _auraShader != null && (level >= EnchantMin || heroStyle);
        var name = !wanted ? null : heroStyle ? HeroShell : ShellName(level);
        // Also ends here when there is no shell and none is wanted, as both names are null.
        if (shell?.Name == name) return;
        // The old shell goes before the mesh is checked, so a renderer without a mesh is left with
        // none.
        shell?.Destroy();
        if (name == null || renderer is not MeshRenderer { Mesh: { } mesh }) return;

        var look = heroStyle ? new Look(_heroCol, _heroCol, _heroOp) : LookOf(level);
        // As a child of the renderer's object the shell moves with the weapon. ShinesFor refuses
        // it until mesh and material are set.
        var source = new SceneObject(name, renderer.Object).Add<AuraSource>();
        (source.Mesh, source.Mat, source.Weapon) = (mesh, ShellMaterial(name, look, heroStyle), renderer);
        Log($"{name} 挂在 {renderer.Object.Name}：颜色 {Text(look.Color1)} ↔ {Text(look.Color2)}，透明度 {look.Opacity}");

        static string Text(Color c) => $"({c.R:0.###}, {c.G:0.###}, {c.B:0.###})";
    }

    /// <summary>The log of all that glows on characters.</summary>
    public static void LogPublic(string text) => Log(text);

    private protected override void BeforeScan(int views)
    {
        if (!_loggedViews) Log($"游戏里开始检查：人物 {views} 个");
        _loggedViews = true;
    }

    private protected override void Visit(ActorView view, bool near)
    {
        if (view.Lod is not { } lod) return;
        // Characters that are far off count as unarmed and not enchanted, so Set clears what they
        // wore when near.
        var item = near ? WeaponOf(view) : 0;
        var (enchant, hero) = near && view.Obj is PlayerObject player ? (player.WeaponEnchant, player.Hero) : (0, false);
        // Both rigs are kept alike, whichever is shown; Set ignores one that is null or gone.
        Set(lod.Fine, item, enchant, hero);
        Set(lod.Orig, item, enchant, hero);
    }

    private static string ShellName(int level) => ShellNames.TryGetValue(level, out var name) ? name : ShellNames[level] = $"{ShellMark} +{level}";

    private static Material ShellMaterial(string name, Look look, bool heroStyle)
    {
        var material = new Material(_auraShader!, name);
        material.SetTexture("_Cube", _cube);
        material.SetColor("_Color1", look.Color1);
        material.SetColor("_Color2", look.Color2);
        material.SetFloat("_Period", _period);
        material.SetFloat("_Opacity", look.Opacity);
        if (heroStyle) material.SetFloat("_Rim", _heroRim);
        return material;
    }

    private static void SetEffect(SceneObject weapon, string? effect, int item)
    {
        var shown = weapon.ChildStartingWith(EffectMark);
        // Compares only what follows the mark, without making a new string.
        if (shown != null && effect != null && shown.Name.AsSpan(EffectMark.Length).SequenceEqual(effect)) return;
        FxLibrary.Kill(shown);
        if (effect == null) return;

        var p = FxLibrary.WeaponParams.GetValueOrDefault(item);
        // The fourth number is the size and counts only if above zero: [1, 2, 3, 1.5] gives 1.5,
        // while [1, 2, 3, 0] or a missing entry gives 1.
        var scale = p is [_, _, _, > 0 and var size, ..] ? size : 1;
        // Copies end by themselves, so the huge hold lets this one last until SetEffect kills it
        // or the weapon goes.
        if (FxLibrary.Spawn(effect, weapon.Position, weapon.Rotation, hold: 1e9f, scale, own: true) is not { } copy) return;
        copy.Name = EffectMark + effect;
        var emitters = string.Concat(copy.GetInChildren<ParticleSystem>().Select(Describe));
        Log($"挂上 {effect} 在 {weapon.Name}（武器缩放 {weapon.LossyScale.X:0.###}，大小参数 {scale:0.##}）：{emitters}");

        // Keeps the copy's size in the world whatever the weapon's scale; turn and place are then
        // set anew in the weapon's axes.
        copy.SetParent(weapon, keepWorld: true);
        copy.LocalRotation = Quaternion.Identity;
        // The numbers change places: [1, 2, 3, 1.5] puts the copy at (2, 3, 1).
        copy.LocalPosition = p is [var x, var y, var z, ..] ? new Vector3(y, z, x) : Vector3.Zero;     // given in the server's axes
        // In local space the particles follow the swinging weapon; the restart begins them anew in
        // that space.
        ParticleSystem.ForAll(copy, static system =>
        {
            system.Main.Space = ParticleSpace.Local;
            system.Restart();
        });
    }

    private static string Describe(ParticleSystem system)
    {
        var material = system.Renderer.Material;
        return $" [{system.Object.Name} 画法{system.Renderer.Mode} 材质{material?.Shader.Name ?? "无"} 贴图{material?.MainTexture?.Name ?? "无"}"
            + $" 大小{system.Main.Size.X.Max:0.##} 每秒{system.Emission.Rate:0.##}]";
    }

    private static void Log(string text)
    {
        Engine.Basics.Log.Info("[强化光] " + text);
        TextLog.AppendInFolder("强化光.log", text);
    }
}
