using Zq.Net.Wire;

namespace Zq.State;

/// <summary>What a window shows while the server decides when it comes up.</summary>
public abstract class WindowState
{
    /// <summary>Counts the changes.</summary>
    public int Serial;

    private readonly Deed _asked = new();

    public event Action? Changed;

    /// <summary>The window has to come up; always after <see cref="Changed"/>.</summary>
    public event Action? Opened;

    /// <summary>Of a state with several windows: the name of the one that came up last.</summary>
    public string LastOpened = "";

    /// <summary>The list that comes only answers what was asked in the window: if that is closed, the player has closed it since.</summary>
    internal bool IsAnswered => _asked.IsAnswering;

    /// <summary>For what is asked in the window, where the answer may be its list once more.</summary>
    internal void Ask(GameSession s, PacketWriter request)
    {
        _asked.Await(s);
        s.Net.Send(request.ToArray());
    }

    internal void Raise()
    {
        Serial++;
        Changed?.Invoke();
    }

    internal void RaiseOpened(string window = "")
    {
        LastOpened = window;
        Opened?.Invoke();
    }
}
