namespace Zq.Engine.Graphics;

/// <summary>
/// A picture that cameras draw into, with its own depth. <see cref="Texture"/> shows the result in materials
/// and in the GUI.
/// </summary>
public sealed class RenderTexture : IDisposable
{
    /// <param name="samples">Above 1 smooths edges; the picture is resolved after each camera.</param>
    public RenderTexture(int width, int height, int samples = 1, string name = "")
    {
        (Width, Height, Samples) = (width, height, samples);
        Texture = Texture.Target(width, height, name);
    }

    public int Width { get; }
    public int Height { get; }
    public int Samples { get; }
    public bool HasDepth { get; init; } = true;
    public Texture Texture { get; }
    public bool Exists => Texture.Exists;

    /// <summary>Made at the first draw.</summary>
    internal RenderTarget? OnGpu;

    /// <summary>Keeps the picture and frees what only drawing into it needs, such as its depths.</summary>
    public void Finish()
    {
        OnGpu?.Dispose();
        OnGpu = null;
    }

    public void Dispose()
    {
        Finish();
        Texture.Dispose();
    }
}
