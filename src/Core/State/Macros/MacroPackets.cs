using Zq.Net.Wire;

namespace Zq.State.Macros;

public static class SendMacroList
{
    /// <summary>
    /// E8  one macro of the list: D revision, C -, C macros in all, C one follows, D id, S name, S description, S acronym,
    /// C icon, C count, then C -, C type, D d1, C d2, S command. Without a macro the list is empty.
    /// </summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var list = s.Macros.List;
        var revision = r.ReadD();
        if (revision != s.Macros.Revision) list.Clear();
        s.Macros.Revision = revision;

        r.Skip(1);
        var (count, follows) = (r.ReadC(), r.ReadC());
        if (count != 0 && follows != 0)
        {
            var macro = Read(r);
            var known = list.FindIndex(m => m.Id == macro.Id);
            if (known >= 0) list[known] = macro;
            else Limits.Add(list, macro, Limits.Macros, "按键宏");
        }
        else list.Clear();
        s.Macros.Raise();
    }

    private static Macro Read(PacketReader r)
    {
        var macro = new Macro { Id = r.ReadD(), Name = r.ReadS(), Desc = r.ReadS(), Acronym = r.ReadS(), Icon = r.ReadC() };
        r.ReadList(macro.Cmds, r.ReadC(), 1, static r =>
        {
            r.Skip(1);
            return new MacroCmd { Type = (MacroType)r.ReadC(), D1 = r.ReadD(), D2 = r.ReadC(), Cmd = r.ReadS() };
        });
        return macro;
    }
}
