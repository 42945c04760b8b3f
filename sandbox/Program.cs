using Zq.Sandbox.Content;
using Zq.Sandbox.Play;
using Zq.Sandbox.Servers;
using Zq.Sandbox.Skin;
using Zq.Sandbox.World;

Console.OutputEncoding = System.Text.Encoding.UTF8;   // a western code page has no Chinese

// The stand-ins for everything that the game talks to. Each command is a row; its work is in a folder of its own.
var commands = new Dictionary<string, (string Help, Func<string[], Task> Run)>
{
    ["play"] = ("[CLIENT [FOLDER]]  opens the client against servers and data of this machine", PlayGame.Run),
    ["data"] = ("FOLDER [PART ...]  writes the sample client data", SampleData.Run),
    ["content"] = ("FOLDER [port] [mischief:pack ...]  content server", ContentServer.Run),
    ["servers"] = ("[login port] [game port]  login server and game server", RunServers.Run),
    ["skin"] = ("FOLDER [ASSETS]  writes the interface's pictures as client data, and those of the launcher into the client's assets", SampleSkin.Run),
    ["world"] = ("FOLDER  writes the sample world as client data", SampleWorld.Run),
};

if (args.Length > 0 && commands.TryGetValue(args[0], out var command))
{
    await command.Run(args[1..]);
    return Environment.ExitCode;
}
foreach (var (name, row) in commands) Console.WriteLine($"{name} {row.Help}");
return 1;
