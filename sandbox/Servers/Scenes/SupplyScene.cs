/*
 * Ties item ids to what happens when a player uses them: instant and slow healing, buffs, travel,
 * vitality and a box of presents. Register walks the tables once and gives the scene table a
 * handler for each row, so another potion, tonic or scroll of a known sort needs only a row. The
 * handlers spend the item first and then apply its effect, except for the travel scrolls, which
 * are spent in a cast's callback.
 */
using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>What is used up on the spot: potions, scrolls and boxes.</summary>
public static class SupplyScene
{
    private const int Healing = 2300, Refreshing = 2301, WayHome = 2304, Recall = 306;
    private const int SlowPotion = 612, VitalityPotion = 614;

    /// <summary>What a potion gives back, in percent.</summary>
    private static readonly (int Item, int Hp, int Mp)[] Draughts =
    [
        (1301, 45, 0), (1302, 0, 45), (600, 30, 0), (601, 60, 0), (602, 100, 0), (603, 0, 30), (604, 0, 60), (605, 10, 0), (606, 20, 0), (607, 20, 0),
        (613, 100, 100),
    ];

    /// <summary>
    /// The second number is both the skill that is flashed and the buff that Strengthen gives for
    /// 600 seconds.
    /// </summary>
    private static readonly (int Item, int Buff)[] Tonics =
        [(608, 2302), (609, 2303), (610, 324), (611, 320), (615, 330), (638, 1040), (639, 320), (640, 329), (641, 322), (642, 326)];

    private static readonly (int Item, string Place)[] Returns =
        [(1303, "广场"), (630, "广场"), (631, "广场"), (632, "鹿隐村"), (633, "鹿隐村"), (634, "山口"), (635, "广场")];

    private static readonly (int Item, int Count)[] Presents = [(608, 5), (609, 5), (SlowPotion, 3), (1202, 2), (1201, 2), (584, 1), (1046, 1), (981, 10)];

    public static void Register(SceneTable on)
    {
        foreach (var (id, hp, mp) in Draughts) on.Use(id, (p, item) => Drink(p, item, hp, mp));
        foreach (var (id, buff) in Tonics) on.Use(id, (p, item) => Strengthen(p, item, buff));
        foreach (var (id, place) in Returns) on.Use(id, (p, item) => Return(p, item, place));
        on.Use(SlowPotion, Sip);
        on.Use(VitalityPotion, Revitalize);
        on.Use(ItemKind.GiftBox, Unwrap);
        on.Effect(Recall, p => WalkScene.GoTo(p, "广场"));
        on.Command("regen", (p, text) => Sip(p, p.Me.Provide(SlowPotion)));
    }

    /// <summary>
    /// The percentages are taken of the drinker's maximum: item 601 with (60, 0) asks for 600 HP
    /// when MaxHp is 1000. A potion that restores both, such as 613, shows the healing flash,
    /// because the choice looks at hp alone.
    /// </summary>
    private static void Drink(Player p, Item potion, int hp, int mp)
    {
        p.Me.UseUp(potion);
        CastScene.Flash(p.World, p.Me, hp > 0 ? Healing : Refreshing);
        HealthScene.Restore(p.World, p.Me, p.Me.MaxHp * hp / 100, p.Me.MaxMp * mp / 100);
    }

    /// <summary>FE:0001  D 1, D seconds, D seconds between ticks, F amount; FA  D skill, D level, D seconds</summary>
    private static void Sip(Player p, Item soup)
    {
        const int Seconds = 15, Tick = 3;
        var (me, amount) = (p.Me, p.Me.MaxHp / 8);
        me.UseUp(soup);
        CastScene.Flash(p.World, me, Healing);
        p.Send(Packet.ServerEx(0x0001).D(1).D(Seconds).D(Tick).F(amount));
        p.Send(Packet.Op(0xFA).D(Healing).D(1).D(Seconds));
        // Ticks fall at 3, 6, 9, 12 and 15 seconds, so five of them give back about five eighths
        // of the maximum. The amount was fixed at the first sip; a MaxHp that changes later does
        // not alter it.
        for (var second = Tick; second <= Seconds; second += Tick) p.World.After(second * 1000, () => HealthScene.Restore(p.World, me, amount));
    }

    private static void Strengthen(Player p, Item tonic, int buff)
    {
        p.Me.UseUp(tonic);
        CastScene.Flash(p.World, p.Me, buff);
        HealthScene.Bless(p.World, p.Me, buff, seconds: 600);
    }

    private static void Revitalize(Player p, Item potion)
    {
        p.Me.UseUp(potion);
        p.Tell(Message.VitalityUp);
        SetVitality(p, Character.MostVitality);
    }

    /// <summary>FE:00A0  D points</summary>
    public static void SetVitality(Player p, int points)
    {
        // Clamped before it is stored, so the client is sent the same value that is kept.
        p.Me.Vitality = Math.Clamp(points, 0, Character.MostVitality);
        p.Send(Packet.ServerEx(0x00A0).D(p.Me.Vitality));
        p.World.Show(p.Me);
    }

    /// <summary>The scroll is only spent when it has been read to its end.</summary>
    private static void Return(Player p, Item scroll, string place)
    {
        if (!WalkScene.SetOut(p)) return;
        // The scroll may be gone by the time the callback runs, so the journey depends on UseUp
        // succeeding at that moment.
        CastScene.Begin(p, new Cast(Skills.Get(WayHome), 1, p.Me) { Instead = () => { if (p.Me.UseUp(scroll)) WalkScene.GoTo(p, place); } });
    }

    private static void Unwrap(Player p, Item box)
    {
        p.Me.UseUp(box);
        foreach (var (item, count) in Presents) p.Receive(item, count);
    }
}
