using Zq.Net.Wire;

namespace Zq.State.Objects;

public static class WorldExtraPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("4C", DoorId);
        s.Bind("4D", DoorStatus);
        s.Bind("9F", StaticInfo);
        s.Bind("92", ServerObjectInfo);
        s.Bind("CC", Title);
        s.Bind("CE", Relations);
        s.Bind("7A", RotationStart);
        s.Bind("61", RotationStop);
        s.Bind("D4", Fly);
        s.Bind("ED", SitOn);
        s.Bind("FE:0003", Fence);
        s.Bind("CF", EventTrigger);
        s.Bind("FE:005D", Emitter);
        s.Bind("FE:00BE", NpcState);
        s.Bind("FE:00DA", EventEffect);
        s.Bind("FE:00D9", Premium);
    }

    /// <summary>4C</summary>
    public static void DoorId(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>4D</summary>
    public static void DoorStatus(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>9F</summary>
    public static void StaticInfo(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>92</summary>
    public static void ServerObjectInfo(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>CC</summary>
    public static void Title(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>CE</summary>
    public static void Relations(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>7A</summary>
    public static void RotationStart(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>61</summary>
    public static void RotationStop(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>D4</summary>
    public static void Fly(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>ED</summary>
    public static void SitOn(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0003</summary>
    public static void Fence(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>CF</summary>
    public static void EventTrigger(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:005D</summary>
    public static void Emitter(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00BE</summary>
    public static void NpcState(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00DA</summary>
    public static void EventEffect(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00D9</summary>
    public static void Premium(PacketReader r, GameSession s) => throw new NotImplementedException();
}
