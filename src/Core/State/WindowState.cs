namespace Zq.State;

/// <summary>What a window shows while the server decides when it comes up.</summary>
public abstract class WindowState
{
    /// <summary>Counts the changes.</summary>
    public int Serial;

    public event Action? Changed;

    /// <summary>The window has to come up; always after <see cref="Changed"/>.</summary>
    public event Action? Opened;

    /// <summary>Of a state with several windows: the name of the one that came up last.</summary>
    public string LastOpened = "";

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
