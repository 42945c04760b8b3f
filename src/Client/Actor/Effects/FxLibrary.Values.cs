/*
 * Reads numbers, flags, vectors and ramps out of parsed JSON for the code that builds emitters.
 * The other number readers rest on F, which accepts only a double that fits a finite float. A list
 * that is missing or too short gives the caller's fallback as a whole, while a bad element in a
 * long enough list becomes 0.
 */
using System.Numerics;
using Zq.Data.Common;

namespace Zq.Actor.Effects;

// Reading the values of a definition. Nothing raises: what is malformed or not finite gives the default, inside a list 0.
public static partial class FxLibrary
{
    /// <summary>Of a colour or a size over the life, before it is repeated.</summary>
    private const int MostRampKeys = 32;

    /// <summary>
    /// The check comes after the cast, since a double such as 1e300 is finite but becomes infinity
    /// as a float. Text and flags give the fallback too.
    /// </summary>
    public static float F(object? value, float fallback) => value is double number && float.IsFinite((float)number) ? (float)number : fallback;

    public static float F(Dictionary<string, object?> def, string key, float fallback) => F(def.GetValueOrDefault(key), fallback);

    /// <summary>
    /// A null list makes the comparison false and so gives the fallback. The index must not be
    /// negative.
    /// </summary>
    public static float F(List<object?>? list, int index, float fallback) => index < list?.Count ? F(list[index], 0) : fallback;

    public static bool B(Dictionary<string, object?> def, string key, bool fallback) => def.GetValueOrDefault(key) as bool? ?? fallback;

    /// <summary>
    /// Both values or neither: a list [3] with a fallback of 1 gives (1, 1).
    /// </summary>
    public static (float Min, float Max) Pair(Dictionary<string, object?> def, string key, float fallback) =>
        MiniJson.A(def, key) is { Count: >= 2 } pair ? (F(pair, 0, 0), F(pair, 1, 0)) : (fallback, fallback);

    public static Vector3 V3(List<object?>? list, Vector3 fallback) =>
        list is { Count: >= 3 } ? new Vector3(F(list, 0, 0), F(list, 1, 0), F(list, 2, 0)) : fallback;

    public static Vector3 V3(List<object?>? pair, int index, Vector3 fallback) => V3(ListAt(pair, index), fallback);

    public static Vector2 V2(List<object?>? pair, int index, Vector2 fallback) =>
        ListAt(pair, index) is { Count: >= 2 } list ? new Vector2(F(list, 0, 0), F(list, 1, 0)) : fallback;

    private static List<object?>? ListAt(List<object?>? list, int index) => index < list?.Count ? list[index] as List<object?> : null;

    private static Vector3 Triple(Dictionary<string, object?> def, string key, Vector3 fallback = default) => V3(MiniJson.A(def, key), fallback);

    /// <summary>
    /// Expects a list of two triples, and each end falls back by itself.
    /// </summary>
    private static (Vector3 Min, Vector3 Max) Triples(Dictionary<string, object?> def, string key, Vector3 fallback = default) =>
        (V3(MiniJson.A(def, key), 0, fallback), V3(MiniJson.A(def, key), 1, fallback));

    /// <summary>Of too many keys an even choice, with the first and the last.</summary>
    private static List<object?> Ramp(Dictionary<string, object?> def, string key)
    {
        var keys = MiniJson.A(def, key) ?? [];
        // Index i maps to i * (count - 1) / 31, so 63 keys give 0, 2, 4 and on to 62. The long
        // keeps the product from overflowing.
        return keys.Count <= MostRampKeys ? keys : [.. Enumerable.Range(0, MostRampKeys).Select(i => keys[(int)(i * (keys.Count - 1L) / (MostRampKeys - 1))])];
    }

    /// <summary>Halves round to the even number.</summary>
    private static int Rounded(Dictionary<string, object?> def, string key) => (int)MathF.Round(Math.Clamp(F(def, key, 1), 0, 1000));

    /// <summary>
    /// At least 1, since the callers divide by it. With 32 keys at most, a repeated ramp stays
    /// within 2048.
    /// </summary>
    private static int Repeats(Dictionary<string, object?> def, string key) => Math.Clamp(Rounded(def, key), 1, 64);

    /// <summary>
    /// Walks nested lists and maps. Text, flags and null pass, as only numbers can fail.
    /// </summary>
    private static bool AllFinite(object? value) => value switch
    {
        double number => float.IsFinite((float)number),
        List<object?> list => list.TrueForAll(AllFinite),
        Dictionary<string, object?> map => map.Values.All(AllFinite),
        _ => true,
    };
}
