using Zq.Net.Wire;

namespace Zq.State.Party;

public static class PartyExtraPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("3A", JoinAnswer);
        s.Bind("F4", Spelled);
        s.Bind("FE:0018", PetWindow);
        s.Bind("FE:0019", PetWindow);
        s.Bind("FE:006A", PetGone);
        s.Bind("FE:00BF", LootingQuestion);
        s.Bind("FE:00C0", LootingChanged);
    }

    /// <summary>3A</summary>
    public static void JoinAnswer(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>F4</summary>
    public static void Spelled(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0018, FE:0019</summary>
    public static void PetWindow(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:006A</summary>
    public static void PetGone(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00BF</summary>
    public static void LootingQuestion(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00C0</summary>
    public static void LootingChanged(PacketReader r, GameSession s) => throw new NotImplementedException();
}
