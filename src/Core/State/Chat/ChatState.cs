using Zq.Data.Zqtext;
using Zq.State.Siege;

namespace Zq.State.Chat;

/// <summary>One line of chat.</summary>
/// <param name="words">Asked each time: the table that a text comes out of may come late.</param>
public sealed class ChatLine(Func<string> words)
{
    public int ObjectId;

    /// <summary>The channel as the server numbers it: 0 near-by, 1 shout, 2 whisper, 3 party, 4 clan, 8 trade ...</summary>
    public int Type;

    public string Name = "";
    public bool OfNpc;   // in sight or not
    public string Text => words();
}

public enum SmParamType
{
    Text = 0,
    Int = 1,
    NpcName = 2,
    ItemName = 3,
    SkillName = 4,
    CastleName = 5,
    Long = 6,
    ZoneName = 7,
    ItemName2 = 8,
    ElementName = 9,
    InstanceName = 10,
    DoorName = 11,
    PlayerName = 12,
    SystemString = 13,
}

/// <summary>One parameter of a system message: a text, a number, or two or three numbers.</summary>
public sealed class SmParam
{
    public SmParamType Type;
    public string? Text;
    public long Number;
    public int[]? Numbers;

    /// <summary>What the player reads: the name of a thing that has one in the tables.</summary>
    public string DisplayText
    {
        get
        {
            var name = Type switch
            {
                SmParamType.NpcName => Names.Npc((int)Number - 1000000),
                SmParamType.ItemName or SmParamType.ItemName2 => Names.Item((int)Number),
                SmParamType.CastleName => SiegeState.Names.GetValueOrDefault((int)Number, ""),
                SmParamType.SkillName when Numbers is [var skill, ..] => Names.Skill(skill),
                _ => "",
            };
            return name.Length > 0 ? name : ToString();
        }
    }

    public override string ToString() => Text ?? (Numbers is null ? $"{Number}" : string.Join(",", Numbers));
}

/// <summary>A row of the system-message table with its parameters.</summary>
public sealed class SystemMessageInfo
{
    public int Id;
    public readonly List<SmParam> Params = [];

    /// <summary>What the player reads.</summary>
    public string DisplayText => Names.SysMsg(Id, [.. Params.Select(p => p.DisplayText)]);

    public override string ToString() => $"系统讯息 {Id}（{string.Join("、", Params)}）";
}

/// <summary>What the server has said lately.</summary>
public sealed class ChatState
{
    private const int MaxLines = 100;
    private const int MaxRecent = 50;

    /// <summary>Oldest first.</summary>
    public readonly List<ChatLine> Lines = [];

    public readonly List<SystemMessageInfo> Recent = [];

    public event Action<ChatLine>? Said;
    public event Action<SystemMessageInfo>? SystemMessage;

    public void AddLine(ChatLine line)
    {
        Lines.Add(line);
        if (Lines.Count > MaxLines) Lines.RemoveAt(0);
        Said?.Invoke(line);
    }

    public void Add(SystemMessageInfo message)
    {
        Recent.Add(message);
        if (Recent.Count > MaxRecent) Recent.RemoveAt(0);
        SystemMessage?.Invoke(message);
    }
}
