/*
 * Enters the game several times, plays through scenes and windows, tears the session down and
 * takes a census after each visit. A session must become collectable, and no count may grow at
 * every step. The sessions are held by weak references only, made inside Visit, so the test itself
 * keeps none alive. With a full data folder the visits run longer and add a crowd; otherwise a
 * small generated one is used.
 */
using System.Runtime.CompilerServices;
using Zq.Actor.Effects;
using Zq.Client.Tests.Actors;
using Zq.Client.Tests.Boot;
using Zq.Engine.Audio;
using Zq.Engine.Tests.Graphics;
using Zq.Sandbox.Play;

namespace Zq.Client.Tests.Endurance;

/// <summary>Entries and tear-downs on real GL. ZQ_DATA names a folder of client data, ZQ_ENTRIES how often he enters.</summary>
public sealed class LeakTests : IDisposable
{
    /// <summary>The stand-in servers and the runtime's pools live in this process too.</summary>
    private const int NoiseKb = 500;

    private static readonly string[] Scenes =
    [
        "weapon 135 16", "armor", "hero", "buffs", "spawn", "cast 2306", "pet", "shop", "fish", "night", "text", "timer",
    ];
    private static readonly string[] Windows = ["Character", "Inventory", "Skill", "Map"];
    private static readonly string? FullData = Environment.GetEnvironmentVariable("ZQ_DATA");

    private readonly Offscreen _screen = new();
    private readonly AudioOutput _audio = new();
    private readonly WorldRig _rig;

    public LeakTests() => _rig = new WorldRig(SmallData, enter: false, FullData, pace: 0, _screen.Device);

    private static void SmallData(string data)
    {
        SampleData.Write(data, "特效", "过场");
        var bodies = Directory.CreateDirectory(Path.Combine(data, "Animations")).FullName;
        File.WriteAllBytes(Path.Combine(bodies, "MFighter-绑骨.glb"), ActorRig.Model(["a_u"], "Wait"));
    }

    /// <summary>
    /// The rig goes first, since it still draws with the screen's device.
    /// </summary>
    public void Dispose()
    {
        _rig.Dispose();
        _audio.Dispose();
        _screen.Dispose();
    }

    [Fact]
    public void Sessions_leave_nothing_behind()
    {
        // Needs at least 3 entries: with fewer there are no steps to compare, All holds for each
        // key and the last assert fails.
        var entries = int.Parse(Environment.GetEnvironmentVariable("ZQ_ENTRIES") ?? "5");
        var sessions = new List<WeakReference>();
        var counts = new List<Dictionary<string, long>>();
        for (var i = 0; i < entries; i++)
        {
            sessions.Add(Visit());
            // Some frames after the tear-down let delayed removals finish before the count.
            Run(3);
            counts.Add(Census.Take(_rig.Game.Gui.Scene, _screen.Device, _audio));
            Console.WriteLine($"CENSUS {i + 1}: {string.Join(", ", counts[i].Select(count => $"{count.Key} {count.Value}"))}, "
                + $"sessions {sessions.Count(s => s.IsAlive)}");
        }

        Assert.DoesNotContain(sessions[..^1], session => session.IsAlive);   // the windows keep the last one until the next is bound
        Assert.DoesNotContain(_rig.Game.Lines, line => line.Contains("never disposed"));
        // A cache may take in something new once; a leak grows with every entry.
        var steps = counts.Skip(1).Zip(counts.Skip(2)).ToList();
        // The first entry is left out as warm-up. With 5 entries 3 steps remain, and a key fails
        // only if all of them grow: 50, 52, 52, 54 passes, 50, 51, 52, 53 doesn't. Memory must
        // grow by more than the noise each time.
        Assert.DoesNotContain(counts[0].Keys, key => steps.All(step => step.Second[key] - step.First[key] > (key == Census.Memory ? NoiseKb : 0)));
    }

    /// <summary>
    /// Inlined into the test, the locals here could keep the session reachable and make it look
    /// leaked.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference Visit()
    {
        _rig.Game.Gui.Window.SetSize(640, 400);
        Run(1);
        _rig.Enter();
        foreach (var scene in Scenes) Play(scene);
        if (FullData != null) Play("crowd 40");
        foreach (var window in Windows) _rig.Screen.MenuPick(window);
        Run(FullData == null ? 15 : 100);
        Play("movie");
        _rig.Game.Until(() => ScenePlayer.Playing, "the cut-scene");
        Run(FullData == null ? 5 : 100);
        var session = new WeakReference(_rig.S);
        _rig.Screen.TearDown();
        Assert.DoesNotContain(_rig.Game.Gui.Scene.Roots, root => root.Get<FxLife>() != null);
        return session;
    }

    /// <summary>
    /// Runs on the server's side, for the player who entered last.
    /// </summary>
    private void Play(string scene) => _rig.OnServer(() => _rig.Servers.World.Scenes.Run(_rig.Servers.World.Players[^1], scene));

    private void Run(int steps)
    {
        for (var i = 0; i < steps; i++)
        {
            _rig.Step();
            // The rig's step doesn't feed this sound output, so it is updated by hand after each
            // one.
            _audio.Update(_rig.Game.Gui.Scene, _rig.Game.Gui.Scene.MainCamera?.Object);
        }
        // Only the lines worth reporting are kept, or the log itself would grow in the memory
        // count. Other threads may write to it, hence the lock.
        lock (_rig.Game.Lines) _rig.Game.Lines.RemoveAll(line => !line.Contains("Exception") && !line.Contains("never disposed"));
    }
}
