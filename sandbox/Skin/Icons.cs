/*
 * Paints an icon from nothing but its name, on a canvas measured in 64 by 64 units. Paint splits
 * the name into motif and number, and the motif's prefix leads to Skill, Action or Item. Each of
 * these lays a Ground and then calls Draw, which stacks the motif's layers in the materials that
 * Stuff picks; Skill puts a Pattern in between. Edge comes last, so that the frame lies over
 * whatever reaches the border.
 */
using SkiaSharp;
using static Zq.Sandbox.Skin.Colors;

namespace Zq.Sandbox.Skin;

/// <summary>
/// Item, skill and action icons. A name is a motif and a colouring: "Icon.sword_i02". The motif's layers come from
/// <see cref="IconMotifs"/>; a motif that is drawn nowhere gets its first letters on a plate.
/// </summary>
internal static class Icons
{
    public const int Side = 64;

    /// <summary>
    /// Indexed by the number at the end of an item's name, and started again after the last: 7
    /// gives the first tint, as 0 does.
    /// </summary>
    private static readonly SKColor[] Tints = [Rgb(0xA8A49A), Rgb(0xC8873A), Rgb(0x3F86D8), Rgb(0xB0408F), Rgb(0x55A84A), Rgb(0xE0C04A), Rgb(0xD0382C)];
    /// <summary>
    /// Keyed by the motif without "skill_". A kind that is missing here is still drawn, on grey.
    /// </summary>
    private static readonly Dictionary<string, SKColor> SkillHues = new()
    {
        ["fire"] = Rgb(0xE0541C), ["water"] = Rgb(0x2F7FD6), ["wind"] = Rgb(0x4FBFA2),
        ["earth"] = Rgb(0x9C7339), ["light"] = Rgb(0xE6C654), ["dark"] = Rgb(0x7A3FBF),
        ["heal"] = Rgb(0x3FB266), ["bless"] = Rgb(0xD8B24A), ["curse"] = Rgb(0x8C2F86),
        ["mind"] = Rgb(0x5A62D0), ["body"] = Rgb(0xB55034), ["roar"] = Rgb(0xC03A2A),
        ["summon"] = Rgb(0x3B9A9E), ["song"] = Rgb(0x3E8CC8), ["dance"] = Rgb(0xC04A78),
        ["clan"] = Rgb(0x3C5FB0), ["craft"] = Rgb(0x9A6A34), ["fishing"] = Rgb(0x2C86A8),
        ["potion"] = Rgb(0xB03444), ["penalty"] = Rgb(0x7C1F1F), ["soulshot"] = Rgb(0xD89A30), ["spiritshot"] = Rgb(0x4A7CE0), ["focus"] = Rgb(0x4A9CC8),
        ["mastery"] = Rgb(0x7C7566), ["shot"] = Rgb(0x5E9A4A), ["slash"] = Rgb(0x9A3A30),
        ["smash"] = Rgb(0xA86428), ["stab"] = Rgb(0x6A4A9A), ["taunt"] = Rgb(0xB84A2A),
    };

    /// <summary>
    /// "Icon.sword_i02" loses its first five characters, then splits into the motif "sword" and the
    /// number 2. The prefix is cut by length and not compared, and a name shorter than it throws.
    /// </summary>
    public static void Paint(SKCanvas canvas, string name)
    {
        var text = name["Icon.".Length..];
        // The last "_i" counts, so a motif may contain one itself as long as a number follows at
        // the end. Whatever stands behind it must be a whole number, or int.Parse throws.
        var cut = text.LastIndexOf("_i", StringComparison.Ordinal);
        var motif = cut < 0 ? text : text[..cut];
        var colouring = cut < 0 ? 0 : int.Parse(text[(cut + 2)..]);

        // The prefix stays part of the motif, because Draw looks the drawing up under the full
        // name.
        if (motif.StartsWith("skill_")) Skill(canvas, motif, colouring);
        else if (motif.StartsWith("action_")) Action(canvas, motif);
        else Item(canvas, motif, colouring);
        Edge(canvas);
    }

    /// <summary>A motif alone, without its ground.</summary>
    public static void Motif(SKCanvas canvas, string motif) => Draw(canvas, motif, Material.Of(Rgb(0x5C9AD8)), 0);

    private static void Item(SKCanvas canvas, string motif, int colouring)
    {
        var tint = Tints[colouring % Tints.Length];
        Ground(canvas, Material.Mix(Rgb(0x4A443A), tint, 0.28f), Rgb(0x131211));
        Draw(canvas, motif, Material.Of(tint), colouring);
    }

    /// <summary>
    /// The number only chooses the pattern. Draw gets 0 instead, so metal layers stay plain steel
    /// and don't shine.
    /// </summary>
    private static void Skill(SKCanvas canvas, string motif, int colouring)
    {
        var hue = SkillHues.GetValueOrDefault(motif["skill_".Length..], Rgb(0x6A6A74));
        Ground(canvas, Material.Mix(hue, SKColors.Black, 0.25f), Material.Mix(hue, SKColors.Black, 0.86f));
        Pattern(canvas, Material.Mix(hue, SKColors.White, 0.4f), colouring);
        Draw(canvas, motif, Material.Of(Material.Mix(hue, SKColors.White, 0.22f), glows: true), 0);
    }

    /// <summary>
    /// Actions share one ground and one tint; a number in the name is read but has no effect.
    /// </summary>
    private static void Action(SKCanvas canvas, string motif)
    {
        Ground(canvas, Rgb(0x3E4652), Rgb(0x12151A));
        Draw(canvas, motif, Material.Of(Rgb(0x7FB2E0)), 0);
    }

    private static void Ground(SKCanvas canvas, SKColor middle, SKColor rim)
    {
        // The light sits up and left of the middle. The lower right corner is about 57 away,
        // beyond the radius of 48, and so has the full rim colour; the upper left is only 34 away
        // and stays lighter.
        using var paint = new SKPaint { Shader = SKShader.CreateRadialGradient(new(26, 22), 48, [middle, rim], SKShaderTileMode.Clamp) };
        canvas.DrawRect(0, 0, 64, 64, paint);
    }

    /// <summary>What tells the skills of one kind apart: rings, rays or both behind the motif.</summary>
    private static void Pattern(SKCanvas canvas, SKColor color, int colouring)
    {
        using var pen = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 1.2f, Color = color.WithAlpha(110) };
        // 1 gives rings, 2 rays, 3 both; 0 and any other number leave the ground bare.
        if (colouring is 1 or 3)
        {
            canvas.DrawCircle(32, 32, 26, pen);
            canvas.DrawCircle(32, 32, 23, pen);
        }
        if (colouring is not (2 or 3)) return;
        using var ray = new SKPaint
        {
            IsAntialias = true, Shader = SKShader.CreateRadialGradient(new(32, 32), 40, [color.WithAlpha(120), color.WithAlpha(0)], SKShaderTileMode.Clamp),
        };
        // Twelve wedges, 30 degrees apart and about 12.6 wide. They reach out to 50, but the
        // gradient has faded to nothing at 40, so their outer ends don't show.
        for (var i = 0; i < 12; i++)
        {
            var a = i * MathF.PI / 6 + 0.13f;
            using var path = Shapes.Built(p =>
            {
                p.MoveTo(32, 32);
                p.LineTo(32 + 50 * MathF.Cos(a - 0.11f), 32 + 50 * MathF.Sin(a - 0.11f));
                p.LineTo(32 + 50 * MathF.Cos(a + 0.11f), 32 + 50 * MathF.Sin(a + 0.11f));
            });
            canvas.DrawPath(path, ray);
        }
    }

    private static void Draw(SKCanvas canvas, string motif, Material tint, int colouring)
    {
        // A motif without a drawing isn't an error: it shows as the unknown one, in the tint that
        // was asked for.
        if (!IconMotifs.All.TryGetValue(motif, out var drawing)) drawing = IconMotifs.Unknown;
        foreach (var turn in drawing.Turns)
        {
            // Each turn starts from the saved state. Without the restore the angles would add up,
            // and the second of -45 and 45 would stand upright.
            canvas.Save();
            canvas.RotateDegrees(turn, 32, 32);
            foreach (var layer in drawing.Layers)
            {
                using var path = Shapes.Read(layer.Shape, layer.Numbers);
                // The fairest arms shine a little.
                if (colouring >= 2 && layer.Material == "metal") Shapes.Shine(canvas, path, tint.Face, 4);
                // Shapes whose code ends in l, such as l and ml, get 0.7 here and the others 1.
                // The shine is painted before this, so it lies beneath the layer.
                Shapes.Solid(canvas, path, Stuff(layer.Material, tint, colouring), layer.Shape.EndsWith('l') ? 0.7f : 1);
            }
            canvas.Restore();
        }
    }

    /// <summary>
    /// The last case serves "tint", but also catches a misspelt material, which then takes the tint
    /// without any error. Metal is plain steel only at number 0 itself: 7 has the same tint as 0,
    /// yet its metal is mixed with it.
    /// </summary>
    private static Material Stuff(string name, Material tint, int colouring) => name switch
    {
        "gold" => Material.Gold,
        "steel" => Material.Steel,
        "iron" => Material.Iron,
        "wood" => Material.Wood,
        "leather" => Material.Leather,
        "bone" => Material.Bone,
        "paper" => Material.Paper,
        "leaf" => Material.Leaf,
        "earth" => Material.Earth,
        "dark" => Material.Dark,
        "white" => Material.White,
        "red" => Material.Of(Rgb(0xC03028)),
        "skin" => Material.Of(Rgb(0xE0AC80)),
        "glow" => tint with { Glows = true },
        "core" => new Material(SKColors.White, Material.Mix(tint.Face, SKColors.White, 0.75f), tint.Face, Glows: true),
        // Blades and plates: steel that takes the colour of its grade.
        "metal" => colouring == 0
            ? Material.Steel
            : new Material(SKColors.White, Material.Mix(Material.Steel.Face, tint.Face, 0.55f), Material.Mix(Material.Steel.Shade, tint.Shade, 0.5f)),
        _ => tint,
    };

    private static void Edge(SKCanvas canvas)
    {
        // The stroke is centred 0.75 inside the border and 1.5 wide, so it covers exactly the
        // outer 1.5 units and nothing is cut off. The light lines at 2, one unit wide, begin where
        // it ends.
        using var pen = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = 1.5f, Color = new SKColor(0, 0, 0, 170) };
        canvas.DrawRect(0.75f, 0.75f, 62.5f, 62.5f, pen);
        pen.StrokeWidth = 1;
        pen.Color = new SKColor(255, 245, 220, 40);
        canvas.DrawLine(1.5f, 2, 62.5f, 2, pen);
        canvas.DrawLine(2, 1.5f, 2, 62.5f, pen);
    }
}
