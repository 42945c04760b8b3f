using Zq.Net.Wire;

namespace Zq.State.Lobby;

public static class CharSelectionInfo
{
    /// <summary>09</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class CharSelected
{
    /// <summary>0B</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class CharCreateResult
{
    /// <summary>0F</summary>
    public static void Ok(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>10</summary>
    public static void Fail(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>1D</summary>
    public static void DeleteOk(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>1E</summary>
    public static void DeleteFail(PacketReader r, GameSession s) => throw new NotImplementedException();
}
