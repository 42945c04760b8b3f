/*
 * Paints the flat layer of the running scene in the GUI pass and keeps input from what lies below.
 * RunScreen, called when a script item falls due, turns the item's fields into a fade, a caption
 * or a slide stamped with the scene's clock. OnGui reads these against Ms in each repaint, so
 * drawing changes none of them. ClearOverlay empties them as a scene begins, since a leftover
 * slide would otherwise lie over the next scene.
 */
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.UI;
using Zq.UI.Common;
using Zq.World.Render;

namespace Zq.Actor.Effects;

// What lies over the picture, from the bottom up: slide, fade, bars, caption, the button that skips.
public sealed partial class ScenePlayer
{
    private const int FadeScreen = 1, CrossFadeSlide = 4, PanSlide = 5;
    private const float CaptionMs = 4500;

    /// <summary>Pixels by which the black copies of a caption lie aside: its shadow, and a rim without which it is lost on pale ground.</summary>
    private static readonly (int X, int Y)[] CaptionEdge = [(2, 2), (-1, -1), (1, -1), (-1, 1), (1, 1), (-1, 0), (0, -1)];

    /// <summary>
    /// Shared by the scenes and kept after they end; a null value marks a picture that could not be
    /// read, so that it isn't looked for again.
    /// </summary>
    private static readonly Dictionary<string, Texture?> _slideTex = [];

    private readonly GuiStyle _captionStyle = new(Skin.Label) { Align = Align.MiddleCenter, WordWrap = true, Clip = false };
    private readonly GuiStyle _skipStyle = new(Skin.Button);

    private Fade? _fade;
    private Slide? _slide, _slidePrev;
    private string _caption = "";
    private float _captionUntil;

    /// <summary>Times are milliseconds: into the colour, held there, out of it.</summary>
    private readonly record struct Fade(float At, float Out, float Black, float In, Color Color)
    {
        /// <summary>
        /// With Out 500, Black 1000 and In 500 the cover is 0.5 after 250 ms, 1 from 500 to 1500,
        /// 0.5 again at 1750 and 0 from 2000. An Out of 0 skips the first branch, so nothing is
        /// divided by zero.
        /// </summary>
        public float Alpha(float now)
        {
            var elapsed = now - At;
            if (elapsed < Out) return elapsed / Out;
            if (elapsed < Out + Black) return 1;
            return elapsed < Out + Black + In ? 1 - (elapsed - Out - Black) / MathF.Max(1, In) : 0;
        }
    }

    /// <param name="Wnd">The picture's size along its way, in percent of the frame.</param>
    /// <param name="Move">How far it goes, in percent of the frame.</param>
    private sealed record Slide(Texture? Tex, int Type, int Dir, float At, float Ms, float Wnd, float Move)
    {
        /// <summary>
        /// RunScreen gives Ms a floor of 1, which keeps this division defined.
        /// </summary>
        public float Progress(float now) => Math.Clamp((now - At) / Ms, 0, 1);
    }

    int IGuiPass.GuiDepth => -2000;

    public void OnGui()
    {
        if (_id == 0) return;
        var e = Gui.Event!;
        // Sizes are written for a screen whose shorter side is 1080 pixels; a side of 540 halves
        // them, before the mobile factor.
        var scale = Math.Min(Gui.ScreenWidth, Gui.ScreenHeight) / 1080f * ZqGui.Mobile;
        if (e.Kind == GuiEventKind.Repaint)
        {
            DrawScreen(Ms);
            if (_wide) DrawBars();
            if (_caption != "" && Ms < _captionUntil) DrawCaption(scale);
        }

        _skipStyle.FontSize = (int)MathF.Round(28 * scale);
        var skip = new Rect(Gui.ScreenWidth - 180 * scale - 20, (_wide ? BarHeight : 0) + 20, 180 * scale, 70 * scale);
        // The button runs for every kind of event, not just Repaint, because it needs the mouse
        // events to notice a click. What it leaves is used up here, so the game below gets no
        // input during a scene; Layout and Repaint carry no input and pass.
        if (Gui.Button(skip, "跳过", _skipStyle)) Stop(sendEnd: true);
        else if (e.Kind is not (GuiEventKind.Layout or GuiEventKind.Repaint)) e.Use();
    }

    private void ClearOverlay() => (_caption, _fade, _slide, _slidePrev) = ("", null, null, null);

    /// <summary>
    /// One item may bring a caption together with a fade or a slide. Whatever it doesn't name stays
    /// as an earlier item left it.
    /// </summary>
    private void RunScreen(Dictionary<string, object?> screen, float now)
    {
        var (type, heldMs) = (I(screen, "ScreenType"), F(screen, "BlackOutDuration"));
        if (type == FadeScreen)
        {
            // The script gives the colour as blue, green, red from 0 to 255, so [0, 0, 255]
            // becomes pure red; a missing colour gives black.
            var bgr = (Triple(screen, "FadeColor") ?? default) / 255;
            _fade = new Fade(now, F(screen, "FadeOutDuration"), heldMs, F(screen, "FadeInDuration"), new Color(bgr.Z, bgr.Y, bgr.X));
        }

        var (message, text) = (I(screen, "MsgNo"), S(screen, "MsgText"));
        if (message > 0 || text != "")
        {
            // The numbered system message goes before the item's own text, which serves when the
            // number is absent or yields nothing.
            _caption = message > 0 && SysMsg(message, null) is { Length: > 0 } known ? known : text;
            _captionUntil = now + (heldMs > 0 ? heldMs : CaptionMs);
        }

        if (type is not (CrossFadeSlide or PanSlide) || S(screen, "SlideTexName") is not { Length: > 0 } name) return;
        // The old slide is kept, as a cross-fade draws it beneath the new one until that is
        // opaque.
        _slidePrev = _slide;
        _slide = new Slide(SlideTex(name), type, I(screen, "SlideDirection"), now, MathF.Max(1, F(screen, "SlidingTime")),
            F(screen, "SlideWndRatio"), F(screen, "SlideMoveRatio"));
    }

    private Texture? SlideTex(string name)
    {
        // Only what follows the last dot names the picture: "a.b.pic" gives "pic". Without a dot
        // LastIndexOf answers -1, and the whole name is taken.
        var key = name[(name.LastIndexOf('.') + 1)..];
        if (_slideTex.TryGetValue(key, out var picture)) return picture;
        var folder = Path.Join(ClientData, "Scenes", "幻灯片");
        picture = Pictures.Read(ClientPaths.Find(folder, key + ".jpg"), mips: false, Wrap.Clamp, anisotropy: 1);
        if (picture == null) Log.Info("[过场] 没有幻灯片 " + Path.Join(folder, key + ".jpg"));
        return _slideTex[key] = picture;
    }

    private void DrawScreen(float now)
    {
        // Black goes under a slide as well, because its 4:3 frame leaves strips of the screen
        // uncovered and a cross-fade is translucent.
        if (_waitMap || _slide != null) Gui.Fill(WholeScreen, Color.Black);
        if (_waitMap) return;
        if (_slide != null)
        {
            var alpha = _slide.Type == CrossFadeSlide ? _slide.Progress(now) : 1;
            if (alpha < 1 && _slidePrev != null) DrawSlide(_slidePrev, now, 1);
            DrawSlide(_slide, now, alpha);
        }
        if (_fade is { } fade && fade.Alpha(now) is > 0 and var cover) Gui.Fill(WholeScreen, fade.Color.WithAlpha(MathF.Min(1, cover)));
    }

    private static void DrawSlide(Slide slide, float now, float alpha)
    {
        if (alpha <= 0 || slide.Tex == null) return;
        // The largest 4:3 frame that fits: 1920 by 1080 gives 1440 by 1080, and 1000 by 1080 gives
        // 1000 by 750.
        var width = MathF.Min(Gui.ScreenWidth, Gui.ScreenHeight * 4f / 3);
        var height = 0.75f * width;
        var picture = new Rect(0, 0, width, height);
        if (slide is { Type: PanSlide, Wnd: > 100 })
        {
            var progress = slide.Progress(now);
            // Directions 1 and 2 run sideways, others up or down; 1 and 3 start at the picture's
            // near edge, others come back to it. With Dir 1, Wnd 150, Move 50 and a frame 1440
            // wide, the picture is 2160 wide and its left edge goes from 0 to -720, where its
            // right edge meets the frame's.
            var (shift, size) = ((slide.Dir is 1 or 3 ? progress : 1 - progress) * slide.Move / 100, slide.Wnd / 100);
            picture = slide.Dir is 1 or 2 ? new Rect(-width * shift, 0, width * size, height) : new Rect(0, -height * shift, width, height * size);
        }

        using var frame = Gui.BeginGroup(new Rect((Gui.ScreenWidth - width) / 2, (Gui.ScreenHeight - height) / 2, width, height));
        // The GUI's colour is shared by whatever is drawn afterwards, so it is put back after the
        // slide.
        var tint = Gui.Color;
        Gui.Color = Color.White.WithAlpha(alpha);
        Gui.DrawTexture(picture, slide.Tex);
        Gui.Color = tint;
    }

    private void DrawCaption(float scale)
    {
        // The box ends 10 scaled pixels above the lower bar's place, whether or not the bars are
        // drawn.
        var box = new Rect(0.1f * Gui.ScreenWidth, Gui.ScreenHeight - BarHeight - 90 * scale, 0.8f * Gui.ScreenWidth, 80 * scale);
        _captionStyle.FontSize = (int)MathF.Round(30 * scale);
        // The black copies must come first, or they would cover the pale text; both colours are
        // set on each call because the one style serves for both.
        _captionStyle.TextColor = Color.Black;
        foreach (var (x, y) in CaptionEdge) Gui.Label(box.At(x, y, box.W, box.H), _caption, _captionStyle);
        _captionStyle.TextColor = new Color(0.95f, 0.92f, 0.82f);
        Gui.Label(box, _caption, _captionStyle);
    }
}
