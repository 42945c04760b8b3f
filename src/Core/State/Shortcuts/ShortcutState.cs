using Zq.Net.Wire;

namespace Zq.State.Shortcuts;

public enum ShortcutType
{
    None = 0,
    Item = 1,
    Skill = 2,
    Action = 3,
    Macro = 4,
    Recipe = 5,
    Bookmark = 6,
}

/// <summary>One slot of the bar; never changed after it has been read.</summary>
public sealed class Shortcut
{
    private const int PageSize = 12;

    /// <summary>Page × 12 + position, both from 0.</summary>
    public int Slot;

    public ShortcutType Type;

    /// <summary>Of an item the object id; else the id of the skill, action, macro, recipe or bookmark.</summary>
    public int Id;

    /// <summary>Only skills have one.</summary>
    public int Level;

    /// <summary>The item's shared reuse group.</summary>
    public int ReuseGroup;

    public int Page => Slot / PageSize;
    public int Index => Slot % PageSize;

    public override string ToString() =>
        $"第{Page + 1}页第{Index + 1}格：{Type} {Id}{(Type == ShortcutType.Skill ? $" Lv{Level}" : "")}";
}

public sealed class ShortcutState
{
    /// <summary>By slot. The server confirms no deletion: who deletes a slot takes it out here too.</summary>
    public readonly Dictionary<int, Shortcut> Slots = [];

    public event Action? Changed;

    /// <summary>
    /// One record: D type, D slot, then for an item D object id, D -, D reuse group, 12 bytes -; for a skill D id, D level,
    /// C -, D -; for the other types D id, D -
    /// </summary>
    public static Shortcut Read(PacketReader r)
    {
        var shortcut = new Shortcut { Type = (ShortcutType)r.ReadD(), Slot = r.ReadD() };
        switch (shortcut.Type)
        {
            case ShortcutType.Item:
                shortcut.Id = r.ReadD();
                r.Skip(4);
                shortcut.ReuseGroup = r.ReadD();
                r.Skip(12);
                break;
            case ShortcutType.Skill:
                shortcut.Id = r.ReadD();
                shortcut.Level = r.ReadD();
                r.Skip(5);
                break;
            case >= ShortcutType.Action and <= ShortcutType.Bookmark:
                shortcut.Id = r.ReadD();
                r.Skip(4);
                break;
        }
        return shortcut;
    }

    internal void Raise() => Changed?.Invoke();
}
