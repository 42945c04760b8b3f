/*
 * Pairs texture names with a size and a routine that paints the picture with a Pen. States and
 * variants of one control share a routine: small lambdas in the table bind the flag, offset or
 * rectangle that tells them apart, and opposite ends are the same drawing mirrored. The routines
 * keep no state and paint from back to front, so the order of calls within them decides what
 * covers what. Many coordinates are literals that fit just the size in the table, so a new size
 * there needs a look at the routine too.
 */
using SkiaSharp;
using static Zq.Sandbox.Skin.Colors;
using static Zq.Sandbox.Skin.Pen;

namespace Zq.Sandbox.Skin;

/// <summary>Windows, panels, buttons, tabs and what lists are made of: dark stone in golden mouldings.</summary>
internal static class Frames
{
    /// <summary>
    /// The sheet of 216 by 216 takes 36 slots, six to a row: number 35 starts at 5 * 36 = 180 both
    /// across and down and ends exactly at the edge.
    /// </summary>
    public static readonly (string Name, float W, float H, Action<Pen> Draw)[] All =
    [
        ("Windows.Windows_DF_Large_Bg", 64, 64, Body),
        ("Windows.Windows_DF_Drawer_Bg", 64, 64, Drawer),
        ("Windows.Windows_DF_Small_Vertical_Bg", 32, 32, p => Small(p, false)),
        ("Windows.Windows_DF_Small_Vertical_SizeControl_Bg", 32, 32, p => Small(p, true)),
        ("Frames.Frame_DF_Hor_Large_Tile", 16, 38, TitleBar),
        ("Frames.Frame_DF_Hor_Large_Left", 32, 38, TitleEnd),
        ("Frames.Frame_DF_Hor_Large_Right", 32, 38, p => p.Mirror(() => TitleEnd(p))),
        ("Frames.Frame_DF_Hor_Large_Center", 128, 38, TitlePlate),
        ("Frames.Frame_DF_Ver_Small_Top", 24, 12, p => Ridge(p, true)),
        ("Frames.Frame_DF_Ver_Small_Tile", 8, 12, p => Ridge(p, false)),
        ("Frames.Frame_DF_Ver_Small_Bottom", 24, 12, p => p.Mirror(() => Ridge(p, true))),
        ("Frames.frames_df_btn_close", 16, 16, Close),
        ("FRAMECTRL.FrameCloseBtn", 16, 16, Close),
        ("Button.Button_DF", 40, 24, p => Button(p, false)),
        ("Button.Button_DF_Down", 40, 24, p => Button(p, true)),
        ("tab.Tab_DF_Tab_Selected", 40, 22, p => Tab(p, true)),
        ("tab.Tab_DF_Tab_Unselected", 40, 22, p => Tab(p, false)),
        ("tab.Tab_DF_bg", 48, 48, Page),
        ("tab.Tab_DF_Bg_line", 90, 32, p => p.Fade(R(0, 20, 90, 12), 0, Gold.WithAlpha(0), Gold.WithAlpha(40))),
        ("GroupBox.GroupBox_DF", 24, 24, Well),
        ("GroupBox.GroupBox_DF_2nd", 24, 24, Raised),
        ("GroupBox.GroupBox_df_text", 24, 24, Field),
        ("ListCtrl.ListCtrl_DF_Decoration", 32, 20, Heading),
        ("ItemWindow.ItemWindow_DF_SlotBox", 37, 36, p => Slot(p, 0, 0)),
        ("ItemWindow.ItemWindow_DF_Slotbox_2x2", 216, 216, p => { for (var i = 0; i < 36; i++) Slot(p, i % 6 * 36, i / 6 * 36); }),
        ("RefineryWnd.refineslot_item", 36, 36, p => { Slot(p, 0, 0); p.Moulding(R(0, 0, 36, 36), 1, 2); }),
        ("ItemWindow.ItemWindow_DF_Frame_Over", 34, 34, p => Chosen(p, R(0, 0, 34, 34))),
        ("ShortcutWnd.ShortcutWnd_DF_Select", 46, 46, p => Chosen(p, R(3, 3, 40, 40))),
        ("CheckBox.CheckBox", 13, 13, p => Check(p, false)),
        ("CheckBox.CheckBox_checked", 13, 13, p => Check(p, true)),
        ("SCROLLBAR.ScrollBarBack", 12, 32, p => { p.Fill(p.All, Black.WithAlpha(150)); p.Frame(p.All, StoneLight.WithAlpha(120)); }),
        ("SCROLLBAR.ScrollBarUpBtn", 12, 12, p => Arrow(p, "p M6 3.5 L9.4 8.4 L2.6 8.4 Z")),
        ("SCROLLBAR.ScrollBarDownBtn", 12, 12, p => Arrow(p, "p M6 8.5 L9.4 3.6 L2.6 3.6 Z")),
        ("SCROLLBAR.SliderBarTop", 12, 6, p => Thumb(p, 0, 12)),
        ("SCROLLBAR.SliderBarCenter", 12, 6, p => Thumb(p, -6, 18)),
        ("SCROLLBAR.SliderBarBottom", 12, 6, p => Thumb(p, -6, 12)),
        ("QuestWnd.QuestWndPlusBtn", 16, 16, p => Fold(p, true)),
        ("QuestWnd.QuestWndMinusBtn", 16, 16, p => Fold(p, false)),
    ];

    private static void Body(Pen p)
    {
        // The same above and below, since panel boxes take their upper edge from the lower one.
        p.Fade(p.All, 2, Rgb(0x1A1815), Rgb(0x26231F), Rgb(0x1A1815));
        // The light reaches full transparency 30 from the centre, and Clamp keeps it so beyond
        // that. The whole square can therefore be painted without a visible rim, and the edges
        // stay equal for tiling.
        using var light = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(new(32, 32), 30, [Rgb(0x5A4E3C, 0.22f), Rgb(0x5A4E3C, 0)], SKShaderTileMode.Clamp),
        };
        p.Canvas.DrawRect(p.All, light);
        p.Moulding(p.All, 1.8f, 2);
        p.Frame(R(4, 4, 56, 56), GoldDark.WithAlpha(150), 0.5f, 1);
        p.Corners(p.All, () =>
        {
            p.Shape("p", "M1 1 L13 1 Q8 3 7.4 7.4 Q3 8 1 13 Z", Material.Gold);
            p.Shape("o", "4.6 4.6 1.5 1.5", Material.Of(Rgb(0x3C78B4)), 0.2f);
        });
    }

    private static void Drawer(Pen p)
    {
        p.Fade(p.All, 2, Rgb(0x2C2924, 0.96f), Rgb(0x191714, 0.96f));
        p.Moulding(p.All, 1.2f, 2, 0.15f);
        p.Frame(R(3, 3, 58, 58), GoldDark.WithAlpha(110));
    }

    private static void Small(Pen p, bool edge)
    {
        p.Fade(p.All, 1, Rgb(0x38352F, 0.94f), Rgb(0x1D1B18, 0.94f));
        p.Moulding(p.All, 0.8f, 1, 0.25f);
        if (!edge) return;
        // Marks the edge that can be dragged with twelve short strokes, from y 5 to y 27.
        for (var y = 5f; y < 28; y += 2) p.Line(28, y, 30, y, Gold.WithAlpha(130));
    }

    // ---- title ----

    private static void TitleBar(Pen p) => TitleBand(p, 0, p.W);

    /// <summary>
    /// Bar, ends and plate all take their stripes from here, so that these meet at the same heights
    /// when the pieces stand side by side. Only x and width may differ between them; the heights
    /// are made for a picture 38 high.
    /// </summary>
    private static void TitleBand(Pen p, float x, float w)
    {
        // The shadow comes first: it starts at 32, and the black band, which ends at 32.5, covers
        // its upper rim, so no gap shows between the two.
        p.Fade(R(x, 32, w, 5), 0, Black.WithAlpha(130), Black.WithAlpha(0));
        p.Fill(R(x, 2.5f, w, 30), Black);
        p.Fade(R(x, 3, w, 1.5f), 0, GoldLight, Gold, GoldDark);
        p.Fade(R(x, 5, w, 5), 0, Rgb(0x3A352C), Rgb(0x1C1916));
        p.Fade(R(x, 10, w, 1), 0, Gold, GoldDark);
        p.Fade(R(x, 11.5f, w, 18.5f), 0, Rgb(0x4A4A50), Rgb(0x303238), Rgb(0x1C1D22), Rgb(0x25262B));
        p.Fill(R(x, 11.5f, w, 0.5f), Rgb(0xFFFFFF, 0.22f));
        p.Fade(R(x, 30.5f, w, 1.5f), 0, Gold, GoldDark, GoldDeep);
    }

    private static void TitleEnd(Pen p)
    {
        // Runs from 3 to the right edge at 32, where the next piece joins on. The golden cap, 0.6
        // to 7.4 wide, is drawn later and hides the blunt start.
        TitleBand(p, 3, 29);
        p.Shape("p", "M0.6 8 L4 3.4 L7.4 8 L7.4 33 L4 37.4 L0.6 33 Z", Material.Gold, 0.6f);
        p.Shape("p", "M4 15 L6 21 L4 27 L2 21 Z", Material.Of(Rgb(0x3C78B4)), 0.3f);
        p.Shape("p", "M8 12 Q20 12.5 25 20.8 Q20 29 8 30 Q13 24 13 20.8 Q13 17 8 12 Z", Material.Of(Rgb(0x8A6A38)), 0.4f);
        p.Line(10, 20.8f, 30, 20.8f, Gold.WithAlpha(90));
    }

    private static void TitlePlate(Pen p)
    {
        TitleBand(p, 0, 128);
        using var plate = Shapes.Read("p", "M10 11 L118 11 L125 21 L118 31 L10 31 L3 21 Z");
        p.Shape(plate, Material.Gold, 0.5f);
        // The same hexagon drawn about 1.5 further in, so that the golden plate beneath is left as
        // a rim.
        using var inner = Shapes.Read("p", "M11 12.5 L117 12.5 L122.6 21 L117 29.5 L11 29.5 L5.4 21 Z");
        p.Fade(inner, Rgb(0x17181B), Rgb(0x2A2C31), Rgb(0x1B1C20));
        // Wings and a stone on top.
        const string wing = "M64 9.4 Q50 10 40 6.4 Q30 4.6 20 9.8 Q34 8.4 42 11.4 L64 12 Z";
        p.Shape("p", wing, Material.Gold);
        // The wing ends at x 64, the middle of 128, so its mirror image meets it there. The stone
        // has to follow, since it covers the seam.
        p.Mirror(() => p.Shape("p", wing, Material.Gold));
        p.Shape("p", "M64 0.6 L70.5 7 L64 13.4 L57.5 7 Z", Material.Gold, 0.5f);
        p.Shape("p", "M64 3.4 L67.6 7 L64 10.6 L60.4 7 Z", Material.Of(Rgb(0x4C9AE0)), 0.3f);
    }

    /// <summary>
    /// Measures its stripes by the pen's own size, so the tile of 8 and the ends of 24 match where
    /// they touch. Only the ends get the golden tip.
    /// </summary>
    private static void Ridge(Pen p, bool end)
    {
        p.Fade(p.All, 0, Stone, StoneLight, Stone, StoneDark);
        p.Fade(R(0, 0, p.W, 1), 0, GoldLight, Gold);
        p.Fade(R(0, p.H - 1, p.W, 1), 0, Gold, GoldDeep);
        if (end) p.Shape("p", "M1 1.4 L9 1.4 L13 6 L9 10.6 L1 10.6 Z", Material.Gold);
    }

    // ---- controls ----

    private static void Close(Pen p)
    {
        using var round = Shapes.Read("o", "8 8 7.2 7.2");
        p.Shape(round, Material.Gold, 0.5f);
        p.Shape("o", "8 8 5.6 5.6", Material.Of(Rgb(0x8E2A20)), 0.5f);
        p.Shape("l", "1.5 M5.8 5.8 L10.2 10.2 M10.2 5.8 L5.8 10.2", Material.White, 0.15f);
    }

    /// <summary>
    /// Pressed, the gradient runs from dark to light and a shadow replaces the bright line along
    /// the top, which makes the face look sunk.
    /// </summary>
    private static void Button(Pen p, bool down)
    {
        var face = p.All;
        if (down) p.Fade(face, 2.5f, Rgb(0x12110F), Rgb(0x1E1B17), Rgb(0x2A2620));
        else p.Fade(face, 2.5f, Rgb(0x5E564A), Rgb(0x3D3830), Rgb(0x2A2722), Rgb(0x1F1D19));
        p.Moulding(face, 1, 2.5f, down ? 0.35f : 0);
        if (down) p.Fade(R(2, 2, p.W - 4, 3), 0, Black.WithAlpha(170), Black.WithAlpha(0));
        else p.Fill(R(3, 2.2f, p.W - 6, 0.6f), Rgb(0xFFF3D8, 0.35f));
    }

    private static void Tab(Pen p, bool selected)
    {
        // The face is 6 taller than the picture, so its lower edge and rounded lower corners fall
        // outside and the clip cuts them off. The selected tab thus stays open towards its page;
        // the other starts 1.5 lower and is closed by a line.
        var face = R(0, selected ? 0 : 1.5f, p.W, p.H + 6);
        p.Canvas.ClipRect(p.All);
        if (selected) p.Fade(face, 4, Rgb(0x5A5142), Rgb(0x3A352C), Rgb(0x26231E));
        else p.Fade(face, 4, Rgb(0x2C2A26), Rgb(0x1B1A17), Rgb(0x141311));
        p.Moulding(face, selected ? 1.2f : 0.7f, 4, selected ? 0 : 0.55f);
        if (selected) p.Fill(R(5, 2.4f, p.W - 10, 0.6f), Rgb(0xFFF3D8, 0.4f));
        else p.Fill(R(0, p.H - 1, p.W, 1), GoldDark);
    }

    private static void Page(Pen p)
    {
        p.Fade(p.All, 1, Rgb(0x1C1A17, 0.75f), Rgb(0x12110F, 0.75f));
        p.Frame(p.All, GoldDark, 1, 1);
        p.Frame(R(1, 1, 46, 46), Black.WithAlpha(160));
        p.Frame(R(3, 3, 42, 42), GoldDark.WithAlpha(60));
    }

    /// <summary>
    /// Dark lines above and to the left with a pale one below make it look hollow, as if lit from
    /// above; Raised has light and dark the other way round.
    /// </summary>
    private static void Well(Pen p)
    {
        p.Fill(p.All, Rgb(0x0A0908, 0.62f));
        p.Frame(p.All, Rgb(0x5C4F38, 0.85f), 0.75f);
        p.Line(1, 1.2f, 23, 1.2f, Black.WithAlpha(220), 1);
        p.Line(1.2f, 1, 1.2f, 23, Black.WithAlpha(190), 1);
        p.Line(1, 22.8f, 23, 22.8f, Rgb(0xFFE9C0, 0.12f));
    }

    private static void Raised(Pen p)
    {
        p.Fade(p.All, 0, Rgb(0x4A4336, 0.72f), Rgb(0x2A2620, 0.72f));
        p.Frame(p.All, Rgb(0x8A7246, 0.9f), 0.75f);
        p.Line(1, 1.1f, 23, 1.1f, Rgb(0xFFE9C0, 0.3f));
        p.Line(1, 22.9f, 23, 22.9f, Black.WithAlpha(150));
    }

    private static void Field(Pen p)
    {
        p.Fill(p.All, Rgb(0x060605, 0.85f));
        p.Frame(p.All, Rgb(0x7A6540, 0.9f), 0.75f);
        p.Line(1, 1.2f, 23, 1.2f, Black, 1);
    }

    private static void Heading(Pen p)
    {
        p.Fade(p.All, 0, Rgb(0x4E4636, 0.9f), Rgb(0x2E2921, 0.9f), Rgb(0x221E18, 0.9f));
        p.Frame(p.All, GoldDark.WithAlpha(200), 0.75f);
        p.Line(1, 1.2f, 31, 1.2f, Rgb(0xFFE9C0, 0.28f));
    }

    /// <summary>
    /// Everything is reckoned from x and y, so that the same slot serves alone and in a sheet. At
    /// steps of 36 neighbours touch without overlapping.
    /// </summary>
    private static void Slot(Pen p, float x, float y)
    {
        p.Fade(R(x, y, 36, 36), 0, Rgb(0x0B0A09, 0.85f), Rgb(0x1A1815, 0.8f));
        p.Frame(R(x, y, 36, 36), Rgb(0x6A5A3C, 0.85f), 0.75f);
        p.Line(x + 1, y + 1.2f, x + 35, y + 1.2f, Black.WithAlpha(200), 1);
        p.Line(x + 1.2f, y + 1, x + 1.2f, y + 35, Black.WithAlpha(170), 1);
    }

    private static void Chosen(Pen p, SKRect r)
    {
        using var glow = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 4, Color = Rgb(0xFFC850, 0.55f),
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 2),
        };
        // The blurred stroke lies half outside the rectangle, and the clip keeps the inner half
        // only. It is lifted again before the sharp frame and the corners are drawn, which would
        // otherwise be trimmed as well.
        p.Canvas.Save();
        p.Canvas.ClipRect(r);
        p.Canvas.DrawRect(r, glow);
        p.Canvas.Restore();
        p.Frame(r, Rgb(0xFFE08A), 1.2f);
        p.Corners(r, () => p.Shape("p", "M0 0 L9 0 L0 9 Z", Material.Gold, 0.3f));
    }

    private static void Check(Pen p, bool on)
    {
        Square(p);
        if (on) p.Shape("l", "2.2 M3.4 6.8 L5.8 9.4 L10 3.6", Material.Of(Rgb(0xF0C050)), 0.25f);
    }

    /// <summary>
    /// Both signs share the level bar, so just the upright stroke comes and goes when a branch is
    /// folded.
    /// </summary>
    private static void Fold(Pen p, bool plus)
    {
        Square(p);
        p.Shape("l", plus ? "1.8 M4.5 8 L11.5 8 M8 4.5 L8 11.5" : "1.8 M4.5 8 L11.5 8", Material.Of(Rgb(0xF0D080)), 0.2f);
    }

    private static void Square(Pen p)
    {
        p.Fade(p.All, 1.5f, Rgb(0x0C0B0A), Rgb(0x24211C));
        p.Moulding(p.All, 0.8f, 1.5f, 0.1f);
    }

    private static void Arrow(Pen p, string shape)
    {
        p.Fade(p.All, 1.5f, Rgb(0x4A443A), Rgb(0x24211C));
        p.Frame(p.All, GoldDark, 0.75f, 1.5f);
        // The shape arrives with its kind in front, as in "p M6 3.5", and the first two characters
        // are cut off to leave the bare path.
        p.Shape("p", shape[2..], Material.Gold, 0.2f);
    }

    private static void Thumb(Pen p, float top, float height)
    {
        p.Canvas.ClipRect(p.All);
        // The three slider pieces are windows onto a longer thumb, cut by the clip to 6 high. The
        // top one spans 0.5 to 11.5 and shows only its upper end, the centre -5.5 to 11.5 and
        // shows neither, the bottom -5.5 to 5.5 and shows the lower.
        var r = R(1.5f, top + 0.5f, 9, height - 1);
        p.Fade(r, 2, Rgb(0x8A7650), Rgb(0x6A5838));
        p.Frame(r, GoldDeep, 0.75f, 2);
        p.Line(3.2f, r.Top + 2, 3.2f, r.Bottom - 2, GoldLight.WithAlpha(140));
    }
}
