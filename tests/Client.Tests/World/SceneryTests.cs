/*
 * Follows map models from the glb file to the placed thing: geometry, materials, pictures, fading
 * and colliders by distance, and the life of shared prototypes. Most files are made on the spot,
 * by SmallWorld or with GlbWriter. MapPlacer's prototypes are static and outlive a test unless
 * they are released, so the tests that load maps end with Release and ReleaseIdle. Dispose
 * restores the clock, which one test replaces.
 */
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Sandbox.World.Craft;
using Zq.World.Map;
using Zq.World.Render;

namespace Zq.Client.Tests.World;

public sealed class SceneryTests : IDisposable
{
    private readonly SmallWorld _w = new();
    private readonly Func<double> _clock = Time.Source;

    public void Dispose()
    {
        Time.Source = _clock;
        _w.Dispose();
    }

    [Fact]
    public void A_model_comes_into_the_scene_as_it_was_drawn()
    {
        var glb = new GlbWriter();
        var part = new GlbPart { Material = -1 };
        part.Positions.AddRange([new(1, 2, 3), new(9, 9, 9), new(4, 5, 6), new(7, 8, 1)]);
        part.Normals.AddRange([Vector3.UnitX, Vector3.UnitY, Vector3.UnitY, Vector3.UnitZ]);
        part.Uvs.AddRange([new(0.25f, 0.75f), default, new(1, 0), new(0, 1)]);
        // Vertex 1 is in no triangle and must be dropped, which renumbers the rest. The corners
        // must still come in the order 3, 0, 2, since turning it round would flip the face. The
        // same part is given twice to see that the names are numbered.
        part.Triangles.AddRange([3, 0, 2]);
        glb.Mesh("Wall", [part, part]);

        var parts = GlbGeometry.ReadAll(new GlbFile(glb.ToArray()));

        Assert.Equal(["Wall#0", "Wall#1"], parts.Select(p => p.Name));
        var (v, t) = (parts[0].V, parts[0].T);
        Assert.Equal(3, v.Length);     // the unused vertex is gone
        Assert.Equal([new(7, 8, 1), new(1, 2, 3), new(4, 5, 6)], t.Select(i => v[i]));
        Assert.Equal(new Vector2(0.25f, 0.75f), parts[0].U[Array.IndexOf(v, new Vector3(1, 2, 3))]);
    }

    [Theory]
    [InlineData("""{"name":"a"}""", "Zq/CharacterLit", 2000, 0, 2)]
    [InlineData("""{"doubleSided":true,"alphaMode":"MASK"}""", "Zq/CharacterLit", 2450, 0.5f, 0)]
    [InlineData("""{"doubleSided":1,"alphaMode":"MASK","alphaCutoff":0.01}""", "Zq/CharacterLit", 2450, 0.02f, 2)]
    [InlineData("""{"alphaCutoff":0.7}""", "Zq/CharacterLit", 2000, 0, 2)]
    [InlineData("""{"extras":{"blend":"add"},"doubleSided":true}""", "Zq/Additive", 3000, 0, 0)]
    public void Materials_follow_one_rule(string json, string shader, int queue, float cutoff, float cull)
    {
        var gltf = (Dictionary<string, object?>)MiniJson.Parse(json)!;
        gltf["pbrMetallicRoughness"] = MiniJson.Parse("""{"baseColorTexture":{"index":0}}""");
        var material = ModelMaterials.Make(Zq.World.Render.GlbMaterial.Read(gltf, [MiniJson.Parse("""{"source":0}""")], [null]), null);
        // The cutoff counts only with MASK: 0.7 without it gives 0, MASK alone gives 0.5, and 0.01
        // is raised to 0.02. Culling is off (0) only for a real true; the number 1 leaves it at 2.
        // Additive blending moves the material to queue 3000.
        Assert.Equal((shader, queue, cutoff, cull), (material.Shader.Name, material.Queue, material.GetFloat("_Cutoff"), material.GetFloat("_Cull")));
    }

    /// <summary>The file of a model of one triangle.</summary>
    internal static byte[] Painted(byte[] picture)
    {
        var glb = new GlbWriter();
        // The bytes go in as they are, so a test can embed something that is no picture.
        var part = new GlbPart { Material = glb.Material(new Sandbox.World.Craft.GlbMaterial("m", glb.Image("paint", picture))) };
        part.Positions.AddRange([default, Vector3.UnitX, Vector3.UnitY]);
        part.Normals.AddRange([Vector3.UnitZ, Vector3.UnitZ, Vector3.UnitZ]);
        part.Uvs.AddRange([default, default, default]);
        part.Triangles.AddRange([0, 1, 2]);
        glb.Mesh("m", [part]);
        return glb.ToArray();
    }

    [Fact]
    public void A_picture_that_is_none_spoils_neither_model_nor_cache()
    {
        _w.Write("a.glb", Painted([1, 2, 3]));

        // Prepare reads the file and Finish makes the scene objects. A bad picture costs only the
        // texture and leaves nothing in TexCache, while a file that is no glb comes back as an
        // Error text, not an exception.
        var prepared = ModelPrep.Prepare(_w.Data, "a.glb", "rgba");
        var prototype = ModelPrep.Finish(prepared);
        Assert.Null(prototype.GetInChildren<MeshRenderer>().Single().Material!.MainTexture);
        Assert.False(Directory.Exists(Path.Combine(_w.Data, "TexCache")));
        ModelPrep.Release(prototype);

        _w.Write("b.glb", [1, 2, 3]);
        Assert.Equal("b.glb：不是 glb 档", ModelPrep.Prepare(_w.Data, "b.glb", "rgba").Error);
    }

    [Fact]
    public void Far_things_are_off_and_near_walls_are_solid()
    {
        _w.Box("StaticMeshes/Wall.glb", 20);
        _w.Box("StaticMeshes/Grass.glb", 20);
        _w.Things(20, 18,
            [.. Enumerable.Range(0, 6).Select(i => SmallWorld.Thing("StaticMeshes/Wall.glb", 16000 + 50 * i, 16000)),
             SmallWorld.Thing("StaticMeshes/Wall.glb", 18000, 16000), SmallWorld.Thing("StaticMeshes/Grass.glb", 16000, 16100)]);
        _w.Look(16000, 16000);
        var placer = MapPlacer.Load(new SourceFiles(_w.Data), "20_18", 16000, 16000)!;
        var lod = StaticLod.Attach(placer, _w.Cam);

        // The wall at 18000 is 2000 away and is the hidden one; the other six walls and the grass
        // are drawn.
        _w.Frame(0.2f);
        // Small ones end at 850 and what the eye can't see any more.
        Assert.Equal((7, 1), (lod.On3D, lod.Hidden));
        Assert.InRange(_w.Scene.Colliders.Count, 3, 4);   // four things a round, of which one may be the grass
        _w.Frame(0.2f);
        // Six walls but no seventh collider: grass is foliage and never becomes solid.
        Assert.Equal(6, _w.Scene.Colliders.Count);
        var eye = _w.Cam.Object.Position;
        Assert.True(_w.Scene.Colliders.Raycast(eye, -Vector3.UnitY, 200, 1u << StaticLod.GroundLayer, out var hit));
        // A box of half size 20 stands on its origin, so its top is at 40.
        Assert.Equal(40, hit.Point.Y, 0.01f);

        _w.Look(17000, 16000);    // between the two distances everything stays as it is
        _w.Frame(0.2f);
        Assert.Equal(6, _w.Scene.Colliders.Count);
        _w.Look(25000, 16000);
        _w.Frame(0.2f);
        Assert.Equal((0, 0, 8), (_w.Scene.Colliders.Count, lod.On3D, lod.Hidden));

        // What was placed goes before the prototypes it was made from.
        placer.Clear(float.MaxValue);
        placer.Root!.Destroy();
        MapPlacer.Release(placer);
        MapPlacer.ReleaseIdle();
    }

    [Fact]
    public void Idle_prototypes_go_by_age_and_number()
    {
        double now = 1000;
        Time.Source = () => now;
        for (var i = 0; i < 6; i++) _w.Box($"StaticMeshes/{i}.glb", 5);
        _w.Things(20, 18, [.. Enumerable.Range(0, 6).Select(i => SmallWorld.Thing($"StaticMeshes/{i}.glb", i, 0))]);
        _w.Things(21, 18, SmallWorld.Thing("StaticMeshes/0.glb", 0, 0));
        var (first, second) = (MapPlacer.Load(new SourceFiles(_w.Data), "20_18", 0, 0)!, MapPlacer.Load(new SourceFiles(_w.Data), "21_18", 0, 0)!);
        // The second map uses model 0 again and so brings no prototype of its own.
        Assert.Equal((6, 0), (first.Prototypes, second.Prototypes));
        var keep = MapPlacer.IdleKeep;
        // Static, so the old value is kept above and put back at the end.
        MapPlacer.IdleKeep = 4;

        MapPlacer.Release(first);
        Assert.Equal((6, 5), (MapPlacer.LiveCount, MapPlacer.IdleCount));   // one is still in use
        now += 4;
        // Four seconds idle is still too young to go, although five are idle and only four are
        // kept.
        Assert.Equal(0, MapPlacer.Trim(4));
        now += 6;
        Assert.Equal(1, MapPlacer.Trim(4));                                 // one more than are kept
        Assert.Equal(0, MapPlacer.Trim(4));
        now += MapPlacer.IdleSeconds;
        // Now the four left are too old to be kept at all, but the argument limits one call to
        // three.
        Assert.Equal(3, MapPlacer.Trim(3));
        MapPlacer.Release(second);
        MapPlacer.IdleKeep = keep;
        MapPlacer.ReleaseIdle();
        Assert.Equal((0, 0), (MapPlacer.LiveCount, SharedTex.Count));
    }
}
