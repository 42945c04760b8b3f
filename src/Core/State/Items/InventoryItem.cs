namespace Zq.State.Items;

/// <summary>One item instance as the server describes it; never changed after it has been read, except that the offers of a trade add up.</summary>
public sealed class InventoryItem
{
    /// <summary>Values of <see cref="Type2"/>.</summary>
    public const int Weapon = 0, Armor = 1, Jewel = 2, QuestItem = 3, Other = 5;

    public int ObjectId;
    public int ItemId;
    public int Location;
    public long Count;

    /// <summary>Item class: 0 is a weapon, whose attack element counts; others have element defences.</summary>
    public int Type2;

    public bool Equipped;
    public int BodyPart;
    public int Enchant;
    public int Augmentation;
    public int Mana;
    public int Time;

    /// <summary>0 to 5; any other value means none.</summary>
    public int AttackElement;

    public int AttackElementPower;
    public readonly int[] ElementDefense = new int[6];

    /// <summary>What scrolls enchant and what breaks into crystals.</summary>
    public bool IsGear => Type2 is Weapon or Armor or Jewel;

    public override string ToString() =>
        $"#{ItemId}×{Count}{(Enchant > 0 ? $" +{Enchant}" : "")}{(Equipped ? "（穿着）" : "")}";
}
