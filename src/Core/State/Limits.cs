using Zq.Net.Wire;
using Zq.State.Objects;

namespace Zq.State;

/// <summary>
/// How far a server may grow the lists that its packets add to; all far beyond honest use. A list that one packet replaces
/// is bounded by the packet's size, and has a limit only where every entry costs in every frame.
/// </summary>
internal static class Limits
{
    // What is drawn without being asked for.
    public const int Creatures = 5000, GroundItems = 3000, Floats = 500, RadarMarks = 256, Buffs = 256, Hits = 256, Vehicles = 128;
    public const int Questions = 100, Fighters = 64, TutorialMarks = 64, ScreenMessages = 16;

    // What windows list.
    public const int ShopLines = 20_000, Items = 4000, People = 2000, Entries = 1000, CursedWeapons = 256, Macros = 256, Quests = 128, Parts = 128;

    // What is only looked up.
    public const int Facts = 2 * Creatures, Crests = 1024, CrestBytes = 16 << 10;

    public const int BoardCharacters = 1 << 20, LabelCharacters = 128;

    /// <summary>Ends the decoder like a malformed packet does: it is logged with its key, and what was there stays.</summary>
    public static void Check(int count, int most, string what)
    {
        if (count > most) throw new FormatException($"{what}太多（上限 {most}）");
    }

    /// <summary>Adds, after the <see cref="Check"/>.</summary>
    public static void Add<T>(ICollection<T> list, T entry, int most, string what)
    {
        if (list is not ISet<T> || !list.Contains(entry)) Check(list.Count + 1, most, what);
        list.Add(entry);
    }

    /// <summary>The same for a table, whose known keys can always be written.</summary>
    public static void Put<T>(IDictionary<int, T> table, int key, T value, int most, string what)
    {
        if (!table.ContainsKey(key)) Check(table.Count + 1, most, what);
        table[key] = value;
    }

    /// <summary>For a table that no packet tidies, so that a long session may fill it: it then forgets its older half.</summary>
    public static void Remember<TKey, T>(Dictionary<TKey, T> table, TKey key, T value, int most = Facts) where TKey : notnull
    {
        if (table.Count >= most && !table.ContainsKey(key))
        {
            var newer = table.Skip(most / 2).ToArray();
            table.Clear();
            foreach (var entry in newer) table.Add(entry.Key, entry.Value);
        }
        table[key] = value;
    }

    /// <summary>The same for a table by the object ids of creatures: it then forgets those that are out of sight.</summary>
    public static void RememberNear<T>(WorldObjects world, Dictionary<int, T> table, int id, T value, int most = Facts)
    {
        if (table.Count >= most && !table.ContainsKey(id))
            foreach (var known in table.Keys)
                if (!world.All.ContainsKey(known)) table.Remove(known);
        Put(table, id, value, most, "对象");
    }

    /// <summary>A name, title or sign, of which many may be kept: read whole, and cut.</summary>
    public static string ReadLabel(this PacketReader r)
    {
        var text = r.ReadS();
        return text.Length > LabelCharacters ? text[..LabelCharacters] : text;
    }
}
