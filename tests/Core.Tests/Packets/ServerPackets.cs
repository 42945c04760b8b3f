using System.Reflection;

namespace Zq.Core.Tests.Packets;

/// <summary>
/// The layouts of the server's packets, one a line: key, fields, arrow, events in the order in which they are raised.
/// A backslash continues a line. Each group of domains has its constant in a file of its own, named after it; <see cref="Rows"/> finds them all.
/// </summary>
public static partial class ServerPackets
{
    private const string Session = """
        20         -> ServerClosed
        43         ->
        81         ->
        FE:0045    ->
        FE:0049    ->
        """;

    public static IEnumerable<string> Rows =>
        from table in typeof(ServerPackets).GetFields(BindingFlags.NonPublic | BindingFlags.Static)
        from line in ((string)table.GetRawConstantValue()!).Replace("\\\n", "")
            .Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
        where !line.StartsWith("//")
        select line;
}
