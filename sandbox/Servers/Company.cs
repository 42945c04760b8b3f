using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

/// <summary>Players among themselves: whom one means, and what one asks the other.</summary>
public static class Company
{
    private const int ThinkingMs = 1200;

    /// <summary>Whom the player has as a target, else the nearest of the town's own players who keeps no store.</summary>
    public static Character Companion(this Player p) =>
        p.World.Creatures.GetValueOrDefault(p.Me.TargetId) is Character other && other != p.Me ? other
        : p.World.Townsfolk().MinBy(figure => figure.DistanceTo(p.Me))!;

    public static IEnumerable<Character> Townsfolk(this World world) =>
        world.Creatures.Values.OfType<Character>().Where(c => c is { Player: null, StoreType: 0, Extra: false });

    /// <summary>Puts a question to somebody; the packet with the key brings the answer. The town's own players think a moment and agree.</summary>
    public static void Ask(this World world, Character who, string answerKey, PacketWriter question, Action<bool> then)
    {
        if (who.Player is not { } player)
        {
            world.After(ThinkingMs, () => then(true));
            return;
        }
        player.Questions[answerKey] = then;
        player.Send(question);
    }
}
