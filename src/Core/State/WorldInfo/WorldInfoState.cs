namespace Zq.State.WorldInfo;

/// <summary>A cursed weapon, by its item id; at 0, 0, 0 while nobody knows where it is.</summary>
/// <param name="Held">Somebody carries it.</param>
public readonly record struct CursedInfo(int Id, int X, int Y, int Z, bool Held);

/// <param name="Wards">How many it holds.</param>
/// <param name="WarStart">As sent.</param>
/// <param name="Name">The key of its name, as sent.</param>
/// <param name="Owner">A clan; empty for none.</param>
public readonly record struct DominionInfo(int Id, string Name, string Owner, int Wards, int WarStart);

/// <summary>What the map's guide lists besides places.</summary>
public sealed class WorldInfoState
{
    public readonly List<CursedInfo> Cursed = [];
    public readonly List<DominionInfo> Dominions = [];

    public event Action? Changed;

    internal void Raise() => Changed?.Invoke();
}
