using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers.Scenes;

/// <summary>What two do together, and recommendations.</summary>
public static class GestureScene
{
    private const int Bow = 16, HighFive = 17, Dance = 18;

    public static void Register(SceneTable on)
    {
        foreach (var gesture in new[] { Bow, HighFive, Dance }) on.Action(Actions.FirstSocial + gesture, p => Propose(p.World, p.Me, p.Companion(), gesture));
        on.Answer("D0:007A", r => { r.Skip(4); return r.ReadD(); });
        on.Packet("D0:007E", (p, r) => { if (p.World.Creatures.GetValueOrDefault(r.ReadD()) is Character other) p.Tell($"你推荐了 {other.Name}。"); });
        on.Command("highfive", (p, text) => Propose(p.World, p.Companion(), p.Me, HighFive));
        on.Offer(SceneTable.Townsfolk, "击个掌！", "highfive");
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
                    one.FaceTo(partner.X, partner.Y);
                    world.Broadcast(one, Packet.ServerEx(0x00C1).D(one.ObjectId).D(one.Heading));
                    world.Broadcast(one, Packet.Op(0x27).D(one.ObjectId).D(gesture));
                }
            });
        });
}
