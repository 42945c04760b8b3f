/*
 * Fills a scene with name plates over scattered people and with walls on a layer of their own, as
 * a load for the plates' placing and drawing. Create sets everything up once and returns the
 * delegate that moves the camera and draws a frame. A fixed seed makes the same crowd on each run,
 * as long as the order of the random calls is kept.
 */
using System.Numerics;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Collision;
using Zq.Engine.Scenes;
using Zq.UI.Hud;

namespace Zq.Bench;

/// <summary>The plates and marks of 300 people, all in view of a moving camera: every third has a title, every tenth a store.</summary>
internal static class NamesScene
{
    private const int People = 300, Walls = 20, WallLayer = 30;

    public static Action<int> Create(BenchScreen screen)
    {
        Assets.AddSource(typeof(NamePlates).Assembly);
        var stage = new Stage(screen);
        var plates = new SceneObject("plates", scene: stage.Scene).Add<NamePlates>();
        (plates.Cam, plates.WallMask) = (stage.Camera, 1u << WallLayer);
        plates.Object.Add<NameMarks>().Plates = plates;

        var random = new SceneRandom(7);
        for (var i = 0; i < Walls; i++) stage.Scene.Colliders.Add(Shape.Box(Somewhere(), new Vector3(60, 100, 60)), Matrix4x4.Identity, WallLayer);
        for (var i = 0; i < People; i++)
        {
            // The store is tested first, so person 30, who fits both cases, gets a store and no
            // title. That makes 30 stores, 90 titles and 180 bare names.
            var text = (i % 10 == 0 ? "个人商店-出售\n" : i % 3 == 0 ? Letters(5) + "\n" : "") + Letters(4);
            var plate = plates.Add(new SceneObject("somebody", scene: stage.Scene) { Position = Somewhere() }, text, 60);
            (plate.TopColor, plate.Box, plate.Scale) = (new Color(0.47f, 1, 1), i % 10 == 0, i % 10 == 0 ? 1.5f : 1);
        }
        plates.Selected = plates.Plates[1];
        return frame =>
        {
            Time.Advance(1 / 60f);
            // The camera moves before AfterUpdate, so whatever the plates work out from it there
            // belongs to the view that Draw then shows.
            stage.Look(new Vector3(100 * MathF.Sin(frame / 60f), 600, 900), new Vector3(0, -0.6f, -0.9f));
            stage.Scene.AfterUpdate();
            stage.Draw();
        };

        Vector3 Somewhere() => new(random.Between(-500, 500), 0, random.Between(-400, 700));
        string Letters(int count) => string.Concat(Enumerable.Range(0, count).Select(_ => (char)random.Between(0x4E00, 0x5200)));
    }
}
