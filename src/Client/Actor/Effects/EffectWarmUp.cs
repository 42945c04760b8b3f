using System.Collections;
using System.Numerics;
using Zq.Engine.Graphics;

namespace Zq.Actor.Effects;

/// <summary>
/// An effect's first showing reads its pictures, builds its prototype and perhaps a shader. For the commonest ones that is
/// done on entering the world instead of in the first fight: one a frame, too small to be seen.
/// </summary>
public static class EffectWarmUp
{
    private const int Most = 64;
    private const float Tiny = 1e-4f;

    /// <summary>A routine.</summary>
    public static IEnumerator Run(Camera camera, SkillFx skills)
    {
        if (camera.Scene.Output == null) yield break;
        string[] ofBlows = [CombatFx.HitFx, CombatFx.SoulShotFx, CombatFx.SpiritShotFx];
        foreach (var name in ofBlows.Union(skills.Commonest()).Take(Most).ToArray())
        {
            var copy = FxLibrary.Show(name, camera.Object.ToWorld(new Vector3(0, 0, 100)), Quaternion.Identity, scale: Tiny);
            yield return null;
            FxLibrary.Kill(copy);
        }
    }
}
