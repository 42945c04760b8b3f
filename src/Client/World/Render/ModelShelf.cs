using Zq.Data.Common;
using Zq.Engine.Scenes;

namespace Zq.World.Render;

/// <summary>
/// Prototypes of a few models, built at the first request and kept for the life of the program under an inactive
/// holder. A file that failed is tried again only after a new pack.
/// </summary>
public sealed class ModelShelf
{
    private readonly Dictionary<string, SceneObject?> _prototypes = [];
    private readonly string _holderName;
    private readonly Func<byte[], string, SceneObject> _build;
    private SceneObject? _holder;

    /// <param name="build">Makes a model from a file's bytes and its name.</param>
    public ModelShelf(string holderName, Func<byte[], string, SceneObject> build)
    {
        (_holderName, _build) = (holderName, build);
        DataCaches.Register(all: Clear, misses: ForgetMisses);
    }

    /// <param name="failed">Told once for a file: with the error, or with null when there is no such file.</param>
    public SceneObject? Get(string clientData, string file, Action<string, Exception?> failed)
    {
        if (_holder is not { Exists: true })
        {
            _prototypes.Clear();
            _holder = new SceneObject(_holderName) { Active = false };
        }
        if (!_prototypes.TryGetValue(file, out var prototype)) _prototypes[file] = prototype = Load(clientData, file, failed);
        return prototype;
    }

    private SceneObject? Load(string clientData, string file, Action<string, Exception?> failed)
    {
        if (ClientPaths.Find(clientData, file) is not { } path)
        {
            failed(file, null);
            return null;
        }
        try
        {
            var prototype = _build(File.ReadAllBytes(path), Path.GetFileNameWithoutExtension(path));
            prototype.SetParent(_holder);
            return prototype;
        }
        catch (Exception e)
        {
            failed(file, e);
            return null;
        }
    }

    private void Clear() => _holder?.Destroy();

    private void ForgetMisses()
    {
        foreach (var (file, prototype) in _prototypes)
            if (prototype == null) _prototypes.Remove(file);
    }
}
