using Zq.Data.Common;
using Zq.Engine.Scenes;

namespace Zq.World.Render;

/// <summary>
/// Prototypes of a few models, built at the first request and kept for the life of the program under an inactive
/// holder. A file that comes late or is replaced is built anew; what was cloned before keeps its old model.
/// </summary>
public sealed class ModelShelf
{
    private readonly Dictionary<string, (SceneObject? Model, SourceFiles Files)> _prototypes = [];
    private readonly string _holderName;
    private readonly Func<byte[], string, SceneObject> _build;
    private SceneObject? _holder;

    /// <param name="build">Makes a model from a file's bytes and its name.</param>
    public ModelShelf(string holderName, Func<byte[], string, SceneObject> build)
    {
        (_holderName, _build) = (holderName, build);
        DataCaches.Register(all: Clear);
    }

    /// <param name="files">Of what is built with the model.</param>
    /// <param name="failed">Told once for a file: with the error, or with null when there is no such file.</param>
    public SceneObject? Get(SourceFiles files, string file, Action<string, Exception?> failed)
    {
        if (_holder is not { Exists: true })
        {
            _prototypes.Clear();
            _holder = new SceneObject(_holderName) { Active = false };
        }
        if (!_prototypes.TryGetValue(file, out var prototype) || prototype.Files.HaveChanged())
        {
            var own = new SourceFiles(files.Folder);
            _prototypes[file] = prototype = (Load(own, file, failed), own);
        }
        files.Add(prototype.Files);
        return prototype.Model;
    }

    private SceneObject? Load(SourceFiles files, string file, Action<string, Exception?> failed)
    {
        if (files.Find(file) is not { } path)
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
}
