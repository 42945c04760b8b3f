using Zq.Data.Common;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Render;

namespace Zq.World.Map;

// The models of the scenery, shared by all blocks.
public sealed partial class MapPlacer
{
    /// <summary>One file's model. When the file comes late or is replaced, blocks built from then on get another one.</summary>
    private sealed class Model(SourceFiles files, string file, Task<PreparedModel> preparation)
    {
        public readonly SourceFiles Files = files;
        public readonly string File = file;

        /// <summary>Null once the prototype is there, or has failed.</summary>
        public Task<PreparedModel>? Preparation = preparation;

        public SceneObject? Prototype;

        /// <summary>Its picture was another model's, which has gone before this one was finished.</summary>
        public bool LacksPicture => Preparation is { IsCompletedSuccessfully: true, Result.LacksPicture: true };
    }

    /// <summary>How many models are prepared ahead of the one that is being placed.</summary>
    public static int Ahead { get; set; } = 2;

    /// <summary>No prototype goes before it has been idle for this many seconds.</summary>
    private const float MinIdle = 5;

    public static int IdleKeep { get; set; } = 300;
    public static float IdleSeconds { get; set; } = 120;
    public static long Evicted { get; private set; }
    public static int LiveCount => Models.Count;
    public static int IdleCount => Idle.Count;

    private static readonly Dictionary<string, Model> Models = new(StringComparer.Ordinal);
    private static readonly IdlePool<Model> Idle = new();
    private static SceneObject? _protoRoot;

    static MapPlacer() => DataCaches.Register(all: ForgetPrototypes);

    /// <summary>Starts preparations in the order of placement, never more than <see cref="Ahead"/> at once.</summary>
    private sealed class Pump(string clientData, Placement[] placements)
    {
        private int _next;

        public void Run()
        {
            for (; _next < placements.Length && ModelPrep.Running < Ahead; _next++)
                if (placements[_next].File is { Length: > 0 } file) Ask(clientData, file);
        }
    }

    /// <summary>The file's model, ready or on its way.</summary>
    private static Model Ask(string clientData, string file)
    {
        if (Models.TryGetValue(file, out var known))
        {
            if (!known.Files.HaveChanged() && !known.LacksPicture) return known;
            if (!Idle.InUse(known)) Evict(known);
        }
        var files = new SourceFiles(clientData);
        files.Find(file);
        return Models[file] = new Model(files, file, ModelPrep.PrepareAsync(clientData, file));
    }

    private static void Finish(Model model, Task<PreparedModel> preparation, MapPlacer m)
    {
        model.Preparation = null;
        try
        {
            var prepared = preparation.GetAwaiter().GetResult();
            if (prepared.Error is { } error)
            {
                m.Errors.Add(error);
                return;
            }
            if (_protoRoot is not { Exists: true }) _protoRoot = new SceneObject("地图原型（共用，不显示）") { Active = false };
            model.Prototype = ModelPrep.Finish(prepared, _protoRoot);
            if (model.File.Contains("/_BSP/", StringComparison.Ordinal)) PushBack(model.Prototype);
            m.Prototypes++;
        }
        catch (Exception e)
        {
            m.Errors.Add($"{model.File}：{e.Message}");
        }
    }

    /// <summary>Draws the model's surfaces a little farther away, so that they don't flicker against the terrain.</summary>
    public static void PushBack(SceneObject prototype)
    {
        foreach (var renderer in prototype.GetInChildren<Renderer>())
            foreach (var material in renderer.Materials)
            {
                if (material == null || !material.Has("_ZOffF")) continue;
                material.SetFloat("_ZOffF", 1);
                material.SetFloat("_ZOffU", 1);
            }
    }

    /// <summary>Gives back the prototypes that the block used.</summary>
    public static void Release(MapPlacer? m)
    {
        if (m == null) return;
        foreach (var model in m._used) Idle.Unuse(model);
        m._used.Clear();
        m.Instances.Clear();
    }

    /// <summary>
    /// Frees prototypes that nobody has used for long, and the longest idle ones of too many. Returns how many went.
    /// </summary>
    public static int Trim(int maxPerCall) => Idle.Trim(IdleKeep, IdleSeconds, maxPerCall, Evict, static (_, idleSeconds) => idleSeconds < MinIdle);

    /// <summary>Frees every model that no block uses, at once; for the end of a world.</summary>
    public static void ReleaseIdle()
    {
        foreach (var model in Models.Values.Concat(Idle.Keys).Distinct().ToArray())
            if (!Idle.InUse(model)) Evict(model);
        if (Models.Count > 0) return;
        _protoRoot?.Destroy();
        _protoRoot = null;
    }

    private static void ForgetPrototypes()
    {
        Idle.Clear();
        ReleaseIdle();
    }

    private static void Evict(Model model)
    {
        Idle.Unmark(model);
        if (Models.GetValueOrDefault(model.File) == model) Models.Remove(model.File);
        if (model.Prototype is { } prototype)
        {
            StaticLod.Forget(prototype);
            ModelPrep.Release(prototype);
        }
        model.Preparation?.ContinueWith(static t => t.Result.Drop(), TaskContinuationOptions.OnlyOnRanToCompletion);
        Evicted++;
    }
}
