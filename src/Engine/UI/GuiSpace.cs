using System.Numerics;

namespace Zq.Engine.UI;

/// <summary>
/// Where the coordinates of the running pass lie on the screen: first the origin of the open groups, then the
/// matrix. A group keeps its clip when the matrix changes inside it: a turned picture is cut by its list's view.
/// </summary>
internal sealed class GuiSpace
{
    private readonly List<ClipRegion> _clips = [new()];
    private readonly List<Vector2> _origins = [default];
    private int _depth;
    private Matrix3x2 _matrix = Matrix3x2.Identity;
    private Matrix3x2 _toScreen = Matrix3x2.Identity;

    public ClipRegion Clip => _clips[_depth];
    public int Depth => _depth;
    public ref readonly Matrix3x2 ToScreen => ref _toScreen;

    /// <summary>Nothing is turned, mirrored or scaled: pixels fall on pixels.</summary>
    public bool IsPlain { get; private set; } = true;
    public bool IsUpright { get; private set; } = true;

    public Matrix3x2 Matrix
    {
        get => _matrix;
        set
        {
            _matrix = value;
            Update();
        }
    }

    public void Reset(int width, int height)
    {
        _depth = 0;
        _clips[0].SetBox(new Rect(0, 0, width, height));
        Matrix = Matrix3x2.Identity;
    }

    public void Open(Rect rect)
    {
        var parent = Clip;
        if (++_depth == _clips.Count)
        {
            _clips.Add(new ClipRegion());
            _origins.Add(default);
        }
        _clips[_depth].SetInside(parent, rect, _toScreen);
        _origins[_depth] = _origins[_depth - 1] + rect.Position;
        Update();
    }

    public void Close()
    {
        if (_depth == 0) throw new InvalidOperationException("no group is open");
        _depth--;
        Update();
    }

    public void RotateAround(float degrees, Vector2 pivot) =>
        Matrix = Matrix3x2.CreateRotation(degrees * (MathF.PI / 180), pivot + _origins[_depth]) * _matrix;

    public Vector2 ToGui(Vector2 screen)
    {
        if (IsPlain) return screen - _toScreen.Translation;
        return Matrix3x2.Invert(_toScreen, out var inverse) ? Vector2.Transform(screen, inverse) : default;
    }

    private void Update()
    {
        _toScreen = Matrix3x2.CreateTranslation(_origins[_depth]) * _matrix;
        IsUpright = ClipRegion.IsUpright(_toScreen);
        IsPlain = IsUpright && _toScreen.M11 == 1 && _toScreen.M22 == 1;
    }
}
