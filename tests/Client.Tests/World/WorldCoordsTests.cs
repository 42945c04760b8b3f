/*
 * Checks the arithmetic between server coordinates, scene positions, headings and block numbers.
 * The origin set by SetOrigin is static and shared, so the test that depends on it sets it first.
 * The other tests use fixed rules: 65536 heading units to a turn, and blocks 32768 wide with 20_18
 * starting at zero.
 */
using System.Numerics;
using Zq.World.Coords;
using Zq.World.Map;

namespace Zq.Client.Tests.World;

public class WorldCoordsTests
{
    [Fact]
    public void Positions_go_there_and_back()
    {
        WorldCoords.SetOrigin(100, 200, 0);

        // The axes change places: scene x is server y, 260 - 200 = 60; scene y is the height;
        // scene z is server x, 150 - 100 = 50.
        Assert.Equal(new Vector3(60, -30, 50), WorldCoords.ToScene(150, 260, -30));
        Assert.Equal((150, 260, -30), WorldCoords.FromScene(new Vector3(60, -30, 50)));
        Assert.Equal((100, 202, 0), WorldCoords.FromScene(new Vector3(1.5f, 0.5f, -0.5f)));   // halves to the even neighbour

        // Integers are subtracted as such: far away a float can't tell two neighbours apart.
        WorldCoords.SetOrigin(1 << 26, 0, 0);
        // At 2 to the 26th, neighbouring floats are 8 apart, so converting before subtracting
        // would give 0.
        Assert.Equal(1, WorldCoords.ToScene((1 << 26) + 1, 0, 0).Z);
    }

    /// <summary>
    /// A heading may lie outside one turn: 81920 is 65536 + 16384 and gives 90 again, and a
    /// negative one counts back from 360.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(16384, 90)]
    [InlineData(65535, 359.9945f)]
    [InlineData(81920, 90)]
    [InlineData(-16384, 270)]
    public void Headings_become_degrees(int heading, float yaw) => Assert.Equal(yaw, WorldCoords.HeadingToYaw(heading), 0.001f);

    /// <summary>
    /// Rounding can reach a full turn, which must become 0: 359.999 degrees are 65535.8 units,
    /// rounded 65536. From 720.5 two turns drop out, and half a degree is 91 units.
    /// </summary>
    [Theory]
    [InlineData(90, 16384)]
    [InlineData(-90, 49152)]
    [InlineData(359.999f, 0)]
    [InlineData(360, 0)]
    [InlineData(720.5f, 91)]
    public void Degrees_become_headings(float yaw, int heading) => Assert.Equal(heading, WorldCoords.YawToHeading(yaw));

    [Fact]
    public void Blocks_are_counted_from_the_corner_of_the_world()
    {
        // Rounded down, not towards zero: -1 belongs to block 19, and -655361 lies one beyond the
        // edge of block 0 at -20 · 32768.
        Assert.Equal([-1, 0, 19, 20, 20, 21], new[] { -655361f, -655360, -1, 0, 32767, 32768 }.Select(WorldStreamer.BlockX));
        Assert.Equal([14, 18], new[] { -100000f, 0 }.Select(WorldStreamer.BlockY));
        // -84318 / 32768 is -2.57, down to -3, plus 20 is 17; 244579 / 32768 is 7.46, down to 7,
        // plus 18 is 25.
        Assert.Equal("17_25", TerrainBlock.BlockOf(-84318, 244579));
        Assert.True(WorldStreamer.TryParse("-1_3", out var bx, out var by));
        Assert.Equal((-1, 3), (bx, by));
        Assert.False(WorldStreamer.TryParse("门与船", out _, out _));
        Assert.Equal(0, WorldStreamer.DistTo(20, 18, 5, 5));
        // Inside the block the distance is 0. Outside it is measured to the nearest point, here
        // the corner at (0, 0), with sides 3 and 4.
        Assert.Equal(5, WorldStreamer.DistTo(20, 18, -3, -4));
    }
}
