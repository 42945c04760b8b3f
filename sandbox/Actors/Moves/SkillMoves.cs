using System.Text;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Actors;

/// <summary>The two tables that say how a skill is acted: a letter for each skill, and clips for each body, grip and letter.</summary>
public static class SkillMoves
{
    /// <summary>A letter, the motifs of the icons of its skills, and its clips, the first of which is drawn out. {0} is the stance.</summary>
    private static readonly (string Letter, string Motifs, string Clips)[] _letters =
    [
        ("S", "slash shot smash", "SpAtkReady_{0}>SpAtk01_{0}"),
        ("U", "stab fishing", "SpAtkReady_{0}>SpAtk02_{0}"),
        ("V", "dance", "SpAtkReady_{0}>SpAtk03_{0}"),
        ("C", "water wind dark light curse", "CastMid>MagicShot"),
        ("E", "fire earth", "CastMid>MagicThrow"),
        ("D", "heal bless", "CastMid>CastEnd"),
        ("A", "summon", "CastLong>MagicNoTarget"),
        ("X", "roar song", "CastShort>MagicNoTarget"),
        ("f", "taunt", "CastShort>MagicShot"),
    ];

    /// <summary>Skills that hit all round, whatever their icons show.</summary>
    private static readonly int[] _whirls = [11, 44];

    public static string Letters()
    {
        var text = new StringBuilder("# 技能\t字母\n");
        foreach (var skill in Skills.All.Where(skill => !skill.Passive))
        {
            string motif = skill.Icon.Split('_')[1];
            string? letter = _whirls.Contains(skill.Id) ? "V" : _letters.FirstOrDefault(row => row.Motifs.Split(' ').Contains(motif)).Letter;
            if (letter != null) text.Append($"{skill.Id}\t{letter}\n");
        }
        return text.ToString();
    }

    public static string Sequences()
    {
        var text = new StringBuilder("# 职业\t武器\t字母\t拉长段\t动作\n");
        foreach (var folk in Folk.All)
            foreach (var (letter, _, clips) in _letters)
                for (int grip = 0; grip <= (clips.Contains('{') ? 10 : 0); grip++)
                {
                    var steps = string.Format(clips, Stance.Of(grip).Name).Split('>').Select(clip => $"{clip}_{folk.Key}");
                    text.Append($"{folk.Key}\t{grip}\t{letter}\t0\t{string.Join('>', steps)}\n");
                }
        return text.ToString();
    }
}
