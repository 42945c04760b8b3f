using System.Collections.Concurrent;
using Zq.Sandbox.Actors;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Creatures;

/// <summary>What a server has to know of an NPC's model: its size, and the speeds at which its feet don't slide.</summary>
public sealed record Stature(float Radius, float Height, int WalkSpeed, int RunSpeed)
{
    private static readonly ConcurrentDictionary<int, Stature> _known = new();

    public static Stature Of(Npc npc) =>
        _known.GetOrAdd(npc.Id, id => Bestiary.All.TryGetValue(id, out var plan) ? plan.Measure(npc) : Of(Townsfolk.PhysiqueOf(id)));

    /// <param name="crown">How far the head reaches above its joint, on the pattern body.</param>
    public static Stature Of(Physique physique, float crown = 9) => new(
        9 * physique.Size * physique.Shoulders, physique.Skeleton().PlaceOf("Head").Y + crown * physique.Scale("Head").Y,
        (int)Repertoire.NpcWalk, (int)Repertoire.NpcRun);
}
