/*
 * Hangs the doors of the streamed-in blocks and moves them as the server's door states ask. A
 * worker reads the door list; streamer events add and remove wanted blocks, and Place hangs a
 * block's doors once their models are read, or the block waits in _due for Update to try again.
 * _placed, _byId and _moving share the same Door objects, so Clear must take a door out of all
 * three. News from the server only sets _dirty; ApplyServer then sets goals and models, and
 * Animate carries T towards the goal.
 */
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.State;
using Zq.World.Coords;
using Zq.World.Render;

namespace Zq.World.Map;

/// <summary>The doors of the loaded blocks. They swing and slide as the server says, and show their damage.</summary>
public sealed partial class DoorView : Component, IStart, IUpdate
{
    private const string ListFile = "Maps/门与船.json";
    private const float CullPeriod = 0.5f, CullMargin = 500;

    private static readonly ModelShelf Shelf = new("门原型（共用，不显示）", StaticModel.Build);

    private sealed class Door(Entry entry, SceneObject root, SceneObject model)
    {
        public readonly Entry E = entry;
        public readonly SceneObject Go = root;
        public SceneObject Model = model;
        public string ModelFile = entry.File;

        /// <summary>0 closed, 1 open.</summary>
        public float T;

        public bool WantOpen;
    }

    public string ClientData = "";
    public WorldStreamer? Streamer;
    public GameSession? S;
    public Camera? Cam;

    public int Placed, Failed;
    public readonly List<string> Errors = [];

    /// <summary>The blocks whose doors belong into the scene, whether the file has been read or not.</summary>
    private readonly HashSet<string> _wanted = [];

    /// <summary>Those of them whose doors are still to be hung, or to be hung anew.</summary>
    private readonly HashSet<string> _due = [];

    private readonly Dictionary<string, List<Door>> _placed = [];
    private readonly Dictionary<int, List<Door>> _byId = [];
    private readonly List<Door> _moving = [];
    private Dictionary<string, List<Entry>> _table = [];
    /// <summary>
    /// Set until TakeTable has taken the result, so that Update doesn't begin a second reading
    /// meanwhile.
    /// </summary>
    private Task<Dictionary<string, List<Entry>>>? _reading;

    /// <summary>Of the list and of all models that hang.</summary>
    private SourceFiles _files = new("");

    private bool _dirty = true;
    private double _nextCull;

    public void Start()
    {
        if (!BeginReading()) Log.Info("[门] 没有 Maps/门与船.json（还没跑 抽取门与船.bat），门先不摆");
        S?.WorldExtra.Changed += () => _dirty = true;
        if (Streamer == null) return;
        Streamer.OnLoaded += block => Want(block.Name);
        Streamer.OnUnloaded += Remove;
        _wanted.UnionWith(Streamer.Loaded.Keys);
    }

    public void Update()
    {
        if (_reading == null && _files.HaveChanged()) BeginReading();
        if (_reading is { IsCompleted: true }) TakeTable(_reading);
        // Place returns true when it is done with a block, which strikes it off. It runs during
        // the walk over _due, so it must not change that set.
        if (_due.Count > 0) _due.RemoveWhere(Place);
        if (_dirty) ApplyServer();
        Animate();
        if (Time.Now >= _nextCull) Cull();
    }

    public void Want(string block)
    {
        _wanted.Add(block);
        if (!Place(block)) _due.Add(block);
    }

    public void Remove(string block)
    {
        _wanted.Remove(block);
        _due.Remove(block);
        Clear(block);
    }

    // ---- placing ----

    private bool BeginReading()
    {
        _files = new SourceFiles(ClientData);
        if (_files.Find(ListFile) is not { } path) return false;
        _reading = Task.Run(() => Read(path));
        return true;
    }

    private void TakeTable(Task<Dictionary<string, List<Entry>>> reading)
    {
        if (reading.Exception is { } e) Log.Warning("[门] 读 门与船.json 失败：" + e.GetBaseException().Message);
        else _table = reading.Result;
        (_reading, Placed, Failed) = (null, 0, 0);
        // Hangs each wanted block anew, also those that Place passed as empty before the list was
        // there. After a failed reading the old table serves again.
        _due.UnionWith(_wanted);
    }

    /// <summary>False as long as workers read the doors' files.</summary>
    private bool Place(string block)
    {
        var entries = _table.GetValueOrDefault(block, []);
        // Count, unlike Any, asks the shelf about each entry and doesn't stop at the first unread
        // model. Clear comes only afterwards, so old doors hang until the new models are read.
        if (entries.Count(entry => !Shelf.IsRead(ClientData, entry.File)) > 0) return false;
        Clear(block);
        if (entries.Count == 0) return true;
        var doors = _placed[block] = [];
        foreach (var entry in entries)
        {
            if (Proto(entry.File) is { } prototype) doors.Add(Hang(entry, prototype));
            else Failed++;
        }
        Placed += doors.Count;
        Log.Info($"[门] {block}：摆了 {doors.Count} 扇（资料 {entries.Count} 笔）");
        return true;
    }

    private Door Hang(Entry entry, SceneObject prototype)
    {
        var root = new SceneObject($"门 {entry.Actor}{(entry.DoorId != 0 ? " #" + entry.DoorId : "")}", Object) { LocalScale = entry.Scale };
        var door = new Door(entry, root, prototype.Clone(root));
        StaticLod.StartStreaming(door.Model);
        // A door with id 0 never enters _byId, so no server state reaches it and it stays closed.
        // Doors that share an id move together.
        if (entry.DoorId != 0)
        {
            if (!_byId.TryGetValue(entry.DoorId, out var same)) same = _byId[entry.DoorId] = [];
            same.Add(door);
            // What is open already is shown open, without moving.
            foreach (var known in S?.WorldExtra.Doors.Values.Where(d => d.DoorId == entry.DoorId) ?? [])
            {
                if (!known.Closed) (door.WantOpen, door.T) = (true, 1);
                SetGrade(door, known.Damage);
            }
        }
        Pose(door);
        return door;
    }

    private void Clear(string block)
    {
        if (!_placed.Remove(block, out var doors)) return;
        foreach (var door in doors)
        {
            // Taken out of _byId and _moving as well, or ApplyServer and Animate would go on
            // working with a destroyed door.
            if (_byId.TryGetValue(door.E.DoorId, out var same) && same.Remove(door) && same.Count == 0) _byId.Remove(door.E.DoorId);
            _moving.Remove(door);
            door.Go.Destroy();
        }
    }

    private SceneObject? Proto(string file) => Shelf.Get(_files, file, (path, error) =>
    {
        Errors.Add(error == null ? "找不到 " + path : $"{path}：{error.Message}");
        Log.Warning("[门] 模型读不了：" + path);
    });

    // ---- what the server says ----

    private void ApplyServer()
    {
        // Cleared first, because SetGrade sets it again while a model is still being read, and
        // that brings the next frame back here.
        _dirty = false;
        if (S == null) return;
        foreach (var known in S.WorldExtra.Doors.Values)
        {
            if (!_byId.TryGetValue(known.DoorId, out var doors)) continue;
            foreach (var door in doors)
            {
                SetWant(door, !known.Closed);
                SetGrade(door, known.Damage);
            }
        }
    }

    private void SetWant(Door door, bool open)
    {
        // T is left alone, so a door called back halfway returns from where it is. A second entry
        // in _moving would move it twice a frame.
        if (door.WantOpen == open) return;
        door.WantOpen = open;
        if (!_moving.Contains(door)) _moving.Add(door);
    }

    private void SetGrade(Door door, int damage)
    {
        // Damage beyond 0 to 6 counts as the nearest of these, so 9 shows grade 6. A grade without
        // a model of its own shows the entry's File.
        var file = door.E.Grades[Math.Clamp(damage, 0, GradeCount - 1)] is { Length: > 0 } graded ? graded : door.E.File;
        if (file == door.ModelFile) return;
        if (!Shelf.IsRead(ClientData, file))
        {
            _dirty = true;
            return;
        }
        if (Proto(file) is not { } prototype) return;
        door.Model.Destroy();
        (door.Model, door.ModelFile) = (prototype.Clone(door.Go), file);
    }

    // ---- every frame ----

    private void Animate()
    {
        // Backwards, so that RemoveAt makes the loop skip no door. With a MoveTime of 2 and a
        // frame of 0.02 seconds T moves by 0.01, about 100 frames for the whole way; the clamp
        // ends it on exactly 0 or 1, which the comparison below needs.
        for (var i = _moving.Count - 1; i >= 0; i--)
        {
            var door = _moving[i];
            var step = Time.Delta / MathF.Max(door.E.MoveTime, 0.05f);
            door.T = Math.Clamp(door.T + (door.WantOpen ? step : -step), 0, 1);
            Pose(door);
            if (door.T == (door.WantOpen ? 1 : 0)) _moving.RemoveAt(i);
        }
    }

    private static void Pose(Door door)
    {
        // Blended in server coordinates and mapped afterwards, so the origin must be set before a
        // door is hung.
        var at = Vector3.Lerp(door.E.ClosedPos, door.E.OpenPos, door.T);
        door.Go.LocalPosition = WorldCoords.ToScene(at.X, at.Y, at.Z);
        door.Go.LocalRotation = Quaternion.Slerp(door.E.ClosedRot, door.E.OpenRot, door.T);
    }

    private void Cull()
    {
        _nextCull = Time.Now + CullPeriod;
        if (Cam == null) return;
        // Hidden doors keep moving, since Animate works on T whether the object is active or not.
        foreach (var doors in _placed.Values)
            foreach (var door in doors)
                door.Go.Active = Vector3.Distance(door.Go.Position, Cam.Object.Position) < DisplayTiers.Current.FogEnd + CullMargin;
    }
}
