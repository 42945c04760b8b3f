using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

/// <summary>What the server keeps in lists: skills, shortcuts, macros.</summary>
public static class BookScene
{
    public static void Register(SceneTable on)
    {
        on.Packet("50", (p, r) => p.Send(Packets.SkillList(p.Me)));
        on.Packet("3D", AddShortcut);
        on.Packet("3F", (p, r) => p.Me.Shortcuts.Remove(r.ReadD()));
        on.Packet("CD", SaveMacro);
        on.Packet("CE", DeleteMacro);
    }

    public static void SendAll(Player p)
    {
        p.Send(Packet.Op(0x45).D(p.Me.Shortcuts.Count).Each(p.Me.Shortcuts, (w, s) => Shortcut(w, s.Key, s.Value, single: false)));
        SendMacros(p);
    }

    /// <summary>The bar follows the new level.</summary>
    public static void SetSkill(Player p, int id, int level)
    {
        p.Me.Skills[id] = level;
        if (!p.World.Terse) p.Send(Packets.SkillList(p.Me));
        foreach (var (slot, _) in p.Me.Shortcuts.Where(s => s.Value.Type == 2 && s.Value.Id == id).ToArray()) SetShortcut(p, slot, (2, id, level));
    }

    /// <summary>D type, D slot, then what the type asks for; an item ends differently in the list and alone.</summary>
    private static void Shortcut(PacketWriter w, int slot, (int Type, int Id, int Level) s, bool single)
    {
        w.D(s.Type).D(slot).D(s.Id);
        if (s.Type == 2) w.D(s.Level).C(0).D(0);
        else if (s.Type != 1) w.D(0);
        else if (single) w.D(1).D(-1).Zero(12);
        else w.D(1).D(-1).D(0).D(0).H(0).H(0);
    }

    /// <summary>3D  D type, D slot, D id, D level, D 0</summary>
    private static void AddShortcut(Player p, PacketReader r)
    {
        var type = r.ReadD();
        var slot = r.ReadD();
        SetShortcut(p, slot, (type, r.ReadD(), r.ReadD()));
    }

    private static void SetShortcut(Player p, int slot, (int Type, int Id, int Level) shortcut)
    {
        p.Me.Shortcuts[slot] = shortcut;
        var answer = Packet.Op(0x44);
        Shortcut(answer, slot, shortcut, single: true);
        p.Send(answer);
    }

    /// <summary>CD  D id (0 = new), then the macro as it is sent back</summary>
    private static void SaveMacro(Player p, PacketReader r)
    {
        var id = r.ReadD();
        if (id == 0) id = p.Me.Macros.Count == 0 ? 1 : p.Me.Macros.Keys.Max() + 1;
        p.Me.Macros[id] = r.ReadB(r.Remaining);
        SendMacros(p);
    }

    private static void DeleteMacro(Player p, PacketReader r)
    {
        p.Me.Macros.Remove(r.ReadD());
        SendMacros(p);
    }

    /// <summary>E8  D revision, C -, C macros, C one follows, D id, S name, S description, S acronym, C icon, C n, commands</summary>
    private static void SendMacros(Player p)
    {
        var revision = ++p.Me.MacroRevision;
        var count = p.Me.Macros.Count;
        if (count == 0) p.Send(Packet.Op(0xE8).D(revision).C(0).C(0).C(0));
        foreach (var (id, macro) in p.Me.Macros) p.Send(Packet.Op(0xE8).D(revision).C(0).C(count).C(1).D(id).B(macro));
    }
}
