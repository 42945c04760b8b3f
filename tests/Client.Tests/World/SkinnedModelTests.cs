/*
 * Builds the sample fighter from its glb, then checks his parts, his rest pose, his run and his
 * clean-up. Moved does the skinning by hand from the joint matrices, so the checks see the
 * vertices where they would be drawn.
 */
using System.Numerics;
using Zq.Engine.Animation;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Sandbox.Actors;
using Zq.World.Render;

namespace Zq.Client.Tests.World;

public class SkinnedModelTests
{
    [Fact]
    public void The_fighter_stands_as_he_was_made_and_runs_with_his_feet_on_the_ground()
    {
        var clips = new Dictionary<string, Clip>();
        var player = SkinnedModel.Build(Fighter.ToGlb(), "fighter", clips);
        var parts = player.Object.GetInChildren<SkinnedRenderer>();
        Assert.Equal(["u", "l", "g", "b", "f", "ah", "bh"], parts.Select(p => p.Mesh!.Name.Split('_')[1]));
        foreach (var part in parts) Assert.InRange(Moved(part).Max(m => (m.To - m.From).Length()), 0, 0.001f);
        Assert.True(player.Object.Find("Hand_R")!.Position.Z < -5);    // he looks along +X

        var boots = parts.Single(p => p.Mesh!.Name.EndsWith("_b"));
        player.Play(clips["Run_1HS_MFighter"], loop: true);
        for (var t = 0f; t < 0.56f; t += 0.05f)
        {
            // The time is set by hand, so Advance(0) only starts a new frame and Animate works out
            // the pose for exactly this moment of the run.
            player.Time = t;
            Time.Advance(0);
            player.Scene.Animate();
            Assert.InRange(Moved(boots).Min(m => m.To.Y), -1, 6);
        }
        player.Object.Destroy();
        // Destroy takes effect only at the flush. The meshes belong to the model and must go with
        // it.
        player.Scene.FlushDestroyed();
        Assert.All(parts, p => Assert.False(p.Mesh!.Exists));
    }

    private static IEnumerable<(Vector3 From, Vector3 To)> Moved(SkinnedRenderer part)
    {
        var joints = new Matrix4x4[part.Mesh!.BindMatrices.Length];
        part.GetJointMatrices(joints);
        for (var i = 0; i < part.Mesh.VertexCount; i++)
        {
            var (v, j) = (part.Mesh.Positions[i], part.Mesh.Joints[i]);
            // Only the first two joints of a vertex count. If their weights didn't add up to 1,
            // the rest pose check would show it as movement.
            yield return (v, Vector3.Transform(v, joints[j.A]) * j.Weights.X + Vector3.Transform(v, joints[j.B]) * j.Weights.Y);
        }
    }
}
