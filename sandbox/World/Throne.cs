using System.Numerics;
using System.Text.Json.Nodes;
using Zq.Sandbox.World.Craft;

namespace Zq.Sandbox.World;

/// <summary>The seat on the north side of the market square, which the server knows as a static object.</summary>
public static class Throne
{
    public const int StaticId = 17250101, Heading = 16384;
    public const int X = SampleWorld.StartX + 50, Y = SampleWorld.StartY - 290, Z = SampleWorld.StartZ;

    private const float Seat = 12;

    public static void Place(Scenery s) => s.Put("Throne", new Vector2(X, Y) - Geography.Square, Heading * MathF.Tau / 65536);

    /// <summary>The game's list of server props.</summary>
    public static string List() => new JsonObject
    {
        ["items"] = new JsonArray(new JsonObject { ["staticId"] = StaticId, ["zq"] = new JsonArray(X, Y, Z), ["rotator"] = new JsonArray(0, Heading, 0) }),
    }.ToJsonString();

    /// <summary>Whoever sits on it has his feet at the origin's height, in front of it.</summary>
    public static Model Model()
    {
        var m = new Model("Throne");
        m.Block(Surfaces.Carpet, 0, -2, 8, 46, 2.6f, 62);
        m.Block(Surfaces.Stone, 0, 0, -8.5f, 26, Seat - 2, 11);
        m.Block(Surfaces.RedCloth, 0, Seat - 2, -8, 22, 2, 10.5f);
        m.Block(Surfaces.Stone, 0, 0, -15, 26, 50, 4);
        m.Block(Surfaces.RedCloth, 0, Seat, -12.5f, 17, 33, 1.5f);
        m.Block(Surfaces.Gold, 0, 50, -15, 28, 2, 5.5f, Craft.Model.Sides.None);
        m.Lathe(Surfaces.Gold, 0, -15, 4, false, (2, 52), (6, 58), (0, 68));
        foreach (float x in new[] { -13f, 13f })
        {
            m.Block(Surfaces.Stone, x, 0, -8, 4, Seat + 7, 13);
            m.Block(Surfaces.Gold, x, Seat + 7, -7.5f, 5, 1.5f, 15, Craft.Model.Sides.None);
            m.Lathe(Surfaces.Gold, x, -15, 8, true, (1.5f, 52), (3, 55), (1.5f, 58), (0, 62));
        }
        return m;
    }
}
