/*
 * Paints a landscape into one bitmap and returns it as JPEG. Two ways of drawing take turns on the
 * same pixels: Paint computes a new colour for each pixel from its place and present colour, and
 * the canvas draws silhouettes as paths. Both measure in parts of the picture's height, with y
 * growing downwards. Jpeg fixes the order from the sky to the final glow, and each step relies on
 * what already lies behind it. The shapes come from seeded noise, which takes the place of stored
 * pictures.
 */
using System.Numerics;
using SkiaSharp;
using Zq.Sandbox.World.Craft;
using static Zq.Sandbox.Skin.Pen;

namespace Zq.Sandbox.Skin;

/// <summary>
/// The picture behind login and character list: first light over layered mountains, towers on a cliff, mist in the
/// valleys. Painted from back to front; lengths are parts of the picture's height.
/// </summary>
internal sealed unsafe class LoginPicture
{
    private static readonly Vector3
        SkyTop = Hue(0x141C3E), SkyHigh = Hue(0x3A3F78), SkyLow = Hue(0xB5688A), Horizon = Hue(0xFFB878), SunLight = Hue(0xFFE3AE),
        Mist = Hue(0xE0A08E), NearMist = Hue(0x5A5684), Night = Hue(0x0A0C1C);

    private readonly int _w, _h;
    private readonly SKBitmap _map;
    private readonly SKCanvas _canvas;
    /// <summary>
    /// The sun's place steers the light everywhere: the sky's glow, the bright flanks, the beams
    /// and the lit sides of towers.
    /// </summary>
    private readonly Vector2 _sun;

    private LoginPicture(int w, int h)
    {
        (_w, _h) = (w, h);
        _map = new SKBitmap(new SKImageInfo(w, h, SKColorType.Rgba8888, SKAlphaType.Premul));
        _canvas = new SKCanvas(_map);
        // From here on the canvas uses the same units as Paint: y runs from 0 to 1 and x from 0 to
        // w / h, about 1.78 at the default size.
        _canvas.Scale(h);
        _sun = new Vector2(0.64f * w / h, 0.475f);
    }

    /// <summary>
    /// The order is the depth. Each range of mountains covers the foot of what was painted before
    /// it, so the far towers must come ahead of the range at 0.790. The beams follow the first
    /// range and thus light only that and the sky. Towers are placed in heights, not in shares of
    /// the width: 1.440 is 1555 pixels from the left at a height of 1080.
    /// </summary>
    public static byte[] Jpeg(int w = 1920, int h = 1080, int quality = 92)
    {
        var picture = new LoginPicture(w, h);
        picture.Sky();
        picture.Mountains(0.545f, 0.17f, 9, 3, Hue(0xB98298), 0.9f, snow: 1);
        picture.Rays();
        picture.Mountains(0.610f, 0.23f, 6, 11, Hue(0x7F6490), 0.9f, snow: 0.8f);
        picture.Mountains(0.690f, 0.21f, 5, 24, Hue(0x5A4E7E), 0.85f, snow: 0.25f);
        picture.Towers(new Vector2(0.395f, 0.590f), 0.55f, Hue(0x5A4C78));
        picture.Mountains(0.790f, 0.16f, 6, 37, Hue(0x3C3864), 0.8f);
        picture.Towers(new Vector2(1.440f, 0.690f), 0.95f, Hue(0x2A2850));
        picture.Cliff();
        picture.Birds();
        picture.Pines();
        picture.Finish();
        using var image = SKImage.FromBitmap(picture._map);
        using var data = image.Encode(SKEncodedImageFormat.Jpeg, quality);
        return data.ToArray();
    }

    /// <summary>The launcher's frame: a golden moulding around an empty middle.</summary>
    public static void Border(Pen p)
    {
        p.Moulding(p.All, 4, 3);
        p.Frame(R(8, 8, p.W - 16, p.H - 16), GoldDark.WithAlpha(140), 1);
        p.Corners(p.All, () => p.Shape("p", "M2 2 L40 2 Q24 6 20 20 Q6 24 2 40 Z", Material.Gold, 1));
    }

    /// <summary>
    /// Splits 0xRRGGBB into parts from 0 to 1: 0xFFB878 gives about 1, 0.72 and 0.47. Red isn't
    /// masked, so the number must not have more than 24 bits.
    /// </summary>
    private static Vector3 Hue(int rgb) => new((rgb >> 16) / 255f, (rgb >> 8 & 255) / 255f, (rgb & 255) / 255f);

    // ---- pixel by pixel ----

    private void Paint(Func<float, float, Vector3, Vector3> color)
    {
        var start = (byte*)_map.GetPixels();
        Parallel.For(0, _h, y =>
        {
            var p = start + y * _w * 4;
            for (var x = 0; x < _w; x++, p += 4)
            {
                var c = Vector3.Clamp(color((x + 0.5f) / _h, (y + 0.5f) / _h, new Vector3(p[0], p[1], p[2]) / 255), Vector3.Zero, Vector3.One);
                // A little grain keeps wide gradients from showing steps.
                var grain = Noise.Hash(x, y, 5) - 0.5f;
                (p[0], p[1], p[2], p[3]) = ((byte)(c.X * 254 + 0.5f + grain), (byte)(c.Y * 254 + 0.5f + grain), (byte)(c.Z * 254 + 0.5f + grain), 255);
            }
        });
    }

    private void Sky() => Paint((x, y, _) =>
    {
        // Three blends meet at 0.26 and 0.42, where both sides have the same colour; below 0.54
        // the horizon's colour stays.
        var c = y < 0.26f ? Vector3.Lerp(SkyTop, SkyHigh, Smooth(0, 0.26f, y))
            : y < 0.42f ? Vector3.Lerp(SkyHigh, SkyLow, Smooth(0.26f, 0.42f, y)) : Vector3.Lerp(SkyLow, Horizon, Smooth(0.42f, 0.54f, y));
        var away = Vector2.Distance(new Vector2(x, y), _sun);
        // A stretched distance: steps sideways count 0.62 and steps up or down 1.5, which makes
        // the glow around the sun wide and flat.
        var near = new Vector2((x - _sun.X) * 0.62f, (y - _sun.Y) * 1.5f).Length();

        // One hash for each cell of 1/900 of the height. Only values above 0.9992 become stars,
        // and the factor 1250 spreads that last 0.0008 over 0 to 1 as brightness. They fade out
        // towards y = 0.3 and near the sun.
        var star = Noise.Hash((int)(x * 900), (int)(y * 900), 77);
        if (star > 0.9992f) c += new Vector3(0.75f, 0.8f, 0.9f) * Smooth(0.3f, 0, y) * (star - 0.9992f) * 1250 * Smooth(0.2f, 0.7f, near);

        // Long clouds, dark above and lit from the sun's side.
        var drift = Noise.Cloud(x * 1.3f, y * 4, 3, seed: 8) * 0.5f;
        var cloud = Noise.Cloud(x * 1.5f + drift, y * 7.5f + drift * 2, 6, seed: 2);
        // The same cloud again, sampled a little lower and towards the sun. Where it is thinner
        // there, the difference is positive and the cloud counts as lit.
        var below = Noise.Cloud(x * 1.5f + drift + 0.03f * Sunward(x), (y + 0.012f) * 7.5f + drift * 2, 6, seed: 2);
        var thick = Smooth(0.50f, 0.72f, cloud) * Smooth(0.02f, 0.2f, y);
        var lit = Math.Clamp((cloud - below) * 9 + 0.45f, 0, 1);
        var shade = Vector3.Lerp(Hue(0x443C6C), Hue(0xA55E78), Smooth(0.1f, 0.5f, y));
        var bright = Vector3.Lerp(Hue(0xE88A86), Hue(0xFFE2B0), Smooth(0.75f, 0.05f, near));
        c = Vector3.Lerp(c, Vector3.Lerp(shade, bright, lit * (0.35f + 0.65f * Smooth(1.1f, 0.1f, near))), thick * 0.82f);

        c += SunLight * (0.42f * MathF.Exp(-near * 6f) + 0.20f * MathF.Exp(-near * 2.4f));
        // The disc comes last and so covers the clouds: full within 0.033, gone at 0.037, which
        // gives it a soft edge.
        return Vector3.Lerp(c, new Vector3(1, 0.99f, 0.92f), Smooth(0.037f, 0.033f, away));
    });

    /// <summary>
    /// Eases from 0 at from to 1 at to, and holds those values outside. From may be the larger one,
    /// which turns the slope round: Smooth(0.3, 0, 0.15) has t = 0.5 and gives 0.5, and smaller x
    /// give more. The two must differ, since their difference is the divisor.
    /// </summary>
    private static float Smooth(float from, float to, float x)
    {
        var t = Math.Clamp((x - from) / (to - from), 0, 1);
        return t * t * (3 - 2 * t);
    }

    /// <summary>1 where the light comes from the right, -1 where from the left, without a step between.</summary>
    private float Sunward(float x) => Math.Clamp((_sun.X - x) / 0.15f, -1, 1);

    private readonly record struct Peak(float X, float Height, float Slope);

    /// <summary>A range of peaks whose ribs catch the light, with snow on top and its foot in the mist.</summary>
    private void Mountains(float top, float height, int count, int seed, Vector3 rock, float haze, float snow = 0)
    {
        var wide = _w / (float)_h;
        var peaks = new Peak[count];
        // Each peak has its own slot of the width and is shifted within it by at most 95 per cent,
        // so peaks look scattered but don't bunch up.
        for (var i = 0; i < count; i++)
            peaks[i] = new Peak((i + 0.95f * Noise.Hash(i, 1, seed)) / count * wide,
                height * (0.35f + 0.65f * Noise.Hash(i, 2, seed)), 0.42f + 0.34f * Noise.Hash(i, 3, seed));

        // For every column its crest, and the peak whose flank it is.
        var crests = new float[_w];
        var flanks = new Peak[_w];
        var valleys = new float[_w];        // 0 in the line between two peaks
        for (var column = 0; column < _w; column++)
        {
            var x = (column + 0.5f) / _h;
            var bent = x + (Noise.Cloud(x * 9, seed, 3, seed: seed + 6) - 0.5f) * 0.06f;
            float best = -9, second = -9;
            foreach (var peak in peaks)
            {
                // The power below 1 makes the flank steepest next to the summit and flatter
                // further out, which gives a pointed peak. At a distance of 0.1 and a slope of 0.5
                // the fall is about 0.083.
                var at = peak.Height - MathF.Pow(MathF.Abs(bent - peak.X), 0.78f) * peak.Slope;
                // The right side is read before anything is assigned, so second receives the old
                // best. The gap between the two shrinks to 0 where one flank meets the next.
                if (at > best) (second, best, flanks[column]) = (best, at, peak);
                else second = MathF.Max(second, at);
            }
            valleys[column] = Smooth(0, 0.035f, best - second);
            var rough = (Noise.Ridge(x * 8, seed, 5, seed: seed) - 0.45f) * 0.30f + (Noise.Cloud(x * 42, seed, 3, seed: seed + 2) - 0.5f) * 0.06f;
            // Smaller y is higher up, hence the minus signs. The crest keeps at least 6 per cent
            // of the range's height before the roughness is added, even far from a peak.
            crests[column] = top - MathF.Max(best, height * 0.06f) - rough * height;
        }

        Paint((x, y, behind) =>
        {
            // Undoes the half pixel that Paint adds: (column + 0.5) / _h times _h, cut to a whole
            // number, is the column again.
            var column = Math.Clamp((int)(x * _h), 0, _w - 1);
            var depth = y - crests[column];
            if (depth < -1f / _h) return behind;

            // Ribs spread from the peak like the folds of a skirt.
            var peak = flanks[column];
            // The added 0.03 keeps the divisor two lines below above zero at the summit.
            var down = MathF.Max(0, y - (top - peak.Height)) + 0.03f;
            var warp = (Noise.Cloud(x * 13, y * 13, 3, seed: seed + 4) - 0.5f) * 0.5f;
            var u = (x - peak.X) / down + warp;
            var rib = Noise.Ridge(u * 2.6f + peak.X * 9, down * 2.2f, 5, seed: seed + 3);
            // The same ribs, sampled slightly to the side. The difference tells which way the rock
            // leans, and sunward turns its sign so that the side facing the sun is the bright one.
            var next = Noise.Ridge((u + 0.035f) * 2.6f + peak.X * 9, down * 2.2f, 5, seed: seed + 3);
            var sunward = Sunward(x);
            var side = 0.32f * sunward * Math.Clamp((x - peak.X) / 0.012f, -1, 1);       // the flank towards the sun is the bright one
            var light = Math.Clamp((rib - next) * sunward * 3.2f + side, -0.75f, 1) * valleys[column];
            var glow = 0.35f + 0.65f * Smooth(1.15f, 0.1f, MathF.Abs(x - _sun.X));

            // Snow is full down to 0.12 of the range's height and gone at 0.62; the ribs shift
            // that line so that it isn't level.
            var white = snow * Smooth(height * 0.62f, height * 0.12f, down + (rib - 0.5f) * height * 0.5f);
            var ground = Vector3.Lerp(rock, Hue(0xE9C3CE), white * 0.8f);
            var c = ground * (0.86f + 0.26f * light) + SunLight * MathF.Max(0, light) * (0.15f + 0.2f * white) * glow;
            c += SunLight * 0.16f * glow * Smooth(0.006f, 0, depth);

            var mist = Vector3.Lerp(Mist, NearMist, Smooth(0.5f, 0.85f, top)) + SunLight * 0.14f * glow;
            var drift = Noise.Cloud(x * 2.2f, y * 8 + seed, 5, seed: seed + 9);
            // The mist thickens with the depth below both the crest and the range's top line. The
            // clamp below leaves at least 0.12 of it, even on the summits.
            var foot = Smooth(-0.02f, height * 0.95f, depth + y - top + (drift - 0.5f) * height * 1.1f);
            c = Vector3.Lerp(c, mist, Math.Clamp(0.12f + foot * haze, 0, 1));
            // The last pixel above the crest is blended by its distance: a quarter of a pixel
            // above, depth * _h + 1 is 0.75. This smooths the skyline, which no path draws.
            return depth < 0 ? Vector3.Lerp(behind, c, depth * _h + 1) : c;
        });
    }

    /// <summary>Beams between the ranges.</summary>
    private void Rays() => Paint((x, y, c) =>
    {
        var d = new Vector2(x, y) - _sun;
        // The noise depends only on the direction from the sun, with 0 straight up, so its light
        // and dark parts become beams. They fade with distance and spare the disc itself.
        var angle = MathF.Atan2(d.X, -d.Y);
        var beam = Smooth(0.48f, 0.85f, Noise.Value(angle * 7, 1, seed: 41) * 0.7f + Noise.Value(angle * 15, 2, seed: 42) * 0.3f);
        return c + SunLight * beam * 0.085f * MathF.Exp(-d.Length() * 1.7f) * Smooth(0.03f, 0.2f, d.Length());
    });

    // ---- silhouettes ----

    private static SKColor Ink(Vector3 c, float alpha = 1) => (SKColor)new SKColorF(Math.Clamp(c.X, 0, 1), Math.Clamp(c.Y, 0, 1), Math.Clamp(c.Z, 0, 1), alpha);

    private void Fill(SKPath path, Vector3 top, Vector3 bottom)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Shader = SKShader.CreateLinearGradient(new(0, path.Bounds.Top), new(0, path.Bounds.Bottom), [Ink(top), Ink(bottom)], SKShaderTileMode.Clamp),
        };
        _canvas.DrawPath(path, paint);
    }

    /// <summary>A keep among towers, with light in some of its windows; the foot disappears behind the next range.</summary>
    private void Towers(Vector2 foot, float size, Vector3 stone)
    {
        (float X, float W, float H, int Tiers)[] towers =
        [
            (-0.150f, 0.022f, 0.105f, 1), (0.165f, 0.024f, 0.120f, 1), (-0.098f, 0.030f, 0.165f, 2), (0.112f, 0.030f, 0.185f, 2),
            (-0.048f, 0.034f, 0.225f, 3), (0.056f, 0.036f, 0.250f, 3), (0.004f, 0.050f, 0.330f, 4),
        ];
        // 1 if the sun is to the right of the castle, else -1; the towers get their bright strip
        // on that side.
        var side = foot.X < _sun.X ? 1 : -1;
        Crag(foot, size, stone);
        // The list runs from the outer towers to the tallest in the middle, which therefore stands
        // in front. The wall drawn next covers their feet.
        foreach (var t in towers) Tower(foot + new Vector2(t.X, 0) * size, t.W * size, t.H * size, t.Tiers);
        using var wall = Shapes.Built(p => p.AddRect(new SKRect(foot.X - 0.19f * size, foot.Y - 0.045f * size, foot.X + 0.20f * size, foot.Y + 0.02f * size)));
        Fill(wall, stone * 0.92f, stone * 0.9f);
        // The teeth are 0.0152 apart: the last starts at 0.19 and ends at 0.198, just inside the
        // wall's end at 0.20. They reach slightly into the wall, so no gap shows.
        for (var i = 0; i < 26; i++)
        {
            using var tooth = Shapes.Built(p =>
                p.AddRect(SKRect.Create(foot.X + (-0.19f + i * 0.0152f) * size, foot.Y - 0.054f * size, 0.008f * size, 0.012f * size)));
            Fill(tooth, stone * 0.92f, stone * 0.92f);
        }

        // Builds upwards, with y as the floor of the next storey. The storeys share 74 per cent of
        // the height, and the spire takes the tip to 110.
        void Tower(Vector2 at, float w, float h, int tiers)
        {
            var y = at.Y;
            var floor = h * 0.74f / tiers;
            for (var i = 0; i < tiers; i++)
            {
                // Each storey loses 13 per cent of the lowest one's width, so the fourth has 61
                // per cent left.
                var half = w / 2 * (1 - i * 0.13f);
                var (bottom, top) = (y, y - floor);
                using var body = Shapes.Built(p => p.AddRect(new SKRect(at.X - half, top, at.X + half, bottom)));
                Fill(body, stone, stone * 0.9f);
                using var lit = Shapes.Built(p =>
                    p.AddRect(new SKRect(at.X + (side > 0 ? half * 0.72f : -half), top, at.X + (side > 0 ? half : -half * 0.72f), bottom)));
                Fill(lit, stone + SunLight * 0.20f, stone + SunLight * 0.10f);
                // The seed comes from the tower's place and the storey, so the same windows are
                // lit in each run.
                Windows(at.X, top + floor * 0.3f, half, floor, (int)(at.X * 1000) + i);
                // Eaves that turn up at their ends.
                var roof = floor * 0.34f;
                var wide = half * 1.75f;
                using var eaves = Shapes.Built(p =>
                {
                    p.MoveTo(at.X - wide, top - roof * 0.16f);
                    p.QuadTo(at.X - half * 0.9f, top - roof * 0.1f, at.X - half * 0.55f, top - roof);
                    p.LineTo(at.X + half * 0.55f, top - roof);
                    p.QuadTo(at.X + half * 0.9f, top - roof * 0.1f, at.X + wide, top - roof * 0.16f);
                    p.LineTo(at.X + half, top + roof * 0.16f);
                    p.LineTo(at.X - half, top + roof * 0.16f);
                    p.Close();
                });
                Fill(eaves, stone * 0.72f + SunLight * 0.05f, stone * 0.6f);
                y = top;
            }
            var last = w / 2 * (1 - tiers * 0.10f);
            using var spire = Shapes.Built(p =>
            {
                p.MoveTo(at.X - last * 1.25f, y - floor * 0.28f);
                p.QuadTo(at.X - last * 0.25f, y - floor * 0.5f, at.X, at.Y - h * 1.10f);
                p.QuadTo(at.X + last * 0.25f, y - floor * 0.5f, at.X + last * 1.25f, y - floor * 0.28f);
                p.Close();
            });
            Fill(spire, stone * 0.8f + SunLight * 0.12f, stone * 0.62f);
        }

        // Tries three places side by side and leaves out those with a hash below 0.42. The blurred
        // glow goes first, so the pane stays sharp on top.
        void Windows(float x, float y, float half, float floor, int seed)
        {
            using var light = new SKPaint { IsAntialias = true, Color = new SKColor(255, 206, 120) };
            using var glow = new SKPaint
            {
                IsAntialias = true, Color = new SKColor(255, 160, 70, 120),
                MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 0.0035f * size), BlendMode = SKBlendMode.Plus,
            };
            for (var i = -1; i <= 1; i++)
            {
                if (Noise.Hash(i, seed, 19) < 0.42f) continue;
                var r = SKRect.Create(x + i * half * 0.52f - half * 0.09f, y, half * 0.18f, floor * 0.24f);
                _canvas.DrawRect(r, glow);
                _canvas.DrawRect(r, light);
            }
        }
    }

    /// <summary>The steep rock under a castle, fading into the valley.</summary>
    private void Crag(Vector2 foot, float size, Vector3 stone)
    {
        const int steps = 14;
        using var rock = Shapes.Built(p =>
        {
            // One outline: along the top, down the right side, back up the left. Side numbers its
            // points from the top, so the second loop must count backwards.
            p.MoveTo(foot.X - 0.20f * size, foot.Y);
            p.LineTo(foot.X + 0.21f * size, foot.Y);
            for (var i = 1; i <= steps; i++) p.LineTo(Side(i, 1));
            for (var i = steps; i >= 1; i--) p.LineTo(Side(i, -1));
            p.Close();
        });
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Shader = SKShader.CreateLinearGradient(new(0, foot.Y), new(0, foot.Y + 0.30f * size),
                [Ink(stone * 0.9f), Ink(stone * 0.85f, 0.9f), Ink(NearMist, 0)], [0, 0.45f, 1], SKShaderTileMode.Clamp),
        };
        _canvas.DrawPath(rock, paint);

        _canvas.Save();
        // The ribs are loose triangles that may reach past the rock; the clip cuts them to its
        // outline and must be lifted again afterwards.
        _canvas.ClipPath(rock, antialias: true);
        for (var i = 0; i < 26; i++)
        {
            var x = foot.X + (i / 25f - 0.5f) * 0.5f * size;
            var lit = Noise.Hash(i, 4, 33) > 0.5f;
            using var rib = Shapes.Built(p =>
            {
                p.MoveTo(x, foot.Y);
                p.LineTo(x + (0.012f + 0.02f * Noise.Hash(i, 5, 33)) * size, foot.Y);
                p.LineTo(x + (i / 25f - 0.5f) * 0.35f * size, foot.Y + (0.08f + 0.18f * Noise.Hash(i, 6, 33)) * size);
                p.Close();
            });
            using var shade = new SKPaint { IsAntialias = true, Color = Ink(lit ? stone + SunLight * 0.16f : stone * 0.6f, 0.45f) };
            _canvas.DrawPath(rib, shade);
        }
        _canvas.Restore();

        SKPoint Side(int i, int side)
        {
            var t = i / (float)steps;
            var x = 0.205f + 0.16f * t * t + 0.035f * (Noise.Hash(i, side + 2, 31) - 0.5f);
            return new SKPoint(foot.X + side * x * size, foot.Y + 0.32f * t * size);
        }
    }

    /// <summary>The dark shoulder of rock in front, highest at the sides so that the middle stays calm.</summary>
    private float Ground(float x)
    {
        var edge = MathF.Abs(x / (_w / (float)_h) - 0.5f) * 2;
        return 0.965f - 0.20f * edge * edge * edge - 0.05f * Noise.Cloud(x * 3.1f, 4, 5, seed: 51);
    }

    private void Cliff() => Paint((x, y, behind) =>
    {
        // Mist over the valley, then the rock.
        var drift = Noise.Cloud(x * 1.8f, y * 8, 5, seed: 61);
        var c = Vector3.Lerp(behind, Hue(0x6E6490) + SunLight * 0.1f * Smooth(0.9f, 0, MathF.Abs(x - _sun.X)),
            0.62f * Smooth(0.80f, 0.93f, y + (drift - 0.5f) * 0.16f));
        // Positive inside the rock. The last term below draws a thin light rim, which is gone
        // 0.012 beneath the edge.
        var depth = y - Ground(x);
        if (depth < 0) return c;
        var fold = Noise.Ridge(x * 9, y * 6, 4, seed: 63) - Noise.Ridge((x + 0.004f) * 9, y * 6, 4, seed: 63);
        return Night * (1.25f + fold * 2.2f) + Hue(0x6A4A5A) * 0.35f * Smooth(0.012f, 0, depth);
    });

    private void Pines()
    {
        for (var i = 0; i < 150; i++)
        {
            // Squaring pushes the trees outwards: the largest value on the left is 0.25 * 1.3 =
            // 0.325 of the width, and the right side mirrors it, which leaves the middle third
            // free.
            var part = Noise.Hash(i, 1, 71);
            // Thick at both sides, none before the middle.
            var x = (part < 0.5f ? part * part * 1.3f : 1 - (1 - part) * (1 - part) * 1.3f) * _w / _h;
            var h = (0.055f + 0.105f * Noise.Hash(i, 2, 71)) * (1 + 0.5f * MathF.Abs(part - 0.5f));
            // The foot goes 0.012 below the ground line, so that no trunk hangs over the uneven
            // edge.
            Pine(x, Ground(x) + 0.012f, h, i);
        }
    }

    private void Pine(float x, float y, float h, int seed)
    {
        using var tree = Shapes.Built(p =>
        {
            p.MoveTo(x, y - h);
            const int boughs = 9;
            // A single outline: down the right side from the tip, then up the left. The index is
            // reversed on the way back so that boughs still widen towards the foot, and the hash
            // differs by side, which keeps the tree from being a mirror image.
            for (var side = 1; side >= -1; side -= 2)
                for (var k = 0; k < boughs; k++)
                {
                    var i = side > 0 ? k : boughs - 1 - k;
                    var reach = h * 0.21f * (i + 1) / boughs * (0.75f + 0.5f * Noise.Hash(i, seed, side + 73));
                    var at = y - h + h * 0.93f * (i + 1) / boughs;
                    if (side > 0)
                    {
                        p.LineTo(x + reach, at + h * 0.012f);
                        p.LineTo(x + reach * 0.38f, at - h * 0.022f);
                    }
                    else
                    {
                        p.LineTo(x - reach * 0.38f, at - h * 0.022f);
                        p.LineTo(x - reach, at + h * 0.012f);
                    }
                }
            p.Close();
        });
        var far = Noise.Hash(seed, 3, 71) * 0.5f;
        Fill(tree, Vector3.Lerp(Night, Hue(0x2C2A4E), far), Night);
    }

    private void Birds()
    {
        using var pen = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round, StrokeWidth = 0.0016f, Color = new SKColor(50, 34, 66, 220),
        };
        // Two rows, the first of nine birds and the second of eight. The distance from the fifth
        // place lowers the others, so each row forms a wedge with its leader highest.
        for (var i = 0; i < 17; i++)
        {
            var x = _sun.X - 0.34f + i % 9 * 0.021f + Noise.Hash(i, 1, 81) * 0.03f;
            var y = 0.245f + Math.Abs(i % 9 - 4) * 0.010f + i / 9 * 0.035f + Noise.Hash(i, 2, 81) * 0.012f;
            var s = 0.0045f + 0.004f * Noise.Hash(i, 3, 81);
            using var bird = Shapes.Built(p =>
            {
                p.MoveTo(x - s, y - s * 0.5f);
                p.QuadTo(x - s * 0.35f, y - s * 0.6f, x, y);
                p.QuadTo(x + s * 0.35f, y - s * 0.6f, x + s, y - s * 0.5f);
            });
            _canvas.DrawPath(bird, pen);
        }
    }

    /// <summary>Sparks in the air, light that spills over, darker corners.</summary>
    private void Finish()
    {
        // Plus adds the light to what is there. Each spark needs its own shader, because the
        // gradient is centred on its place.
        using (var spark = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.Plus })
            for (var i = 0; i < 60; i++)
            {
                var at = new SKPoint(Noise.Hash(i, 1, 91) * _w / _h, 0.5f + 0.48f * Noise.Hash(i, 2, 91));
                var r = 0.0006f + 0.0013f * Noise.Hash(i, 3, 91);
                spark.Shader = SKShader.CreateRadialGradient(at, r * 3,
                    [new SKColor(255, 200, 120, 170), new SKColor(255, 150, 60, 0)], SKShaderTileMode.Clamp);
                _canvas.DrawCircle(at, r * 3, spark);
            }

        using (var copy = SKImage.FromBitmap(_map))
        using (var soft = new SKPaint
        {
            ImageFilter = SKImageFilter.CreateBlur(0.016f * _h, 0.016f * _h), BlendMode = SKBlendMode.Screen, Color = SKColors.White.WithAlpha(56),
        })
        {
            // The copy is measured in pixels, so the scale must be off while it is drawn and put
            // back afterwards. Blurred by about 17 pixels at the default height and laid on with
            // Screen, it only brightens, and light spills over dark edges.
            _canvas.ResetMatrix();
            _canvas.DrawImage(copy, 0, 0, SKSamplingOptions.Default, soft);
            _canvas.Scale(_h);
        }
        var middle = _w / (2f * _h);
        // Must come last, so that the glow is darkened too. Within 0.55 of the centre nothing
        // changes; from 1.25 outwards 58 per cent of the light is left.
        Paint((x, y, c) => c * (1 - 0.42f * Smooth(0.55f, 1.25f, new Vector2((x - middle) / middle * 0.95f, (y - 0.48f) * 1.7f).Length())));
    }
}
