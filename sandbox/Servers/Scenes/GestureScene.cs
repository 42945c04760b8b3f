/*
 * Lets two characters perform a social action together once the one who is asked agrees. Register
 * wires each gesture both ways, with the player asking his companion or the companion asking him,
 * and both end in Propose. That asks through World.Ask, has the partner walk up, then turns the
 * two towards each other and shows the gesture to those around.
 */
using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>What two do together, and recommendations.</summary>
public static class GestureScene
{
    /// <summary>By social action; how the town's players ask for it.</summary>
    private static readonly (int Id, string Words, string Command)[] Gestures = [(16, "互相行个礼", "bow"), (17, "击个掌！", "highfive"), (18, "跳支舞吧", "dance")];

    public static void Register(SceneTable on)
    {
        foreach (var (id, words, command) in Gestures)
        {
            // The action number is offset, but Propose and its packets carry the bare id, such as
            // 16 for the bow.
            on.Action(Actions.FirstSocial + id, p => Propose(p.World, p.Me, p.Companion(), id));
            // Here the companion asks and the player has to answer, the reverse of the action
            // above.
            on.Command(command, (p, text) => Propose(p.World, p.Companion(), p.Me, id));
            on.Offer(SceneTable.Townsfolk, words, command);
        }
        // The answer is the second D of the reply, so the first four bytes are passed over.
        on.Answer("D0:007A", r => { r.Skip(4); return r.ReadD(); });
        on.Packet("D0:007E", (p, r) => { if (p.World.Creatures.GetValueOrDefault(r.ReadD()) is Character other) p.Tell($"你推荐了 {other.Name}。"); });
    }

    /// <summary>FE:00BB  D gesture, D who asks; FE:00C1  D who turns, D heading; 27  D who, D gesture</summary>
    private static void Propose(World world, Character who, Character other, int gesture) =>
        world.Ask(other, "D0:007A", Packet.ServerEx(0x00BB).D(gesture).D(who.ObjectId), yes =>
        {
            if (!yes) who.Player?.Tell($"{other.Name} 摇了摇头。");
            else world.Approach(other, who, 30, () =>
            {
                foreach (var (one, partner) in new[] { (who, other), (other, who) })
                {
                    // FaceTo must come before the broadcasts, since the first of them sends the
                    // heading it sets.
                    one.FaceTo(partner.X, partner.Y);
                    world.Broadcast(one, Packet.ServerEx(0x00C1).D(one.ObjectId).D(one.Heading));
                    world.Broadcast(one, Packet.Op(0x27).D(one.ObjectId).D(gesture));
                }
            });
        });
}
