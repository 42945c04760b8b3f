using System.Collections;
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.Actor.Effects;

/// <summary>
/// An effect's first showing reads its pictures, builds its prototype and perhaps a shader. For the commonest ones that is
/// done on entering the world instead of in the first fight, and for those of a late pack when it comes: one a frame, too small
/// to be seen.
/// </summary>
public static class EffectWarmUp
{
    private const int MostOfSkills = 64, MostOfWeapons = 8;
    private const float Tiny = 1e-4f;

    private static readonly Vector3 Place = new(0, 0, 100);

    /// <summary>A routine, which goes on until the world ends.</summary>
    public static IEnumerator Run(Camera camera, SceneObject owner)
    {
        if (camera.Scene.Output == null) yield break;
        while (!camera.Enabled) yield return null;   // what isn't drawn builds no shader
        var shell = Shell(camera, owner);
        yield return null;
        shell.Destroy();

        var warm = new HashSet<SceneObject>();
        for (var packs = DataCaches.News.Unheard; ;)
        {
            if (packs.Arrived())
                foreach (var name in Commonest())
                {
                    if (FxLibrary.Prefetch(name) is { IsCompleted: false } reading) yield return reading;
                    if (FxLibrary.Proto(name) is not { } effect || !warm.Add(effect)) continue;
                    // Two, since in a crowd the next one often begins before the last has ended.
                    var (first, second) = (Show(name, camera), Show(name, camera));
                    yield return null;
                    FxLibrary.Kill(first);
                    FxLibrary.Kill(second);
                }
            yield return null;
        }
    }

    private static string[] Commonest()
    {
        string[] ofBlows = [CombatFx.HitFx, CombatFx.SoulShotFx, CombatFx.SpiritShotFx];
        var ofWeapons = FxLibrary.Weapons.Values.CountBy(name => name).OrderByDescending(used => used.Value).Select(used => used.Key);
        return [.. ofBlows.Union(ofWeapons.Take(MostOfWeapons)).Union(SkillFx.Commonest.Take(MostOfSkills))];
    }

    private static SceneObject? Show(string name, Camera camera) => FxLibrary.Spawn(name, camera.Object.ToWorld(Place), Quaternion.Identity, scale: Tiny);

    /// <summary>An enchanted weapon, for the shaders of its shell and of the bloom.</summary>
    /// <param name="owner">Takes it along should the world end in this frame; the camera would keep it.</param>
    private static SceneObject Shell(Camera camera, SceneObject owner)
    {
        var weapon = new SceneObject("warm-up", owner) { Position = camera.Object.ToWorld(Place), LocalScale = new Vector3(Tiny) }.Add<MeshRenderer>();
        weapon.Mesh = WeaponFlow.Plate;
        EnchantGlow.SetAura(weapon, 0, heroStyle: true);
        return weapon.Object;
    }
}
