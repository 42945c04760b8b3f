using Zq.Net.Wire;

namespace Zq.State.Shortcuts;

public static class ShortCutInit
{
    /// <summary>45</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class ShortCutRegister
{
    /// <summary>44</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}
