namespace Zq.State.Macros;

/// <summary>
/// Plays a macro, at most one command a call of <see cref="Tick"/>. Times are seconds since the start of the program, so
/// that no correction of the wall clock holds a macro up.
/// </summary>
public sealed class MacroRunner
{
    /// <summary>Seconds between two commands.</summary>
    public const double Gap = 0.15;

    private double _due;

    /// <summary>The macro being played, as it was when it began.</summary>
    public Macro? Running { get; private set; }

    /// <summary>The command to come.</summary>
    public int Step { get; private set; }

    /// <summary>Carries out a command; the screen puts itself here.</summary>
    public Action<MacroCmd>? Exec;

    public Action<string> Log = _ => { };

    public event Action? Changed;

    /// <summary>Takes the place of a macro that is still playing.</summary>
    public void Start(Macro macro, double now)
    {
        (Running, Step, _due) = (macro, 0, now);
        Changed?.Invoke();
    }

    public void Stop()
    {
        if (Running is null) return;
        Running = null;
        Changed?.Invoke();
    }

    public void Tick(double now)
    {
        if (Running is null || _due > now) return;
        if (Step >= Running.Cmds.Count)
        {
            Stop();
            return;
        }

        var cmd = Running.Cmds[Step++];
        if (cmd.Type == MacroType.Delay)
        {
            _due = now + Math.Max(0, cmd.D1);
            return;
        }
        try
        {
            Exec?.Invoke(cmd);
        }
        catch (Exception e)
        {
            Log($"按键宏的指令「{cmd.Cmd}」出错：{e}");   // and the macro goes on
        }
        _due = now + Gap;
    }
}
