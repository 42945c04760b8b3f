using Zq.Net.Wire;

namespace Zq.State.Status;

public static class StatusUpdate
{
    /// <summary>18</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class ChangeWaitType
{
    /// <summary>29</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class EtcStatusUpdate
{
    /// <summary>F9</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}
