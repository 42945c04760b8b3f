using Zq.Actor.Model;
using Zq.State.Objects;

namespace Zq.Actor.Presence;

/// <summary>Everything that must be read before a creature can be shown: body, clothes, hair and weapons.</summary>
public static class ActorFiles
{
    /// <summary>Sets the workers going; what is there or asked for is left alone. The own character's files don't wait behind a crowd's.</summary>
    public static Task Prefetch(WorldObject o, bool isMe)
    {
        var (right, left) = ActorView.HeldBy(o, isMe);
        var body = o switch
        {
            NpcObject npc => NpcModels.Prefetch(npc.NpcId),
            PlayerObject p when RaceModels.Key(p) is var race => Task.WhenAll(RaceModels.Prefetch(race, isMe),
                ArmorModels.Prefetch(race, ArmorModels.DressList(p, isMe), isMe), ArmorModels.PrefetchLook(race, p.HairStyle, p.HairColor, p.Face, isMe)),
            _ => Task.CompletedTask,
        };
        return Task.WhenAll(body, WeaponModels.Prefetch(right, isMe), WeaponModels.Prefetch(left, isMe));
    }

    /// <summary>
    /// To be asked in every frame until it is true, which costs nothing while the workers read. When they are done it looks again:
    /// he may have changed his clothes meanwhile.
    /// </summary>
    /// <param name="reading">The caller's, from one call to the next; null at first.</param>
    public static bool AreRead(WorldObject o, bool isMe, ref Task? reading) =>
        reading is not { IsCompleted: false } && (reading = Prefetch(o, isMe)).IsCompleted;
}
