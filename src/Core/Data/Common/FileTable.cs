namespace Zq.Data.Common;

/// <summary>
/// What was read from a few files of the client data, for a static field. It is read at the first need, or ahead of that by a
/// worker, and again only after a pack that has brought or replaced one of its files. Its members belong to the main thread.
/// <code>private static readonly FileTable&lt;Rows&gt; Table = new(() => Dir, ["rows.tsv"], ReadRows);</code>
/// </summary>
public sealed class FileTable<T> where T : class
{
    private readonly Func<string?> _folder;
    private readonly string[] _files;
    private readonly Func<T> _read;
    private readonly Lock _gate = new();
    private volatile T? _value;
    private string? _stamp;
    private Task? _ahead;

    /// <summary>What a worker has read out of the files of a pack that is about to be announced.</summary>
    private volatile Tuple<string, T>? _next;

    /// <param name="read">May run on a worker. When it throws, the next need tries again.</param>
    public FileTable(Func<string?> folder, string[] files, Func<T> read)
    {
        (_folder, _files, _read) = (folder, files, read);
        DataCaches.Register(all: Forget, misses: ForgetIfReplaced, ahead: ReadReplaced);
    }

    /// <summary>Waits for a worker that is reading it just now.</summary>
    public T Value
    {
        get
        {
            if (_value is { } value) return value;
            _stamp ??= Stamp();
            return Read();
        }
    }

    public bool IsRead => _value != null;

    /// <summary>The task never fails: an error comes again from <see cref="Value"/>.</summary>
    public Task ReadAhead()
    {
        if (IsRead) return Task.CompletedTask;
        _stamp ??= Stamp();
        return _ahead ??= Task.Run(Read).ContinueWith(static read => _ = read.Exception, TaskScheduler.Default);
    }

    public void Forget()
    {
        _ahead?.Wait();
        (_value, _stamp, _ahead, _next) = (null, null, null, null);
    }

    private void ForgetIfReplaced()
    {
        if (_stamp == null || Stamp() is var stamp && _stamp == stamp) return;
        var next = _next;
        Forget();
        if (next?.Item1 == stamp) (_stamp, _value) = next;
    }

    private void ReadReplaced()
    {
        if (_value == null || Stamp() is var stamp && _stamp == stamp) return;
        try
        {
            _next = Tuple.Create(stamp, _read());
        }
        catch
        {
            // The next need tries again, and tells.
        }
    }

    private T Read()
    {
        lock (_gate) return _value ??= _read();
    }

    private string Stamp() => FileStamp.Of(_files.Select(file => ClientPaths.Find(_folder(), file)));
}
