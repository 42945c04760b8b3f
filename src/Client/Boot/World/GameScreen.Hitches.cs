/*
 * Compares the running load totals from one tick to the next and logs the difference when a frame
 * exceeds HitchSeconds. TickHitch has to run once a frame, or the difference covers more than the
 * frame it is blamed on.
 */
using Zq.Actor.Model;
using Zq.Engine.Basics;
using Zq.World.Map;

namespace Zq.Boot;

// A frame that took too long is logged with what was loaded in it.
public sealed partial class GameScreen
{
    private const float HitchSeconds = 0.1f;

    /// <summary>The running totals, and the streamer's job, as the last frame saw them.</summary>
    private LoadTotals _hk;

    /// <summary>
    /// Null until a first tick has filled both fields. ForgetActors sets it back to null, so the
    /// next world's first frame is not measured against old totals.
    /// </summary>
    private string? _hkJob;

    private readonly record struct LoadTotals(long Npc, int NpcN, long Race, int RaceN, long Armor, int ArmorN, long Weapon, int WeaponN, int Colliders)
    {
        public static LoadTotals Now => new(
            ActorLoadClock.Npc, ActorLoadClock.NpcN, ActorLoadClock.Race, ActorLoadClock.RaceN,
            ActorLoadClock.Armor, ActorLoadClock.ArmorN, ActorLoadClock.Weapon, ActorLoadClock.WeaponN, StaticLod.ColliderCount);

        /// <summary>
        /// The counts decide what is listed, so a load of 0 milliseconds still shows. NpcN going
        /// from 4 to 5 and Npc from 120 to 180 reports 60 milliseconds.
        /// </summary>
        public string Since(LoadTotals before)
        {
            var items = new List<string>();
            if (NpcN > before.NpcN) items.Add($"NPC 模型 {Npc - before.Npc} 毫秒");
            if (RaceN > before.RaceN) items.Add($"种族模型 {Race - before.Race} 毫秒");
            if (ArmorN > before.ArmorN) items.Add($"换装 {Armor - before.Armor} 毫秒／{ArmorN - before.ArmorN} 次");
            if (WeaponN > before.WeaponN) items.Add($"武器 {Weapon - before.Weapon} 毫秒");
            if (Colliders > before.Colliders) items.Add($"碰撞面 {Colliders - before.Colliders} 个");
            return items.Count > 0 ? string.Join('、', items) : "人物模型、碰撞面都没动";
        }
    }

    private void TickHitch()
    {
        var totals = LoadTotals.Now;
        // Names the job noted at the previous tick, so this must come before the fields are
        // overwritten. They are renewed under the cover too, which keeps the first frame after it
        // from being charged with all that loaded behind it.
        if (!CoverOn && Time.UnscaledDelta > HitchSeconds && _hkJob != null)
            Log.Info($"[卡顿] 一帧 {Time.UnscaledDelta * 1000:0} 毫秒｜地图：{_hkJob}｜{totals.Since(_hk)}");
        (_hk, _hkJob) = (totals, _world?.JobText ?? "-");
    }
}
