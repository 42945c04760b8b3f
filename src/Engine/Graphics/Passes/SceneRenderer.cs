using Zq.Engine.Basics;
using Zq.Engine.Scenes;

namespace Zq.Engine.Graphics;

/// <summary>Shows a scene: each live camera draws what it sees onto the window or into its target.</summary>
public sealed partial class SceneRenderer : IDisposable
{
    private readonly GraphicsDevice _device;
    private readonly Scene _scene;
    private readonly DrawRunner _runner;
    private readonly SceneDrawList _list = new();
    private readonly SceneryCulling _scenery = new();
    private readonly View _view = new();
    private readonly List<Camera> _cameras = [];
    private readonly List<Renderer> _below = [];
    private readonly Mesh _wholeView = new("whole view", [new(-1, -1, 0), new(-1, 3, 0), new(3, -1, 0)], null, [new(0, 0), new(0, 2), new(2, 0)], [0, 1, 2]);

    private RenderTexture? _smoothWindow;
    private ShadowMap? _shadowMap;

    public SceneRenderer(GraphicsDevice device, Scene scene)
    {
        (_device, _scene, _runner) = (device, scene, new DrawRunner(device));
        scene.Output = this;
    }

    public GraphicsDevice Device => _device;

    /// <summary>Samples a pixel of the window: above 1 smooths edges, unless one of its cameras forbids it. Takes effect with the next frame.</summary>
    public int Samples { get; set; } = 1;

    /// <summary>Cameras with a target first, so that others can show their pictures in the same frame.</summary>
    public void DrawCameras()
    {
        _cameras.Clear();
        foreach (var camera in _scene.Cameras.Items)
        {
            var at = _cameras.Count;
            while (at > 0 && Later(_cameras[at - 1], camera)) at--;
            _cameras.Insert(at, camera);
        }
        SmoothWindow();
        Temporary.DropIdle();
        foreach (var camera in _cameras) DrawAlone(camera);
        if (_cameras is [] or [.., { Target: not null }]) ClearWindow();
        if (_smoothWindow == null) return;
        TargetOf(_smoothWindow)!.Show();
        _device.SetTarget(null, _smoothWindow.Width, _smoothWindow.Height);
    }

    private void DrawAlone(Camera camera)
    {
        try
        {
            Draw(camera);
        }
        catch (Exception e)
        {
            Log.Failure("drawing a camera's picture", e, camera.Object);
        }
    }

    /// <summary>Without a camera the interface would be painted over its own last picture.</summary>
    private void ClearWindow()
    {
        _device.SetTarget(null, (int)Camera.WindowSize.X, (int)Camera.WindowSize.Y);
        _device.Clear(Color.Black, 1);
    }

    /// <summary>Makes or drops the place where the window's picture is drawn with several samples.</summary>
    private void SmoothWindow()
    {
        int width = (int)Camera.WindowSize.X, height = (int)Camera.WindowSize.Y, cameras = 0, smooth = 0;
        foreach (var camera in _cameras)
        {
            if (camera.Target != null) continue;
            cameras++;
            if (camera.AllowSmoothing) smooth++;
        }
        var samples = smooth > 0 && smooth == cameras ? Math.Min(Samples, _device.MostSamples) : 1;
        if (_smoothWindow is { } old && (old.Width, old.Height, old.Samples) == (width, height, samples)) return;
        _smoothWindow?.Dispose();
        _smoothWindow = samples > 1 ? new RenderTexture(width, height, samples, "smooth window") : null;
    }

    private static bool Later(Camera a, Camera b) => (a.Target == null, a.Depth).CompareTo((b.Target == null, b.Depth)) > 0;

    /// <summary>
    /// Draws one camera's picture now, with everything as it stands at this moment; with
    /// <paramref name="only"/> nothing but that object and what hangs below it.
    /// </summary>
    public void Draw(Camera camera, SceneObject? only = null)
    {
        if (camera.Target is { Exists: false }) return;
        var target = TargetOf(camera.Target);
        _view.Set(camera, _scene.Atmosphere, Time.Now);
        var shadows = DrawShadows(camera, only);
        _device.SetTarget(target, (int)Camera.WindowSize.X, (int)Camera.WindowSize.Y);
        Clear(camera);
        _list.Clear();
        if (only == null) CollectAll(_view);
        else
        {
            _below.Clear();
            only.GetInChildren(_below);
            foreach (var renderer in _below)
                if (renderer.IsLive) Collect(renderer, _view);
        }
        if (camera.Clear == CameraClear.Sky && _scene.Atmosphere.Sky is { Exists: true } sky) AddSky(sky);
        _list.Sort();
        _runner.Run(_list, _view.Constants, shadows);
        ApplyEffects(camera);
        if (camera.Target != null) target!.Resolve();     // the window's comes once, after all cameras
    }

    /// <summary>
    /// Finds out where the sun's light gets to in this camera's picture, if anything keeps it off at all. Pictures of
    /// single things and those without depth have no shadows.
    /// </summary>
    private SurfaceVariant DrawShadows(Camera camera, SceneObject? only)
    {
        if (_scene.Atmosphere.Sun is not { Shadows: SunShadows.Soft } sun)
        {
            _shadowMap?.Dispose();
            _shadowMap = null;
            return SurfaceVariant.Plain;
        }
        if (only != null || camera.Orthographic || camera.OwnLight != null) return SurfaceVariant.Plain;
        _shadowMap ??= new ShadowMap(_device);
        _shadowMap.Aim(_view, sun);
        _shadowMap.Begin();
        _list.Clear();
        CollectAll(_shadowMap.View, castersOnly: true);
        _list.Sort();
        _runner.Run(_list, _shadowMap.View.Constants, SurfaceVariant.Casting);
        _shadowMap.End();
        return SurfaceVariant.Shaded;
    }

    private RenderTarget? TargetOf(RenderTexture? texture)
    {
        texture ??= _smoothWindow;
        return texture == null ? null : texture.OnGpu ??= new RenderTarget(_device, texture.Texture, texture.Samples, texture.HasDepth);
    }

    private void Clear(Camera camera)
    {
        var size = camera.TargetSize;
        var view = camera.Viewport;
        var (left, bottom) = ((int)MathF.Round(view.X * size.X), (int)MathF.Round(view.Y * size.Y));
        _device.SetViewport(left, bottom, (int)MathF.Round(view.Right * size.X) - left, (int)MathF.Round(view.Bottom * size.Y) - bottom);
        if (camera.Clear == CameraClear.Nothing) return;
        Color? color = camera.Clear == CameraClear.Depth ? null : camera.Background;
        if (view == new Rect(0, 0, 1, 1)) _device.Clear(color, 1);
        else _device.ClearViewport(color, 1);
    }

    private void CollectAll(View view, bool castersOnly = false)
    {
        _scenery.Collect(_scene.Scenery, view, _list);
        foreach (var renderer in _scene.Renderers.Items)
            if (!castersOnly || renderer.CastsShadows) Collect(renderer, view);
    }

    private void Collect(Renderer renderer, View view)
    {
        if ((view.Layers >> renderer.Object.Layer & 1) == 0 || renderer.Materials.Length == 0) return;
        var before = _list.Count;
        try
        {
            var bounds = renderer.Bounds;
            if (view.Sees(bounds.Center - view.Eye, bounds.Extents.Length(), out _)) renderer.Collect(view, _list);
        }
        catch (Exception e)
        {
            _list.CutBack(before);
            Log.Failure($"{renderer.GetType().Name} in drawing", e, renderer.Object);
        }
    }

    /// <summary>Behind everything solid, so that only its visible part is worked out.</summary>
    private void AddSky(Material sky)
    {
        var item = new DrawItem { Mesh = _wholeView, Material = sky, First = _list.InstanceCount, Count = 1 };
        _list.AddInstance() = default;
        _list.Add(item, 0);
    }

    public void Dispose()
    {
        _scene.Output = null;
        _smoothWindow?.Dispose();
        _shadowMap?.Dispose();
        _runner.Dispose();
        _wholeView.Dispose();
        _area.Dispose();
        Temporary.Dispose();
    }
}
