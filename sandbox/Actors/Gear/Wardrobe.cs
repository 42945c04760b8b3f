/*
 * Turns the item list into what the game needs to dress a body: a JSON index from item to body
 * part, mesh names and picture name, and for each folk a pack of those meshes and pictures.
 * GarmentOf maps items to garments once, when a Wardrobe is made. Index and Pack both read that
 * list and build names through MeshName and Suit.Texture, so the two agree. Patches and pictures
 * come from Sew and stay in _sewn. Running the jobs of Painting first only fills that store; Pack
 * sews whatever is still lacking.
 */
using System.Collections.Concurrent;
using System.Text.Json.Nodes;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Actors;

/// <summary>What each item that is worn on the body looks like, and the index and packs that say so to the game.</summary>
public sealed class Wardrobe
{
    public const int Costume = 562;

    /// <summary>By grade.</summary>
    private static readonly Outfit[] _plate = Graded(Cut.Plate,
        (0x9C9A98, 0x7A4A38, 0x9A8468), (0xB4C0CC, 0x38649C, 0xC89858), (0x646C80, 0xA83434, 0xC8CCD8),
        (0xB09868, 0x2E7058, 0xF0D890), (0xB03C34, 0x302C3C, 0xF4C858), (0xE8ECF4, 0x3858B8, 0xF4CC60));

    private static readonly Outfit[] _leather = Graded(Cut.Leather,
        (0xB06C3C, 0x4C80A0, 0xF0DCA8), (0x5C8044, 0x7A5C3C, 0xE0CC90), (0x3C6490, 0xB8B4A8, 0xD8DCE4),
        (0x44384E, 0x6C3050, 0xC8A8E0), (0x788898, 0x34405C, 0xE8E4D8), (0x30303A, 0xA82C30, 0xF0C860));

    private static readonly Outfit[] _robes = Graded(Cut.Robe,
        (0xC8B898, 0x7C6450, 0xE8DCB8), (0x58A4C0, 0x2C5484, 0xE8F0F0), (0xC0DC98, 0x3C7C54, 0xF8E890),
        (0xEEF2FA, 0x7890D0, 0xD8E8FF), (0xD8483C, 0x7C2030, 0xF8D068), (0x40388C, 0x221E50, 0xF4DC90));

    /// <summary>Of plate, leather and robes.</summary>
    private static readonly Hat[] _hats = [Hat.Browguard, Hat.Headband, Hat.Circlet];

    private static readonly Outfit _festive = new(Cut.Robe, 2, 0xFFF0E0, 0xD83040, 0xFFD060);

    /// <summary>What the stand-in servers hand out is ungraded, but need not look like the poorest set.</summary>
    private static readonly Outfit _mail = new(Cut.Plate, 0, 0xB8BEC8, 0x9C3838, 0xC8A868), _novice = new(Cut.Robe, 0, 0x7C88C8, 0x44407C, 0xF0DCA0);

    private static readonly Dictionary<int, (Hat Hat, int Main, int Second)> _ornaments = new()
    {
        [580] = (Hat.Blossom, 0xF890A8, 0), [581] = (Hat.Ears, 0xE8D8C0, 0xF098A0), [582] = (Hat.Patch, 0x302828, 0), [583] = (Hat.Mask, 0xFAF4EA, 0xD83838),
        [584] = (Hat.Straw, 0, 0), [585] = (Hat.Circlet, 0, 0x70B890), [586] = (Hat.Lantern, 0xF04830, 0), [587] = (Hat.Plume, 0x40A8C0, 0xF8F0E0),
    };

    /// <summary>Shapes that share a picture. Those of the same <paramref name="Shape"/> differ in their colours only.</summary>
    private sealed record Suit(string Shape, Outfit Outfit, Hat Hat = Hat.None, bool Cloak = false)
    {
        /// <summary>
        /// The trim colour is not part of the name, so two outfits of one shape must differ in main
        /// or second colour to get separate pictures. Poorest plate gives "plate0_9c9a987a4a38".
        /// </summary>
        public string Texture => $"{Shape}_{Outfit.MainColour:x6}{Outfit.SecondColour:x6}";
    }

    /// <param name="Part">The game's code for the part of the body.</param>
    private sealed record Garment(int Item, int Part, Suit Suit, params string[] Letters);

    private sealed record Sewn((string Letter, Patch[] Patches)[] Pieces, Atlas Atlas, byte[] Png);

    private readonly Garment[] _garments = [.. Items.All.Select(GarmentOf).OfType<Garment>()];
    /// <summary>
    /// Keyed by suit and sex, not by folk: fitting to a folk's body happens later, in Mesh, so folk
    /// of one sex share the patches and the picture.
    /// </summary>
    private readonly ConcurrentDictionary<(Suit, bool), Lazy<Sewn>> _sewn = [];

    /// <summary>A model file of one part without a picture, for the game to graft onto a body.</summary>
    public static byte[] Mesh(Folk folk, string name, Patch[] patches, Atlas atlas)
    {
        var file = folk.Physique.File(name + "_root");
        file.Part(name, patches, atlas, Detail.Coarse);
        return file.ToArray();
    }

    public JsonObject Index()
    {
        // An entry reads like "562": { "part": 9, "<folk key>": [["<folk key>_festive_u",
        // "festive_fff0e0d83040"], ...] }, with one pair of mesh and picture for each letter of
        // the garment.
        var index = new JsonObject();
        foreach (var garment in _garments)
        {
            var entry = index[$"{garment.Item}"] = new JsonObject { ["part"] = garment.Part };
            foreach (var folk in Folk.All)
                entry[folk.Key] = new JsonArray([.. garment.Letters.Select(letter =>
                    new JsonArray(MeshName(folk, garment.Suit, letter), garment.Suit.Texture))]);
        }
        return index;
    }

    public IEnumerable<(string Name, byte[] Bytes)> Pack(Folk folk, bool costumes)
    {
        var shapes = new HashSet<string>();
        // Reads as (Item == Costume) == costumes: true picks the costume alone, false everything
        // but the costume.
        foreach (var suit in _garments.Where(garment => garment.Item == Costume == costumes).Select(garment => garment.Suit).Distinct())
        {
            var sewn = Get(suit, folk.Female);
            yield return ($"tex/{suit.Texture}.png", sewn.Png);
            // Suits of one shape each bring their own picture, but the meshes go in once, made
            // with the first suit's atlas. The others' pictures must therefore be laid out alike,
            // which holds only while colour has no influence on the patches.
            if (!shapes.Add(suit.Shape)) continue;
            foreach (var (letter, patches) in sewn.Pieces)
                yield return ($"meshes/{MeshName(folk, suit, letter)}.glb", Mesh(folk, MeshName(folk, suit, letter), patches, sewn.Atlas));
        }
    }

    /// <summary>The painting that all packs wait for, as jobs that can run side by side.</summary>
    public IEnumerable<Action> Painting() =>
        from suit in _garments.Select(garment => garment.Suit).Distinct()
        from female in new[] { false, true }
        select (Action)(() => Get(suit, female));

    /// <summary>
    /// Threads that race here may each build a Lazy, but only the stored one is asked for its
    /// value, so a suit is sewn once per sex. A failure is kept as well and thrown again at each
    /// later call.
    /// </summary>
    private Sewn Get(Suit suit, bool female) => _sewn.GetOrAdd((suit, female), _ => new(() => Sew(suit, female))).Value;

    private static Sewn Sew(Suit suit, bool female)
    {
        (string Letter, Patch[] Patches)[] pieces =
            suit.Cloak ? [("c", [Headwear.Cloak(suit.Outfit)])] : suit.Hat != Hat.None ? [("h", Headwear.Of(suit.Hat, suit.Outfit))]
                : suit.Outfit.Pieces(female, null);
        // A suit of several pieces shares one 512 by 256 picture; a lone hat or cloak gets 128 by
        // 128.
        var atlas = new Atlas(pieces.SelectMany(piece => piece.Patches), pieces.Length > 1 ? 512 : 128, pieces.Length > 1 ? 256 : 128);
        return new(pieces, atlas, atlas.ToPng());
    }

    private static string MeshName(Folk folk, Suit suit, string letter) => $"{folk.Key}_{suit.Shape}_{letter}";

    /// <summary>
    /// The place in the list is the grade, and two neighbouring grades share a rank and so a shape:
    /// grades 0 to 5 give ranks 0, 0, 1, 1, 2, 2.
    /// </summary>
    private static Outfit[] Graded(Cut cut, params (int Main, int Second, int Trim)[] colours) =>
        [.. colours.Select((colour, grade) => new Outfit(cut, grade / 2, colour.Main, colour.Second, colour.Trim))];

    private static Garment? GarmentOf(Item item)
    {
        if (item.Id == Costume) return new(item.Id, 9, new("festive", _festive), "u", "l", "g", "b");
        if (item.Kind == ItemKind.Cloak) return new(item.Id, 24, new("cloak", _robes[(int)item.Grade], Cloak: true), "c");
        if (_ornaments.TryGetValue(item.Id, out var look))
            return new(item.Id, 25, new($"ornament{item.Id}", new(Cut.Tunic, 0, look.Main, look.Second, 0xE8D8A0), look.Hat), "h");
        if (item.Kind is < ItemKind.Plate or > ItemKind.Shoes) return null;

        // Counts on the kinds from Plate to Shoes standing in three runs of five, in the order of
        // _hats and of the switch below. An offset of 7 gives row 1, place 2: the leather
        // headgear, with the Headband.
        var (row, place) = Math.DivRem(item.Kind - ItemKind.Plate, 5);
        var outfit = item.Id switch { 1112 or 1113 => _mail, 1121 => _novice, _ => new[] { _plate, _leather, _robes }[row][(int)item.Grade] };
        var suit = new Suit($"{outfit.Cut}{outfit.Rank}".ToLowerInvariant(), outfit);
        return place switch
        {
            0 when outfit == _novice => new(item.Id, 8, suit, "u", "l"),
            0 => new(item.Id, 21, suit, "u"),
            1 => new(item.Id, 22, suit, "l"),
            2 => new(item.Id, 19, new(suit.Shape + "hat", outfit, _hats[row]), "h"),
            3 => new(item.Id, 20, suit, "g"),
            _ => new(item.Id, 23, suit, "b"),
        };
    }
}
