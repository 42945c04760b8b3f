using Zq.Data.Common;

namespace Zq.Data.Zqtext;

/// <summary>What NPCs say, and the texts that the server puts on the screen by number.</summary>
public static class NpcStrings
{
    private const string File = "npcstring.tsv";

    private static readonly FileTable<Dictionary<int, string>> Table = TextTable.Of(Load, File);

    /// <summary>The text with its markers $s1, $S1 and so on replaced; empty for an unknown id.</summary>
    public static string Text(int id, IReadOnlyList<string?>? parameters = null) =>
        Table.Value.TryGetValue(id, out var text) ? Placeholders.Fill(text, parameters, "sS") : "";

    public static Task ReadAhead() => Table.ReadAhead();

    // Here a text may hold tabs: it is the rest of its line.
    private static Dictionary<int, string> Load()
    {
        var texts = new Dictionary<int, string>();
        foreach (var line in TextTable.Lines(File))
        {
            var tab = line.IndexOf('\t');
            if (tab > 0 && TextTable.TryInt(line[..tab], out var id)) texts[id] = line[(tab + 1)..];
        }
        return texts;
    }
}
