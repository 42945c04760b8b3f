/*
 * Builds the ferry, the airship and their moving pieces, and writes each as GLB bytes. Files pairs
 * every file name with a function, so a model is built only when its function is called, and anew
 * each time. Still pieces go straight through ToGlb, while the envelope and the propeller pass
 * through Turning, which adds a bone and a looping animation. The builders set Model.At to place
 * the parts that follow and call Home before they go on in the model's own coordinates.
 */
using System.Numerics;
using Zq.Sandbox.World.Craft;

namespace Zq.Sandbox.World;

/// <summary>The ferry and the airship under the fixed file names by which the game asks for them. Their bows look along Z.</summary>
public static class Ships
{
    /// <summary>
    /// The hub given to Turning must agree with the geometry: Propeller builds its blades round
    /// height 60, so its hub is (0, 60, 0). With another hub it would swing in a circle instead of
    /// spinning on the spot.
    /// </summary>
    public static readonly (string Name, Func<byte[]> Write)[] Files =
    [
        ("Zq_ship_L01_base.glb", () => Ferry().ToGlb()),
        ("Zq_ship_L01_mast.glb", () => Mast("Mast", 0, 1).ToGlb()),
        ("fly_boat_body002.glb", () => Airship().ToGlb()),
        ("fly_boat_steering001.glb", () => Wheel("Wheel", 0).ToGlb()),
        ("fly_boat_steering002.glb", () => Wheel("WheelHeld", 0.5f).ToGlb()),
        ("fly_boat_body004-绑骨.glb", () => Turning(Mast("Envelope", 102, -1, balloon: true), new(0, 430, 0), Vector3.UnitX, 0.02f)),
        ("fly_boat_body003-绑骨.glb", () => Turning(Propeller(), new(0, 60, 0), Vector3.UnitZ, 1)),
    ];

    /// <summary>The deck lies this high above the water.</summary>
    public const float FerryDeck = 46;

    private static Model Ferry()
    {
        var m = new Model("Ferry");
        m.At = Matrix4x4.CreateTranslation(0, -48, 0);
        Props.Hull(m, Surfaces.Planks, 860, 250, 118, 0.8f);
        // The hull alone is sunk by 48. Without Home the shift would also move the cabin and
        // lanterns, whose heights count from FerryDeck.
        m.Home();
        m.Block(Surfaces.Planks, 0, FerryDeck - 4, -270, 150, 82, 130);
        // The roof starts where the walls end: they stand on 42 and are 82 high, which gives 124,
        // the same as FerryDeck + 78.
        m.Block(Surfaces.Timber, 0, FerryDeck + 78, -270, 166, 7, 146, Model.Sides.None);
        // The cabin front lies at -270 + 65 = -205. The door hangs one unit before it, so that the
        // two faces don't flicker through each other.
        m.Picture(Surfaces.Openings, new(24, FerryDeck, -204), new(-24, FerryDeck, -204),
            new(-24, FerryDeck + 72, -204), new(24, FerryDeck + 72, -204), Surfaces.Door);
        foreach (float x in new[] { -62f, 62f })
        {
            m.Block(Surfaces.Planks, x, FerryDeck - 2, 150, 22, 22, 90);
            m.Lathe(Surfaces.Iron, x, -330, 6, false, (6, FerryDeck + 85), (11, FerryDeck + 92), (11, FerryDeck + 108), (0, FerryDeck + 116));
            // The halo's height of 146 is the middle of the lantern's widest band, which runs from
            // 138 to 154. Move both together.
            Landmarks.Halo(m, new(x, FerryDeck + 100, -330), 40);
        }
        m.Tube(Surfaces.Timber, 5, (new(0, 80, 380), 9), (new(0, 128, 560), 4));
        return m;
    }

    /// <summary>A mast with a wide sail, or with the long gas bag of the airship. Way -1 builds it looking backwards.</summary>
    private static Model Mast(string name, float foot, float way, bool balloon = false)
    {
        var m = new Model(name);
        if (balloon)
        {
            m.Lump(Surfaces.Sail, new(0, 520, 0), new(170, 150, 520), 3, 0.02f, 3, smooth: true);
            for (int i = -2; i <= 2; i++)
            {
                // Radius of the ellipsoid at this z, taken from 175 rather than 170 so that the
                // bands stand proud of the bag. At z = 340 it is about 132, at the middle 175.
                float z = i * 170, r = 175 * MathF.Sqrt(1 - z * z / (520f * 520));
                // The order matters: first the ring's axis is laid along Z, then its height is
                // pressed by 150/170 to fit the flattened bag, and only then is it moved into
                // place. Scaling after the move would shift the height of 520 too.
                m.At = Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateScale(1, 150 / 170f, 1) * Matrix4x4.CreateTranslation(0, 520, z);
                m.Lathe(Surfaces.RedRoof, 0, 0, 16, true, (r * 0.99f, -9), (r * 1.01f, 0), (r * 0.99f, 9));
                m.Home();
                foreach (float x in new[] { -96f, 96f }) m.Tube(Surfaces.Hay, 4, (new(x, foot, z * 0.7f), 2.5f), (new(x * 1.2f, 430, z), 2.5f));
            }
            return m;
        }
        m.Lathe(Surfaces.Timber, 0, 40, 8, true, (11, foot), (7, 520));
        m.Tube(Surfaces.Timber, 5, (new(-170, 452, 44), 5), (new(170, 452, 44), 5));
        for (int i = 0; i < 5; i++)
        {
            // Half a sine wave over five strips makes the belly of the sail. The offsets run 0,
            // 36, 59, 59, 36, 0, and each strip's upper offset is the next one's lower, so no gap
            // opens between them.
            float y0 = 160 + i * 58, y1 = y0 + 58, b0 = MathF.Sin(i / 5f * MathF.PI) * 62 * way, b1 = MathF.Sin((i + 1) / 5f * MathF.PI) * 62 * way;
            m.Quad(i == 2 ? Surfaces.RedCloth : Surfaces.Sail, new(150, y0, 50 + b0), new(-150, y0, 50 + b0), new(-150, y1, 50 + b1), new(150, y1, 50 + b1));
        }
        m.Triangle(Surfaces.RedCloth, new(0, 518, 40), new(0, 484, 40), new(0, 501, -44));
        return m;
    }

    private static Model Airship()
    {
        var m = new Model("Airship");
        m.At = Matrix4x4.CreateTranslation(0, -40, 0);
        Props.Hull(m, Surfaces.Planks, 1060, 270, 178, 0.8f);
        m.Home();
        foreach (float side in new[] { -1f, 1f }) // wings on wooden ribs; pale cloth would look like sky through the hull
            for (int i = 0; i < 3; i++)
            {
                // The ribs stand at z 160, 30 and -100.
                float z = 160 - i * 130;
                m.Tube(Surfaces.Timber, 4, (new(side * 110, 60, z), 6), (new(side * 330, 120 - i * 14, z - 60), 3));
                // Three ribs bound two panels. The last two corners are the next rib's tip and
                // root worked out ahead, as 106 = 120 - 14 and -190 = -130 - 60, so a change to
                // the rib's slope or spacing must be made here too.
                if (i < 2)
                    m.Quad(Surfaces.RedCloth, new(side * 110, 60, z), new(side * 330, 120 - i * 14, z - 60),
                        new(side * 330, 106 - i * 14, z - 190), new(side * 110, 60, z - 130));
            }
        foreach (float side in new[] { -1f, 1f }) // the burners end where the client lights their fires
        {
            m.Tube(Surfaces.Iron, 8, (new(side * 128, -110, -340), 2), (new(side * 128, -110, -390), 32),
                (new(side * 128, -110, -500), 26), (new(side * 128, -110, -555), 38));
            m.Tube(Surfaces.Timber, 4, (new(side * 128, -90, -400), 8), (new(side * 40, 10, -340), 8));
            m.Tube(Surfaces.Timber, 4, (new(side * 128, -90, -490), 8), (new(side * 25, 30, -440), 8));
        }
        m.Block(Surfaces.Planks, 0, 100, -300, 150, 92, 150);
        // The roof begins at 190, two units below the top of the walls at 192, which leaves no
        // slit.
        m.Block(Surfaces.Gold, 0, 190, -300, 164, 8, 164, Model.Sides.None);
        return m;
    }

    private static Model Wheel(string name, float turn)
    {
        var m = new Model(name);
        m.Block(Surfaces.Timber, 0, 0, 0, 14, 40, 14, turned: true);
        // The ring is laid upright first, then turned in its own plane, then lifted to the hub.
        // The spokes below use the same turn and hub and must keep doing so.
        m.At = Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateRotationZ(turn) * Matrix4x4.CreateTranslation(0, 44, -10);
        // The profile ends on the point where it began, which closes the rim into a solid ring.
        m.Lathe(Surfaces.Planks, 0, 0, 12, false, (19, -2), (23, -2), (23, 2), (19, 2), (19, -2));
        for (int i = 0; i < 4; i++)
        {
            // Four bars through the hub, 45 degrees apart, give eight handles. Each is 62 long and
            // so sticks out 31 - 23 = 8 beyond the rim.
            m.At = Matrix4x4.CreateRotationZ(turn + i * MathF.PI / 4) * Matrix4x4.CreateTranslation(0, 44, -10);
            m.Block(Surfaces.Timber, 0, -1.5f, 0, 62, 3, 3, Model.Sides.None);
        }
        return m.Home();
    }

    private static Model Propeller()
    {
        var m = new Model("Propeller");
        for (int i = 0; i < 3; i++)
        {
            // The blade is pitched about its own length before it is set to its third of the
            // circle. The other way round, all three would tilt about the same upright axis
            // instead of each about its own.
            m.At = Matrix4x4.CreateRotationY(0.5f) * Matrix4x4.CreateRotationZ(i * MathF.Tau / 3) * Matrix4x4.CreateTranslation(0, 60, 40);
            m.Block(Surfaces.Gold, 0, 8, 0, 34, 118, 6, Model.Sides.None, turned: true);
        }
        m.At = Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, 60, 0);
        m.Lathe(Surfaces.Iron, 0, 0, 8, true, (10, -20), (14, 50), (0, 66));
        return m.Home();
    }

    /// <summary>The model as a rig of one bone that turns round its hub, or only rocks when the part of a turn is small.</summary>
    private static byte[] Turning(Model model, Vector3 hub, Vector3 axis, float part)
    {
        var glb = new GlbWriter();
        int root = glb.Node(model.Name), bone = glb.Node("hub", root, hub), skin = glb.Skin([root, bone]);
        foreach (var (surface, body) in model.Parts)
        {
            body.Material = glb.Material(surface.ToMaterial(glb));
            foreach (var _ in body.Positions)
            {
                // Joint 1 is the second entry of the skin's list, the bone. With its full weight
                // there, every vertex follows the hub rigidly.
                body.Joints.Add((1, 0, 0, 0));
                body.Weights.Add(Vector4.UnitX);
            }
            glb.Node(surface.Name, root, mesh: glb.Mesh(surface.Name, [body]), skin: skin);
        }
        const int Keys = 17;
        // For the envelope, 0.02 of a turn means a swing of about 7 degrees each way.
        float seconds = part < 1 ? 6 : 1.6f;
        // Seventeen keys make sixteen steps, 22.5 degrees each for a full turn. Steps must stay
        // below half a turn, since blending between two rotations takes the shorter way round. The
        // first and last key show the same pose, so the loop closes without a jerk.
        var turns = Enumerable.Range(0, Keys).Select(i =>
            Quaternion.CreateFromAxisAngle(axis, MathF.Tau * (part < 1 ? part * MathF.Sin(i * MathF.Tau / (Keys - 1)) : (float)i / (Keys - 1)))).ToArray();
        glb.Animation("Wait_" + model.Name, [new(bone, [.. Enumerable.Range(0, Keys).Select(i => i * seconds / (Keys - 1))], turns, null)]);
        return glb.ToArray();
    }
}
