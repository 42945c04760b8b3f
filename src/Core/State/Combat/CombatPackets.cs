using Zq.Net.Wire;

namespace Zq.State.Combat;

public static class Attack
{
    /// <summary>33</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class AutoAttackStart
{
    /// <summary>25</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class AutoAttackStop
{
    /// <summary>26</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class Die
{
    /// <summary>00</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class Revive
{
    /// <summary>01</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class ActionFail
{
    /// <summary>1F</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}
