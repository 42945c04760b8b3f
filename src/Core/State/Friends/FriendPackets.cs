using Zq.Net.Wire;

namespace Zq.State.Friends;

public static class FriendPackets
{
    /// <summary>75</summary>
    public static void All(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>58</summary>
    public static void AllExt(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>76</summary>
    public static void One(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>77</summary>
    public static void Status(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>78</summary>
    public static void Say(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>83</summary>
    public static void Ask(PacketReader r, GameSession s) => throw new NotImplementedException();
}
