using Zq.Net.Wire;

namespace Zq.State.Items;

/// <summary>Shots that are used by themselves.</summary>
public static class ExAutoSoulShot
{
    private static readonly HashSet<int> Shots =
    [
        1463, 1464, 1465, 1466, 1467, 1835, 2509, 2510, 2511, 2512, 2513, 2514, 3947, 3948, 3949, 3950, 3951, 3952, 5789, 5790,
        6645, 6646, 6647, 20332, 20333, 20334,
    ];

    public static bool IsShot(int itemId) => Shots.Contains(itemId);

    /// <summary>FE:000C  a shot is used by itself or no longer: D item id, D on</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var (id, on) = (r.ReadD(), r.ReadD() != 0);
        if (on) Limits.Add(s.Inventory.AutoShots, id, Limits.Entries, "自动使用的物品");
        else s.Inventory.AutoShots.Remove(id);
        s.Inventory.RaiseChanged();
    }

    /// <summary>D0:000D  switches it: D item id, D on</summary>
    public static void Request(GameSession s, int itemId, bool on) =>
        s.Net.Send(Packet.Ex(0x000D).D(itemId).D(on ? 1 : 0).ToArray());
}
