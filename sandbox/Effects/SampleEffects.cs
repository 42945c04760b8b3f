/*
 * Generates the client's effect and sound data under one folder, replacing files that are already
 * there. Write gathers the tables of Spells, Blows, Things, Looks, Forms, Noises and Shows, and
 * hands them to WriteJson, WriteZip or a tab-separated text file. WriteStages and SoundRow both
 * read Shows.All, so what a skill shows and what it sounds like come from one table. Files refer
 * to each other only by name, and nothing here checks that an effect or sound so named exists.
 */
using System.IO.Compression;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Effects;

/// <summary>Writes the effects with their textures and meshes, the stages of the skills, and the sounds of skills and weapons.</summary>
public static class SampleEffects
{
    /// <summary>
    /// Voices to list in the shout column; even positions shout as m_shout, odd ones as f_shout.
    /// </summary>
    private const int Voices = 16;

    /// <summary>
    /// Unset stages and fields are left out instead of written as null, which keeps the stage file
    /// short. Camel case applies to property names only, so effect names used as dictionary keys
    /// stay as they are. The relaxed encoder leaves the Chinese layer names readable.
    /// </summary>
    private static readonly JsonSerializerOptions Json = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    /// <summary>
    /// WriteZip makes no folders, so Effects and Sounds are created before it is called.
    /// </summary>
    public static void Write(string clientData)
    {
        var effects = Directory.CreateDirectory(Path.Join(clientData, "Effects")).FullName;
        // An effect name that occurs in two of the three tables makes ToDictionary throw, so names
        // must be unique across them.
        WriteJson(Path.Join(effects, "特效.json"), new { Effects = Spells.All.Concat(Blows.All).Concat(Things.All).ToDictionary() });
        WriteZip(Path.Join(effects, "贴图.zip"), Looks.Files.Select(file => ($"Textures/{file.Name}.png", file.Png)));
        foreach (var (name, form) in Forms.All) WriteJson(Path.Join(effects, "Meshes", name + ".json"), form);
        WriteStages(effects);
        WeaponLights.Write(effects);
        EnchantShells.Write(Path.Join(effects, "强化光"));

        var sounds = Directory.CreateDirectory(Path.Join(clientData, "Sounds")).FullName;
        // The dot becomes a folder: SkillSound.swing is stored as SkillSound/swing.wav, while the
        // tables go on using the dotted name.
        WriteZip(Path.Join(sounds, "技能声音.zip"), Noises.All.Select(noise => (noise.Name.Replace('.', '/') + ".wav", noise.Tape.ToWav())));
        File.WriteAllLines(Path.Join(sounds, "技能声音.tsv"), ["# 技能\t等级\t施法\t放出\t打中\t施法喊声\t放出喊声", .. Shows.All.Select(SoundRow)]);
        File.WriteAllLines(Path.Join(sounds, "武器打中声.tsv"), ["# 武器\t声音", .. Items.All.Where(item => item.IsWeapon).Select(HitRow)]);
    }

    /// <summary>
    /// Creates the folder as well, so the path must have a folder part; a bare file name would make
    /// CreateDirectory throw.
    /// </summary>
    public static void WriteJson(string path, object content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, JsonSerializer.Serialize(content, Json));
    }

    /// <summary>
    /// Takes the files one by one, so a lazy sequence makes each only when its turn comes. An entry
    /// is closed at the end of its round, as an archive being created allows only one open entry at
    /// a time.
    /// </summary>
    public static void WriteZip(string path, IEnumerable<(string Name, byte[] Bytes)> files)
    {
        using var zip = new ZipArchive(File.Create(path), ZipArchiveMode.Create);
        foreach (var (name, bytes) in files)
        {
            var entry = zip.CreateEntry(name, CompressionLevel.Fastest);
            entry.LastWriteTime = new DateTimeOffset(2020, 1, 1, 0, 0, 0, TimeSpan.Zero);     // the same bytes every time
            using var to = entry.Open();
            to.Write(bytes);
        }
    }

    /// <summary>The first skill of a show has its stages; the others borrow them.</summary>
    private static void WriteStages(string folder)
    {
        // Skills maps an id to its stages; map gives an id either one lender for all its levels or
        // a table from level to lender, hence the object values. Grouping compares Stages as
        // records, whose arrays are equal only if they are the same instance: skills that share a
        // Show fall together, but equal stages built twice do not.
        var skills = new Dictionary<int, Stages>();
        var map = new Dictionary<int, object>();
        foreach (var same in Shows.All.Where(row => row.Show.Stages != null).GroupBy(row => row.Show.Stages!, row => row.Skill.Id))
        {
            skills[same.First()] = same.Key;
            foreach (var id in same.Skip(1)) map[id] = same.First();
        }
        // Covers the first such level up to the skill's last, both included: from 12 with 15
        // levels gives 12, 13, 14 and 15.
        foreach (var (id, from, lender) in Shows.Grown)
            map[id] = Enumerable.Range(from, Skills.Get(id).Levels - from + 1).ToDictionary(level => level, _ => lender);
        WriteJson(Path.Join(folder, "技能特效.json"), new { Skills = skills });
        WriteJson(Path.Join(folder, "技能特效对照.json"), new { Map = map });
    }

    /// <summary>
    /// One row in the column order of the header, with level 1 and no shout while casting. Silent
    /// stages still fill their column with an empty cell, or the later ones would shift. A shot of
    /// "swing" becomes SkillSound.swing@190@70.
    /// </summary>
    private static string SoundRow((Skill Skill, Show Show) row)
    {
        var (skill, show) = row;
        var shouts = show.Shouts
            ? string.Join(';', Enumerable.Range(0, Voices).Select(voice => voice % 2 == 0 ? "VoiceSound.m_shout" : "VoiceSound.f_shout"))
            : "";
        return string.Join('\t', skill.Id, 1, Cell(show.Cast, 130), Cell(show.Shot, 190), Cell(show.Hit, 230), "", shouts);

        static string Cell(string sound, int volume) => sound == "" ? "" : $"SkillSound.{sound}@{volume}@70";
    }

    /// <summary>
    /// Sorts weapons by how they hit; kinds not listed, swords among them if such exist, sound as
    /// blades. The names must match those that Noises.Three makes.
    /// </summary>
    private static string HitRow(Item weapon)
    {
        var sound = weapon.Kind switch
        {
            ItemKind.Blunt or ItemKind.Staff or ItemKind.Wand or ItemKind.FishingRod => "club",
            ItemKind.Dagger or ItemKind.Bow or ItemKind.Crossbow or ItemKind.Spear or ItemKind.Rapier => "point",
            ItemKind.Fists => "fist",
            _ => "blade",
        };
        return $"{weapon.Id}\tItemSound.{sound}_1|ItemSound.{sound}_2|ItemSound.{sound}_3";
    }
}
