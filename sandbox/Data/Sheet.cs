namespace Zq.Sandbox.Data;

/// <summary>
/// The sample tables are written down as sheets: a line "[words]" begins a section, every other line is a row "id|column|column".
/// </summary>
internal static class Sheet
{
    /// <summary>A row with the words of its section and its place in it, from 0.</summary>
    public readonly record struct Row(string[] Section, int Index, int Id, string[] Columns)
    {
        public string this[int column] => column < Columns.Length ? Columns[column] : "";

        public int Number(int column) => int.Parse(Columns[column]);
    }

    public static IEnumerable<Row> Read(string text)
    {
        string[] section = [];
        var index = 0;
        foreach (var line in text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (line[0] == '[')
            {
                section = line[1..^1].Split(' ');
                index = 0;
                continue;
            }
            var columns = line.Split('|');
            yield return new Row(section, index++, int.Parse(columns[0]), columns[1..]);
        }
    }
}
