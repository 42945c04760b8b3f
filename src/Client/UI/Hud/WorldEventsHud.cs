/*
 * Draws overlays for world events over the running game. Draw takes the event state and shows the
 * screen tint and scene notice first, which need no camera; radar marks and dice follow only while
 * Cam exists. OnDice queues throws, and Dice, the last step of Draw, drops the expired ones and
 * shows the rest. Marks and dice both go through Project, and a mark outside the view becomes an
 * arrow near the screen's edge.
 */
using System.Numerics;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.State.Events;
using Zq.UI.Common;

namespace Zq.UI.Hud;

/// <summary>What events lay over the world: a red sky, the notice of a scene, radar marks, and dice above their throwers.</summary>
public sealed class WorldEventsHud
{
    private const double DiceSeconds = 3;
    /// <summary>
    /// Expired throws leave the list only while Draw gets as far as Dice, so this bound keeps it
    /// from growing meanwhile.
    /// </summary>
    private const int MostDice = 100;
    private static readonly Color MarkColor = new(1, 0.85f, 0.3f);

    public Camera? Cam;

    /// <summary>Where an object is seen in the scene.</summary>
    public Func<int, Vector3?> PosOf = _ => null;

    public Func<Vector3?> MyPos = () => null;
    /// <summary>
    /// The third number becomes the height: (1, 2, 3) gives (2, 3, 1).
    /// </summary>
    public Func<int, int, int, Vector3> ToWorld = (x, y, z) => new Vector3(y, z, x);

    private readonly List<(int Thrower, int Points, double Until)> _dice = [];

    public void OnDice(int objectId, int itemId, int points)
    {
        if (_dice.Count >= MostDice) _dice.RemoveAt(0);
        _dice.Add((objectId, points, Time.RealNow + DiceSeconds));
    }

    public void Draw(WorldEventState? events)
    {
        if (events == null) return;
        if (Clock.UtcNow < events.RedSkyUntil) ZqGui.Fill(new Rect(0, 0, ZqGui.ScreenW, ZqGui.ScreenH), new Color(0.6f, 0.05f, 0.02f, 0.18f));
        if (events.SpecialCam) ZqGui.Center(new Rect(0, 30, ZqGui.ScreenW, 16), "（过场中）", ZqGui.TextGray);
        if (Cam is not { Exists: true }) return;
        foreach (var (x, y, z) in events.Radar) RadarMark(ToWorld(x, y, z));
        Dice();
    }

    private void RadarMark(Vector3 place)
    {
        var away = MyPos() is { } me ? Vector3.Distance(me, place) : 0;
        var distance = away > 0 ? Texts.Of($"{MathF.Round(away):0}") : "";
        var inFront = Project(place + 40 * Vector3.UnitY, out var at);
        if (inFront && at.X > 10 && at.X < ZqGui.ScreenW - 10 && at.Y > 10 && at.Y < ZqGui.ScreenH - 10)
        {
            ZqGui.LabelCenter(new Rect(at.X - 20, at.Y - 18, 40, 18), "▼", MarkColor);
            ZqGui.Center(new Rect(at.X - 30, at.Y, 60, 12), distance, ZqGui.TextGold);
            return;
        }
        var middle = new Vector2(ZqGui.ScreenW, ZqGui.ScreenH) / 2;
        // A point behind the camera is mirrored, so the direction is turned round to point the
        // right way.
        EdgeArrow(middle, inFront ? at - middle : middle - at, distance);
    }

    private static void EdgeArrow(Vector2 middle, Vector2 way, string distance)
    {
        // Too short a way has no usable direction and would normalize to NaN at zero; it then
        // points down.
        way = way.Length() < 1 ? Vector2.UnitY : Vector2.Normalize(way);
        // How far one can go along the way before each axis meets a border 30 units inside the
        // screen; the smaller wins. From middle (500, 300) along (0.8, 0.6) that is 587.5 and 450,
        // so the arrow stands at (860, 570).
        var reach = (middle - new Vector2(30)) / Vector2.Max(Vector2.Abs(way), new Vector2(0.01f));
        float edge = MathF.Min(reach.X, reach.Y), away = edge;
        // Inwards from under whatever hides it, and past a window that covers the middle.
        while (away > -edge && IsHidden(middle + way * away)) away -= 2;
        var at = middle + way * away;
        var sideways = MathF.Abs(way.X) > MathF.Abs(way.Y);
        var arrow = sideways ? way.X > 0 ? "▶" : "◀" : way.Y > 0 ? "▼" : "▲";
        ZqGui.LabelCenter(new Rect(at.X - 15, at.Y - 12, 30, 24), arrow, MarkColor);
        ZqGui.Center(new Rect(at.X - 30, at.Y + 10, 60, 12), distance, ZqGui.TextGold);

        // The corners span the arrow and the distance beneath it, which ends 22 units below the
        // point.
        static bool IsHidden(Vector2 at) => CornerHidden(at, -15, -12) || CornerHidden(at, 15, -12) || CornerHidden(at, -15, 22) || CornerHidden(at, 15, 22);
        static bool CornerHidden(Vector2 at, float right, float below) => ZqGui.IsCovered((at + new Vector2(right, below)) * ZqGui.S);
    }

    private void Dice()
    {
        _dice.RemoveAll(static thrown => Time.RealNow > thrown.Until);
        foreach (var (thrower, points, _) in _dice)
            if (PosOf(thrower) is { } place && Project(place + 70 * Vector3.UnitY, out var at))
                ZqGui.LabelCenter(new Rect(at.X - 40, at.Y - 10, 80, 20), $"骰子 {points} 点", ZqGui.TextGold);
    }

    /// <summary>To units from the top left; false for a place behind the camera, whose point is mirrored.</summary>
    private bool Project(Vector3 place, out Vector2 at)
    {
        // The camera counts pixels from the bottom: with S = 2 and ScreenH = 540, (400, 200)
        // becomes (200, 440).
        var p = Cam!.WorldToScreen(place);
        at = new Vector2(p.X / ZqGui.S, ZqGui.ScreenH - p.Y / ZqGui.S);
        return p.Z > 0;
    }
}
