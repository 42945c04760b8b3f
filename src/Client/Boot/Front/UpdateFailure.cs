/*
 * Picks the player's sentence by the type of the exception, with a separate entry for a request,
 * an unpacking and the other steps. What an entry doesn't recognise goes on to Files, which words
 * disk and permission trouble and ends in a general sentence.
 */
using Zq.Engine.App;
using Zq.Engine.Basics;
using Zq.Net.Wire;

namespace Zq.Boot;

/// <summary>Words a failed update for the player. The runtime's own messages are English; they go to the log.</summary>
internal static class UpdateFailure
{
    public static string OfRequest(HttpGet request)
    {
        if (request.Failure is not { } e) return request.Error;
        Log.Info("[资料] " + e.Message);
        if (request.TooLarge) return "伺服器送来的资料太大";
        if (NetFailure.Known(e) is { } known) return known;
        // HttpIOException is an IOException: unmatched here, it would reach Files and be blamed on
        // the disk.
        return e switch
        {
            InvalidOperationException or UriFormatException or NotSupportedException => "网址不对，要以 http:// 或 https:// 开头",
            HttpRequestException { HttpRequestError: HttpRequestError.SecureConnectionError } => "安全连线建立不了",
            HttpRequestException { HttpRequestError: HttpRequestError.InvalidResponse } => "伺服器的回答看不懂",
            HttpRequestException or HttpIOException => "下载中断",
            _ => Files(e),
        };
    }

    public static string OfUnpacking(Exception e)
    {
        Log.Info("[资料] " + e.Message);
        return e is InvalidDataException or NotSupportedException ? "压缩包坏了" : Files(e);
    }

    /// <summary>What is wrong with the list is worded where it is read.</summary>
    public static string OfStep(Exception e)
    {
        if (e is InvalidDataException) return e.Message;
        Log.Info("[资料] " + e.Message);
        return Files(e);
    }

    /// <summary>
    /// The low 16 bits of HResult hold the system's error number: on Windows 0x80070070 gives 112,
    /// a full disk. That arm has to stand before the plain IOException.
    /// </summary>
    private static string Files(Exception e) => e switch
    {
        UnauthorizedAccessException => "没有权限写入游戏资料夹",
        IOException when (e.HResult & 0xFFFF) == (OperatingSystem.IsWindows() ? 112 : 28) => "磁盘空间不够",
        IOException => "档案写不进去，可能正被别的程式使用",
        _ => "出了意外的错误，详见 client.log",
    };
}
