using Zq.Net.Wire;

namespace Zq.State.Events;

public static class WorldEventPackets
{
    /// <summary>9E  a sound: D -, S name, D -, D object id, D x, D y, D z</summary>
    public static void PlaySound(PacketReader r, GameSession s)
    {
        r.Skip(4);
        var name = r.ReadLabel();
        r.Skip(4);
        s.Events.RaiseSound(name, r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
    }

    /// <summary>D3  the earth quakes: D x, D y, D z, D intensity, D duration</summary>
    public static void Earthquake(PacketReader r, GameSession s) =>
        s.Events.RaiseQuake(r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());

    /// <summary>
    /// D6  the server takes the camera: D object id, D distance, D angle, D angle, D ms, D ms, then D turn, D rise, D wide
    /// where it sends them
    /// </summary>
    public static void SpecialCamera(PacketReader r, GameSession s)
    {
        s.Events.SpecialCam = true;
        s.Events.CamTarget = r.ReadD();
        s.Events.CamDist = r.ReadD();
        (s.Events.CamAngle1, s.Events.CamAngle2) = (r.ReadD(), r.ReadD());
        (s.Events.CamTime, s.Events.CamDuration) = (r.ReadD(), r.ReadD());
        (s.Events.CamTurn, s.Events.CamRise, s.Events.CamWide) = r.Remaining >= 12 ? (r.ReadD(), r.ReadD(), r.ReadD()) : default;
        s.Events.CamAt = Clock.UtcNow;
        s.Events.Raise();
    }

    /// <summary>D7  the camera is the player's again: no fields</summary>
    public static void NormalCamera(PacketReader r, GameSession s)
    {
        s.Events.SpecialCam = false;
        s.Events.Raise();
    }

    /// <summary>FE:0099  a scene begins: D scene</summary>
    public static void StartScene(PacketReader r, GameSession s) => s.Events.RaiseScene(r.ReadD());

    /// <summary>DA  a player throws dice: D object id, D dice item id, D number</summary>
    public static void Dice(PacketReader r, GameSession s) => s.Events.RaiseDice(r.ReadD(), r.ReadD(), r.ReadD());

    /// <summary>F1  the radar's marks: D operation (0 sets one, 1 takes one away, else all), D -, D x, D y, D type</summary>
    public static void Radar(PacketReader r, GameSession s)
    {
        var (operation, _, x, y, type) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
        if (operation is 0 or 1) s.Events.Radar.RemoveAll(mark => mark.X == x && mark.Y == y);
        else s.Events.Radar.Clear();
        if (operation == 0) s.Events.Radar.Add((x, y, type));
        if (s.Events.Radar.Count > Limits.RadarMarks) s.Events.Radar.RemoveAt(0);   // a server need never take one away
        s.Events.Raise();
    }

    /// <summary>FE:0041  a red sky: D seconds</summary>
    public static void RedSky(PacketReader r, GameSession s)
    {
        s.Events.RedSkyUntil = Clock.UtcNow.AddSeconds(Math.Max(1, r.ReadD()));
        s.Events.Raise();
    }

    /// <summary>12  the sun rises: no fields</summary>
    public static void SunRise(PacketReader r, GameSession s)
    {
        s.Events.Night = false;
        s.Events.Raise();
    }

    /// <summary>13  the sun sets: no fields</summary>
    public static void SunSet(PacketReader r, GameSession s)
    {
        s.Events.Night = true;
        s.Events.Raise();
    }
}
