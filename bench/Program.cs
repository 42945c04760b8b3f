using Zq.Bench;

// Each measurement is a row; its work is in a file of its own.
var scenes = new Dictionary<string, Action<string[]>>
{
    ["packets"] = PacketBench.Run,
};

if (args.Length > 0 && scenes.TryGetValue(args[0], out var run)) run(args[1..]);
else Console.WriteLine($"bench {string.Join(" | ", scenes.Keys)}");
