/*
 * Serves shared 1 x 1 textures by name; callers only borrow them, since Dispose here releases them
 * all together.
 */
namespace Zq.Engine.Graphics;

/// <summary>One-pixel pictures for textures that a material lacks.</summary>
internal sealed class StandInTextures : IDisposable
{
    private readonly Texture _white = Pixel("white", 255, 255), _grey = Pixel("grey", 128, 255), _black = Pixel("black", 0, 255), _clear = Pixel("clear", 0, 0);
    private Texture? _cube;

    /// <summary>
    /// An unlisted name gives white. The cube is made at its first request, with the one white
    /// pixel on all six faces, and kept for later requests.
    /// </summary>
    public Texture this[string name] => name switch
    {
        "grey" => _grey,
        "black" => _black,
        "clear" => _clear,
        Shader.Cube => _cube ??= Texture.Cube([.. Enumerable.Repeat(_white, 6)], "white cube"),
        _ => _white,
    };

    private static Texture Pixel(string name, byte light, byte alpha) => new(1, 1, [light, light, light, alpha], name: name);

    public void Dispose()
    {
        _white.Dispose();
        _grey.Dispose();
        _black.Dispose();
        _clear.Dispose();
        _cube?.Dispose();
    }
}
