/*
 * Builds three models for an indoor scene: the nave, one pillar and one brazier. The nave holds
 * walls, roof, windows and dais in one model, while pillars and braziers are separate so that
 * Lobby.Choice can repeat them. Lobby steps through the same Length and Bay as the rafters here,
 * so changing either constant moves both. Faces are wound to be seen from inside, and nothing
 * closes the end at z = -200, which lies behind Lobby's camera.
 */
using System.Numerics;
using Zq.Sandbox.World.Craft;

namespace Zq.Sandbox.World;

/// <summary>The hall behind the choice of characters: a nave along Z with its entrance at the origin. It has no outside.</summary>
public static class Hall
{
    public const float Half = 420, Length = 2300, Height = 620, Bay = 330;

    public static IEnumerable<Model> All()
    {
        yield return Nave();
        yield return Pillar();
        yield return Brazier();
    }

    private static Model Nave()
    {
        var m = new Model("Nave");
        Vector3 P(float x, float y, float z) => new(x, y, z);
        m.Quad(Surfaces.Flags, P(-Half, 0, -200), P(Half, 0, -200), P(Half, 0, Length), P(-Half, 0, Length));
        // Raised 1.5 so that it does not flicker against the floor. The carpet is 2280 long and
        // 190 wide, so its picture repeats 2280 / 190 = 12 times without stretching.
        m.Picture(Surfaces.Carpet, P(-95, 1.5f, -200), P(95, 1.5f, -200), P(95, 1.5f, Length - 220),
            P(-95, 1.5f, Length - 220), new(0, 0, 1, (Length - 20) / 190));
        m.Quad(Surfaces.Stone, P(-Half, 0, -200), P(-Half, 0, Length), P(-Half, Height, Length), P(-Half, Height, -200));
        m.Quad(Surfaces.Stone, P(Half, 0, Length), P(Half, 0, -200), P(Half, Height, -200), P(Half, Height, Length));
        m.Quad(Surfaces.Stone, P(-Half, 0, Length), P(Half, 0, Length), P(Half, Height + 260, Length), P(-Half, Height + 260, Length));
        // An open roof of rafters under boards.
        m.Quad(Surfaces.Planks, P(-Half, Height, Length), P(0, Height + 260, Length), P(0, Height + 260, -200), P(-Half, Height, -200));
        m.Quad(Surfaces.Planks, P(0, Height + 260, Length), P(Half, Height, Length), P(Half, Height, -200), P(0, Height + 260, -200));
        // Seven rafters, at z = 0 to 1980; windows and light sit half a bay further on, between
        // the pillars.
        for (float z = 0; z < Length; z += Bay)
        {
            m.Tube(Surfaces.Timber, 4, (P(-Half, Height - 8, z), 17), (P(0, Height + 240, z), 17), (P(Half, Height - 8, z), 17));
            m.Block(Surfaces.Timber, 0, Height - 30, z, 2 * Half, 26, 26, Model.Sides.None);
            foreach (float side in new[] { -1f, 1f })
            {
                // Tall windows between the pillars, and the light that falls through them.
                m.At = Matrix4x4.CreateRotationY(-side * MathF.PI / 2) * Matrix4x4.CreateTranslation(side * (Half - 3), 0, z + Bay / 2);
                m.Picture(Surfaces.Openings, P(62, 190, 0), P(-62, 190, 0), P(-62, 430, 0), P(62, 430, 0), Surfaces.Window);
                m.Home();
            }
            m.Picture(Surfaces.Shaft, P(Half - 8, 420, z + Bay / 2 - 55), P(Half - 8, 420, z + Bay / 2 + 55),
                P(-60, 6, z + Bay / 2 + 95), P(-60, 6, z + Bay / 2 - 40), new(0, 0, 1, 1));
        }
        m.Picture(Surfaces.Openings, P(-190, 300, Length - 4), P(190, 300, Length - 4), P(190, 680, Length - 4), P(-190, 680, Length - 4), Surfaces.Rosette);
        // Four overlapping blocks make the steps, 60, 45, 30 and 15 high, each showing a tread of
        // 44. The lowest begins at z = 2083, just past the carpet's end at 2080.
        for (int i = 0; i < 4; i++) m.Block(Surfaces.Marble, 0, 0, Length - 40 - i * 44, 620, 60 - i * 15, 90);
        m.Block(Surfaces.Gold, 0, 60, Length - 60, 110, 26, 50);
        foreach (float x in new[] { -260f, 260f })
            m.Quad(Surfaces.BlueCloth, P(x - 55, 130, Length - 5), P(x + 55, 130, Length - 5), P(x + 55, 520, Length - 5), P(x - 55, 520, Length - 5));
        return m;
    }

    private static Model Pillar()
    {
        var m = new Model("HallPillar");
        m.Lathe(Surfaces.Marble, 0, 0, 10, true, (54, 0), (54, 26), (38, 44), (34, 470), (46, 500), (62, 520), (62, Height));
        // The cloth hangs at z = 40 to 42, clear of a shaft about 36 thick in radius. Lobby turns
        // the pillar by half a turn to show it to the camera.
        m.Quad(Surfaces.GoldCloth, new(24, 210, 42), new(-24, 210, 42), new(-24, 420, 40), new(24, 420, 40));
        return m;
    }

    private static Model Brazier()
    {
        var m = new Model("Brazier");
        m.Lathe(Surfaces.Iron, 0, 0, 8, true, (22, 0), (6, 12), (5, 74), (30, 92), (32, 100), (24, 100), (0, 92));
        m.Lump(Surfaces.Iron, new(0, 98, 0), new(22, 9, 22), 1, 0.4f, 7);
        Landmarks.Fire(m, new(0, 98, 0), 24, 74);
        Landmarks.Halo(m, new(0, 118, 0), 130);
        Landmarks.Halo(m, new(0, 112, 0), 46);
        return m;
    }
}
