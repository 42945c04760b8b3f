using Zq.Net.Wire;

namespace Zq.State.Macros;

public static class MacroRequests
{
    /// <summary>
    /// c:CD  saves a macro: D id, S name, S description, S acronym, C icon, C count, then C number from 1, C type, D d1, C d2,
    /// S command. Returns why it cannot be saved, or null when it is on its way.
    /// </summary>
    public static string? Save(GameSession s, Macro macro)
    {
        if (Fault(s.Macros, macro) is { } fault) return fault;
        var number = 0;
        s.Net.Send(Packet.Op(0xCD).D(macro.Id).S(macro.Name.Trim()).S(macro.Desc).S(macro.Acronym).C(macro.Icon).C(macro.Cmds.Count)
            .Each(macro.Cmds, (w, cmd) => w.C(++number).C((int)cmd.Type).D(cmd.D1).C(cmd.D2).S(cmd.Cmd)).ToArray());
        return null;
    }

    /// <summary>c:CE  deletes a macro: D id</summary>
    public static void Delete(GameSession s, int id) => s.Net.Send(Packet.Op(0xCE).D(id).ToArray());

    private static string? Fault(MacroState macros, Macro macro)
    {
        if (string.IsNullOrWhiteSpace(macro.Name)) return "请输入按键宏的名字";
        if (macro.Desc.Length > MacroState.MaxDesc) return "说明最多 32 个字";
        if (macro.Cmds.Count == 0) return "至少要有一条指令";
        if (macro.Cmds.Count > MacroState.MaxCmds) return "指令最多 12 条";
        if (macro.Cmds.Sum(cmd => cmd.Cmd.Length) > MacroState.MaxText) return "指令字太长（合计最多 255 字）";
        if (macros.List.Exists(other => other.Id != macro.Id && string.Equals(other.Name, macro.Name, StringComparison.OrdinalIgnoreCase)))
            return "这个名字已经有别的按键宏用了";
        return macro.Id == 0 && macros.List.Count >= MacroState.MaxMacros ? "按键宏最多 48 个" : null;
    }
}
