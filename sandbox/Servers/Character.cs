using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>A player's character, or one of the town's own figures.</summary>
public sealed class Character : Creature
{
    public const int WeaponSlot = 5, HighestLevel = 85, MostVitality = 20_000;

    public Player? Player;
    public int ClassId;
    public bool Female;
    public int HairStyle, HairColor, Face;
    public string Title = "";
    public long Exp;
    public int Sp;
    public int Cp;
    public int Vitality = MostVitality;
    public int StoreType;
    public bool Hero;
    public int Karma;
    public bool Flagged;

    /// <summary>0xBBGGRR</summary>
    public int NameColor = 0xFFFFFF, TitleColor = 0xFFFF77;

    /// <summary>What is written over the store.</summary>
    public string Sign = "";

    public bool Strolls;
    public readonly List<Item> Items = [];

    /// <summary>The level by the skill's id, in the order of learning.</summary>
    public readonly OrderedDictionary<int, int> Skills = [];

    /// <summary>When a skill can be used again, by its id.</summary>
    public readonly Dictionary<int, DateTime> Cooldowns = [];

    /// <summary>The cast that is under way.</summary>
    public Cast? Casting;

    /// <summary>The item ids of the shots that are used by themselves.</summary>
    public readonly HashSet<int> AutoShots = [];

    /// <summary>The kinds of shot that the weapon holds for the next blow or spell.</summary>
    public readonly HashSet<ItemKind> Loaded = [];

    /// <summary>By slot: type, id, level.</summary>
    public readonly SortedDictionary<int, (int Type, int Id, int Level)> Shortcuts = [];

    /// <summary>By id, everything behind the id as the client sent it.</summary>
    public readonly SortedDictionary<int, byte[]> Macros = [];
    public int MacroRevision;

    /// <summary>How many of its prey have fallen, by the quest's id.</summary>
    public readonly OrderedDictionary<int, int> Quests = [];

    /// <summary>Skill id, level, end.</summary>
    public readonly List<(int Id, int Level, DateTime End)> Buffs = [];

    public readonly List<Dye> Dyes = [];

    public Party? Party;

    /// <summary>Empty for none.</summary>
    public string Clan = "";

    public readonly List<Character> Friends = [];

    /// <summary>The NPC that it rides on, 0 for none.</summary>
    public int Mount;

    /// <summary>The ship that carries it.</summary>
    public Ship? Aboard;

    public int Race => Catalog.Classes.First(c => c.Id == ClassId).Race;

    public int MaxCp => MaxHp / 2;

    public Item? Weapon => Worn(WeaponSlot);

    public int Power => (10 + Level * 3 + (Weapon?.Kind.Power ?? 0) + (Weapon?.Enchant ?? 0) * 2) * (Has(SkillRules.Might) ? 5 : 4) / 4;

    public int Defence => (40 + Level * 2 + Items.Count(i => i.Worn) * 7) * (Has(SkillRules.Guard) ? 5 : 4) / 4;

    /// <summary>1 for the usual pace of blows.</summary>
    public double AttackSpeed => Has(SkillRules.Haste) ? 1.33 : 1;

    public override int RunSpeed => (Mount != 0 ? 210 : 130) + (Has(SkillRules.Speed) ? 50 : 0);

    public Item? Worn(int slot) => Items.Find(i => i.Worn && i.Slot == slot);

    /// <summary>What the dyes add to an ability (<see cref="Data.Dyes.Abilities"/>).</summary>
    public int DyeBonus(int ability) => Dyes.Sum(dye => dye.BonusOf(ability));

    public int Ability(int ability) => Catalog.Abilities(ClassId)[ability] + DyeBonus(ability);

    /// <summary>Experience that a level begins with.</summary>
    public static long ExpOf(int level) => 70L * (level - 1) * (level - 1) * level;

    public double LevelShare => Math.Min(1, (double)(Exp - ExpOf(Level)) / (ExpOf(Level + 1) - ExpOf(Level)));

    public void Grow()
    {
        while (Level < HighestLevel && Exp >= ExpOf(Level + 1)) Level++;
        (MaxHp, MaxMp) = Catalog.IsMystic(ClassId) ? (90 + Level * 11, 90 + Level * 14) : (100 + Level * 14, 50 + Level * 9);
    }

    /// <summary>At the beginning of the level, and rested.</summary>
    public void BeAt(int level)
    {
        (Level, Exp) = (level, ExpOf(level));
        Grow();
        Rest();
    }

    public void Rest() => (Hp, Mp, Cp) = (MaxHp, MaxMp, MaxCp);

    private bool Has(HashSet<int> buffs) => Buffs.Count > 0 && Buffs.Exists(buff => buffs.Contains(buff.Id));
}
