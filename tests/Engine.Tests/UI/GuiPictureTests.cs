/*
 * Paints interface pages into an offscreen picture and judges chosen pixels. Paint builds a
 * device, a scene and a host for one call, runs the given drawing code as an OnGui pass for some
 * frames, and returns the picture after the last of them. The drawing code runs for every event of
 * a frame, not just for painting, so code that counts frames must leave early unless the event is
 * Repaint. Exact colours are compared for textures and fills; for letters the tests look at where
 * bright pixels lie.
 */
using System.Numerics;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.Tests.Graphics;
using Zq.Engine.UI;

namespace Zq.Engine.Tests.UI;

public class GuiPictureTests
{
    private const string Tale = "勇士们，欢迎来到这片大陆。The old road leads north, past 3 bridges；走到尽头，你会看见一座城。";

    private sealed class Page : Component, IGuiPass
    {
        public Action Draw = () => { };
        public void OnGui() => Draw();
    }

    /// <summary>Draws the page in a real context and gives the picture.</summary>
    private static byte[] Paint(string name, int width, int height, Action draw, int frames = 1, params InputEvent[] input)
    {
        // Disposed after the host, because using declarations are undone in reverse order and the
        // host draws with this device.
        using var screen = new Offscreen(width, height);
        var scene = new Scene();
        using var gui = new GuiHost(scene, screen.Device);
        new SceneObject("page", scene: scene).Add<Page>().Draw = draw;
        for (var i = 0; i < frames; i++)
        {
            screen.Device.BeginFrame();
            screen.Device.SetTarget(null, width, height);
            screen.Device.Clear(Color.FromBytes(24, 26, 34), 1);
            gui.Run(width, height);
            // Pushed after the run, so input is first handled in the following frame. A page that
            // is to show its effect needs at least two frames.
            foreach (var e in input) gui.Push(e);
        }
        return screen.Read(name);
    }

    /// <summary>Everything that the interface can draw. Letters are painted otherwise on each system, so only their places are judged.</summary>
    [Fact]
    public void WidgetPage()
    {
        // Red is four times the column and green four times the row, so a pixel tells which part
        // of the picture it came from. Blue makes squares of eight pixels.
        var checks = new byte[64 * 64 * 4];
        for (var i = 0; i < 64 * 64; i++)
            new byte[] { (byte)(i % 64 * 4), (byte)(i / 64 * 4), (byte)((i % 64 / 8 + i / 64 / 8) % 2 * 120), 255 }.CopyTo(checks, i * 4);
        using var picture = new Texture(64, 64, checks, name: "checks");
        var wrapped = new GuiStyle { FontSize = 14, WordWrap = true, TextColor = new Color(0.95f, 0.88f, 0.7f) };
        // Lives outside the drawing code because that runs many times; the text box returns the
        // new text and is given it again in the next pass.
        var note = Tale;
        var shadow = new Color(0, 0, 0, 0.8f);
        var seen = Paint("widgets", 1280, 720, () =>
        {
            var y = 8f;
            foreach (var size in new[] { 10, 11, 12, 13, 14, 16, 18, 20, 24, 32, 48, 72 })
            {
                // Plain letters fill x = 8 to 393 and bold ones start at 400, which leaves a gap
                // that must stay empty even where large text is too long.
                foreach (var bold in new[] { false, true })
                {
                    var style = new GuiStyle { FontSize = size, Bold = bold };
                    var text = $"{size} 攻击力 +128 防御 Lv.85 Abgjpqy 1,234 ☑☐⏱▲▼✓√＋－";
                    Gui.Label(new Rect(bold ? 400 : 8, y, 385, size * 1.3f), text, style);
                }
                y += size * 1.3f + 4;
            }
            Gui.Fill(new Rect(800, 10, 220, 130), new Color(0.1f, 0.1f, 0.12f));
            // Multiplied with the style's text colour, black turns the same label into its own
            // shadow, one pixel down and right.
            Gui.Color = shadow;
            Gui.Label(new Rect(801, 11, 220, 130), Tale, wrapped);
            Gui.Color = Color.White;
            Gui.Label(new Rect(800, 10, 220, 130), Tale, wrapped);
            using (Gui.BeginGroup(new Rect(1040, 10, 100, 50)))
            {
                // Begins outside the group on two sides and ends at x = 1084, so the letters to
                // the right of it can be judged alone.
                Gui.DrawTexture(new Rect(-20, -20, 64, 64), picture);
                // Begins at y = 48 of the page and is cut by the group's end at 60, in the middle
                // of its letters.
                Gui.Label(new Rect(30, 38, 100, 20), "被裁掉的字", wrapped);
            }
            // Factors above 1 have to brighten the picture, not stop at its own colour.
            foreach (var (i, lift) in new[] { (0, 0.6f), (1, 1f), (2, 1.3f), (3, 2f) })
            {
                Gui.Color = new Color(lift, lift, lift);
                Gui.DrawTexture(new Rect(800 + 70 * i, 160, 64, 64), picture);
                Gui.Label(new Rect(800 + 70 * i, 226, 64, 18), $"× {lift}",
                    new GuiStyle { FontSize = 12, Align = Align.MiddleCenter, TextColor = new Color(0.7f, 0.6f, 0.4f) });
            }
            Gui.Color = Color.White;
            using (Gui.BeginGroup(new Rect(800, 260, 200, 100)))
            {
                Gui.Fill(new Rect(0, 0, 200, 100), new Color(0.2f, 0.2f, 0.25f));
                // Set inside a group and followed by a second one, so that both contents and clip
                // have to turn.
                Gui.RotateAround(30, new Vector2(100, 50));
                Gui.DrawTexture(new Rect(20, 18, 64, 64), picture);
                using (Gui.BeginGroup(new Rect(90, 20, 80, 60)))
                {
                    Gui.Fill(new Rect(0, 0, 80, 60), new Color(0.4f, 0.2f, 0.2f));
                    Gui.Label(new Rect(5, 5, 100, 50), "转动的文字 turned", new GuiStyle { FontSize = 18, WordWrap = true });
                }
                // The matrix is put back by hand, as the widgets below are to stand straight.
                Gui.Matrix = Matrix3x2.Identity;
            }
            Gui.Button(new Rect(800, 380, 100, 28), "确定");
            var field = new Rect(910, 380, 160, 28);
            Gui.Fill(field, new Color(0.45f, 0.42f, 0.34f));
            Gui.Fill(field.Inset(1), new Color(0.07f, 0.07f, 0.09f, 0.95f));
            TextEdit.Draw("名字", field, "文字 text", 40, TextEdit.Kind.Plain, new GuiStyle { Align = Align.MiddleLeft, Padding = new(6, 2, 6, 2) }, out _);
            // To cover 200 x 60 the picture grows by 200 / 64 = 3.125, and 60 / 3.125 = 19.2 of
            // its rows remain, from about 22.4 to 41.6.
            Gui.DrawTexture(new Rect(800, 420, 200, 60), picture, Fit.Cover);
            // The cut-out counts v upwards from the bottom, so this shows columns 0 to 32 and rows
            // 32 to 64.
            Gui.DrawTextureUv(new Rect(1010, 420, 60, 60), picture, new Rect(0, 0, 0.5f, 0.5f));
            Gui.DrawTexture(new Rect(1080, 420, 60, 60), picture, blend: false);
            // Relies on the nine values running from 0 to 8 by rows: 5 stands in column 2 and row
            // 1, at (1008, 530).
            for (var align = Align.UpperLeft; align <= Align.LowerRight; align++)
            {
                var box = new Rect(800 + (int)align % 3 * 104, 490 + (int)align / 3 * 40, 100, 36);
                Gui.Fill(box, new Color(0.15f, 0.17f, 0.2f));
                Gui.Label(box, align.ToString(), new GuiStyle { FontSize = 12, Align = align });
            }
            Gui.Fill(new Rect(8, 440, 300, 100), Color.Black);
            note = TextEdit.Draw("说明", new Rect(8, 440, 300, 100), note, 400, TextEdit.Kind.Lines, wrapped, out _);
        }, 2, new InputEvent(InputKind.Press) { Pointer = new(100, 462) }, new InputEvent(InputKind.Composition) { Text = "pin yin", Caret = 7 });

        // The band from y = 330 holds the largest size, 72, whose row starts at about 335.
        Assert.InRange(Ink(400, 330, 385, 90).Count / (float)Ink(8, 330, 385, 90).Count, 1.1f, 2);     // bold is heavier
        Assert.Empty(Ink(393, 0, 6, 430));                                                             // a label ends with its rectangle
        Assert.InRange(Ink(800, 10, 220, 130).Max(p => p.Y), 48, 85);                                  // the tale wraps, to four lines or so
        Assert.NotEmpty(Ink(1090, 48, 50, 12));                                                        // a group cuts through letters
        // Directly under the group's lower edge, where the uncut label would go on to 68.
        Assert.Empty(Ink(1040, 60, 140, 20));
        Assert.NotEmpty(Ink(805, 384, 90, 20));                                                        // the button's caption
        Assert.NotEmpty(Ink(914, 384, 70, 20));                                                        // the box's text
        Assert.NotEmpty(Ink(8, 478, 300, 16));                                                         // the third line of the large box
        for (var align = 0; align < 9; align++)
        {
            var (x, y) = (800 + align % 3 * 104, 490 + align / 3 * 40);
            var ink = Ink(x, y, 100, 36);
            // Turns gaps into a column: a small gap on the left and a large one on the right give
            // -1, nearly equal ones 0, the reverse 1. The rows below work alike.
            Assert.Equal(align % 3 - 1, Side(ink.Min(p => p.X) - x, x + 100 - ink.Max(p => p.X)));
            Assert.Equal(align / 3 - 1, Side(ink.Min(p => p.Y) - y, y + 36 - ink.Max(p => p.Y)));
        }

        // The picture grows redder to the right and greener downwards: a cover shows its middle rows, the cut-out its lower left quarter.
        Assert.InRange(Offscreen.At(seen, 1280, 900, 421).G, 80, 100);
        // Column 1068 shows source column 31, red 124, and the top row of the cut-out is source
        // row 32, green 128.
        Assert.InRange(Offscreen.At(seen, 1280, 1068, 421).R, 115, 135);
        Assert.InRange(Offscreen.At(seen, 1280, 1068, 421).G, 120, 140);

        // Lists the pixels whose red is above 150. The letters looked for are brighter than that,
        // the fills behind them much darker.
        List<(int X, int Y)> Ink(int left, int top, int w, int h) =>
            [.. Enumerable.Range(0, w * h).Select(i => (X: left + i % w, Y: top + i / w)).Where(p => Offscreen.At(seen, 1280, p.X, p.Y).R > 150)];

        // Differences below 8 pixels count as centred, because letters are not shaped alike on
        // each system.
        static int Side(int before, int after) => Math.Abs(before - after) < 8 ? 0 : Math.Sign(before - after);
    }

    /// <summary>More small pictures than the shared pages hold: what was pushed out must come back right.</summary>
    [Fact]
    public void PicturesSurviveFullPages()
    {
        var pictures = new Texture[1200];
        for (var i = 0; i < pictures.Length; i++)
        {
            var pixels = new byte[126 * 126 * 4];
            // One even grey per picture, so shrinking it to 8 x 8 cannot change the colour, and a
            // mix-up of pictures shows.
            pixels.AsSpan().Fill((byte)(50 + i % 200));
            for (var k = 3; k < pixels.Length; k += 4) pixels[k] = 255;
            pictures[i] = new Texture(126, 126, pixels);
        }
        var frame = 0;
        var seen = Paint("full pages", 64, 64, () =>
        {
            // Keeps the counter at one step per painted frame.
            if (Gui.Event!.Kind != GuiEventKind.Repaint) return;
            // 1216 is 19 * 64, and the 1200 pictures fill 19 screens, the last one in part. The
            // twentieth frame has 19 * 64 % 1216 = 0 and shows pictures 0 to 63 again.
            var first = frame++ * 64 % 1216;        // the last frame shows the first ones again
            for (var i = 0; i < 64 && first + i < pictures.Length; i++) Gui.DrawTexture(new Rect(i % 8 * 8, i / 8 * 8, 8, 8), pictures[first + i]);
        }, frames: 20);
        // Reads the middle of each cell, away from its neighbours. Picture i below 64 has the grey
        // 50 + i.
        for (var i = 0; i < 64; i++) Assert.Equal(50 + i, Offscreen.At(seen, 64, i % 8 * 8 + 4, i / 8 * 8 + 4).R);
    }

    /// <summary>Letters that nobody sees take no room; those that need more than there is get it for a while only.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void FloodsOfLettersKeepNoMemory(bool turned)
    {
        // Twenty thousand different characters, so that no letter's image can serve for another.
        var text = string.Concat(Enumerable.Range(0x4E00, 20_000).Select(code => (char)code));
        var style = new GuiStyle { FontSize = 256, Align = Align.MiddleCenter, Clip = false };
        var pages = new List<int>();
        var seen = Paint("flood of letters", 64, 64, () =>
        {
            if (Gui.Event!.Kind != GuiEventKind.Repaint) return;
            var frame = pages.Count;
            // Taken before this frame draws, so pages[10] tells what the first ten frames left
            // behind.
            pages.Add(((GuiPainter)GuiHost.Current.Painter).AtlasPages);
            if (turned) Gui.Matrix = Matrix3x2.CreateRotation(0.1f);
            // Changes the layout from frame to frame: wrapped, the text is a tall column;
            // unwrapped, one long line. Either way few letters near the middle are in view.
            style.WordWrap = frame % 2 == 0;
            if (frame < 10) Gui.Label(new Rect(0, 0, 64, 64), text, style);
            else if (frame < 70)
                for (var i = 0; i < 1000; i++) Gui.Label(new Rect(-1000, 0, 2000, 64), text[i..(i + 1)], style);
            else Gui.Label(new Rect(0, 0, 64, 64), "■", style);
        }, frames: 400);
        // One page after text that is mostly out of view, eight at the height of the flood, and
        // back to four after the long run with a single letter.
        Assert.Equal((1, 8, 4), (pages[10], pages.Max(), pages[^1]));
        Assert.Equal(255, Offscreen.At(seen, 64, 32, 32).R);
    }

    [Fact]
    public void ClipsTurnsAndBrightens()
    {
        using var grey = new Texture(4, 4, [.. Enumerable.Repeat((byte)100, 64)], name: "grey");
        // Replaces the half-clear pixels given above with opaque ones, so the colours below also
        // prove that the new pixels are used.
        grey.SetPixels([.. Enumerable.Range(0, 64).Select(i => (byte)(i % 4 == 3 ? 255 : 100))]);
        var seen = Paint("clips", 64, 64, () =>
        {
            // Each channel is multiplied and then cut at 255: 100 * 1.5 = 150, 100 * 1 = 100, 100
            // * 4 = 400 becomes 255.
            Gui.Color = new Color(1.5f, 1, 4);
            // The picture is 30 wide but the group 10, so x = 11 must show the background.
            using (Gui.BeginGroup(new Rect(0, 0, 10, 64))) Gui.DrawTexture(new Rect(0, 0, 30, 10), grey);
            Gui.Color = Color.White;
            Gui.RotateAround(90, new Vector2(32, 32));
            // Turned about its own middle, it covers x = 30 to 34 and y = 12 to 52: (32, 14) is
            // red and (14, 32) is not.
            Gui.Fill(new Rect(12, 30, 40, 4), new Color(1, 0, 0));      // lies across, stands upright
            Gui.Matrix = Matrix3x2.Identity;
            Gui.Fill(new Rect(50, 50, 10, 10), new Color(0, 1, 0, 0.5f));
        });
        var back = (24, 26, 34);
        Assert.Equal((150, 100, 255), Offscreen.At(seen, 64, 5, 5));
        Assert.Equal(back, Offscreen.At(seen, 64, 11, 5));
        Assert.Equal((255, 0, 0), Offscreen.At(seen, 64, 32, 14));
        Assert.Equal(back, Offscreen.At(seen, 64, 14, 32));
        // Half green over the background: 24 / 2 = 12, 26 / 2 + 127.5 = 140.5 rounded to 141, 34 /
        // 2 = 17.
        Assert.Equal((12, 141, 17), Offscreen.At(seen, 64, 55, 55));
    }
}
