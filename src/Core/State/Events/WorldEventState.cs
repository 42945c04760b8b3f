namespace Zq.State.Events;

/// <summary>What the server does to the world around the player: sounds, quakes, its own camera, the sky, the radar.</summary>
public sealed class WorldEventState
{
    /// <summary>Marks on the map, one for each place at most.</summary>
    public readonly List<(int X, int Y, int Type)> Radar = [];

    /// <summary>The sky is red until then.</summary>
    public DateTime RedSkyUntil;

    /// <summary>The sun has set.</summary>
    public bool Night;

    /// <summary>The server has the camera; its effect ends it by itself when the time is up.</summary>
    public bool SpecialCam;

    /// <summary>The object id that it looks at.</summary>
    public int CamTarget;

    public int CamDist, CamAngle1, CamAngle2;

    /// <summary>Milliseconds.</summary>
    public int CamTime, CamDuration;

    public int CamTurn, CamRise, CamWide;
    public DateTime CamAt;
    public int Serial;

    /// <summary>Sound name, object id, x, y, z. The name comes from the server: it must not lead out of the sound folder.</summary>
    public event Action<string, int, int, int, int>? Sound;

    /// <summary>X, y, z, intensity, duration.</summary>
    public event Action<int, int, int, int, float>? Quake;

    /// <summary>Object id of the player, item id of the dice, number.</summary>
    public event Action<int, int, int>? Dice;

    public event Action<int>? SceneStart;
    public event Action? Changed;

    internal void RaiseSound(string name, int id, int x, int y, int z) => Sound?.Invoke(name, id, x, y, z);
    internal void RaiseQuake(int x, int y, int z, int intensity, float duration) => Quake?.Invoke(x, y, z, intensity, duration);
    internal void RaiseDice(int id, int item, int number) => Dice?.Invoke(id, item, number);
    internal void RaiseScene(int id) => SceneStart?.Invoke(id);

    internal void Raise()
    {
        Serial++;
        Changed?.Invoke();
    }
}
