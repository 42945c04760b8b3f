using Zq.Data.Common;
using Zq.Engine.Basics;

namespace Zq.World.Map;

/// <summary>
/// What the blocks list in a file beside their scenery: sounds or music zones. Each file is read once; a bad one is told
/// and counts as empty.
/// </summary>
internal sealed class BlockLists<T>(string suffix, string key, string complaint)
{
    private readonly Dictionary<string, List<T>> _blocks = new(StringComparer.Ordinal);

    public Dictionary<string, List<T>>.ValueCollection All => _blocks.Values;
    public int Count => _blocks.Values.Sum(b => b.Count);

    /// <summary>Gives the number of things read: 0 when there is no file or it is known.</summary>
    public int Add(string clientData, string block, Converter<object?, T> read)
    {
        if (_blocks.ContainsKey(block) || ClientPaths.Find(clientData, $"Maps/{block}-{suffix}.json") is not { } file) return 0;
        try
        {
            var items = MiniJson.A(MiniJson.Parse(File.ReadAllText(file)), key) ?? throw new InvalidDataException("缺 " + key);
            _blocks[block] = items.ConvertAll(read);
        }
        catch (Exception e)
        {
            Log.Warning(string.Format(complaint, block) + e.Message);
            _blocks[block] = [];
        }
        return _blocks[block].Count;
    }

    public List<T> Remove(string block) => _blocks.Remove(block, out var items) ? items : [];
}
