namespace Zq.Actor.Presence;

/// <summary>When each cast clip reaches the pose in which a buff is held.</summary>
public static class CastPeaks
{
    // Seconds; 0 where it was never measured.
    private static readonly (string Key, float Short, float Mid, float Long)[] ByRace =
    [
        ("FDarkElf", 0.24f, 0.85f, 3.13f),
        ("FDwarf", 0.78f, 1.8f, 3.8f),
        ("FElf", 0.24f, 1.8f, 1.61f),
        ("FFighter", 0.62f, 1.44f, 3.42f),
        ("FTirhan", 0.58f, 0.85f, 3.13f),
        ("FMagic", 0.6f, 0, 0),
        ("FOrc", 0.78f, 2.3f, 2.94f),
        ("FShaman", 0.38f, 1.03f, 0.95f),
        ("MDarkElf", 0.7f, 1.62f, 3.32f),
        ("MDwarf", 0.78f, 1.8f, 3.8f),
        ("MElf", 0.34f, 1.48f, 0.95f),
        ("MFighter", 0.34f, 1.53f, 3.32f),
        ("MMagic", 0.74f, 1.75f, 3.77f),
        ("MOrc", 0.48f, 0.76f, 2.09f),
        ("MShaman", 0.44f, 0.83f, 0),
    ];

    private static readonly Dictionary<string, float> ByClip = ByRace
        .SelectMany(r => new (string Clip, float Peak)[] { ("CastShort_" + r.Key, r.Short), ("CastMid_" + r.Key, r.Mid), ("CastLong_" + r.Key, r.Long) })
        .Where(row => row.Peak > 0)
        .ToDictionary(StringComparer.OrdinalIgnoreCase);

    /// <summary>Seconds into the clip; −1 when unknown.</summary>
    public static float Of(string? clip) => ByClip.GetValueOrDefault(clip ?? "", -1);
}
