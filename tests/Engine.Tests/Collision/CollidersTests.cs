/*
 * Checks casts of rays and balls against solids placed in a scene, with expected distances worked
 * out from simple geometry or from a plain search. Tests add shapes with a matrix and a layer
 * number, or through a Collider on an object, then cast with a bit mask of layers. They cover
 * facing, distance limits, precision far from the origin, order of hits, and solids that move or
 * are removed.
 */
using System.Numerics;
using Zq.Engine.Collision;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.Engine.Tests.Collision;

public class CollidersTests
{
    /// <summary>
    /// The bit for layer 30, the number the tests pass when they add a floor.
    /// </summary>
    private const uint Ground = 1u << 30;
    private readonly Scene _scene = new();

    /// <summary>A flat square of 2×2 whose front looks up, with a slope in one corner left out.</summary>
    private static Mesh Floor() => new("floor",
        [new(-1, 0, -1), new(-1, 0, 1), new(1, 0, 1), new(1, 0, -1)], null, null, [0, 1, 2, 0, 2, 3]);

    /// <summary>
    /// The floor's corners run so that its normal points up. A negative scale on one axis reverses
    /// that winding, and the cast has to make up for it.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 1)]
    [InlineData(10, 3, 0.5)]
    [InlineData(-10, 1, 4)]     // mirrored: its front still looks up
    [InlineData(-2, 1, -2)]
    [InlineData(4e6, 1, 4e6)]   // too large for the grid
    public void Rays_hit_scaled_and_mirrored_meshes_from_the_front(float x, float y, float z)
    {
        var at = new Vector3(200000, 50, -300000);
        _scene.Colliders.Add(Shape.Of(Floor()), Matrix4x4.CreateScale(x, y, z) * Matrix4x4.CreateTranslation(at), 30);
        // The sign of the scale is dropped so that the point is over the square in the mirrored
        // cases too: three quarters of the way to one edge, half-way to the other, 100 above.
        var inside = at + new Vector3(MathF.Abs(x) * 0.75f, 100, MathF.Abs(z) * 0.5f);
        Assert.True(_scene.Colliders.Raycast(inside, -Vector3.UnitY, 1000, Ground, out var hit));
        Assert.Equal(100, hit.Distance, 3);
        Assert.Equal(1, hit.Normal.Y, 4);
        // Each miss changes one thing: a reach one unit too short, the wrong layers, a start below
        // the floor that meets its back, and a start a tenth beyond the edge.
        Assert.False(_scene.Colliders.Raycast(inside, -Vector3.UnitY, 99, Ground, out _));
        Assert.False(_scene.Colliders.Raycast(inside, -Vector3.UnitY, 1000, ~Ground, out _));
        Assert.False(_scene.Colliders.Raycast(at - new Vector3(0, 10, 0), Vector3.UnitY, 1000, Ground, out _));
        Assert.False(_scene.Colliders.Raycast(at + new Vector3(MathF.Abs(x) * 1.1f, 10, 0), -Vector3.UnitY, 1000, Ground, out _));

        Assert.True(_scene.Colliders.SphereCast(inside, 6, -Vector3.UnitY, 1000, Ground, out hit));
        // The ball touches when its centre is still one radius away: 100 - 6 = 94.
        Assert.Equal(94, hit.Distance, 2);
    }

    [Fact]
    public void Hits_are_as_exact_far_from_the_middle_of_the_world()
    {
        var turned = Matrix4x4.CreateScale(30, 20, 25) * Matrix4x4.CreateFromYawPitchRoll(0.7f, 0.4f, 0.2f);
        // Floats of this size are about 0.03 apart, so working in world coordinates would be too
        // coarse for the three decimals compared below.
        var far = new Vector3(300_000, 100, -280_000);
        foreach (var at in new[] { default, far }) _scene.Colliders.Add(Shape.Box(default, Vector3.One), turned * Matrix4x4.CreateTranslation(at), 30);
        // A radius of 0 makes the sphere cast a plain ray, so both kinds are covered.
        foreach (var ball in new[] { 0f, 4 })
        {
            Assert.True(_scene.Colliders.SphereCast(new Vector3(5, 90, 3), ball, new Vector3(-0.1f, -1, 0.1f), float.PositiveInfinity, Ground, out var near));
            Assert.True(_scene.Colliders.SphereCast(far + new Vector3(5, 90, 3), ball, new Vector3(-0.1f, -1, 0.1f),
                float.PositiveInfinity, Ground, out var hit));
            Assert.Equal(near.Distance, hit.Distance, 3);
        }
    }

    [Fact]
    public void All_hits_come_in_order_and_removed_solids_are_gone()
    {
        // Added out of order on purpose: from a height of 100 the floors at 40, 20 and 0 are 60,
        // 80 and 100 away, and the hits must come in that order.
        var floors = new[] { 0f, 40, 20 }
            .Select(h => _scene.Colliders.Add(Shape.Of(Floor()), Matrix4x4.CreateScale(600) * Matrix4x4.CreateTranslation(0, h, 0), 30)).ToArray();
        var hits = new List<RayHit>();
        _scene.Colliders.RaycastAll(new Vector3(510, 100, 3), -Vector3.UnitY, 200, Ground, hits);
        Assert.Equal([60, 80, 100], hits.Select(h => MathF.Round(h.Distance)));
        _scene.Colliders.Remove(floors[1]);
        Assert.True(_scene.Colliders.Linecast(new Vector3(-550, 90, 0), new Vector3(550, -1, 0), Ground));
        // This segment ends at 21, just above the floor at 20, and would have crossed the removed
        // one at 40.
        Assert.False(_scene.Colliders.Linecast(new Vector3(-550, 90, 0), new Vector3(550, 21, 0), Ground));
    }

    /// <summary>The tree must find what trying every triangle finds.</summary>
    [Fact]
    public void Rays_and_balls_agree_with_a_search_over_all_triangles()
    {
        // A fixed seed gives the same triangles and rays on each run, so a failure can be
        // repeated.
        var random = new Random(7);
        Vector3 Point(float size) => new((random.NextSingle() - 0.5f) * size, (random.NextSingle() - 0.5f) * size, (random.NextSingle() - 0.5f) * size);
        var points = new Vector3[900];
        for (var i = 0; i < points.Length; i += 3)
        {
            points[i] = Point(100);
            points[i + 1] = points[i] + Point(20);
            points[i + 2] = points[i] + Point(20);
        }
        var mesh = new Mesh("soup", points, null, null, [.. Enumerable.Range(0, points.Length)]);
        _scene.Colliders.Add(Shape.Of(mesh), Matrix4x4.Identity, 0);
        for (var n = 0; n < 400; n++)
        {
            var (from, way) = (Point(200), Vector3.Normalize(Point(1)));
            // Even rounds cast a ray, odd ones a ball of radius 3.
            var ball = n % 2 * 3f;
            var best = float.MaxValue;
            for (var i = 0; i < points.Length; i += 3)
            {
                var t = new Triangle { A = points[i], B = points[i + 1], C = points[i + 2] };
                if (ball == 0 ? Sweep.Ray(from, way, t, out var at) : Sweep.Ball(from, way, ball, t, out at, out _)) best = MathF.Min(best, at);
            }
            var found = _scene.Colliders.SphereCast(from, ball, way, 500, 1, out var hit);
            // Sweep has no limit on distance, so a nearest triangle beyond 500 counts as a miss,
            // like the cast with its reach of 500.
            Assert.Equal(best < 500, found);
            if (found) Assert.Equal(best, hit.Distance, 2);
        }
    }

    [Fact]
    public void Simple_shapes_follow_their_objects()
    {
        var o = new SceneObject("person", null, _scene) { Layer = 3 };
        var collider = o.Add<Collider>();
        collider.Shape = Shape.Box(new Vector3(0, 23, 0), new Vector3(14, 46, 14));
        Assert.True(_scene.Colliders.Raycast(new Vector3(-100, 40, 0), Vector3.UnitX, 200, 1 << 3, out var hit));
        Assert.Same(o, hit.Object);
        // The box is 14 wide around x = 0, so its near side is at -7 and the distance is 93.
        Assert.InRange(hit.Distance, 92, 94);
        // Moving the object alone must take the solid along, leaving its old place empty.
        o.Position = new Vector3(0, 0, 1000);
        Assert.False(_scene.Colliders.Linecast(new Vector3(-100, 40, 0), new Vector3(100, 40, 0), uint.MaxValue));
        collider.Shape = Shape.Box(default, new Vector3(20, 2, 20));
        o.LocalScale = new Vector3(2, 1, 1);
        Assert.True(_scene.Colliders.SphereCast(new Vector3(-100, 0, 1000), 5, Vector3.UnitX, 200, 1 << 3, out hit));
        // The scale doubles the half width from 10 to 20, and the ball's radius is 5: 100 - 20 - 5
        // = 75.
        Assert.Equal(75, hit.Distance, 3);
        o.Destroy();
        // Destroyed objects are dealt with here, after which the solid must be gone from the scene
        // too.
        _scene.FlushDestroyed();
        Assert.Equal(0, _scene.Colliders.Count);
    }
}
