using System.Reflection;
using Zq.State;

namespace Zq.Core.Tests.Packets;

/// <summary>One request and the packets that it sends, in the notation of <see cref="PacketText"/>; none: nothing.</summary>
public sealed record Request(Action<GameSession> Send, params string[] Packets);

/// <summary>
/// What each request sends. Each group of domains has its array in a file of its own, named after it:
/// <code>private static readonly Request[] Items = [new(s => ItemRequests.Use(s, 5), "19 D=5 D=0"), ...];</code>
/// </summary>
public static partial class ClientPackets
{
    public static IEnumerable<(string Name, Request Request)> Rows =>
        from table in typeof(ClientPackets).GetFields(BindingFlags.NonPublic | BindingFlags.Static)
        where table.FieldType == typeof(Request[])
        from row in ((Request[])table.GetValue(null)!).Select((request, index) => ($"{table.Name}[{index}] {string.Join(", ", request.Packets)}", request))
        select row;
}
