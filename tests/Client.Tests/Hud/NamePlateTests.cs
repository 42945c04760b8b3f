/*
 * Checks where NamePlates puts names and which of them it draws at all. Plates stand on the
 * camera's axis, so they fall on one spot of the screen and differ in depth alone. Each test adds
 * plates, perhaps a wall or some ground, runs frames and then reads ScreenRect or Drawn. A
 * separate test checks the text that GameScreen.Label makes for a player.
 */
using System.Numerics;
using Zq.Boot;
using Zq.Engine.App;
using Zq.Engine.Collision;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.State.Objects;
using Zq.UI.Hud;

namespace Zq.Client.Tests.Hud;

/// <summary>A camera at the origin that looks along z, on a screen on which a line is 23 pixels.</summary>
public sealed class NamePlateTests : IDisposable
{
    private readonly HeadlessGui _gui = new(1920, 1080);
    private readonly NamePlates _plates = new SceneObject("plates").Add<NamePlates>();

    public NamePlateTests() => _plates.Cam = new SceneObject("camera").Add<Camera>();

    public void Dispose() => _gui.Dispose();

    private NamePlates.Plate At(float z) => _plates.Add(new SceneObject("somebody") { Position = new Vector3(0, 0, z) }, "阿石", 0);

    [Fact]
    public void NamesOnOneSpotAreLiftedThreeTimesAtMostAndTheTargetsNever()
    {
        // Nearest first, from 100 to 600. The nearest keeps its place and the next ones go up by
        // one line each until three.
        var row = Enumerable.Range(1, 6).Select(i => At(100 * i)).ToArray();
        _gui.Frame();
        Assert.Equal([0, 1, 2, 3, 3, 3], row.Select(Lifts));

        // The farthest plate becomes the target and takes the unlifted place, which moves the
        // others up by one.
        _plates.Selected = row[^1];
        _gui.Frame();
        Assert.Equal([1, 2, 3, 3, 3, 0], row.Select(Lifts));
        Assert.Equal(28, row[^1].ScreenRect!.Value.H);

        // Turns a place back into a number of lifts: 540 is the middle of the screen and one lift
        // is 1.05 lines of 23 pixels. A bottom edge at 491.7 gives 48.3 / 24.15 = 2.
        static int Lifts(NamePlates.Plate plate) => (int)MathF.Round((540 - plate.ScreenRect!.Value.Bottom) / (1.05f * 23));
    }

    [Fact]
    public void WhatCannotBeSeenHasNoPlaceToBePickedBy()
    {
        var wall = Shape.Box(new Vector3(0, 0, 500), new Vector3(200, 200, 10));
        _gui.Scene.Colliders.Add(wall, Matrix4x4.Identity, 30);
        // The wall was added with 30, so the mask needs bit 30 to find it.
        _plates.WallMask = 1 << 30;
        // Target and behindWall both stand beyond the wall at 500, yet the target is still drawn
        // because it is selected.
        var (seen, faded, behindCamera, behindWall, target) = (At(100), At(100), At(-100), At(600), At(700));
        (faded.Alpha, _plates.Selected) = (0.01f, target);
        _gui.Frame();
        Assert.Equal([true, false, false, false, true], new[] { seen, faded, behindCamera, behindWall, target }.Select(p => p.Drawn));

        behindWall.Target.Position = new Vector3(0, 0, 400);
        // The plate now stands before the wall, and six frames are allowed for this to show. The
        // three are seen, behindWall and target.
        for (var i = 0; i < 6; i++) _gui.Frame();
        Assert.Equal(3, _plates.Shown);

        // No frame follows, so switching off must itself clear Drawn; otherwise a hidden name
        // could still be picked.
        _plates.Enabled = false;
        Assert.DoesNotContain(_plates.Plates, plate => plate.Drawn);
    }

    [Fact]
    public void AHillHidesANameAndAFarOneGoesWholeWhenAWallCutsItsEnd()
    {
        // The wall's middle is 55 to the side of the line of sight. The name at 900 stays, while
        // the one at 1500 goes as a whole and not just at its end.
        _gui.Scene.Colliders.Add(Shape.Box(new Vector3(55, 0, 500), new Vector3(100, 200, 10)), Matrix4x4.Identity, 30);
        _plates.WallMask = 1 << 30;
        var (near, far) = (At(900), At(1500));
        _gui.Frame();
        Assert.Equal((true, false), (near.Drawn, far.Drawn));

        // Camera and plates are at height 0, so ground of 10 between 300 and 600 rises above the
        // line between them and hides the name that the wall had left.
        _plates.Ground = point => point.Z is > 300 and < 600 ? 10 : -10;
        for (var i = 0; i < 6; i++) _gui.Frame();
        Assert.False(near.Drawn);
    }

    /// <summary>
    /// Store 0 ignores the message and shows a title, even a transparent one, above the name. Other
    /// stores put their own line on top, then what is left of the message, then the name; the title
    /// given with store 3 doesn't appear. A code such as ~MC1~ moves into the store's line and
    /// leaves "便宜" as the message.
    /// </summary>
    [Theory]
    [InlineData(0, "", "", "阿石")]
    [InlineData(0, "旧话", "<color=#00000000>", "<color=#00000000>\n阿石")]
    [InlineData(3, "收铁", "称号", "个人商店-收购\n收铁\n阿石")]
    [InlineData(8, "~MC2~", "", "<个人商店 - 整套玄霜石纹出售>\n阿石")]
    [InlineData(1, "~MC1~便宜", "", "<个人商店 - 玄霜石纹出售>\n便宜\n阿石")]
    public void APlayersLabel(int store, string message, string title, string label) =>
        Assert.Equal(label, GameScreen.Label(new PlayerObject { Name = "阿石", StoreType = store, StoreMsg = message, Title = title }));
}
