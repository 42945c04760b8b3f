namespace Zq.UI.Windows;

/// <summary>A line typed into the chat, taken apart: a command, or words for a channel.</summary>
/// <param name="Target">To whom, for a whisper.</param>
public readonly record struct ChatInput(string Text, int Type = 0, string? Target = null, bool IsCommand = false)
{
    public const int Whisper = 2;

    /// <summary>The first characters that choose a channel, with its chat type.</summary>
    public static readonly Dictionary<char, int> Prefixes = new() { ['!'] = 1, ['#'] = 3, ['@'] = 4, ['+'] = 8, ['$'] = 9 };

    /// <param name="tabType">The channel of a line that names none.</param>
    /// <param name="tabPrefix">What stood in the line before the player typed: a command behind it is still a command.</param>
    public static ChatInput Read(string typed, int tabType, string tabPrefix) => typed.Trim() switch
    {
        var line when Begins(line, tabPrefix + "/") || Begins(line, tabPrefix + ".cast ") => new(line[tabPrefix.Length..], IsCommand: true),
        ['/' or '.', ..] and var line => new(line, IsCommand: true),
        ['"', ..] and var line when line.IndexOf(' ') is >= 2 and var space => new(line[space..].Trim(), Whisper, line[1..space]),
        [var first, .. var rest] when Prefixes.TryGetValue(first, out var type) => new(rest.Trim(), type),
        var line => new(line, tabType),
    };

    private static bool Begins(string line, string with) => line.StartsWith(with, StringComparison.Ordinal);
}
