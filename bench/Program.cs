using Zq.Bench;

Console.OutputEncoding = System.Text.Encoding.UTF8;

// Each measurement is a row; its work is in a file of its own. Scenes take WIDTH HEIGHT [SCREENSHOT].
var scenes = new Dictionary<string, Action<string[]>>
{
    ["packets"] = PacketBench.Run,
    ["walk"] = WalkBench.Run,
    ["pictures"] = WorldPictures.Run,
    ["gui"] = args => BenchScreen.Run("gui", args, GuiScene.Create),
    ["toolkit"] = args => BenchScreen.Run("toolkit", args, ToolkitScene.Create),
    ["scenery"] = args => BenchScreen.Run("scenery", args, SceneryScene.Create),
    ["crowd"] = args => BenchScreen.Run("crowd", args, CrowdScene.Create),
    ["particles"] = args => BenchScreen.Run("particles", args, ParticlesScene.Create),
    ["town"] = TownScene.Run,
    ["strangers"] = TownScene.Strangers,
};

if (args.Length > 0 && scenes.TryGetValue(args[0], out var run)) run(args[1..]);
else Console.WriteLine($"bench {string.Join(" | ", scenes.Keys)}");
