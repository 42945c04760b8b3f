namespace Zq.State;

/// <summary>How far a server may grow the lists that its packets add to; all far beyond honest use.</summary>
internal static class Limits
{
    public const int Questions = 100, ScreenMessages = 64, CursedWeapons = 256, ShopLines = 20_000, BoardCharacters = 1 << 20;

    /// <summary>Ends the decoder like a malformed packet does: it is logged with its key, and what was there stays.</summary>
    public static void Check(int count, int most, string what)
    {
        if (count > most) throw new FormatException($"{what}太多（上限 {most}）");
    }
}
