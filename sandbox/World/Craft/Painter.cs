using System.Numerics;

namespace Zq.Sandbox.World.Craft;

/// <summary>Paints pictures from functions. Surfaces get a height first and are then lit from the upper left, so flat walls look modelled.</summary>
public static class Painter
{
    public static Vector3 Rgb(int hex) => new Vector3(hex >> 16 & 255, hex >> 8 & 255, hex & 255) / 255;

    /// <summary>Colour of a point of a relief: u and v 0..1 from the upper left, h its height.</summary>
    public delegate Vector3 Colour(float u, float v, float h);

    /// <summary>Seamless when both functions repeat after 1.</summary>
    public static Picture Relief(int size, float depth, Func<float, float, float> height, Colour colour)
    {
        var h = new float[size * size];
        Parallel.For(0, size, y =>
        {
            for (int x = 0; x < size; x++) h[y * size + x] = height((x + 0.5f) / size, (y + 0.5f) / size);
        });

        var picture = new Picture(size, size);
        float slope = depth * size / 256f;
        Parallel.For(0, size, y =>
        {
            for (int x = 0; x < size; x++)
            {
                int left = (x + size - 1) % size, right = (x + 1) % size, up = (y + size - 1) % size, down = (y + 1) % size;
                float dx = h[y * size + right] - h[y * size + left], dy = h[down * size + x] - h[up * size + x];
                float light = 1 + Math.Clamp((dx * 0.6f + dy * 0.8f) * slope, -0.45f, 0.4f);
                var c = colour((x + 0.5f) / size, (y + 0.5f) / size, h[y * size + x]) * light;
                picture.Set(x, y, Calm(c));
            }
        });
        return picture;
    }

    /// <summary>One colour a point, alpha in W.</summary>
    public static Picture Plain(int width, int height, Func<float, float, Vector4> colour)
    {
        var picture = new Picture(width, height);
        Parallel.For(0, height, y =>
        {
            for (int x = 0; x < width; x++)
            {
                var c = colour((x + 0.5f) / width, (y + 0.5f) / height);
                picture.Set(x, y, new(c.X, c.Y, c.Z), c.W);
            }
        });
        return picture;
    }

    /// <summary>Fewer distinct tones: invisible, and the files are a third smaller.</summary>
    private static Vector3 Calm(Vector3 c) => new(MathF.Round(c.X * 84) / 84, MathF.Round(c.Y * 84) / 84, MathF.Round(c.Z * 84) / 84);

    /// <summary>
    /// A leaf, petal or blade from its stalk to its tip, painted over what is there; lengths are parts of the
    /// picture's width. Wrapped ones come in again on the other side.
    /// </summary>
    public static void Leaf(Picture p, Vector2 stalk, float angle, float length, float width,
        Vector3 colour, Vector3 tip, float fullest = 0.4f, bool wrap = false)
    {
        Vector2 along = new(MathF.Cos(angle), MathF.Sin(angle)), across = new(-along.Y, along.X);
        var end = stalk + along * length;
        float reach = width + 2f / p.Width;
        int x0 = (int)((MathF.Min(stalk.X, end.X) - reach) * p.Width), x1 = (int)((MathF.Max(stalk.X, end.X) + reach) * p.Width);
        int y0 = (int)((MathF.Min(stalk.Y, end.Y) - reach) * p.Width), y1 = (int)((MathF.Max(stalk.Y, end.Y) + reach) * p.Width);
        if (!wrap) (x0, y0, x1, y1) = (Math.Max(0, x0), Math.Max(0, y0), Math.Min(p.Width - 1, x1), Math.Min(p.Height - 1, y1));
        for (int y = y0; y <= y1; y++)
            for (int x = x0; x <= x1; x++)
            {
                var d = new Vector2((x + 0.5f) / p.Width, (y + 0.5f) / p.Width) - stalk;
                float t = Vector2.Dot(d, along) / length, side = Vector2.Dot(d, across);
                if (t is < 0 or > 1) continue;
                float half = width * (t < fullest ? MathF.Sqrt(t / fullest) : MathF.Sqrt((1 - t) / (1 - fullest)));
                float cover = Math.Clamp((half - MathF.Abs(side)) * p.Width + 0.5f, 0, 1);
                if (cover <= 0) continue;
                var c = Vector3.Lerp(colour, tip, t) * (1 + 0.09f * Math.Sign(side) * Math.Clamp(MathF.Abs(side) * p.Width, 0, 1));
                int i = ((y + p.Height) % p.Height * p.Width + (x + p.Width) % p.Width) * 4;
                for (int k = 0; k < 3; k++)
                    p.Pixels[i + k] = Picture.Byte(Noise.Mix(p.Pixels[i + k] / 255f, k == 0 ? c.X : k == 1 ? c.Y : c.Z, cover));
                p.Pixels[i + 3] = Picture.Byte(MathF.Max(p.Pixels[i + 3] / 255f, cover));
            }
    }

    /// <summary>A clear picture whose hidden colour is that of the leaves, so that their edges do not turn dark.</summary>
    public static Picture Clear(int width, int height, Vector3 hidden)
    {
        var p = new Picture(width, height);
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++) p.Set(x, y, hidden, 0);
        return p;
    }
}
