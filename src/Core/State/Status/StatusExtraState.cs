namespace Zq.State.Status;

/// <summary>The player's counters beyond the statistics.</summary>
public sealed class StatusExtraState
{
    /// <summary>How long the regeneration lasts and how often it ticks.</summary>
    public int RegenSeconds, RegenTick;

    /// <summary>Each tick.</summary>
    public double RegenAmount;

    /// <summary>When it began.</summary>
    public DateTime RegenAt;

    public int Vitality;

    /// <summary>Recommendations left to give, and received.</summary>
    public int RecomLeft, RecomHave;

    public int RecomBonusTime, RecomBonusVal, RecomBonusType;
    public DateTime RecomAt, NevitEffectAt;

    /// <summary>Seconds, now.</summary>
    public int RecomBonusLeft => Clock.Left(RecomBonusTime, RecomAt);
    public int NevitEffectLeft => Clock.Left(NevitEffectSeconds, NevitEffectAt);

    public int NevitPoints, NevitEffectSeconds, NevitTime;
    public bool NevitRunning;
    public int PcPoints, PcAdd, PcPeriod, PcHoursLeft, PcColor, PcShowTime3;
    public int BuffEventType, BuffEventValue, BuffEventState, BuffEventEnd;

    /// <summary>What kind of ground the compass shows.</summary>
    public int CompassZone;

    public int SummonMaxTime, SummonRemain;

    /// <summary>The keys that the server keeps for the player, in its own form.</summary>
    public byte[] UiKeys = [];

    public event Action? Changed;
    public event Action? PcCouponOpen;

    internal void Raise() => Changed?.Invoke();
    internal void RaiseCoupon() => PcCouponOpen?.Invoke();
}
