using System.Numerics;
using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>Walking, sitting, running, gestures, teleports.</summary>
public static class WalkScene
{
    private const int Shelter = 200;

    private static readonly (string Name, int X, int Y, string About)[] Places =
    [
        ("广场", 0, 0, "商店和导师"),
        ("南门外", 200, 1450, "1 级起的怪"),
        ("码头", -2900, 260, "渡船和飞空艇"),
        ("海滩", -2520, 1050, "1 级起的怪"),
        ("灯塔", -4350, 2620, "看海"),
        ("神庙", 2350, 1330, "祭司"),
        ("磨坊", 1250, -3650, "麦田"),
        ("野地", 5300, 1400, "1 级起的怪"),
        ("林中遗迹", 1500, 8200, "20 级起的怪"),
        ("山口", 13600, -600, "很危险"),
        ("湖边", 23100, 2900, "很危险"),
        ("鹿隐村", 6350, 23700, "山里的小村"),
        ("花海神社", 29300, 26120, "很危险"),
    ];

    public static IEnumerable<string> PlaceNames => Places.Select(place => place.Name);

    /// <summary>Round the places of arrival no monster begins a fight: whoever only came to look would be dead before he had seen anything.</summary>
    public static bool IsSheltered(Vector2 at) => Places.Any(place => Vector2.Distance(at, Town.At(place.X, place.Y)) < Shelter);

    public static void Register(SceneTable on)
    {
        on.Packet("0F", Move);
        on.Packet("59", (p, r) => { }); // the client's own idea of where it is
        on.Packet("3A", (p, r) => p.World.Arrive(p));
        on.Packet("56", (p, r) => Act(p, r.ReadD()));
        on.Command("go", Go);
        foreach (var npc in Npcs.All.Where(npc => npc is { Kind: NpcKind.Villager or NpcKind.Guard, Place: not "village" }))
            on.Offer(npc.Id, "送我回村里的广场", "go 广场");
    }

    /// <summary>0F  D x, D y, D z, D own x, D own y, D own z, D 1</summary>
    private static void Move(Player p, PacketReader r)
    {
        if (!SetOut(p)) return;
        if (p.Talking) TalkScene.ClosePage(p);
        p.World.GoTo(p.Me, new(r.ReadD(), r.ReadD()));
    }

    /// <summary>Ends what the player is doing, so that he can go somewhere; false when he cannot.</summary>
    public static bool SetOut(Player p)
    {
        if (p.Selected is not { Dead: false, StoreType: 0, Aboard: null } me)
        {
            p.Send(Packet.Op(0x1F));
            return false;
        }
        me.Enemy = null;
        CastScene.Cancel(p.World, me);
        p.World.Sit(me, false);
        return true;
    }

    private static void Act(Player p, int action)
    {
        var me = p.Me;
        switch (action)
        {
            case 0:
                var sitDown = !me.Sitting;
                if (!SetOut(p)) break;
                p.World.Halt(me, told: sitDown);
                p.World.Sit(me, sitDown);
                break;
            case 1:
                p.World.Run(me, !me.Running);
                break;
            case > Actions.FirstSocial and <= Actions.FirstSocial + 15:
                p.World.Broadcast(p.Me, Packet.Op(0x27).D(me.ObjectId).D(action - Actions.FirstSocial));
                break;
            default:
                if (!p.World.Scenes.Act(p, action)) p.Send(Packet.Op(0x1F));
                break;
        }
    }

    /// <summary>A place by its name, or "x y" from the square. Without either: the list of them, as a page.</summary>
    private static void Go(Player p, string text)
    {
        if (text.Number() is { } x && text.Number(1) is { } y) Teleport(p.World, p.Me, Town.At(x, y));
        else if (PlaceNames.Contains(text)) GoTo(p, text);
        else TalkScene.Page(p, 0, "※ 想回来，就用背包里的回城卷轴。", [.. Places.Select(to => ($"{to.Name}（{to.About}）", $"go {to.Name}"))], "要去哪里？");
    }

    public static void GoTo(Player p, string name) => Teleport(p.World, p.Me, PlaceOf(name));

    public static Vector2 PlaceOf(string name)
    {
        var (_, x, y, _) = Places.First(place => place.Name == name);
        return Town.At(x, y);
    }

    /// <summary>22  D who, D x, D y, D z, D 0, D heading</summary>
    public static void Teleport(World world, Character who, Vector2 to)
    {
        CastScene.Cancel(world, who);
        world.Sit(who, false);
        who.PlaceAt(to);
        (who.Moving, who.Enemy, who.OnArrival, who.Aboard) = (false, null, null, null);
        if (who.Player is { } player)
        {
            if (who.TargetId != 0 && !world.Terse) TalkScene.Untarget(player);
            who.TargetId = 0;
            player.Talking = false;
            player.Seen.Clear(); // the client forgets everybody too
        }
        world.Broadcast(who, Packet.Op(0x22).D(who.ObjectId).At(who).D(0).D(who.Heading));
    }
}
