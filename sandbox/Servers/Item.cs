using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

public sealed class Item(int objectId, Ware kind)
{
    public const int NoElement = -2;

    /// <summary>A character's packets carry it in one signed byte.</summary>
    public const int HighestEnchant = 127;

    private static int _lastId = 0x30000000; // apart from the creatures

    /// <summary>A new one.</summary>
    public Item(Ware kind, long count = 1) : this(Interlocked.Increment(ref _lastId), kind) => Count = count;

    public int ObjectId => objectId;
    public Ware Kind => kind;
    public long Count = 1;
    public int Enchant;

    /// <summary>What refining has added, two numbers in one; 0 for nothing.</summary>
    public int Augmentation;

    /// <summary>By element: what a weapon strikes with, or armour keeps off.</summary>
    public readonly int[] Elements = new int[6];

    public bool Worn;

    /// <summary>To another player or into storage.</summary>
    public bool MayGo => !Worn && kind.Class != ItemClass.Quest;

    /// <summary>Where it is worn: a ring may be on the other hand.</summary>
    public int Slot = kind.Slot;

    public int AttackElement => kind.Class == ItemClass.Weapon && Array.FindIndex(Elements, power => power > 0) is >= 0 and var element ? element : NoElement;

    public int AttackPower => AttackElement == NoElement ? 0 : Elements[AttackElement];

    public int DefenceOf(int element) => kind.Class == ItemClass.Weapon ? 0 : Elements[element];
}
