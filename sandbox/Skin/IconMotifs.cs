/*
 * Turns the joined motif texts into a dictionary of drawings, once, before the first use of All.
 * Icons looks a drawing up by name and falls back on Unknown.
 */
namespace Zq.Sandbox.Skin;

/// <summary>The drawings behind the icons: a name (with the angles at which it is drawn), then its layers from back to front.</summary>
internal static partial class IconMotifs
{
    public readonly record struct Layer(string Material, string Shape, string Numbers);
    /// <summary>
    /// Turns are in degrees; the whole stack of layers is drawn once for each of them.
    /// </summary>
    public readonly record struct Drawing(float[] Turns, List<Layer> Layers);

    /// <summary>
    /// A line that can't be read makes this initializer throw, so the whole class becomes unusable,
    /// not just one drawing.
    /// </summary>
    public static readonly Dictionary<string, Drawing> All = Read(Weapons + Armour + Jewels + Things + Skills + Actions);
    public static Drawing Unknown => All["unknown"];

    /// <summary>
    /// A repeated name replaces the earlier drawing. Empty lines and outer spaces are dropped, so
    /// indentation and line endings don't matter.
    /// </summary>
    private static Dictionary<string, Drawing> Read(string text)
    {
        var all = new Dictionary<string, Drawing>();
        List<Layer> layers = [];
        foreach (var line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            if (line[0] == '#')
            {
                var words = line[1..].Split(' ');
                layers = [];
                // The drawing gets the list while it is still empty, and the lines that follow
                // fill the same list. "#dualswords -45 45" gives the angles -45 and 45, a bare
                // "#fists" gives 0.
                all[words[0]] = new Drawing(words.Length > 1 ? [.. words[1..].Select(float.Parse)] : [0], layers);
                continue;
            }
            // At most three parts, so the numbers stay one string with their spaces; Shapes.Read
            // takes them apart when the icon is drawn.
            var parts = line.Split(' ', 3);
            layers.Add(new Layer(parts[0], parts[1], parts[2]));
        }
        return all;
    }
}
