using System.Net;
using System.Net.Http.Headers;
using System.Text;
using Zq.Engine.Scenes;

namespace Zq.Engine.App;

/// <summary>
/// One GET request, to memory or into a file, working in the background and polled from a routine
/// (<c>yield return request;</c>). Only the body of a successful answer is kept or written.
/// </summary>
public sealed class HttpGet : IAwaited, IDisposable
{
    private static readonly HttpClient Client = new(new SocketsHttpHandler
    {
        ConnectTimeout = TimeSpan.FromSeconds(15),
        PooledConnectionLifetime = TimeSpan.FromMinutes(5),
        AutomaticDecompression = DecompressionMethods.None,   // offsets of a resumed file count the bytes as sent
    })
    { Timeout = Timeout.InfiniteTimeSpan };

    private readonly CancellationTokenSource _stop = new();
    private readonly Task _work;
    private long _received;

    private HttpGet(Func<HttpGet, Task<bool>> work) => _work = Task.Run(() => Guarded(work));

    public bool Done => _work.IsCompleted;
    public bool Succeeded { get; private set; }

    /// <summary>What went wrong, for people; empty after a success.</summary>
    public string Error { get; private set; } = "";

    /// <summary>What <see cref="Error"/> was made from, for who words it otherwise.</summary>
    public Exception? Failure { get; private set; }

    public int Code { get; private set; }
    public long Received => Interlocked.Read(ref _received);
    public byte[] Body { get; private set; } = [];
    public string Text => Encoding.UTF8.GetString(Body).TrimStart('\uFEFF');

    /// <summary>It was stopped because the answer went on beyond what was allowed.</summary>
    public bool TooLarge { get; private set; }

    /// <summary>Fetches into memory, at most <paramref name="most"/> bytes.</summary>
    public static HttpGet ToMemory(string address, double timeout = 30, long most = 64 << 20) => new(async request =>
    {
        var limit = TimeSpan.FromSeconds(timeout);
        request._stop.CancelAfter(limit);
        using var answer = await request.Send(address, 0, limit);
        if (!answer.IsSuccessStatusCode) return false;
        var body = new MemoryStream();
        await request.Copy(answer, body, limit, most);
        request.Body = body.ToArray();
        return true;
    });

    /// <summary>
    /// Fetches into a file. With <paramref name="from"/> above 0 it asks for the rest from that byte on and appends;
    /// a server that answers with the whole file instead (code 200) leaves the file as it was. What has arrived
    /// stays in the file when the request fails or is disposed. <paramref name="silence"/>: seconds without a byte
    /// after which it gives up; <paramref name="most"/>: bytes that the file may grow to.
    /// </summary>
    public static HttpGet ToFile(string address, string path, long from = 0, double silence = 60, long most = long.MaxValue) => new(async request =>
    {
        var limit = TimeSpan.FromSeconds(silence);
        using var answer = await request.Send(address, from, limit);
        if (!answer.IsSuccessStatusCode) return false;
        if (from > 0 && answer.StatusCode != HttpStatusCode.PartialContent) return true;
        // Not shared: a second game in the same folder may be after the same file.
        await using var file = new FileStream(path, from > 0 ? FileMode.Append : FileMode.Create, FileAccess.Write, FileShare.None, 1 << 16);
        if (file.Position != from) throw new IOException("another program has written to the file");
        await request.Copy(answer, file, limit, most - from);
        return true;
    });

    private async Task Guarded(Func<HttpGet, Task<bool>> work)
    {
        try
        {
            Succeeded = await work(this).ConfigureAwait(false);
        }
        catch (OperationCanceledException)
        {
            Error = "连线超时";
        }
        catch (Exception e)
        {
            Error = e.Message;
            Failure = e;
        }
    }

    private async Task<HttpResponseMessage> Send(string address, long from, TimeSpan limit)
    {
        using var message = new HttpRequestMessage(HttpMethod.Get, address);
        if (from > 0) message.Headers.Range = new RangeHeaderValue(from, null);
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(_stop.Token);
        patience.CancelAfter(limit);
        var answer = await Client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, patience.Token).ConfigureAwait(false);
        Code = (int)answer.StatusCode;
        if (!answer.IsSuccessStatusCode) Error = $"HTTP {Code}";
        return answer;
    }

    private async Task Copy(HttpResponseMessage answer, Stream to, TimeSpan silence, long most)
    {
        await using var body = await answer.Content.ReadAsStreamAsync(_stop.Token).ConfigureAwait(false);
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(_stop.Token);
        var buffer = new byte[1 << 16];
        while (true)
        {
            patience.CancelAfter(silence);
            var n = await body.ReadAsync(buffer, patience.Token).ConfigureAwait(false);
            if (n == 0) break;
            TooLarge = Interlocked.Add(ref _received, n) > most;
            if (TooLarge) throw new IOException($"answer is larger than {most} bytes");
            await to.WriteAsync(buffer.AsMemory(0, n), _stop.Token).ConfigureAwait(false);
        }
    }

    /// <summary>Stops it if it still runs. The file is closed soon after, by the background task.</summary>
    public void Dispose()
    {
        if (!Done) _stop.Cancel();
    }
}
