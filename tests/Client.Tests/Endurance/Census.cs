/*
 * Takes one snapshot of countable resources, from managed memory and GL objects to open files and
 * static event handlers, as a table from name to number. A single snapshot says little; the caller
 * takes one after each session and compares how the numbers move.
 */
using System.Reflection;
using Zq.Boot;
using Zq.Engine.Audio;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.State;

namespace Zq.Client.Tests.Endurance;

/// <summary>Counts all that a session could leave behind.</summary>
internal static class Census
{
    public const string Memory = "managed KB";

    /// <summary>Neither GL nor the sound library lists its objects: every name up to this one is asked for.</summary>
    private const uint LastName = 100_000;

    public static Dictionary<string, long> Take(Scene scene, GraphicsDevice device, AudioOutput audio)
    {
        // Finalizers run before anything is counted, so that objects merely waiting for collection
        // don't pass for leaks. GetTotalMemory(true) then collects what they let go.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        var gl = device.Gl;
        return new()
        {
            [Memory] = GC.GetTotalMemory(true) / 1024,
            ["textures"] = Names(gl.IsTexture),
            ["buffers"] = Names(gl.IsBuffer),
            ["vertex arrays"] = Names(gl.IsVertexArray),
            ["frame buffers"] = Names(gl.IsFramebuffer) + Names(gl.IsRenderbuffer),
            ["programs"] = Names(gl.IsProgram),
            ["sound sources"] = scene.Sounds.Items.Length,
            ["sound buffers"] = audio.BufferCount,
            ["open files"] = OpenFiles(),
            ["scene objects"] = scene.Roots.Sum(Objects),
            ["routines"] = scene.Routines.Count,
            ["static subscriptions"] = new[] { typeof(GameScreen), typeof(GameSession), typeof(Scene) }.Sum(type => Subscriptions(type.Assembly)),
        };
    }

    private static int Names(Func<uint, bool> exists)
    {
        // Starts at 1, because GL keeps 0 for "no object". Names above the limit go uncounted.
        var count = 0;
        for (var name = 1u; name <= LastName; name++)
            if (exists(name)) count++;
        return count;
    }

    private static int Objects(SceneObject o) => 1 + o.Children.Sum(Objects);

    /// <summary>With sockets, without the libraries that the runtime loads when it pleases. Counted on Linux only.</summary>
    private static int OpenFiles() => !OperatingSystem.IsLinux() ? 0 : new DirectoryInfo("/proc/self/fd").GetFileSystemInfos()
        .Count(file => file.LinkTarget is { } target && !target.EndsWith(".dll") && !target.EndsWith(".pdb"));

    /// <summary>
    /// A static event keeps its handlers in a private static delegate field, hence NonPublic; each
    /// handler counts once and an empty event as 0. Open generic types are skipped because their
    /// static fields can't be read, and names starting with '&lt;' because they hold cached
    /// lambdas, not subscriptions.
    /// </summary>
    private static int Subscriptions(Assembly assembly) => assembly.GetTypes()
        .Where(type => !type.ContainsGenericParameters && !type.Name.StartsWith('<'))
        .SelectMany(type => type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
        .Where(field => field.FieldType.IsSubclassOf(typeof(Delegate)))
        .Sum(field => ((Delegate?)field.GetValue(null))?.GetInvocationList().Length ?? 0);
}
