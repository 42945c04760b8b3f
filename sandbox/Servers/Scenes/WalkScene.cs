using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers.Scenes;

/// <summary>Walking, sitting, running, gestures, teleports.</summary>
public static class WalkScene
{
    private static readonly (string Name, int X, int Y)[] Places =
    [
        ("广场", 0, 0), ("南门外", 200, 1450), ("海滩", -2600, 900), ("灯塔", -4450, 2700), ("神庙", 2350, 1330), ("磨坊", 1250, -3650), ("野地", 5300, 1400),
        ("林中遗迹", 1500, 8200), ("山口", 13600, -600), ("湖边", 22000, 2600), ("鹿隐村", 6200, 23500), ("花海神社", 29600, 26150),
    ];

    public static IEnumerable<string> PlaceNames => Places.Select(place => place.Name);

    public static void Register(SceneTable on)
    {
        on.Packet("0F", Move);
        on.Packet("59", (p, r) => { }); // the client's own idea of where it is
        on.Packet("3A", (p, r) => p.World.Look(p));
        on.Packet("56", (p, r) => Act(p, r.ReadD()));
        on.Command("go", Go);
    }

    /// <summary>0F  D x, D y, D z, D own x, D own y, D own z, D 1</summary>
    private static void Move(Player p, PacketReader r)
    {
        if (p.Selected is not { Dead: false, Sitting: false, StoreType: 0 } me)
        {
            p.Send(Packet.Op(0x1F));
            return;
        }
        me.Enemy = null;
        p.World.Walk(me, r.ReadD(), r.ReadD());
    }

    private static void Act(Player p, int action)
    {
        var me = p.Me;
        switch (action)
        {
            case 0:
                p.World.Halt(me);
                me.Sitting = !me.Sitting;
                p.World.Broadcast(p.Me, Packet.Op(0x29).D(me.ObjectId).D(me.Sitting ? 0 : 1).D((int)me.X).D((int)me.Y).D(me.Z));
                break;
            case 1:
                me.Running = !me.Running;
                p.World.Broadcast(p.Me, Packet.Op(0x28).D(me.ObjectId).D(me.Running ? 1 : 0).D(0));
                break;
            case > Actions.FirstSocial and <= Actions.FirstSocial + 15:
                p.World.Broadcast(p.Me, Packet.Op(0x27).D(me.ObjectId).D(action - Actions.FirstSocial));
                break;
            default:
                if (!p.World.Scenes.Act(p, action)) p.Send(Packet.Op(0x1F));
                break;
        }
    }

    /// <summary>Without a place: the list of them, as a page.</summary>
    private static void Go(Player p, string name)
    {
        var place = Array.Find(Places, place => place.Name == name);
        if (place.Name is null) TalkScene.Page(p, 0, "要去哪里？", [.. Places.Select(place => (place.Name, $"go {place.Name}"))]);
        else Teleport(p.World, p.Me, Town.X + place.X, Town.Y + place.Y);
    }

    public static void Teleport(World world, Creature who, double x, double y)
    {
        (who.X, who.Y, who.Z) = (x, y, World.GroundAt(x, y));
        (who.Moving, who.Enemy, who.OnArrival) = (false, null, null);
        if (who is Character { Player: { } player }) player.Seen.Clear(); // the client forgets everybody too
        world.Broadcast(who, Packet.Op(0x22).D(who.ObjectId).D((int)x).D((int)y).D(who.Z).D(0).D(who.Heading));
    }
}
