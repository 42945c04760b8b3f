using System.Collections.Concurrent;
using System.IO.Compression;
using System.Security.Cryptography;
using Zq.Data.Common;
using Zq.Engine.Basics;

namespace Zq.Boot;

/// <summary>Brings the files of a pack into the client data. It waits long for the disk: on a thread of its own.</summary>
internal static class Unpacking
{
    private const string Fresh = ".下载中";

    /// <summary>Three seconds in all for a file that is being read.</summary>
    private const int ReplaceAttempts = 60, ReplacePauseMs = 50;

    /// <summary>False when the file isn't what the list says; nothing is unpacked then. Else it is on the disk for good.</summary>
    public static bool VerifyAndExtract(Stream file, Pack pack, string clientData)
    {
        if (Convert.ToHexStringLower(SHA256.HashData(file)) != pack.Sha) return false;

        using var zip = new ZipArchive(file, ZipArchiveMode.Read, leaveOpen: true);
        var targets = Targets(zip, pack, clientData);
        if (OperatingSystem.IsWindows())
        {
            // It flushes only for a writer, and nobody may read beside him: before the move.
            FourAtOnce(UnzipOneByOne(targets), target => WhenFree(() =>
            {
                SafeFile.Flush(target + Fresh, FileAccess.Write);
                Replace(target);
            }));
            return true;
        }
        // Under their final names, or some file systems forget the renaming; at the end, or it takes three times as long.
        foreach (var target in UnzipOneByOne(targets)) WhenFree(() => Replace(target));
        FourAtOnce(targets.Keys, target => SafeFile.Flush(target));
        return true;
    }

    /// <summary>Which file each entry becomes; of two for the same file the later one counts.</summary>
    private static Dictionary<string, ZipArchiveEntry> Targets(ZipArchive zip, Pack pack, string clientData)
    {
        var targets = new Dictionary<string, ZipArchiveEntry>(OperatingSystem.IsWindows() ? StringComparer.OrdinalIgnoreCase : StringComparer.Ordinal);
        foreach (var entry in zip.Entries)
        {
            var path = entry.FullName.Replace('\\', '/');
            if (path.EndsWith('/')) continue;
            if (!path.Contains("..") && ClientPaths.Within(clientData, path) is { } target) targets[target] = entry;
            else Log.Warning($"[资料] {pack.Name}：跳过 {entry.FullName}（路径不允许）");
        }
        return targets;
    }

    /// <summary>Each file when the caller asks for it.</summary>
    private static IEnumerable<string> UnzipOneByOne(Dictionary<string, ZipArchiveEntry> targets)
    {
        foreach (var (target, entry) in targets)
        {
            Unzip(entry, target);
            yield return target;
        }
    }

    private static void Unzip(ZipArchiveEntry entry, string target)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        Discard(target + Fresh);   // one that another user has left can't be written
        using var from = entry.Open();
        using var to = new FileStream(target + Fresh, FileMode.Create, FileAccess.Write, FileShare.None, 1);
        try
        {
            from.CopyTo(to, 1 << 17);
        }
        catch (IOException)
        {
            to.SetLength(0);   // a full disk has room for the player's settings again
            throw;
        }
    }

    /// <summary>
    /// On threads of their own: the shared pool is as small as the machine, and the connection lives there too. Each takes the next
    /// file when it is free; only one at a time does, so the files may still be unzipped as they are taken.
    /// </summary>
    private static void FourAtOnce(IEnumerable<string> files, Action<string> work) =>
        Task.WaitAll(Partitioner.Create(files, EnumerablePartitionerOptions.NoBuffering).GetPartitions(4).Select(share => Task.Factory.StartNew(() =>
        {
            while (share.MoveNext()) work(share.Current);
        }, TaskCreationOptions.LongRunning)));

    /// <summary>Windows moves no file while a worker or a virus scanner reads it.</summary>
    public static void WhenFree(Action work)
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
    private static void Replace(string target)
    {
        var fresh = target + Fresh;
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

    /// <summary>What can't be deleted now is replaced or continued next time.</summary>
    public static void Discard(string file)
    {
        try
        {
            File.Delete(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
        }
    }
}
