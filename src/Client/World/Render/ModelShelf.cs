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

    // What workers read or have read, until it is built. Null: there is no such file.
    private readonly Dictionary<string, (Task<(string Path, byte[] Bytes)>? Reading, SourceFiles Files)> _ahead = [];

    private readonly string _holderName;
    private readonly Func<byte[], string, SceneObject> _build;
    private SceneObject? _holder;

    /// <param name="build">Makes a model from a file's bytes and its name.</param>
    public ModelShelf(string holderName, Func<byte[], string, SceneObject> build)
    {
        (_holderName, _build) = (holderName, build);
        DataCaches.Register(all: Clear);
    }

    /// <summary>Whether <see cref="Get"/> won't wait for the disk. Until then a worker reads the file.</summary>
    public bool IsRead(string clientData, string file)
    {
        if (_prototypes.TryGetValue(file, out var known) && !known.Files.HaveChanged()) return true;
        if (!_ahead.TryGetValue(file, out var ahead)) _ahead[file] = ahead = BeginReading(clientData, file);
        return ahead.Reading is not { IsCompleted: false };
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
            if (!_ahead.Remove(file, out var read)) read = BeginReading(files.Folder, file);
            _prototypes[file] = prototype = (Build(read.Reading, file, failed), read.Files);
        }
        files.Add(prototype.Files);
        return prototype.Model;
    }

    private static (Task<(string, byte[])>?, SourceFiles) BeginReading(string clientData, string file)
    {
        var files = new SourceFiles(clientData);
        return (files.Find(file) is { } path ? Task.Run(() => (path, File.ReadAllBytes(path))) : null, files);
    }

    private SceneObject? Build(Task<(string, byte[])>? reading, string file, Action<string, Exception?> failed)
    {
        if (reading == null)
        {
            failed(file, null);
            return null;
        }
        try
        {
            var (path, bytes) = reading.GetAwaiter().GetResult();
            var prototype = _build(bytes, Path.GetFileNameWithoutExtension(path));
            prototype.SetParent(_holder);
            return prototype;
        }
        catch (Exception e)
        {
            failed(file, e);
            return null;
        }
    }

    private void Clear()
    {
        _ahead.Clear();
        _holder?.Destroy();
    }
}
