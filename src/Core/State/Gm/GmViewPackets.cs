using Zq.Net.Wire;

namespace Zq.State.Gm;

public static class GmViewPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("93", Hidden);
        s.Bind("95", Character);
        s.Bind("96", Clan);
        s.Bind("97", Skills);
        s.Bind("99", Quests);
        s.Bind("9A", Items);
        s.Bind("9B", Warehouse);
        s.Bind("F0", Hennas);
    }

    /// <summary>93</summary>
    public static void Hidden(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>95</summary>
    public static void Character(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>96</summary>
    public static void Clan(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>97</summary>
    public static void Skills(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>99</summary>
    public static void Quests(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>9A</summary>
    public static void Items(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>9B</summary>
    public static void Warehouse(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>F0</summary>
    public static void Hennas(PacketReader r, GameSession s) => throw new NotImplementedException();
}
