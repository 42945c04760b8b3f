/*
 * Draws small scenes on an offscreen device and compares pixels read back with the expected
 * colours. The drawing tests share one shader and a unit square of four corners and two triangles,
 * placed by a matrix that goes through a stream buffer into the uniform block. The other tests
 * send pixels to textures and read them again. The Offscreen is created before the objects that
 * use its device, and so is disposed after them.
 */
using System.Numerics;
using Zq.Engine.Graphics;

namespace Zq.Engine.Tests.Graphics;

public class GraphicsDeviceTests
{
    /// <summary>
    /// One source for both stages: with VERTEX defined it is the vertex shader, otherwise the
    /// fragment shader. The corner position doubles as the texture coordinate, so a unit square
    /// shows the whole picture.
    /// </summary>
    private const string Shader = """
        #ifdef VERTEX
        layout(location = 0) in vec2 place;
        out vec2 uv;
        uniform Move { mat4 matrix; };
        void main() { uv = place; gl_Position = matrix * vec4(place, 0, 1); }
        #else
        in vec2 uv;
        out vec4 color;
        uniform sampler2D picture;
        void main() { color = texture(picture, uv); }
        #endif
        """;

    /// <summary>A stripe for each write, many times round the buffer; now and then the card is let catch up.</summary>
    [Fact]
    public void AStreamKeepsWhatIsStillToBeDrawn()
    {
        using var screen = new Offscreen();
        var device = screen.Device;
        using var program = new ShaderProgram(device, "test", Shader);
        // 64 bytes hold a single matrix of 16 floats, yet 64 matrices are written, so the stream
        // must not overwrite one that a pending draw still needs.
        using var uniforms = new StreamBuffer(device, 64);
        using var corners = new GpuBuffer(device);
        corners.Set<Vector2>([new(0, 0), new(1, 0), new(0, 1), new(1, 1)]);
        using var indices = new GpuBuffer(device);
        indices.Set<ushort>([0, 1, 2, 2, 1, 3]);
        using var vertices = new VertexArray(device, indices, shortIndices: true).Point(0, corners, VertexFormat.Float2, 0, 8);
        // Ties the block to slot 3, the same number that BindUniforms uses below.
        program.SetBlock("Move", 3);
        device.SetTarget(null, screen.Width, screen.Height);
        device.Clear(Color.Black, 1);
        device.SetState(RenderState.Overlay);
        device.Use(program);
        // With no texture bound the shader is expected to draw white, the colour checked at the
        // end.
        device.Bind(0, (Texture?)null);
        for (var x = 0; x < 64; x++)
        {
            // Clip space is 2 wide, so 1/32 is one of 64 pixel columns. Stripe x starts at x / 32
            // - 1, which is -1 for the first and 31/32 for the last.
            Span<Matrix4x4> stripe = [Matrix4x4.CreateScale(1 / 32f, 2, 1) * Matrix4x4.CreateTranslation(x / 32f - 1, -1, 0)];
            device.BindUniforms(3, uniforms.Buffer, uniforms.Write<Matrix4x4>(stripe, device.UniformAlignment), 64);
            device.DrawIndexed(vertices, 0, 6);
            // Waits for the card at 0, 20, 40 and 60, so that both finished and pending writes
            // occur while the buffer is reused.
            if (x % 20 == 0) device.Gl.Finish();
        }

        var seen = screen.Read("stripes");
        // A matrix overwritten too early would draw its stripe in another's place and leave a
        // black column here.
        Assert.All(Enumerable.Range(0, 64), x => Assert.Equal((255, 255, 255), Offscreen.At(seen, 64, x, 30)));
    }

    /// <summary>The whole road: stream, uniforms, a target with several samples, then that target as a texture.</summary>
    [Fact]
    public void DrawsThroughATargetOntoTheWindow()
    {
        using var screen = new Offscreen();
        var device = screen.Device;
        // red  green
        // blue white
        using var picture = new Texture(2, 2, [255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 255, 255, 255, 255], filter: Filter.Point, name: "four");
        using var copy = new Texture(32, 32, name: "copy");
        using var target = new RenderTarget(device, copy, samples: 4);
        using var program = new ShaderProgram(device, "test", Shader);
        using var uniforms = new StreamBuffer(device, 1024);
        using var corners = new GpuBuffer(device);
        corners.Set<Vector2>([new(0, 0), new(1, 0), new(0, 1), new(1, 1)]);
        using var indices = new GpuBuffer(device);
        indices.Set<ushort>([0, 1, 2, 2, 1, 3]);
        using var vertices = new VertexArray(device, indices, shortIndices: true).Point(0, corners, VertexFormat.Float2, 0, 8);
        Assert.True(program.SetBlock("Move", 3));
        program.SetSampler("picture", 2);
        // Stretches the unit square from 0..1 to -1..1, which covers the whole target.
        Span<Matrix4x4> fill = [Matrix4x4.CreateScale(2, 2, 1) * Matrix4x4.CreateTranslation(-1, -1, 0)];

        // The first pass draws the picture into the target, the second draws the target's texture
        // to the window; null stands for the window.
        foreach (var (from, to) in new[] { (picture, target), (copy, null) })
        {
            device.BeginFrame();
            device.SetTarget(to, screen.Width, screen.Height);
            device.Clear(Color.Black, 1);
            device.SetState(RenderState.Overlay);
            device.Use(program);
            device.Bind(2, from);
            device.BindUniforms(3, uniforms.Buffer, uniforms.Write<Matrix4x4>(fill, device.UniformAlignment), 64);
            device.DrawIndexed(vertices, 0, 6);
            // The samples have to be resolved into the copy before the next pass reads it as a
            // texture; the window has nothing to resolve.
            to?.Resolve();
        }

        var seen = screen.Read("four colours");
        Assert.Equal((255, 0, 0), Offscreen.At(seen, 64, 10, 10));
        Assert.Equal((0, 255, 0), Offscreen.At(seen, 64, 50, 10));
        Assert.Equal((0, 0, 255), Offscreen.At(seen, 64, 10, 50));
        // Both start with the same red pixel, which shows that drawing through the target has not
        // turned the picture upside down.
        Assert.Equal(seen[..4], copy.ReadPixels()[..4]);
    }

    [Fact]
    public void PixelsComeBackUnchanged()
    {
        var pixels = new byte[200 * 100 * 4];
        // Random bytes in all four channels would reveal swapped channels, altered alpha or
        // rounding on the way.
        new Random(1).NextBytes(pixels);
        using var screen = new Offscreen();
        using var texture = new Texture(200, 100, pixels, mips: true);
        Assert.Equal(pixels, texture.ReadPixels());
        using var again = Texture.FromLevels(200, 100, texture.ReadLevels());
        screen.Device.Bind(0, again);       // now they are on the card alone
        // The levels can be read while they are in main memory; after the upload ReadLevels
        // refuses, while ReadPixels still fetches the pixels from the card.
        Assert.Throws<InvalidOperationException>(again.ReadLevels);
        Assert.Equal(pixels, again.ReadPixels());
    }

    [Fact]
    public void AChangeGoesToItsOwnTexture()
    {
        using var screen = new Offscreen();
        using var page = new GpuTexture(screen.Device, 1, 1);
        using var other = new GpuTexture(screen.Device, 1, 1);
        page.Update(0, 0, 0, 1, 1, [1, 1, 1, 1]);
        screen.Device.Bind(2, other);                   // what drawing does between two changes
        // Update has to bind its own texture first. If it wrote to whatever was bound last, the 9
        // would land in the other one, which must still read 0.
        page.Update(0, 0, 0, 1, 1, [9, 9, 9, 9]);
        Assert.Equal((9, 0), (page.Read()[0], other.Read()[0]));
    }
}
