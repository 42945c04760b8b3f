/*
 * Lists the items that are held in a hand and builds their model files, one for each distinct
 * weapon rather than one for each item. Index maps item ids to file names and Models yields the
 * files. Both start from _held and take their names from NameOf, so the index and the files agree.
 */
using System.Text.Json.Nodes;
using Zq.Sandbox.Data;
using Zq.Sandbox.World.Craft;

namespace Zq.Sandbox.Actors;

/// <summary>The models of all that is held in a hand, and their index.</summary>
public static class Armory
{
    private static readonly (int Item, Weapon Weapon)[] _held =
        [.. Items.All.Where(item => item.IsWeapon || item.Kind is ItemKind.Shield or ItemKind.Sigil)
            .Select(item => (item.Id, new Weapon(item.Kind, GradeOf(item))))];

    /// <summary>
    /// An empty right hand is written as an empty string but an empty left hand as null, and a
    /// shield gets type 0 instead of the number of its kind.
    /// </summary>
    public static JsonObject Index()
    {
        var index = new JsonObject();
        foreach (var (item, weapon) in _held)
            index[$"{item}"] = new JsonObject
            {
                ["r"] = weapon.InRight ? NameOf(weapon) + ".glb" : "",
                ["l"] = weapon.InLeft ? NameOf(weapon) + ".glb" : null,
                ["type"] = weapon.IsShield ? 0 : (int)weapon.Kind,
                ["handness"] = weapon.Handness,
            };
        return index;
    }

    public static IEnumerable<(string Name, byte[] Bytes)> Models() =>
        _held.Select(row => row.Weapon).Distinct().Select(weapon => (NameOf(weapon) + ".glb", Model(weapon)));

    /// <summary>The stand-in servers' better sword is ungraded, but looks its price.</summary>
    private static int GradeOf(Item item) => item.Id is 1002 or 1003 ? 1 : (int)item.Grade;

    /// <summary>
    /// A Shield of grade 1 becomes "shield1". Weapons that differ in neither kind nor grade would
    /// share a file name.
    /// </summary>
    private static string NameOf(Weapon weapon) => $"{weapon.Kind}{weapon.Grade}".ToLowerInvariant();

    private static byte[] Model(Weapon weapon)
    {
        // The atlas and the mesher must work from the same patches.
        var patches = weapon.Patches();
        var atlas = new Atlas(patches, 128, 128);
        var glb = new GlbWriter();
        var part = new Mesher(atlas, Detail.Coarse, null, (p, _) => p).Cut(patches);
        part.Material = glb.Material(new(NameOf(weapon), glb.Image("weapon_" + NameOf(weapon), atlas.ToPng())));
        glb.Mesh(NameOf(weapon), [part]);
        return glb.ToArray();
    }
}
