namespace Zq.State;

/// <summary>What a window shows while the server decides when it comes up.</summary>
public abstract class WindowState
{
    /// <summary>Counts the changes.</summary>
    public int Serial;

    public event Action? Changed;

    /// <summary>The window has to come up; always after <see cref="Changed"/>.</summary>
    public event Action? Opened;

    internal void Raise()
    {
        Serial++;
        Changed?.Invoke();
    }

    internal void RaiseOpened() => Opened?.Invoke();
}
