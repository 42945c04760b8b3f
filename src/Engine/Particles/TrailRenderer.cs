using System.Numerics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.Engine.Particles;

/// <summary>A band along the way that its object took lately. The texture's u runs from the head (0) to the tail (1).</summary>
public sealed class TrailRenderer : Renderer
{
    /// <summary>The band bends by about so many radians at most from quad to quad, however few frames there were.</summary>
    private const float Bend = 0.2f;

    private static readonly List<Vector3> Path = [];

    private List<Point> _points = [];   // the oldest first
    private double _clock;

    private readonly record struct Point(Vector3 Place, double Born);

    /// <summary>Seconds that a point stays.</summary>
    public float Time { get; set; } = 1;

    /// <summary>Until the object has come so far, the head moves with it and leaves no point behind.</summary>
    public float MinDistance { get; set; } = 0.1f;

    public float HeadWidth { get; set; } = 1;
    public float TailWidth { get; set; }

    /// <summary>From the head (0) to the tail (1); white without.</summary>
    public Gradient? Colors { get; set; }

    /// <summary>Switched off, what is there runs out.</summary>
    public bool Emitting { get; set; } = true;

    public int PointCount => _points.Count;

    public override Bounds Bounds
    {
        get
        {
            var bounds = new Bounds(_points.Count > 0 ? _points[0].Place : Object.Position, default);
            foreach (var point in _points) bounds = bounds.Join(point.Place);
            return bounds with { Extents = bounds.Extents + new Vector3(MathF.Max(HeadWidth, TailWidth)) };
        }
    }

    public void Clear() => _points.Clear();

    internal void Step(float seconds)
    {
        _clock += seconds;
        if (Emitting)
        {
            var head = new Point(Object.Position, _clock);
            if (_points.Count > 1 && Vector3.Distance(_points[^1].Place, _points[^2].Place) <= MinDistance) _points[^1] = head;
            else _points.Add(head);
        }

        // The last point stays beyond its time until the one before it is due: the tail glides between the two.
        var oldest = _clock - Time;
        while (_points.Count > 0 && _points[Math.Min(1, _points.Count - 1)].Born <= oldest) _points.RemoveAt(0);
    }

    internal override void Collect(View view, SceneDrawList list)
    {
        if (view.ForShadows || _points.Count < 2 || Material is not { Exists: true } material) return;
        var length = Trace(view.Eye);
        if (!(length > 0)) return;

        var corners = list.AddQuads(Path.Count - 1, material, Overrides, view.DepthOf(Path[0]));
        var last = CutAt(0, 0, view);
        for (var i = 1; i < Path.Count; i++)
        {
            var next = CutAt(i, last.U + Vector3.Distance(Path[i - 1], Path[i]) / length, view);
            last.Join(next, corners[((i - 1) * 4)..]);
            last = next;
        }
    }

    private Ribbon CutAt(int i, float along, View view)
    {
        var way = Path[Math.Min(i + 1, Path.Count - 1)] - Path[Math.Max(i - 1, 0)];
        var half = Ribbon.Side(way, Path[i], view) * (float.Lerp(HeadWidth, TailWidth, along) / 2);
        return new Ribbon(Path[i], half, EffectVertex.PackColor(Colors?.At(along) ?? Vector4.One), along);
    }

    /// <summary>Lays a smooth path through the points, from the head and relative to the eye; gives its length.</summary>
    private float Trace(Vector3 eye)
    {
        Path.Clear();
        Path.Add(_points[^1].Place - eye);
        var length = 0f;
        for (var i = _points.Count - 1; i > 0; i--)
        {
            var (from, to) = (_points[i].Place - eye, _points[i - 1].Place - eye);
            var chord = Vector3.Distance(from, to);
            var (leaving, arriving) = (WayAt(i), WayAt(i - 1));
            var pieces = Math.Clamp((int)(Vector3.Distance(leaving, arriving) / Bend) + 1, 1, 12);
            var alive = (float)Math.Min(1, (_points[i].Born - (_clock - Time)) / Math.Max(_points[i].Born - _points[i - 1].Born, 1e-6));
            for (var k = 1; k <= pieces; k++)
            {
                var t = alive * k / pieces;
                var bulge = (leaving * (1 - t) - arriving * t) * (chord * t * (1 - t));
                Path.Add(Vector3.Lerp(from, to, t * t * (3 - 2 * t)) + bulge);
                length += Vector3.Distance(Path[^1], Path[^2]);
            }
        }
        return length;
    }

    /// <summary>Towards the tail.</summary>
    private Vector3 WayAt(int i) => Ribbon.Unit(_points[Math.Max(i - 1, 0)].Place - _points[Math.Min(i + 1, _points.Count - 1)].Place, default);

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        Scene.Trails.Add(this);
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        Scene.Trails.Remove(this);
        Clear();
    }

    protected internal override void OnCloned(CloneMap map)
    {
        base.OnCloned(map);
        _points = [];
    }
}
