using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>Anything that stands, walks and can be hit. Only the world's thread touches it.</summary>
public abstract class Creature
{
    public int ObjectId;
    public string Name = "";
    public double X, Y;
    public int Z;
    public int Heading;
    public int DestX, DestY;
    public bool Moving;
    public bool Running = true;
    public bool Sitting;
    public bool Dead;
    public int Level = 1;
    public int Hp, MaxHp, Mp, MaxMp;
    public int TargetId;
    public int RunSpeed = 130, WalkSpeed = 70;

    /// <summary>What it does when it gets there; forgotten when it is sent elsewhere.</summary>
    public Action? OnArrival;

    /// <summary>Whom it fights and when it may strike again.</summary>
    public Creature? Enemy;
    public DateTime NextBlow;

    public double DistanceTo(Creature other) => Math.Sqrt((X - other.X) * (X - other.X) + (Y - other.Y) * (Y - other.Y));

    public void FaceTo(double x, double y) => Heading = (int)(Math.Atan2(y - Y, x - X) / Math.Tau * 65536) & 0xFFFF;
}

/// <summary>A villager, a guard or a monster of the sample tables.</summary>
public sealed class NpcCreature : Creature
{
    public readonly Npc Row;

    /// <summary>Where it belongs, and how far it strays.</summary>
    public readonly int HomeX, HomeY, Stray;

    public NpcCreature(Npc row, int x, int y, int stray)
    {
        (Row, HomeX, HomeY, Stray) = (row, x, y, stray);
        (Name, Level, Running) = (row.Name, row.Level, false);
        Hp = MaxHp = (40 + row.Level * 16) * (row.Kind == NpcKind.Boss ? 15 : 1);
    }

    public bool IsMonster => Row.Kind is NpcKind.Monster or NpcKind.Boss;
}

public sealed class Item(int objectId, ItemKind kind)
{
    private static int _lastId = 0x30000000; // apart from the creatures

    /// <summary>A new one.</summary>
    public Item(ItemKind kind, long count = 1) : this(Interlocked.Increment(ref _lastId), kind) => Count = count;

    public int ObjectId => objectId;
    public ItemKind Kind => kind;
    public long Count = 1;
    public int Enchant;

    /// <summary>What refining has added, two numbers in one; 0 for nothing.</summary>
    public int Augmentation;

    public bool Worn;
}

/// <summary>A player's character, or one of the town's own figures.</summary>
public sealed class Character : Creature
{
    public Player? Player;
    public int ClassId;
    public bool Female;
    public int HairStyle, HairColor, Face;
    public string Title = "";
    public long Exp;
    public int Sp;
    public int StoreType;

    /// <summary>What is written over the store.</summary>
    public string Sign = "";

    public bool Strolls;
    public readonly List<Item> Items = [];
    public readonly List<int> Skills = [];

    /// <summary>By slot: type, id, level.</summary>
    public readonly SortedDictionary<int, (int Type, int Id, int Level)> Shortcuts = [];

    /// <summary>By id, everything behind the id as the client sent it.</summary>
    public readonly SortedDictionary<int, byte[]> Macros = [];
    public int MacroRevision;

    public readonly List<int> Quests = [];

    /// <summary>Skill id, level, end.</summary>
    public readonly List<(int Id, int Level, DateTime End)> Buffs = [];

    public Scenes.Party? Party;

    /// <summary>Empty for none.</summary>
    public string Clan = "";

    public readonly List<Character> Friends = [];

    /// <summary>The NPC that it rides on, 0 for none.</summary>
    public int Mount;

    public int Race => Catalog.Classes.First(c => c.Id == ClassId).Race;

    public Item? Worn(int slot) => Items.Find(i => i.Worn && i.Kind.Slot == slot);

    /// <summary>Experience that a level begins with.</summary>
    public static long ExpOf(int level) => 70L * (level - 1) * (level - 1) * level;

    public double LevelShare => (double)(Exp - ExpOf(Level)) / (ExpOf(Level + 1) - ExpOf(Level));

    public void Grow()
    {
        while (Exp >= ExpOf(Level + 1)) Level++;
        MaxHp = 100 + Level * 14;
        MaxMp = 50 + Level * 9;
    }
}
