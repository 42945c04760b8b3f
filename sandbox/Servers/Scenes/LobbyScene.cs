/*
 * Handles an account's characters before and after play. Create checks a request, fits out the
 * character and adds it to the account; Select stores the choice in p.Selected, and Enter needs
 * that choice to send the character's state and put it into the world. Restart and Logout both
 * take the player out of the world, the first returning him to the list and the second ending the
 * connection.
 */
using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>The characters of an account: list, create, delete, select, enter, leave.</summary>
public static class LobbyScene
{
    private const int MostCharacters = 7;

    public static void Register(SceneTable on)
    {
        on.Packet("13", (p, r) => p.Send(Templates()));
        on.Packet("D0:0036", (p, r) => p.Send(Packets.CharacterList(p.Account)));
        on.Packet("0C", Create);
        on.Packet("0D", Delete);
        on.Packet("12", Select);
        on.Packet("11", (p, r) => Enter(p));
        on.Packet("57", Restart);
        on.Packet("00", Logout);
    }

    private static PacketWriter Templates() => Packet.Op(0x0D).D(Catalog.Classes.Length)
        .Each(Catalog.Classes, (w, c) =>
        {
            w.D(c.Race).D(c.Id);
            // Walks the abilities in the shared packet order, with each value between the fixed
            // numbers 70 and 10.
            foreach (var ability in Packets.AbilityOrder) w.D(70).D(Catalog.Abilities(c.Id)[ability]).D(10);
        });

    /// <summary>0C  S name, D race, D female, D class, D x 6 -, D hair, D hair colour, D face</summary>
    private static void Create(Player p, PacketReader r)
    {
        var name = r.ReadS();
        // The race in the packet is passed over; of the two, only the class is taken from the
        // client.
        r.Skip(4);
        // Initializers run in the order written, so Female must stay before ClassId to match the
        // packet. An id is used up even when the request is refused below.
        var c = new Character { ObjectId = p.World.NewId(), Name = name, Female = r.ReadD() == 1, ClassId = r.ReadD(), X = Town.X, Y = Town.Y, Z = Town.Z };
        // Six D fields of four bytes each.
        r.Skip(24);
        (c.HairStyle, c.HairColor, c.Face) = (r.ReadD(), r.ReadD(), r.ReadD());

        // The first match wins: 1 for a full account, 3 for more than 16 characters, 4 for an
        // empty name, other signs than letters and digits, or an unknown class, 2 for a name in
        // use. A name of 17 signs with a dash therefore gives 3, not 4.
        var reason = p.Account.Characters.Count >= MostCharacters ? 1
            : name.Length > 16 ? 3
            : name.Length == 0 || !name.All(char.IsLetterOrDigit) || Catalog.Classes.All(k => k.Id != c.ClassId) ? 4
            : p.World.FindCharacter(name) is not null || p.Account.Characters.Any(o => o.Name == name) ? 2 : 0;
        if (reason != 0)
        {
            p.Send(Packet.Op(0x10).D(reason));
            return;
        }
        Equip(c);
        p.Account.Characters.Add(c);
        p.Send(Packet.Op(0x0F).D(1));
    }

    /// <summary>Enough to try everything that the town offers.</summary>
    private static void Equip(Character c)
    {
        const int OfItem = 1, OfSkill = 2, OfAction = 3;
        const int Sit = 0, Attack = 2, NextTarget = 4, PickUp = 5, Potion = 1301, ManaPotion = 1302;

        c.BeAt(1);
        (c.Heading, c.Sp) = (Town.StartHeading, 2000);
        // Depends on ClassId, which Create has already set; it decides the worn gear, the shots
        // and the skills.
        var mystic = Catalog.IsMystic(c.ClassId);
        var shot = mystic ? 2509 : 1835;
        foreach (var id in mystic ? new[] { 1004, 1121 } : [1001, 1102, 1103]) c.Items.Add(new Item(Catalog.Item(id)) { Worn = true });
        (int Id, int Count)[] bag =
        [
            (Catalog.Money, 500_000), (Potion, 20), (ManaPotion, 10), (1303, 3), (shot, 500), (1002, 1), (1304, 5), (1305, 2), (1401, 1), (1402, 30),
            (1403, 2), (801, 10), (985, 1), (1060, 1), (1601, 1),
        ];
        // Has to run before the bar is built, because its item shortcuts hold object ids of things
        // in the bag.
        foreach (var (id, count) in bag) c.Put(id, count);
        // The order matters: the first three land on the shortcut bar.
        int[] skills = mystic ? [1177, 1230, 1011, 1040, 146, 1320, 248] : [3, 16, 4, 141, 172, 1320, 248];
        foreach (var id in skills) c.Skills[id] = 1;

        (int, int, int) Thing(int id) => (OfItem, c.Provide(id).ObjectId, 0);
        (int, int, int)[] bar =
        [
            (OfAction, Attack, 0), (OfSkill, skills[0], 1), (OfSkill, skills[1], 1), (OfSkill, skills[2], 1), Thing(Potion), Thing(ManaPotion), Thing(shot),
            (OfAction, NextTarget, 0), (OfAction, PickUp, 0), (OfAction, Sit, 0),
        ];
        // The position in the array is the slot, from attack in 0 to sitting down in 9.
        foreach (var (slot, shortcut) in bar.Index()) c.Shortcuts[slot] = shortcut;
    }

    private static void Delete(Player p, PacketReader r)
    {
        var slot = r.ReadD();
        if (slot < 0 || slot >= p.Account.Characters.Count)
        {
            p.Send(Packet.Op(0x1E).D(1));
            return;
        }
        p.Account.Characters.RemoveAt(slot);
        // A contrary world sends the list before the confirmation, even if it is terse; otherwise
        // the list follows it, and a terse world leaves it out.
        if (p.World.Contrary) p.Send(Packets.CharacterList(p.Account));
        p.Send(Packet.Op(0x1D));
        if (!p.World.Contrary && !p.World.Terse) p.Send(Packets.CharacterList(p.Account));
    }

    private static void Select(Player p, PacketReader r)
    {
        var slot = r.ReadD();
        // A slot outside the list is ignored, and the earlier selection stays.
        if (slot < 0 || slot >= p.Account.Characters.Count) return;
        var c = p.Selected = p.Account.Characters[slot];
        p.Send(Packet.Op(0x0B).S(c.Name).D(c.ObjectId).S(c.Title).D(1).D(0).D(0)
            .D(c.Female ? 1 : 0).D(c.Race).D(c.ClassId).D(1).D((int)c.X).D((int)c.Y).D(c.Z).F(c.Hp).F(c.Mp).Zero(64));
    }

    private static void Enter(Player p)
    {
        // Entering without a selection does nothing.
        if (p.Selected is not { } me) return;
        p.Send(Packets.UserInfo(me));
        p.Send(Packet.Op(0x79).D(me.ObjectId).At(me).D(me.Heading)); // the own packet has no heading
        p.Send(Packets.Inventory(me, open: false));
        p.Send(Packets.SkillList(me));
        BookScene.SendAll(p);
        if (!p.World.Terse) p.Send(Packet.Op(0xF9).Zero(36));
        // The character joins the world before the scenes hear of it, after its own data has been
        // sent.
        p.World.Enter(p);
        p.World.Scenes.Entered(p);
    }

    private static void Restart(Player p, PacketReader r)
    {
        // Leaving comes first, so the character is out of the world before the list is shown
        // again.
        p.World.Leave(p);
        p.Send(Packet.Op(0x71).D(1));
        p.Send(Packets.CharacterList(p.Account));
    }

    private static void Logout(Player p, PacketReader r)
    {
        p.World.Leave(p);
        p.Send(Packet.Op(0x84));
        // The task is dropped on purpose of not waiting: the handler returns at once, with the
        // farewell already handed to Send.
        _ = p.Finish();
    }
}
