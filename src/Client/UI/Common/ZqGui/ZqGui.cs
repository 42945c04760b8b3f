using Zq.Engine;
using Zq.Engine.Devices;
using Zq.Engine.UI;

namespace Zq.UI.Common;

/// <summary>
/// The game's own widgets on the engine's GUI. Every rectangle is in layout units; <see cref="Scr"/> turns it
/// into pixels by the scale <see cref="S"/>. This file: scale and text styles.
/// </summary>
public static partial class ZqGui
{
    /// <summary>Pixels a layout unit. A window drawn at a scale of its own opens a <see cref="Scale"/>.</summary>
    public static float S = 1.6f;

    /// <summary>A phone or tablet: larger controls, and gestures in place of hovering.</summary>
    public static bool IsMobile { get => Device.IsMobile; set => Device.IsMobile = value; }

    /// <summary>How much larger everything is on a mobile device.</summary>
    public static float Mobile => IsMobile ? 1.3333334f : 1;

    /// <summary>The HUD's own factor in place of <see cref="Mobile"/>: it begins with BeginFrame(BaseS * HudMobile).</summary>
    public static float HudMobile => IsMobile ? 2 : 1;

    public static readonly Color TextGray = new(0.78f, 0.76f, 0.70f);
    public static readonly Color TextWhite = new(0.95f, 0.93f, 0.88f);
    public static readonly Color TextGold = new(0.93f, 0.80f, 0.52f);
    public static readonly Color TextHead = new(0.86f, 0.84f, 0.76f);

    /// <summary>What is missing, forbidden or too dear.</summary>
    public static readonly Color TextRed = new(1, 0.4f, 0.35f);

    /// <summary>What has failed or become less.</summary>
    public static readonly Color TextLoss = new(1, 0.5f, 0.45f);

    private static readonly GuiStyle _label = Mk(Align.MiddleLeft, TextGray, 0);
    private static readonly GuiStyle _labelCenter = Mk(Align.MiddleCenter, TextGray, 0);
    private static readonly GuiStyle _tipLine = new(_label) { Align = Align.UpperLeft, WordWrap = true };
    private static readonly GuiStyle _wrapCenter = new(_labelCenter) { WordWrap = true };
    private static readonly GuiStyle _wrapSmall = new(_tipLine);
    private static readonly GuiStyle _value = Mk(Align.MiddleRight, TextWhite, 0);
    private static readonly GuiStyle _btn = Mk(Align.MiddleCenter, TextWhite, 0);
    private static readonly GuiStyle _title = Mk(Align.MiddleCenter, TextWhite, 0);
    private static readonly GuiStyle _head = Mk(Align.MiddleLeft, TextHead, 0, bold: true);
    private static readonly GuiStyle _small = Mk(Align.MiddleCenter, TextWhite, 0);
    private static readonly GuiStyle _smallLeft = Mk(Align.MiddleLeft, TextWhite, 0);
    private static readonly GuiStyle _count = Mk(Align.LowerRight, TextWhite, 0);
    private static readonly GuiStyle _enchant = Mk(Align.UpperLeft, new Color(1, 0.85f, 0.4f), 0);

    public static float BaseS => Math.Clamp(MathF.Min(Gui.ScreenWidth, Gui.ScreenHeight) / 675f, 1, 3);

    /// <summary>The screen in layout units.</summary>
    public static float ScreenW => Gui.ScreenWidth / S;
    public static float ScreenH => Gui.ScreenHeight / S;

    public static Rect Scr(Rect r) => new(r.X * S, r.Y * S, r.W * S, r.H * S);

    /// <summary>The way back, for what stands beside another window's <c>ScreenRect</c>.</summary>
    public static Rect Units(Rect pixels) => new(pixels.X / S, pixels.Y / S, pixels.W / S, pixels.H / S);

    /// <summary>Whole pixels of a size in units, halves to the even one.</summary>
    public static int Px(float units) => (int)MathF.Round(units * S);

    public static void UpdateScale() => S = Mobile * BaseS;

    /// <summary>Begins a GUI pass; without a scale of its own it takes the screen's.</summary>
    public static void BeginFrame(float scale = 0)
    {
        SetScale(scale > 0 ? scale : Mobile * BaseS);
        BeginLayers();
    }

    private static void SetScale(float scale)
    {
        S = scale;
        _label.FontSize = _labelCenter.FontSize = _tipLine.FontSize = _value.FontSize = _btn.FontSize = _wrapCenter.FontSize = Px(11);
        _small.FontSize = _smallLeft.FontSize = _count.FontSize = _enchant.FontSize = _wrapSmall.FontSize = Px(10);
        _title.FontSize = Px(12);
        _head.FontSize = Px(11.5f);
    }

    /// <summary>A text style of the interface: cut to its rectangle, without margins, on one line.</summary>
    public static GuiStyle Mk(Align align, Color color, int size, bool bold = false) => new(Skin.Label)
    {
        Align = align, TextColor = color, FontSize = size, Bold = bold,
        Clip = true, Padding = default, WordWrap = false,
    };
}
