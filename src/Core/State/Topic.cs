using System.Buffers.Binary;
using Zq.Net.Wire;

namespace Zq.State;

/// <summary>
/// What the player looks at in a window that shows one thing after another. An answer about one that he has left comes too late: it
/// would stand under his hand in the place of what he wants now. So the registry gives such packets to no decoder, where their
/// row names the topic. What he never asked about, the server may show at any time.
/// </summary>
public sealed class Topic
{
    private readonly HashSet<int> _left = [];
    private int _now;

    /// <param name="id">0 for nothing, as when the window closes.</param>
    public void Turn(int id)
    {
        if (_now != 0) _left.Add(_now);
        _left.Remove(_now = id);
    }

    /// <param name="idAt">Bytes before the id.</param>
    internal bool HasLeft(PacketReader r, int idAt) =>
        _left.Count > 0 && r.Remaining >= idAt + 4 && _left.Contains(BinaryPrimitives.ReadInt32LittleEndian(r.Raw.AsSpan(r.Position + idAt)));
}
