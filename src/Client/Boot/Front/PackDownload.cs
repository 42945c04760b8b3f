using System.Collections;
using Zq.Data.Common;
using Zq.Engine.App;
using Zq.Engine.Scenes;

namespace Zq.Boot;

/// <summary>One attempt at one pack: downloads what is missing of it, checks it and unpacks it.</summary>
/// <param name="silence">Seconds without a byte after which it counts as failed.</param>
internal sealed class PackDownload(Pack pack, string address, double silence, string downloads, string clientData, InstalledPacks installed)
{
    private const double LookAgain = 2;

    private readonly string _file = Path.Combine(downloads, pack.Name);
    private bool _fromStart;

    /// <summary>Bytes of the pack that are on the disk.</summary>
    public long Bytes { get; private set; }

    /// <summary>A second game in the same folder is downloading or unpacking the pack.</summary>
    public bool WaitsForOther { get; private set; }

    /// <summary>Why it failed; empty unless it did.</summary>
    public string Error { get; private set; } = "";

    /// <summary>The server has no such pack, or another one under its name: only a new list can help.</summary>
    public bool Hopeless { get; private set; }

    public IEnumerator Run()
    {
        if (!pack.HasPlainName)
        {
            (Error, Hopeless) = ("名字不能当档名", true);
            yield break;
        }
        for (Bytes = Length(); WaitsForOther = IsInUse(); Bytes = Length()) yield return Wait.RealSeconds(LookAgain);
        yield return Task.Run(installed.LoadState);
        if (!installed.Has(pack)) yield return Download();
        if (Error == "") yield return Install();
    }

    /// <summary>A partial file of an earlier attempt is continued.</summary>
    private IEnumerator Download()
    {
        if (Length() > pack.Size) Unpacking.Discard(_file);
        var present = Length();
        _fromStart = present == 0;
        if (present == pack.Size) yield break;

        using var request = HttpGet.ToFile($"{address}packs/{Uri.EscapeDataString(pack.Name)}", _file, present, silence, pack.Size);
        while (!request.Done)
        {
            Bytes = present + request.Received;
            yield return null;
        }
        var refused = present > 0 && request.Code == 200;
        if (request.Succeeded && !refused) yield break;

        Error = refused ? "续传不被接受，重下" : UpdateFailure.OfRequest(request);
        Hopeless = request.Code is 404 or 410 || request.TooLarge && _fromStart;
        // 416: the server's file ends before ours does, so ours is of another version. No right: it is another user's.
        if (refused || request.Code == 416 || request.TooLarge || request.Failure is UnauthorizedAccessException) Unpacking.Discard(_file);
    }

    private IEnumerator Install()
    {
        Bytes = pack.Size;
        var work = Task.Factory.StartNew(Unpack, TaskCreationOptions.LongRunning);   // a thread of its own
        yield return work;
        if (work is { IsCompletedSuccessfully: true, Result: true })
        {
            DataCaches.PackInstalled();
            yield break;
        }
        var failure = work.Exception?.Flatten().InnerException;
        Error = failure == null ? "内容核对不符" : UpdateFailure.OfUnpacking(failure);
        if (failure is IOException or UnauthorizedAccessException) yield break;   // what the disk refuses is kept for the next attempt
        Hopeless = _fromStart;
        Unpacking.Discard(_file);
    }

    private bool Unpack()
    {
        if (!installed.Has(pack))
        {
            // Open until the list tells of it: a second game waits that long.
            using var file = new FileStream(_file, FileMode.Open, FileAccess.Read, FileShare.Read, 1 << 17, FileOptions.SequentialScan);
            if (!Unpacking.VerifyAndExtract(file, pack, clientData)) return false;
            installed.SaveState(pack);
        }
        Unpacking.Discard(_file);
        DataCaches.ReadAhead();
        return true;
    }

    private long Length() => new FileInfo(_file) is { Exists: true } there ? there.Length : 0;

    private bool IsInUse()
    {
        try
        {
            if (File.Exists(_file)) File.Open(_file, FileMode.Open, FileAccess.Read, FileShare.None).Dispose();
            return false;
        }
        catch (Exception e)
        {
            return e is IOException;
        }
    }
}
