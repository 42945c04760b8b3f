using Zq.Net.Wire;

namespace Zq.State.Shortcuts;

public static class ShortCutInit
{
    /// <summary>45  the whole bar: D count, then shortcut records</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var count = r.ReadD();
        s.Shortcuts.Slots.Clear();
        for (; count > 0; count--) ShortCutRegister.Store(r, s);
        s.Shortcuts.Raise();
    }
}

public static class ShortCutRegister
{
    /// <summary>44  one slot: a shortcut record</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        Store(r, s);
        s.Shortcuts.Raise();
    }

    internal static void Store(PacketReader r, GameSession s)
    {
        var shortcut = ShortcutState.Read(r);
        Limits.Put(s.Shortcuts.Slots, shortcut.Slot, shortcut, Limits.Entries, "快捷键");
    }
}
