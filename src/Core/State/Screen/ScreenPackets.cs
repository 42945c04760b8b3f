using Zq.Net.Wire;

namespace Zq.State.Screen;

public static class ScreenPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("EB", ObserveStart);
        s.Bind("EC", ObserveEnd);
        s.Bind("F7", CameraMode);
        s.Bind("FE:0099", Movie);
        s.Bind("FE:005C", Scene);
        s.Bind("E2", Calculator);
        s.Bind("EA", TownMap);
        s.Bind("A3", MiniMap);
        s.Bind("B0", PlacedText);
        s.Bind("FE:0067", Trace);
        s.Bind("FE:0011", Shapes);
        s.Bind("FE:008C", Territory);
        s.Bind("DB", Snoop);
        s.Bind("FC", PetitionVote);
    }

    /// <summary>EB</summary>
    public static void ObserveStart(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>EC</summary>
    public static void ObserveEnd(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>F7</summary>
    public static void CameraMode(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0099</summary>
    public static void Movie(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:005C</summary>
    public static void Scene(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>E2</summary>
    public static void Calculator(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>EA</summary>
    public static void TownMap(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>A3</summary>
    public static void MiniMap(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>B0</summary>
    public static void PlacedText(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0067</summary>
    public static void Trace(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0011</summary>
    public static void Shapes(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:008C</summary>
    public static void Territory(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>DB</summary>
    public static void Snoop(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FC</summary>
    public static void PetitionVote(PacketReader r, GameSession s) => throw new NotImplementedException();
}
