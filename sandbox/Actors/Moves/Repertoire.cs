namespace Zq.Sandbox.Actors;

/// <summary>Which clips a figure has, under the names by which the game looks for them.</summary>
public static class Repertoire
{
    /// <summary>Units a second, as the stand-in servers have them.</summary>
    public const float PlayerWalk = 70, PlayerRun = 130, NpcWalk = 40, NpcRun = 115;

    /// <summary>Named what_stance_key, or what_key where the weapon makes no difference.</summary>
    public static IEnumerable<Motion> OfPlayer(Folk folk)
    {
        var puppet = new Puppet(folk.Physique);
        var rest = Stance.Standing(folk.Female);
        // Clips that all stances share keep the right hand so that a blade in it stays out of the ground.
        var armed = Stance.All[0].Resting(folk.Female);
        foreach (var stance in Stance.All)
        {
            var gait = new Gait(stance, folk.Female, puppet.Stride, PlayerWalk, PlayerRun);
            foreach (var move in Armed(stance, stance.Resting(folk.Female), gait).Concat(stance.Feats()))
                yield return puppet.Perform(move, $"_{stance.Name}_{folk.Key}");
        }
        Move[] shared =
        [
            Move.Idle("Wait_Shield", 4, armed with { Left = Stance.Bearing }),
            .. Casts.Of(folk.Key, armed), .. Repose.Harm(armed), .. Repose.Seated(rest), .. Repose.Swimming(puppet.Stride), .. Gestures.Of(rest),
        ];
        foreach (var move in shared) yield return puppet.Perform(move, "_" + folk.Key);
    }

    /// <summary>The clips of one stance under their bare names.</summary>
    public static IEnumerable<Motion> OfNpc(Physique physique, bool female, Stance stance, Posture rest)
    {
        var puppet = new Puppet(physique);
        Move[] moves =
        [
            .. Armed(stance, rest, new(stance, female, puppet.Stride, NpcWalk, NpcRun)), .. Repose.Harm(rest),
            .. Casts.Of("", rest).Where(move => move.Name is "CastMid" or "MagicShot"),
        ];
        var greetings = Gestures.Of(rest).Where(move => move.Name is "Social_nod" or "Social_bow").Select(move => puppet.Perform(move, "_npc"));
        return moves.Select(move => puppet.Perform(move)).Concat(greetings);
    }

    private static Move[] Armed(Stance stance, Posture rest, Gait gait) =>
        [Move.Idle("Wait", 4, rest), gait.Walk(), gait.Run(), Move.Idle("AtkWait", 2, stance.Guard, 1.6f), .. Enumerable.Range(0, 3).Select(stance.Attack)];
}
