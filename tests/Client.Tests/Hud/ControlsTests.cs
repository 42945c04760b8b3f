/*
 * Tests the game controls through real input in a world of their own: picking and talking,
 * running, and the camera before walls. The constructor waits until everybody has a view and then
 * empties the scene down to the player and two NPCs, so that nothing else can lie under the
 * pointer. Face turns the camera to a place and tells where to click. Some tests silence the
 * server and play its part with Receive, whose texts give a packet's opcode and fields.
 */
using System.Numerics;
using Zq.Actor.Presence;
using Zq.Boot;
using Zq.Client.Tests.Boot;
using Zq.Engine.App;
using Zq.Engine.Collision;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using Zq.State.Objects;
using Zq.State.Pets;
using Zq.UI.Common;
using Zq.UI.Hud;
using Zq.UI.NpcDialog;
using Zq.World.Coords;
using Zq.World.Map;

namespace Zq.Client.Tests.Hud;

/// <summary>A player in the stand-in world, with mouse and keys.</summary>
public sealed class ControlsTests : IDisposable
{
    private readonly WorldRig _rig = new();
    private readonly GameControls _controls;

    /// <summary>The two nearest NPCs to talk to. All others have left, so nobody stands or strolls before them.</summary>
    private readonly ActorView[] _talkers;

    public ControlsTests()
    {
        _controls = Gui.Scene.Find("操作")!.Get<GameControls>()!;
        // Without this wait, views that come later would escape the clearing below.
        _rig.Game.Until(() => _controls.Me != null && _controls.Dir!.Views.Count == _rig.S.World.All.Count, "everybody");
        var (me, all) = (_controls.Me!, _controls.Dir!.Views.Values);
        _talkers = [.. all.Where(v => v.Obj is NpcObject { Attackable: false }).OrderBy(v => Vector3.Distance(v.ViewPos, me.ViewPos)).Take(2)];
        // Tells just the client that they are gone; in the server's world they remain.
        _rig.Receive([.. all.Except([me, .. _talkers]).Select(view => $"08 D={view.Obj.ObjectId} D=0")]);
    }

    private HeadlessGui Gui => _rig.Game.Gui;

    public void Dispose() => _rig.Dispose();

    /// <summary>Turns the camera to the place, and gives its pixel from the top left.</summary>
    private Vector2 Face(Vector3 place)
    {
        var way = place - _controls.Me!.ViewPos;
        // Yaw 0 looks along +Z and 90 along +X, hence X before Z.
        _controls.Yaw = float.RadiansToDegrees(MathF.Atan2(way.X, way.Z));
        // The camera takes up the new yaw in a frame; projecting before it would give the old
        // pixel.
        Gui.Frame();
        var p = _controls.Cam!.WorldToScreen(place);
        // WorldToScreen counts from the bottom: in a window 720 high, 700 becomes 20.
        return new Vector2(p.X, Gui.Window.Height - p.Y);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(30)]   // it is no longer under the second press
    public void ADoubleClickOnAnNpcSelectsItAndBringsItsPage(float turn)
    {
        var npc = _talkers[0];
        // Somewhat above the ground, to hit the body.
        var at = Face(npc.Object.Position + new Vector3(0, 20, 0));
        Gui.Click(at.X, at.Y);
        _controls.Yaw += turn;
        Gui.Click(at.X, at.Y);

        var dialog = Gui.Scene.Find("NPC 对话")!.Get<NpcDialogView>()!;
        _rig.Game.Until(() => dialog.Visible, "the page");
        var label = GameScreen.Label(npc.Obj!);
        // The title has one line, while the name plate keeps the line break.
        Assert.Equal(label.Replace('\n', ' '), dialog.Title);
        Assert.Equal(label, Gui.Scene.Find("名字牌")!.Get<NamePlates>()!.Selected?.Text);
        Assert.True(Gui.Shows(label.Split('\n')[^1]));
    }

    [Fact]
    public void AClickOnAnotherOutlivesADoubleClickThatTheServerAnswersLate()
    {
        // From here on the client hears only what the test sends, so the answer can come as late
        // as it likes.
        _rig.SilenceServer();
        var (first, second) = (_talkers[0], _talkers[1]);
        var selected = new List<string>();
        // Ten hex digits are five bytes, the opcode and the object id, just what Select builds for
        // comparison.
        _rig.S.Net.Sending = body => selected.Add(Convert.ToHexString(body)[..10]);
        Click(first);
        Click(first);
        Gui.Frame(0.6f);
        Click(second);
        // The late answer to the first NPC, after the second has been clicked.
        _rig.Receive($"B9 D={first.Obj!.ObjectId} H D");
        Gui.Frame();
        // Repeats are allowed, but not another order. The next line rules out that the late answer
        // selected the first one again.
        Assert.Equal([Select(first), Select(second)], selected.Distinct());
        Assert.Equal(Select(second), selected[^1]);

        void Click(ActorView npc)
        {
            var at = Face(npc.Object.Position + new Vector3(0, 20, 0));
            Gui.Click(at.X, at.Y);
        }

        static string Select(ActorView npc) => Convert.ToHexString([0x1F, .. BitConverter.GetBytes(npc.Obj!.ObjectId)]);
    }

    [Fact]
    public void APageDoesNotStandInTheWayOfTheOfflinePopup()
    {
        _rig.S.Npc.Open(0, "你好");
        _rig.Game.UntilShown("你好");
        _rig.Disconnect();
        _rig.Game.UntilShown("你已离线");
        // W goes down while the popup is up and is never released; the popup must still take the
        // click.
        Gui.Send(new InputEvent(InputKind.KeyDown) { Key = Key.W });
        _rig.Game.Press("确定");
        _rig.Game.UntilShown("登录");
    }

    [Fact]
    public void AClickPicksUpWhatLiesOnTheGround()
    {
        var item = _rig.S.Ground.All.Values.First();
        var marker = Gui.Scene.Find("地上物品")!.Find("地上物品 " + item.ItemId)!;
        var at = Face(marker.Position);
        Gui.Click(at.X, at.Y);
        // The server is not silenced here: the marker goes once the pick-up has made its way there
        // and back.
        _rig.Game.Until(() => !marker.Exists, "the item's end");
    }

    /// <summary>And so does a living one behind it.</summary>
    [Fact]
    public void WhatTheDeadHaveDroppedCanBeClicked()
    {
        _rig.SilenceServer();
        var (corpse, next) = (_talkers[0], _talkers[1]);
        var o = corpse.Obj!;
        // Clears the ground, so that nothing but the drop made below can be hit.
        _rig.Receive([.. _rig.S.Ground.All.Keys.Select(id => $"08 D={id} D=0")]);
        // The first packet kills the NPC, the second puts object 900, an item of kind 57, on the
        // very same spot.
        _rig.Receive($"00 D={o.ObjectId} 7*{{D}}", $"16 D={o.ObjectId} D=900 D=57 D={o.X} D={o.Y} D={o.Z} D Q");
        Assert.Equal(900, Pick(Gui.Scene.Find("地上物品")!.Find("地上物品 57")!.Position));
        _rig.Receive("08 D=900 D=0");
        _controls.PickExtra = (_, _) => 60;   // it lies before a throne
        // With the drop gone, the corpse itself can be picked, even with 60 added by PickExtra.
        Assert.Equal(o.ObjectId, Pick(corpse.Object.Position));

        // 30 units beyond the corpse on the line from the player, so that both lie under the same
        // pixel.
        var behind = corpse.ViewPos + 30 * Vector3.Normalize(corpse.ViewPos - _controls.Me!.ViewPos);
        var (x, y, z) = WorldCoords.FromScene(behind);
        _rig.Receive($"22 D={next.Obj!.ObjectId} D={x} D={y} D={z} D D");
        Gui.Frame();
        // The living one wins, although the corpse is nearer.
        Assert.Equal(next.Obj.ObjectId, Pick(next.Object.Position + 10 * Vector3.UnitY));

        // But the own pet and a fallen friend are found, whoever stands by.
        _rig.S.Pet.Pet = new PetInfo { ObjectId = o.ObjectId };
        Assert.Equal(o.ObjectId, Pick(next.Object.Position + 10 * Vector3.UnitY));
        _rig.S.Pet.Pet = null;
        // Puts a character with id 501 where the corpse lies, so that he too competes with the
        // living NPC behind.
        _rig.Receive($"31 D={o.X} D={o.Y} D={o.Z} D D=501 S=小满 B188 B8 D D D speeds B12 S B16 C C C C=1 B3");
        _rig.Game.Until(() => _controls.Dir!.ViewOf(501) != null, "the friend");
        Assert.Equal(501, Pick(corpse.Object.Position + 10 * Vector3.UnitY));

        int Pick(Vector3 place)
        {
            var at = Face(place);
            // Face counts from the top and Pick from the bottom, so the flip is undone.
            return _controls.Pick(at with { Y = Gui.Window.Height - at.Y });
        }
    }

    [Fact]
    public void KeysRunAwayFromTheCameraUnlessThePlayerTypes()
    {
        var (me, sent, slots) = (_rig.S.World.Me!, 0, 0);
        (_controls.Yaw, _controls.Moved) = (90, () => sent++);
        Gui.Scene.Find("战斗画面")!.Get<HudView>()!.OnSlot = _ => slots++;
        // While a box has the focus, W and 1 belong to it and must neither move him nor use a
        // slot.
        TextBox.Focus("any");
        Gui.Send(new InputEvent(InputKind.KeyDown) { Key = Key.W });
        Gui.KeyPress(Key.D1);
        Gui.Frame();
        Assert.Equal((0, 0), (sent, slots));

        TextBox.Release();
        // A repeat, not a fresh press: a key held since before the box let go has to start the run
        // all the same.
        Gui.Send(new InputEvent(InputKind.KeyDown) { Key = Key.W, Repeat = true });   // still held
        var (x, y) = (me.X, me.Y);
        for (var i = 0; i < 10; i++) Gui.Frame();
        _rig.Game.Until(() => me.Moving, "the run");
        // At yaw 90 he runs along the scene's X, which is the world's Y: X must stay, and Y grows
        // by one short leg.
        Assert.Equal(x, me.DestX);
        Assert.InRange(me.DestY - y, 10, 250);

        var before = sent;
        Gui.Send(new InputEvent(InputKind.KeyUp) { Key = Key.W });
        Gui.KeyPress(Key.D1);
        for (var i = 0; i < 30; i++) Gui.Frame();
        // Letting go sends exactly one more move, and the 30 frames after it none. Now that nobody
        // types, the 1 reaches its slot.
        Assert.Equal((before + 1, 1), (sent, slots));
    }

    [Fact]
    public void TheCameraJumpsBeforeAWallAndGlidesBack()
    {
        (_controls.Yaw, _controls.Pitch) = (0, 0);
        var pivot = _controls.Me!.Object.Position + new Vector3(0, 45, 0);
        // The wall's middle is 110 behind the pivot, in the camera's way.
        var wall = Gui.Scene.Colliders.Add(Shape.Box(pivot - new Vector3(0, 0, 110), new Vector3(400, 400, 20)), Matrix4x4.Identity, StaticLod.GroundLayer);
        Gui.Frame();
        // A single frame is enough to bring it in to 90, before the wall.
        Assert.Equal(90, Vector3.Distance(pivot, _controls.Cam!.Object.Position), 0.5f);

        Gui.Scene.Colliders.Remove(wall);
        Gui.Frame(0.1f);
        // Outwards it takes time: 0.1 s brings it from 90 to 130.
        Assert.Equal(130, Vector3.Distance(pivot, _controls.Cam.Object.Position), 0.5f);
    }

    [Fact]
    public void WithAWallAtHisBackHeDoesNotHideTheView()
    {
        (_controls.Yaw, _controls.Pitch) = (0, 0);
        var me = _controls.Me!.Object;
        var wall = Gui.Scene.Colliders.Add(Shape.Box(me.Position - new Vector3(0, 0, 35), new Vector3(400, 400, 20)),
            Matrix4x4.Identity, StaticLod.GroundLayer);
        // The wall is so close behind him that the camera would sit in his back, so he is not
        // drawn.
        Assert.False(ShownAfter(0.1f));
        _rig.Receive($"D6 D={_rig.S.World.Me!.ObjectId} D=100 D D D=0 D=60000");   // the server's camera looks at him from elsewhere
        Assert.True(ShownAfter(0.1f));
        _rig.Receive("D7");
        // D7 gives the camera back to the controls, and with the wall still there he vanishes
        // again.
        Assert.False(ShownAfter(0.1f));
        Gui.Scene.Colliders.Remove(wall);
        // Half a second leaves the camera time to glide far enough away.
        Assert.True(ShownAfter(0.5f));
        // A short distance of his own choosing doesn't hide him; being pushed in by a wall does.
        _controls.CamDist = 20;   // he may look at himself
        Assert.True(ShownAfter(0.5f));

        bool ShownAfter(float seconds)
        {
            Gui.Frame(seconds);
            Gui.Frame();
            // One enabled renderer counts as shown, so hidden means that all of them are off.
            return me.GetInChildren<Renderer>().Any(renderer => renderer.Enabled);
        }
    }
}
