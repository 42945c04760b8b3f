using Zq.Net.Wire;

namespace Zq.State.Target;

public static class MyTargetSelected
{
    /// <summary>B9</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class TargetSelected
{
    /// <summary>23</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class TargetUnselected
{
    /// <summary>24</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}
