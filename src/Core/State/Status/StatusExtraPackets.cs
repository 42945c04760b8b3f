using Zq.Net.Wire;

namespace Zq.State.Status;

public static class StatusExtraPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("FE:0001", Regen, unasked: true);
        s.Bind("FE:00A0", Vitality, unasked: true);
        s.Bind("FE:00C9", Recommendation);
        s.Bind("FE:00DF", NevitPoints);
        s.Bind("FE:00E0", NevitEffect);
        s.Bind("FE:00E1", NevitTimer);
        s.Bind("FE:0032", PcPoints);
        s.Bind("FE:0044", PcCoupon);
        s.Bind("FE:00DB", BuffEvent);
        s.Bind("FE:0033", CompassZone, unasked: true);
        s.Bind("D1", SummonTime);
        s.Bind("FE:0070", UiKeys);
    }

    /// <summary>FE:0001  regeneration: D -, D seconds, D seconds between ticks, F amount</summary>
    public static void Regen(PacketReader r, GameSession s)
    {
        r.Skip(4);
        s.StatusExtra.RegenSeconds = r.ReadD();
        s.StatusExtra.RegenTick = r.ReadD();
        s.StatusExtra.RegenAmount = r.ReadF();
        s.StatusExtra.RegenAt = Clock.UtcNow;
        s.StatusExtra.Raise();
    }

    /// <summary>FE:00A0  vitality: D points</summary>
    public static void Vitality(PacketReader r, GameSession s)
    {
        s.World.My.Vitality = s.StatusExtra.Vitality = r.ReadD();
        s.StatusExtra.Raise();
    }

    /// <summary>FE:00C9  recommendations: D left, D received, D bonus time, D bonus, D bonus type</summary>
    public static void Recommendation(PacketReader r, GameSession s)
    {
        s.World.My.RecLeft = s.StatusExtra.RecomLeft = r.ReadD();
        s.World.My.RecHave = s.StatusExtra.RecomHave = r.ReadD();
        s.StatusExtra.RecomBonusTime = r.ReadD();
        s.StatusExtra.RecomBonusVal = r.ReadD();
        s.StatusExtra.RecomBonusType = r.ReadD();
        s.StatusExtra.RecomAt = Clock.UtcNow;
        s.StatusExtra.Raise();
    }

    /// <summary>FE:00DF  blessing: D points</summary>
    public static void NevitPoints(PacketReader r, GameSession s)
    {
        s.StatusExtra.NevitPoints = r.ReadD();
        s.StatusExtra.Raise();
    }

    /// <summary>FE:00E0  blessing takes effect: D seconds</summary>
    public static void NevitEffect(PacketReader r, GameSession s)
    {
        s.StatusExtra.NevitEffectSeconds = r.ReadD();
        s.StatusExtra.NevitEffectAt = Clock.UtcNow;
        s.StatusExtra.Raise();
    }

    /// <summary>FE:00E1  blessing's timer: C runs, D time</summary>
    public static void NevitTimer(PacketReader r, GameSession s)
    {
        s.StatusExtra.NevitRunning = r.ReadC() != 0;
        s.StatusExtra.NevitTime = r.ReadD();
        s.StatusExtra.Raise();
    }

    /// <summary>FE:0032  PC points: D points, D added, C period, D hours left, C colour, D display time</summary>
    public static void PcPoints(PacketReader r, GameSession s)
    {
        s.StatusExtra.PcPoints = r.ReadD();
        s.StatusExtra.PcAdd = r.ReadD();
        s.StatusExtra.PcPeriod = r.ReadC();
        s.StatusExtra.PcHoursLeft = r.ReadD();
        s.StatusExtra.PcColor = r.ReadC();
        s.StatusExtra.PcShowTime3 = r.ReadD();
        s.StatusExtra.Raise();
    }

    /// <summary>FE:0044  shows the PC coupon window: no fields</summary>
    public static void PcCoupon(PacketReader r, GameSession s) => s.StatusExtra.RaiseCoupon();

    /// <summary>FE:00DB  buff event: D type, D value, D state, D end</summary>
    public static void BuffEvent(PacketReader r, GameSession s)
    {
        s.StatusExtra.BuffEventType = r.ReadD();
        s.StatusExtra.BuffEventValue = r.ReadD();
        s.StatusExtra.BuffEventState = r.ReadD();
        s.StatusExtra.BuffEventEnd = r.ReadD();
        s.StatusExtra.Raise();
    }

    /// <summary>FE:0033  ground under the player: D zone</summary>
    public static void CompassZone(PacketReader r, GameSession s)
    {
        s.StatusExtra.CompassZone = r.ReadD();
        s.StatusExtra.Raise();
    }

    /// <summary>D1  how long the summon stays: D whole time, D rest</summary>
    public static void SummonTime(PacketReader r, GameSession s)
    {
        s.StatusExtra.SummonMaxTime = r.ReadD();
        s.StatusExtra.SummonRemain = r.ReadD();
        s.StatusExtra.Raise();
    }

    /// <summary>FE:0070  stored interface keys: D length, then as many bytes; an empty store has no bytes</summary>
    public static void UiKeys(PacketReader r, GameSession s)
    {
        var length = r.ReadD();
        s.StatusExtra.UiKeys = length > 0 && length <= r.Remaining ? r.ReadB(length) : [];
        s.StatusExtra.Raise();
    }
}
