/*
 * Binds the OpenAL calls that play sound to C# signatures, with the constants that they take. A
 * caller opens a device, creates a context on it and makes that current before it touches sources
 * or buffers. A source then either gets one whole buffer through Set, or a queue of short ones
 * that are filled, queued, and unqueued once heard. HushAlsa stands apart: it silences ALSA's own
 * messages on Linux.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Zq.Engine.Audio;

/// <summary>The few functions of OpenAL that are used. They may be called from any thread once a context is current.</summary>
internal static unsafe partial class OpenAl
{
    /// <summary>
    /// Most of these go in as the what of Set and Get; Playing is a value that SourceState yields,
    /// LinearDistanceClamped goes to DistanceModel, and Mono16 and Stereo16 are formats for Fill.
    /// </summary>
    public const int SourceRelative = 0x202, Pitch = 0x1003, Position = 0x1004, Looping = 0x1007, Buffer = 0x1009, Gain = 0x100A,
        SourceState = 0x1010, Playing = 0x1012, BuffersProcessed = 0x1016, ReferenceDistance = 0x1020, RolloffFactor = 0x1021,
        MaxDistance = 0x1023, SecondOffset = 0x1024, LinearDistanceClamped = 0xD004, Mono16 = 0x1101, Stereo16 = 0x1103;

    private const string Lib = "openal";

    [LibraryImport(Lib, EntryPoint = "alcOpenDevice")] public static partial nint OpenDevice(nint name);
    [LibraryImport(Lib, EntryPoint = "alcCloseDevice")] public static partial byte CloseDevice(nint device);
    [LibraryImport(Lib, EntryPoint = "alcCreateContext")] public static partial nint CreateContext(nint device, nint attributes);
    [LibraryImport(Lib, EntryPoint = "alcDestroyContext")] public static partial void DestroyContext(nint context);
    [LibraryImport(Lib, EntryPoint = "alcMakeContextCurrent")] public static partial byte MakeCurrent(nint context);

    [LibraryImport(Lib, EntryPoint = "alDistanceModel")] public static partial void DistanceModel(int model);

    /// <summary>
    /// The out parameter has room for one name, so count must be 1 here and in the other calls that
    /// pass a single uint by reference.
    /// </summary>
    [LibraryImport(Lib, EntryPoint = "alGenSources")] public static partial void GenSources(int count, out uint source);
    [LibraryImport(Lib, EntryPoint = "alDeleteSources")] public static partial void DeleteSources(int count, in uint source);
    /// <summary>
    /// The argument's type picks the native function: 1f goes to alSourcef, 1 to alSourcei.
    /// </summary>
    [LibraryImport(Lib, EntryPoint = "alSourcef")] public static partial void Set(uint source, int what, float value);
    [LibraryImport(Lib, EntryPoint = "alSource3f")] public static partial void Set(uint source, int what, float x, float y, float z);
    [LibraryImport(Lib, EntryPoint = "alSourcei")] public static partial void Set(uint source, int what, int value);
    [LibraryImport(Lib, EntryPoint = "alGetSourcei")] public static partial void Get(uint source, int what, out int value);
    [LibraryImport(Lib, EntryPoint = "alSourcePlay")] public static partial void Play(uint source);
    [LibraryImport(Lib, EntryPoint = "alSourceStop")] public static partial void Stop(uint source);
    [LibraryImport(Lib, EntryPoint = "alSourceQueueBuffers")] public static partial void Queue(uint source, int count, in uint buffer);
    [LibraryImport(Lib, EntryPoint = "alSourceUnqueueBuffers")] public static partial void Unqueue(uint source, int count, out uint buffer);

    [LibraryImport(Lib, EntryPoint = "alGenBuffers")] public static partial void GenBuffers(int count, out uint buffer);
    [LibraryImport(Lib, EntryPoint = "alDeleteBuffers")] public static partial void DeleteBuffers(int count, in uint buffer);
    /// <summary>
    /// The size is in bytes, not samples: 11025 stereo frames are 11025 * 2 * 2 = 44100. OpenAL
    /// copies the data, so the array can be reused afterwards.
    /// </summary>
    [LibraryImport(Lib, EntryPoint = "alBufferData")] public static partial void Fill(uint buffer, int format, ReadOnlySpan<short> data, int bytes, int rate);

    /// <summary>On Linux ALSA writes ten lines to the terminal for every device that it looks for in vain: it need not.</summary>
    public static void HushAlsa()
    {
        // The library is never freed, so the handler stays installed.
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libasound.so.2", out var alsa)) return;
        if (!NativeLibrary.TryGetExport(alsa, "snd_lib_error_set_handler", out var setHandler)) return;
        ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void>, int>)setHandler)(&Ignore);

        // Needed for taking the address as an unmanaged pointer.
        [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
        static void Ignore(byte* file, int line, byte* function, int error, byte* format)
        {
        }
    }
}
