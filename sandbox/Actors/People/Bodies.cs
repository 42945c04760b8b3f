/*
 * Builds the model files, textures and hair meshes of one Folk. Each set of patches becomes a
 * Layer, which packs them into an atlas and bakes that to a PNG; Model joins the clothes, the calm
 * face and the first hairdo into one rig. Looks makes the loose files for moods, hairdos and hair
 * colours, and LookIndex refers to them by name, so both take their names from the same three
 * methods.
 */
using System.Text.Json.Nodes;
using static Zq.Sandbox.World.Craft.Painter;

namespace Zq.Sandbox.Actors;

/// <summary>The files of one of the players' bodies: the model in two qualities, and the pack of its hair and faces.</summary>
public sealed class Bodies(Folk folk)
{
    private sealed record Layer(string Name, (string Letter, Patch[] Patches)[] Pieces, int Width, int Height)
    {
        /// <summary>
        /// Made on first use and kept, so the PNG and the meshes of a layer share one layout.
        /// </summary>
        public Atlas Atlas => field ??= new(Pieces.SelectMany(piece => piece.Patches), Width, Height);
        public byte[] Png => field ??= Atlas.ToPng();
    }

    /// <summary>
    /// The order counts, as Looks takes the calm face from index 1. Hair style 0 is the body's own
    /// hairdo, because Folk.Hairdos puts that first.
    /// </summary>
    private Layer[] Layers => field ??=
        [new($"{folk.Key}_body", folk.Clothes.Pieces(folk.Female, Rgb(folk.Skin)), 512, 256), FaceLayer(0), HairLayer(0, 0)];

    /// <summary>The plain model, which has the clips. Its face is the one that the lobby shows from close by.</summary>
    public byte[] Original()
    {
        var file = Model(Detail.Sparse, Detail.Coarse);
        // Sorting by ordinal name keeps the sequence of clips independent of culture and of the
        // order in the repertoire.
        foreach (var motion in Repertoire.OfPlayer(folk).OrderBy(motion => motion.Name, StringComparer.Ordinal)) file.Clip(motion);
        return file.ToArray();
    }

    public byte[] Refined() => Model(Detail.Fine, Detail.Fine).ToArray();

    public IEnumerable<(string Name, byte[] Bytes)> Looks()
    {
        for (int mood = 0; mood < Face.Moods; mood++) yield return ($"tex/{FaceName(mood)}.png", (mood == 0 ? Layers[1] : FaceLayer(mood)).Png);
        for (int style = 0; style < folk.Hairdos.Length; style++)
        {
            // Meshes come from the first colour alone: Hair shapes its patches by style and beard,
            // not by colour, so one mesh serves the textures of all colours.
            Layer[] colours = [.. folk.HairColours.Select((_, colour) => HairLayer(style, colour))];
            foreach (var layer in colours) yield return ($"tex/{layer.Name}.png", layer.Png);
            foreach (var (letter, patches) in colours[0].Pieces)
                yield return ($"meshes/{HairMesh(style, letter)}.glb", Wardrobe.Mesh(folk, HairMesh(style, letter), patches, colours[0].Atlas));
        }
    }

    /// <summary>Its entry in the index of hair and faces.</summary>
    public JsonObject LookIndex() => new()
    {
        ["styles"] = new JsonArray([.. folk.Hairdos.Select((_, style) =>
            new JsonArray(HairMesh(style, "ah"), HairName(style, 0), HairMesh(style, "bh"), HairName(style, 0)))]),
        ["face"] = new JsonObject { ["tex"] = new JsonArray([.. Enumerable.Range(0, Face.Moods).Select(mood => (JsonNode)FaceName(mood))]) },
    };

    private RigFile Model(Detail body, Detail head)
    {
        var file = folk.Physique.File(folk.Key);
        foreach (var layer in Layers)
        {
            int material = file.Material(layer.Name, layer.Png);
            // Hair follows the detail of the clothes; only the face piece has its own.
            foreach (var (letter, patches) in layer.Pieces) file.Part($"{folk.Key}_{letter}", patches, layer.Atlas, letter == "f" ? head : body, material);
        }
        return file;
    }

    private string FaceName(int mood) => $"{folk.Key}_face{mood}";

    /// <summary>
    /// For FMagic, style 2 in colour 1 gives "FMagic_hair2_t01_h".
    /// </summary>
    private string HairName(int style, int colour) => $"{folk.Key}_hair{style}_t{colour:00}_h";

    private string HairMesh(int style, string letter) => $"{folk.Key}_hair{style}_{letter}";

    private Layer FaceLayer(int mood) => new(FaceName(mood), [("f", [.. Head.Of(Face.Of(folk, mood))])], 256, 256);

    private Layer HairLayer(int style, int colour)
    {
        var hair = new Hair(folk.Hairdos[style], Rgb(folk.HairColours[colour]), folk.Bearded);
        return new(HairName(style, colour), [("ah", [.. hair.Front()]), ("bh", [.. hair.Back()])], 256, 128);
    }
}
