namespace Zq.State.Attribute;

/// <summary>The windows that give an item an element and take it away.</summary>
public sealed class AttributeState : WindowState
{
    /// <summary>By element number; any other number is no element.</summary>
    public static readonly string[] Names = ["火", "水", "风", "地", "圣", "暗"];

    public bool EnchantOpen;
    public int StoneItemId;

    /// <summary>The stone's element; -1 for none.</summary>
    public int Element = -1;

    /// <summary>How far this stone can raise it.</summary>
    public int MaxLevel;

    /// <summary>What the last stone added; -1 for none since the window opened.</summary>
    public int LastAdded = -1;

    public DateTime ResultAt;
    public readonly Deed Enchanting = new();

    public bool RemoveOpen;

    /// <summary>The items whose element can be removed, by object id.</summary>
    public readonly List<(int ObjectId, long Price)> Removable = [];

    public int LastRemovedObj;

    /// <summary>-1 for none since the window opened.</summary>
    public int LastRemovedElement = -1;

    public DateTime RemovedAt;
}
