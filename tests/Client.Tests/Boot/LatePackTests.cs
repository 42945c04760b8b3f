/*
 * Checks that a world which gets part of its data late ends up the same as one that had everything
 * from the start. Each entry at the top of the data folder is in turn moved away, missed by a
 * running game and put back. Visit does this for one entry, Settle runs the game until it comes to
 * rest, and Summary writes what the scene then holds as sorted lines of text that can be compared.
 * The entries are really renamed on disk, so the visits must run one after another.
 */
using System.Diagnostics;
using System.Numerics;
using Zq.Actor.Presence;
using Zq.Client.Tests.Actors;
using Zq.Client.Tests.World;
using Zq.Data.Common;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Sandbox.Data;
using Zq.Sandbox.World;
using Zq.Sandbox.World.Craft;
using Zq.State.Items;
using Zq.UI.Hud;
using Zq.World.Coords;
using Zq.World.Map;

namespace Zq.Client.Tests.Boot;

/// <summary>ZQ_DATA names a folder of full client data, in place of the test's own few files.</summary>
public sealed class LatePackTests
{
    private const int Elder = 1001, Coins = 57;

    [Fact]
    public void Whatever_comes_late_the_world_is_as_if_it_had_been_there_from_the_start()
    {
        using var files = new SmallWorld();
        var data = Environment.GetEnvironmentVariable("ZQ_DATA") ?? Fill(files);
        var packs = Directory.GetFileSystemEntries(data);
        var complete = Visit(data, null, "");
        // The query runs while Assert.Empty reads it, one visit for each pack. Except compares
        // sets, so a line that the late world lacks is reported with its pack, but an extra or
        // repeated line is not.
        Assert.Empty(
            from pack in packs
            from missed in complete.Split('\n').Except(Visit(data, pack, complete).Split('\n'))
            select $"{Path.GetFileName(pack)}: {missed}");
    }

    /// <summary>One thing of each kind.</summary>
    private static string Fill(SmallWorld w)
    {
        var (x, y) = (SampleWorld.StartX, SampleWorld.StartY);
        var (bx, by) = (WorldStreamer.BlockX(x), WorldStreamer.BlockY(y));
        var (home, picture) = (WorldStreamer.Name(bx, by), new Picture(4, 4).ToPng());
        SampleTables.Write(w.Data);
        // The extra text begins with a comma because it continues the JSON that Terrain writes.
        w.Terrain(bx, by, (_, _) => SampleWorld.StartZ, $$""","water":[{"rect":[{{x}},{{y}},{{x + 99}},{{y + 99}}],"z":-3700,"frames":["w.png"]}]""");
        w.Write("Terrain/_water/w.png", picture);
        w.Box("StaticMeshes/Box.glb", 20);
        w.Things(bx, by, SmallWorld.Thing("StaticMeshes/Box.glb", x, y));
        w.Write($"Maps/{home}-sounds.json", $$"""{"sounds":[{"zq":[{{x}},{{y}},0],"sound":"amb.brook"}]}""");
        w.Write($"Maps/{home}-music.json", """{"volumes":[{"id":1,"files":[],"min":[0,0,0],"max":[1,1,1]}]}""");
        // Three dollar signs, because the JSON itself has two closing braces in a row; only a
        // triple brace puts a value in.
        w.Write("Maps/门与船.json", $$$"""{"maps":{"{{{home}}}":[{"class":"Door","file":"StaticMeshes/Box.glb","zq":[{{{x}}},{{{y}}},0]}]}}""");
        w.Write("Sky/WhiteCloud.png", picture);
        // Three bytes, a zero and the height as a short, written 65536 times: 196,608 bytes of
        // level floor.
        byte[] flat = [0, .. BitConverter.GetBytes((short)SampleWorld.StartZ)];
        w.Write($"geodata/{home}.zqj", [.. Enumerable.Repeat(flat, 65536).SelectMany(bytes => bytes)]);
        w.Write("Animations/MFighter-绑骨.glb", ActorRig.Model(["body_u"], "Wait"));
        w.Write("Npcs/a.glb", ActorRig.Model(["a_u"], "Wait"));
        w.Write("Npcs/NPC模型索引.json", $$$"""{"{{{Elder}}}": {"model": "a.glb"}}""");
        w.Write("登录背景.png", picture);
        return w.Data;
    }

    private static string Visit(string data, string? late, string complete)
    {
        // Beside the data folder, where the game does not look, and on the same volume, as
        // Directory.Move needs. It moves single files as well as folders.
        var aside = data + "-late";
        if (late != null) Directory.Move(late, aside);
        using var rig = new WorldRig(data: data, pace: 0);
        rig.S.Ground.Add(new GroundItem { ObjectId = 1, ItemId = Coins, X = rig.S.World.Me!.X, Y = rig.S.World.Me.Y, Z = rig.S.World.Me.Z });
        // The world must first come to rest without the pack, so that it has really missed it
        // before it comes back.
        var found = Settle(rig, null);
        if (late == null) return found;
        Directory.Move(aside, late);
        // Only after the move, when the files can be found again.
        DataCaches.PackInstalled();
        return Settle(rig, complete);
    }

    /// <summary>Until nothing has changed for two seconds of the game, or all is as wanted.</summary>
    private static string Settle(WorldRig rig, string? wanted)
    {
        // Twenty equal summaries at 0.1 seconds each make the two seconds. After a minute of real
        // time the last summary is returned as it is, so the test names what is missing and does
        // not hang.
        var (clock, last, same) = (Stopwatch.StartNew(), "", 0);
        while (last != wanted && same < 20 && clock.Elapsed.TotalSeconds < 60)
        {
            rig.Game.Skip(0.1f);
            // Game time is skipped, but loading in the background needs real time.
            Thread.Sleep(2);
            var now = Summary(rig);
            // While the streamer is busy the count starts again, since a pause between two blocks
            // would look like rest.
            same = now == last && !rig.Find<WorldStreamer>("地图块").Busy ? same + 1 : 0;
            last = now;
        }
        return last;
    }

    private static string Summary(WorldRig rig)
    {
        var (scene, me, world) = (rig.Game.Gui.Scene, rig.S.World.Me!, rig.Find<WorldStreamer>("地图块"));
        // Name plates count only within 300 units of the character.
        var here = WorldCoords.ToScene(me.X, me.Y, me.Z);
        List<string> lines =
        [
            $"scenery {scene.Scenery.Count}, sky {Has(scene.Atmosphere.Sky, "_CloudTex")}",
            $"ground {world.HeightAt(me.X, me.Y)}, floor {GeoData.HeightIfLoaded(me.X, me.Y, me.Z)}, water {WaterSurface.SurfaceZ(me.X, me.Y)}",
            $"sounds {rig.Find<AmbientSounds>("环境音").Emitters}, music {rig.Find<MusicZones>("背景音乐").Zones}",
            .. rig.Find<ActorDirector>("角色们").Views.Values.Select(view => $"{view.Obj.ObjectId} is {view.Lod?.Orig?.Source?.Object.Name}"),
            .. rig.Find<NamePlates>("名字牌").Plates.Where(plate => Vector3.Distance(plate.Target.Position, here) < 300).Select(plate => plate.Text),
            .. ((string[])["地图块", "门"]).SelectMany(root => scene.Find(root)!.GetInChildren<Renderer>()).Select(Line),
            .. scene.Roots.Where(root => root.Name.StartsWith("地形")).SelectMany(root => root.GetInChildren<Renderer>()).Select(Line),
        ];
        // Sorted, because the order in which things finish loading may differ from one visit to
        // the next.
        return string.Join('\n', lines.Order(StringComparer.Ordinal));
    }

    private static string Line(Renderer part) =>
        $"{part.Object.Name}: {Has(part.Material, "_MainTex")} {Has(part.Material, "_Ctrl0")} {Has(part.Material, "_L0")}";

    /// <summary>
    /// No material and no such texture count as missing too.
    /// </summary>
    private static bool Has(Material? material, string picture) => material?.GetTexture(picture) is { Width: > 2 };   // a stand-in has two pixels
}
