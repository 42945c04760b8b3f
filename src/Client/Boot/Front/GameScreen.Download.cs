using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.UI;
using Zq.UI.Common;

namespace Zq.Boot;

// The content update before the login: a launcher window on desktops, a plain progress screen on phones.
public sealed partial class GameScreen
{
    private const int LauncherW = 960, LauncherH = 540;

    private ContentUpdater? _upd;

    /// <summary>The settings file names the login server: the one of the content server doesn't replace it.</summary>
    private bool _hostFromCfg;

    private GuiStyle? _dlStyle, _lText, _lTitleSt;
    private Task<Texture?>? _lBg, _lFrame;
    private bool _lBorderDone;
    private double _lT0;

    public static bool PcLauncher => !ZqGui.IsMobile;

    /// <summary>What is missing now may still come.</summary>
    private bool PacksComing => _upd is { Background: true };

    /// <summary>None while the packs come without trouble, and when all have come. He waits for what may still come: that goes first.</summary>
    private IEnumerable<string> PackTroubles()
    {
        if (_upd is { WaitsForOther: true }) yield return "另一个游戏正在下载更新";
        else if (_upd is { Background: true, Error.Length: > 0 }) yield return $"{_upd.Error}，稍后再试";
        if (_upd is { RestFailed: > 0 }) yield return $"有 {_upd.RestFailed} 包没下成，下次启动再下";
    }

    private string AndTroubles => string.Concat(PackTroubles().Select(trouble => "。" + trouble));

    /// <summary>On an object of its own: what ends this screen's routines leaves the download running.</summary>
    private void StartUpdate()
    {
        var owner = Scene.Find("资料更新") ?? new SceneObject("资料更新");
        Scene.Routines.Start(_upd!.Run(), owner);
    }

    private void DownloadGui()
    {
        if (PcLauncher) LauncherGui(_upd!);
        else PhoneDownloadGui(_upd!);
    }

    /// <summary>Share of the base packs that is here, 0 to 1.</summary>
    private static float Share(ContentUpdater u) => Math.Clamp((float)((double)(u.BaseDone + u.CurrentBytes) / Math.Max(1, u.BaseTotal)), 0, 1);

    private static (long Done, long Total) Megabytes(ContentUpdater u) => (u.BaseDone + u.CurrentBytes >> 20, Math.Max(1, u.BaseTotal) >> 20);

    // ---- phone ----

    private void PhoneDownloadGui(ContentUpdater u)
    {
        float w = Gui.ScreenWidth, h = Gui.ScreenHeight;
        Gui.Fill(new Rect(0, 0, w, h), new Color(0.05f, 0.05f, 0.06f));
        _dlStyle ??= new GuiStyle(Skin.Label) { Align = Align.MiddleCenter, WordWrap = true, TextColor = new Color(0.98f, 0.84f, 0.5f) };
        _dlStyle.FontSize = (int)MathF.Round(h / 28);

        var (done, total) = Megabytes(u);
        GuiText message = u.State switch
        {
            UpdateState.Failed => "资料下载没成功：" + u.Error,
            UpdateState.Checking => "检查游戏资料 …",
            _ => $"下载游戏资料　{done} / {total} MB　（{Share(u) * 100:0}%）{AndTroubles}",
        };
        if (u.State is not (UpdateState.Failed or UpdateState.Checking))
        {
            var bar = new Rect(0.2f * w, 0.5f * h, 0.6f * w, 0.035f * h);
            Gui.Fill(bar, new Color(0.2f, 0.2f, 0.22f));
            Gui.Fill(bar with { W = bar.W * Share(u) }, new Color(0.85f, 0.65f, 0.3f));
        }
        var room = (u.State == UpdateState.Failed ? 0.28f : 0.12f) * h;
        Gui.Label(new Rect(0.2f * w, 0.42f * h - room / 2, 0.6f * w, room), message.ToString(), _dlStyle);
        if (u.State == UpdateState.Failed && Gui.Button(new Rect(0.42f * w, 0.56f * h, 0.16f * w, 0.07f * h), "重　试", _dlStyle)) StartUpdate();
        if (u.State == UpdateState.Ready) LaunchGame();
    }

    // ---- desktop launcher ----

    /// <summary>Drawn for a window of 960 × 540 and stretched with it.</summary>
    private void LauncherGui(ContentUpdater u)
    {
        LoadArtwork();
        ShapeWindow();
        float sx = Gui.ScreenWidth / (float)LauncherW, sy = Gui.ScreenHeight / (float)LauncherH, k = 1.5f * sy;
        ZqGui.BeginFrame(k);

        var art = Pixels(24, 58, 911, 457);
        if (Gui.Event is { Kind: GuiEventKind.Repaint }) PaintArtwork(art);

        _lTitleSt ??= new GuiStyle(Skin.Label) { Align = Align.MiddleCenter, Bold = true, TextColor = new Color(0.93f, 0.86f, 0.7f) };
        _lTitleSt.FontSize = ZqGui.Px(12);
        ZqGui.Shadowed(Units(10, 22, 940, 27), Shell.Title, _lTitleSt);

        var close = Units(911, 25, 24, 24);
        ZqGui.TexShadow(close, "Frames.frames_df_btn_close");
        if (ZqGui.CloseHit(close))
        {
            Shell.Quit();
            return;
        }
        if (Gui.Event is { Kind: GuiEventKind.MouseDown } e && Pixels(10, 4, 885, 54).Contains(e.Pointer))
        {
            e.Use();
            PcWindow.DragMove();
        }
        LauncherBand(u, new Rect(art.X / k, art.Y / k, art.W / k, art.H / k));

        Rect Pixels(float x, float y, float w, float h) => new(x * sx, y * sy, w * sx, h * sy);
        Rect Units(float x, float y, float w, float h) => new(x * sx / k, y * sy / k, w * sx / k, h * sy / k);
    }

    /// <summary>In the background: the window comes up at once, and its pictures some frames later.</summary>
    private void LoadArtwork()
    {
        _lBg ??= BuiltIn("登录器背景");
        _lFrame ??= BuiltIn("登录器边框");

        static Task<Texture?> BuiltIn(string name) => Task.Run(() => Assets.Bytes(name) is { } file ? Texture.Decode(file, name: name) : null);
    }

    private void ShapeWindow()
    {
        if (_lBorderDone || Time.RealNow - _lT0 <= 0.4) return;
        _lBorderDone = true;
        PcWindow.Borderless(LauncherW, LauncherH);
        PcWindow.SetShape(Assets.Bytes("登录器外形"), LauncherW, LauncherH);
    }

    private void PaintArtwork(Rect art)
    {
        if (_lFrame!.IsCompletedSuccessfully) Gui.DrawTexture(new Rect(0, 0, Gui.ScreenWidth, Gui.ScreenHeight), _lFrame.Result);
        if (_lBg is { IsCompletedSuccessfully: true, Result: { } picture })
            Gui.DrawTextureUv(art, picture, ArtworkPart(art.W / art.H, (float)picture.Width / picture.Height));

        // Darker towards the band with the button, and a soft inner rim.
        var shade = 0.32f * art.H;
        for (var i = 0; i < 24; i++)
        {
            // Whole pixels: strips that overlap or leave a gap show as lines.
            float top = MathF.Round(art.Bottom - shade + shade * i / 24), bottom = MathF.Round(art.Bottom - shade + shade * (i + 1) / 24);
            Gui.Fill(new Rect(art.X, top, art.W, bottom - top), Color.Black.WithAlpha((i + 1) * 0.85f / 24));
        }
        for (var i = 0; i < 4; i++)
        {
            var dark = Color.Black.WithAlpha(0.7f - 0.17f * i);
            Gui.Fill(new Rect(art.X, art.Y + i, art.W, 1), dark);
            Gui.Fill(new Rect(art.X, art.Bottom - (i + 1), art.W, 1), dark);
            Gui.Fill(new Rect(art.X + i, art.Y, 1, art.H), dark);
            Gui.Fill(new Rect(art.Right - (i + 1), art.Y, 1, art.H), dark);
        }
    }

    /// <summary>The part of a picture that fills an area of another shape: its full width with the upper part, or the middle in full height.</summary>
    internal static Rect ArtworkPart(float area, float picture) =>
        area >= picture ? new Rect(0, 1 - picture / area, 1, picture / area) : new Rect((1 - area / picture) / 2, 0, area / picture, 1);

    private void LauncherBand(ContentUpdater u, Rect art)
    {
        var failed = u.State == UpdateState.Failed;
        var share = u.State switch { UpdateState.Ready => 1, UpdateState.Checking => 0, _ => Share(u) };
        var (done, total) = Megabytes(u);
        GuiText message = u.State switch
        {
            UpdateState.Checking => "检查更新 …",
            UpdateState.Failed => "更新没成功：" + u.Error,
            UpdateState.Ready when u.RestLeft > 0 => $"更新完成，可以开始游戏（其余 {u.RestLeft} 包在游戏中继续下载）{AndTroubles}",
            UpdateState.Ready when u.RestFailed > 0 => $"可以开始游戏{AndTroubles}",
            UpdateState.Ready => "更新完成，可以开始游戏",
            _ => $"下载更新　{done} / {total} MB{AndTroubles}",
        };
        _lText ??= new GuiStyle(Skin.Label) { Align = Align.LowerLeft, WordWrap = true };
        _lText.FontSize = ZqGui.Px(11);
        _lText.TextColor = failed ? new Color(1, 0.6f, 0.5f) : new Color(0.93f, 0.8f, 0.52f);

        float x = art.X + 14, bottom = art.Bottom - 14, width = art.W - 166;
        ZqGui.Shadowed(new Rect(x, bottom - 138, width, 120), message, _lText);     // a long message grows upwards
        ZqGui.Gauge(new Rect(x, bottom - 14, width, 12), "Large_EXP", share * 100, 100, $"{share * 100:0}%");

        var ready = failed || u.State == UpdateState.Ready;
        if (!ready) Gui.Color = new Color(0.55f, 0.55f, 0.55f);
        var pressed = ZqGui.Button(new Rect(art.Right - 138, bottom - 30, 124, 34), failed ? "重　试" : "启动游戏") || ReturnPressed();
        Gui.Color = Color.White;
        ZqGui.Label(new Rect(art.Right - 90, art.Y + 4, 84, 14), $"版本 {Shell.Version}", new Color(0.8f, 0.78f, 0.7f));

        if (!pressed || !ready) return;
        if (failed) StartUpdate();
        else LaunchGame();
    }

    // ---- on to the login ----

    private void LaunchGame()
    {
        if (!_hostFromCfg && _upd!.ServerHost is { Length: > 0 } host)
        {
            _host = host;
            if (_upd.ServerPort > 0) _port = _upd.ServerPort;
        }
        if (PcLauncher)
        {
            PcWindow.Restore();
            SizeForGame();
        }
        UiTex.Reset();   // the packs have brought new pictures
        ShowLogin();
    }

    private static void SizeForGame()
    {
        if (!PcLauncher) return;
        var display = Shell.Window.Display;
        var (w, h) = GameWindow(display.Width, display.Height);
        Shell.Window.SetSize(w, h);
    }

    /// <summary>The largest 16:9 window within nine tenths of the display and 1600 × 900.</summary>
    internal static (int W, int H) GameWindow(int displayW, int displayH)
    {
        var w = Math.Min((int)MathF.Round(0.9f * displayW), 1600);
        var h = Math.Min((int)MathF.Round(0.9f * displayH), 900);
        return h * 16 >= w * 9 ? (w, w * 9 / 16) : (h * 16 / 9, h);
    }
}
