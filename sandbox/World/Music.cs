/*
 * Holds the tunes as text scores and tells the client which tunes belong to which area. Pieces
 * lists the scores, while List turns the zones that belong to one map block into JSON. The two are
 * tied by name alone: a zone's files must repeat the name of a piece.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using static Zq.Sandbox.World.Geography;

namespace Zq.Sandbox.World;

/// <summary>The island's music and the zones in which it plays.</summary>
public static class Music
{
    /// <summary>
    /// Chords and bars go in pairs, eight of each, and every bar has sixteen signs, so a lost dot
    /// would shift the notes after it. In the village scale digit 3 lies 4 semitones above the
    /// tonic, and digit 6 begins the next octave at 12.
    /// </summary>
    public static readonly Score[] Pieces =
    [
        // Digits count up the five-note scale from the tonic; a dot holds the note, a dash rests. Long notes belong to the bar's chord.
        new("village", 84, 62, [0, 2, 4, 7, 9], ["D", "Bm", "G", "A", "D", "F#m", "G", "D"],
            ["3... 4.6. 4... 3.2.", "3... 5... 6.5. 3...", "5... 6.7. 6... 5...", "4... .... 7... 4.3.", "6... 8.7. 6... 4...",
                "8... 7.6. 4... 3...", "5.6. 5.3. 2... 3...", "1... .... .... -..."]),
        new("wilds", 66, 57, [0, 3, 5, 7, 10], ["Am", "F", "C", "G", "Am", "Dm", "F", "Am"],
            ["4... .... 6... 5.4.", "2... .... 6... 5...", "4... 5... 7..6 5...", "3... .... 5... ....", "6... 7.8. 9... 7...",
                "8... .... 6... 3...", "7... 6... 5... 4...", "6... .... .... -..."]),
        new("blossom", 72, 64, [0, 2, 4, 7, 9], ["E", "C#m", "A", "B", "E", "G#m", "A", "E"],
            ["4... 5.4. 3... 4...", "5... 6... 5.3. 2...", "5... 6.7. 6... 5...", "4... .... 7... ....", "8... 7.6. 4... 6...",
                "4... 3... 4.5. 4...", "6... 5... 3... 2...", "1... .... .... -..."]),
    ];

    private sealed record Zone(int Id, string Name, Vector2 Min, Vector2 Max, params string[] Files);

    /// <summary>
    /// The four large zones leave a gap of 10 between them. The village lies inside the green
    /// country, so both cover its ground.
    /// </summary>
    private static readonly Zone[] _zones =
    [
        new(1, "village", new(-1900, -1900), new(1900, 1900), "village"),
        new(2, "green country", new(-14000, -15300), new(18780, 17560), "wilds", "village"),
        new(3, "mountains", new(18790, -15300), new(51600, 17560), "wilds"),
        new(4, "golden woods", new(-14000, 17570), new(18780, 50400), "village", "wilds"),
        new(5, "cherry country", new(18790, 17570), new(51600, 50400), "blossom"),
    ];

    /// <summary>
    /// A zone is listed only by the block that holds its middle, however far it reaches beyond. A
    /// block without one returns an empty list.
    /// </summary>
    public static string List(int column, int row)
    {
        // Column 20 and row 18 start at -Square.
        var corner = new Vector2((column - 20) * BlockSize, (row - 18) * BlockSize) - Square;
        var list = new JsonArray();
        foreach (var zone in _zones)
        {
            var inside = (zone.Min + zone.Max) / 2 - corner;
            // The lower edge counts as inside and the upper doesn't, so a middle right on a border
            // belongs to one block, not two.
            if (inside.X < 0 || inside.Y < 0 || inside.X >= BlockSize || inside.Y >= BlockSize) continue;
            list.Add(new JsonObject
            {
                ["id"] = zone.Id,
                ["name"] = zone.Name,
                ["min"] = new JsonArray(zone.Min.X + Square.X, zone.Min.Y + Square.Y, -12000),
                ["max"] = new JsonArray(zone.Max.X + Square.X, zone.Max.Y + Square.Y, 12000),
                ["files"] = new JsonArray([.. zone.Files.Select(f => (JsonNode)f)]),
            });
        }
        return new JsonObject { ["volumes"] = list }.ToJsonString();
    }
}
