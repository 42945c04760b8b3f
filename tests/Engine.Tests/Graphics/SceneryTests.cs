/*
 * Checks the bookkeeping of scenery, objects, materials and cameras without a window or a graphics
 * device. The tests make their own scenes and compare counts, flags and coordinates, so they share
 * nothing but one mesh and one material, which they leave unchanged.
 */
using System.Numerics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.Engine.Tests.Graphics;

public class SceneryTests
{
    /// <summary>
    /// A triangle that reaches from 0 to 1 in x, so the middle of a stone lies half a step beside
    /// the place it is put at.
    /// </summary>
    private static readonly Mesh Stone = new("stone", [new(0, 0, 0), new(0, 1, 0), new(1, 0, 0)], null, null, [0, 1, 2]);
    private static readonly Material Grey = new("Engine/Missing");

    [Fact]
    public void Ids_stay_right_while_others_come_and_go()
    {
        var scenery = new Scenery();
        var ids = Enumerable.Range(0, 100).Select(i => scenery.Add(Stone, 0, Grey, Matrix4x4.CreateTranslation(i, 0, 0))).ToList();
        for (var i = 0; i < 100; i += 2) scenery.Remove(ids[i]);
        // The id is no longer valid, so this must change nothing; the count stays at 50.
        scenery.Remove(ids[0]);   // a second time
        Assert.Equal(50, scenery.Count);
        scenery.SetVisible(ids[51], false);
        // Mirrored, so it belongs to a group of its own. It may take over a place that was freed,
        // yet the old ids must not come to life through it.
        var again = scenery.Add(Stone, 0, Grey, Matrix4x4.CreateScale(-1, 1, 1));
        Assert.False(scenery.Exists(ids[0]));
        Assert.False(scenery.Exists(default));
        Assert.True(scenery.IsVisible(again));
        Assert.False(scenery.IsVisible(ids[51]));
        var group = scenery.Groups[0];
        // Of the 50 stones left, one is hidden. The mirrored one would make this 50 if it were in
        // the same group.
        Assert.Equal(49, Enumerable.Range(0, group.Count).Count(group.IsVisible));
        // Removing stones may move others within the group, and the hidden flag has to move along.
        // The one hidden entry must still be stone 51, whose x lies between 51 and 52.
        Assert.Single(Enumerable.Range(0, group.Count), i => group.X[i] is > 51 and < 52 && !group.IsVisible(i));
        for (var i = 1; i < 100; i += 2) scenery.Remove(ids[i]);
        scenery.Remove(again);
        // A group goes away with its last piece.
        Assert.Empty(scenery.Groups);
    }

    [Fact]
    public void Ten_thousand_objects_leave_nothing_behind()
    {
        var scene = new Scene();
        var holder = new SceneObject("holder", null, scene);
        var prototype = new SceneObject("stone", holder);
        prototype.Add<MeshRenderer>().Mesh = Stone;
        for (var i = 0; i < 10_000; i++) prototype.Clone(holder);
        // The prototype and its 10,000 clones.
        Assert.Equal(10_001, scene.Renderers.Count);
        holder.Destroy();
        // Destroyed objects leave the scene's lists here, so the counts are read only afterwards.
        scene.FlushDestroyed();
        Assert.Equal(0, scene.Renderers.Count);
        Assert.Empty(scene.Roots);
    }

    [Fact]
    public void Materials_know_their_shaders_properties_without_a_graphics_card()
    {
        var material = new Material("no such shader");
        Assert.Equal("Engine/Missing", material.Shader.Name);
        Assert.True(material.Has("_Color"));
        Assert.False(material.Has("_ZOffF"));
        Assert.Equal(new Color(1, 0, 1), material.Color);   // the default until it is set
        material.Queue = 2450;
        material.Color = Color.White;
        var copy = material.Copy();
        copy.Color = Color.Black;
        // The copy takes over the queue set before it was made, but its colour is its own.
        Assert.Equal((2450, Color.White), (copy.Queue, material.Color));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Screen_points_and_rays_are_inverse_to_each_other(bool flat)
    {
        var camera = new SceneObject("camera", null, new Scene()).Add<Camera>();
        camera.Object.Position = new Vector3(100000, 200, -50000);
        // Both kinds of view are tried: in perspective the rays spread from the eye, in the flat
        // view they are parallel and only their origins differ.
        camera.Object.Rotation = Quaternion.CreateFromYawPitchRoll(1, 0.3f, 0);
        (camera.Orthographic, camera.OrthographicSize) = (flat, 100);
        var (origin, way) = camera.ScreenToRay(new Vector2(300, 500));
        // Any point along the ray must fall back on the pixel it came from; one pixel of play
        // allows for rounding so far from the origin.
        var screen = camera.WorldToScreen(origin + way * 400);
        Assert.InRange(screen.X, 299, 301);
        Assert.InRange(screen.Y, 499, 501);
        // Half a turn of the head to the right moves what was ahead to the left half of the picture.
        var ahead = camera.Object.Position + camera.Object.Forward * 100;
        camera.Object.Rotation = Quaternion.CreateFromYawPitchRoll(1.3f, 0.3f, 0);
        Assert.True(camera.WorldToScreen(ahead).X < 640);
    }
}
