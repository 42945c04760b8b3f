/*
 * Paints one repeating picture for each ground cover and tells how much ground a copy spans. Most
 * painters hand Relief a height function and a colour function that share a helper, so that
 * colours sit on the shapes they belong to; Turf and Litter then strew Leaf strokes on top. To
 * close without a seam, noise gets a period that fits the scale of u and v, sines and bands move
 * by whole turns across the picture, and strokes wrap round the edges. A change of scale therefore
 * has to change the period with it.
 */
using System.Numerics;
using Zq.Sandbox.World.Craft;
using static Zq.Sandbox.World.Craft.Noise;
using static Zq.Sandbox.World.Craft.Painter;

namespace Zq.Sandbox.World;

/// <summary>The textures that the terrain blends, painted so that they repeat without a seam or a landmark.</summary>
public static class GroundTextures
{
    /// <summary>Server units that one copy of the texture covers.</summary>
    public static float Covers(Cover cover) => cover switch
    {
        Cover.Rock => 400,
        Cover.Cobble => 170,
        Cover.Field => 256,
        Cover.Snow or Cover.Sand => 512,
        _ => 512,
    };

    /// <summary>
    /// Snow has no case of its own and takes the last arm, as would a newly added cover until it is
    /// given one.
    /// </summary>
    public static Picture Paint(Cover cover) => cover switch
    {
        Cover.Grass => Turf(0x74913F, 0x5B7D36, 0x9DB055, 101),
        Cover.Meadow => Turf(0x949A49, 0x7A8C3F, 0xB4AE60, 102),
        Cover.Moss => Litter(0x6B6A3C, 0x7F6540, 0x6A8038, 103),
        Cover.Shade => Litter(0x4F6230, 0x5C5632, 0x4F7032, 104),
        Cover.Dirt => Earth(0x9A7B55, 0x7D6144, 105),
        Cover.Sand => Dunes(),
        Cover.Rock => Crag(),
        Cover.Cobble => Cobbles(),
        Cover.Field => Furrows(),
        _ => Snowfield(),
    };

    /// <summary>Thousands of blades over a soft ground, the late ones lighter; here and there a clover leaf.</summary>
    private static Picture Turf(int body, int dark, int light, int seed)
    {
        const int Size = 1024;
        Vector3 b = Rgb(body), d = Rgb(dark), l = Rgb(light);
        // The ground and the blades both ask this function, so light and dark patches agree in the
        // two.
        float Patch(float u, float v) => Cloud(u * 4, v * 4, 4, 4, seed);
        var p = Relief(Size, 0.6f, (u, v) => Cloud(u * 40, v * 40, 2, 40, seed + 1), (u, v, h) => Vector3.Lerp(d * 0.8f, d, Patch(u, v)));
        const int Blades = 15000;
        for (int i = 0; i < Blades; i++)
        {
            Vector2 at = new(Hash(i, 1, seed), Hash(i, 2, seed));
            // Late blades are lighter and lie over the earlier ones, which gives depth. With a
            // patch of 0.35 and a middling hash the tone climbs from 0.15 for the first blade to
            // 0.6 for the last.
            float late = (float)i / Blades, patch = Patch(at.X, at.Y),
                tone = Math.Clamp(0.15f + 0.45f * late + 0.5f * (patch - 0.35f) + 0.35f * (Hash(i, 3, seed) - 0.5f), 0, 1);
            // Two ramps meet at 0.5, where both give the body colour, so there is no jump between
            // them.
            var c = tone < 0.5f ? Vector3.Lerp(d, b, tone * 2) : Vector3.Lerp(b, l, tone * 2 - 1);
            float angle = -MathF.PI / 2 + (Hash(i, 4, seed) - 0.5f) * 2.4f, length = 0.018f + 0.016f * Hash(i, 5, seed);
            Leaf(p, at, angle, length, 0.0017f + 0.0009f * Hash(i, 6, seed), c * 0.86f, c * 1.1f, 0.3f, wrap: true);
            // Every sixtieth blade gets a clover, 250 in all: three leaves 2.094 radians, a third
            // of a turn, apart, turned by i.
            if (i % 60 == 0) for (int k = 0; k < 3; k++) Leaf(p, at, k * 2.094f + i, 0.007f, 0.0034f, c * 0.9f, c, 0.6f, wrap: true);
        }
        return p;
    }

    /// <summary>The floor of a wood: fallen leaves, moss between them, a few twigs.</summary>
    private static Picture Litter(int soil, int leaves, int moss, int seed)
    {
        Vector3 s = Rgb(soil), f = Rgb(leaves), m = Rgb(moss);
        // Decides both the colour of the ground and which strokes fall there, so green blades land
        // on green ground.
        float Mossy(float u, float v) => Step(0.45f, 0.62f, Cloud(u * 5, v * 5, 3, 5, seed + 3));
        var p = Relief(512, 1.5f, (u, v) => Cloud(u * 20, v * 20, 4, 20, seed),
            (u, v, h) => Vector3.Lerp(s * (0.7f + 0.4f * h), m * (0.65f + 0.6f * h), Mossy(u, v)));
        for (int i = 0; i < 2600; i++)
        {
            Vector2 at = new(Hash(i, 1, seed), Hash(i, 2, seed));
            float mossy = Mossy(at.X, at.Y), pick = Hash(i, 3, seed), angle = Hash(i, 4, seed) * MathF.Tau;
            // On moss three strokes in four become small green blades; the rest go on as fallen
            // leaves, so the moss isn't bare of them.
            if (mossy > 0.5f && pick < 0.75f)
            {
                var green = m * (0.8f + 0.45f * Hash(i, 5, seed));
                Leaf(p, at, angle, 0.02f, 0.0042f, green * 0.8f, green * 1.1f, wrap: true);
                continue;
            }
            // The same pick that chose the kind also sets the tint and, below, the length, so
            // browner leaves are also larger.
            var c = Vector3.Lerp(f, Vector3.Lerp(s, new(0.66f, 0.46f, 0.24f), pick), Hash(i, 6, seed) * 0.8f) * (0.7f + 0.45f * Hash(i, 7, seed));
            Leaf(p, at, angle, 0.026f + 0.014f * pick, 0.008f, c * 0.85f, c * 1.1f, wrap: true);
        }
        // The twigs are laid last to lie over the leaves.
        for (int i = 0; i < 26; i++)
            Leaf(p, new(Hash(i, 8, seed), Hash(i, 9, seed)), Hash(i, 10, seed) * MathF.Tau, 0.12f, 0.0022f, s * 0.6f, s * 0.9f, 0.2f, wrap: true);
        return p;
    }

    /// <summary>Trodden earth with small flat stones.</summary>
    private static Picture Earth(int light, int dark, int seed)
    {
        Vector3 l = Rgb(light), d = Rgb(dark), stone = Rgb(0xA8977C);
        float Pebble(float u, float v)
        {
            var (near, _, id) = Cells(u * 30, v * 30, 30, seed, 0.9f);
            // Only cells with an id above 0.84 hold a stone. The id also shrinks it: just above
            // 0.84 the stone ends at 0.34 from its centre, near 1 already at 0.18, so sizes vary
            // without another hash.
            return id > 0.84f ? Step(0.34f, 0.24f, near + (id - 0.84f)) : 0;
        }
        return Relief(512, 1.3f, (u, v) => Cloud(u * 14, v * 14, 5, 14, seed) * 0.5f + Pebble(u, v) * 0.1f, (u, v, h) =>
        {
            var c = Vector3.Lerp(d, l, Step(0.28f, 0.7f, Cloud(u * 6, v * 6, 5, 6, seed + 5)));
            return Vector3.Lerp(c, stone, Pebble(u, v) * 0.55f);
        });
    }

    private static Picture Dunes()
    {
        Vector3 l = Rgb(0xDCC594), d = Rgb(0xC9AE7C);
        // Across the picture the phase gains 14 whole turns in v and 3 in u, so the slanted
        // ripples meet at the edges; the cloud bends them.
        float Ripple(float u, float v) => 0.5f + 0.5f * MathF.Sin((v * 14 + Cloud(u * 4, v * 4, 3, 4, 111) * 3.4f + u * 3) * MathF.Tau);
        return Relief(512, 0.4f, (u, v) => Ripple(u, v) * 0.3f + Cloud(u * 60, v * 60, 2, 60, 112) * 0.35f, (u, v, h) =>
            Vector3.Lerp(d, l, 0.25f * Ripple(u, v) + 0.75f * Cloud(u * 5, v * 5, 4, 5, 113)));
    }

    /// <summary>Weathered cliff: broad ledges, broken up by cracks that run in all directions.</summary>
    private static Picture Crag()
    {
        Vector3 l = Rgb(0xAC9C88), d = Rgb(0x7D7266), warm = Rgb(0xB08C68), moss = Rgb(0x7A8048);
        float Ledges(float u, float v)
        {
            // The bend shifts the ledges and the cracks alike, so they warp together. Seven bands
            // fit the height, and a whole number is needed for the last to meet the first.
            float bend = Cloud(u * 3, v * 3, 4, 3, 121), y = v * 7 + bend * 3.2f, band = y - MathF.Floor(y);
            // The band value jumps from 1 back to 0 at each ledge; the two steps bring the height
            // to 0 at both ends, so the jump leaves no cut.
            return 0.32f * Step(0, 0.55f, band) * (1 - Step(0.6f, 1, band)) + 0.4f * Ridge(u * 5 + bend, v * 5, 4, 5, 122)
                + 0.45f * Cloud(u * 9, v * 9, 4, 9, 125);
        }
        return Relief(1024, 2.0f, Ledges, (u, v, h) =>
        {
            var c = Vector3.Lerp(d, l, Step(0.2f, 0.85f, h));
            // Base colour follows the height first, then warm stains of at most 45 percent and
            // moss of at most 40 percent are laid over it, moss on top.
            c = Vector3.Lerp(c, warm, 0.45f * Step(0.45f, 0.7f, Cloud(u * 4, v * 8, 3, 4, 123)));
            return Vector3.Lerp(c, moss, 0.4f * Step(0.56f, 0.7f, Cloud(u * 7, v * 7, 3, 7, 124)));
        });
    }

    private static Picture Cobbles()
    {
        Vector3 joint = Rgb(0x6B5E49), a = Rgb(0xA59A88), b = Rgb(0x8C8377), c = Rgb(0xB39C7C);
        return Relief(512, 2.6f, (u, v) =>
        {
            var (_, edge, id) = Cells(u * 13, v * 13, 13, 131, 0.62f);
            // The stone rises from the joint and goes flat once the edge distance passes about
            // 0.24; the id lifts each stone by up to 0.12, so the paving is uneven.
            return MathF.Min(edge * 2.1f, 0.5f) + id * 0.12f + Cloud(u * 30, v * 30, 2, 30, 132) * 0.14f;
        }, (u, v, h) =>
        {
            // The arguments must equal those in the height function, or the joints would be
            // coloured away from where they are sunk.
            var (_, edge, id) = Cells(u * 13, v * 13, 13, 131, 0.62f);
            // The id runs through three colours: 0.25 is halfway from a to b, 0.5 is b, 0.75
            // halfway from b to c.
            var stone = id < 0.5f ? Vector3.Lerp(a, b, id * 2) : Vector3.Lerp(b, c, id * 2 - 1);
            return Vector3.Lerp(joint, stone, Step(0.04f, 0.17f, edge)) * (0.86f + 0.28f * Cloud(u * 8, v * 8, 3, 8, 133));
        });
    }

    private static Picture Furrows()
    {
        Vector3 ridge = Rgb(0x8E6A44), deep = Rgb(0x5E452E), green = Rgb(0x86993F);
        // Six rows in a copy of 256 units make about 43 units from crest to crest. The value is 1
        // on a crest and 0 in a trough, and the noise shifts a row by an eighth of its spacing at
        // most.
        float Row(float u, float v) => 0.5f + 0.5f * MathF.Cos((v * 6 + (Cloud(u * 4, v * 4, 2, 4, 141) - 0.5f) * 0.25f) * MathF.Tau);
        return Relief(512, 1.6f, (u, v) => Row(u, v) * 0.7f + Cloud(u * 32, v * 32, 3, 32, 142) * 0.4f, (u, v, h) =>
        {
            var c = Vector3.Lerp(deep, ridge, Row(u, v) * 0.7f + 0.3f * Cloud(u * 16, v * 16, 2, 16, 143));
            // Both steps must pass, so the green stands on the crests alone and is broken into
            // clumps along them.
            return Vector3.Lerp(c, green, 0.8f * Step(0.72f, 0.95f, Row(u, v)) * Step(0.42f, 0.6f, Cloud(u * 28, v * 28, 2, 28, 144)));
        });
    }

    private static Picture Snowfield()
    {
        Vector3 l = Rgb(0xC6CCD4), d = Rgb(0xA4B2C6);
        // The colour comes from the height itself, so hollows turn blue and humps white.
        return Relief(256, 0.7f, (u, v) => Cloud(u * 5, v * 5, 5, 5, 151), (u, v, h) => Vector3.Lerp(d, l, Step(0.25f, 0.7f, h)));
    }
}
