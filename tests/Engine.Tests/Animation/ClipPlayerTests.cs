/*
 * Checks how clips pose a small skeleton of root, hip and hand as time passes. Figure builds the
 * objects in the test's own scene, Slide makes a clip that moves the hand along x, Frame moves the
 * clock and runs the scene's animation pass, and Hand reads the resulting world x. Most clips last
 * one second and span ten units, so a hand position divided by ten gives the clip's place in
 * seconds. Time is stepped by hand, so a pose depends on the frames a test asks for.
 */
using System.Numerics;
using Zq.Engine.Animation;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.Engine.Tests.Animation;

public class ClipPlayerTests
{
    private readonly Scene _scene = new();

    /// <summary>A root with hip and hip/hand, and a clip that moves the hand along x from <paramref name="from"/> to <paramref name="to"/>.</summary>
    private ClipPlayer Figure()
    {
        // The names form the path "hip/hand" that Slide's curve addresses from the root; renaming
        // an object here would leave the curve without its target.
        var root = new SceneObject("figure", null, _scene);
        var hip = new SceneObject("hip", root);
        _ = new SceneObject("hand", hip);
        return root.Add<ClipPlayer>();
    }

    private static Clip Slide(string name, float from, float to, float length = 1)
    {
        var clip = new Clip(name);
        // Two keys, at 0 and at length, give a straight line between them: from 0 to 10 over one
        // second, the hand stands at 2.5 after 0.25 s.
        clip.SetPosition("hip/hand", [0, length], [new Vector3(from, 0, 0), new Vector3(to, 0, 0)]);
        return clip;
    }

    private float Hand(ClipPlayer player) => player.Object.Find("hand")!.Position.X;

    private void Frame(float seconds)
    {
        // The clock has to move first, because the animation pass that follows poses the figures
        // for the time just reached.
        Time.Advance(seconds);
        _scene.Animate();
    }

    [Fact]
    public void Loops_wrap_and_others_hold_their_last_pose()
    {
        var player = Figure();
        var clip = Slide("walk", 0, 10);
        player.Play(clip, loop: true);
        Frame(0.25f);
        Assert.Equal(2.5f, Hand(player), 3);
        // Four more quarters bring the time to 1.25 s, which wraps to 0.25 within the clip and so
        // gives 2.5 again.
        for (var i = 0; i < 4; i++) Frame(0.25f);
        Assert.Equal(2.5f, Hand(player), 3);
        Assert.Equal(1.25, player.Time, 3);   // counts on

        player.Play(clip, loop: false);
        // Playing the clip that is already running does not restart it: time goes on from 1.25,
        // passes the end and holds 10. A restart would give 3 here.
        Frame(0.3f);
        Assert.Equal(10, Hand(player), 3);
        player.Play(clip, loop: false);       // had ended: from its start, without being told
        Frame(0.1f);
        Assert.Equal(1, Hand(player), 3);
        // At speed zero the clip stays where it is, so 0.3 s later the hand is still at 1.
        player.Speed = 0;
        Frame(0.3f);
        Assert.Equal(1, Hand(player), 3);
    }

    [Fact]
    public void A_cross_fade_is_linear_and_nodes_without_a_curve_keep_their_place()
    {
        var player = Figure();
        var hip = player.Object.Find("hip")!;
        hip.LocalRotation = Quaternion.CreateFromYawPitchRoll(0, 0, 0);
        // Neither clip has a curve for the hip, so this height must outlast both of them and the
        // fade.
        hip.LocalPosition = new Vector3(0, 5, 0);
        player.Play(Slide("a", 0, 0), true);
        Frame(0.1f);
        player.Play(Slide("b", 10, 10), true, fade: 0.2f);
        // The new clip's share is the time since its start over the fade: 0.05 / 0.2 is a quarter,
        // and a quarter of the way from 0 to 10 is 2.5. At 0.1 s it is half, and after 0.3 s the
        // fade is over.
        Frame(0.05f);
        Assert.Equal(2.5f, Hand(player), 3);
        Frame(0.05f);
        Assert.Equal(5, Hand(player), 3);
        Frame(0.2f);
        Assert.Equal(10, Hand(player), 3);
        Assert.Equal(5, hip.Position.Y);
    }

    [Fact]
    public void Turns_take_the_short_way_between_keys_of_opposite_sign()
    {
        var player = Figure();
        var clip = new Clip("turn");
        var quarter = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2);
        // A quaternion and its negative are the same rotation, but blending from identity straight
        // towards the negated one would turn 270 degrees instead of 90. The sign has to be evened
        // out first.
        clip.SetRotation("hip", [0, 1], [Quaternion.Identity, -quarter]);
        player.Play(clip, false);
        Frame(0.25f);
        Frame(0.25f);
        // Half-way through a quarter turn is 45 degrees, which takes the forward axis from +Z to
        // equal parts of X and Z.
        var forward = player.Object.Find("hip")!.Forward;
        Assert.Equal(MathF.Sqrt(0.5f), forward.X, 3);
        Assert.Equal(MathF.Sqrt(0.5f), forward.Z, 3);
    }

    [Fact]
    public void A_figure_switched_on_after_the_animation_pass_stands_right_at_once()
    {
        var (near, far) = (Figure(), Figure());
        far.Object.Active = false;
        near.Play(Slide("walk", 0, 10), true);
        Frame(0.25f);
        Frame(0.25f);
        // The animation pass of this frame is already over. Play and the setting of Time must
        // therefore pose the hand themselves, without another Frame: 0.5 s gives 5.
        far.Object.Active = true;
        far.Play(near.Current!, true);
        far.Time = near.Time;
        Assert.Equal(5, Hand(far), 3);
        Frame(0.25f);
        far.Time = 0;
        // The near figure has reached 0.75 s by now, and taking over its time must move the far
        // hand to 7.5 at once.
        far.SyncTime(near);
        Assert.Equal(7.5f, Hand(far), 3);
    }

    [Fact]
    public void A_clone_has_its_own_bones_and_time_but_shares_mesh_and_clips()
    {
        var player = Figure();
        var part = player.Object.Add<SkinnedRenderer>();
        part.Mesh = new Mesh("body");
        // The root itself is among the bones, so cloning has to map it to the copy as well as the
        // objects below it.
        part.Bones = [player.Object.Find("hip")!, player.Object.Find("hand")!, player.Object];
        player.Bind();
        player.Play(Slide("walk", 0, 10), true);

        var copy = player.Object.Clone();
        var (twin, twinPart) = (copy.Get<ClipPlayer>()!, copy.Get<SkinnedRenderer>()!);
        Assert.Same(part.Mesh, twinPart.Mesh);
        Assert.Same(player.Current, twin.Current);
        Assert.Same(copy.Find("hand"), twinPart.Bones[1]);
        Assert.Same(copy, twinPart.Bones[2]);

        // Moving the twin's time must leave the first player alone: after 0.1 s they stand at 0.1
        // and 0.6 s, hence 1 and 6.
        twin.Time = 0.5;
        Frame(0.1f);
        Assert.Equal(1, Hand(player), 3);
        Assert.Equal(6, Hand(twin), 3);
    }

    /// <summary>A part bound to one skeleton is worn by another one whose bones stand elsewhere.</summary>
    [Fact]
    public void A_part_follows_the_bones_it_is_bound_to_anew()
    {
        var (maker, wearer) = (Figure(), Figure());
        maker.Object.Find("hand")!.LocalPosition = new Vector3(3, 0, 0);
        wearer.Object.Position = new Vector3(100, 0, 0);
        wearer.Object.Find("hand")!.LocalPosition = new Vector3(3, 7, 0);
        var mesh = new Mesh("glove", [new Vector3(4, 0, 0)], [Vector3.UnitY], null, []);
        // The weight of 2 is deliberately not normalised; SetSkin has to scale the weights to a
        // sum of 1. The maker's inverse hand matrix puts the vertex one unit beyond the hand, as 4
        // - 3 = 1.
        mesh.SetSkin([new VertexJoints(0, 1, 0, 0, new Vector4(2, 0, 0, 0))], [maker.Object.Find("hand")!.WorldToLocal, Matrix4x4.Identity]);
        var part = wearer.Object.Add<SkinnedRenderer>();
        part.Mesh = mesh;
        part.Bones = [wearer.Object.Find("hand")!, wearer.Object];
        var joints = new Matrix4x4[2];
        part.GetJointMatrices(joints);
        Assert.Equal(1, mesh.Joints[0].Weights.X);
        // The wearer's hand stands at (103, 7, 0), and the vertex keeps its one unit beyond it,
        // which gives 104.
        Assert.Equal(new Vector3(104, 7, 0), Vector3.Transform(mesh.Positions[0], joints[0]));
    }

    /// <summary>Cameras leave out what lies outside: the head of a figure whose first bone is its hip, however it bends.</summary>
    [Fact]
    public void A_parts_bounds_hold_it_in_every_pose()
    {
        var hip = Figure().Object.Find("hip")!;
        hip.LocalPosition = new Vector3(0, 25, 0);
        var mesh = new Mesh("head", [new(0, 40, 0), new(0, 46, 3)], null, null, []);
        // Both vertices hang on the hip alone, 15 and 21 units above it, so a bend swings them far
        // from where they were modelled.
        mesh.SetSkin([new(0, 0, 0, 0, Vector4.UnitX), new(0, 0, 0, 0, Vector4.UnitX)], [hip.WorldToLocal]);
        var part = hip.Parent!.Add<SkinnedRenderer>();
        (part.Mesh, part.Bones) = (mesh, [hip]);
        for (var bend = 0; bend < 6; bend++)
        {
            hip.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, bend);
            var joint = new Matrix4x4[1];
            part.GetJointMatrices(joint);
            // Joining a point that already lies inside leaves a box's size as it was, so an
            // unchanged diagonal shows that the bounds hold the vertex.
            foreach (var p in mesh.Positions) Assert.Equal(part.Bounds.Size.Length(), part.Bounds.Join(Vector3.Transform(p, joint[0])).Size.Length(), 2);
        }
    }
}
