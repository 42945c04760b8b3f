/*
 * Runs duels between two characters from the question to the result. Challenge asks the other
 * side, Begin lists the duel and waits, Blow strikes and sets the timer for the next blow until
 * one side is down to a tenth, and End tells the result and heals both. Being in _duels is what
 * keeps a duel going: the timers check it, since End may have come in between.
 */
using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

/// <summary>Duels, to the last tenth of the strength; afterwards both are as well as before.</summary>
public sealed class DuelScene
{
    private const int ReadyMs = 3000, BlowMs = 1200;

    private sealed record Duel(World World, Character[] Fighters, int Party)
    {
        /// <summary>
        /// Takes a maker instead of a packet, so that each fighter is sent one of his own.
        /// </summary>
        public void Tell(Func<PacketWriter> packet) => Array.ForEach(Fighters, f => f.Player?.Send(packet()));
    }

    private readonly List<Duel> _duels = [];

    public static void Register(SceneTable on)
    {
        var scene = new DuelScene();
        on.Packet("D0:001B", (p, r) => { if (p.World.FindCharacter(r.ReadS()) is { } other) scene.Challenge(p.World, p.Me, other, r.ReadD()); });
        on.Answer("D0:001C", r => { r.Skip(8); return r.ReadD(); });
        on.Packet("D0:0045", (p, r) => scene.End(p.Me));
        // Whoever leaves is the loser; End does nothing for somebody without a duel.
        on.Leaving(p => scene.End(p.Me));
        on.Command("duel", (p, text) => scene.Challenge(p.World, p.Companion(), p.Me, 0));
        on.Offer(SceneTable.Townsfolk, "来切磋一下！", "duel");
    }

    private Duel? Of(Character who) => _duels.Find(d => d.Fighters.Contains(who));

    /// <summary>FE:004C  S who asks, D between parties</summary>
    private void Challenge(World world, Character who, Character other, int party)
    {
        if (who == other || Of(who) is not null || Of(other) is not null) return;
        world.Ask(other, "D0:001C", Packet.ServerEx(0x004C).S(who.Name).D(party), yes =>
        {
            // Checked again, as either may have begun another duel while the question stood open.
            if (yes && Of(who) is null && Of(other) is null) Begin(new Duel(world, [who, other], party));
            else who.Player?.Tell($"{other.Name} 不想决斗。");
        });
    }

    /// <summary>FE:004D  ready; FE:004E  started: D between parties</summary>
    private void Begin(Duel duel)
    {
        _duels.Add(duel);
        duel.Tell(() => Packet.ServerEx(0x004D).D(duel.Party));
        TellGauges(duel);
        duel.World.After(ReadyMs, () =>
        {
            if (!_duels.Contains(duel)) return;
            duel.Tell(() => Packet.ServerEx(0x004E).D(duel.Party));
            Blow(duel, 0);
        });
    }

    /// <summary>FE:0050  S name, D object id, D class, D level, D hp, D max hp, D mp, D max mp, D cp, D max cp</summary>
    private static void TellGauges(Duel duel)
    {
        // Both sides get the gauges of both, four packets each time.
        foreach (var f in duel.Fighters)
            duel.Tell(() => Packet.ServerEx(0x0050).S(f.Name).D(f.ObjectId).D(f.ClassId).D(f.Level).D(f.Hp)
                .D(f.MaxHp).D(f.Mp).D(f.MaxMp).D(f.MaxHp / 2).D(f.MaxHp / 2));
    }

    /// <summary>They strike in turn.</summary>
    private void Blow(Duel duel, int turn)
    {
        if (!_duels.Contains(duel)) return;
        var (who, other) = (duel.Fighters[turn % 2], duel.Fighters[(turn + 1) % 2]);
        var damage = other.MaxHp / 12 + duel.World.Random.Next(other.MaxHp / 12);
        // Stopping exactly at the tenth is what lets the equality test below end the duel. With a
        // MaxHp of 1200 a blow takes 100 to 199 and the floor is 120, so a fighter at full health
        // falls after 6 to 11 blows.
        other.Hp = Math.Max(other.MaxHp / 10, other.Hp - damage);
        who.FaceTo(other.X, other.Y);
        duel.World.Broadcast(who, Packets.Blow(who, other, damage));
        duel.World.Broadcast(other, Packets.Status(other));
        TellGauges(duel);
        if (other.Hp == other.MaxHp / 10) End(other);
        else duel.World.After(BlowMs, () => Blow(duel, turn + 1));
    }

    /// <summary>FE:004F  over: D between parties</summary>
    private void End(Character loser)
    {
        if (Of(loser) is not { } duel) return;
        // Off the list first: a blow still waiting then does nothing, and both are free for a new
        // challenge.
        _duels.Remove(duel);
        duel.Tell(() => Packet.ServerEx(0x004F).D(duel.Party));
        foreach (var f in duel.Fighters)
        {
            f.Player?.Tell(f == loser ? "这次你输了。" : $"你赢了 {loser.Name}！");
            // Both end at full health, even one who began the duel wounded.
            f.Hp = f.MaxHp;
            duel.World.Broadcast(f, Packets.Status(f));
        }
    }
}
