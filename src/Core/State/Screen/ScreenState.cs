namespace Zq.State.Screen;

/// <summary>A text that the server has placed on the screen.</summary>
/// <param name="X">Counted from the top right.</param>
/// <param name="Color">0xRRGGBB.</param>
public sealed record SpecialText(int Id, bool Show, int FontSize, int X, int Y, int Color, string Text);

public sealed class PrimitiveShape
{
    public const int Line = 2;

    public int Kind;
    public string Name = "";
    public int R, G, B;
    public bool NameColored;
    public int X, Y, Z;

    /// <summary>The end of a line; other kinds have none.</summary>
    public int X2, Y2, Z2;
}

/// <summary>A line of somebody else's chat, for a game master.</summary>
public readonly record struct SnoopLine(int Channel, string Target, string Speaker, string Text);

/// <summary>What the server does with this client's screen beyond the world itself.</summary>
public sealed class ScreenState
{
    private const int MaxSnoop = 200;

    /// <summary>The player watches from a camera that stands at <see cref="ObsX"/>, <see cref="ObsY"/>, <see cref="ObsZ"/>.</summary>
    public bool Observing;

    public int ObsX, ObsY, ObsZ;
    public int CameraMode;

    /// <summary>-1 for none; whoever shows the movie writes that back when it ends.</summary>
    public int Movie = -1;

    public int Calculator = -1;

    /// <summary>The name comes from the server: it must not lead out of the texture folder.</summary>
    public string? TownMapTexture;

    public int TownMapX, TownMapY;
    public int MiniMapId = -1;
    public int MiniMapPeriod;

    /// <summary>By id, in the order of their coming.</summary>
    public readonly OrderedDictionary<int, SpecialText> Texts = [];

    /// <summary>A path drawn into the world.</summary>
    public readonly List<(int X, int Y, int Z)> Trace = [];

    public string PrimitiveName = "";
    public readonly List<PrimitiveShape> Primitives = [];

    /// <summary>The outline of a territory, and how high it reaches.</summary>
    public readonly List<(int X, int Y)> Territory = [];

    public int TerritoryMinZ, TerritoryMaxZ;

    /// <summary>Oldest first.</summary>
    public readonly List<SnoopLine> Snoop = [];

    public event Action? Changed;
    public event Action<bool>? ObserveChanged;
    public event Action<int>? MoviePlay;
    public event Action? SceneStart;
    public event Action<int>? CalculatorOpen;
    public event Action? TownMapOpen;
    public event Action? MiniMapOpen;
    public event Action? PetitionVoteOpen;

    internal void AddSnoop(SnoopLine line)
    {
        Snoop.Add(line);
        if (Snoop.Count > MaxSnoop) Snoop.RemoveAt(0);
        Raise();
    }

    internal void Raise() => Changed?.Invoke();
    internal void RaiseScene() => SceneStart?.Invoke();
    internal void RaiseTownMap() => TownMapOpen?.Invoke();
    internal void RaiseMiniMap() => MiniMapOpen?.Invoke();
    internal void RaisePetition() => PetitionVoteOpen?.Invoke();

    internal void RaiseObserve(bool on)
    {
        Observing = on;
        ObserveChanged?.Invoke(on);
    }

    internal void RaiseMovie(int id)
    {
        Movie = id;
        MoviePlay?.Invoke(id);
    }

    internal void RaiseCalc(int id)
    {
        Calculator = id;
        CalculatorOpen?.Invoke(id);
    }
}
