using System.Buffers.Binary;
using Zq.Data.Common;
using Zq.Engine.Basics;

namespace Zq.World.Render;

/// <summary>
/// Finished texture data on disk, so that a picture is decoded once and later goes up as it is. A file is tied to
/// its source by length and stamp; whatever does not fit is a miss and gets written anew.
/// </summary>
public static class TexCache
{
    public const int Magic = 0x4354715A;   // "ZqTC"
    public const int Version = 1;

    /// <summary>Format number of 8-bit RGBA, the only one that a desktop writes and reads.</summary>
    public const int Rgba = 1;

    private const int HeaderSize = 44, LargestSide = 16384;

    /// <summary>A picture with its smaller versions, largest first.</summary>
    public sealed record Entry(int W, int H, int Format, byte[][] Levels);

    /// <summary>The client-data folder; while it is empty nothing is cached for characters.</summary>
    public static string Root { get; set; } = "";

    static TexCache() => DataCaches.Register(all: static () => Root = "");

    /// <summary>Keeps compressed and plain data apart.</summary>
    public static string Tag => "rgba";

    /// <summary>Where the picture of a model file is cached, or null when the model's path leads out of the folder.</summary>
    public static string? PathFor(string clientData, string model, int image, string tag)
    {
        var path = model.Replace('\\', '/');
        var dot = path.LastIndexOf('.');
        if (dot > 0) path = path[..dot];
        return ClientPaths.Within(Path.Combine(clientData, "TexCache", tag), $"{path}#{image}.zqtc");
    }

    /// <summary>Null for a missing, stale, cut or foreign file. Any thread may ask.</summary>
    public static Entry? TryRead(string? path, long sourceLength, long sourceStamp)
    {
        if (path == null || !File.Exists(path)) return null;
        try
        {
            using var file = File.OpenHandle(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
            Span<byte> header = stackalloc byte[HeaderSize];
            if (RandomAccess.Read(file, header, 0) < HeaderSize) return null;
            if (Int(header, 0) != Magic || Int(header, 4) != Version) return null;
            if (Long(header, 8) != sourceLength || Long(header, 16) != sourceStamp) return null;

            int width = Int(header, 24), height = Int(header, 28), format = Int(header, 32), mips = Int(header, 36), length = Int(header, 40);
            // The card would read past the end of data that is shorter than the picture says.
            if (format != Rgba || length != SizeOf(width, height, mips) || RandomAccess.GetLength(file) < HeaderSize + length) return null;

            var levels = new byte[mips][];
            long at = HeaderSize;
            for (var i = 0; i < mips; i++)
            {
                levels[i] = GC.AllocateUninitializedArray<byte>(SizeOfLevel(width, height, i));
                if (RandomAccess.Read(file, levels[i], at) < levels[i].Length) return null;
                at += levels[i].Length;
            }
            return new Entry(width, height, format, levels);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>On workers only. The file appears under its name when it is whole.</summary>
    public static void Write(string path, long sourceLength, long sourceStamp, int width, int height, int format, byte[][] levels)
    {
        // Two models can bring the same picture at once, so each writer has a temporary file of its own.
        var temporary = $"{path}.{Guid.NewGuid():N}.tmp";
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            using (var file = new FileStream(temporary, FileMode.Create, FileAccess.Write, FileShare.None, 0))
            {
                Span<byte> header = stackalloc byte[HeaderSize];
                BinaryPrimitives.WriteInt32LittleEndian(header, Magic);
                BinaryPrimitives.WriteInt32LittleEndian(header[4..], Version);
                BinaryPrimitives.WriteInt64LittleEndian(header[8..], sourceLength);
                BinaryPrimitives.WriteInt64LittleEndian(header[16..], sourceStamp);
                BinaryPrimitives.WriteInt32LittleEndian(header[24..], width);
                BinaryPrimitives.WriteInt32LittleEndian(header[28..], height);
                BinaryPrimitives.WriteInt32LittleEndian(header[32..], format);
                BinaryPrimitives.WriteInt32LittleEndian(header[36..], levels.Length);
                BinaryPrimitives.WriteInt32LittleEndian(header[40..], levels.Sum(l => l.Length));
                file.Write(header);
                foreach (var level in levels) file.Write(level);
            }
            File.Move(temporary, path, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[贴图缓存] 存不了 {path}：{e.Message}");
            try
            {
                File.Delete(temporary);
            }
            catch (Exception again) when (again is IOException or UnauthorizedAccessException)
            {
                // The disk is full or gone; the warning above has said so.
            }
        }
    }

    /// <summary>Bytes of a picture with that many levels, or -1 when there is no such picture.</summary>
    public static int SizeOf(int width, int height, int mips)
    {
        if (width is < 1 or > LargestSide || height is < 1 or > LargestSide || mips < 1) return -1;
        long bytes = 0;
        for (var level = 0; level < mips; level++)
        {
            if (level > 0 && Math.Max(width >> (level - 1), height >> (level - 1)) <= 1) return -1;
            bytes += SizeOfLevel(width, height, level);
        }
        return bytes <= int.MaxValue ? (int)bytes : -1;
    }

    private static int SizeOfLevel(int width, int height, int level) => 4 * Math.Max(1, width >> level) * Math.Max(1, height >> level);

    private static int Int(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadInt32LittleEndian(bytes[at..]);
    private static long Long(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadInt64LittleEndian(bytes[at..]);
}
