/*
 * Gives a character rig its hair and face. SetLook notes the choice and applies it at once to a
 * shown rig; for a hidden one it postpones the work to a dressing. ApplyLook takes off the old
 * grafts, releases what the old look held and then puts on the new hair and face. Each Look keeps
 * hold of the models, textures and material copies in use until ReleaseLook, which also runs when
 * the rig is disposed.
 */
using Zq.Data.Common;
using Zq.Engine.Graphics;

namespace Zq.Actor.Model;

// Hair and face.
public static partial class ArmorModels
{
    /// <summary>Begins the names of grafted hair in <see cref="CharacterRig.Parts"/>.</summary>
    public const string LookTag = "发型:";

    private const int HairColors = 4;
    private const string LookIndexName = "发型索引.json";

    /// <summary>
    /// The choice and holdings of each rig; ForgetLook takes the entry out when the rig is
    /// disposed.
    /// </summary>
    private static readonly Dictionary<CharacterRig, Look> Looks = [];

    private static readonly FileTable<Dictionary<string, object?>> LookIndex =
        new(() => Dir, [LookIndexName], () => IndexFile.Read(Dir, LookIndexName, "[发型]", "（发型还没转）") ?? []);

    private sealed class Look : Held
    {
        public (string Race, int Style, int Color, int Face) Choice;

        /// <summary>The face that was given another material, and the one that it had.</summary>
        public SkinnedRenderer? FaceSmr;

        public Material? FaceOrig;
    }

    /// <summary>Costs nothing when the rig has these looks already.</summary>
    public static void SetLook(CharacterRig? rig, string race, int style, int color, int face)
    {
        if (rig is not { Exists: true } || race.Length == 0) return;
        if (!Looks.TryGetValue(rig, out var look))
        {
            Looks[rig] = look = new Look();
            // Subscribed only where the entry is made, so a rig has the handler once however often
            // its look changes.
            rig.Disposed += ForgetLook;
        }
        if (look.Choice == (race, style, color, face)) return;
        // Noted before anything is applied, because ApplyLook reads the choice from here, possibly
        // much later.
        look.Choice = (race, style, color, face);
        // A dressing still waiting goes before the one worn, so that a change of hair doesn't
        // bring back older clothes.
        if (rig.Shown) ApplyLook(rig, race);
        else Postpone(rig, race, (rig.PendingDress as Dress)?.Items ?? WornBy.GetValueOrDefault(rig)?.Items ?? []);   // a dressing ends with the looks
    }

    private static void ApplyLook(CharacterRig rig, string race)
    {
        // For a race missing from the index this returns before anything is removed, so the rig
        // keeps its present looks.
        if (!Looks.TryGetValue(rig, out var look) || !LookIndex.Value.ContainsKey(race)) return;
        var (_, style, color, face) = look.Choice;
        // The grafts go first, as they still use the models and materials that ReleaseLook lets
        // go.
        RemoveGrafts(rig, LookTag);
        ReleaseLook(look);
        PutHair(rig, race, look, HairOf(race, style), color);
        PutFace(rig, race, look, FaceOf(race, face));
        Trace($"发型 {race} {rig.Object.Name}：发型 {style} 发色 {color} 脸 {face}");
    }

    /// <param name="pieces">Front and back; none leaves the body its own hair.</param>
    private static void PutHair(CharacterRig rig, string race, Look look, Piece[] pieces, int color)
    {
        // The body's own hair parts, "ah" and "bh", lend their materials to the new pieces and are
        // hidden when there are any. The first material found of each kind counts.
        Material? front = null, back = null;
        foreach (var (kind, part) in BodyParts(rig))
        {
            if (kind == "ah") front ??= part.Material;
            else if (kind == "bh") back ??= part.Material;
            else continue;
            part.Object.Active = pieces.Length == 0;
        }
        for (var i = 0; i < pieces.Length; i++)
        {
            var (mesh, plain) = pieces[i];
            if (mesh.Length == 0 || Proto(race, mesh) is not { } prototype) continue;
            look.Hold(ModelKey(race, mesh));
            // The dyed texture is taken if it exists, otherwise the plain one. That may be missing
            // too: the hair is then grafted with a null texture, and no texture is held.
            var name = Tex(race, Dyed(plain, color)) != null ? Dyed(plain, color) : plain;
            var texture = Tex(race, name);
            if (texture != null) look.Hold(TextureKey(race, name));
            // The first piece prefers the front's material and the second the back's; each falls
            // back on the other when the body has just one.
            Graft(rig, LookTag + mesh, prototype, i == 0 ? front ?? back : back ?? front, texture, look);
        }
    }

    private static void PutFace(CharacterRig rig, string race, Look look, string name)
    {
        // Without a face part that has a material, or without the texture, the face stays as it
        // is.
        if (BodyParts(rig).FirstOrDefault(p => p.Class == "f").Part is not { Material: { } own } face || Tex(race, name) is not { } texture) return;
        // The renderer and its own material are noted before the copy goes on, since ReleaseLook
        // needs both to undo the change.
        look.Hold(TextureKey(race, name));
        (look.FaceSmr, look.FaceOrig) = (face, own);
        face.Material = look.Copy(own, texture);
    }

    /// <summary>What these looks need: the hair in its colour, the plain one as well where that is known to lack, and the face.</summary>
    private static IEnumerable<Piece> PiecesOf(string race, int style, int color, int face)
    {
        foreach (var plain in HairOf(race, style))
        {
            var dyed = plain with { Texture = Dyed(plain.Texture, color) };
            yield return dyed;
            // Being an iterator, this asks Lacks only when the caller comes back for the next
            // piece, after it has had the dyed one.
            if (Lacks(race, dyed.Texture)) yield return plain;
        }
        yield return new Piece("", FaceOf(race, face));
    }

    /// <summary>
    /// A style needs at least four names, the front piece starting at index 0 and the back at 2; a
    /// shorter or missing entry gives no pieces, and the body's own hair shows.
    /// </summary>
    private static Piece[] HairOf(string race, int style) =>
        Nearest(MiniJson.A(LookIndex.Value.GetValueOrDefault(race), "styles"), style) is List<object?> { Count: >= 4 } names
            ? [Piece.At(names, 0), Piece.At(names, 2)]
            : [];

    private static string FaceOf(string race, int face) =>
        Nearest(MiniJson.A(MiniJson.O(LookIndex.Value.GetValueOrDefault(race), "face"), "tex"), face) as string ?? "";

    /// <summary>
    /// An index out of range takes the nearest end: in a list of five, 9 gives the last entry and
    /// -1 the first. A missing or empty list gives null.
    /// </summary>
    private static object? Nearest(List<object?>? list, int index) => list is { Count: > 0 } ? list[Math.Clamp(index, 0, list.Count - 1)] : null;

    /// <summary>
    /// Colour 2 turns "x_t00_y" into "x_t02_y", and 9 is held to 3; a name without "_t00_" comes
    /// back unchanged.
    /// </summary>
    private static string Dyed(string texture, int color) => texture.Replace("_t00_", $"_t{Math.Clamp(color, 0, HairColors - 1):00}_");

    private static void ReleaseLook(Look look)
    {
        // The face gets its own material back before Release lets go of the copy that it wears.
        look.FaceSmr?.Material = look.FaceOrig;
        look.FaceSmr = null;
        look.Release();
    }

    private static void ForgetLook(CharacterRig rig)
    {
        if (Looks.Remove(rig, out var look)) ReleaseLook(look);
    }
}
