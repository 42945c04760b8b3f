using Zq.Actor.Model;
using Zq.State.Objects;

namespace Zq.Actor.Presence;

/// <summary>Everything that must be read before a creature can be shown: body, clothes, hair and weapons.</summary>
public static class ActorFiles
{
    /// <summary>Sets the workers going; what is there or asked for is left alone.</summary>
    public static void Prefetch(WorldObject o, bool isMe)
    {
        if (o is NpcObject npc) NpcModels.Prefetch(npc.NpcId);
        if (o is PlayerObject p)
        {
            var race = RaceModels.Key(p);
            RaceModels.Prefetch(race);
            ArmorModels.Prefetch(race, ArmorModels.DressList(p, isMe));
            ArmorModels.PrefetchLook(race, p.HairStyle, p.HairColor, p.Face);
        }
        var (right, left) = ActorView.HeldBy(o, isMe);
        WeaponModels.Prefetch(right);
        WeaponModels.Prefetch(left);
    }

    public static bool Loading(WorldObject o, bool isMe)
    {
        if (o is NpcObject npc && NpcModels.Loading(npc.NpcId)) return true;
        if (o is PlayerObject p && RaceModels.Key(p) is var race && (RaceModels.Loading(race) || ArmorModels.Loading(race))) return true;
        var (right, left) = ActorView.HeldBy(o, isMe);
        return WeaponModels.Loading(right) || WeaponModels.Loading(left);
    }
}
