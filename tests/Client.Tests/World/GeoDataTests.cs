/*
 * Writes region files by hand and checks how GeoData reads heights from them, refuses damaged ones
 * and loads on worker threads. Height loads a region when it is needed, while HeightIfLoaded only
 * looks at what is in memory and gives null otherwise. GeoData is static, so the constructor
 * points it at a fresh folder and Dispose clears it before deleting that folder.
 */
using System.Buffers.Binary;
using Zq.World.Map;

namespace Zq.Client.Tests.World;

public sealed class GeoDataTests : IDisposable
{
    private readonly string _dir = Directory.CreateTempSubdirectory("zq-geo").FullName;

    public GeoDataTests() => GeoData.Dir = _dir;

    public void Dispose()
    {
        GeoData.Clear();
        Directory.Delete(_dir, true);
    }

    /// <summary>Flat at 7, but the first block has cells (each 0x0A35 higher by 16 a cell) and the second has floors in its first cell.</summary>
    private static byte[] Region()
    {
        // A region is 65536 blocks of 64 cells, each block led by its kind: 0 has one height, 1 a
        // word a cell, 2 a floor count a cell and then the floors. Cells and blocks both run along
        // y first.
        var file = new MemoryStream();
        void Word(int word)
        {
            Span<byte> bytes = stackalloc byte[2];
            BinaryPrimitives.WriteUInt16LittleEndian(bytes, (ushort)word);
            file.Write(bytes);
        }
        file.WriteByte(1);
        // Cell words drop their low four bits and are halved: 0x0A35 becomes 0x0A30 = 2608, so
        // 1304; 0xF010 is -4080, so -2040. A flat block's word is the height itself.
        for (var cell = 0; cell < 64; cell++) Word(cell == 1 ? 0xF010 : 0x0A35);
        file.WriteByte(2);
        file.WriteByte(3);
        foreach (var floor in new[] { 104, 400, 904 }) Word(floor << 1);
        for (var cell = 1; cell < 64; cell++) file.WriteByte(0);
        for (var block = 2; block < 65536; block++)
        {
            file.WriteByte(0);
            Word(7);
        }
        return file.ToArray();
    }

    private const int X = GeoData.WorldMinX, Y = GeoData.WorldMinY;

    [Fact]
    public void Heights_come_from_the_cell_and_the_floor_that_fits()
    {
        File.WriteAllBytes(Path.Combine(_dir, "0_0.zqj"), Region());

        Assert.Null(GeoData.HeightIfLoaded(X, Y, 0));
        Assert.Equal(1304, GeoData.Height(X, Y, 0));
        Assert.Equal(-2040, GeoData.Height(X, Y + 16, 0));
        Assert.Equal([400, 104, 904], new[] { 380, 50, 880 }.Select(hint => GeoData.HeightIfLoaded(X, Y + 128, hint)!.Value));
        Assert.Equal(0, GeoData.HeightIfLoaded(X, Y + 144, 500));     // a cell without floors
        Assert.Equal(7, GeoData.HeightIfLoaded(X + 32767, Y + 32767, 0));
        Assert.Null(GeoData.Height(X - 1, Y, 0));

        GeoData.Unload(0, 0);
        Assert.Null(GeoData.HeightIfLoaded(X, Y, 0));
    }

    [Fact]
    public void A_damaged_region_is_no_region()
    {
        var good = Region();
        Assert.Throws<IOException>(() => GeoData.Parse(good[..^1]));
        // 129 bytes for the first block and 71 for the second: the cut falls exactly between
        // blocks, so only the missing rest gives it away.
        Assert.Throws<IOException>(() => GeoData.Parse(good[..200]));
        Assert.Contains("9", Assert.Throws<IOException>(() => GeoData.Parse([9, .. good[1..]])).Message);

        File.WriteAllBytes(Path.Combine(_dir, "1_0.zqj"), good[..^1]);
        Assert.Null(GeoData.Height(X + 32768, Y, 0));
        File.WriteAllBytes(Path.Combine(_dir, "1_0.zqj"), good);
        Assert.Null(GeoData.Height(X + 32768, Y, 0));                 // remembered
        Zq.Data.Common.DataCaches.PackInstalled();
        Assert.Equal(1304, GeoData.Height(X + 32768, Y, 0));          // until new data comes
    }

    [Fact]
    public async Task Workers_bring_regions_in()
    {
        File.WriteAllBytes(Path.Combine(_dir, "0_0.zqj"), Region());
        GeoData.Preload(0, 0);
        // Asking twice must do no harm.
        GeoData.Preload(0, 0);
        for (var i = 0; i < 6000 && GeoData.Loaded == 0; i++) await Task.Delay(5);
        Assert.Equal(1304, GeoData.HeightIfLoaded(X, Y, 0));
    }
}
