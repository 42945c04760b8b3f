namespace Zq.State.Macros;

public enum MacroType
{
    None = 0,

    /// <summary>D1 skill id.</summary>
    Skill = 1,

    /// <summary>D1 action id.</summary>
    Action = 2,

    /// <summary>A line of chat or a slash command.</summary>
    Text = 3,

    /// <summary>D1 page and D2 position on the shortcut bar, both from 0.</summary>
    Shortcut = 4,

    /// <summary>D1 item id.</summary>
    Item = 5,

    /// <summary>D1 seconds.</summary>
    Delay = 6,
}

/// <summary>One command of a macro.</summary>
public sealed class MacroCmd
{
    public MacroType Type;
    public int D1;

    /// <summary>One byte for the server.</summary>
    public int D2;

    /// <summary>The line as the player typed it; empty when the command came without one.</summary>
    public string Cmd = "";
}

public sealed class Macro
{
    /// <summary>0 until the server has saved it.</summary>
    public int Id;

    public int Icon;
    public string Name = "";
    public string Desc = "";

    /// <summary>The short name, drawn on its icon.</summary>
    public string Acronym = "";

    public readonly List<MacroCmd> Cmds = [];
}

public sealed class MacroState
{
    public const int MaxCmds = 12;

    /// <summary>Characters of a description.</summary>
    public const int MaxDesc = 32;

    /// <summary>Characters of all commands of a macro together.</summary>
    public const int MaxText = 255;

    public const int MaxMacros = 48;

    public readonly List<Macro> List = [];

    /// <summary>The list comes one macro a packet; a new number begins a new list. -1 before the first.</summary>
    public int Revision = -1;

    public readonly MacroRunner Runner = new();

    public event Action? Changed;

    public Macro? Find(int id)
    {
        foreach (var macro in List)
            if (macro.Id == id) return macro;
        return null;
    }

    internal void Raise() => Changed?.Invoke();
}
