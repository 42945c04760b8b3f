namespace Zq.UI.Common;

/// <summary>Counts and prices: a result beyond 64 bits stays at the limit, where no purse can pay it, and never wraps.</summary>
public static class Amounts
{
    public static long Sum(long a, long b) => long.CreateSaturating((Int128)a + b);
    public static long Product(long a, long b) => long.CreateSaturating((Int128)a * b);
}
