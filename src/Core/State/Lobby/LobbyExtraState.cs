namespace Zq.State.Lobby;

/// <summary>A race and class that may be created, with its attributes.</summary>
public readonly record struct CharTemplate(int Race, int ClassId, int Str, int Dex, int Con, int Int, int Wit, int Men);

/// <summary>The smaller matters around the lobby: refusals, templates, leaving, a forced new name, the second password.</summary>
public sealed class LobbyExtraState
{
    /// <summary>Why the game server refused the account; -1 when it has not.</summary>
    public int LoginFailReason = -1;

    public readonly List<CharTemplate> Templates = [];
    public bool RestartOk;
    public bool LoggedOut;
    public bool RestartRequested;
    public int NameChangeType;
    public int NameChangeSub;

    /// <summary>The name that the server wants changed; none when it is content.</summary>
    public string? NameToChange;

    /// <summary>-1 no dialog, 0 the player has to set a second password, else to enter it. The window writes -1 back.</summary>
    public int Pwd2Window = -1;

    public int Pwd2Mode = -1;

    /// <summary>Wrong entries so far.</summary>
    public int Pwd2Wrong;

    public int Pwd2AckWrongPattern = -1;

    public event Action? Changed;
    public event Action<int>? LoginFailed;
    public event Action<bool>? RestartAnswered;
    public event Action? LoggedOutOk;
    public event Action? Pwd2Changed;

    internal void Raise() => Changed?.Invoke();

    internal void RaiseLoginFail(int reason)
    {
        LoginFailReason = reason;
        LoginFailed?.Invoke(reason);
    }

    internal void RaiseRestart(bool ok)
    {
        RestartOk = ok;
        RestartAnswered?.Invoke(ok);
    }

    internal void RaiseLogout()
    {
        LoggedOut = true;
        LoggedOutOk?.Invoke();
    }

    internal void RaisePwd2() => Pwd2Changed?.Invoke();
}
