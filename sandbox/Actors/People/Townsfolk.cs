/*
 * Turns a table of short text rows into GLB models, one for each NPC id, and into the index that
 * names them. Model finds the row, derives a build from the body and the trait words, gathers
 * patches for clothes, head and held things, packs them into one atlas and adds the motions that
 * suit the stance. Patches are placed on the pattern body; the file that Physique makes fits them
 * to the build, so no mesh is scaled here. The trait words are read in several places, each
 * picking out those it knows. The static tables are filled once and then only read, while
 * SampleActors calls Model from several threads.
 */
using System.Text.Json.Nodes;
using Zq.Sandbox.Data;
using static Zq.Sandbox.World.Craft.Painter;

namespace Zq.Sandbox.Actors;

/// <summary>The NPCs that have the shape of people: each one mesh with one picture, put together from what players wear.</summary>
public static class Townsfolk
{
    // Row: id, body, hairdo and colour, cut with rank and three colours, and any of: a hat, a face's mark, a thing to hold,
    // beard, apron, cloak, headless, child, stout, how the hands rest (clasped, akimbo, behind), a size as x1.5, a skin as #rgb.
    private const string Rows = """
        1001|MMagic|Topknot C8C4C0|Robe 1 8C3438 40303C E8C470|Scholar Wrinkles beard behind
        1002|FFighter|Buns 3A2C2A|Tunic 1 58A498 E0D4B8 F4E8C0|apron clasped
        1003|FFighter|Ponytail A8482C|Leather 1 8C4434 48404A D8B070|Sword akimbo
        1004|MFighter|Tousled 6A442C|Leather 0 9C7044 58604C D8C090|Cap Stubble apron akimbo
        1005|FMagic|Pigtails 4A3028|Robe 0 F8D0D8 C06888 F8E0A0|Blossom clasped
        1006|FMagic|Crown DCDCE0|Robe 0 88A078 585444 E0D4A0|Wrinkles Staff stout x0.92
        1007|MFighter|Topknot 2E2A34|Plate 1 8890A0 30507C D8B468|Scar GreatSword cloak
        1008|FElf|Long E4E8EE|Robe 2 E8F0F8 6888C8 F0DC98|Circlet Petals Staff
        1009|MDwarf|Bald B8B0A8|Tunic 0 687890 54483C D8C8A0|Wrinkles apron akimbo
        1010|MOrc|Crest 34292A|Hide 0 704030 44403C B8B0A0|Blunt apron
        1011|FDarkElf|Crown 38304C|Robe 1 5848A0 C05888 F0D8A0|Blossom clasped
        1012|MFighter|Topknot 4A3428|Tunic 1 B86838 58483C F0DCA8|Stubble stout apron akimbo
        1013|MFighter|Tousled 4A3428|Tunic 0 D8A858 6C6450 F4ECD0|Kerchief child apron
        1014|MDarkElf|Flowing ECECF6|Robe 1 34405C 8C2C34 D8C080|cloak behind
        1015|MElf|Tousled B88450|Leather 0 3C7888 70604C F0D878|Cap
        1016|FFighter|Braid 6A442C|Tunic 1 E89078 78985C FFF0D0|Straw Freckles stout apron clasped
        1017|MFighter|Spiky 6A442C|Leather 2 84643C 506044 D8C8A0|Scar akimbo
        1018|FTirhan|Long C4C8DC|Robe 2 483C84 78C0C0 F0E0A8|Circlet clasped
        1019|MMagic|Topknot 888488|Robe 0 E8D070 38343C F4ECD0|Wrinkles beard Wand
        1020|MMagic|Topknot 2E2A34|Robe 1 38887C C89038 F8E8B0|Scholar stout clasped
        1021|MDwarf|Topknot C8602A|Leather 1 604C40 88402C E0B860|Blunt apron
        1022|FElf|Ponytail B88450|Tunic 1 88C068 F0E4C0 F8D868|Ears Freckles x0.92
        1023|FFighter|Buns 2E2A34|Tunic 0 90C878 E8D8B8 FFF4D8|child behind
        1025|FFighter|Crown 58483C|Robe 0 7890B0 50586C E0D8C0|Kerchief stout apron clasped
        1031|MFighter|Flowing 44383A|Leather 1 2C4C78 D8D0C0 E8C060|Patch beard cloak akimbo
        1032|MMagic|Topknot E8E8E8|Tunic 1 98947C 686454 C8C0A0|Straw Wrinkles beard FishingRod
        1033|MFighter|Tousled 2E2A34|Tunic 0 6898A8 48607C E0E0D0|Kerchief apron #D8A078
        1034|FFighter|Braid 2E2A34|Tunic 1 78B8D0 F0E8D8 FFFFFF|Blossom clasped #E8B490
        1036|MMagic|Flowing A8A8B0|Robe 0 485868 B88838 E8D8A0|Wrinkles beard Staff cloak
        1037|MFighter|Tousled D8AC60|Tunic 0 E0D0A0 8C7450 B89050|Kerchief stout apron akimbo
        1038|MElf|Flowing E4E8EE|Robe 2 F8F4E8 C89838 FFF0B0|Circlet clasped
        1039|MMagic|Bald 000000|Robe 0 E0A048 986838 F4DCA0|child clasped
        1041|MMagic|Topknot D8D4D0|Robe 0 887050 4C6844 D8C890|Wrinkles beard Staff
        1042|FElf|Braid 9CC8A0|Tunic 1 70A060 A08860 E8E0B0|Straw clasped
        1043|MOrc|Topknot 7A5A38|Leather 2 7C5C38 50583C D8C8A0|Bow
        1044|FMagic|Crown 4A3028|Robe 0 F0E0C8 B85868 F8E8C0|apron clasped
        1045|FDwarf|Pigtails E8C070|Tunic 1 A8B050 806040 F8F0C0|Straw Freckles apron
        1046|MDwarf|Tousled 5E3E2A|Robe 1 A85838 38787C F0D080|Plume akimbo
        1048|MDarkElf|Flowing 88B0D0|Robe 0 687880 384450 B0C0C0|Straw cloak behind
        1049|MElf|Topknot 2E2A34|Robe 0 D8E8E0 58948C F4F4E0|Wand
        1050|FMagic|Long 26222C|Robe 1 FAF6F0 D03838 F8E0A0|Petals Wand
        1051|MOrc|Spiky 9C3422|Plate 2 C09848 A82C2C F8E8B0|Stripes akimbo
        1101|MFighter|Tousled 4A3428|Plate 0 B4C0CC 38649C C8A060|Helm Shield armed
        1102|FFighter|Bob 4A3428|Plate 0 B4C0CC 38649C C8A060|Helm Shield armed
        1103|MFighter|Tousled 2E2A34|Plate 2 C8D0DC 2C54A0 F0C860|Helm Scar cloak Shield armed x1.08
        1104|MFighter|Topknot 4A3428|Leather 1 5C8044 7A5C3C E0CC90|Straw armed
        1105|MOrc|Bald 000000|Plate 1 787C88 A03830 C8B080|Helm Shield armed
        2006|MFighter|Flowing 38584C|Tunic 0 587878 3C4C54 88A090|Kerchief Skull Dagger #98B8A8
        2028|MFighter|Tousled 3A2C2A|Hide 0 7C3C30 484038 B0A080|Kerchief Stubble Blunt
        2029|FFighter|Ponytail 3A2C2A|Leather 0 585C3C 7C3430 B0A080|Kerchief Scar Bow
        2030|MOrc|Crest 9C3422|Leather 2 4C3834 8C2C28 D0B060|Patch Scar GreatSword cloak
        2040|MElf|Bald 000000|Bones 0 E0D8C0 585048 908870|Skull Sword #E0D8C0
        2041|MMagic|Bald 000000|Plate 0 94684C 484038 786850|Helm Skull Sword Shield #D8CCB0
        2042|MFighter|Bald 000000|Plate 1 586070 583068 98A0B0|headless GreatSword cloak x1.2
        2044|FElf|Long D8F0F0|Robe 0 90B8C0 486878 D0F0F0|Skull #C0E0E0
        2045|MMagic|Flowing B0C0C0|Robe 1 586078 303448 A8D0C8|Scholar Skull Wand #C0D0C8
        2063|MOrc|Flowing 585048|Hide 1 706050 585048 C8C0A8|beard Blunt stout x1.9 #A8A098
        2064|MOrc|Bald 7A5A38|Hide 0 886038 585048 C8C0A8|beard Stripes x1.8 #B89C80
        2091|MDarkElf|Topknot 26222C|Plate 2 7C2828 282430 C8A858|Horns Stripes DualSwords x1.15
        2094|MMagic|Bald 000000|Robe 1 484450 B87830 E0C070|Blank Straw Staff x1.15 #E8E4DC
        2903|MOrc|Bald 000000|Plate 2 48505C 782430 C8A050|Helm Skull Spear cloak x2 #D8D0B8
        3203|MFighter|Bald 000000|Bones 0 E8E4D8 483870 B0A0D8|Helm Skull Sword Shield #E8E4D8
        """;

    /// <summary>
    /// The key is the trait word itself, which is how Model recognises a manner, so a further
    /// manner needs an entry here and no other code.
    /// </summary>
    private static readonly Dictionary<string, (Hand Right, Hand Left)> _manners = new()
    {
        ["clasped"] = (Hand.Loose(1.6f, -8.2f, 4.8f, 45), Hand.Loose(1.6f, -8.6f, 4.4f, 45)),
        ["akimbo"] = (Hand.Loose(5.6f, -7.6f, 1.2f, 70), Hand.Loose(5.6f, -7.6f, 1.2f, 70)),
        ["behind"] = (Hand.Loose(2.6f, -9.4f, -4, 60), Hand.Loose(2.6f, -9.4f, -4, 60)),
    };

    /// <summary>
    /// Spread into an array so that the text is parsed once and all lookups search the same rows.
    /// Cells after the id count from zero: 0 body, 1 hair, 2 clothes, 3 traits.
    /// </summary>
    private static readonly Sheet.Row[] _rows = [.. Sheet.Read(Rows)];
    public static IEnumerable<int> Ids => _rows.Select(row => row.Id);

    /// <summary>
    /// SampleActors writes the model under this name and Index gives the same name to the client,
    /// so both must go through here.
    /// </summary>
    public static string FileOf(int id) => $"npc{id}.glb";

    /// <summary>
    /// Runs the same Build as Model, so the answer matches the skeleton in the file. First throws
    /// for an id without a row.
    /// </summary>
    public static Physique PhysiqueOf(int id) => _rows.Where(row => row.Id == id).Select(row => Build(Folk.Get(row[0]).Physique, row[3].Split(' '))).First();

    public static JsonObject Index() => new(Ids.Select(id => KeyValuePair.Create($"{id}", (JsonNode?)new JsonObject { ["model"] = FileOf(id) })));

    public static byte[] Model(int id)
    {
        var row = _rows.First(row => row.Id == id);
        var folk = Folk.Get(row[0]);
        var traits = row[3].Split(' ');
        var physique = Build(folk.Physique, traits);
        // The range test leans on the order of ItemKind: what can be held stands no later than
        // FishingRod, with Shield as the exception. The second argument grows with the NPC's level
        // and stops at 5: level 40 gives 2, level 100 and above give 5.
        Weapon[] held = [.. All<ItemKind>(traits).Where(kind => kind is <= ItemKind.FishingRod or ItemKind.Shield)
            .Select(kind => new Weapon(kind, Math.Min(5, Npcs.Get(id).Level / 20)))];
        // Made into an array because the atlas and the mesh part must get the same patch objects;
        // a lazy sequence would build new ones for each.
        Patch[] patches = [.. Body(row, folk, traits), .. held.SelectMany(InHand)];

        var atlas = new Atlas(patches, 512, 256);
        // The build enters here: this file moves each vertex from the pattern body to the scaled
        // skeleton.
        var file = physique.File($"npc{id}");
        file.Part($"npc{id}_body", patches, atlas, Detail.Coarse, file.Material($"npc{id}", atlas.ToPng()));
        // Guards get their swords from the server.
        var stance = Stance.Of(traits.Contains("armed") ? 1 : held.FirstOrDefault()?.Handness ?? 0);
        // Without "armed", the first held thing in the order of the traits sets the stance. Row
        // 2041 therefore names Sword before Shield.
        var rest = stance.Resting(folk.Female);
        // A manner moves both hands only if nothing is held. Otherwise the right hand keeps the
        // stance's grip and just the left one follows: in row 1003, "Sword akimbo", the sword hand
        // stays as it was.
        if (traits.FirstOrDefault(_manners.ContainsKey) is { } manner)
            rest = rest.Hands(held.Length > 0 ? rest.Right : _manners[manner].Right, _manners[manner].Left);
        // Comes after the manner, so that a shield has the last word on the left hand.
        if (held.Any(weapon => weapon.IsShield)) rest = rest with { Left = Stance.Bearing };
        foreach (var motion in Repertoire.OfNpc(physique, folk.Female, stance, rest)) file.Clip(motion);
        return file.ToArray();
    }

    /// <summary>
    /// Filters by exact name before parsing, so words meant for others, such as "apron", are passed
    /// over instead of making Enum.Parse throw. "Scar GreatSword cloak" yields GreatSword for
    /// ItemKind. The answers keep the order of the row.
    /// </summary>
    private static IEnumerable<T> All<T>(string[] traits) where T : struct, Enum => traits.Where(Enum.GetNames<T>().Contains).Select(Enum.Parse<T>);

    private static int Hex(string digits) => Convert.ToInt32(digits, 16);

    /// <summary>
    /// The order of the steps counts: "stout" multiplies the body's own factors, "child" then puts
    /// fixed values in place of five of them, and the size word multiplies last.
    /// </summary>
    private static Physique Build(Physique p, string[] traits)
    {
        if (traits.Contains("stout"))
            p = p with { Waist = p.Waist * 1.42f, Hips = p.Hips * 1.2f, Shoulders = p.Shoulders * 1.08f, Limbs = p.Limbs * 1.12f, Legs = p.Legs * 0.92f };
        // Size is set, not multiplied, so children of all bodies get 0.72. Hips, limbs and the
        // other factors not named here stay as they came in.
        if (traits.Contains("child")) p = p with { Size = 0.72f, Head = 1.28f, Shoulders = 0.88f, Waist = 0.95f, Legs = 0.9f };
        // The first word that starts with x is taken as a number, so no other trait may start with
        // that letter. Indexing the first character also needs each word to be non-empty, hence
        // single blanks between traits. "child x1.5" would give 0.72 * 1.5 = 1.08.
        return traits.FirstOrDefault(trait => trait[0] == 'x') is { } size ? p with { Size = p.Size * float.Parse(size[1..]) } : p;
    }

    private static IEnumerable<Patch> Body(Sheet.Row row, Folk folk, string[] traits)
    {
        // Cells split by position: "Robe 1 8C3438 40303C E8C470" is the cut, the rank and three
        // colours, "Topknot C8C4C0" the hairdo and its colour.
        string[] hairdo = row[1].Split(' '), clothes = row[2].Split(' ');
        var outfit = new Outfit(Enum.Parse<Cut>(clothes[0]), int.Parse(clothes[1]), Hex(clothes[2]), Hex(clothes[3]), Hex(clothes[4]));
        // A word with # replaces the skin of the folk for body and head alike.
        var skin = Rgb(traits.FirstOrDefault(trait => trait[0] == '#') is { } tint ? Hex(tint[1..]) : folk.Skin);
        List<Patch> patches = [.. outfit.Pieces(folk.Female, outfit.Cut == Cut.Plate ? null : skin).SelectMany(piece => piece.Patches)];
        if (traits.Contains("apron")) patches.Add(Apron(outfit));
        // The cloak is made from a copy of the outfit whose main colour is the second one, so it
        // stands out from the clothes: in row 1007 it gets 30507C, not 8890A0.
        if (traits.Contains("cloak")) patches.Add(Headwear.Cloak(outfit with { MainColour = outfit.SecondColour }).Sharp(0.6f));
        // Leaves before head, hair and hat are made, but after apron and cloak, which a headless
        // figure keeps. The hair cell must still be there, though its words aren't parsed.
        if (traits.Contains("headless")) return patches;

        // Whoever isn't a villager gets 1. Villagers get 2 for an odd id and 0 for an even one, so
        // 1001 has 2 and 1002 has 0; changing an id can thus change the face.
        int mood = Npcs.Get(row.Id).Kind != NpcKind.Villager ? 1 : row.Id % 2 * 2;
        var hair = new Hair(Enum.Parse<Hairdo>(hairdo[0]), Rgb(Hex(hairdo[1])), folk.Bearded || traits.Contains("beard"));
        // Only the first mark in the row counts. Without one, FirstOrDefault gives the enum's zero
        // value, and the hat below is chosen the same way.
        patches.AddRange(Head.Of(new(folk.Race, folk.Female, skin, mood, All<Mark>(traits).FirstOrDefault())).Select(patch => patch.Sharp(1.9f)));
        patches.AddRange([.. hair.Front(), .. hair.Back(), .. Headwear.Of(All<Hat>(traits).FirstOrDefault(), outfit).Select(patch => patch.Sharp(0.8f))]);
        return patches;
    }

    private static Patch Apron(Outfit outfit) => Skirts.Flap(13.5f, 1.35f, 0.24f).Painted(s =>
    {
        var stuff = outfit.Cut is Cut.Leather or Cut.Hide ? Stuff.Leather(Outfit.Strap, s) : Stuff.Cloth(Outfit.Linen, s);
        // The larger of the two terms is negative inside a rectangle, zero on its edge and
        // positive outside. It reaches 1.8 to both sides of the middle and from 5.1 to 7.9 down
        // the apron.
        return stuff.Seam(MathF.Max(MathF.Abs(s.Round) - 1.8f, MathF.Abs(s.Down - 6.5f) - 1.4f), 0.4f).Band(s.Left - 0.9f, 0.2f, outfit.Main);
    });

    private static IEnumerable<Patch> InHand(Weapon weapon)
    {
        List<string> sockets = [];
        // A shield also passes through the InRight test, yet goes to the socket on the left
        // forearm.
        if (weapon.InRight) sockets.Add(weapon.IsShield ? "Shield_L_Bone" : "Weapon_R_Bone");
        if (weapon.InLeft) sockets.Add("Weapon_L_Bone");
        // A weapon is moved to the socket's place on the pattern, not on the finished build, since
        // the file does the fitting later. Physique gives sockets of weapons and shields no
        // stretch but Size, so a stout owner doesn't fatten the sword, while x2 doubles it.
        return sockets.SelectMany(socket => weapon.Patches().Select(patch => patch.Moved(Physique.Pattern.PlaceOf(socket)).Held(socket).Sharp(0.7f)));
    }
}
