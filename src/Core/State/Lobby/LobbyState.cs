namespace Zq.State.Lobby;

/// <summary>One character of the account's list.</summary>
public sealed class CharSlot
{
    /// <summary>Place in the list, from 0: what the select and delete requests send.</summary>
    public int Slot;

    public int ObjectId;

    /// <summary>1 is female.</summary>
    public int Sex;

    public int Race;
    public int BaseClass;
    public int ClassId;
    public int Level;
    public int X, Y, Z;
    public int HairStyle, HairColor, Face;

    /// <summary>Until the character is deleted; below 1 when no deletion is pending.</summary>
    public int DeleteSeconds;

    public int WeaponEnchant;
    public string Name = "";
    public double Hp, Mp, MaxHp, MaxMp;
    public long Exp;

    /// <summary>The character that was last in the world.</summary>
    public bool LastUsed;

    /// <summary>The item id shown in each of the 26 equipment slots; 7 is the right hand, 8 the left.</summary>
    public readonly int[] Paperdoll = new int[26];

    public override string ToString() => $"{Name} Lv{Level} 职业{ClassId} @({X},{Y},{Z})";
}

/// <summary>The account's characters on this server, and what became of creating, deleting and selecting one.</summary>
public sealed class LobbyState
{
    public readonly List<CharSlot> Characters = [];

    /// <summary>How many characters the account may have.</summary>
    public int MaxCharacters;

    /// <summary>The character that the server last confirmed; none until then.</summary>
    public CharSlot? Selected;

    /// <summary>Each ends with a new list. A deletion names only a slot, and the slots move up: until then the old list may take another character.</summary>
    public readonly Deed Creation = new(), Deletion = new(patience: 30);

    /// <summary>When to ask for the new list, unless it comes by itself.</summary>
    public DateTime? ListDue;

    public event Action? ListChanged;
    public event Action<CharSlot>? CharacterSelected;
    public event Action? Created;

    /// <summary>The reason; <see cref="CreateFailText"/> words it.</summary>
    public event Action<int>? CreateFailed;

    public event Action<int>? DeleteFailed;

    public static string CreateFailText(int reason) => reason switch
    {
        1 => "角色已满，请先删掉一个",
        2 => "这个名字已经有人用了",
        3 => "名字太长（最多 16 个字）",
        4 => "名字不合规定",
        5 => "这个服务器不能建角色",
        6 => "这个服务器不能建新角色",
        _ => "建角失败",
    };

    internal void RaiseList() => ListChanged?.Invoke();
    internal void RaiseSelected(CharSlot slot) => CharacterSelected?.Invoke(slot);
    internal void RaiseCreated() => Created?.Invoke();
    internal void RaiseCreateFailed(int reason) => CreateFailed?.Invoke(reason);
    internal void RaiseDeleteFailed(int reason) => DeleteFailed?.Invoke(reason);
}
