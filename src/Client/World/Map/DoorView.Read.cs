using System.Numerics;
using Zq.Data.Common;

namespace Zq.World.Map;

// The door file, read on a worker.
public sealed partial class DoorView
{
    private const int GradeCount = 7;

    /// <param name="ClosedPos">Server coordinates, like <paramref name="OpenPos"/>.</param>
    /// <param name="MoveTime">Seconds from closed to open.</param>
    /// <param name="Grades">The model of each damage grade; empty where it is that of <paramref name="File"/>.</param>
    public sealed record Entry(
        string Actor, string Class, string File, int DoorId, Vector3 ClosedPos, Vector3 OpenPos, Quaternion ClosedRot, Quaternion OpenRot,
        Vector3 Scale, float MoveTime, string[] Grades);

    /// <summary>The doors of every block that has any.</summary>
    public static Dictionary<string, List<Entry>> Read(string path)
    {
        // The tool that writes the file leaves number words in it that JSON doesn't know.
        var text = File.ReadAllText(path).Replace("-Infinity", "0").Replace("Infinity", "0").Replace("NaN", "0");
        var table = new Dictionary<string, List<Entry>>();
        foreach (var (block, records) in MiniJson.O(MiniJson.Parse(text), "maps") ?? [])
            if (records is List<object?> list && list.Select(ReadEntry).OfType<Entry>().ToList() is [_, ..] doors) table[block] = doors;
        return table;
    }

    public static bool IsDoor(string? sourceClass)
    {
        return !Has("boat") && !Has("ship") && !Has("vehicle") && (Has("mover") || Has("door"));

        bool Has(string word) => sourceClass?.Contains(word, StringComparison.OrdinalIgnoreCase) == true;
    }

    /// <summary>From angles of 65536 a turn: roll acts first, yaw last.</summary>
    public static Quaternion RotatorToScene(float pitch, float yaw, float roll)
    {
        const float unit = MathF.Tau / 65536;
        return Quaternion.CreateFromYawPitchRoll(yaw * unit, -pitch * unit, -roll * unit);
    }

    private static Entry? ReadEntry(object? record)
    {
        var sourceClass = MiniJson.S(record, "class") ?? "";
        if (!IsDoor(sourceClass) || MiniJson.S(record, "file") is not { Length: > 0 } file) return null;

        var props = MiniJson.O(record, "props");
        var position = Property("BasePos") ?? Own("zq") ?? default;
        var rotator = Property("BaseRot") ?? Own("rotator") ?? default;
        var shift = Property("KeyPos[0]") ?? default;
        var turn = Property("KeyRot[0]") ?? default;
        var seconds = (float)MiniJson.D(props, "MoveTime");
        return new Entry(
            MiniJson.S(record, "actor") ?? "", sourceClass, file, MiniJson.I(record, "doorId"),
            position + shift, position + (Own("openPos") ?? shift), Rotation(rotator + turn), Rotation(rotator + (Own("openRot") ?? turn)),
            Own("scale") ?? Vector3.One, seconds > 0 ? seconds : 1, [.. Enumerable.Range(0, GradeCount).Select(GradeFile)]);

        Vector3? Own(string key) => Triple(MiniJson.A(record, key));

        Vector3? Property(string key) => MiniJson.A(props, key) is { } list ? Triple(list) ?? list.Select(Triple).FirstOrDefault(v => v != null) : null;

        string GradeFile(int grade) =>
            MiniJson.S(props, grade == 0 ? "MeshGrade" : $"MeshGrade[{grade}]")?.Split('.') is [var package, .., var name]
                ? $"StaticMeshes/{package}/{name}.glb"
                : "";
    }

    private static Vector3? Triple(object? value) =>
        value is List<object?> and [double x, double y, double z, ..] ? new Vector3((float)x, (float)y, (float)z) : null;

    private static Quaternion Rotation(Vector3 rotator) => RotatorToScene(rotator.X, rotator.Y, rotator.Z);
}
