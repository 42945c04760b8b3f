using Zq.Data.Common;
using Zq.Engine.Basics;

namespace Zq.World.Map;

/// <summary>
/// What the blocks list in a file beside their scenery: sounds or music zones. A worker reads a file once, and again when a pack
/// has brought another; a bad one is told and counts as empty.
/// </summary>
internal sealed class BlockLists<T>(string suffix, string key, string complaint)
{
    private readonly Dictionary<string, (Task<List<T>> Reading, SourceFiles Files)> _blocks = new(StringComparer.Ordinal);

    /// <summary>What has been read by now.</summary>
    public IEnumerable<List<T>> All => _blocks.Values.Where(block => block.Reading.IsCompleted).Select(block => block.Reading.Result);

    /// <summary>Of all, for logs: waits for what is still being read.</summary>
    public int Count => _blocks.Values.Sum(block => block.Reading.Result.Count);

    public void Add(string clientData, string block, Converter<object?, T> read)
    {
        if (!_blocks.ContainsKey(block)) BeginReading(clientData, block, read);
    }

    /// <summary>Every now and then.</summary>
    public void Refresh(Converter<object?, T> read)
    {
        foreach (var (block, (_, files)) in _blocks)
            if (files.HaveChanged()) BeginReading(files.Folder, block, read);
    }

    public List<T> Remove(string block) => _blocks.Remove(block, out var known) && known.Reading.IsCompleted ? known.Reading.Result : [];

    private void BeginReading(string clientData, string block, Converter<object?, T> read)
    {
        var files = new SourceFiles(clientData);
        var file = files.Find($"Maps/{block}-{suffix}.json");
        _blocks[block] = (file == null ? Task.FromResult<List<T>>([]) : Task.Run(() => Read(file, block, read)), files);
    }

    private List<T> Read(string file, string block, Converter<object?, T> read)
    {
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
