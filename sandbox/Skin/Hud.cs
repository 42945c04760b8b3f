/*
 * Builds the catalogue of interface pictures: each entry in All pairs a texture name with its size
 * and an action that paints it on a Pen. Gauge, Menus and Bar generate the families that follow a
 * pattern, and the list inside All adds the single pictures. Building an entry draws nothing; the
 * painting methods run when a caller invokes the action with a pen of the stated size. They work
 * in the picture's own units, or hand a rectangle to In with a side such as 64, so that artwork
 * laid out on a square grid is scaled into it. The only state they share is the two read-only
 * tables, GaugeKinds and Looks.
 */
using SkiaSharp;
using static Zq.Sandbox.Skin.Colors;
using static Zq.Sandbox.Skin.Pen;

namespace Zq.Sandbox.Skin;

/// <summary>Gauges, menus, shortcut bar, chat and the pictures that single windows ask for.</summary>
internal static class Hud
{
    /// <summary>
    /// Each row becomes six textures in Gauge, so these 17 rows give 102 pictures. Kind is appended
    /// to the texture name exactly as written, and its casing differs between rows (Large_HP,
    /// Small_hp, Pet_Food); tidying it would change the names that are produced.
    /// </summary>
    private static readonly (string Kind, uint Color)[] GaugeKinds =
    [
        ("HP", 0xC23A2A), ("MP", 0x2C6FC4), ("CP", 0xCE9A2A), ("Exp", 0x8A62B8), ("Large_HP", 0xC23A2A), ("Large_MP", 0x2C6FC4), ("Large_CP", 0xCE9A2A),
        ("Large_EXP", 0x8A62B8), ("LifeForce", 0x58A83C), ("Attribute_Fire", 0xD0562A), ("Attribute_Earth", 0xA07A3C),
        ("Small_cp", 0xCE9A2A), ("Small_hp", 0xC23A2A), ("Small_mp", 0x2C6FC4), ("Pet_hp", 0xC23A2A), ("Pet_mp", 0x2C6FC4), ("Pet_Food", 0x58A83C),
    ];

    /// <summary>
    /// The property is evaluated anew on each access, and the Gauge, Menus and Bar iterators run
    /// while the result is enumerated, so a second pass creates new tuples and closures. Width and
    /// height belong to the drawing: many of the painters use fixed coordinates that fit only the
    /// size given beside them.
    /// </summary>
    public static IEnumerable<(string Name, float W, float H, Action<Pen> Draw)> All =>
        GaugeKinds.SelectMany(Gauge).Concat(Menus()).Concat(
        [
            ("Icon.Icon_DF_Common_Adena", 18, 16, p => Motif(p, "money", R(0, -1, 18, 18))),
            ("Icon.Icon_DF_Common_Weight", 18, 14, p => p.In(R(1, -1, 16, 16), 64, () =>
            {
                p.Shape("p", "M16 22 L48 22 L58 56 L6 56 Z", Material.Iron, 1.6f);
                // The leading 5 is the stroke width. The arc ends at 32.01 rather than 32 because
                // an SVG arc whose end equals its start is dropped. It therefore runs almost the
                // whole way round a circle centred on (32, 12), standing on the body whose top
                // edge is at y 22.
                p.Shape("l", "5 M32 20 A8 8 0 1 1 32.01 20", Material.Gold, 1);
            })),
            ("Icon.Icon_DF_Exclamation", 32, 32, p =>
            {
                p.Shape("p", "M16 1.5 L31 29 L1 29 Z", Material.Gold, 0.8f);
                p.Shape("p", "M14 10 L18 10 L17.2 20.5 L14.8 20.5 Z", Material.Dark, 0.2f);
                // Centre and radii: the dot spans y 22.4 to 26.4, just below the stroke that ends
                // at 20.5. Both dark shapes must follow the gold triangle, which would otherwise
                // cover them.
                p.Shape("o", "16 24.4 2 2", Material.Dark, 0.2f);
            }),
            ("Icon.action003", 34, 34, p => p.In(p.All, Icons.Side, () => Icons.Paint(p.Canvas, "Icon.action_attack_i00"))),
            ("ShortcutWnd.joypad_lock", 10, 12, p => p.In(R(0, 0, 10, 12), 64, () => Motif(p, "skill_penalty", R(0, 0, 64, 64)))),
            ("PlayerStatusWnd.ps_levelback", 24, 24, p =>
            {
                p.Shape("p", "M12 0.8 L22.4 6 L22.4 18 L12 23.2 L1.6 18 L1.6 6 Z", Material.Gold, 0.5f);
                // The same hexagon drawn smaller over the gold one, its top at 3.4 instead of 0.8,
                // so that the gold is left showing only as a rim.
                p.Shape("p", "M12 3.4 L20 7.4 L20 16.6 L12 20.6 L4 16.6 L4 7.4 Z", Material.Dark, 0.4f);
            }),
            ("LifeForce.Icon_df_LifeForce_StatusWnd_02", 12, 12, p => Motif(p, "herb", R(0, 0, 12, 12))),
            ("PARTYWND.party_leadericon", 13, 13, p =>
                p.In(p.All, 64, () => p.Shape("p", "M6 54 L2 16 L20 32 L32 6 L44 32 L62 16 L58 54 Z", Material.Gold, 2))),
            ("PARTYWND.party_styleicon1_1", 13, 13, p =>
                Badge(p, 0xA8402C, "M6.5 1.5 L8 3.5 L7.5 8 L9.5 8 L9.5 9.2 L7.2 9.2 L7.2 11.5 L5.8 11.5 L5.8 9.2 L3.5 9.2 L3.5 8 L5.5 8 L5 3.5 Z")),
            ("PARTYWND.party_styleicon1_2", 13, 13, p => Badge(p, 0x3462B4, "M6.5 1.5 L7.8 5.2 L11.5 6.5 L7.8 7.8 L6.5 11.5 L5.2 7.8 L1.5 6.5 L5.2 5.2 Z")),
            ("Minimap.map_Sun", 26, 26, Sun),
            ("Minimap.map_Moon", 26, 26, p => p.Shape("p", "M17 3 Q7 6 7 14 Q8 22 18 23 Q12 19 12 13 Q12 7 17 3 Z", Material.Of(Rgb(0xB8C8E8), true), 0.4f)),
            ("SkillWnd.SkillWnd_DF_ExpectationSkillArrow", 17, 13, p => p.Shape("p", "M1 4 L9 4 L9 0.8 L16.4 6.5 L9 12.2 L9 9 L1 9 Z", Material.Gold, 0.4f)),
            ("PremiumItemBtnWnd.PremiumItem_Btn", 32, 32, p => p.In(p.All, Icons.Side, () => Icons.Paint(p.Canvas, "Icon.etc_gift_box_i00"))),
            ("RefineryWnd.RefineWnd_back_pattern", 246, 137, Circle),
            ("InventoryWnd.Inventory_DF_EquipBg", 211, 373, Figure),
            ("InventoryWnd.Inventory_DF_EquipSlot", 211, 373, EquipSlots),
            ("InventoryWnd.Inventory_DF_Btn_RotateLeft", 44, 23, p => Turn(p, false)),
            ("InventoryWnd.Inventory_DF_Btn_RotateLeft_Down", 44, 23, p => Turn(p, true)),
            ("InventoryWnd.Inventory_DF_Btn_RotateRight", 44, 23, p => p.Mirror(() => Turn(p, false))),
            ("InventoryWnd.Inventory_DF_Btn_RotateRight_Down", 44, 23, p => p.Mirror(() => Turn(p, true))),
            ("InventoryWnd.Inventory_trash", 39, 40, Trash),
            ("ChatWnd.chatting_back1", 348, 45, p => Chat(p, top: true)),
            ("ChatWnd.chatting_back2", 348, 18, ChatInput),
            ("ChatWnd.chatting_back3", 348, 15, p => Chat(p)),
            ("ChatWnd.chatting_back4", 348, 18, p => Chat(p, bottom: true)),
            ("ChatWnd.chatting_tab1", 64, 21, p => ChatTab(p, true)),
            ("ChatWnd.chatting_tab2", 64, 21, p => ChatTab(p, false)),
            ("ChatWnd.Chatting_Option1", 15, 15, p => Hammer(p, false)),
            ("ChatWnd.Chatting_Option2", 15, 15, p => Hammer(p, true)),
        ]).Concat(Bar());

    /// <summary>A pale sign on a coloured tile: a motif would be lost at this size.</summary>
    private static void Badge(Pen p, uint color, string sign)
    {
        // Tile and frame take the same corner radius, so that the gold line follows the rounded
        // edge. The sign is given in the tile's own 13 units, not on the 64 grid of the motifs.
        p.Fill(p.All, Rgb(color), round: 2.5f);
        p.Frame(p.All, Gold, 0.6f, round: 2.5f);
        using var path = Shapes.Read("p", sign);
        p.Fade(path, SKColors.White, GoldLight);
    }

    // ---- gauges ----

    private static IEnumerable<(string, float, float, Action<Pen>)> Gauge((string Kind, uint Color) gauge)
    {
        // The six names differ only in "_bg" and in the part: the background pieces are empty
        // troughs, the others the filling that goes over them.
        var name = "Gauges.Gauge_DF_" + gauge.Kind;
        var color = Rgb(gauge.Color);
        // Each part is a window onto a longer bar, moved so that the unwanted ends fall outside
        // the picture. The left part shows 0 to 6 of a bar from 0 to 20, so only its left end is
        // seen. The centre shows 0 to 8 of a bar from -8 to 16, with no end at all. The right bar
        // runs from -14 to 6 and ends exactly at the picture's edge.
        yield return (name + "_bg_Left", 6, 12, p => Trough(p, 0, 20));
        yield return (name + "_bg_Center", 8, 12, p => Trough(p, -8, 24));
        yield return (name + "_bg_Right", 6, 12, p => Trough(p, -14, 20));
        yield return (name + "_Left", 6, 12, p => Liquid(p, 0, 20, color));
        yield return (name + "_Center", 8, 12, p => Liquid(p, -8, 24, color));
        yield return (name + "_Right", 6, 12, p => Liquid(p, -14, 20, color));
    }

    /// <summary>
    /// Takes the start and length of the whole bar, not of the visible part; the rounded ends come
    /// out right only if the caller moves x as Gauge does.
    /// </summary>
    private static void Trough(Pen p, float x, float w)
    {
        var r = R(x, 0, w, 12);
        p.Fade(r, 2.5f, Rgb(0x060606), Rgb(0x1C1A18));
        p.Moulding(r, 0.8f, 2.5f, 0.2f);
    }

    /// <summary>
    /// Uses the same x and w as the trough but stays 1.5 inside it on each side: in a height of 12
    /// it fills y 1.5 to 10.5, which leaves the moulding free. In the left part it starts at 1.5,
    /// in the right part it ends at 4.5, and in the centre it covers the full width. The four
    /// colours run from a lightened tone through the pure one to two darker ones, which makes the
    /// filling look round.
    /// </summary>
    private static void Liquid(Pen p, float x, float w, SKColor color) =>
        p.Fade(R(x + 1.5f, 1.5f, w - 3, 9), 1.4f, Material.Mix(color, SKColors.White, 0.45f), color,
            Material.Mix(color, SKColors.Black, 0.2f), Material.Mix(color, SKColors.Black, 0.45f));

    // ---- menus ----

    private static IEnumerable<(string, float, float, Action<Pen>)> Menus()
    {
        (string Key, string Motif)[] menu =
        [
            ("Character", "action_guard"), ("Inventory", "action_bulk"), ("Action", "action_run"), ("Skill", "book"), ("Quest", "scroll"),
            ("Clan", "skill_clan"), ("Map", "blueprint"), ("SystemMenu", "action_workshop"),
        ];
        (string Key, string Motif)[] system =
        [
            ("Post", "letter"), ("Board", "action_bookmark"), ("Macro", "action_record"),
            ("Help", "action_unaware"), ("Petition", "skill_taunt"), ("Homepage", "gem"),
            ("Option", "key"), ("ReStart", "action_return"), ("Exit", "action_no"), ("ProductInventory", "etc_gift_box"),
        ];
        // Eight keys in three looks give 24 pictures. The foreach variables are new in each round,
        // so the delayed drawing actions can capture motif and look directly. The motif is found
        // by its text, so a misspelt name is not noticed by the compiler.
        foreach (var (key, motif) in menu)
            foreach (var (suffix, look) in Looks) yield return ("Icon.Icon_DF_MenuWnd_" + key + suffix, 37, 36, p => Plate(p, motif, look));
        // The same scheme for ten more keys, 30 pictures, but 32 by 32 instead of 37 by 36; Plate
        // adapts to either size.
        foreach (var (key, motif) in system)
            foreach (var (suffix, look) in Looks) yield return ("SystemMenuWnd.SystemMenuWnd_df_" + key + suffix, 32, 32, p => Plate(p, motif, look));
        string[] macros = ["action_attack", "action_guard", "skill_fire", "skill_heal", "skill_light", "action_run", "action_charm"];
        for (var i = 0; i < macros.Length; i++)
        {
            // This copy is needed: a for loop has one i for all its rounds, and the drawing
            // actions run later. Had they captured i, each would read macros[7] after the loop and
            // fail with an index out of range. The name below may use i because it is put together
            // at once; it counts from 1.
            var motif = macros[i];
            yield return ($"MacroWnd.Macro_Icon{i + 1}", 32, 32, p => Plate(p, motif, 0));
        }
    }

    /// <summary>
    /// Look is the number that Plate tests: 1 and 2 have their own branches there, and any other
    /// value is drawn as the plate at rest.
    /// </summary>
    private static readonly (string Suffix, int Look)[] Looks = [("", 0), ("_Over", 1), ("_Down", 2)];

    /// <summary>A motif on a stone plate: at rest, under the pointer, pressed.</summary>
    private static void Plate(Pen p, string motif, int look)
    {
        // Pressed, the colours run from dark to light, the reverse of the other two looks, so the
        // plate seems to sink instead of bulge.
        if (look == 1) p.Fade(p.All, 3, Rgb(0x857555), Rgb(0x4A4232), Rgb(0x332D23));
        else if (look == 2) p.Fade(p.All, 3, Rgb(0x161412), Rgb(0x2C2822));
        else p.Fade(p.All, 3, Rgb(0x57503F), Rgb(0x332F27), Rgb(0x221F1A));
        p.Moulding(p.All, 1, 3, look == 2 ? 0.35f : 0);
        // The motif is a square with a margin of 4 above and below, centred across. A plate of 37
        // by 36 gives side 28 at x 4.5, one of 32 by 32 gives side 24 at x 4. When pressed it
        // moves 0.5 right and 0.8 down, still within the margin. A picture has to be taller than 8
        // for any motif to remain.
        var side = p.H - 8;
        Motif(p, motif, R((p.W - side) / 2 + (look == 2 ? 0.5f : 0), 4 + (look == 2 ? 0.8f : 0), side, side));
    }

    /// <summary>
    /// Motifs are laid out on a 64 by 64 grid, so r alone decides their size and place; the callers
    /// pass square rectangles to keep the proportions.
    /// </summary>
    private static void Motif(Pen p, string motif, SKRect r) => p.In(r, 64, () => Icons.Motif(p.Canvas, motif));

    // ---- shortcut bar ----

    private static IEnumerable<(string, float, float, Action<Pen>)> Bar()
    {
        (string Name, float W, float H, string Shape)[] buttons =
        [
            ("Next", 18, 10, "p M9 2 L13.5 7.6 L4.5 7.6 Z"), ("Prev", 18, 10, "p M9 8 L13.5 2.4 L4.5 2.4 Z"),
            ("Left", 10, 18, "p M2 9 L7.6 13.5 L7.6 4.5 Z"), ("Right", 10, 18, "p M8 9 L2.4 13.5 L2.4 4.5 Z"),
            ("Expand", 16, 16, "p M3 6.8 L6.8 6.8 L6.8 3 L9.2 3 L9.2 6.8 L13 6.8 L13 9.2 L9.2 9.2 L9.2 13 L6.8 13 L6.8 9.2 L3 9.2 Z"),
            ("Reduce", 16, 16, "p M3 6.8 L13 6.8 L13 9.2 L3 9.2 Z"),
            ("Help", 16, 16, "l 2 M5.2 6 Q5.2 3.2 8 3.2 Q11 3.2 11 5.8 Q11 7.4 8 8.4 L8 9.4 M8 12.6 L8 12.8"),
            ("Rotate", 16, 16, "p M2.6 13 Q2 4 9.4 4.2 L9.4 1.8 L14.2 5.6 L9.4 9.4 L9.4 7 Q5 6.8 5.2 13 Z"),
            ("Lock", 16, 16,
                "p M3.4 7.4 L4.6 7.4 L4.6 5.4 Q8 -0.6 11.4 5.4 L11.4 7.4 L12.6 7.4 L12.6 13.6 L3.4 13.6 Z M6.4 7.4 L9.6 7.4 L9.6 5.8 Q8 2.8 6.4 5.8 Z"),
            ("Unlock", 16, 16, "p M2 7.6 L7.6 7.6 L7.6 5 Q11 -0.8 14.2 5 L14.2 7 L12.4 7 L12.4 5.4 Q11 2.6 9.4 5.4 L9.4 7.6 L10.6 7.6 L10.6 13.6 L2 13.6 Z"),
        ];
        // Ten buttons, each at rest and pressed, give 20 pictures. Only the plate changes between
        // the two; the sign stays where it is.
        foreach (var (name, w, h, shape) in buttons)
            foreach (var down in new[] { false, true })
                yield return ("ShortcutWnd.ShortcutWnd_DF_" + name + (down ? "_Down" : ""), w, h, p =>
                {
                    p.Fade(p.All, 1.5f, down ? Rgb(0x191713) : Rgb(0x4E4738), down ? Rgb(0x2A2620) : Rgb(0x25221C));
                    p.Frame(p.All, GoldDark, 0.75f, 1.5f);
                    // The first character is the kind of shape and everything after the following
                    // space is its data. "l 2 M5.2 6 ..." becomes kind "l" with the data "2 M5.2 6
                    // ...", where 2 is the stroke width. A two-letter kind such as "mp" would be
                    // split wrongly here.
                    p.Shape(shape[..1], shape[2..], Material.Gold, 0.15f);
                }
                );
        yield return ("ShortcutWnd.ShortcutWnd_DF_Number", 20, 24, p => { p.Fade(p.All, 2, Rgb(0x0C0B0A), Rgb(0x24211C)); p.Moulding(p.All, 0.8f, 2, 0.2f); });
        // All colours of the slot are partly transparent, so the background goes on showing
        // through, unlike the solid number plate above.
        yield return ("ShortcutWnd.ShortcutWnd_DF_Slot", 36, 36,
            p => { p.Fade(p.All, 0, Rgb(0x0B0A09, 0.9f), Rgb(0x1D1B17, 0.85f)); p.Frame(p.All, Rgb(0x7A6540, 0.9f), 0.75f); }
        );
    }

    // ---- single pictures ----

    private static void Sun(Pen p)
    {
        for (var i = 0; i < 12; i++)
        {
            // Each ray is the same upright triangle, turned about the centre (13, 13). Saving and
            // restoring makes every turn start from the upright position; without it the angles
            // would add up to 0, 30, 90, 180 and so on, and the rays would be unevenly spread.
            p.Canvas.Save();
            p.Canvas.RotateDegrees(i * 30, 13, 13);
            p.Shape("p", "M12 6 L13 0.8 L14 6 Z", Material.Gold, 0.1f);
            p.Canvas.Restore();
        }
        // The disc has radius 6, while the rays reach from 7 to 12.2 units off the centre. That
        // keeps a narrow gap between them and holds the tips inside the 26 units of the picture.
        p.Shape("o", "13 13 6 6", Material.Of(Rgb(0xF4C040), true), 0.5f);
    }

    /// <summary>A magic circle, faint enough to carry slots.</summary>
    private static void Circle(Pen p)
    {
        using var pen = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 0.9f, Color = Rgb(0xC8A050, 0.75f) };
        // The middle of the 246 by 137 picture. The largest circle, of radius 64, stays 4.5 units
        // clear of the upper and lower edges.
        var c = new SKPoint(123, 68.5f);
        foreach (var r in new[] { 64f, 61, 46, 44, 20 }) p.Canvas.DrawCircle(c, r, pen);
        // Three triangles, each turned 40 degrees further than the last, put nine points at equal
        // distances on the circle of radius 61. Four points are visited for three corners: the
        // last lies at 360 degrees past the first and so closes the outline.
        for (var star = 0; star < 3; star++)
        {
            using var path = Shapes.Built(b =>
            {
                for (var i = 0; i < 4; i++)
                {
                    var a = (i * 120 + star * 40) * MathF.PI / 180;
                    // Sine for x and minus cosine for y put angle 0 at the top and let it grow
                    // clockwise. For the second triangle the corners lie at 40, 160 and 280
                    // degrees.
                    var at = new SKPoint(c.X + 61 * MathF.Sin(a), c.Y - 61 * MathF.Cos(a));
                    if (i == 0) b.MoveTo(at);
                    else b.LineTo(at);
                }
            });
            p.Canvas.DrawPath(path, pen);
        }
        for (var i = 0; i < 36; i++)
        {
            // 36 ticks, 10 degrees apart. They start at radius 47, just outside the circle of 46,
            // and end at 51; every third one, at each 30 degrees, is drawn out to 60, just short
            // of the circle of 61.
            var a = i * MathF.PI / 18;
            p.Line(c.X + 47 * MathF.Sin(a), c.Y + 47 * MathF.Cos(a), c.X + (i % 3 == 0 ? 60 : 51) * MathF.Sin(a),
                c.Y + (i % 3 == 0 ? 60 : 51) * MathF.Cos(a), Rgb(0xC8A050, 0.5f));
        }
        // Both colours are the same, so this is an even band. It lies from y 67.5 to 69.5, centred
        // on the circles, and crosses the full width.
        p.Fade(R(0, 67.5f, 246, 2), 0, Rgb(0xC8A050, 0.2f), Rgb(0xC8A050, 0.2f));
    }

    private static void Figure(Pen p)
    {
        p.Fade(p.All, 0, Rgb(0x26241F, 0.9f), Rgb(0x161513, 0.9f), Rgb(0x0E0D0C, 0.9f));
        // The light ends in the same colour with alpha 0, so it melts into the background without
        // an edge at radius 130. Its centre has x 102, which is also the axis of the body drawn
        // below.
        using var light = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(new(102, 150), 130, [Rgb(0x8A7A58, 0.45f), Rgb(0x8A7A58, 0)], SKShaderTileMode.Clamp),
        };
        p.Canvas.DrawRect(p.All, light);
        // Only the right half is described: the outline starts and ends on x 32, and the m in "mp"
        // adds its mirror image, the axis being the middle of the 64 grid.
        using var body = Shapes.Read("mp",
            "M32 2 Q38 2 38 9 Q38 15 35 17 L36 19 L45 22 Q48 24 48 30 L49 52 L46 53 L43 34 L42 52 L44 96 L36 98 L33 62 L32 62 Z");
        using var shade = new SKPaint { IsAntialias = true, Color = Rgb(0x000000, 0.38f), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 0.6f) };
        // The rectangle sets the scale, 180 / 64 = 2.8125, rather than the limits of the figure.
        // The feet at y 98 land near 34 + 98 * 2.8125 = 310, far below the rectangle's own end at
        // 214 but inside the height of 373.
        p.In(R(12, 34, 180, 180), 64, () => p.Canvas.DrawPath(body, shade));
        p.Frame(p.All, GoldDark, 1);
        p.Frame(R(1, 1, 209, 371), Black.WithAlpha(180));
        p.Frame(R(3, 3, 205, 367), GoldDark.WithAlpha(90));
    }

    /// <summary>The wells of the paper doll, where the inventory puts the worn items.</summary>
    private static void EquipSlots(Pen p)
    {
        // The rows are listed because their distance is not constant: 39 units at first, then 40,
        // 40, 39 and 40. They are the places of the worn items, so a change here shifts the wells
        // away from those items.
        float[] rows = [8, 47, 86, 125, 164, 204, 244, 283, 323];
        foreach (var y in rows)
        {
            Slot(7, y, 36, 36);
            Slot(161, y, 36, 36);
        }
        Slot(111, 323, 36, 36);
        // Six small wells in two rows of three: i % 3 picks the column and i / 3 the row. For i =
        // 4 that is x 57 + 17 = 74 and y 323 + 18 = 341. The block ends at x 108, before the large
        // well at 111, and its two rows together are as high as that well.
        for (var i = 0; i < 6; i++) Slot(57 + i % 3 * 17, 323 + i / 3 * 18, 17, 18);

        // Takes the item's rectangle and enlarges it by half a unit above, below and to the right,
        // so that the rim shows around the item. A well at (7, 8) of 36 by 36 is drawn from 7 to
        // 43.5 across and from 7.5 to 44.5 down.
        void Slot(float x, float y, float w, float h)
        {
            // Nothing left of x: a widened panel is cut exactly there.
            var r = R(x, y - 0.5f, w + 0.5f, h + 1);
            p.Fade(r, 1, Rgb(0x080807, 0.85f), Rgb(0x1A1815, 0.8f));
            p.Moulding(r, 0.6f, 1, 0.3f);
        }
    }

    private static void Turn(Pen p, bool down)
    {
        p.Fade(p.All, 4, down ? Rgb(0x14120F) : Rgb(0x554D3E), down ? Rgb(0x2A2620) : Rgb(0x26231D));
        p.Moulding(p.All, 1, 4, down ? 0.3f : 0);
        // The arrow's tip is at x 8, so this is the left-hand button; the right-hand one is the
        // same drawing inside Mirror, and a change here alters both.
        p.Shape("p", "M8 12 L18 5 L18 9.4 Q30 8 36 17 Q28 13 18 14.6 L18 19 Z", Material.Gold, 0.4f);
    }

    private static void Trash(Pen p)
    {
        p.Fade(p.All, 3, Rgb(0x4A4336), Rgb(0x221F1A));
        p.Moulding(p.All, 1, 3);
        p.Shape("p", "M11 14 L28 14 L26.4 34 L12.6 34 Z", Material.Iron, 0.7f);
        p.Shape("p", "M9 10 L16 10 L17 7.6 L22 7.6 L23 10 L30 10 L30 13 L9 13 Z", Material.Steel, 0.5f);
        // The outer grooves lean inwards, from 15.4 to 16 and from 23.6 to 23, to follow the
        // tapering sides of the bin. They come last because the bin would hide them.
        p.Shape("l", "1 M15.4 18 L16 30 M19.5 18 L19.5 30 M23.6 18 L23 30", Material.Dark, 0.1f);
    }

    /// <summary>
    /// The window is made of stacked strips of different heights but equal width. A strip with
    /// neither flag has only fill and side lines, so that it joins the strips above and below
    /// without a seam line.
    /// </summary>
    private static void Chat(Pen p, bool top = false, bool bottom = false)
    {
        p.Fill(p.All, Rgb(0x0B0B0A, 0.74f));
        // A line one unit wide is centred on its coordinate: at 0.5 it covers 0 to 1 and at 347.5
        // it covers 347 to 348. Both lie wholly inside the strip, whose width of 348 is fixed
        // here.
        p.Line(0.5f, 0, 0.5f, p.H, Rgb(0x7A6540, 0.7f), 1);
        p.Line(347.5f, 0, 347.5f, p.H, Rgb(0x7A6540, 0.7f), 1);
        if (top) p.Fade(R(0, 0, 348, 1.5f), 0, Gold, GoldDark);
        if (bottom) p.Fade(R(0, p.H - 1.5f, 348, 1.5f), 0, GoldDark, GoldDeep);
    }

    private static void ChatTab(Pen p, bool selected)
    {
        // The tab leaves half a unit free at either side of its 64, which keeps two tabs set side
        // by side one unit apart. The selected one is lighter and less transparent.
        p.Fade(R(0.5f, 0, 63, 21), 0, selected ? Rgb(0x5A5142, 0.95f) : Rgb(0x26231E, 0.85f), selected ? Rgb(0x2E2A23, 0.95f) : Rgb(0x151412, 0.85f));
        p.Frame(R(0.5f, 0, 63, 21), selected ? Gold : GoldDark.WithAlpha(170), 0.75f);
    }

    /// <summary>The chat's input line: a well of its own, so that it is seen to take text.</summary>
    private static void ChatInput(Pen p)
    {
        p.Fade(p.All, 0, Rgb(0x040404, 0.92f), Rgb(0x171512, 0.88f));
        p.Frame(p.All, Rgb(0x7A6540, 0.9f), 0.75f);
    }

    private static void Hammer(Pen p, bool open)
    {
        // The hammer is laid out upright and the canvas is turned about the middle of the 15 by 15
        // picture before anything is drawn, so that handle and head turn as one. The angle and the
        // metal of the head tell the two states apart.
        p.Canvas.RotateDegrees(open ? -35 : 40, 7.5f, 7.5f);
        p.Shape("b", "6.3 4 2.4 11.5 0.8", Material.Wood, 0.2f);
        // Drawn after the handle to cover its upper end: the head spans y 1 to 6 and the handle
        // starts at 4. Both are centred on x 7.5, the point of the turn.
        p.Shape("b", "2.6 1 9.8 5 1", open ? Material.Steel : Material.Gold, 0.3f);
    }
}
