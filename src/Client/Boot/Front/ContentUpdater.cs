using System.Collections;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using Zq.Data.Common;
using Zq.Engine.App;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;

namespace Zq.Boot;

public enum UpdateState { Idle, Checking, Downloading, Ready, Failed }

/// <summary>
/// Brings the client data up to date: fetches the list of packs, downloads those whose digest differs from the installed
/// one, checks them and unpacks them. Base packs must be there before the game starts; the others follow while it is played.
/// </summary>
public sealed class ContentUpdater
{
    private const int Attempts = 3, LongestError = 160;
    private const double PauseAfterFailure = 2, LongestPause = 120;

    /// <summary>Three seconds in all for a file that is being read.</summary>
    private const int ReplaceAttempts = 60, ReplacePauseMs = 50;

    private static readonly JsonSerializerOptions Plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>One entry of the list. The name is also the file's name on the server and in the download folder.</summary>
    public sealed record Pack(string Name, string Sha, long Size, bool Base);

    private readonly string _address, _clientData, _stateFile, _downloads;
    private readonly Dictionary<string, string> _installed = [];

    /// <summary>The last pack that failed isn't what the list says, from its first byte on: only a new list can help.</summary>
    private bool _hopeless;

    public UpdateState State { get; private set; }

    /// <summary>The reason of the last failure.</summary>
    public string Error { get; private set; } = "";

    /// <summary>Bytes that this run has to bring, and those of finished packs.</summary>
    public long BaseTotal, BaseDone, RestTotal, RestDone;

    public int BasePacks, RestPacks;

    /// <summary>Other packs that are still to come, and those that failed and wait for the next start.</summary>
    public int RestLeft, RestFailed;

    /// <summary>The login server that the list names.</summary>
    public string? ServerHost { get; private set; }
    public int ServerPort { get; private set; }

    public bool Background => State == UpdateState.Ready && RestLeft > 0;

    /// <summary>Bytes of the running pack that are on the disk.</summary>
    public long CurrentBytes { get; private set; }

    /// <summary>Seconds without a byte after which a download counts as failed.</summary>
    internal double Silence = 60;

    public ContentUpdater(string address, string clientData)
    {
        _address = address.EndsWith('/') ? address : address + "/";
        _clientData = Path.TrimEndingDirectorySeparator(Path.GetFullPath(clientData));
        _stateFile = Path.Combine(_clientData, ".资料版本.json");
        _downloads = Path.GetDirectoryName(_clientData) is { } parent ? Path.Combine(parent, "下载暂存") : _clientData;
    }

    /// <summary>Null when no content source is set. A settings file decides alone; only without one counts the built-in address.</summary>
    public static ContentUpdater? Create()
    {
        var address = TestSettings.Read() is { } settings
            ? settings.GetValueOrDefault("content")
            : Assets.Text("资料来源")?.Split('\n').Select(line => line.Trim()).FirstOrDefault(line => line.Length > 0 && line[0] != '#');
        return string.IsNullOrWhiteSpace(address) ? null : new ContentUpdater(address, TestSettings.ClientData);
    }

    /// <summary>One complete run, for the scene's routines; a failed one may be started again on the same object.</summary>
    public IEnumerator Run()
    {
        Begin();
        if (Guarded(PrepareFolders) is { } noFolder)
        {
            Fail("下载失败：" + noFolder);
            yield break;
        }

        List<Pack>? packs = null;
        using (var request = HttpGet.ToMemory($"{_address}manifest.json?t={DateTime.UtcNow.Ticks}"))
        {
            yield return request;
            if (!request.Succeeded) Fail($"连不上资料伺服器（{UpdateFailure.OfRequest(request)}）");
            else if (Guarded(() => packs = ParseManifest(request.Text)) is { } unreadable) Fail("资料清单读不了：" + unreadable);
        }
        if (packs == null) yield break;

        var all = packs.Count;
        packs.RemoveAll(p => _installed.GetValueOrDefault(p.Name) == p.Sha);
        Count(packs);
        Log.Info($"[资料] 清单 {all} 包；要下基本 {BasePacks} 包 {BaseTotal >> 20}MB、其他 {RestPacks} 包 {RestTotal >> 20}MB");

        State = UpdateState.Downloading;
        foreach (var pack in packs.Where(p => p.Base))
        {
            var done = false;
            for (var attempt = 0; attempt < Attempts && !done; attempt++)
            {
                yield return Fetch(pack, ok => done = ok);
                if (!done) yield return Wait.RealSeconds(PauseAfterFailure);
            }
            if (!done)
            {
                Fail("下载失败：" + Error);
                yield break;
            }
            CurrentBytes = 0;
            BaseDone += pack.Size;
        }

        State = UpdateState.Ready;
        for (var pause = PauseAfterFailure; RestLeft > 0; pause = Math.Min(2 * pause, LongestPause))
        {
            Error = "";
            foreach (var pack in packs.FindAll(p => !p.Base))
            {
                var done = false;
                yield return Fetch(pack, ok => done = ok);
                CurrentBytes = 0;
                if (done) RestDone += pack.Size;
                else
                {
                    Log.Warning($"[资料] {pack.Name} 这次没下成：{Error}");
                    if (!_hopeless) continue;
                    RestFailed++;
                }
                RestLeft--;
                packs.Remove(pack);
            }
            if (RestLeft > 0) yield return Wait.RealSeconds(pause);
        }
        if (RestFailed == 0) Log.Info("[资料] 全部下完");
        else Log.Warning($"[资料] {RestFailed} 包没下成，下次启动再下");
    }

    private void Begin()
    {
        Error = "";
        State = UpdateState.Checking;
        CurrentBytes = BaseTotal = BaseDone = RestTotal = RestDone = 0;
        BasePacks = RestPacks = RestLeft = RestFailed = 0;
    }

    private void Count(List<Pack> packs)
    {
        foreach (var pack in packs)
            if (pack.Base) (BasePacks, BaseTotal) = (BasePacks + 1, BaseTotal + pack.Size);
            else (RestPacks, RestTotal) = (RestPacks + 1, RestTotal + pack.Size);
        RestLeft = RestPacks;
    }

    /// <summary>Downloads, checks and installs one pack; a partial file of an earlier attempt is continued.</summary>
    internal IEnumerator Fetch(Pack pack, Action<bool> done)
    {
        _hopeless = !IsPlainName(pack.Name);
        if (_hopeless)
        {
            Error = pack.Name + "：名字不能当档名";
            done(false);
            yield break;
        }

        // A second game in the same folder may be downloading or unpacking it.
        var file = Path.Combine(_downloads, pack.Name);
        while (IsInUse(file))
        {
            CurrentBytes = Length(file);
            yield return Wait.RealSeconds(PauseAfterFailure);
        }
        yield return Task.Run(LoadState);
        var brought = _installed.GetValueOrDefault(pack.Name) == pack.Sha;
        var present = Length(file);
        if (present > pack.Size)
        {
            Discard(file);
            present = 0;
        }
        if (present < pack.Size && !brought)
        {
            using var request = HttpGet.ToFile($"{_address}packs/{Uri.EscapeDataString(pack.Name)}", file, present, Silence, pack.Size);
            while (!request.Done)
            {
                CurrentBytes = present + request.Received;
                yield return null;
            }
            var whole = request.Succeeded && present > 0 && request.Code == 200;
            if (whole || !request.Succeeded)
            {
                // 416: the server's file ends before ours does, so ours is of another version.
                GiveUp(whole ? "续传不被接受，重下" : UpdateFailure.OfRequest(request), spoilt: whole || request.Code == 416 || request.TooLarge);
                yield break;
            }
        }

        CurrentBytes = pack.Size;
        var check = Task.Run(() =>
        {
            if (!brought && !VerifyAndExtract(file, pack)) return false;
            Discard(file);
            DataCaches.ReadAhead();
            return true;
        });
        while (!check.IsCompleted) yield return null;
        var failure = check.Exception?.Flatten().InnerException;
        if (failure != null || !check.Result)
        {
            // What the disk refuses is kept for the next attempt.
            GiveUp(failure == null ? "内容核对不符" : UpdateFailure.OfUnpacking(failure), spoilt: failure is not (IOException or UnauthorizedAccessException));
            yield break;
        }
        DataCaches.PackInstalled();
        done(true);

        void GiveUp(string why, bool spoilt)
        {
            Error = pack.Name + "：" + why;
            if (spoilt) Discard(file);
            _hopeless = spoilt && present == 0;
            done(false);
        }
    }

    /// <summary>On a worker. False when the file isn't what the list says; nothing is unpacked then. Else it is on the disk for good.</summary>
    internal bool VerifyAndExtract(string file, Pack pack)
    {
        using var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.Read, 1 << 17, FileOptions.SequentialScan);
        if (Convert.ToHexStringLower(SHA256.HashData(stream)) != pack.Sha) return false;

        stream.Position = 0;
        using var zip = new ZipArchive(stream, ZipArchiveMode.Read);
        var unpacked = new List<string>();
        foreach (var entry in zip.Entries)
        {
            var path = entry.FullName.Replace('\\', '/');
            if (path.EndsWith('/')) continue;
            if (path.Contains("..") || ClientPaths.Within(_clientData, path) is not { } target)
            {
                Log.Warning($"[资料] {pack.Name}：跳过 {entry.FullName}（路径不允许）");
                continue;
            }
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            var fresh = target + ".下载中";
            using (var from = entry.Open())
            using (var to = new FileStream(fresh, FileMode.Create, FileAccess.Write, FileShare.None, 1))
            {
                try
                {
                    from.CopyTo(to, 1 << 17);
                }
                catch (IOException)
                {
                    to.SetLength(0);   // a full disk has room for the player's settings again
                    throw;
                }
                // Windows flushes only for a writer, and nobody may read beside him: before the move.
                if (OperatingSystem.IsWindows()) to.Flush(flushToDisk: true);
            }
            WhenFree(() => Replace(target, fresh));
            unpacked.Add(target);
        }
        // Under their final names, or some file systems forget the renaming; a few at once, or thousands take long.
        if (!OperatingSystem.IsWindows())
            unpacked.AsParallel().WithDegreeOfParallelism(4).ForAll(path =>
            {
                using var file = File.OpenHandle(path);
                RandomAccess.FlushToDisk(file);
            });
        SaveState(pack);
        return true;
    }

    /// <summary>Windows moves no file while a worker or a virus scanner reads it.</summary>
    private static void WhenFree(Action work)
    {
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                work();
                return;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException && attempt < ReplaceAttempts)
            {
                Thread.Sleep(ReplacePauseMs);
            }
        }
    }

    /// <summary>
    /// Readers see the old file or the new one. Where the system won't replace a file that is open (the interface keeps its
    /// packs open), the old one is moved aside first.
    /// </summary>
    private static void Replace(string target, string fresh)
    {
        // What was built from it stays as it is.
        if (File.Exists(target) && HaveSameContent(target, fresh))
        {
            File.Delete(fresh);
            return;
        }
        try
        {
            File.Move(fresh, target, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException && File.Exists(target))
        {
            var aside = target + ".旧";
            File.Move(target, aside, overwrite: true);
            File.Move(fresh, target);
            Discard(aside);
        }
    }

    private static bool HaveSameContent(string one, string other)
    {
        using FileStream first = File.OpenRead(one), second = File.OpenRead(other);
        if (first.Length != second.Length) return false;
        byte[] a = new byte[1 << 17], b = new byte[1 << 17];
        while (first.ReadAtLeast(a, a.Length, throwOnEndOfStream: false) is > 0 and var length)
        {
            second.ReadAtLeast(b, b.Length, throwOnEndOfStream: false);
            if (!a.AsSpan(0, length).SequenceEqual(b.AsSpan(0, length))) return false;
        }
        return true;
    }

    /// <summary>The packs in their order; also takes over the login server when the list names one.</summary>
    internal List<Pack> ParseManifest(string text)
    {
        object? root;
        try
        {
            root = MiniJson.Parse(text);
        }
        catch (FormatException)
        {
            root = null;
        }
        if (root is not Dictionary<string, object?>) throw new InvalidDataException("不是 JSON");

        if (MiniJson.O(root, "server") is { } server) (ServerHost, ServerPort) = (MiniJson.S(server, "host"), MiniJson.I(server, "port"));
        var packs = MiniJson.A(root, "packs") ?? throw new InvalidDataException("没有 packs");
        return [.. packs.OfType<Dictionary<string, object?>>().Select(Entry)];

        static Pack Entry(Dictionary<string, object?> entry)
        {
            var name = MiniJson.S(entry, "name") ?? throw new InvalidDataException("有一包没有 name");
            var sha = MiniJson.S(entry, "sha256") ?? throw new InvalidDataException($"{name} 没有 sha256");
            if (entry.GetValueOrDefault("size") is not double size) throw new InvalidDataException($"{name} 没有 size");
            return new Pack(name, sha, (long)size, entry.GetValueOrDefault("base") is true);
        }
    }

    /// <summary>The name becomes a file in the download folder: nothing in it may lead elsewhere.</summary>
    internal static bool IsPlainName(string name) =>
        name is not ("" or "." or "..") && !name.Any(c => c is '/' or '\\' or ':' || char.IsControl(c));

    private void PrepareFolders()
    {
        Directory.CreateDirectory(_clientData);
        Directory.CreateDirectory(_downloads);
        _installed.Clear();
        LoadState();
    }

    /// <summary>Adds what a second game in the same folder has installed. An unreadable file only means that everything is fetched again.</summary>
    private void LoadState()
    {
        if (!File.Exists(_stateFile)) return;
        try
        {
            if (MiniJson.Parse(File.ReadAllText(_stateFile)) is not Dictionary<string, object?> map) return;
            foreach (var (name, digest) in map)
                if (digest is string text) _installed[name] = text;
        }
        catch (Exception e)
        {
            Log.Warning("[资料] .资料版本.json 读不了，全部重新核对：" + e.Message);
        }
    }

    /// <summary>On a worker. One game at a time, or each would write over what the other has added.</summary>
    private void SaveState(Pack installed) => WhenFree(() =>
    {
        using var turn = new FileStream(_stateFile + ".lock", FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
        LoadState();
        _installed[installed.Name] = installed.Sha;
        SafeFile.Write(_stateFile, Encoding.UTF8.GetBytes(JsonSerializer.Serialize(_installed, Plain)));
    });

    private void Fail(string why)
    {
        Error = why.Length > LongestError ? why[..LongestError] + "…" : why;
        State = UpdateState.Failed;
        Log.Warning("[资料] " + why);
    }

    /// <summary>Null when it went well, else what to tell the player: a routine can't catch around its pauses.</summary>
    private static string? Guarded(Action work)
    {
        try
        {
            work();
            return null;
        }
        catch (Exception e)
        {
            return UpdateFailure.OfStep(e);
        }
    }

    private static long Length(string file) => new FileInfo(file) is { Exists: true } there ? there.Length : 0;

    private static bool IsInUse(string file)
    {
        try
        {
            if (File.Exists(file)) File.Open(file, FileMode.Open, FileAccess.Read, FileShare.None).Dispose();
            return false;
        }
        catch (Exception e)
        {
            return e is IOException;
        }
    }

    private static void Discard(string file)
    {
        try
        {
            File.Delete(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // It is replaced or continued next time.
        }
    }
}
