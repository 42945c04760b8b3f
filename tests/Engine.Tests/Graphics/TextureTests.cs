/*
 * Checks that decoding, shrinking and reading back a texture keep its bytes and colours, and that
 * data which is no whole picture gives null instead of an exception.
 */
using SkiaSharp;
using Zq.Engine.Graphics;

namespace Zq.Engine.Tests.Graphics;

public class TextureTests
{
    [Fact]
    public void DecodedColoursOfClearPixelsSurvive()
    {
        // Half clear and wholly clear: multiplying by alpha and back would lose both colours.
        byte[] pixels = [200, 100, 50, 3, 10, 20, 30, 0];
        using var bitmap = new SKBitmap(new SKImageInfo(2, 1, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        pixels.CopyTo(bitmap.GetPixelSpan());
        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        using var texture = Texture.Decode(png.AsSpan(), name: "clear")!;
        Assert.Equal(pixels, texture.ReadPixels());
        // Twenty bytes end inside the PNG's first chunk, after the width and before the height.
        Assert.Null(Texture.Decode(png.AsSpan()[..20]));
        Assert.Null(Texture.Decode([1, 2, 3]));

        using var ground = Texture.Decode(png.AsSpan(), mips: true, solid: true)!;
        // With solid, alpha carries no weight: level 1 is the plain mean, (200 + 10) / 2 = 105,
        // then 60 and 40.
        Assert.Equal([105, 60, 40], ground.ReadLevels()[1][..3]);
    }

    [Fact]
    public void AHeaderOfAbsurdSizeIsNoPicture()
    {
        const string png = "iVBORw0KGgoAAAANSUhEUgAAdTAAAHUwCAYAAABmJ/i6AAAAC0lEQVR4nGNggAAAAAgAAbdYc5UAAAAASUVORK5CYII=";
        Assert.Null(Texture.Decode(Convert.FromBase64String(png)));
    }

    [Fact]
    public void SmallerLevelsKeepTheColourOfWhatCanBeSeen()
    {
        // A leaf beside clear black: the edge must not turn dark.
        using var texture = new Texture(2, 1, [0, 200, 0, 255, 0, 0, 0, 0], mips: true);
        // Colour is weighed by alpha, so green stays 200 instead of falling to 100, while alpha is
        // the mean, 127.5, rounded up.
        Assert.Equal(new byte[] { 0, 200, 0, 128 }, texture.ReadLevels()[1]);
    }
}
