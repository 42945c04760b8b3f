/*
 * Draws a fixed set of overlapping windows through the immediate interface, as a load for text and
 * textured rectangles. Create puts the component into a bare scene and returns a delegate that
 * clears the screen and lets the GuiHost run, which reaches OnGui. The textures and strings are
 * made once with the component, so a frame has nothing to build but the drawing itself. Window
 * draws back to front: frame, icons, then text.
 */
using System.Numerics;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.UI;

namespace Zq.Bench;

/// <summary>40 open windows, each with a frame, 20 icons and 12 lines of Chinese: the daily load of the interface.</summary>
internal sealed class GuiScene : Component, IGuiPass
{
    /// <summary>
    /// Four lines share one entry of Fonts, so Lines must not exceed four times the number of
    /// fonts.
    /// </summary>
    private const int Windows = 40, Lines = 12, Letters = 12;

    // Size, place of the first line and step, for four lines each.
    private static readonly (int Size, int Step)[] Fonts = [(12, 14), (14, 16), (16, 18)];

    private readonly string[] _texts = new string[Windows * Lines];
    private readonly Texture[] _icons = new Texture[20];
    private readonly Texture _frame = Frame();
    private readonly GuiStyle[] _styles = Array.ConvertAll(Fonts, f => new GuiStyle { FontSize = f.Size, Clip = false });

    public static Action<int> Create(BenchScreen screen)
    {
        var scene = new Scene();
        var gui = new GuiHost(scene, screen.Device);
        new SceneObject("windows", scene: scene).Add<GuiScene>();
        return _ =>
        {
            screen.Device.SetTarget(null, screen.Width, screen.Height);
            screen.Device.Clear(Color.FromBytes(16, 20, 32), 1);
            gui.Run(screen.Width, screen.Height);
        };
    }

    public GuiScene()
    {
        for (var i = 0; i < _texts.Length; i++)
            _texts[i] = string.Create(Letters, i, static (text, line) =>
            {
                // The remainder is taken before the sum, which gives 600 different characters from
                // 0x4E00 on. The order repeats after 600 letters, so text 50 equals text 0.
                for (var k = 0; k < text.Length; k++) text[k] = (char)(0x4E00 + 37 * (line * Letters + k) % 600);
            });
        for (var i = 0; i < _icons.Length; i++) _icons[i] = Icon(i);
    }

    public void OnGui()
    {
        // The layout is written for 1280 x 720 and scaled to the real size. Eight columns and five
        // rows just fill it: the last window starts at (1064, 472) and ends at (1280, 720).
        Gui.Matrix = Matrix3x2.CreateScale(Gui.ScreenWidth / 1280f, Gui.ScreenHeight / 720f);
        for (var w = 0; w < Windows; w++) Window(w, 152 * (w % 8), 118 * (w / 8));
    }

    private void Window(int number, float x, float y)
    {
        Nine(new Rect(x, y, 216, 248));
        for (var i = 0; i < _icons.Length; i++) Gui.DrawTexture(new Rect(x + 8 + 20 * (i % 10), y + 6 + 20 * (i / 10), 20, 20), _icons[i]);
        var at = y + 44;
        for (var line = 0; line < Lines; line++)
        {
            var text = _texts[number * Lines + line];
            var style = _styles[line / 4];
            // Black, one unit to the right and down, goes first as a shadow under the white text.
            // White comes last and so stays set for the next window.
            Gui.Color = Color.Black;
            Gui.Label(new Rect(x + 9, at + 1, 200, 20), text, style);
            Gui.Color = Color.White;
            Gui.Label(new Rect(x + 8, at, 200, 20), text, style);
            // The lines start 44, 100 and 164 below the window's top for the three sizes, and the
            // last one ends at 236 of 248.
            at += Fonts[line / 4].Step;
        }
    }

    /// <summary>Corners as they are, edges and middle stretched.</summary>
    private void Nine(Rect r)
    {
        for (var row = 0; row < 3; row++)
            for (var column = 0; column < 3; column++)
            {
                var x = column == 0 ? r.X : column == 1 ? r.X + 16 : r.Right - 16;
                var y = row == 0 ? r.Y : row == 1 ? r.Y + 16 : r.Bottom - 16;
                // Takes a third of the 48 pixel texture, 16 pixels, for each cell. Row 0 is the
                // window's top and reads v from 2/3 to 1, hence 2 - row. Both sides of the
                // rectangle must be longer than 32, or the middle vanishes.
                Gui.DrawTextureUv(new Rect(x, y, column == 1 ? r.W - 32 : 16, row == 1 ? r.H - 32 : 16), _frame,
                    new Rect(column / 3f, (2 - row) / 3f, 1 / 3f, 1 / 3f));
            }
    }

    private static Texture Frame()
    {
        var pixels = new byte[48 * 48 * 4];
        for (var i = 0; i < 48 * 48; i++)
        {
            var (x, y) = (i % 48, i / 48);
            // Distance to the nearest edge, 0 at the rim. Both borders end within 6 pixels, well
            // inside the 16 pixel corners, so stretching the middle doesn't thicken them.
            var edge = Math.Min(Math.Min(x, 47 - x), Math.Min(y, 47 - y));
            ReadOnlySpan<byte> color = edge < 3 ? [210, 180, 110, 255] : edge < 6 ? [90, 70, 40, 255] : [30, 34, 48, 225];
            color.CopyTo(pixels.AsSpan(i * 4));
        }
        return new Texture(48, 48, pixels, name: "frame");
    }

    private static Texture Icon(int number)
    {
        ReadOnlySpan<int> steps = [47, 71, 97];
        var pixels = new byte[64 * 64 * 4];
        for (var i = 0; i < 64 * 64; i++)
        {
            var distance = Vector2.Distance(new Vector2(i % 64 + 0.5f, i / 64 + 0.5f), new Vector2(32));
            var lift = distance > 24 ? 1.4f : 1;
            // The base is 60 to 179, so even the brighter rim stays below 255. Icon 2 has green 60
            // + 142 % 120 = 82, and 114 in the rim.
            for (var k = 0; k < 3; k++) pixels[i * 4 + k] = (byte)MathF.Min(255, (60 + steps[k] * number % 120) * lift);
            pixels[i * 4 + 3] = (byte)(distance <= 30 ? 255 : 0);
        }
        return new Texture(64, 64, pixels, name: $"icon {number}");
    }
}
