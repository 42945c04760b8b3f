using System.Text;

namespace Zq.State.Board;

/// <summary>The town's notice board: pages that the server sends whole or in parts.</summary>
public sealed class BoardState
{
    private readonly StringBuilder _page = new();

    /// <summary>The last complete page.</summary>
    public string Html = "";

    /// <summary>What the eight tabs lead to; empty before the first page.</summary>
    public string[] Links = [];

    /// <summary>Counts the complete pages.</summary>
    public int Serial;

    public event Action? Opened;
    public event Action? Hidden;

    internal void Begin() => _page.Clear();

    /// <summary>Some servers write "null" for a part without text.</summary>
    internal void Add(string? part)
    {
        if (part is null or "null") return;
        Limits.Check(_page.Length + part.Length, Limits.BoardCharacters, "布告栏的字");
        _page.Append(part);
    }

    internal void Done()
    {
        Html = _page.ToString();
        Serial++;
        Opened?.Invoke();
    }

    internal void Hide() => Hidden?.Invoke();
}
