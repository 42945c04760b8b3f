using Zq.Net.Wire;

namespace Zq.State.Prompts;

public static class ConfirmDlg
{
    /// <summary>F3</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class SetupGauge
{
    /// <summary>6B</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class ExShowScreenMessage
{
    /// <summary>FE:0039</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}
