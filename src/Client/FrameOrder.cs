namespace Zq;

/// <summary>Who comes before whom within a pass of the frame; whoever isn't named here comes at 0.</summary>
public static class FrameOrder
{
    // Updates. The camera follows where the character stands in this frame, or it would trail and shake.
    public const int Screen = -100, Vehicles = -60, Actors = -50, Controls = -20;

    // After-updates. The last one to place the camera wins; names and cards are laid out for that camera.
    public const int Shake = -90, SpecialCamera = -80, CutScene = -70, Seats = -60, Crowd = -50, GroundItems = 10, Plates = 20;
}
