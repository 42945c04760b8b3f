namespace Zq.Sandbox.Data;

/// <summary>A dye raises one ability and lowers another. Ability numbers: see <see cref="Dyes.Abilities"/>.</summary>
public sealed record Dye(int Symbol, int Item, string Name, int Up, int Down, int Strength)
{
    public string Effect => $"{Dyes.Abilities[Up]}+{Strength} {Dyes.Abilities[Down]}-{Strength + 1}";

    public string Icon => $"Icon.henna_i{Up:00}";

    public int BonusOf(int ability) => ability == Up ? Strength : ability == Down ? -Strength - 1 : 0;
}

public static class Dyes
{
    /// <summary>In the order in which the server sends the bonuses.</summary>
    public static readonly string[] Abilities = ["智力", "力量", "体质", "精神", "敏捷", "智慧"];

    private static readonly string[] Strengths = ["淡", "浓", "祖传"];

    private static readonly (string Name, int Up, int Down)[] Patterns =
    [
        ("赤牛纹", 1, 2), ("烈马纹", 1, 4),
        ("玄龟纹", 2, 1), ("青松纹", 2, 4),
        ("飞燕纹", 4, 1), ("灵猫纹", 4, 2),
        ("星目纹", 0, 3), ("书蠹纹", 0, 5),
        ("静水纹", 3, 0), ("古钟纹", 3, 5),
        ("白鹤纹", 5, 0), ("灯火纹", 5, 3),
    ];

    /// <summary>Symbols 1 to 36, their dyes are the items 801 to 836.</summary>
    public static readonly Dye[] All =
    [
        .. from strength in Enumerable.Range(0, 3)
           from pattern in Enumerable.Range(0, Patterns.Length)
           let symbol = strength * Patterns.Length + pattern + 1
           let row = Patterns[pattern]
           select new Dye(symbol, 800 + symbol, Strengths[strength] + row.Name, row.Up, row.Down, strength + 1)
    ];
}
