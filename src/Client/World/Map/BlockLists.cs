using Zq.Data.Common;
using Zq.Engine.Basics;

namespace Zq.World.Map;

/// <summary>
/// What the blocks list in a file beside their scenery: sounds or music zones. A file is read once, and again when a pack has
/// brought another; a bad one is told and counts as empty.
/// </summary>
internal sealed class BlockLists<T>(string suffix, string key, string complaint)
{
    private readonly Dictionary<string, List<T>> _blocks = new(StringComparer.Ordinal);
    private readonly Dictionary<string, SourceFiles> _files = new(StringComparer.Ordinal);

    public Dictionary<string, List<T>>.ValueCollection All => _blocks.Values;
    public int Count => _blocks.Values.Sum(b => b.Count);

    /// <summary>Gives the number of things read: 0 when there is no file or the block is known.</summary>
    public int Add(string clientData, string block, Converter<object?, T> read) =>
        _blocks.ContainsKey(block) ? 0 : (_blocks[block] = Read(clientData, block, read)).Count;

    /// <summary>Every now and then.</summary>
    public void Refresh(Converter<object?, T> read)
    {
        foreach (var (block, files) in _files)
            if (files.HaveChanged()) _blocks[block] = Read(files.Folder, block, read);
    }

    public List<T> Remove(string block) => _files.Remove(block) && _blocks.Remove(block, out var items) ? items : [];

    private List<T> Read(string clientData, string block, Converter<object?, T> read)
    {
        var files = _files[block] = new SourceFiles(clientData);
        if (files.Find($"Maps/{block}-{suffix}.json") is not { } file) return [];
        try
        {
            var items = MiniJson.A(MiniJson.Parse(File.ReadAllText(file)), key) ?? throw new InvalidDataException("缺 " + key);
            return items.ConvertAll(read);
        }
        catch (Exception e)
        {
            Log.Warning(string.Format(complaint, block) + e.Message);
            return [];
        }
    }
}
