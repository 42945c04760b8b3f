using System.Numerics;
using System.Text.Json.Nodes;
using Zq.Sandbox.World.Craft;
using static Zq.Sandbox.World.Geography;

namespace Zq.Sandbox.World;

/// <summary>Doors that the server opens and closes: the two leaves before the shrine in the temple on the hill.</summary>
public static class Doors
{
    public const int LeftId = 17250001, RightId = 17250002;

    /// <summary>From the middle of the temple to the hinges. The leaves swing outwards: behind them is the shrine's wall.</summary>
    public const float Front = 132;

    public static IEnumerable<Model> All()
    {
        foreach (float side in new[] { -1f, 1f })
        {
            var m = new Model(side < 0 ? "TempleDoorLeft" : "TempleDoorRight");
            float near = 0, far = -side * 54; // hung at the outer edge, its hinge at the origin
            (float left, float right) = side < 0 ? (far, near) : (near, far);
            m.Box(Surfaces.Timber, new(MathF.Min(near, far), 0, -4), new(MathF.Max(near, far), 112, 0));
            m.Picture(Surfaces.Openings, new(left, 0, 0.6f), new(right, 0, 0.6f), new(right, 112, 0.6f), new(left, 112, 0.6f), Surfaces.Door);
            m.Picture(Surfaces.Openings, new(right, 0, -4.6f), new(left, 0, -4.6f), new(left, 112, -4.6f), new(right, 112, -4.6f), Surfaces.Door);
            yield return m;
        }
    }

    /// <summary>The game's list of doors by block. Angles are 65,536 a turn.</summary>
    public static string List(Land land)
    {
        float yaw = MathF.Atan2(-Temple.Y, -Temple.X), turn = MathF.Round(yaw / MathF.Tau * 65536);
        Vector2 ahead = new(MathF.Cos(yaw), MathF.Sin(yaw)), right = new(-ahead.Y, ahead.X);
        var doors = new JsonArray();
        foreach (int side in new[] { -1, 1 })
        {
            var at = Temple + Square + ahead * Front + right * side * 54;
            doors.Add(new JsonObject
            {
                ["class"] = "Door",
                ["actor"] = side < 0 ? "TempleDoorLeft" : "TempleDoorRight",
                ["file"] = Catalogue.File(side < 0 ? "TempleDoorLeft" : "TempleDoorRight"),
                ["doorId"] = side < 0 ? LeftId : RightId,
                ["zq"] = new JsonArray(at.X, at.Y, land.At(Temple) + 42),
                ["rotator"] = new JsonArray(0, turn, 0),
                ["scale"] = new JsonArray(1, 1, 1),
                ["openRot"] = new JsonArray(0, -side * 19000, 0),
                ["props"] = new JsonObject { ["MoveTime"] = 1.6 },
            });
        }
        return new JsonObject { ["maps"] = new JsonObject { [$"{FirstColumn}_{FirstRow}"] = doors } }.ToJsonString();
    }
}
