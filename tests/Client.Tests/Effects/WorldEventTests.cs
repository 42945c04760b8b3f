/*
 * Checks three things that take hold of the light or the camera for a while and must give them
 * back unchanged: the hour of day, the special camera and the quake. Each test adds the component
 * to one holder, notes the values before, drives it through state or a direct call, and compares
 * afterwards. The clock is replaced by _now, so the camera test picks its moments exactly.
 */
using System.Numerics;
using Zq.Actor.Effects;
using Zq.Client.Tests.Actors;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.Client.Tests.Effects;

public sealed class WorldEventTests : IDisposable
{
    private readonly ActorRig _rig = new();
    private readonly SceneObject _holder = new("effects");
    private DateTime _now = new(2020, 1, 1);

    public WorldEventTests() => Clock.Use(() => _now);

    public void Dispose()
    {
        // The clock is static, so the replacement must not outlive the test.
        Clock.Use(null);
        _rig.Dispose();
    }

    private SceneObject Eye => _rig.Crowd.Cam!.Object;

    [Theory]
    [InlineData(3, 1, 0)]
    [InlineData(6.2f, 0.4f, 0.6f)]
    [InlineData(12, 0, 0)]
    [InlineData(18.5f, 0.21f, 1)]
    [InlineData(21.75f, 0.675f, 0)]
    public void TheLightFollowsTheClockAndIsPutBack(float hour, float night, float dusk)
    {
        var (sun, air) = (_holder.Add<SunLight>(), Scene.Current.Atmosphere);
        var day = (sun.Color, sun.Intensity, air.Ambient, air.FogTint, air.Exposure);
        var light = _holder.Add<DayNight>();
        light.Init(_rig.S, sun);
        _rig.S.Map.SetTime((int)MathF.Round(60 * hour), 6);
        _rig.Run(0.05f);
        Assert.Equal(dusk, DayNight.Dusk(hour), 0.001f);
        // Full night takes 0.65 off the sun, which leaves 0.35; at 6.2 hours night is 0.4, and 1 -
        // 0.26 = 0.74 is left.
        Assert.Equal(1 - 0.65f * night, sun.Intensity, 0.001f);

        light.Destroy();
        _rig.Frame();
        Assert.Equal(day, (sun.Color, sun.Intensity, air.Ambient, air.FogTint, air.Exposure));
    }

    [Fact]
    public void TheSpecialCameraGlidesInTurnsAndIsHandedBack()
    {
        _rig.Body("MFighter", "Wait");
        var target = _rig.Player();
        _rig.Start(target);
        _holder.Add<SpecialCameraFx>().Init(_rig.S, _rig.Director);
        var (e, home) = (_rig.S.Events, Eye.Position);
        (e.SpecialCam, e.CamAt, e.CamTarget, e.CamDist, e.CamTime, e.CamDuration, e.CamTurn) = (true, _now, target.ObjectId, 10, 1000, 3000, 90);

        // 500 ms is half of the glide. The turn of 90 degrees then swings the eye from 30 behind
        // the target in Z to 30 beside it in X, and one millisecond after 4050 it is home.
        foreach (var (ms, at) in new (int, Vector3)[] { (500, new(0, 32.5f, 65)), (1000, new(0, 40, 130)), (4050, new(30, 40, 100)), (4051, home) })
        {
            _now = e.CamAt.AddMilliseconds(ms);
            _rig.Frame();
            Assert.True(Vector3.Distance(at, Eye.Position) < 0.1f, $"{ms} ms: {Eye.Position}");
        }
        Assert.False(e.SpecialCam);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AQuakeKeepsItsBoundsAndLeavesNoTrace(bool placedEveryFrame)
    {
        var (quakes, home) = (_holder.Add<WorldEventsFx>(), Eye.Position);
        quakes.OnQuake(4001, 0, 25, 80, 1);
        _rig.Frame();
        Assert.Equal(home, Eye.Position);

        quakes.OnQuake(0, 0, 0, 80, 1);
        for (var frame = 1; frame <= 110; frame++)
        {
            // Run both ways, as another script may or may not place the camera each frame. If none
            // does, the quake has to take back its own last shift, or the shifts would add up.
            if (placedEveryFrame) Eye.Position = home;
            _rig.Frame();
            // The bound shrinks evenly: 15 at frame 50 and 0 from frame 100, so the last ten
            // frames must be still.
            Assert.InRange(MathF.Abs(Eye.Position.X - home.X), 0, 30 * MathF.Max(0, 1 - frame / 100f) + 0.01f);
            if (frame == 1) Assert.NotEqual(home, Eye.Position);
        }
    }
}
