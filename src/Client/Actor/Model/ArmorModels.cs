using System.Numerics;
using System.Text;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.State.Objects;

namespace Zq.Actor.Model;

/// <summary>
/// Dresses the bodies of players: hides the parts that an item covers and grafts the item's own onto the skeleton. A rig
/// that is switched off is dressed when it is next shown; the pieces are kept ready for it until then.
/// </summary>
public static partial class ArmorModels
{
    /// <summary>Begins the names of grafted equipment in <see cref="CharacterRig.Parts"/>.</summary>
    public const string Tag = "装备:";

    /// <summary>The paperdoll slots that show on the body: of the own character and the character list, and of other players.</summary>
    public static readonly int[] UserInfoBody = [6, 10, 11, 9, 12, 0, 13, 15, 16], CharInfoBody = [1, 5, 6, 4, 7, 0, 8, 10, 11];

    /// <summary>The classes of body parts: upper, lower, gloves, boots.</summary>
    private static readonly string[] Std = ["u", "l", "g", "b"];

    private static readonly Dictionary<int, string[]> HiddenByPartCode = new()
    {
        [8] = ["u", "l"],
        [9] = Std,
        [20] = ["g"],
        [21] = ["u"],
        [22] = ["l"],
        [23] = ["b"],
    };

    private static readonly Dictionary<CharacterRig, Worn> WornBy = [];

    /// <summary>What a dressing has made and which entries of the cache it uses.</summary>
    private class Held
    {
        public readonly List<Material> Mats = [];
        public readonly List<string> Keys = [];

        public void Hold(string key)
        {
            Use(key);
            Keys.Add(key);
        }

        public Material Copy(Material template, Texture? texture)
        {
            var material = template.Copy();
            if (texture != null) material.MainTexture = texture;
            Mats.Add(material);
            return material;
        }

        public void Release()
        {
            foreach (var material in Mats) material.Dispose();
            foreach (var key in Keys) Unuse(key);
            Mats.Clear();
            Keys.Clear();
        }
    }

    private sealed class Worn : Held
    {
        public int[] Items = [];
    }

    /// <summary>A dressing that waits for its rig to be shown.</summary>
    private sealed class Dress(string race, int[] items) : Held
    {
        public string Race => race;
        public int[] Items => items;
    }

    /// <summary>The item in each of these slots; 0 for none.</summary>
    public static int[] DressList(int[] paperdoll, int[] slots) => Array.ConvertAll(slots, slot => paperdoll.ElementAtOrDefault(slot));

    public static int[] DressList(PlayerObject p, bool isMe) => DressList(p.Shows, isMe ? UserInfoBody : CharInfoBody);

    /// <summary>Enters an item in the own character's slots, in place of whatever is for the same part of the body or covers it too.</summary>
    public static void PutOn(int[] paperdoll, string race, int item)
    {
        if (Covers(race, item) is not [_, ..] covered) return;
        foreach (var slot in UserInfoBody)
            if (Covers(race, paperdoll[slot]).Intersect(covered).Any()) paperdoll[slot] = 0;
        foreach (var slot in UserInfoBody)
        {
            if (paperdoll[slot] != 0) continue;
            paperdoll[slot] = item;
            return;
        }
    }

    /// <summary>The item's kind and the classes of body parts that it hides; nothing when that race has no model of it.</summary>
    private static string[] Covers(string race, int item) => Alias(item) is { } entry && entry.PiecesFor(race) is { } pieces
        ? [$"{entry.PartCode}", .. pieces.SelectMany(piece => HideSet(piece.Mesh, entry.PartCode))]
        : [];

    public static void Apply(CharacterRig? rig, string race, IEnumerable<int> items)
    {
        if (rig is not { Exists: true } || race.Length == 0) return;
        using var _ = ActorLoadClock.Armors.Time();
        if (rig.Shown) ApplyInner(rig, race, [.. items]);
        else Postpone(rig, race, [.. items]);
    }

    /// <summary>Takes the pieces now, while workers have them ready: a whole crowd may be shown in one frame, and minutes later.</summary>
    private static void Postpone(CharacterRig rig, string race, int[] items)
    {
        DropPending(rig);
        var dress = new Dress(race, items);
        rig.PendingDress = dress;
        rig.Disposed += DropPending;
        var pieces = PiecesOf(race, items);
        if (Looks.GetValueOrDefault(rig)?.Choice is var (_, style, color, face)) pieces = pieces.Concat(PiecesOf(race, style, color, face));
        foreach (var (mesh, texture) in pieces)
        {
            if (mesh.Length > 0 && Proto(race, mesh) != null) dress.Hold(ModelKey(race, mesh));
            if (Tex(race, texture) != null) dress.Hold(TextureKey(race, texture));
        }
    }

    private static void DropPending(CharacterRig rig)
    {
        (rig.PendingDress as Dress)?.Release();
        rig.PendingDress = null;
        rig.Disposed -= DropPending;
    }

    private static void OnFirstShow(CharacterRig rig)
    {
        if (rig.PendingDress is Dress dress) Apply(rig, dress.Race, dress.Items);
        else DropPending(rig);
    }

    private static void ApplyInner(CharacterRig rig, string race, int[] items)
    {
        DropPending(rig);
        var worn = Undress(rig);
        worn.Items = items;
        var line = new StringBuilder($"Apply {race} {rig.Object.Name}:");
        foreach (var id in items)
            if (id != 0) Wear(rig, race, id, worn, line);
        Trace(line.ToString());
        ApplyLook(rig, race);
    }

    private static Worn Undress(CharacterRig rig)
    {
        RemoveGrafts(rig, Tag);
        foreach (var part in rig.Parts.Values) part.Object.Active = true;
        if (WornBy.TryGetValue(rig, out var worn))
        {
            worn.Release();
            return worn;
        }
        rig.Disposed += Forget;
        return WornBy[rig] = new Worn();
    }

    private static void Forget(CharacterRig rig)
    {
        if (WornBy.Remove(rig, out var worn)) worn.Release();
    }

    private static void Wear(CharacterRig rig, string race, int id, Worn worn, StringBuilder line)
    {
        if (Alias(id) is not { } item)
        {
            line.Append($" {id}=无索引");
            return;
        }
        if (item.Id != id) line.Append($" {id}→{item.Id}");
        if (item.PiecesFor(race) is not { } pieces)
        {
            line.Append($" {id}=无{race}");
            return;
        }

        line.Append($" {id}[");
        foreach (var (mesh, textureName) in pieces)
        {
            var (prototype, texture) = (Proto(race, mesh), Tex(race, textureName));
            line.Append($"{mesh}:{(prototype == null ? "模型载不进" : prototype.Parts.Count + "段")}/{textureName}:{(texture == null ? "无贴图" : "有")} ");
            if (prototype == null) continue;
            worn.Hold(ModelKey(race, mesh));
            if (texture != null) worn.Hold(TextureKey(race, textureName));
            var template = Hide(rig, HideSet(mesh, item.PartCode));
            foreach (var part in Graft(rig, Tag + mesh, prototype, template, texture, worn)) Describe(rig, part, line);
        }
        line.Append(']');
    }

    private static void Describe(CharacterRig rig, SkinnedRenderer part, StringBuilder line)
    {
        var found = part.Bones.Count(bone => bone != rig.Object);
        line.Append($"骨{found}/{part.Bones.Length} 材质{part.Material?.Shader.Name ?? "无"} 贴图属性{part.Material?.MainTexture?.Name ?? "空"} ");
    }

    /// <summary>The classes of body parts that a piece covers.</summary>
    private static string[] HideSet(string mesh, int partCode) =>
        Suffix(mesh) is var own && Std.Contains(own) ? [own] : HiddenByPartCode.GetValueOrDefault(partCode, []);

    /// <summary>A part's class: what follows the last underscore of its name.</summary>
    private static string Suffix(string name) => name.LastIndexOf('_') is >= 0 and var at ? name[(at + 1)..].ToLowerInvariant() : "";

    /// <summary>The rig's own parts with their classes.</summary>
    private static IEnumerable<(string Class, SkinnedRenderer Part)> BodyParts(CharacterRig rig) => rig.Parts
        .Where(p => p.Value.Exists && !p.Key.StartsWith(Tag, StringComparison.Ordinal) && !p.Key.StartsWith(LookTag, StringComparison.Ordinal))
        .Select(p => (Suffix(p.Key), p.Value));

    /// <summary>Answers with the material that what covers these parts should copy.</summary>
    private static Material? Hide(CharacterRig rig, string[] classes)
    {
        Material? hidden = null, any = null;
        foreach (var (kind, part) in BodyParts(rig))
        {
            any ??= part.Material;
            if (!classes.Contains(kind)) continue;
            part.Object.Active = false;
            hidden ??= part.Material;
        }
        return hidden ?? any;
    }

    /// <summary>Puts the parts of a piece on the rig's own bones, in place of any that were entered under the same name.</summary>
    private static List<SkinnedRenderer> Graft(CharacterRig rig, string name, CharacterRig piece, Material? template, Texture? texture, Held held)
    {
        var grafts = new List<SkinnedRenderer>();
        Dictionary<string, SceneObject>? byNorm = null;
        foreach (var (partName, source) in piece.Parts)
        {
            var from = source.Object;
            var holder = new SceneObject(name, rig.Object);
            (holder.LocalPosition, holder.LocalRotation, holder.LocalScale) = (from.LocalPosition, from.LocalRotation, from.LocalScale);
            var graft = holder.Add<SkinnedRenderer>();
            graft.Mesh = source.Mesh;
            graft.Bones = new SceneObject[source.Bones.Length];
            for (var i = 0; i < graft.Bones.Length; i++) graft.Bones[i] = MapBone(rig, ref byNorm, source.Bones[i]);
            graft.Root = graft.Bones[0];
            graft.LocalBounds = new Bounds(default, new Vector3(CharacterRig.PartBox / 2));
            graft.Material = held.Copy(template ?? source.Material!, texture);

            var key = piece.Parts.Count > 1 ? $"{name}#{partName}" : name;
            rig.Parts.GetValueOrDefault(key)?.Object.Destroy();
            rig.Parts[key] = graft;
            grafts.Add(graft);
        }
        return grafts;
    }

    private static void RemoveGrafts(CharacterRig rig, string tag)
    {
        foreach (var (name, part) in rig.Parts)
        {
            if (!name.StartsWith(tag, StringComparison.Ordinal)) continue;
            part.Object.Destroy();
            rig.Parts.Remove(name);
        }
        rig.LookVersion++;
    }

    /// <summary>The rig's bone of that name, or of the name of the nearest bone above that the rig has.</summary>
    /// <param name="byNorm">The rig's bones by loose spelling; made when a name first misses.</param>
    private static SceneObject MapBone(CharacterRig rig, ref Dictionary<string, SceneObject>? byNorm, SceneObject source)
    {
        for (var bone = source; bone != null; bone = bone.Parent)
        {
            if (rig.Bones.TryGetValue(bone.Name, out var own)) return own;
            byNorm ??= rig.Bones.DistinctBy(b => Norm(b.Key)).ToDictionary(b => Norm(b.Key), b => b.Value);
            if (byNorm.TryGetValue(Norm(bone.Name), out own)) return own;
        }
        return rig.Object;
    }

    private static string Norm(string name) => name.Replace(' ', '_').ToLowerInvariant();

    private static void Trace(string line) => TextLog.Append(Path.Combine(Dir, "装备日志.txt"), line);
}
