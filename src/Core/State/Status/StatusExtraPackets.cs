using Zq.Net.Wire;

namespace Zq.State.Status;

public static class StatusExtraPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("FE:0001", Regen);
        s.Bind("FE:00A0", Vitality);
        s.Bind("FE:00C9", Recommendation);
        s.Bind("FE:00DF", NevitPoints);
        s.Bind("FE:00E0", NevitEffect);
        s.Bind("FE:00E1", NevitTimer);
        s.Bind("FE:0032", PcPoints);
        s.Bind("FE:0044", PcCoupon);
        s.Bind("FE:00DB", BuffEvent);
        s.Bind("FE:0033", CompassZone);
        s.Bind("D1", SummonTime);
        s.Bind("FE:0070", UiKeys);
    }

    /// <summary>FE:0001</summary>
    public static void Regen(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00A0</summary>
    public static void Vitality(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00C9</summary>
    public static void Recommendation(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00DF</summary>
    public static void NevitPoints(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00E0</summary>
    public static void NevitEffect(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00E1</summary>
    public static void NevitTimer(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0032</summary>
    public static void PcPoints(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0044</summary>
    public static void PcCoupon(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00DB</summary>
    public static void BuffEvent(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0033</summary>
    public static void CompassZone(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>D1</summary>
    public static void SummonTime(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0070</summary>
    public static void UiKeys(PacketReader r, GameSession s) => throw new NotImplementedException();
}
