/*
 * Joins the macro window to the session and gives the macro runner its means to execute and log.
 * Edited text becomes a Macro before it is sent.
 */
using Zq.Data.Zqtext;
using Zq.State.Macros;
using Zq.State.Shortcuts;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindMacro()
    {
        _macroWnd = new();

        // what it asks
        _macroWnd.SkillName = Names.Skill;

        // what it sends
        (S.Macros.Runner.Exec, S.Macros.Runner.Log) = (ExecMacroCmd, SessionLog);
        _macroWnd.OnSave = SaveMacro;
        _macroWnd.OnDelete = id => MacroRequests.Delete(S, id);
        // Runs as if its shortcut were pressed, by way of a shortcut made for the purpose.
        _macroWnd.OnRun = id => PressShortcut(new Shortcut { Type = ShortcutType.Macro, Id = id });
        _macroWnd.OnStop = () => S.Macros.Runner.Stop();
        _macroWnd.OnPin = id =>
        {
            // An id without a macro pins nothing.
            if (S.Macros.Find(id) is { } macro) Pend(ShortcutType.Macro, id, 0, macro.Name);
        };
    }

    /// <summary>
    /// Parsing also gets the stored macro of that id, null for a new one. The string from Save goes
    /// back to the window.
    /// </summary>
    private string? SaveMacro(int id, string name, string acronym, string description, int icon, string commands)
    {
        var macro = new Macro { Id = id, Name = name, Acronym = acronym, Desc = description, Icon = icon };
        macro.Cmds.AddRange(MacroText.ParseEdited(commands, S.Macros.Find(id), SkillByName, Names.Skill));
        return MacroRequests.Save(S, macro);
    }
}
