using Zq.Net.Wire;

namespace Zq.State.Skills;

public static class SkillEnchantRequests
{
    /// <summary>D0:000E  puts a skill into the window and asks for its routes: D skill, D level</summary>
    public static void Info(GameSession s, int id, int level)
    {
        s.Skills.Enchant.Choose(id, level);
        s.Net.Send(Packet.Ex(0x000E).D(id).D(level).ToArray());
    }

    /// <summary>D0:0046  asks what a route costs: D route type, D skill, D level</summary>
    public static void Detail(GameSession s, int type, int id, int level) =>
        s.Net.Send(Packet.Ex(0x0046).D(type).D(id).D(level).ToArray());

    /// <summary>D0:000F  enchants: D skill, D level</summary>
    public static void Enchant(GameSession s, int id, int level) => Ask(s, 0x000F, id, level);

    /// <summary>D0:0032  enchants without risk: D skill, D level</summary>
    public static void EnchantSafe(GameSession s, int id, int level) => Ask(s, 0x0032, id, level);

    /// <summary>D0:0033  takes the enchantment back: D skill, D level</summary>
    public static void Untrain(GameSession s, int id, int level) => Ask(s, 0x0033, id, level);

    /// <summary>D0:0034  changes to another route: D skill, D level</summary>
    public static void RouteChange(GameSession s, int id, int level) => Ask(s, 0x0034, id, level);

    private static void Ask(GameSession s, int request, int id, int level) =>
        s.Skills.Enchant.Asking.Send(s, Packet.Ex(request).D(id).D(level).ToArray(), "FE:00A7 " + Deed.Refusal);
}
