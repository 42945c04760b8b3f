namespace Zq.State.Skills;

/// <summary>A skill that can be learned.</summary>
/// <param name="Level">The level that would be learned.</param>
/// <param name="Sp">What it costs in skill points.</param>
/// <param name="Req">The requirement as the server sends it.</param>
public readonly record struct LearnRow(int Id, int Level, int MaxLevel, int Sp, int Req);

/// <summary>The skill trainer's window.</summary>
public sealed class AcquireSkillState : WindowState
{
    public bool Open;

    /// <summary>What kind of list this is; every request names it.</summary>
    public int Type;

    public readonly List<LearnRow> List = [];

    /// <summary>The skill last asked about.</summary>
    public int InfoId, InfoLevel, InfoSp;

    /// <summary>The items that learning it takes.</summary>
    public readonly List<(int ItemId, long Count)> InfoReq = [];
}
