using System.Numerics;
using Zq.Engine;
using Zq.Engine.Graphics;

namespace Zq.Actor.Effects;

/// <summary>Who may place the world's camera; each takes it from those before him.</summary>
public enum CameraDriver { Player, Server, Film }

/// <summary>
/// Says who drives the world's camera. The controls tell in every frame where the player wants it, whoever has it; so his
/// view is right again as soon as the others leave.
/// </summary>
public sealed class CameraOwner(Camera camera)
{
    public CameraDriver Driver { get; private set; }

    /// <summary>The player's view.</summary>
    internal CameraPose Own { get; private set; } = CameraPose.Of(camera);

    /// <summary>Where the camera stands, whoever has placed it.</summary>
    internal CameraPose Now { get; private set; } = CameraPose.Of(camera);

    public void PlaceOwn(Vector3 at, Vector3 lookAt)
    {
        Own = Own with { Position = at, Rotation = at == lookAt ? Own.Rotation : Rotations.Towards(lookAt - at) };
        Drive(CameraDriver.Player, Own);
    }

    /// <summary>Places it, unless a later one has it.</summary>
    internal void Drive(CameraDriver who, CameraPose pose)
    {
        if (who < Driver) return;
        Driver = who;
        Place(pose);
    }

    internal void Leave(CameraDriver who)
    {
        if (Driver != who) return;
        Driver = CameraDriver.Player;
        Place(Own);
    }

    /// <summary>Moves it aside until it is next placed or shaken.</summary>
    internal void Shake(Vector3 offset) => camera.Object.Position = Now.Position + offset;

    private void Place(CameraPose pose)
    {
        Now = pose;
        pose.ApplyTo(camera);
    }
}
