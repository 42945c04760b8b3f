namespace Zq.State.Chat;

/// <summary>A typed line, taken apart. What its first characters mean is known here alone.</summary>
/// <param name="Text">Without the sign that chose the channel; a command keeps its own.</param>
/// <param name="Number">The chat type of what is said, the skill of a cast.</param>
/// <param name="Target">To whom, for a whisper.</param>
public readonly record struct ChatInput(ChatInput.Kind Is, string Text, int Number = 0, string? Target = null)
{
    /// <summary>The commands are such as "/loc", "//give 57", ".cast 1177", and ".menu", which the server alone knows.</summary>
    public enum Kind { Said, Slash, Admin, Cast, Server }

    public const int Whisper = 2;
    private const string CastSign = ".cast ";

    /// <summary>The first characters that choose a channel, with its chat type.</summary>
    public static readonly Dictionary<char, int> Prefixes = new() { ['!'] = 1, ['#'] = 3, ['@'] = 4, ['+'] = 8, ['$'] = 9 };

    /// <param name="tabType">The channel of a line that names none.</param>
    /// <param name="tabPrefix">What stood in the line before the player typed. It is set aside, and a channel is chosen already.</param>
    public static ChatInput Read(string typed, int tabType = 0, string tabPrefix = "")
    {
        var line = typed.Trim();
        var chosen = tabPrefix != "" && line.StartsWith(tabPrefix, StringComparison.Ordinal);
        if (chosen) line = line[tabPrefix.Length..].Trim();
        return line switch
        {
            ['/', '/', ..] => new(Kind.Admin, line),
            ['/', ..] => new(Kind.Slash, line),
            _ when line.StartsWith(CastSign, StringComparison.Ordinal) && int.TryParse(line[CastSign.Length..], out var skill) => new(Kind.Cast, line, skill),
            ['.', var letter, ..] when char.IsLetter(letter) => new(Kind.Server, line),   // but "..." and ".5 秒" are talk
            ['"', ..] when line.IndexOf(' ') is >= 2 and var space => new(Kind.Said, line[space..].Trim(), Whisper, line[1..space]),
            [var first, ..] when !chosen && Prefixes.TryGetValue(first, out var type) => new(Kind.Said, line[1..].Trim(), type),
            _ => new(Kind.Said, line, tabType),
        };
    }
}
