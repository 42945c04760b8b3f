using System.Numerics;
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;
using Zq.World.Coords;
using Zq.World.Render;

namespace Zq.World.Map;

/// <summary>
/// The still scenery behind a character screen, from a scene file in the Maps folder. Its owner calls <see cref="Tick"/>
/// in every frame and <see cref="Close"/> at the end.
/// </summary>
public sealed class LobbyView
{
    private const double BudgetMs = 11;

    /// <summary>In the path of a model that is the building itself, wherever its origin lies.</summary>
    private const string Structure = "/_BSP/";

    public readonly SceneObject Root;

    /// <summary>All zero when the file names no camera.</summary>
    public readonly Vector3 CamPos;
    public readonly Quaternion CamRot;

    /// <summary>The whole file, for those who read keys of their own.</summary>
    public readonly Dictionary<string, object?> Meta;

    private readonly SceneObject _shelf;
    private readonly Dictionary<string, SceneObject?> _prototypes = [];

    /// <summary>The entries without a model; a later pack may bring it.</summary>
    private List<object?> _failed = [];
    private SourceFiles _files;
    private IEnumerator<object?>? _build;

    private LobbyView(string clientData, string file, Dictionary<string, object?> meta, List<object?> objects)
    {
        (_files, Meta, Total) = (new SourceFiles(clientData), meta, objects.Count);
        Root = new SceneObject($"3D 大厅（{file}）");
        _shelf = new SceneObject("大厅原型（不显示）", Root) { Active = false };
        if (PoseOf(MiniJson.O(meta, "camera")) is { } pose) (CamPos, CamRot) = pose;
        _build = Build(objects);
    }

    public bool Ready { get; private set; }
    public int Placed { get; private set; }
    public int Failed => _failed.Count;
    public int Total { get; }

    /// <summary>With a centre (server coordinates) and a radius, only what stands within it.</summary>
    public static LobbyView? Open(string clientData, string file, float centerX = float.NaN, float centerY = float.NaN, float radius = 0)
    {
        if (Read(clientData, file, "[大厅]") is not { } meta) return null;
        var objects = MiniJson.A(meta, "objects") ?? [];
        if (!float.IsNaN(centerX) && !float.IsNaN(centerY) && radius > 0) objects = objects.FindAll(Near);
        return new LobbyView(clientData, file, meta, objects);

        bool Near(object? entry)
        {
            var at = Triple(entry, "zq");
            return MiniJson.S(entry, "file")?.Contains(Structure) == true || new Vector2(at.X - centerX, at.Y - centerY).LengthSquared() < radius * radius;
        }
    }

    public void Tick()
    {
        if (_build == null && _files.HaveChanged()) Retry();
        if (_build == null || !Steps.RunFor(_build, BudgetMs)) return;
        (_build, Ready) = (null, true);
        Log.Info($"[大厅] 摆好 {Placed} 件（失败 {Failed}）");
    }

    /// <summary>Meshes, materials and textures go with their prototypes.</summary>
    public void Close()
    {
        _build = null;
        _prototypes.Clear();
        _failed.Clear();
        Root.Destroy();
    }

    private IEnumerator<object?> Build(List<object?> objects)
    {
        foreach (var entry in objects)
        {
            if (MiniJson.S(entry, "file") is not { } file) continue;
            if (!_prototypes.TryGetValue(file, out var prototype))
            {
                _prototypes[file] = prototype = Load(file);
                yield return null;
            }
            if (prototype != null) Place(prototype, entry);
            else _failed.Add(entry);
        }
    }

    private void Retry()
    {
        foreach (var (file, prototype) in _prototypes)
            if (prototype == null) _prototypes.Remove(file);
        (_build, _failed, _files) = (Build(_failed), [], new SourceFiles(_files.Folder));
    }

    private SceneObject? Load(string file)
    {
        if (_files.Find(file) is not { } path) return null;
        try
        {
            var prototype = StaticModel.Build(File.ReadAllBytes(path), Path.GetFileNameWithoutExtension(path));
            prototype.SetParent(_shelf);
            if (file.Contains(Structure)) MapPlacer.PushBack(prototype);
            return prototype;
        }
        catch (Exception e)
        {
            Log.Warning($"[大厅] 模型读不了 {file}：{e.Message}");
            return null;
        }
    }

    private void Place(SceneObject prototype, object? entry)
    {
        var copy = prototype.Clone(Root);
        copy.LocalPosition = PlaceOf(entry);
        copy.LocalRotation = MiniJson.A(entry, "rot") is [var x, var y, var z, var w, ..] ? new Quaternion(F(x), F(y), F(z), F(w)) : Quaternion.Identity;
        copy.LocalScale = Triple(entry, "scale", Vector3.One);
        StaticLod.StartStreaming(copy);
        Placed++;
    }

    // ---- reading scene files ----

    /// <summary>Null, and a line in the log that begins with the tag, when the file is missing or no JSON object.</summary>
    public static Dictionary<string, object?>? Read(string clientData, string file, string tag)
    {
        if (ClientPaths.Find(clientData, "Maps/" + file) is not { } path)
        {
            Log.Warning($"{tag} 找不到 {Path.Combine(clientData, "Maps", file)}");
            return null;
        }
        try
        {
            return MiniJson.Parse(File.ReadAllText(path)) as Dictionary<string, object?> ?? throw new InvalidDataException("不是物件");
        }
        catch (Exception e)
        {
            Log.Warning($"{tag} 读不了 {path}：{e.Message}");
            return null;
        }
    }

    /// <summary>0 for what is no number.</summary>
    public static float F(object? value) => value switch
    {
        double n => (float)n,
        int n => n,
        long n => n,
        _ => 0,
    };

    /// <summary>Angles of 65,536 a turn; pitch is upwards.</summary>
    public static Quaternion UnitRot(float pitch, float yaw, float roll) => Rotations.Euler(new Vector3(-pitch, yaw, -roll) * (MathF.Tau / 65536));

    public static Vector3 Triple(object? owner, string key, Vector3 otherwise = default) =>
        MiniJson.A(owner, key) is [var x, var y, var z, ..] ? new Vector3(F(x), F(y), F(z)) : otherwise;

    public static Vector3 PlaceOf(object? owner)
    {
        var zq = Triple(owner, "zq");
        return WorldCoords.ToScene(zq.X, zq.Y, zq.Z);
    }

    /// <summary>A camera's place and rotation; null when either is missing.</summary>
    public static (Vector3 Position, Quaternion Rotation)? PoseOf(object? pose)
    {
        if (MiniJson.A(pose, "zq") == null || MiniJson.A(pose, "rotator") == null) return null;
        var angles = Triple(pose, "rotator");
        return (PlaceOf(pose), UnitRot(angles.X, angles.Y, angles.Z));
    }
}
