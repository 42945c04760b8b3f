using Zq.Net.Wire;

namespace Zq.State.Events;

public static class WorldEventPackets
{
    /// <summary>9E</summary>
    public static void PlaySound(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>D3</summary>
    public static void Earthquake(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>D6</summary>
    public static void SpecialCamera(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0099</summary>
    public static void StartScene(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>D7</summary>
    public static void NormalCamera(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>DA</summary>
    public static void Dice(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>F1</summary>
    public static void Radar(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0041</summary>
    public static void RedSky(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>12</summary>
    public static void SunRise(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>13</summary>
    public static void SunSet(PacketReader r, GameSession s) => throw new NotImplementedException();
}
