/*
 * Draws small scenes through a hidden OpenGL window and checks the renderer by single pixels, draw
 * calls and buffer counts that can be worked out by hand. The constructor sets up window, scene,
 * renderer, camera and sun; Show and Figure put things before the camera, and Draw renders one
 * frame and returns its RGBA bytes, which At reads from the top left. The scene must be the
 * current one before objects are made, since they are created without naming a scene. On disposal
 * the window also asserts that OpenGL reported no error, so a test can fail there although its
 * pixels were right.
 */
using System.Numerics;
using Zq.Engine.Animation;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.UI;

namespace Zq.Engine.Tests.Graphics;

/// <summary>Small pictures on software GL, judged by a few of their pixels.</summary>
public class SceneRendererTests : IDisposable
{
    /// <summary>
    /// Side of the square window in pixels. The pixel places in the tests are worked out for 128
    /// and a view of 60 degrees, so another size would move them all.
    /// </summary>
    private const int Size = 128;

    // Far from the middle of the world, where a float's steps are 1/32.
    private static readonly Vector3 Home = new(300_000, 120, -280_000);

    private readonly Offscreen _screen = new(Size, Size);
    /// <summary>
    /// Field initializers run before the constructor body, so this scene is already current when
    /// the camera and the sun are made there.
    /// </summary>
    private readonly Scene _scene = Scene.Current = new Scene();
    private readonly SceneRenderer _renderer;
    private readonly Camera _camera;

    /// <summary>All of them once more, the way a graphics card draws them.</summary>
    public sealed class OnACard : SceneRendererTests
    {
        /// <summary>
        /// The base constructor runs first, so the device and the renderer exist already when the
        /// device is switched over. The inherited tests then run again on this class, with the same
        /// expected pixels.
        /// </summary>
        public OnACard() => _screen.Device.ActAsCard();
    }

    public SceneRendererTests()
    {
        Assets.AddSource(typeof(SceneRendererTests).Assembly);
        _renderer = new SceneRenderer(_screen.Device, _scene);
        // A static value, so it is set anew for each test; it has to agree with the size of the
        // hidden window, or the picture's proportions and the pixel places would be off.
        Camera.WindowSize = new Vector2(Size);
        _camera = new SceneObject("camera").Add<Camera>();
        (_camera.Near, _camera.Far, _camera.Clear, _camera.Background) = (2, 2000, CameraClear.Color, Color.Black);
        _camera.Object.Position = Home;
        new SceneObject("sun").Add<SunLight>();     // shines along z, like the camera
    }

    public void Dispose()
    {
        // Goes from the inside out: the scene and the renderer let go of their things while the
        // device still lives. The screen comes last because it checks for OpenGL errors before it
        // closes, and so catches those made while cleaning up as well.
        _scene.Clear();
        _renderer.Dispose();
        _screen.Dispose();
        GC.SuppressFinalize(this);
    }

    private byte[] Draw(string name)
    {
        // Draw calls are counted per frame, so a test that reads DrawCalls after this method sees
        // the count of this one picture.
        _screen.Device.BeginFrame();
        _renderer.DrawCameras();
        return _screen.Read(name);
    }

    private static (int R, int G, int B) At(byte[] picture, int x, int y) => Offscreen.At(picture, Size, x, y);

    /// <summary>A square of 2×2 whose front looks at the camera.</summary>
    private static Mesh Square() => new("square", [new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0), new(1, -1, 0)],
        null, [new(0, 0), new(0, 1), new(1, 1), new(1, 0)], [0, 1, 2, 0, 2, 3]);

    /// <summary>
    /// Makes a new material on each call. Tests that want several things to share a draw must
    /// therefore call it once and pass the same material around.
    /// </summary>
    private static Material Paint(Color color, string shader = "Test/Plain") => new(shader) { Color = color };

    /// <summary>
    /// The place is counted from the camera, and scale is half the width, as the square reaches
    /// from -1 to 1. At depth z the view reaches 0.577 z to each side, so x lands on pixel 64 +
    /// 110.85 x / z: a thing at x = -40, z = 100 stands around pixel 20.
    /// </summary>
    private MeshRenderer Show(Material material, Vector3 at, float scale, Mesh? mesh = null)
    {
        var o = new SceneObject("thing") { LocalPosition = Home + at, LocalScale = new Vector3(scale) };
        var renderer = o.Add<MeshRenderer>();
        (renderer.Mesh, renderer.Material) = (mesh ?? Square(), material);
        return renderer;
    }

    [Fact]
    public void Solid_things_hide_by_depth_and_clear_ones_blend_from_back_to_front()
    {
        // Reaches 200 to each side where the view reaches only 173, so green fills the picture and
        // lies behind everything else.
        Show(Paint(new Color(0, 1, 0)), new Vector3(0, 0, 300), 200);
        Show(Paint(new Color(1, 0, 0)), new Vector3(-60, 0, 200), 50);
        // Added in the wrong order: the nearer blue lies over the farther white.
        Show(Paint(new Color(0, 0, 1, 0.5f), "Test/Clear"), new Vector3(10, 0, 100), 10);
        Show(Paint(new Color(1, 1, 1, 0.5f), "Test/Clear"), new Vector3(20, 0, 150), 20);
        // Glow adds to what is there instead of covering it: (0, 1, 0) plus (½, 0, 0) gives the
        // (128, 255, 0) expected at row 104, which lies below the middle because y is -35.
        Show(Paint(new Color(0.5f, 0, 0), "Test/Glow"), new Vector3(0, -35, 100), 12);
        var picture = Draw("order");
        Assert.Equal((255, 0, 0), At(picture, 30, 64));
        Assert.Equal((0, 255, 0), At(picture, 110, 20));
        var (r, g, b) = At(picture, 75, 64);
        Assert.InRange(r, 60, 68);      // (0,1,0) → half white (½,1,½) → half blue (¼,½,¾)
        Assert.InRange(g, 124, 131);
        Assert.InRange(b, 187, 195);
        Assert.Equal((128, 255, 0), At(picture, 64, 104));
    }

    [Fact]
    public void Clear_scenery_takes_its_turn_among_other_clear_things()
    {
        var (mesh, blue) = (Square(), Paint(new Color(0, 0, 1, 0.5f), "Test/Clear"));
        // Each square is scaled by its own distance, so both fill the view. They share mesh and
        // material, yet may not be drawn in one go here, because the red thing at 150 has to be
        // blended between the one at 200 and the one at 100.
        foreach (var z in new[] { 100f, 200 })
            _scene.Scenery.Add(mesh, 0, blue, Matrix4x4.CreateScale(z) * Matrix4x4.CreateTranslation(Home + new Vector3(0, 0, z)));
        Show(Paint(new Color(1, 0, 0, 0.5f), "Test/Clear"), new Vector3(0, 0, 150), 10);
        var (r, _, b) = At(Draw("clear scenery"), 64, 64);
        Assert.InRange(r, 60, 68);      // half blue (0,0,½) → half red (½,0,¼) → half blue (¼,0,⅝)
        Assert.InRange(b, 155, 163);
    }

    [Fact]
    public void Mirrored_and_turned_things_show_their_front_and_hidden_layers_nothing()
    {
        var mirrored = Show(Paint(new Color(1, 0, 0)), new Vector3(-40, 0, 100), 10);
        // A negative scale on one axis reverses the winding of the triangles. Unless the renderer
        // allows for that, the front would count as a back and be left out.
        mirrored.Object.LocalScale = new Vector3(-10, 10, 10);
        var turned = Show(Paint(new Color(0, 1, 0)), new Vector3(0, 0, 100), 10);
        // Half a turn shows the camera the back of the square, which must not be drawn, so the
        // middle stays black.
        turned.Object.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI);
        var hidden = Show(Paint(new Color(0, 0, 1)), new Vector3(40, 0, 100), 10);
        hidden.Object.Layer = 5;
        // One bit for each layer: this mask has all bits but number 5, the layer of the blue
        // thing, which would otherwise show around pixel 108.
        _camera.Layers = ~(1u << 5);
        var picture = Draw("sides");
        Assert.Equal((255, 0, 0), At(picture, 20, 64));
        Assert.Equal((0, 0, 0), At(picture, 64, 64));
        Assert.Equal((0, 0, 0), At(picture, 108, 64));
    }

    /// <summary>The refined and the plain model of a figure stand at one place while one replaces the other.</summary>
    [Fact]
    public void Two_things_that_replace_each_other_leave_no_hole()
    {
        var going = Show(Paint(new Color(1, 0, 0)), new Vector3(0, 0, 100), 100);
        var coming = Show(Paint(new Color(0, 1, 0)), new Vector3(0, 0, 100.5f), 100);
        going.Overrides = new PropertyBlock();
        // The first pair of numbers is the range of distances in which a thing appears, the second
        // the one in which it vanishes. At 100, halfway between 80 and 120, red has half gone and
        // green has half come.
        going.Overrides.SetVector("_Fade", new Vector4(-2, -1, 80, 120));
        coming.Overrides = new PropertyBlock();
        coming.Overrides.SetVector("_Fade", new Vector4(80, 120, 1e9f, 2e9f));
        // Makes both measure the distance to the same object. By its own place at 100.5 the green
        // one would be at 20.5 / 40 = 51 % instead of 50 %, and the two patterns would no longer
        // complete each other.
        coming.FadeAnchor = going.Object;
        var picture = Draw("replace");
        var red = 0;
        for (var i = 0; i < picture.Length; i += 4)
        {
            // Each pixel must be wholly red or wholly green. A hole would give 0 here, and the sum
            // is never a blend that passes by chance, since the count below takes in only full
            // red.
            Assert.Equal(255, picture[i] + picture[i + 1]);
            red += picture[i] / 255;
        }
        Assert.InRange(red, Size * Size * 0.45, Size * Size * 0.55);
    }

    [Fact]
    public void Scenery_outside_the_view_or_switched_off_is_not_drawn_and_the_rest_in_one_call()
    {
        var (mesh, material) = (Square(), Paint(new Color(1, 0, 0)));
        Matrix4x4 Place(float x, float z) => Matrix4x4.CreateScale(10) * Matrix4x4.CreateTranslation(Home + new Vector3(x, 0, z));
        // The places run from x = -40 to 38, so with a half width of 10 the last piece ends at 48.
        for (var i = 0; i < 40; i++) _scene.Scenery.Add(mesh, 0, material, Place(-40 + i * 2, 100));
        // Covers x from 35 to 55. Pixel 120 looks at about x = 51, where no other piece reaches,
        // so it turns red only if the hidden piece is drawn.
        var off = _scene.Scenery.Add(mesh, 0, material, Place(45, 100));
        _scene.Scenery.SetVisible(off, false);
        // Stands behind the camera, so only the test against the view can leave it out.
        _scene.Scenery.Add(mesh, 0, material, Place(0, -100));
        var picture = Draw("scenery");
        Assert.Equal(1, _screen.Device.DrawCalls);
        Assert.Equal((255, 0, 0), At(picture, 20, 64));
        Assert.Equal((0, 0, 0), At(picture, 120, 64));
    }

    [Fact]
    public void Fog_and_sky_meet()
    {
        var air = _scene.Atmosphere;
        (air.Fog, air.FogStart, air.FogEnd, air.FogColor) = (true, 100, 300, new Color(0, 0, 1));
        air.Sky = new Material("Test/Sky") { Color = new Color(0, 1, 0) };
        _camera.Clear = CameraClear.Sky;
        // Its depth of 200 is halfway through the fog from 100 to 300, hence half red and half
        // blue. Fog goes by depth along the view: the straight way to pixel 20 is about 215 long
        // and would leave red at only 108.
        Show(Paint(new Color(1, 0, 0)), new Vector3(-100, 0, 200), 60);
        // Lies beyond the end of the fog at 300, so nothing of its red is left.
        Show(Paint(new Color(1, 0, 0)), new Vector3(150, 0, 310), 100);
        var picture = Draw("fog");
        Assert.Equal((0, 255, 0), At(picture, 64, 4));
        var (r, _, b) = At(picture, 20, 64);
        Assert.InRange(r, 124, 131);
        Assert.InRange(b, 124, 131);
        Assert.Equal((0, 0, 255), At(picture, 100, 64));
        // 0.4 × 255 = 102. The globals are static and outlive this scene, so the loop ends with 1,
        // which gives the same full green that the first draw above expects.
        foreach (var (dusk, green) in new[] { (0.4f, 102), (1, 255) })     // a global value that nobody had set at the first draw
        {
            Shader.Globals.SetFloat("_TestDusk", dusk);
            Assert.Equal((0, green, 0), At(Draw("dusk"), 64, 4));
        }
    }

    /// <summary>A sheet of which one half is cut out hangs before a wall, in the slanting light of a sun that may cast shadows or not.</summary>
    [Fact]
    public void Shadows_fall_where_the_sun_throws_them_and_cost_nothing_when_off()
    {
        var sun = _scene.Atmosphere.Sun!;
        // Turns the light to the right, by tan 0.35 = 0.365 for each step in depth. From the sheet
        // at 100 to the wall at 300 the shadow moves by 73, so a whole sheet would darken the wall
        // from x = 48 to 98, or pixels 82 to 100.
        sun.Object.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 0.35f);
        // Without ambient light a shadow is pure black and can be compared exactly.
        _scene.Atmosphere.Ambient = Color.Black;
        Show(new Material("Test/Shadowed"), new Vector3(0, 0, 300), 180);
        // The left texel has no alpha and falls below the cutoff of 0.5, so only the right half of
        // the sheet is seen and throws a shadow.
        var half = new Material("Test/Shadowed") { MainTexture = new Texture(2, 1, [255, 255, 255, 0, 255, 255, 255, 255], filter: Filter.Point) };
        half.SetFloat("_Cutoff", 0.5f);
        // The shadow's middle falls on pixel 91. The solid half darkens pixel 96 as it stands and
        // pixel 86 when mirrored, while the cut-out half lets the light through at the other one.
        foreach (var (mirrored, shade, light) in new[] { (false, 96, 86), (true, 86, 96) })
        {
            var sheet = _scene.Scenery.Add(Square(), 0, half,
                Matrix4x4.CreateScale(mirrored ? -25 : 25, 25, 25) * Matrix4x4.CreateTranslation(Home + new Vector3(0, 0, 100)));
            sun.Shadows = SunShadows.Soft;
            var picture = Draw($"shadow {mirrored}");
            Assert.Equal((0, 0, 0), At(picture, shade, 64));
            Assert.InRange(At(picture, light, 64).R, 200, 255);
            Assert.InRange(At(picture, 110, 64).R, 200, 255);
            sun.Shadows = SunShadows.Off;
            picture = Draw($"no shadow {mirrored}");
            // One call for the wall and one for the sheet; a pass for shadows would add to them.
            Assert.Equal(2, _screen.Device.DrawCalls);
            Assert.InRange(At(picture, shade, 64).R, 200, 255);
            _scene.Scenery.Remove(sheet);
        }
    }

    /// <summary>The way of the small figures in windows and of the far figures' cards.</summary>
    [Fact]
    public void One_figure_drawn_now_into_a_part_of_a_clear_picture_shows_in_the_interface()
    {
        var figure = Figure(out var player);
        // Stands at the figure's depth and is far wider than the view, so it would colour the
        // whole viewport blue if Render drew more than the object it was given.
        var other = Show(Paint(new Color(0, 0, 1)), new Vector3(0, 0, 100), 100);
        using var target = new RenderTexture(64, 32, samples: 4);
        // Keeps the camera out of the ordinary drawing of all cameras; Render still works when
        // called directly.
        _camera.Enabled = false;
        (_camera.Target, _camera.Background, _camera.Viewport) = (target, Color.Clear, new Rect(0.5f, 0, 0.5f, 1));
        (_camera.Orthographic, _camera.OrthographicSize) = (true, 20);
        // The viewport is the right half of the target, 32 × 32 pixels. The figure is 40 high and
        // the view reaches 20 up and down, so the figure just fills it from bottom to top.
        _camera.Render(figure);
        Assert.True(other.Object.Exists);

        _screen.Device.BeginFrame();
        _screen.Device.SetTarget(null, Size, Size);
        _screen.Device.Clear(new Color(0, 1, 0), 1);
        var gui = new GuiHost(_scene, _screen.Device);
        // The 64 × 32 target is shown at twice its size, so its right half covers columns 64 to
        // 127 and the post, 8 of 40 wide, about columns 90 to 102. Column 70 is inside the
        // viewport but beside the post, where the clear background must let the green through.
        new SceneObject("window").Add<Shown>().Picture = target.Texture;
        gui.Run(Size, Size);
        var picture = _screen.Read("figure");
        Assert.Equal((0, 255, 0), At(picture, 32, 64));     // the left half was never drawn into
        Assert.Equal((0, 255, 0), At(picture, 70, 64));
        Assert.Equal((255, 0, 0), At(picture, 96, 70));
        gui.Dispose();
        // The using above disposes it once more at the end of the test, so a second call has to be
        // harmless.
        target.Dispose();
        _camera.Render(other.Object);       // not onto the window instead
        Assert.Equal(picture, _screen.Read("figure"));
        Assert.True(player.Exists);
    }

    private sealed class Shown : Component, IGuiPass
    {
        public Texture? Picture;
        public void OnGui() => Gui.DrawTexture(new Rect(0, 32, 128, 64), Picture!);
    }

    /// <summary>A post of two joints whose upper half a clip bends; drawn before and after.</summary>
    [Fact]
    public void A_skinned_part_follows_its_clip()
    {
        Figure(out var player);
        var straight = Draw("figure straight");
        Assert.Equal((255, 0, 0), At(straight, 64, 45));
        Assert.Equal((0, 0, 0), At(straight, 80, 62));
        var bend = new Clip("bend");
        // A quarter turn clockwise about the joint at the post's middle: what stood straight up
        // from there now points right. Pixel (64, 45) loses its red, and pixel (80, 62) gains it.
        bend.SetRotation("top", [0], [Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -MathF.PI / 2)]);
        player.Play(bend, true);
        // Draw only renders, so the clip's pose has to be brought to the joints beforehand.
        _scene.Animate();
        var bent = Draw("figure bent");
        Assert.Equal((0, 0, 0), At(bent, 64, 45));
        Assert.Equal((255, 0, 0), At(bent, 80, 62));
    }

    private static SceneObject Figure(out ClipPlayer player)
    {
        var root = new SceneObject("figure") { LocalPosition = Home + new Vector3(0, -20, 100) };
        var top = new SceneObject("top", root) { LocalPosition = new Vector3(0, 20, 0) };
        // The four corners at height 20 are in fact two pairs at the same places, one for each
        // half, so each half follows its own joint without stretching.
        Vector3[] positions = [new(-4, 0, 0), new(4, 0, 0), new(-4, 20, 0), new(4, 20, 0), new(-4, 20, 0), new(4, 20, 0), new(-4, 40, 0), new(4, 40, 0)];
        var mesh = new Mesh("post", positions, null, null, [0, 2, 3, 0, 3, 1, 4, 6, 7, 4, 7, 5]);
        VertexJoints low = new(0, 0, 0, 0, Vector4.UnitX), high = new(1, 0, 0, 0, Vector4.UnitX);
        // The second matrix takes the upper half from the mesh's space into that of its joint,
        // which sits 20 higher. Left out, that half would be drawn 20 too high.
        mesh.SetSkin([low, low, low, low, high, high, high, high], [Matrix4x4.Identity, Matrix4x4.CreateTranslation(0, -20, 0)]);
        var part = new SceneObject("part", root).Add<SkinnedRenderer>();
        (part.Mesh, part.Bones, part.Material) = (mesh, [root, top], Paint(new Color(1, 0, 0)));
        player = root.Add<ClipPlayer>();
        // Comes after the joints are in the tree under root, since the clip names the one it
        // turns, "top".
        player.Bind();
        return root;
    }

    private sealed class Spark : Renderer
    {
        public override Bounds Bounds => new(Object.Position, new Vector3(20));

        internal override void Collect(View view, SceneDrawList list)
        {
            // Corners are given relative to the eye. Near Home a float could place them only in
            // steps of 1/32; the difference is small and keeps its precision.
            var at = Object.Position - view.Eye;
            var quad = list.AddQuads(1, Material!, Overrides, view.DepthOf(at));
            // Goes around the square: (-, -), (+, -), (+, +), (-, +).
            for (var i = 0; i < 4; i++)
                quad[i] = new EffectVertex
                {
                    Position = at + new Vector3(i is 1 or 2 ? 10 : -10, i > 1 ? 10 : -10, 0), Color = EffectVertex.PackColor(new Color(0, 0, 1)),
                };
        }
    }

    /// <summary>Paints the lower left quarter with the cube's +Y face.</summary>
    private sealed class Corner : Component, ICameraEffect
    {
        public readonly Material Material = new("Test/Around");

        /// <summary>
        /// The rectangle is in shares of the target, counted from the lower left. The target is the
        /// camera's own, so the same effect serves the window and a render texture.
        /// </summary>
        public void Apply(SceneRenderer renderer, Camera camera) => renderer.Paint(Material, camera.Target, [new Rect(0, 0, 0.5f, 0.5f)]);
    }

    [Fact]
    public void Quads_made_for_one_picture_share_a_draw_and_effects_paint_over_it()
    {
        Show(Paint(new Color(1, 0, 0)), new Vector3(-40, 0, 100), 10);
        var glitter = new Material("Test/Spark");
        for (var i = 0; i < 3; i++)
        {
            var spark = new SceneObject("spark") { LocalPosition = Home + new Vector3(i * 20, 0, 100) }.Add<Spark>();
            spark.Material = glitter;
        }
        var picture = Draw("sparks");
        // One call for the red square and one for all three sparks, which share a material.
        Assert.Equal(2, _screen.Device.DrawCalls);
        Assert.Equal((255, 0, 0), At(picture, 20, 64));
        Assert.Equal((0, 0, 255), At(picture, 64, 64));
        Assert.Equal((0, 0, 255), At(picture, 108, 64));

        // Face number n gets a green of 10 n. The +Y face is number 2 in a cube map, so the
        // painted corner must show 20.
        using var cube = Texture.Cube([.. Enumerable.Range(0, 6).Select(face => new Texture(1, 1, [0, (byte)(10 * face), 0, 255]))]);
        var paint = _camera.Object.Add<Corner>().Material;
        paint.SetTexture("_Around", cube);
        paint.SetVector("_Way", Vector4.UnitY);
        picture = Draw("effects");
        Assert.Equal((0, 20, 0), At(picture, 20, 66));
        // Just above the middle row, so the effect must leave the red square as it was; at row 66
        // the same square is painted over.
        Assert.Equal((255, 0, 0), At(picture, 20, 61));
        Assert.Equal((0, 0, 255), At(picture, 66, 66));
    }

    [Fact]
    public void Ten_thousand_things_leave_nothing_on_the_card()
    {
        Show(Paint(Color.White), new Vector3(0, 0, 100), 1);
        Draw("one");
        // Taken after a first draw, so that buffers the renderer keeps for itself are already part
        // of the count.
        var before = Buffers();
        for (var round = 0; round < 2; round++)
        {
            var meshes = Enumerable.Range(0, 100).Select(_ => Square()).ToArray();
            var material = Paint(new Color(1, 0, 0));
            var holder = new SceneObject("holder") { LocalPosition = Home + new Vector3(0, 0, 100) };
            for (var i = 0; i < 10_000; i++)
            {
                var renderer = new SceneObject("thing", holder).Add<MeshRenderer>();
                (renderer.Mesh, renderer.Material) = (meshes[i % 100], material);
            }
            Draw("many");
            // Asks for at least two new buffers for each of the 100 meshes, which shows that they
            // really reached the card before their removal is tested.
            Assert.True(Buffers() >= before + 200);
            meshes[7].Dispose();
            Draw("many without one");   // renderers that still refer to it are skipped
            holder.Destroy();
            _scene.FlushDestroyed();
            foreach (var mesh in meshes) mesh.Dispose();
            // The count below is taken only after a new frame has begun, so buffers that are let
            // go at that point count as freed too.
            _screen.Device.BeginFrame();
        }
        Assert.Equal(before, Buffers());
    }

    /// <summary>
    /// Asks OpenGL about each name from 1 to 2000. This relies on names being handed out from small
    /// numbers upwards; a buffer with a higher name would be missed.
    /// </summary>
    private int Buffers() => Enumerable.Range(1, 2000).Count(name => _screen.Device.Gl.IsBuffer((uint)name));

    /// <summary>Colours along a slanted edge: two without smoothing, more with it.</summary>
    [Fact]
    public void Several_samples_smooth_the_window_unless_a_camera_forbids_them()
    {
        Show(Paint(Color.White), new Vector3(0, 0, 100), 30).Object.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, 0.3f);
        foreach (var (samples, allowed, smooth) in new[] { (1, true, false), (4, true, true), (4, false, false), (4, true, true), (1, true, false) })
        {
            (_renderer.Samples, _camera.AllowSmoothing) = (samples, allowed);
            var picture = Draw($"edge {samples} {allowed}");
            // Without smoothing a pixel is either white or black. Smoothing adds greys where the
            // edge crosses a pixel, so more than two colours mean it was on.
            var colors = Enumerable.Range(0, Size * Size).Select(i => At(picture, i % Size, i / Size)).Distinct().Count();
            Assert.Equal(smooth, colors > 2);
        }
    }

    /// <summary>The card's memory for one frame's values is used up every few frames.</summary>
    [Fact]
    public void Every_frame_shows_the_same_picture()
    {
        var air = _scene.Atmosphere;
        (air.Fog, air.FogColor, air.FogStart, air.FogEnd) = (true, new Color(0, 0, 1), 0, 400);
        // Fills 50 columns and 30 rows. Each thing has a material of its own whose red grows with
        // i, so values mixed up between distant things change the picture.
        for (var i = 0; i < 1500; i++) Show(Paint(new Color(i / 1500f, 1, 0)), new Vector3(i % 50 * 2 - 49, i / 50 * 2 - 29, 200), 0.9f);
        var first = Draw("first frame");
        for (var frame = 0; frame < 60; frame++)
        {
            Show(Paint(Color.White), new Vector3(-49, -29, 201), 0.5f);   // hidden behind the first, so that no frame's values lie like the last one's
            Assert.Equal(first, Draw("later frame"));
        }
    }

    [Fact]
    public void Effects_of_two_cameras_make_no_garbage()
    {
        using var target = new RenderTexture(32, 32);
        var preview = new SceneObject("preview").Add<Camera>();
        preview.Target = target;
        preview.Object.Add<Corner>();
        _camera.Object.Add<Corner>();
        // Lets everything that is made at first use come into being before the measuring starts.
        Draw("two effects");
        Assert.InRange(Garbage.Of(() => _renderer.DrawCameras()), 0, 1000);
    }

    [Fact]
    public void A_broken_renderer_fails_alone_and_is_logged_once()
    {
        var mesh = Square();
        // Four joints but no matrices to go with them, and the renderer gets no bones either: this
        // is the part that has to fail without stopping the others.
        mesh.SetSkin(new VertexJoints[4], []);
        var broken = new SceneObject("broken") { LocalPosition = Home }.Add<SkinnedRenderer>();
        (broken.Mesh, broken.Material) = (mesh, Paint(Color.White));
        var shrunk = Show(Paint(Color.White), new Vector3(0, 0, 50), 10).Mesh!;
        // Two vertices cannot carry the old indices, so the mesh drops its triangles. Otherwise
        // this white thing at 50 would hide the red one at 100.
        shrunk.SetVertices(new Vector3[2]);
        Assert.Empty(shrunk.Triangles.ToArray());
        Show(Paint(new Color(1, 0, 0)), new Vector3(0, 0, 100), 10);

        // Failures are logged once only, so one remembered from before would keep the count at 0.
        Log.ForgetFailures();
        var errors = 0;
        void Count(LogLevel level, string text) => errors += level == LogLevel.Error ? 1 : 0;
        Log.Written += Count;
        for (var i = 0; i < 3; i++) Assert.Equal((255, 0, 0), At(Draw("beside a broken one"), 64, 64));
        Log.Written -= Count;
        Assert.Equal(1, errors);

        _camera.Enabled = false;
        // The last picture was red here, so black shows that the window is cleared even when no
        // camera draws.
        Assert.Equal((0, 0, 0), At(Draw("no camera"), 64, 64));
    }

    /// <summary>Two lines before a board that stands nearer, yet sorts behind them.</summary>
    private sealed class Sign : QuadRenderer
    {
        public Text3D Text = null!;
        public Material Board = null!;

        protected override void Fill(Quads quads)
        {
            // The width of one pixel at depth 1, for a view of 60 degrees. Multiplied by the depth
            // it gives sheets whose unit is one screen pixel, so the text starts 40 pixels below
            // the middle.
            var pixel = 2 * MathF.Tan(MathF.PI / 6) / Size;
            quads.Text(Material!, Sheet.Facing(Home + new Vector3(0, -40 * 128 * pixel, 128), Quaternion.Identity, 128 * pixel), Text,
                new Color(0, 1, 0), topLines: 1, topColor: new Color(1, 0, 0));
            // The order of -1 puts the board behind the text although its depth of 64 is half of
            // the text's 128.
            quads.Picture(Board, Sheet.Facing(Home + new Vector3(0, 0, 64), Quaternion.Identity, 64 * pixel),
                new Rect(-50, -50, 100, 100), new Color(0, 0, 1), -1);
        }
    }

    [Fact]
    public void TextStandsUprightOverWhatSortsBeforeItAlsoAfterItsLettersHaveMoved()
    {
        using var font = new Font3D(bold: false);
        var sign = new SceneObject("sign").Add<Sign>();
        (sign.Material, sign.Board, sign.Text) = (new Material("Engine/Sprite"), new Material("Engine/Sprite"), new Text3D(font));
        sign.Text.Set("■\n▲", 40);
        Draw("text-first");

        var (first, huge) = (font.Texture, new Text3D(font));
        // Too big for the present texture, so the font has to take another one and the sign's
        // letters get new places in it. The sign must notice this at its next draw.
        huge.Set("国", 400);
        huge.Letters();
        Time.Advance(0.01f);
        Assert.Single(huge.Letters().ToArray());
        Assert.NotSame(first, font.Texture);
        var picture = Draw("text");
        // The square of the upper line is red. At row 94 the triangle is wide enough to reach
        // column 56, while at row 74, near its tip, column 54 still shows the board; upside down
        // this would not hold.
        Assert.Equal([(255, 0, 0), (0, 255, 0), (0, 0, 255)], [At(picture, 64, 44), At(picture, 56, 94), At(picture, 54, 74)]);
    }

    [Fact]
    public void LettersThatDoNotFitAreLeftOutUntilOthersAreNoLongerDrawn()
    {
        using var font = new Font3D(bold: false);
        var text = new Text3D(font);
        // Plays the given number of frames of 0.01 seconds, asking for the letters in each as
        // drawing would, and returns how many can be shown.
        int Frames(int count)
        {
            for (var i = 0; i < count; i++)
            {
                Time.Advance(0.01f);
                text.Letters();
            }
            return text.Letters().Length;
        }

        text.Set(string.Concat(Enumerable.Range(0x4E00, 1000).Select(code => (char)code)), 300);
        // Letters are made ready a few at a time, so hardly any can be there after the first
        // frame.
        Assert.InRange(Frames(1), 0, 2);
        var (shown, texture) = (Frames(400), font.Texture);
        Assert.InRange(shown, 100, 999);
        // Once the room is full, the same letters stay: neither their number nor the texture may
        // change in 300 further frames, though many are still wanting.
        Assert.Equal((shown, texture), (Frames(300), font.Texture));

        text.Set("AB", 300);
        // The 1000 letters are no longer asked for, so within 1.3 seconds their room must be free
        // for the two new ones.
        Assert.Equal(2, Frames(130));
    }
}
