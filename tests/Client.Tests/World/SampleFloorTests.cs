/*
 * Checks that the drawn steps, pier and bridge can be walked on. The sample world's geodata is
 * written into a SmallWorld folder, and the middle of each level, reachable face is then compared
 * with the server's height and with the geodata.
 */
using System.Numerics;
using Zq.Sandbox.World;
using Zq.World.Map;

namespace Zq.Client.Tests.World;

public sealed class SampleFloorTests
{
    /// <summary>Feet find a model's floor only where the geodata lies near it.</summary>
    [Fact]
    public void ServerAndGeodataKnowTheFloorsThatAreDrawn()
    {
        using var world = new SmallWorld();
        var scenery = SampleWorld.Built();
        var (column, row) = (WorldStreamer.BlockX(SampleWorld.StartX), WorldStreamer.BlockY(SampleWorld.StartY));
        // The named argument picks the Write that returns the full path; it also makes the folder.
        // Only the start block is written, so a floor outside it would have no height and fail the
        // test.
        Geodata.Write(world.Write($"geodata/{column}_{row}.zqj", bytes: []), column, row, scenery.Land, Countryside.Decks);
        GeoData.Clear();
        foreach (var name in new[] { "StoneSteps", "Pier", "StoneBridge" })
        {
            // Floors turns each face's middle with its item and adds scene Z to server x and scene
            // X to server y. The NotEmpty check keeps the test from passing when its filters leave
            // nothing.
            var floors = Floors(scenery.Items.Single(item => item.Model == name)).ToList();
            Assert.NotEmpty(floors);
            foreach (var (x, y, z) in floors)
            {
                Assert.Equal(z, SampleWorld.HeightAt(x, y), 2f);
                // The height goes in as the hint, or the ground below a deck might be chosen.
                Assert.Equal(z, GeoData.Height(x, y, (int)z)!.Value, 9f);
            }
        }
        GeoData.Clear();
    }

    /// <summary>The middles of its level faces, in server coordinates, as far as they lie above the ground and within a walker's reach.</summary>
    private static IEnumerable<(int X, int Y, float Z)> Floors(Scenery.Item item) =>
        from part in Catalogue.All.First(m => m.Name == item.Model).Model.Parts.Select(p => p.Part)
        from face in part.Triangles.Chunk(3)
        where part.Normals[face[0]].Y > 0.99f
        let local = Vector3.Transform((part.Positions[face[0]] + part.Positions[face[1]] + part.Positions[face[2]]) / 3, item.Turn)
        let at = item.At + new Vector2(local.Z, local.X)
        let server = (X: (int)(at.X + Geography.Square.X), Y: (int)(at.Y + Geography.Square.Y), Z: item.Z + local.Y)
        where server.Z > SampleWorld.Land.At(at) && SampleWorld.CanWalk(server.X, server.Y, server.X, server.Y)
        select server;
}
