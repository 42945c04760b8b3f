namespace Zq.Actor.Presence;

/// <summary>The skills that only load a soulshot or a spiritshot into a weapon. Nobody acts them out.</summary>
public static class ShotSkills
{
    public const int Soul = 1, Spirit = 2;

    /// <summary>0 for any other skill.</summary>
    public static int Kind(int skillId) => skillId switch
    {
        2033 or 2039 or (>= 2150 and <= 2154) => Soul,
        2008 or 2009 or 2047 or 2061 or (>= 2155 and <= 2164) => Spirit,
        _ => 0,
    };

    public static bool IsShot(int skillId) => Kind(skillId) != 0;
}
