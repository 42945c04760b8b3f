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
        Cover.Rock => 1024,
        Cover.Cobble or Cover.Field => 256,
        Cover.Snow or Cover.Sand => 512,
        _ => 512,
    };

    public static Picture Paint(Cover cover) => cover switch
    {
        Cover.Grass => Turf(0x6E8F3C, 0x4F7530, 0x93A94C, 101),
        Cover.Meadow => Turf(0x9C9C48, 0x7C8A3C, 0xBDB061, 102),
        Cover.Moss => Litter(0x5A5F32, 0x6F5434, 0x50702F, 103),
        Cover.Shade => Litter(0x3F5228, 0x4A4326, 0x39602A, 104),
        Cover.Dirt => Earth(0x9A7B55, 0x7D6144, 105),
        Cover.Sand => Dunes(),
        Cover.Rock => Crag(),
        Cover.Cobble => Cobbles(),
        Cover.Field => Furrows(),
        _ => Snowfield(),
    };

    /// <summary>Many short strokes of grass over a soft ground; strokes wrap round the edges.</summary>
    private static Picture Turf(int body, int dark, int light, int seed)
    {
        const int Size = 512;
        Vector3 b = Rgb(body), d = Rgb(dark), l = Rgb(light);
        var blades = Strokes(Size, 26000, seed, 5, 15);
        return Relief(Size, 1.1f, (u, v) => blades[(int)(v * Size) * Size + (int)(u * Size)] * 0.5f, (u, v, h) =>
        {
            float patch = Cloud(u * 4, v * 4, 4, 4, seed);
            var c = Vector3.Lerp(d, b, Step(0.25f, 0.6f, patch));
            return Vector3.Lerp(c, l, h * 1.1f * (0.35f + patch * 0.8f));
        });
    }

    /// <summary>Fallen leaves and moss between them.</summary>
    private static Picture Litter(int soil, int leaves, int moss, int seed)
    {
        Vector3 s = Rgb(soil), f = Rgb(leaves), m = Rgb(moss);
        return Relief(512, 1.4f, (u, v) => LeafHeight(u, v, seed).Height, (u, v, h) =>
        {
            var (_, id) = LeafHeight(u, v, seed);
            float patch = Cloud(u * 5, v * 5, 3, 5, seed + 3);
            var c = Vector3.Lerp(s, Vector3.Lerp(f, s * 1.25f, id), Math.Clamp(h * 2, 0, 1));
            return Vector3.Lerp(c, m * (0.8f + 0.5f * id), Step(0.4f, 0.62f, patch)) * (0.85f + 0.3f * h);
        });
    }

    private static (float Height, float Id) LeafHeight(float u, float v, int seed)
    {
        var (near, _, id) = Cells(u * 34 + Value(u * 40, v * 40, 40, seed) * 0.6f, v * 34, 34, seed, 0.9f);
        return (MathF.Max(0, 0.55f - near) * (0.4f + id), id);
    }

    private static Picture Earth(int light, int dark, int seed)
    {
        Vector3 l = Rgb(light), d = Rgb(dark), stone = Rgb(0xA79B86);
        float Pebble(float u, float v)
        {
            var (near, _, id) = Cells(u * 26, v * 26, 26, seed, 0.9f);
            return id > 0.72f ? MathF.Max(0, 0.12f + id * 0.2f - near) * 2.4f : 0;
        }
        return Relief(512, 2.0f, (u, v) => Cloud(u * 12, v * 12, 4, 12, seed) * 0.32f + Pebble(u, v), (u, v, h) =>
        {
            var c = Vector3.Lerp(d, l, Step(0.3f, 0.68f, Cloud(u * 6, v * 6, 4, 6, seed + 5)));
            return Vector3.Lerp(c, stone, Math.Clamp(Pebble(u, v) * 5, 0, 0.75f));
        });
    }

    private static Picture Dunes()
    {
        Vector3 l = Rgb(0xD9C08D), d = Rgb(0xC4A674);
        float Ripple(float u, float v) => 0.5f + 0.5f * MathF.Sin((v * 18 + Cloud(u * 4, v * 4, 3, 4, 111) * 2.6f + u * 3) * MathF.Tau);
        return Relief(512, 0.5f, (u, v) => Ripple(u, v) * 0.35f + Cloud(u * 60, v * 60, 2, 60, 112) * 0.3f, (u, v, h) =>
            Vector3.Lerp(d, l, 0.35f * Ripple(u, v) + 0.65f * Cloud(u * 5, v * 5, 4, 5, 113)));
    }

    private static Picture Crag()
    {
        Vector3 l = Rgb(0xA09181), d = Rgb(0x6F6660), warm = Rgb(0xA8835F), moss = Rgb(0x6D7546);
        float Layers(float u, float v)
        {
            float bend = Cloud(u * 3, v * 3, 4, 3, 121);
            float y = v * 9 + bend * 2.4f, band = y - MathF.Floor(y);
            return 0.55f * Step(0, 0.75f, band) * (1 - Step(0.86f, 1, band)) + 0.55f * Ridge(u * 5, v * 5, 4, 5, 122);
        }
        return Relief(1024, 2.2f, Layers, (u, v, h) =>
        {
            var c = Vector3.Lerp(d, l, Step(0.15f, 0.8f, h));
            c = Vector3.Lerp(c, warm, 0.4f * Step(0.45f, 0.7f, Cloud(u * 4, v * 8, 3, 4, 123)));
            return Vector3.Lerp(c, moss, 0.35f * Step(0.56f, 0.7f, Cloud(u * 7, v * 7, 3, 7, 124)));
        });
    }

    private static Picture Cobbles()
    {
        Vector3 joint = Rgb(0x6B5E49), a = Rgb(0xA59A88), b = Rgb(0x8C8377), c = Rgb(0xB39C7C);
        return Relief(512, 2.6f, (u, v) =>
        {
            var (_, edge, id) = Cells(u * 9, v * 9, 9, 131, 0.62f);
            return MathF.Min(edge * 2.1f, 0.5f) + id * 0.12f + Cloud(u * 30, v * 30, 2, 30, 132) * 0.14f;
        }, (u, v, h) =>
        {
            var (_, edge, id) = Cells(u * 9, v * 9, 9, 131, 0.62f);
            var stone = id < 0.5f ? Vector3.Lerp(a, b, id * 2) : Vector3.Lerp(b, c, id * 2 - 1);
            return Vector3.Lerp(joint, stone, Step(0.04f, 0.17f, edge)) * (0.86f + 0.28f * Cloud(u * 8, v * 8, 3, 8, 133));
        });
    }

    private static Picture Furrows()
    {
        Vector3 ridge = Rgb(0x8E6A44), deep = Rgb(0x5E452E), green = Rgb(0x86993F);
        float Row(float u, float v) => 0.5f + 0.5f * MathF.Cos((v * 6 + (Cloud(u * 4, v * 4, 2, 4, 141) - 0.5f) * 0.25f) * MathF.Tau);
        return Relief(512, 1.6f, (u, v) => Row(u, v) * 0.7f + Cloud(u * 32, v * 32, 3, 32, 142) * 0.4f, (u, v, h) =>
        {
            var c = Vector3.Lerp(deep, ridge, Row(u, v) * 0.7f + 0.3f * Cloud(u * 16, v * 16, 2, 16, 143));
            return Vector3.Lerp(c, green, 0.8f * Step(0.72f, 0.95f, Row(u, v)) * Step(0.42f, 0.6f, Cloud(u * 28, v * 28, 2, 28, 144)));
        });
    }

    private static Picture Snowfield()
    {
        Vector3 l = Rgb(0xC6CCD4), d = Rgb(0xA4B2C6);
        return Relief(256, 0.7f, (u, v) => Cloud(u * 5, v * 5, 5, 5, 151), (u, v, h) => Vector3.Lerp(d, l, Step(0.25f, 0.7f, h)));
    }

    /// <summary>Heights 0..1 of short strokes lying in all directions, mostly upwards.</summary>
    private static float[] Strokes(int size, int count, int seed, int shortest, int longest)
    {
        var h = new float[size * size];
        for (int i = 0; i < count; i++)
        {
            float x = Hash(i, 1, seed) * size, y = Hash(i, 2, seed) * size, angle = (Hash(i, 3, seed) - 0.5f) * 2.2f, tone = 0.25f + 0.75f * Hash(i, 4, seed);
            int length = shortest + (int)(Hash(i, 5, seed) * (longest - shortest));
            for (int k = 0; k < length; k++)
            {
                int px = ((int)(x + MathF.Sin(angle) * k) % size + size) % size, py = ((int)(y - MathF.Cos(angle) * k) % size + size) % size;
                float t = tone * (0.3f + 0.7f * k / length);
                h[py * size + px] = t;
                if (k < length * 0.6f) h[py * size + (px + 1) % size] = t * 0.92f;
            }
        }
        return h;
    }
}
