namespace Zq.State.Objects;

/// <summary>The own character's numbers beyond what other players see, as the server sends them.</summary>
public sealed class MyStats
{
    public long Exp;

    /// <summary>The completed share of the current level, 0 to 1.</summary>
    public double ExpPct;

    public int Str, Dex, Con, Int, Wit, Men;
    public int Sp;
    public int CurLoad, MaxLoad;
    public int PAtk, AtkSpd, PDef, Evasion, Accuracy, Critical, MAtk, CastSpd, MDef;
    public int PvpFlag, Karma;
    public int RunSpd, WalkSpd;
    public string Title = "";
    public int ClanId, ClanCrest, AllyId;
    public int PkKills, PvpKills;

    /// <summary>Recommendations left to give, and received.</summary>
    public int RecLeft, RecHave;

    public int InventoryLimit = 80;
    public int ClassId;
    public int MaxCp, CurCp;
    public int Fame;
    public int Vitality;
    public int PledgeClass;
    public int NameColor;
    public bool Noble, Hero, IsGm;

    /// <summary>0 to 5; -2 for none.</summary>
    public int AttackElement = -2;

    public int AttackElementValue;
    public readonly int[] DefenseElement = new int[6];

    /// <summary>The object id of the item worn in each of the 26 equipment slots.</summary>
    public readonly int[] PaperdollObjectId = new int[26];

    /// <summary>The share of the greatest load that is carried; above 1 when overloaded.</summary>
    public double LoadShare => MaxLoad > 0 ? (double)CurLoad / MaxLoad : 0;

    /// <summary>Grows with every change; readers compare it with the value that they last drew.</summary>
    public int Version;
}
