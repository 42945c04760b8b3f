using Zq.Net.Wire;

namespace Zq.State.Movement;

public static class MoveToLocation
{
    /// <summary>2F</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class MoveToPawn
{
    /// <summary>72</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class StopMove
{
    /// <summary>47</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class ValidateLocation
{
    /// <summary>79</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class ChangeMoveType
{
    /// <summary>28</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class TeleportToLocation
{
    /// <summary>22</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}
