using Zq.Net.Wire;

namespace Zq.State.Shortcuts;

public static class ShortcutRequests
{
    /// <summary>c:3D  fills a slot: D type, D slot, D id, D level, D 0</summary>
    public static void Register(GameSession s, ShortcutType type, int slot, int id, int level) =>
        s.Net.Send(Packet.Op(0x3D).D((int)type).D(slot).D(id).D(level).D(0).ToArray());

    /// <summary>c:3F  empties a slot: D slot. No packet answers.</summary>
    public static void Delete(GameSession s, int slot) => s.Net.Send(Packet.Op(0x3F).D(slot).ToArray());
}

public static class ActionRequests
{
    /// <summary>c:56  uses an action: D action, D ctrl, C shift</summary>
    public static void Use(GameSession s, int id, bool ctrl, bool shift) =>
        s.Net.Send(Packet.Op(0x56).D(id).D(ctrl ? 1 : 0).C(shift ? 1 : 0).ToArray());
}
