namespace Zq;

/// <summary>Who comes before whom within a pass of the frame; whoever isn't named here comes at 0.</summary>
public static class FrameOrder
{
    // Updates. The camera follows where the character stands in this frame, or it would trail and shake.
    public const int Screen = -100, Vehicles = -60, Actors = -50, Controls = -20;

    // After-updates. Who gives the camera back comes before who may want it; names and cards are laid out for where it stands then.
    public const int CutScene = -90, SpecialCamera = -80, Shake = -70, Seats = -60, Crowd = -50, GroundItems = 10, Plates = 20;
}
