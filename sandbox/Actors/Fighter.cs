/*
 * Builds a rigged, animated figure from numbers alone and returns it as the bytes of a GLB file.
 * Each clothing method strings rings into closed tubes and gives every tube a rule that ties its
 * points to joints. ToGlb writes the skeleton first, because the skin and the clips refer to its
 * nodes, then hangs the seven pieces on that skin and adds the clips from Gait. The pieces share
 * one resting pose and one set of coordinates, and they overlap where they meet, so moving a ring
 * in one can open a gap against its neighbour.
 */
using System.Numerics;
using Zq.Sandbox.World.Craft;

namespace Zq.Sandbox.Actors;

/// <summary>
/// A young fighter in tunic and boots. Each piece of clothing is a mesh of its own whose name ends in the letter by which
/// armour replaces it: u upper body, l legs, g hands, b feet, ah and bh hair, f face.
/// </summary>
public static class Fighter
{
    /// <summary>
    /// Prefix of the piece names and suffix of the clip names, so a change here renames nodes,
    /// meshes, materials and animations together.
    /// </summary>
    public const string Name = "MFighter";

    public static byte[] ToGlb()
    {
        var glb = new GlbWriter();
        int root = glb.Node(Name);
        var nodes = Skeleton.Write(glb, root);
        int skin = glb.Skin(nodes);
        // The array builds all seven bodies before the first is written; hair and knot share a
        // look but stay separate pieces.
        foreach (var (letter, look, body) in new[]
        {
            ("u", Garb.Tunic, Tunic()), ("l", Garb.Trousers, Legs()), ("g", Garb.Hands, Hands()), ("b", Garb.Boots, Boots()),
            ("f", Garb.Face, Head()), ("ah", Garb.Hair, Hair()), ("bh", Garb.Hair, Knot()),
        })
        {
            string name = $"{Name}_{letter}";
            // The look's own name gives way to the piece's, so material, mesh and node all carry
            // the same one, such as MFighter_u.
            body.Part.Material = glb.Material(look.ToMaterial(glb) with { Name = name });
            // Pieces hang beside the joints under the root, not under a joint: the skin alone
            // moves them.
            glb.Node(name, root, mesh: glb.Mesh(name, [body.Part]), skin: skin);
        }
        // Clip names come out as, for example, Wait_1HS_MFighter.
        foreach (var (name, seconds, pose) in Gait.Clips) glb.Animation($"{name}_1HS_{Name}", Gait.Record(nodes, seconds, pose));
        return glb.ToArray();
    }

    /// <summary>
    /// The last two numbers are half-sizes: side runs across, front along the direction handed to
    /// Skin, which is depth for UnitZ and height for UnitY.
    /// </summary>
    private static Ring R(float x, float y, float z, float side, float front) => new(new(x, y, z), side, front);

    private static Body Tunic()
    {
        var body = new Body(18);
        // Naming a joint at two heights holds it between them: the chest rules alone from 36.5 to
        // 32, then blends into the spine by 29.
        var trunk = Body.ByHeight(new(38.6f, "Neck"), new(36.5f, "Chest"), new(32, "Chest"), new(29, "Spine"), new(26, "Pelvis"), new(0, "Pelvis"));
        // The rules change over at 25.5, where both give the pelvis alone, so the cloth doesn't
        // tear at the belt. The last ring turns the hem inwards.
        body.Skin(Garb.Trunk, p => p.Y < 25.5f ? Skirt(p) : trunk(p), Vector3.UnitZ,
            R(0, 38.5f, -0.3f, 1.6f, 1.6f), R(0, 37.7f, -0.3f, 2.5f, 1.9f), R(0, 37, -0.2f, 4.3f, 2.4f), R(0, 35.6f, 0, 5.4f, 2.9f),
            R(0, 33, 0.1f, 5.2f, 3.4f), R(0, 30, 0, 4.3f, 3), R(0, 28.2f, 0, 3.9f, 2.8f), R(0, 27.1f, 0, 4.05f, 2.95f),
            R(0, 25.4f, -0.1f, 4.8f, 3.5f), R(0, 23, -0.1f, 5.3f, 3.9f), R(0, 20, -0.1f, 5.9f, 4.5f), R(0, 19.8f, -0.1f, 1, 1));
        // The sleeve starts inside the trunk, which hides the join at the shoulder; the elbow
        // bends between 31 and 29.
        foreach (var (side, x) in Sides)
            body.Skin(Garb.Sleeve, Body.ByHeight(new(37, "Chest"), new(35, $"Arm_{side}"), new(31, $"Arm_{side}"), new(29, $"Forearm_{side}"), new(0, $"Forearm_{side}")), Vector3.UnitZ,
                R(x * 3.9f, 37, -0.2f, 0.5f, 0.5f), R(x * 4.5f, 36.6f, -0.2f, 1.8f, 2), R(x * 5.6f, 35, -0.2f, 2.1f, 2.3f), R(x * 6.6f, 32.4f, -0.2f, 1.9f, 2.1f),
                R(x * 7.5f, 30, -0.2f, 1.7f, 1.9f), R(x * 8.2f, 28.2f, -0.1f, 1.9f, 2.1f), R(x * 8.6f, 27.1f, 0, 2.2f, 2.4f), R(x * 8.7f, 26.9f, 0, 0.8f, 0.8f));
        return body;
    }

    /// <summary>
    /// X multiplies ring centres only, never their sizes, so the left side mirrors the right.
    /// </summary>
    private static readonly (string Side, float X)[] Sides = [("R", 1), ("L", -1)];

    /// <summary>Below the belt the cloth goes half with the hips and half with the thigh before which it hangs.</summary>
    private static (int, int, float) Skirt(Vector3 p)
    {
        // The thigh's share grows over 5 units below the belt and outwards from the middle, up to
        // 0.8. At height 23 and 5.3 to the side it is 0.5 * 1 * 0.8 = 0.4.
        float share = Math.Clamp((25.5f - p.Y) / 5, 0, 1) * Noise.Step(0, 2.6f, MathF.Abs(p.X)) * 0.8f;
        // The thigh switches at X = 0, where the share is 0, so the two halves meet without a
        // split.
        return (Skeleton.Number("Pelvis"), Skeleton.Number(p.X > 0 ? "Thigh_R" : "Thigh_L"), share);
    }

    private static Body Legs()
    {
        var body = new Body();
        // The trousers begin under the skirt and end at 9, inside the boots that reach up to 11;
        // both follow the shin there.
        foreach (var (side, x) in Sides)
            body.Skin(Area.All, Body.ByHeight(new(26, "Pelvis"), new(22.5f, $"Thigh_{side}"), new(15, $"Thigh_{side}"), new(11.5f, $"Shin_{side}"), new(0, $"Shin_{side}")), Vector3.UnitZ,
                R(x * 1.9f, 26, 0, 1.6f, 2.2f), R(x * 2.3f, 23.5f, -0.1f, 2.4f, 2.9f), R(x * 2.5f, 19, 0, 2.35f, 2.6f), R(x * 2.5f, 15, 0.1f, 2.05f, 2.2f),
                R(x * 2.5f, 13, 0.2f, 1.95f, 2.1f), R(x * 2.5f, 11, 0, 2.1f, 2.2f), R(x * 2.5f, 9, 0, 1.7f, 1.7f));
        return body;
    }

    private static Body Hands()
    {
        var body = new Body(10);
        foreach (var (side, x) in Sides)
        {
            // The bracer's upper end sits within the sleeve's cuff, 1.45 against about 1.9 wide at
            // height 28.
            body.Skin(Garb.Bracer, Body.By($"Forearm_{side}"), Vector3.UnitZ,
                R(x * 8.1f, 28.2f, -0.1f, 0.9f, 0.9f), R(x * 8.2f, 28, -0.1f, 1.45f, 1.55f), R(x * 9.5f, 24.9f, 0.3f, 1.1f, 1.3f), R(x * 9.6f, 24.7f, 0.3f, 0.5f, 0.5f));
            // Starts at 25, above the bracer's end at 24.7, so the wrist stays covered when the
            // hand turns.
            body.Skin(Garb.Palm, Body.By($"Hand_{side}"), Vector3.UnitZ,
                R(x * 9.5f, 25, 0.3f, 0.75f, 0.95f), R(x * 9.9f, 23.8f, 0.5f, 0.75f, 1.25f), R(x * 10.2f, 22.6f, 0.7f, 0.7f, 1.25f),
                R(x * 10.2f, 21.5f, 0.8f, 0.6f, 1), R(x * 10.1f, 20.9f, 0.8f, 0.2f, 0.4f));
            // The thumb, a small tube of its own in front of the palm; it moves with the hand as a
            // whole.
            body.Skin(Garb.Palm, Body.By($"Hand_{side}"), Vector3.UnitZ, R(x * 9.8f, 24, 1.2f, 0.3f, 0.3f), R(x * 9.8f, 23.2f, 1.9f, 0.42f, 0.42f), R(x * 9.9f, 22.3f, 2.1f, 0.2f, 0.2f));
        }
        return body;
    }

    private static Body Boots()
    {
        var body = new Body(12);
        foreach (var (side, x) in Sides)
        {
            // Shin above 5 and foot below 3, so the ankle bends in between.
            body.Skin(Garb.Shaft, Body.ByHeight(new(5, $"Shin_{side}"), new(3, $"Foot_{side}")), Vector3.UnitZ,
                R(x * 2.5f, 11, 0, 1.6f, 1.6f), R(x * 2.5f, 10.9f, 0, 2.35f, 2.4f), R(x * 2.5f, 9.6f, 0, 2.3f, 2.35f), R(x * 2.5f, 9.4f, 0, 2, 2.1f),
                R(x * 2.5f, 6, -0.2f, 1.75f, 1.9f), R(x * 2.5f, 3.6f, -0.3f, 1.4f, 1.7f), R(x * 2.5f, 1.6f, -0.3f, 1.4f, 1.9f));
            // These rings run from heel to toe, so front is height here. Centre height less front
            // is 0 for the middle rings (1.55 - 1.55), which sets the sole on the ground.
            body.Skin(Garb.Shoe, Body.By($"Foot_{side}"), Vector3.UnitY,
                R(x * 2.5f, 1.1f, -2.3f, 0.6f, 0.6f), R(x * 2.5f, 1.3f, -1.8f, 1.35f, 1.3f), R(x * 2.5f, 1.55f, 0, 1.5f, 1.55f), R(x * 2.65f, 1.2f, 1.9f, 1.7f, 1.2f),
                R(x * 2.7f, 0.85f, 3.5f, 1.5f, 0.85f), R(x * 2.65f, 0.6f, 4.4f, 0.7f, 0.5f));
        }
        return body;
    }

    private static Body Head()
    {
        var body = new Body(20);
        var head = Body.By("Head");
        body.Skin(Garb.Features, head, Vector3.UnitZ,
            R(0, 45.6f, -0.3f, 0.3f, 0.3f), R(0, 45.3f, -0.3f, 1.5f, 1.8f), R(0, 44.5f, -0.2f, 2.4f, 2.85f), R(0, 43.3f, -0.1f, 2.7f, 3.1f), R(0, 42.2f, 0, 2.65f, 3.05f),
            R(0, 41.2f, 0.15f, 2.45f, 2.9f), R(0, 40.4f, 0.35f, 2, 2.55f), R(0, 39.7f, 0.7f, 1.3f, 1.8f), R(0, 39.4f, 0.8f, 0.5f, 0.8f));
        // The neck reaches up into the head and down below the collar at 38.5, so nodding opens no
        // gap.
        body.Skin(Garb.Bare, Body.ByHeight(new(39.8f, "Head"), new(38.2f, "Neck")), Vector3.UnitZ, R(0, 40.6f, -0.5f, 1.2f, 1.3f), R(0, 39, -0.4f, 1.3f, 1.4f), R(0, 37.2f, -0.5f, 1.9f, 1.7f));
        // The nose: at 41.45 it reaches 3 + 0.42 = 3.42 forwards, while the face there ends near
        // 3.05.
        body.Skin(Garb.Bare, head, Vector3.UnitZ, R(0, 42.5f, 2.9f, 0.15f, 0.15f), R(0, 41.8f, 3, 0.28f, 0.4f), R(0, 41.45f, 3, 0.4f, 0.42f), R(0, 41.25f, 2.85f, 0.2f, 0.2f));
        foreach (var (_, x) in Sides)
            body.Skin(Garb.Bare, head, Vector3.UnitZ, R(x * 2.6f, 42.8f, -0.3f, 0.2f, 0.3f), R(x * 2.85f, 42.3f, -0.3f, 0.3f, 0.65f), R(x * 2.7f, 41.4f, -0.1f, 0.2f, 0.3f));
        return body;
    }

    private static Body Hair()
    {
        var body = new Body(20);
        // Ring centres slide back from -0.7 to -1.9 on the way down, so the shell covers the crown
        // and nape but leaves the face free.
        body.Skin(Area.All, Body.By("Head"), Vector3.UnitZ,
            R(0, 46.4f, -0.7f, 0.3f, 0.3f), R(0, 46.2f, -0.7f, 1.5f, 1.9f), R(0, 45.4f, -0.6f, 2.65f, 3.2f), R(0, 44.3f, -0.75f, 3, 3.35f), R(0, 43.2f, -1.2f, 3, 2.95f),
            R(0, 42, -1.6f, 2.85f, 2.35f), R(0, 40.7f, -1.8f, 2.35f, 1.8f), R(0, 39.6f, -1.9f, 1.6f, 1.2f), R(0, 39.2f, -1.9f, 0.4f, 0.3f));
        return body;
    }

    /// <summary>A knot on the crown, from which a tail falls down the back.</summary>
    private static Body Knot()
    {
        var body = new Body(10);
        body.Skin(Area.All, Body.By("Head"), Vector3.UnitZ, R(0, 47.9f, -1.8f, 0.3f, 0.3f), R(0, 47.5f, -1.8f, 1, 1), R(0, 46.7f, -1.7f, 1.25f, 1.25f), R(0, 45.6f, -1.6f, 0.9f, 0.9f));
        // The tail follows the head down to 41 and passes to the chest by 35, so its tip stays by
        // the back when the head turns.
        body.Skin(Area.All, Body.ByHeight(new(41, "Head"), new(35, "Chest")), -Vector3.UnitZ,
            R(0, 47, -2.2f, 0.4f, 0.4f), R(0, 46.7f, -3.2f, 0.8f, 0.7f), R(0, 44.6f, -4.4f, 1, 0.8f), R(0, 41, -4.5f, 1.15f, 0.8f), R(0, 37.6f, -4.3f, 0.9f, 0.6f), R(0, 35, -4.2f, 0.15f, 0.15f));
        return body;
    }
}
