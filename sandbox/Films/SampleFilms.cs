/*
 * Turns the cut-scene into files under the client's data folder: the script as JSON, two slides,
 * the music and two struck sounds. Write does it all in one pass; Chart and Dark draw the slides,
 * and Metal makes the sounds from a pitch and a length. Names come from Arrival, so the script's
 * cues find their files.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using SkiaSharp;
using Zq.Sandbox.Maps;
using Zq.Sandbox.World;
using Zq.Sandbox.World.Craft;
using static Zq.Sandbox.Skin.Colors;

namespace Zq.Sandbox.Films;

/// <summary>The cut-scene with its slide, music and sounds, as client data.</summary>
public static class SampleFilms
{
    /// <summary>
    /// Samples a second. The highest overtone used is 1250 * 5.4 = 6750 Hz, below the limit of
    /// 11025 that this rate sets.
    /// </summary>
    private const int Rate = 22050;

    public static void Write(string clientData)
    {
        Put("Scenes/场景.json", System.Text.Encoding.UTF8.GetBytes(new JsonObject { [$"{Arrival.Number}"] = Arrival.Write().ToJson() }.ToJsonString()));
        Put($"Scenes/幻灯片/{Arrival.Chart}.jpg", Chart());
        Put($"Scenes/幻灯片/{Arrival.Dark}.jpg", Dark());
        Put($"music/{Arrival.Theme.Name}.ogg", Arrival.Theme.ToOgg());
        PutSound(Arrival.Bell, Metal(pitch: 294, seconds: 3.5f));
        PutSound(Arrival.Clash, Metal(pitch: 1250, seconds: 0.6f));

        // Dots in a sound's name become folders: film.bell is written to film/bell.wav.
        void PutSound(string name, Tape tape) => Put($"Sounds/过场声音/{name.Replace('.', '/')}.wav", tape.ToWav(0.5f));

        // Makes missing folders and overwrites a file that is already there.
        void Put(string name, byte[] bytes)
        {
            var path = Path.Combine(clientData, name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, bytes);
        }
    }

    /// <summary>The island as the map window has it, with the title on the sea west of it.</summary>
    private static byte[] Chart()
    {
        var area = SKRect.Create(Geography.West - 38000, Geography.North - 12000, 126000, 94500);
        using var sheet = new Sheet(area, 1440);
        Mainland.Draw(sheet, step: 4 * sheet.Pixel);
        IslandChart.Draw(sheet);
        foreach (var (line, letter) in "说话之岛".Index())
            sheet.Name($"{letter}", new Vector2(area.Left + 22000, area.Top + 24000 + 13500 * line), 12000, Rgb(0x6A2E1C));
        // Twenty frames of growing width lie over each other on the border, so the dark thickens
        // outwards. Half of each stroke falls inside: the solid one reaches 300 units in, the last
        // 6000.
        for (var width = 600f; width <= 12000; width += 600) sheet.Canvas.DrawRect(area, sheet.Line(Rgb(0x000000, width <= 600 ? 1 : 0.1f), width));
        return sheet.ToJpeg();
    }

    private static byte[] Dark()
    {
        using var sheet = new Sheet(SKRect.Create(4, 3), 16);
        sheet.Canvas.Clear(SKColors.Black);
        return sheet.ToJpeg();
    }

    /// <summary>Struck metal: overtones out of tune with each other, the high ones dying first.</summary>
    private static Tape Metal(float pitch, float seconds)
    {
        var tape = new Tape(Rate, seconds);
        // Higher overtones start softer and fall faster: by the end the first has sunk to e^-5,
        // the one at 4.07 to about e^-10 of its start.
        foreach (var overtone in (float[])[1, 2.01f, 2.76f, 4.07f, 5.4f])
            tape.Tone(0, seconds, _ => pitch * overtone, t => MathF.Exp(-5 * MathF.Sqrt(overtone) * t / seconds) / overtone);
        return tape;
    }
}
