using Zq.Net.Wire;

namespace Zq.State.Npc;

public static class NpcHtml
{
    /// <summary>19, FE:008D  an NPC's page: D object id, S html</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var (id, html) = (r.ReadD(), r.ReadS());
        s.Log($"对话页：NPC {id}（{html.Length} 字）");
        s.Npc.Open(id, html);
    }

    /// <summary>A6  a page of the tutorial: S html</summary>
    public static void Tutorial(PacketReader r, GameSession s) => s.Npc.Open(0, r.ReadS());
}
