/*
 * Moves the camera by the values in the session's event state. In each frame AfterUpdate takes the
 * time since CamAt, clears SpecialCam once it has run out, and either drives the camera with the
 * pose from PoseAt or leaves it to others. OnGui adds the bars while this driver has the camera.
 */
using System.Numerics;
using Zq.Actor.Presence;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.UI;
using Zq.State;
using Zq.State.Events;

namespace Zq.Actor.Effects;

/// <summary>The server's own camera: it glides in from the player's view, circles somebody for a while, and is handed back.</summary>
public sealed class SpecialCameraFx : CameraEffect, IAfterUpdate, IGuiPass
{
    private const float PivotHeight = 40, MinDistance = 30;

    /// <summary>Milliseconds for which the last pose is held.</summary>
    private const double Linger = 50;

    private GameSession? _s;

    public static bool On { get; set; } = true;

    /// <summary>The yaw counts from where the target faces, and not from the scene's forward axis.</summary>
    public static bool YawFromFacing { get; set; } = true;

    public override int Order => FrameOrder.SpecialCamera;

    int IGuiPass.GuiDepth => 50;

    public void Init(GameSession session, ActorDirector? director) => (_s, Dir) = (session, director);

    public void AfterUpdate()
    {
        if (Owner is not { } owner || _s?.Events is not { } events) return;
        var covered = Covered?.Invoke() == true;
        // Moving the start along with the clock holds the elapsed time still, so the camera's
        // course isn't spent behind the cover.
        if (covered) events.CamAt = events.CamAt.AddSeconds(Time.UnscaledDelta);
        var elapsed = (Clock.UtcNow - events.CamAt).TotalMilliseconds;
        // With CamTime 1000 and CamDuration 3000 it ends after 4050 ms; this happens even while On
        // is false.
        if (elapsed > Linger + Math.Max(1, events.CamTime) + Math.Max(0, events.CamDuration)) events.SpecialCam = false;
        if (On && events.SpecialCam && !covered) owner.Drive(CameraDriver.Server, PoseAt((float)elapsed, events, owner.Own));
        else owner.Leave(CameraDriver.Server);
    }

    public void OnGui()
    {
        if (Owner?.Driver == CameraDriver.Server && _s!.Events.CamWide != 0 && Gui.Event!.Kind == GuiEventKind.Repaint) DrawBars();
    }

    private CameraPose PoseAt(float elapsed, WorldEventState events, CameraPose from)
    {
        var view = ViewOf(events.CamTarget);
        // A target without a view is replaced by the point ahead of the player's own pose, with
        // heading 0.
        var pivot = view != null ? view.ViewPos + PivotHeight * Vector3.UnitY : from.Ahead;
        var heading = view != null && YawFromFacing ? HeadingOf(view.Object.Forward) : 0;

        // The turn begins when the glide is over: at 2500 ms, with CamTime 1000 and CamDuration
        // 3000, half of CamTurn and CamRise is added.
        var progress = Math.Clamp((elapsed - events.CamTime) / Math.Max(1, events.CamDuration), 0, 1);
        var yaw = heading + events.CamAngle1 + progress * events.CamTurn;
        var rise = events.CamAngle2 + progress * events.CamRise;
        // The floor on the distance keeps the goal off the pivot, so there is a direction to look
        // in.
        var goal = pivot + MathF.Max(MinDistance, events.CamDist) * Rotations.Forward(-rise, yaw);

        // A CamTime of 0 means no glide: the share is 1 at once, and nothing is divided by zero.
        return from.Glide(goal, Rotations.Towards(pivot - goal), events.CamTime > 0 ? elapsed / events.CamTime : 1);
    }
}
