using System.Collections.Concurrent;
using System.Globalization;
using System.Text;
using System.Text.Json.Nodes;
using Zq.Sandbox.Servers;

namespace Zq.Sandbox.Content;

/// <summary>What can go wrong with a download.</summary>
public enum Mischief
{
    /// <summary>The connection breaks halfway.</summary>
    Cut,

    /// <summary>The answer is an error page with code 500.</summary>
    Error,

    /// <summary>A request for the rest is answered with the whole file.</summary>
    IgnoreRange,

    /// <summary>The file isn't the one that the list describes.</summary>
    WrongDigest,

    /// <summary>Halfway nothing more comes, and the connection stays open.</summary>
    Silence,
}

/// <summary>Serves the list and the packs of a folder over HTTP, on this machine only, and misbehaves when told to.</summary>
public sealed class ContentServer : IDisposable
{
    private readonly string _folder;
    private readonly Listener _listener;
    private readonly Action<string> _log;
    private readonly ConcurrentDictionary<string, ConcurrentQueue<Mischief>> _mischief = new();

    /// <summary>Port 0 takes a free one.</summary>
    public ContentServer(string folder, int port = 0, Action<string>? log = null)
    {
        _folder = folder;
        _log = log ?? (_ => { });
        _listener = new Listener(port, Serve, _log);
    }

    public string Address => $"http://{StandInServers.Host}:{_listener.Port}/";

    /// <summary>Port of the login server that the list names; 0 names none.</summary>
    public int LoginPort { get; set; }

    /// <summary>Requests so far, as "name from-byte".</summary>
    public ConcurrentQueue<string> Requests { get; } = new();

    /// <summary>The next answers for this file go wrong, one after the other.</summary>
    public void Spoil(string name, params Mischief[] answers) => _mischief[name] = new ConcurrentQueue<Mischief>(answers);

    /// <summary>Serves a folder until Ctrl+C; further words such as "Cut:界面.zip" spoil downloads.</summary>
    internal static async Task Run(string[] args)
    {
        if (args is not [var folder, .. var words])
        {
            Console.WriteLine("content FOLDER [port] [Cut|Error|IgnoreRange|WrongDigest|Silence:PACK ...]");
            return;
        }
        var port = words is [var first, ..] && int.TryParse(first, out var p) ? p : 0;
        using var server = new ContentServer(folder, port, Console.WriteLine);
        foreach (var word in words)
            if (word.Split(':', 2) is [var kind, var pack]) server.Spoil(pack, Enum.Parse<Mischief>(kind, ignoreCase: true));
        Console.WriteLine($"资料服 {server.Address}，Ctrl+C 结束");
        await Task.Delay(Timeout.Infinite);
    }

    private async Task Serve(Stream stream)
    {
        var (path, from) = await ReadRequest(stream);
        var name = Uri.UnescapeDataString(path[(path.LastIndexOf('/') + 1)..]);
        Requests.Enqueue($"{name} {from}");
        var mischief = Take(name);
        _log($"[资料服] {name}{(from > 0 ? $" 从 {from}" : "")}{(mischief is { } m ? $"（{m}）" : "")}");

        if (mischief == Mischief.Error) await Head(stream, "500 Internal Server Error", 7, "oh dear"u8.ToArray());
        else if (path == "/" + SamplePacks.List) await SendList(stream, mischief);
        else if (path == "/packs/" + Uri.EscapeDataString(name) && File.Exists(Path.Combine(_folder, "packs", name)))
            await SendPack(stream, Path.Combine(_folder, "packs", name), from, mischief);
        else await Head(stream, "404 Not Found", 0, []);
        // No file is open any more. Nothing else comes from the client: the read ends with the connection.
        if (mischief == Mischief.Silence) _ = await stream.ReadAsync(new byte[1]);
    }

    private static async Task<(string Path, long From)> ReadRequest(Stream stream)
    {
        using var reader = new StreamReader(stream, Encoding.ASCII, false, 1024, leaveOpen: true);
        var path = (await reader.ReadLineAsync() ?? "").Split(' ') is [_, var address, ..] ? address.Split('?')[0] : "/";
        var from = 0L;
        while (await reader.ReadLineAsync() is { Length: > 0 } line)
            if (line.StartsWith("Range: bytes=", StringComparison.OrdinalIgnoreCase)) from = long.Parse(line[13..].TrimEnd('-'), CultureInfo.InvariantCulture);
        return (path, from);
    }

    private Mischief? Take(string name) => _mischief.TryGetValue(name, out var answers) && answers.TryDequeue(out var next) ? next : null;

    private async Task SendList(Stream stream, Mischief? mischief)
    {
        if (mischief != null) return;
        var text = await File.ReadAllTextAsync(Path.Combine(_folder, SamplePacks.List));
        if (LoginPort > 0)
        {
            var list = JsonNode.Parse(text)!;
            list["server"] = new JsonObject { ["host"] = StandInServers.Host, ["port"] = LoginPort };
            text = list.ToJsonString();
        }
        var body = Encoding.UTF8.GetBytes(text);
        await Head(stream, "200 OK", body.Length, body);
    }

    private static async Task SendPack(Stream stream, string path, long from, Mischief? mischief)
    {
        await using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read, 1 << 16, useAsync: true);
        if (from >= file.Length && from > 0)
        {
            await Head(stream, "416 Range Not Satisfiable", 0, []);
            return;
        }
        if (mischief == Mischief.IgnoreRange) from = 0;
        file.Position = from;
        var left = file.Length - from;
        await Head(stream, from > 0 ? $"206 Partial Content\r\nContent-Range: bytes {from}-{file.Length - 1}/{file.Length}" : "200 OK", left, []);

        var end = mischief is Mischief.Cut or Mischief.Silence ? left / 2 : left;
        var buffer = new byte[1 << 16];
        while (end > 0)
        {
            var n = await file.ReadAsync(buffer.AsMemory(0, (int)Math.Min(end, buffer.Length)));
            if (mischief == Mischief.WrongDigest) buffer[0] ^= 1;
            await stream.WriteAsync(buffer.AsMemory(0, n));
            end -= n;
        }
    }

    private static async Task Head(Stream stream, string status, long length, byte[] body)
    {
        await stream.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nContent-Length: {length}\r\nConnection: close\r\n\r\n"));
        await stream.WriteAsync(body);
    }

    public void Dispose() => _listener.Dispose();
}
