/*
 * Checks the texture cache on real files in a temporary folder that is deleted after each test.
 * What Write stores, TryRead gives back when path and both source numbers agree; in all the other
 * cases tried here, damaged files included, it returns null. PathFor decides where an entry lies
 * and refuses model paths that lead out of the cache folder.
 */
using Zq.World.Render;

namespace Zq.Client.Tests.World;

public sealed class TexCacheTests : IDisposable
{
    private readonly string _dir = Directory.CreateTempSubdirectory("zq-tex").FullName;
    public void Dispose() => Directory.Delete(_dir, true);

    [Fact]
    public void A_picture_comes_back_only_for_its_own_source()
    {
        var path = Path.Combine(_dir, "a/b.zqtc");
        // Three levels of four bytes a pixel: 4 × 2 takes 32 bytes, 2 × 1 takes 8 and 1 × 1 takes
        // 4.
        byte[][] levels = [[.. Enumerable.Range(0, 32).Select(i => (byte)i)], [.. Enumerable.Range(50, 8).Select(i => (byte)i)], [1, 2, 3, 4]];
        TexCache.Write(path, 1000, 77, 4, 2, TexCache.Rgba, levels);

        // Write has to make the folder "a" itself, and may leave no helper file beside the
        // finished one.
        Assert.Equal(["b.zqtc"], Directory.GetFiles(Path.Combine(_dir, "a")).Select(Path.GetFileName));
        Assert.Equal("ZqTC"u8.ToArray(), File.ReadAllBytes(path)[..4]);
        var entry = TexCache.TryRead(path, 1000, 77)!;
        Assert.Equal((4, 2), (entry.W, entry.H));
        Assert.Equal(levels, entry.Levels);

        // A difference of one in either source number is a miss, and so is a file that doesn't
        // exist; none of them throws.
        Assert.Null(TexCache.TryRead(path, 1001, 77));
        Assert.Null(TexCache.TryRead(path, 1000, 78));
        Assert.Null(TexCache.TryRead(path + "x", 1000, 77));
    }

    [Theory]
    [InlineData(0, 0)]      // magic
    [InlineData(4, 2)]      // version
    [InlineData(24, 0)]     // width
    [InlineData(24, 8)]     // more pixels than data
    [InlineData(36, 200)]   // levels
    [InlineData(43, 0x7F)]  // length
    public void Foreign_and_damaged_files_are_misses(int at, byte value)
    {
        var path = Path.Combine(_dir, "x.zqtc");
        // One level of 2 × 2 pixels, 16 bytes. A width of 8 would need 64, more than the file
        // holds, and 0x7F in the last byte of the length makes it far larger than the file.
        TexCache.Write(path, 1, 2, 2, 2, TexCache.Rgba, [new byte[16]]);
        var bytes = File.ReadAllBytes(path);

        // Cut short by a single byte, with the header whole.
        File.WriteAllBytes(path, bytes[..^1]);
        Assert.Null(TexCache.TryRead(path, 1, 2));
        // The array still has its full length, so the second miss is due to this one byte.
        bytes[at] = value;
        File.WriteAllBytes(path, bytes);
        Assert.Null(TexCache.TryRead(path, 1, 2));
    }

    [Fact]
    public void Cache_files_stay_in_their_folder()
    {
        var expected = Path.Combine(_dir, "TexCache", "rgba", "StaticMeshes", "Town", "gate#2.zqtc");
        // The mode becomes a folder, the picture's number goes behind # and the extension is
        // replaced. Both kinds of slash must lead to the same file.
        Assert.Equal(expected, TexCache.PathFor(_dir, "StaticMeshes/Town/gate.glb", 2, "rgba"));
        Assert.Equal(expected, TexCache.PathFor(_dir, @"StaticMeshes\Town\gate.glb", 2, "rgba"));
        Assert.Null(TexCache.PathFor(_dir, "../../../etc/gate.glb", 2, "rgba"));
        Assert.Null(TexCache.PathFor(_dir, "/etc/gate.glb", 2, "rgba"));
    }
}
