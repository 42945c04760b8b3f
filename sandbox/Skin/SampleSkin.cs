/*
 * Renders the interface pictures to PNG, packs them into zip files beside a layout text and a
 * login picture, and writes a small selection as loose files for the launcher. Run takes the
 * target folders from its arguments, and both writers go through Paint, which gives a drawing
 * callback a new pen on its own surface. Pack receives the pictures as deferred functions, so it
 * can render them in parallel before it writes the archive entry by entry.
 */
using System.IO.Compression;
using System.Text;
using SkiaSharp;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Skin;

/// <summary>The interface's pictures, drawn by code: texture packs, layout table and the login picture. The same bytes every time.</summary>
public static class SampleSkin
{
    private const float Density = 2;

    private static IEnumerable<(string Name, float W, float H, Action<Pen> Draw)> Pictures => Frames.All.Concat(Hud.All);

    public static Task Run(string[] args)
    {
        if (args is [var folder, ..]) Write(folder);
        // This pattern matches exactly two arguments, while the one above accepts one or more;
        // with three, only the packs are written.
        if (args is [_, var assets]) WriteLauncher(assets);
        return Task.CompletedTask;
    }

    public static void Write(string clientData)
    {
        var ui = Directory.CreateDirectory(Path.Join(clientData, "UI")).FullName;
        Pack(Path.Join(ui, "界面.zip"), Pictures.Select(p => (p.Name + "@2x.png", (Func<byte[]>)(() => Paint(p.W, p.H, Density, p.Draw)))));
        Pack(Path.Join(ui, "图标.zip"), SampleTables.IconNames.Select(name =>
            (name + "@2x.png", (Func<byte[]>)(() => Paint(Icons.Side, Icons.Side, 1, p => Icons.Paint(p.Canvas, name))))));
        File.WriteAllText(Path.Join(ui, "界面排版.tsv"), LayoutTable.Text, new UTF8Encoding(false));
        File.WriteAllBytes(Path.Join(clientData, "登录背景.jpg"), LoginPicture.Jpeg());
    }

    /// <summary>
    /// What the launcher shows before any pack exists. These are built into the client: run it again, and commit
    /// the result, when the skin has changed.
    /// </summary>
    public static void WriteLauncher(string assets)
    {
        var folder = Directory.CreateDirectory(Path.Join(assets, "登录器界面")).FullName;
        string[] needed = ["Frames.frames_df_btn_close", "Button.Button_DF", "Button.Button_DF_Down"];
        foreach (var p in Pictures.Where(p => needed.Contains(p.Name) || p.Name.StartsWith("Gauges.Gauge_DF_Large_EXP")))
            File.WriteAllBytes(Path.Join(folder, p.Name.Replace('.', '_') + "@2x.png"), Paint(p.W, p.H, Density, p.Draw));
        File.WriteAllBytes(Path.Join(assets, "登录器背景.jpg"), LoginPicture.Jpeg(1280, 720, 82));
        File.WriteAllBytes(Path.Join(assets, "登录器边框.png"), Paint(960, 540, 1, LoginPicture.Border));
    }

    internal static byte[] Paint(float w, float h, float density, Action<Pen> draw)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)(w * density), (int)(h * density), SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear();
        // Callbacks draw in layout units on a larger bitmap: 100 by 40 at density 2 fills 200 by
        // 80 pixels.
        surface.Canvas.Scale(density);
        draw(new Pen(surface.Canvas, w, h));
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    private static void Pack(string path, IEnumerable<(string Name, Func<byte[]> Content)> entries)
    {
        // The callbacks may run on several threads at once, so they must not change shared state.
        // AsOrdered keeps the given order, and ToList finishes the rendering before the file is
        // created.
        var pictures = entries.AsParallel().AsOrdered().Select(e => (e.Name, Content: e.Content())).ToList();
        using var zip = new ZipArchive(File.Create(path), ZipArchiveMode.Create);
        foreach (var (name, content) in pictures)
        {
            var entry = zip.CreateEntry(name, CompressionLevel.NoCompression);
            // Each zip entry stores a time; a constant one keeps the clock out of the bytes.
            entry.LastWriteTime = new DateTimeOffset(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);
            using var to = entry.Open();
            to.Write(content);
        }
    }
}
