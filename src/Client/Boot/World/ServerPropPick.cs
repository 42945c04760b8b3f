/*
 * Knows where the server's static objects stand and finds the one under a click. The places come
 * from a JSON file, read at construction and again when Seat notices that the files have changed.
 * Pick goes through the session's targetable statics, asks Seat for each place, projects a box
 * there onto the screen and returns the nearest one hit.
 */
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.State;
using Zq.World.Coords;

namespace Zq.Boot;

/// <summary>
/// Where the server's static objects stand, thrones for example. The map draws them; here each gets an invisible box
/// that a click can hit.
/// </summary>
public sealed class ServerPropPick
{
    /// <summary>Half the width of the box, and its height.</summary>
    public const float Radius = 60, Height = 180;

    /// <summary>
    /// Measured as depth from the camera, in the Z that WorldToScreen returns.
    /// </summary>
    private const float Farthest = 3000;

    /// <summary>
    /// By static id, in the server's coordinates. They are converted at each question, because the
    /// scene's origin is set anew when a world is built.
    /// </summary>
    private readonly Dictionary<int, (Vector3 Zq, int Heading)> _places = [];
    private readonly GameSession _s;
    private readonly Camera? _cam;
    private SourceFiles _files;

    public ServerPropPick(GameSession s, Camera? cam, string clientData)
    {
        (_s, _cam, _files) = (s, cam, new SourceFiles(clientData));
        if (!Read()) Log.Info("[服务器摆设] 没有 Maps/服务器摆设.json，王座点不到");
    }

    /// <summary>
    /// For an unknown id the result is false, the position is zero and the yaw is that of heading
    /// 0, so callers must look at the result first.
    /// </summary>
    public bool Seat(int staticId, out Vector3 position, out float yaw)
    {
        if (_files.HaveChanged()) Read();
        var found = _places.TryGetValue(staticId, out var place);
        position = found ? WorldCoords.ToScene(place.Zq.X, place.Zq.Y, place.Zq.Z) : default;
        yaw = WorldCoords.HeadingToYaw(place.Heading);
        return found;
    }

    /// <summary>The object id of the nearest targetable one under a point (pixels from the bottom left), or 0.</summary>
    public int Pick(Vector2 point, float pad)
    {
        if (_cam == null) return 0;
        var (picked, nearest) = (0, float.MaxValue);
        foreach (var thing in _s.WorldExtra.Statics.Values)
        {
            if (!thing.Targetable || !Seat(thing.StaticId, out var at, out _)) continue;
            var foot = _cam.WorldToScreen(at);
            // Skips what lies behind the camera, too far off, or no nearer than the best hit so
            // far.
            if (foot.Z is <= 0 or > Farthest || foot.Z >= nearest) continue;

            var top = _cam.WorldToScreen(at + Height * Vector3.UnitY);
            var middle = at + Height / 2 * Vector3.UnitY;
            var x = _cam.WorldToScreen(middle).X;
            // The half width is measured along the camera's right, so the box faces the viewer
            // from any side. With its centre at 400 and its edge at 430 it reaches 30 pixels each
            // way; a distant one with its edge at 404 still reaches pad, say 10.
            var reach = MathF.Max(pad, MathF.Abs(_cam.WorldToScreen(middle + Radius * _cam.Object.Right).X - x));
            // Foot and top are sorted by Min and Max, so the test holds whichever of them is
            // higher on the screen.
            if (MathF.Abs(point.X - x) <= reach && point.Y >= MathF.Min(foot.Y, top.Y) - pad / 2 && point.Y <= MathF.Max(foot.Y, top.Y) + pad / 2)
                (picked, nearest) = (thing.ObjectId, foot.Z);
        }
        return picked;
    }

    /// <summary>False when there is no file.</summary>
    private bool Read()
    {
        _files = new SourceFiles(_files.Folder);
        if (_files.Find("Maps/服务器摆设.json") is not { } path) return false;
        try
        {
            foreach (var item in MiniJson.A(MiniJson.Parse(File.ReadAllText(path)), "items") ?? [])
            {
                var id = MiniJson.I(item, "staticId");
                // An entry without an id or with fewer than three coordinates is passed over,
                // whereas a coordinate that is not a number throws and ends the reading; places
                // stored before it stay.
                if (id == 0 || MiniJson.A(item, "zq") is not { Count: >= 3 } zq) continue;
                // The heading is the rotator's second number, cut to an integer; with fewer than
                // two numbers it is 0.
                var heading = MiniJson.A(item, "rotator") is [_, var yaw, ..] ? (int)Number(yaw) : 0;
                _places[id] = (new Vector3(Number(zq[0]), Number(zq[1]), Number(zq[2])), heading);
            }
        }
        catch (Exception e) when (e is FormatException or IOException or UnauthorizedAccessException)
        {
            Log.Warning("[服务器摆设] 读不了：" + e.Message);
        }
        Log.Info($"[服务器摆设] 读到 {_places.Count} 个位置");
        // True says only that the file was found, even if reading it failed.
        return true;

        static float Number(object? value) => value is double number ? (float)number : throw new FormatException($"「{value}」不是数字");
    }
}
