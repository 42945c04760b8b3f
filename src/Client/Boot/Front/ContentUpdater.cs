using System.Collections;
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

    private readonly string _address, _clientData, _downloads;
    private readonly InstalledPacks _installed;
    private PackDownload? _download;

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
    public long CurrentBytes => _download?.Bytes ?? 0;

    /// <summary>The running pack is in the hands of a second game in the same folder.</summary>
    public bool WaitsForOther => _download is { WaitsForOther: true };

    /// <summary>Seconds without a byte after which a download counts as failed.</summary>
    internal double Silence = 60;

    public ContentUpdater(string address, string clientData)
    {
        _address = address.EndsWith('/') ? address : address + "/";
        _clientData = Path.TrimEndingDirectorySeparator(Path.GetFullPath(clientData));
        _downloads = Path.GetDirectoryName(_clientData) is { } parent ? Path.Combine(parent, "下载暂存") : _clientData;
        _installed = new InstalledPacks(_clientData);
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

        PackList? list = null;
        using (var request = HttpGet.ToMemory($"{_address}manifest.json?t={DateTime.UtcNow.Ticks}"))
        {
            yield return request;
            if (!request.Succeeded) Fail($"连不上资料伺服器（{UpdateFailure.OfRequest(request)}）");
            else if (Guarded(() => list = PackList.ParseManifest(request.Text)) is { } unreadable) Fail("资料清单读不了：" + unreadable);
        }
        if (list == null) yield break;

        (ServerHost, ServerPort) = (list.ServerHost, list.ServerPort);
        var packs = list.Packs.FindAll(p => !_installed.Has(p));
        Count(packs);
        Log.Info($"[资料] 清单 {list.Packs.Count} 包；要下基本 {BasePacks} 包 {BaseTotal >> 20}MB、其他 {RestPacks} 包 {RestTotal >> 20}MB");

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
            _download = null;
            BaseDone += pack.Size;
        }

        State = UpdateState.Ready;
        for (var pause = PauseAfterFailure; RestLeft > 0; pause = Math.Min(2 * pause, LongestPause))
        {
            Error = "";
            foreach (var pack in packs.FindAll(p => !p.Base))
            {
                var (done, before) = (false, Error);
                yield return Fetch(pack, ok => done = ok);
                if (done) (RestDone, pause) = (RestDone + pack.Size, PauseAfterFailure);
                else
                {
                    Log.Warning($"[资料] {pack.Name} 这次没下成：{Error}");
                    if (!_download!.Hopeless) continue;
                    (RestFailed, Error) = (RestFailed + 1, before);   // it is about those still to come
                }
                RestLeft--;
                packs.Remove(pack);
            }
            _download = null;
            if (RestLeft > 0) yield return Wait.RealSeconds(pause);
        }
        if (RestFailed == 0) Log.Info("[资料] 全部下完");
        else Log.Warning($"[资料] {RestFailed} 包没下成，下次启动再下");
    }

    private void Begin()
    {
        Error = "";
        State = UpdateState.Checking;
        _download = null;
        BaseTotal = BaseDone = RestTotal = RestDone = 0;
        BasePacks = RestPacks = RestLeft = RestFailed = 0;
    }

    private void PrepareFolders()
    {
        Directory.CreateDirectory(_clientData);
        Directory.CreateDirectory(_downloads);
        _installed.Forget();   // somebody may have emptied the folder since the last run
        _installed.LoadState();
    }

    private void Count(List<Pack> packs)
    {
        foreach (var pack in packs)
            if (pack.Base) (BasePacks, BaseTotal) = (BasePacks + 1, BaseTotal + pack.Size);
            else (RestPacks, RestTotal) = (RestPacks + 1, RestTotal + pack.Size);
        RestLeft = RestPacks;
    }

    /// <summary>One attempt to download, check and install one pack.</summary>
    internal IEnumerator Fetch(Pack pack, Action<bool> done)
    {
        _download = new PackDownload(pack, _address, Silence, _downloads, _clientData, _installed);
        yield return _download.Run();
        if (_download.Error != "") Error = $"{pack.Name}：{_download.Error}";
        done(_download.Error == "");
    }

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
}
