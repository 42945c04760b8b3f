using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

/// <summary>The territories and their war, and the cursed weapons: what the map's guide lists.</summary>
public sealed class TerritoryScene
{
    private const int First = 81, Last = 89, FirstWard = 13479;
    private const int HeldWeapon = 105, LyingWeapon = 115;

    private static readonly string[] Names = ["gludio", "dion", "giran", "oren", "aden", "innadril", "goddard", "rune", "schuttgart"];

    /// <summary>The territories that clans and mercenaries have registered for.</summary>
    private readonly HashSet<(Character Who, int Territory, bool AsClan)> _registered = [];

    /// <summary>Who fights in a war that runs.</summary>
    private readonly HashSet<Character> _fighting = [];

    public static void Register(SceneTable on)
    {
        var scene = new TerritoryScene();
        on.Packet("D0:002B", (p, r) => Cursed(p));
        on.Packet("D0:0058", (p, r) => Guide(p));
        on.Packet("D0:0057", scene.Join);
        on.Command("dominion", (p, text) => scene.Show(p, int.TryParse(text, out var id) ? id : First));
        on.Command("war", (p, text) => scene.War(p));
        on.Offer(1103, "领地战怎么报名？", "dominion");
    }

    private static int WarTime => (int)DateTimeOffset.UtcNow.ToUnixTimeSeconds() + 172_800;

    /// <summary>The wards that a territory holds; the first has taken its neighbour's.</summary>
    private static int[] Wards(int territory) =>
        territory switch { First => [FirstWard, FirstWard + 1], First + 1 => [], _ => [FirstWard + territory - First] };

    private static string OwnerOf(int territory) => territory == First ? ClanScene.Name : territory % 2 == 0 ? ClanScene.Enemy : "";

    /// <summary>FE:0092  D count, D territory, S name, S owner, D count of wards, D ward, D start of the war</summary>
    private static void Guide(Player p)
    {
        var all = Enumerable.Range(First, Last - First + 1).ToArray();
        p.Send(Packet.ServerEx(0x0092).D(all.Length).Each(all, (w, id) =>
            w.D(id).S(Names[id - First] + "_dominion").S(OwnerOf(id)).D(Wards(id).Length).Each(Wards(id), (w, ward) => w.D(ward)).D(WarTime)));
    }

    /// <summary>FE:0046  D count, D item id; FE:0047  D count, D item id, D held, D x, D y, D z</summary>
    private static void Cursed(Player p)
    {
        p.Send(Packet.ServerEx(0x0046).D(2).D(HeldWeapon).D(LyingWeapon));
        var holder = p.World.Townsfolk().First();
        p.Send(Packet.ServerEx(0x0047).D(2).D(HeldWeapon).D(1).D((int)holder.X).D((int)holder.Y).D(holder.Z)
            .D(LyingWeapon).D(0).D(Town.X + 1500).D(Town.Y + 8200).D(World.GroundAt(Town.X + 1500, Town.Y + 8200)));
    }

    /// <summary>
    /// FE:0090  D territory, S owner, S leader, S alliance, D clans, D mercenaries, D time of the war, D now, D own clan registered,
    /// D own character registered, D 0, D count, D territory, D count of wards, D ward
    /// </summary>
    private void Show(Player p, int id)
    {
        if (id is < First or > Last) return;
        int Count(bool asClan) => _registered.Count(e => e.Territory == id && e.AsClan == asClan);
        int Mine(bool asClan) => _registered.Contains((p.Me, id, asClan)) ? 1 : 0;
        var all = Enumerable.Range(First, Last - First + 1).ToArray();
        p.Send(Packet.ServerEx(0x0090).D(id).S(OwnerOf(id)).S(OwnerOf(id) == "" ? "" : "老北风").S("").D(3 + Count(true)).D(11 + Count(false))
            .D(WarTime).D(WarTime - 172_800).D(Mine(true)).D(Mine(false)).D(0)
            .D(all.Length).Each(all, (w, id) => w.D(id).D(Wards(id).Length).Each(Wards(id), (w, ward) => w.D(ward))));
    }

    /// <summary>D0:0057  D territory, D as a clan, D registers</summary>
    private void Join(Player p, PacketReader r)
    {
        var entry = (p.Me, r.ReadD(), r.ReadD() != 0);
        if (r.ReadD() != 0) _registered.Add(entry);
        else _registered.Remove(entry);
        if (!p.World.Terse) Show(p, entry.Item2);
    }

    /// <summary>FE:00A3  D object id, D 1, D territory, D 0, D 0; FE:00A4  the war is over</summary>
    private void War(Player p)
    {
        if (_fighting.Remove(p.Me)) p.Send(Packet.ServerEx(0x00A4));
        else if (_fighting.Add(p.Me)) p.Send(Packet.ServerEx(0x00A3).D(p.Me.ObjectId).D(1).D(First).D(0).D(0));
    }
}
