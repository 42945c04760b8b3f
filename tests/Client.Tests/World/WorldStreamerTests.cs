/*
 * Runs the world streamer over blocks written to a temporary data folder and checks what is
 * loaded, drawn, stood on and given back. A test writes terrain, things and models, starts a
 * streamer at a position, and runs frames through Until or Settle until the work is done. Files
 * that change later are announced with DataCaches.PackInstalled, after which the streamer replaces
 * the blocks concerned. Several counters and switches are static, such as those of MapPlacer,
 * SharedTex, GeoData, WaterSurface and Time, so tests that change them must put them back.
 */
using Zq.Actor.Presence;
using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;
using Zq.World.Coords;
using Zq.World.Map;
using Zq.World.Render;

namespace Zq.Client.Tests.World;

public sealed class WorldStreamerTests : IDisposable
{
    private readonly SmallWorld _w = new();
    public void Dispose() => _w.Dispose();

    /// <summary>
    /// Differs from vertex to vertex in both directions.
    /// </summary>
    private static float Slope(int row, int column) => row * 8 + column;

    [Fact]
    public void Bad_data_stops_nothing()
    {
        _w.Box("StaticMeshes/Town/Box.glb", 20);
        for (var bx = 19; bx <= 21; bx++)
            for (var by = 17; by <= 19; by++) _w.Terrain(bx, by, Slope);
        // Five entries have to fail, each for its own reason: a position of two numbers, an entry
        // that isn't an object, one without a file, a missing model and a path out of the data
        // folder. The last is good in spite of its other case and doubled slashes.
        _w.Things(20, 18,
            """{"file":"StaticMeshes/Town/Box.glb","zq":[1,2]}""", "7", """{"zq":[0,0,0],"rot":[0,0,0,1],"scale":[1,1,1]}""",
            SmallWorld.Thing("StaticMeshes/Town/Gone.glb", 10, 10), SmallWorld.Thing("../outside.glb", 10, 10),
            SmallWorld.Thing(@"staticmeshes\\TOWN\\box.glb", 500, 600, 30));
        // The file really exists, so it is refused for where it lies and not because it is
        // missing.
        File.WriteAllBytes(Path.Combine(Path.GetDirectoryName(_w.Data)!, "outside.glb"), [1]);
        // Damages three neighbours: 21_18 loses most of its description and 19_18 has too few
        // heights, so neither can load. 20_19 has just a broken list of things and keeps its
        // ground.
        _w.Write("Terrain/21_18/terrain.json", """{"scale":[1,1,1]}""");
        _w.Write("Terrain/19_18/height.r16", [1, 2, 3]);
        _w.Write("Maps/20_19.json", """{"objects": [""");

        var streamer = _w.Stream(16000, 16000);
        (streamer.LoadMargin, streamer.UnloadMargin) = (30000, 40000);
        _w.Settle(streamer);

        // Nine blocks are within the load margin; the two with unusable ground are missing.
        Assert.Equal(["19_17", "19_19", "20_17", "20_18", "20_19", "21_17", "21_19"], streamer.Loaded.Keys.Order());
        Assert.All(streamer.Loaded.Values, b => Assert.True(b.Done && b.Terrain != null));
        var placer = streamer.Loaded["20_18"].Placer!;
        Assert.Equal((1, 5), (placer.Placed, placer.Failed));
        Assert.Contains(_w.Warnings, line => line.Contains("找不到 ../outside.glb"));
        Assert.Contains(_w.Warnings, line => line.Contains("读取地图清单失败"));
        Assert.Single(_w.Warnings, line => line.Contains("21_18"));   // not tried again and again
        // Blocks that failed don't count as pending, or whoever waits for the surroundings would
        // wait forever.
        Assert.False(streamer.NearPending(16000, 16000));

        // The end of the world leaves nothing behind.
        streamer.Object.Destroy();
        // The cleaning up needs a frame after Destroy.
        _w.Frame();
        // Live models and shared textures are counted statically, so anything the streamer forgot
        // to release would show here.
        Assert.Equal((0, 0, 0, 0), (_w.Scene.Scenery.Count, _w.Scene.Colliders.Count, MapPlacer.LiveCount, SharedTex.Count));
        Assert.Equal([_w.Cam.Object], _w.Scene.Roots);
    }

    [Fact]
    public void The_ground_goes_on_over_the_borders()
    {
        // Rows and columns count on across the blocks, 3 a row and 5 a column. On the diagonal
        // this makes 8 a step, which the loop below expects at every point, also between the last
        // vertex of one block and the first of the next.
        foreach (var (bx, by) in new[] { (20, 18), (21, 18), (20, 19), (21, 19) })
            _w.Terrain(bx, by, (r, c) => ((by - 18) * SmallWorld.Size + r) * 3 + ((bx - 20) * SmallWorld.Size + c) * 5);
        var streamer = _w.Stream(32000, 32000);
        _w.Until(() => streamer.Loaded.Count == 4 && streamer.Loaded.Values.All(b => b.Done), "four blocks");

        // An even slope over two blocks each way, strips and corner between them included.
        for (float at = 1000; at < 50000; at += 777)
            Assert.Equal(at / SmallWorld.Step * 8, streamer.HeightAt(at, at)!.Value, 0.01f);
        Assert.Null(streamer.HeightAt(65000, 100));   // the strip towards a block that isn't there
        // Two seams in x, two in y and the corner where all four blocks meet.
        Assert.Equal(5, streamer.Object.Children.Count(o => o.Name.StartsWith("接缝")));

        // Takes its seam with 20_18, its seam with 21_19 and the corner along, since each of them
        // needs this block.
        streamer.Unload("21_18");
        Assert.Equal(["接缝 X|20_19|21_19|", "接缝 Y|20_18|20_19|"], streamer.Object.Children.Select(o => o.Name).Order());
    }

    [Fact]
    public void A_teleport_comes_first()
    {
        _w.Box("StaticMeshes/Box.glb", 20);
        _w.Terrain(20, 18, Slope);
        _w.Terrain(30, 18, Slope);
        // Enough things that, at one a frame, the load is still under way when the teleport comes.
        var things = Enumerable.Range(0, 300).Select(i => SmallWorld.Thing("StaticMeshes/Box.glb", i, 0)).ToArray();
        _w.Things(20, 18, things);
        var streamer = _w.Stream(16000, 16000);
        streamer.BudgetMs = 0;     // a single placement a frame
        _w.Until(() => _w.Scene.Scenery.Count > 10, "first things");
        Assert.Equal("载入 20_18", streamer.JobText);

        _w.Look(WorldStreamer.LeftOf(30) + 100, 100);
        streamer.Prioritize(30, 18);
        // The abandoned block is out of the list as soon as Prioritize returns; its things leave
        // the scene over the following frames.
        Assert.False(streamer.Loaded.ContainsKey("20_18"));
        _w.Until(() => streamer.Loaded.TryGetValue("30_18", out var b) && b.Done, "the new block");
        Assert.Contains("传送：停下载入 20_18，先载 30_18", streamer.Log);
        _w.Until(() => _w.Scene.Scenery.Count == 0, "the old things gone");
        Assert.Single(_w.Scene.Roots, o => o.Name.StartsWith("地形"));
    }

    [Fact]
    public void Floors_are_held_for_what_is_loaded_and_given_back_with_it()
    {
        int[] towns = [20, 25, 30];
        byte[] region = [.. Enumerable.Repeat((byte[])[0, 7, 0], 65536).SelectMany(bytes => bytes)];
        // Three towns of three blocks in a row, with a gap between the rows so that none shares a
        // block with another.
        foreach (var town in towns)
            for (var bx = town - 1; bx <= town + 1; bx++)
            {
                _w.Terrain(bx, 18, Slope);
                _w.Write($"geodata/{bx}_18.zqj", region);
            }
        var streamer = _w.Stream(0, 0);
        foreach (var town in towns)
        {
            // At 100 past the left edge, the town's block and its left neighbour are near and the
            // right one is over 32000 away; hence two blocks at the end.
            _w.Look(WorldStreamer.LeftOf(town) + 100, 100);
            _w.Until(() => streamer.Busy, "the next town");
            streamer.Prioritize(town, 18);     // stops what has begun
            _w.Settle(streamer);
            // Floors load apart from the blocks, so they are waited for on their own. The wait
            // also ends with too many, and the exact check after it catches floors kept from the
            // last town.
            _w.Until(() => GeoData.Loaded >= streamer.Loaded.Count, "the floors");
            Assert.Equal((2, 2), (streamer.Loaded.Count, GeoData.Loaded));
        }
    }

    [Fact]
    public void What_a_pack_brings_late_appears_round_the_player()
    {
        _w.Terrain(20, 18, Slope);
        _w.Terrain(21, 18, Slope);
        _w.Things(21, 18, SmallWorld.Thing("StaticMeshes/Box.glb", 33000, 600), SmallWorld.Thing("StaticMeshes/Never.glb", 33000, 600));
        // The ground of both blocks now lacks its texture, and the things in 21_18 lack their
        // models, but both blocks load.
        File.Delete(Path.Combine(_w.Data, "Terrain/_layers/grass.png"));
        var streamer = _w.Stream(32000, 600);
        _w.Settle(streamer);
        // Kept to tell by identity whether a block was replaced or left alone.
        var (first, second) = (streamer.Loaded["20_18"], streamer.Loaded["21_18"]);

        DataCaches.PackInstalled();     // brings nothing for here
        _w.Settle(streamer);
        Assert.Same(first, streamer.Loaded["20_18"]);

        // The model is used in 21_18 alone, so that block is renewed and 20_18 must stay the same
        // object.
        _w.Box("StaticMeshes/Box.glb", 20);
        DataCaches.PackInstalled();
        _w.Until(() =>
        {
            Assert.NotNull(streamer.HeightAt(33000, 600));    // nobody falls through meanwhile
            return _w.Scene.Scenery.Count == 1;
        }, "the model");
        _w.Settle(streamer);
        Assert.Same(first, streamer.Loaded["20_18"]);

        // Both grounds use this texture, so this time both blocks have to be replaced.
        _w.Write("Terrain/_layers/grass.png", new Sandbox.World.Craft.Picture(4, 4).ToPng());
        _w.Things(20, 18, SmallWorld.Thing("StaticMeshes/Box.glb", 32000, 600));
        DataCaches.PackInstalled();
        _w.Until(() => streamer.Loaded.Values.All(b => b.Done && b != first && b != second), "both blocks anew");
        _w.Settle(streamer);
        // One box from each block and two grounds: nothing of the replaced blocks remains, and the
        // seam isn't doubled either.
        Assert.Equal((2, 2), (_w.Scene.Scenery.Count, _w.Scene.Roots.Count(o => o.Name.StartsWith("地形"))));
        Assert.Single(streamer.Object.Children, o => o.Name.StartsWith("接缝"));

        // Files that are replaced.
        _w.Box("StaticMeshes/Box.glb", 50, pixels: 8);
        _w.Write("Terrain/_layers/grass.png", new Sandbox.World.Craft.Picture(8, 8).ToPng());
        DataCaches.PackInstalled();
        _w.Settle(streamer);
        // The new sizes prove that no old copy was reused: the texture is 8 wide, and a box made
        // with 50 is 100 high.
        Assert.All(streamer.Loaded.Values, block =>
        {
            Assert.Equal(8, block.Terrain!.Mat!.GetTexture("_L0")!.Width);
            var box = block.Placer!.Instances[0].Prototype.GetInChildren<Engine.Graphics.MeshRenderer>()[0];
            Assert.Equal((100, 8), (box.Mesh!.Bounds.Size.Y, box.Material!.MainTexture!.Width));
        });
    }

    [Fact]
    public void A_replaced_block_changes_under_the_feet_in_one_frame()
    {
        const string water = ""","water":[{"rect":[0,0,1000,1000],"z":500,"frames":["w.png"]}]""";
        _w.Terrain(20, 18, (_, _) => 10, water);
        _w.Box("StaticMeshes/Box.glb", 20);
        // The box at x = 100, under the player, comes last in the list, so a new block shown too
        // early would lack its floor.
        _w.Things(20, 18, [.. Enumerable.Range(0, 50).Select(i => SmallWorld.Thing("StaticMeshes/Box.glb", 100 + 10 * (49 - i), 100, 10))]);
        var streamer = _w.Stream(100, 100);
        _w.Settle(streamer);
        // Colliders come later than the things themselves, and without them State would find no
        // box to stand on.
        _w.Until(() => _w.Scene.Colliders.Count > 10, "floors");
        var old = State();
        // The box stands at 10 and is twice 20 high, so its top is at 50; with 25 it is at 60. The
        // new ground at 30 stays below.
        Assert.Equal("stands on 50, 1 grounds, 1 waters, 50 things", old);

        _w.Terrain(20, 18, (_, _) => 30, water);
        _w.Box("StaticMeshes/Box.glb", 25);
        streamer.BudgetMs = 0;
        var seen = new List<string>();
        DataCaches.PackInstalled();
        _w.Until(() =>
        {
            // Notes a state when it differs from the one before. Two entries at the end mean that
            // no frame showed a gap, a doubled ground or missing things. Asking for more than one
            // entry keeps the wait from ending before the streamer has begun.
            if (State() is var now && now != seen.LastOrDefault()) seen.Add(now);
            return !streamer.Busy && seen.Count > 1;
        }, "the new block");
        Assert.Equal([old, "stands on 60, 1 grounds, 1 waters, 50 things"], seen);

        string State()
        {
            // Counts what is visible: inactive roots are left out, and so are hidden things below,
            // so a new block may be built beside the old one.
            var drawn = _w.Scene.Roots.Where(root => root.Active && root.Name.StartsWith("地形")).ToList();
            var waters = drawn.Sum(root => root.GetInChildren<WaterSurface>().Count());
            var things = _w.Scene.Scenery.Groups.Sum(group => Enumerable.Range(0, group.Count).Count(group.IsVisible));
            return $"stands on {StandHeight.At(_w.Scene.Colliders, streamer, 100, 100, 50):0}, {drawn.Count} grounds, {waters} waters, {things} things";
        }
    }

    [Fact]
    public void A_pack_that_comes_during_a_load_counts_too()
    {
        _w.Box("StaticMeshes/Box.glb", 20);
        // At first the block has things but no ground, and the last thing has no model. Both
        // arrive while the first hundred are still being placed.
        _w.Things(20, 18,
            [.. Enumerable.Range(0, 100).Select(i => SmallWorld.Thing("StaticMeshes/Box.glb", i, 0)), SmallWorld.Thing("StaticMeshes/Late.glb", 0, 0)]);
        var streamer = _w.Stream(100, 100);
        streamer.BudgetMs = 0;     // a single placement a frame
        _w.Until(() => _w.Scene.Scenery.Count > 10, "first things");
        _w.Terrain(20, 18, Slope);
        _w.Box("StaticMeshes/Late.glb", 20);
        DataCaches.PackInstalled();
        _w.Settle(streamer);
        Assert.NotNull(streamer.HeightAt(100, 100));
        // All hundred and the late one, none placed twice by the second load.
        Assert.Equal(101, _w.Scene.Scenery.Count);
    }

    [Fact]
    public void A_block_left_while_it_was_loading_is_whole_at_the_next_visit()
    {
        _w.Terrain(30, 18, Slope);
        var models = Enumerable.Range(0, 30).Select(i => $"StaticMeshes/{i}.glb").ToList();   // all with the same picture
        // The last model is held back, so that the next visit has something new to load.
        foreach (var model in models[..29]) _w.Box(model, 20);
        _w.Things(20, 18, [.. models.Select((model, i) => SmallWorld.Thing(model, i, 0))]);
        var streamer = _w.Stream(100, 100);
        streamer.BudgetMs = 0;
        _w.Until(() => _w.Scene.Scenery.Count > 5, "first things");
        // Lets many models be prepared in advance, so that a whole supply of unfinished ones is
        // waiting when the player leaves. The value is static and is put back below.
        MapPlacer.Ahead = 100;
        _w.Frame();
        Thread.Sleep(100);         // the rest is ready, but not finished

        _w.Look(WorldStreamer.LeftOf(30) + 100, 100);
        streamer.Prioritize(30, 18);
        _w.Settle(streamer);
        var real = Time.Source;
        // Moves the clock on by 1000 so that models no longer in use expire. The old source is
        // kept in a local, which the new one calls and which is restored later.
        Time.Source = () => real() + 1000;
        _w.Until(() => MapPlacer.IdleCount == 0, "the finished models gone");
        _w.Box(models[29], 20);
        DataCaches.PackInstalled();
        _w.Look(-100, 100);        // from the other side: the unfinished ones come first
        _w.Settle(streamer);
        (MapPlacer.Ahead, Time.Source) = (2, real);
        var placed = streamer.Loaded["20_18"].Placer!.Instances;
        Assert.Equal(30, placed.Count);
        // The models share one picture. If it went with the expired models while unfinished ones
        // still counted on it, those would be placed without any.
        Assert.DoesNotContain(placed, thing => thing.Prototype.GetInChildren<Engine.Graphics.Renderer>().First().Material!.MainTexture == null);
    }

    [Fact]
    public void The_entry_learns_when_it_can_stand()
    {
        _w.Terrain(20, 18, Slope);
        _w.Terrain(21, 18, Slope);
        _w.Box("StaticMeshes/Box.glb", 20);
        _w.Things(21, 18, [.. Enumerable.Range(0, 50).Select(i => SmallWorld.Thing("StaticMeshes/Box.glb", 33000 + i, 0))]);
        var streamer = _w.Stream(32000, 1000);
        streamer.BudgetMs = 0;     // a single placement a frame
        var told = new List<string>();
        // Notes both answers of a request: the ground is there, and the whole block is done. When
        // the answer is null, name and state stay empty and two blanks remain.
        void Load(int bx) => _w.Scene.Routines.Start(streamer.LoadAsync(bx, 18, 0, 0,
            b => told.Add($"ground {b?.Name} {b?.Done}"), b => told.Add($"done {b?.Name} {b?.Done}")));

        Load(20);
        Load(21);     // sent elsewhere in the same moment
        _w.Until(() => told.Count == 4, "all answers");
        // The overtaken request gets null twice instead of being left waiting. For the second the
        // ground is reported while its fifty things are still missing, so Done is False at first.
        Assert.Equal(["ground  ", "done  ", "ground 21_18 False", "done 21_18 True"], told);
        Load(25);     // nothing there
        _w.Until(() => told.Count == 6, "an answer");
        _w.Settle(streamer);
        told.Clear();
        Load(20);
        // For a block that is already loaded both answers come within the call, without a frame in
        // between.
        Assert.Equal(["ground 20_18 True", "done 20_18 True"], told);
    }

    [Fact]
    public void The_sea_goes_on_where_the_data_ends()
    {
        // Three entries: a plain rectangle, one with its corners the wrong way round, and one
        // without a rectangle, which must not disturb the others.
        _w.Terrain(20, 18, Slope, ""","water":[{"rect":[0,0,100,100],"z":-3480},{"rect":[100,500,0,0],"z":-3700,"brush":"sea","texU":[0.5]},{"z":5}]""");
        var streamer = _w.Stream(100, 100);
        _w.Settle(streamer);
        // This point belongs to block 19_17, for which there is no data, so the water there can't
        // come from an entry.
        _w.Until(() => WaterSurface.SurfaceZ(-5, -5) != null, "the open sea");
        // At y = 100 both rectangles meet and -3480 is given; at 101 just the second is left, and
        // 501 lies past its edge.
        Assert.Equal([-3480, -3700, null], new float?[] { 100, 101, 501 }.Select(y => WaterSurface.SurfaceZ(100, y!.Value)));
        Assert.Equal(-3700, WaterSurface.SurfaceZ(-5, -5));

        // Written but not yet announced: the sea stays over the place until the pack is reported
        // and the block is loaded, then makes way for the ground.
        _w.Terrain(19, 18, Slope);
        Assert.Equal(-3700, WaterSurface.SurfaceZ(-5000, 5000));
        DataCaches.PackInstalled();
        _w.Settle(streamer);
        Assert.Null(WaterSurface.SurfaceZ(-5000, 5000));
        Assert.NotNull(streamer.HeightAt(-5000, 5000));

        // Water and ground are switched separately. The water switch is static, so it is turned
        // back before the test goes on.
        WaterSurface.SetUnderground(true);
        streamer.SetUnderground(true);
        Assert.Null(WaterSurface.SurfaceZ(100, 100));
        Assert.All(streamer.Loaded["20_18"].Terrain!.Root!.GetInChildren<Engine.Graphics.Renderer>(), r => Assert.False(r.Enabled));
        WaterSurface.SetUnderground(false);

        streamer.Object.Destroy();
        _w.Frame();
        // The open sea belongs to the streamer and must end with it.
        Assert.Null(WaterSurface.SurfaceZ(-5, -5));
    }
}
