/*
 * Checks the sandbox's generated world at three levels. The first test writes a small rigged model
 * with GlbWriter and reads it back through GlbFile and MiniJson, to hold writer and readers to the
 * same mirroring. The second builds the village, countryside and wilds into one Scenery, in that
 * order, and measures every placed item against the land, the roads and the spots. The third tries
 * the Obstacle geometry alone with paths and single points.
 */
using System.Numerics;
using Zq.Data.Common;
using Zq.Sandbox.World;
using Zq.Sandbox.World.Craft;

namespace Zq.Core.Tests.SampleWorld;

public class SampleWorldTests
{
    /// <summary>The writer mirrors x, winding and texture rows; the game's readers turn them back.</summary>
    [Fact]
    public void WrittenRigReadsBack()
    {
        var part = new GlbPart { Material = 0 };
        part.Positions.AddRange([new(1, 2, 3), new(4, 2, 3), new(1, 5, 3)]);
        part.Normals.AddRange(Enumerable.Repeat(Vector3.UnitZ, 3));
        part.Uvs.AddRange([new(0.25f, 0.25f), new(1, 0), new(0, 1)]);
        part.Triangles.AddRange([0, 1, 2]);
        part.Joints.AddRange(Enumerable.Repeat((1, 0, 0, 0), 3));
        part.Weights.AddRange(Enumerable.Repeat(Vector4.UnitX, 3));
        var quarter = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2);

        var writer = new GlbWriter();
        writer.Material(new GlbMaterial("skin", writer.Image("skin", [1, 2, 3])) { Cutoff = 0.3f, Pan = new(0, 1) });
        int mesh = writer.Mesh("body_u", [part]), root = writer.Node("root"), bone = writer.Node("骨", root, new(7, 8, 9), quarter);
        int skin = writer.Skin([root, bone]);
        writer.Node("body", root, mesh: mesh, skin: skin);
        writer.Animation("Wait", [new(bone, [0, 1], [Quaternion.Identity, quarter], null), new(bone, [0, 1], null, [default, new(1, 2, 3)])]);
        var file = new GlbFile(writer.ToArray());

        var primitive = MiniJson.A(file.List("meshes")[0], "primitives")![0];
        var attributes = MiniJson.O(primitive, "attributes");
        float[] Read(int accessor) => file.ReadFloats(accessor, out _);
        Assert.Equal([-1, 2, 3, -4, 2, 3, -1, 5, 3], Read(MiniJson.I(attributes, "POSITION")));
        // Rows are counted from the other end, so v becomes 1 - v: (0.25, 0.25) gives (0.25, 0.75)
        // and (1, 0) gives (1, 1).
        Assert.Equal([0.25f, 0.75f, 1, 1, 0, 0], Read(MiniJson.I(attributes, "TEXCOORD_0")));
        Assert.Equal([1, 0, 0, 0], Read(MiniJson.I(attributes, "JOINTS_0"))[..4]);
        // Negating x turns a triangle inside out, so its last two corners are swapped to keep it
        // facing outwards.
        Assert.Equal([0, 2, 1], Read(MiniJson.I(primitive, "indices")));
        Assert.Equal([1, 2, 3], file.ReadBufferView(MiniJson.I(file.List("images")[0], "bufferView")));

        var clip = Assert.Single(file.Animations);
        Assert.Equal(("Wait", true, false), (clip.Name, clip.Rot[0], clip.Rot[1]));
        // The first three floats are the key at time 0; the second key (1, 2, 3) has its x negated
        // like the positions.
        Assert.Equal([-1, 2, 3], Read(clip.Out[1])[3..]);
        // Each rotation takes four floats, so index 5 is y of the second key. Mirroring x reverses
        // a turn about y, hence the minus.
        Assert.Equal(-quarter.Y, Read(clip.Out[0])[5], 5);
    }

    /// <summary>The places that others put characters on are dry and level, and nothing floats or is buried.</summary>
    [Fact]
    public void PlacesAndThingsStandOnTheGround()
    {
        var land = Sandbox.World.SampleWorld.Land;
        var scenery = new Scenery(land, new Ground(land));
        Village.Build(scenery);
        Countryside.Build(scenery);
        Wilds.Grow(scenery);

        foreach (var (name, x, y) in Sandbox.World.SampleWorld.Spots)
        {
            // Spots are given in world coordinates, while the land and the scenery count from the
            // square.
            var p = new Vector2(x, y) - Geography.Square;
            // An upward part of 0.9 in the normal allows a slope of about 25 degrees.
            Assert.True(land.Dry(p) > 15 && land.Normal(p).Y > 0.9f, name);
            // The offenders are turned into text before the check, so that a failure names both
            // the model and the spot.
            Assert.Empty(scenery.Items.Where(i => Vector2.Distance(i.At, p) < 60 && Solid(i.Model)).Select(i => $"{i.Model} on {name}"));
        }
        // The six models named here are exempt, and everything else may sink 150 into the ground
        // but rise only 1 above it.
        Assert.All(scenery.Items.Where(i => i.Model is not ("WindmillSails" or "FishingShip" or "Boat" or "Pier" or "StoneBridge" or "Waterfall")),
            i => Assert.InRange(i.Z - land.At(i.At), -150, 1));
        // The join keeps only items whose model is a house style; no point of a road curve may lie
        // in their footprint.
        foreach (var (item, house) in scenery.Items.Join(Sandbox.World.Houses.Styles, i => i.Model, h => h.Name, (i, h) => (i, h)))
            Assert.DoesNotContain(Land.RoadCurves.SelectMany(r => r.Curve), p => Inside(item, house, p));
        // Blocks 0 to 3 are the two by two columns and rows from the first. Split yields one piece
        // more than there are entries, so 5000 pieces mean 4999 files.
        for (int block = 0; block < 4; block++)
            Assert.InRange(scenery.List(Geography.FirstColumn + block % 2, Geography.FirstRow + block / 2).Split("\"file\"").Length, 5000, 10000);
    }

    [Fact]
    public void BuildingsAreWalkedRound()
    {
        // The obstacle reaches 80 to each side along the diagonal and 10 across it. (140, 140) is
        // 56.6 along, so inside; a path ending at (90, 110) stops 14.1 short across, so it is
        // free.
        var house = new Obstacle(new(100, 100), MathF.PI / 4, 80, 10);
        Assert.True(house.Blocks(new(0, 200), new(200, 0)));
        Assert.True(house.Blocks(new(140, 140), new(140, 140)));
        Assert.False(house.Blocks(new(0, 200), new(90, 110)));
        Assert.False(house.Blocks(new(60, 0), new(200, 140)));
        Assert.False(house.Blocks(new(100, 140), new(100, 140)));
    }

    private static bool Inside(Scenery.Item item, Sandbox.World.HouseStyle house, Vector2 p)
    {
        // The offset is turned back into the model's own axes, where the land's y runs along X and
        // its x along Z.
        var local = Vector3.Transform(new(p.Y - item.At.Y, 0, p.X - item.At.X), Quaternion.Inverse(item.Turn));
        // The margin of 20 on each side keeps roads from touching the walls.
        return MathF.Abs(local.X) < house.Width / 2 + 20 && MathF.Abs(local.Z) < house.Depth / 2 + 20;
    }

    /// <summary>Models that one cannot walk through.</summary>
    private static bool Solid(string name) =>
        Catalogue.All.First(m => m.Name == name).Model.Parts.Any(p => !p.Surface.Airy && p.Part.Positions.Any(v => v.Y > 30));
}
