using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using Zq.Engine.UI;
using Zq.UI.Common;

namespace Zq.Boot;

// What the screens before the world share: background, scale, status text, keys, and the screen that only waits.
public sealed partial class GameScreen
{
    private readonly Dictionary<string, (Task<Texture?> Reading, SourceFiles Files)> _bgs = [];

    /// <summary>When the way to the character list began, or that into the world.</summary>
    private double _waitingSince;

    /// <summary>Login and servers are drawn larger than the world's windows, as far as they fit into the window.</summary>
    private void BeginFrontScreen()
    {
        ScreenBackground("登录背景");
        ZqGui.UpdateScale();
        ZqGui.BeginFrame(MathF.Min(1.4f * ZqGui.S, MathF.Min(Gui.ScreenWidth / 280f, Gui.ScreenHeight / 276f)));
    }

    /// <summary>A window that stands alone on its screen; its close box does nothing.</summary>
    private static Rect FrontWindow(Rect r, string title)
    {
        ZqGui.Fill(new Rect(r.X + 3, r.Y + 15, r.W - 6, r.H - 18), new Color(0.07f, 0.07f, 0.08f));
        return ZqGui.Window(r, title, out _);
    }

    /// <summary>Under a window, in its middle.</summary>
    private void StatusBelow(Rect window)
    {
        var width = MathF.Min(380, ZqGui.ScreenW);
        StatusLine(window.Center.X - width / 2, window.Bottom + 6, width, centered: true);
    }

    /// <summary>On a dark strip, since it may lie on any part of the picture; a long text wraps.</summary>
    private void StatusLine(float x, float y, float most, bool centered = false) => Notice(_status, x, y, most, centered);

    private static void Notice(string text, float x, float y, float most, bool centered = false)
    {
        if (text.Length == 0) return;
        var width = MathF.Min(most, ZqGui.LabelWidth(text) + 21);
        var r = new Rect(centered ? x + (most - width) / 2 : x, y, width, ZqGui.ParagraphHeight(text, width - 20) + 4);
        ZqGui.Fill(r, Color.Black.WithAlpha(0.6f));
        ZqGui.Paragraph(r.At(10, 2, width - 20, r.H), text);
    }

    /// <summary>A question about the account lies over the screen, whose keys then do nothing.</summary>
    private bool Questioned => _s != null && _extra.PromptRect.W > 0;

    private bool KeyPressed(Key key) => !Questioned && Keys.Pressed(key);

    /// <summary>Return does what the screen's main button does.</summary>
    private bool ReturnPressed(string? boxes = null) => !Questioned && Keys.Return(boxes);

    /// <summary>On the way to the character list and into the world, with a way back when that takes too long.</summary>
    private void WaitingGui()
    {
        BeginFrontScreen();
        var width = MathF.Min(MathF.Max(320, ZqGui.LabelWidth(_status) + 40), ZqGui.ScreenW - 8);
        var r = new Rect((ZqGui.ScreenW - width) / 2, ZqGui.ScreenH * 0.62f, width, 44);
        ZqGui.Box(r, 14);
        ZqGui.LabelCenter(r, _status, ZqGui.TextGold);
        if (Time.RealNow - _waitingSince >= Patience && ZqGui.Button(new Rect(r.Center.X - 55, r.Bottom + 12, 110, 24), "重新登录")) TearDown();
    }

    /// <summary>
    /// The picture over the whole screen, cropped to its shape. It is read in the background; a missing one leaves the clear
    /// colour until its pack comes.
    /// </summary>
    private void ScreenBackground(string name)
    {
        if (!_bgs.TryGetValue(name, out var picture) || picture.Reading is { IsCompleted: true, Result: null } && picture.Files.HaveChanged())
        {
            var files = new SourceFiles(TestSettings.ClientData);
            string?[] paths = [files.Find(name + ".jpg"), files.Find(name + ".png")];
            _bgs[name] = picture = (Task.Run(() => ReadPicture(paths)), files);
        }
        if (picture.Reading.IsCompletedSuccessfully) Gui.DrawTexture(new Rect(0, 0, Gui.ScreenWidth, Gui.ScreenHeight), picture.Reading.Result, Fit.Cover);
    }

    /// <summary>The first that can be read.</summary>
    private static Texture? ReadPicture(string?[] paths)
    {
        foreach (var path in paths.OfType<string>())
        {
            try
            {
                if (Texture.Decode(File.ReadAllBytes(path), name: path) is { } picture) return picture;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Warning($"[游戏] 读不了 {path}：{e.Message}");
            }
        }
        return null;
    }
}
