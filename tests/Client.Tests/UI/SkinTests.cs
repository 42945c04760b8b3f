/*
 * Checks how pictures are found in zip packs, how the layout table places elements and windows,
 * and how the panel box is cut. Each test writes its own packs or table into a temporary folder
 * with Pack, Png or plain file calls, then asks UiTex, UiLayout or ZqGui. These keep static state,
 * so the constructor and Dispose both reset them, and the log is collected to count warnings. A
 * pack added or replaced during a test is noticed only after DataCaches.PackInstalled or
 * UiTex.Reset.
 */
using System.IO.Compression;
using SkiaSharp;
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.UI.Common;
using Zq.UI.Html;

namespace Zq.Client.Tests.UI;

/// <summary>Texture packs and the layout table, from files written for the test.</summary>
public sealed class SkinTests : IDisposable
{
    private readonly string _dir = Directory.CreateTempSubdirectory("zq-skin").FullName;
    private readonly List<string> _log = [];

    public SkinTests()
    {
        Log.Written += Note;
        // The caches are static and may hold what an earlier test left, so they are emptied before
        // the folder is set.
        UiTex.Reset();
        DataCaches.ForgetAll();
        UiTex.Dir = _dir;
    }

    public void Dispose()
    {
        Log.Written -= Note;
        // Comes before the folder is deleted, since the archives in it may still be open.
        UiTex.Reset();
        DataCaches.ForgetAll();
        UiTex.Dir = null;
        Directory.Delete(_dir, true);
    }

    private void Note(LogLevel level, string line) => _log.Add(line);

    private void Pack(string file, params (string Path, byte[] Content)[] entries)
    {
        using var zip = ZipFile.Open(Path.Combine(_dir, file), ZipArchiveMode.Create);
        foreach (var (path, content) in entries)
        {
            using var to = zip.CreateEntry(path).Open();
            to.Write(content);
        }
    }

    private static byte[] Png(int w, int h, params (int X, int Y, SKColor Color)[] pixels)
    {
        using var map = new SKBitmap(new SKImageInfo(w, h, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        map.Erase(SKColors.Transparent);
        foreach (var (x, y, c) in pixels) map.SetPixel(x, y, c);
        using var data = map.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    [Fact]
    public void NamesFindTheFirstPicture()
    {
        Pack("b.zip", ("x/Button.Face.png", Png(9, 9)), ("deep/down/Only.PNG", Png(5, 5)));
        Pack("a.zip", ("x/Button.Face.png", Png(3, 3)), ("Icon/big@2x.png", Png(8, 8, (0, 0, SKColors.Red))), ("bad.png", [1, 2, 3]));
        File.WriteAllText(Path.Combine(_dir, "c.zip"), "no archive");

        var face = UiTex.Get("Button.Face");
        // Both packs have this picture; a.zip comes before b.zip, so the one 3 wide wins, and the
        // case of the name doesn't matter.
        Assert.Equal(3, face!.Width);
        Assert.Same(face, UiTex.Get("BUTTON.face"));
        // The group before the dot needn't match: with no picture of the full name, the last part
        // alone finds it, for either group.
        Assert.Equal(5, UiTex.Get("Group.Only")!.Width);
        Assert.Same(UiTex.Get("Group.Only"), UiTex.Get("Other.Only"));
        Assert.Equal(new(4, 4), UiTex.Size(UiTex.Get("Icon.Big")!));
        Assert.Null(UiTex.Get("Button.Nothing"));
        Assert.Null(UiTex.Get(""));
        Assert.Null(UiTex.Get("bad"));
        Assert.Null(UiTex.Get("bad"));
        // The unreadable picture was asked for twice, but the failure is remembered and logged
        // once.
        Assert.Single(_log, l => l.Contains("bad 读不出"));
        Assert.Single(_log, l => l.Contains("c.zip 打不开"));

        DataCaches.PackInstalled();
        Assert.Null(UiTex.Get("Late"));
        Assert.Single(_log, l => l.Contains("c.zip 打不开"));   // a pack that brings no pictures opens nothing again
        Pack("d.zip", ("Late.png", Png(2, 2)));
        DataCaches.PackInstalled();
        Assert.NotNull(UiTex.Get("Late"));

        // An update puts a new file in the place of the open one.
        File.Delete(Path.Combine(_dir, "a.zip"));
        UiTex.Reset();
        // With a.zip gone, the same name now leads to the picture in b.zip.
        Assert.Equal(9, UiTex.Get("Button.Face")!.Width);
    }

    [Fact]
    public void APictureThatIsReplacedOrComesLateIsShownAndGetsItsRoom()
    {
        Pack("a.zip", ("Same.png", Png(5, 5)), ("Old.png", Png(3, 3)));
        var same = UiTex.Get("Same");
        Assert.Equal(3, UiTex.Get("Old")!.Width);
        var page = new ZqHtmlPage();
        page.Load("<img src=Late>");
        using var screen = new Screen(() => page.Draw(new Rect(0, 0, 200, 200)));
        screen.Gui.Frame();
        var height = page.ContentHeight;

        File.Delete(Path.Combine(_dir, "a.zip"));
        Pack("a.zip", ("Same.png", Png(5, 5)), ("Old.png", Png(30, 30)), ("Late.png", Png(40, 40)));
        DataCaches.PackInstalled();
        screen.Gui.Frame();
        // A picture with unchanged content keeps its texture object, while Old gets its new one.
        Assert.Same(same, UiTex.Get("Same"));
        Assert.Equal(30, UiTex.Get("Old")!.Width);
        // The page was laid out while the picture was missing. It must be laid out again, without
        // another Load, to gain the 40.
        Assert.InRange(page.ContentHeight, height + 40, 60);
    }

    [Fact]
    public void VisiblePartAndBleed()
    {
        Pack("a.zip", ("corner.png", Png(16, 4, (0, 0, new SKColor(200, 100, 50)))), ("empty.png", Png(7, 5)));
        var corner = UiTex.Get("corner")!;
        // The one visible pixel gets a rim of one, cut off at the corner, which makes 2 by 2. A
        // picture with nothing visible, or an empty texture, counts as a whole.
        Assert.Equal(new Rect(0, 0, 2, 2), UiTex.Opaque(corner));
        Assert.Equal(new Rect(0, 0, 7, 5), UiTex.Opaque(UiTex.Get("empty")));
        Assert.Equal(new Rect(0, 0, 4, 6), UiTex.Opaque(new Texture(4, 6)));
        var pixels = corner.ReadPixels();
        // The colour spreads to neighbouring pixels with alpha 0, so that smoothing doesn't pull
        // in black. Bytes 12 to 15 are pixel 3 and still have it; pixel 4 is out of reach.
        Assert.Equal([200, 100, 50, 0], pixels[12..16]);
        Assert.Equal([0, 0, 0, 0], pixels[16..20]);
    }

    /// <summary>
    /// The place is sought in an area of 400 by 300. A width of -1 with 0.5 and -10 gives 400 * 0.5
    /// - 10 = 190. Point 9 on 9 joins the lower right corners: 400 - 10 - 4 = 386. Under W.Base,
    /// which ends at 50 + 30 = 80, an offset of 2 gives 82. An element hanging on itself is
    /// followed seven times, 7 * 3 = 21, and a size that is no number is 0.
    /// </summary>
    [Theory]
    [InlineData("100\t50\t1\t1\t\t5\t6\t", 5, 6, 100, 50)]
    [InlineData("-1\t20\t1\t1\t\t0\t0\t\t\t0.5\t0\t-10", 0, 0, 190, 20)]
    [InlineData("10\t10\t9\t9\tundefined\t-4\t-4\t", 386, 286, 10, 10)]
    [InlineData("10\t10\t7\t1\tW.Base\t0\t2\t", 100, 82, 10, 10)]        // hangs under another element
    [InlineData("-1\t-1\t1\t1\t\t0\t0\tbase", 0, 0, 60, 30)]
    [InlineData("10\tx\t1\t1\tE\t3\t0\t", 21, 0, 10, 0)]                 // stands on itself, seven times over
    public void TheTablePlacesElements(string columns, float x, float y, float w, float h)
    {
        File.WriteAllText(Path.Combine(_dir, "界面排版.tsv"),
            $"# rows\nW\tBase\tTex\t60\t30\t1\t1\t\t100\t50\t\nw\tE\tTex\t{columns}\nW\te\tTex\t1\t1\t1\t1\t\t0\t0\t\nshort\trow\n");
        Assert.Equal(new Rect(x, y, w, h), UiLayout.Place("W", "E", 400, 300));
        // Names ignore case, so the second row for e is a duplicate and the first one counts. The
        // short row is skipped, which leaves Base and E.
        Assert.Equal(2, UiLayout.Children("W").Count());
    }

    [Fact]
    public void AWindowFollowsItsRowAndStaysOnTheScreen()
    {
        File.WriteAllText(Path.Combine(_dir, "界面排版.tsv"), "\tA\tWindow\t100\t50\t9\t9\t\t-10\t-10\t\n\tB\tWindow\t0\t50\t1\t1\t\t-99\t9999\t\n");
        using var s = new Screen();
        // Lower right corner with an offset of -10: 1280 - 100 - 10 = 1170 and 675 - 50 - 10 =
        // 615. B would lie outside and is pushed back to 0 and 675 - 50 = 625.
        Assert.Equal(new Rect(1170, 615, 100, 50), ZqGui.TopPos("A", 100, 50, default));
        Assert.Equal(new Rect(0, 625, 100, 50), ZqGui.TopPos("B", 100, 50, default));
        Assert.Equal((100, 50), ZqGui.TopSize("A", 7, 7));
        // B has a width of 0 in its row, so the caller's size is used as a whole.
        Assert.Equal((7, 7), ZqGui.TopSize("B", 7, 7));
    }

    [Fact]
    public void ThePanelBoxIsCutForItsSize()
    {
        // Every row of the source has its own red, every column its own green.
        var dots = from y in Enumerable.Range(0, 20) from x in Enumerable.Range(0, 20) select (x, y, new SKColor((byte)(y * 10), (byte)(x * 10), 0));
        Pack("a.zip", ("Windows.Windows_DF_Large_Bg.png", Png(20, 20, [.. dots])));
        using var s = new Screen(() => ZqGui.Box(new Rect(0, 0, 40.4f, 30.6f), 4));
        var box = ZqGui.BoxTex(40, 31, 4)!;
        // The size is rounded to 40 by 31, and the picture has two pixels per unit.
        Assert.Equal((80, 62), (box.Width, box.Height));
        Assert.Same(box, ZqGui.BoxTex(40, 31, 4));
        var pixels = box.ReadPixels();
        int Red(int row) => pixels[row * 80 * 4];
        int Green(int column) => pixels[column * 4 + 1];
        // Each source row fills two pixels. The top starts with row 19, as the bottom does: this
        // box takes both edges from the lower one, mirrored at the top.
        Assert.Equal([190, 190, 180, 180], new[] { Red(0), Red(1), Red(2), Red(3) });
        Assert.Equal([190, 190, 180], new[] { Red(61), Red(60), Red(59) });
        Assert.Equal([0, 0, 10, 190], new[] { Green(0), Green(1), Green(2), Green(79) });
        Assert.Null(ZqGui.BoxTex(0, 5, 1));
    }
}
