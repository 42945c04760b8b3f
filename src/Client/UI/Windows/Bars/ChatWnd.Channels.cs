using Zq.Engine;

namespace Zq.UI.Windows;

// What kinds of lines there are: their categories, colours and tabs.
public sealed partial class ChatWnd
{
    /// <summary>The chat type of system messages and of the client's own notices.</summary>
    public const int SystemLine = -1;

    private const int CommanderLine = 15;

    /// <summary>A bit each in a tab's mask, which is stored: the order stays.</summary>
    public enum Cat { Normal, Shout, Clan, Ally, Union, Party, Trade, Whisper, Hero, Battle, System, Damage, Item }

    private static readonly string[] CatName =
        ["一般聊天", "喊叫", "血盟频道", "同盟频道", "联盟聊天", "队伍频道", "买卖频道", "密语", "英雄之声", "战场聊天", "系统讯息", "损伤", "使用消耗性道具"];

    private static readonly (string Label, int Type, string Prefix, int DefaultMask)[] Tabs =
    [
        ("全部", 0, "", Bit(Cat.Damage) - 1),
        ("+交易", 8, "+", Bit(Cat.Trade) | Bit(Cat.Whisper)),
        ("#队伍", 3, "#", Bit(Cat.Union) | Bit(Cat.Party) | Bit(Cat.Whisper)),
        ("@血盟", 4, "@", Bit(Cat.Clan) | Bit(Cat.Whisper)),
        ("$同盟", 9, "$", Bit(Cat.Ally) | Bit(Cat.Whisper)),
    ];

    private static int Bit(Cat category) => 1 << (int)category;

    /// <summary>None for announcements and the like, which no tab can hide.</summary>
    private static Cat? CatOf(int type, string text) => type switch
    {
        SystemLine => text.Contains("伤害") ? Cat.Damage : text.Contains("使用了") ? Cat.Item : Cat.System,
        0 => Cat.Normal,
        1 => Cat.Shout,
        2 => Cat.Whisper,
        3 => Cat.Party,
        4 => Cat.Clan,
        8 => Cat.Trade,
        9 => Cat.Ally,
        CommanderLine or 16 => Cat.Union,
        17 => Cat.Hero,
        20 => Cat.Battle,
        _ => null,
    };

    private static Color ColorOf(int type) => type switch
    {
        SystemLine => new(0.8f, 0.78f, 0.62f),
        1 => new(1, 0.55f, 0.25f),
        2 => new(1, 0.45f, 0.85f),
        3 => new(0.35f, 0.95f, 0.35f),
        4 => new(0.5f, 0.75f, 1),
        8 => new(1, 0.6f, 0.75f),
        9 => new(0.55f, 1, 0.7f),
        10 or 18 => new(0.4f, 0.95f, 1),
        17 => new(0.45f, 0.6f, 1),
        _ => new(0.95f, 0.93f, 0.88f),
    };
}
