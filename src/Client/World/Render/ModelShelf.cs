using Zq.Data.Common;
using Zq.Engine.Scenes;

namespace Zq.World.Render;

/// <summary>
/// Prototypes of a few models, read by workers, built at the first request and kept for the life of the program under an
/// inactive holder. A file that comes late or is replaced is built anew; what was cloned before keeps its old model.
/// </summary>
public sealed class ModelShelf
{
    private sealed class Prototype(SourceFiles files, string? path)
    {
        public readonly SourceFiles Files = files;

        /// <summary>Gives null when there is no such file. Gone once the model is built.</summary>
        public Task<byte[]?>? Reading = Task.Run(() => path == null ? null : File.ReadAllBytes(path));

        public SceneObject? Model;
    }

    private readonly Dictionary<string, Prototype> _prototypes = [];
    private readonly string _holderName;
    private readonly Func<byte[], string, SceneObject> _build;
    private SceneObject? _holder;

    /// <param name="build">Makes a model from a file's bytes and its name.</param>
    public ModelShelf(string holderName, Func<byte[], string, SceneObject> build)
    {
        (_holderName, _build) = (holderName, build);
        DataCaches.Register(all: () => _holder?.Destroy());
    }

    /// <summary>Whether <see cref="Get"/> won't wait for the disk. Until then a worker reads the file.</summary>
    public bool IsRead(string clientData, string file) => Find(clientData, file).Reading is not { IsCompleted: false };

    /// <param name="files">Of what is built with the model.</param>
    /// <param name="failed">Told once for a file: with the error, or with null when there is no such file.</param>
    public SceneObject? Get(SourceFiles files, string file, Action<string, Exception?> failed)
    {
        var prototype = Find(files.Folder, file);
        if (prototype.Reading is { } reading) Build(prototype, reading, file, failed);
        files.Add(prototype.Files);
        return prototype.Model;
    }

    private Prototype Find(string clientData, string file)
    {
        if (_holder is not { Exists: true })
        {
            _prototypes.Clear();
            _holder = new SceneObject(_holderName) { Active = false };
        }
        if (_prototypes.TryGetValue(file, out var known) && !known.Files.HaveChanged()) return known;
        var files = new SourceFiles(clientData);
        return _prototypes[file] = new Prototype(files, files.Find(file));
    }

    private void Build(Prototype prototype, Task<byte[]?> reading, string file, Action<string, Exception?> failed)
    {
        prototype.Reading = null;
        try
        {
            if (reading.GetAwaiter().GetResult() is { } bytes)
            {
                prototype.Model = _build(bytes, Path.GetFileNameWithoutExtension(file.Replace('\\', '/')));
                prototype.Model.SetParent(_holder);
            }
            else failed(file, null);
        }
        catch (Exception e)
        {
            failed(file, e);
        }
    }
}
