using System.Numerics;
using System.Text.Json.Nodes;
using Zq.Sandbox.World;

namespace Zq.Sandbox.Films;

/// <summary>
/// Writes a cut-scene in a director's words: <c>film.At(2.5f).Walk(guard, gate).Say("……", 3)</c>. Times are seconds; bearings are
/// degrees from the east, clockwise.
/// </summary>
internal sealed class Screenplay(string name)
{
    public const float East = 0, South = 90, West = 180, North = 270;

    private const float BodyHeight = 26, BodyRadius = 9;

    private readonly List<JsonObject> _items = [];
    private float _now;

    /// <summary>A point of the island's plan, so high above its ground.</summary>
    public static Vector3 Ground(float x, float y, float above = 0)
    {
        var at = Geography.Square + new Vector2(x, y);
        return new(at, SampleWorld.HeightAt((int)at.X, (int)at.Y) + above);
    }

    public static Vector3 Aloft(float x, float y, float aboveSea) => new(Geography.Square + new Vector2(x, y), Geography.SeaLevel + aboveSea);

    public JsonObject ToJson() => new() { ["name"] = name, ["items"] = new JsonArray([.. _items.OrderBy(item => (int)item["t"]!)]) };

    public Screenplay At(float seconds)
    {
        _now = seconds;
        return this;
    }

    // ---- actors ----

    /// <summary>Nobody: only something for the camera to look at.</summary>
    public Screenplay Mark(int actor, Vector3 at) => Actor(0, actor, new() { ["Location"] = Triple(at) });

    public Screenplay Enter(int actor, int npc, Vector3 at, float facing) =>
        Actor(0, actor, new() { ["NpcID"] = npc, ["Location"] = Triple(at), ["Yaw"] = Heading(facing), ["ColH"] = BodyHeight, ["ColR"] = BodyRadius });

    public Screenplay Airship(int actor, Vector3 at, float facing) =>
        Actor(5, actor, new() { ["Location"] = Triple(at), ["Yaw"] = Heading(facing), ["ColH"] = 260, ["ColR"] = 500 });

    public Screenplay Exit(int actor) => Actor(1, actor, []);

    public Screenplay Run(int actor, Vector3 to) => Actor(2, actor, new() { ["Location"] = Triple(to), ["IsRun"] = true });

    /// <summary>He arrives when his next drift begins, or at the end of the film.</summary>
    public Screenplay Drift(int actor, Vector3 to) => Actor(6, actor, new() { ["Location"] = Triple(to) });

    public Screenplay Cast(int actor, int skill, int target, float seconds) =>
        Actor(3, actor, new() { ["SkillID"] = skill, ["TargetIndex"] = target, ["HitMs"] = Ms(seconds) });

    public Screenplay Act(int actor, string clip, bool loop = false) => Actor(4, actor, new() { ["AnimName"] = clip, ["IsLoop"] = loop });

    // ---- camera, screen, sound ----

    /// <summary>The camera stands at that bearing from the actor and so many degrees above him; then it turns and rises for the seconds.</summary>
    public Screenplay Shot(int actor, float from, float above, float distance, float seconds,
        float turn = 0, float rise = 0, float glide = 0, float fov = 45) =>
        Add("cam", new JsonObject
        {
            ["TargetIndex"] = actor, ["dist"] = distance, ["CameraFov"] = fov, ["IsWide"] = true,
            ["Time"] = Ms(glide), ["Yaw"] = from, ["Pitch"] = -above,
            ["Duration"] = Ms(seconds), ["RelYaw"] = turn, ["RelPitch"] = -rise,
        });

    public Screenplay NoBars(int actor) => Add("cam", new JsonObject { ["TargetIndex"] = actor, ["dist"] = 100, ["Pitch"] = -80 });

    public Screenplay Fade(float into, float hold, float back) =>
        Add("scr", new JsonObject { ["ScreenType"] = 1, ["FadeOutDuration"] = Ms(into), ["BlackOutDuration"] = Ms(hold), ["FadeInDuration"] = Ms(back) });

    public Screenplay Say(string text, float seconds) => Add("scr", new JsonObject { ["MsgText"] = text, ["BlackOutDuration"] = Ms(seconds) });

    /// <summary>It stays to the end of the film.</summary>
    public Screenplay Slide(string picture, float seconds) =>
        Add("scr", new JsonObject { ["ScreenType"] = 4, ["SlideTexName"] = picture, ["SlidingTime"] = Ms(seconds) });

    public Screenplay Music(string piece) => Add("music", new JsonObject { ["UseMusic"] = true, ["MusicName"] = piece, ["StopMapMusic"] = true });

    public Screenplay Sound(string sound) => Add("music", new JsonObject { ["UseMusic"] = true, ["MusicName"] = sound, ["IsSound"] = true });

    private Screenplay Actor(int kind, int actor, JsonObject command)
    {
        (command["NpcItemType"], command["Index"]) = (kind, actor);
        return Add("npc", new JsonArray(command));
    }

    private Screenplay Add(string key, JsonNode part)
    {
        _items.Add(new JsonObject { ["t"] = Ms(_now), [key] = part });
        return this;
    }

    private static int Ms(float seconds) => (int)MathF.Round(1000 * seconds);
    private static int Heading(float degrees) => (int)(degrees / 360 * 65536);
    private static JsonArray Triple(Vector3 at) => new(at.X, at.Y, at.Z);
}
