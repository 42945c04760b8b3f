/*
 * Reads how enchanted weapons glow from a JSON file and six face pictures into static fields, from
 * which the rest of the class builds shells and chooses particles. LoadAura is the way in: its
 * first call reads the looks, then the cube, then finds the shader, and later calls return at
 * once. Forget puts the defaults in place when the type is first used and again when DataCaches
 * drops all. An error ends the reading early, and without cube or shader no shell is made.
 */
using System.Globalization;
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Graphics;

namespace Zq.Actor.Effects;

// The glow file: from which levels on weapons glow, and in what colours. What was read before an error stays in force.
public sealed partial class EnchantGlow
{
    private const string FileName = "强化光.json";

    /// <summary>Where the file, which has them as +Z, −Z, +X, −X, +Y, −Y, names the cube's faces.</summary>
    private static readonly int[] FaceOrder = [2, 3, 4, 5, 0, 1];

    private static readonly Dictionary<int, Look> _lv = [];
    /// <summary>
    /// Set before the reading starts, so a missing or broken file is tried and logged once and not
    /// at each call.
    /// </summary>
    private static bool _auraLoaded;
    private static Texture? _cube;
    private static Shader? _auraShader;
    private static Look? _lvMax;
    private static Color _heroCol;
    private static float _period, _heroOp, _heroRim;

    private readonly record struct Look(Color Color1, Color Color2, float Opacity);

    static EnchantGlow()
    {
        Forget();
        // After a miss only a load that brought no cube is tried again. The values it did read
        // stay until then.
        DataCaches.Register(all: Forget, misses: () => _auraLoaded &= _cube != null);
    }

    /// <summary>The lowest level with a shell.</summary>
    public static int EnchantMin { get; private set; }

    /// <summary>The lowest level with particles.</summary>
    public static int EffectMin { get; private set; }

    private static string Folder => Path.Combine(FxLibrary.Dir, "强化光");

    public static void LoadAura()
    {
        if (_auraLoaded) return;
        _auraLoaded = true;
        if (ClientPaths.Find(Folder, FileName) is not { } path)
        {
            Log("没有 " + Path.Combine(Folder, FileName));
            return;
        }
        try
        {
            var root = MiniJson.Parse(File.ReadAllText(path));
            ReadLooks(root);
            // Comes after the looks, so a missing picture costs the shells but not the levels, on
            // which the particles depend too.
            _cube = ReadCube(MiniJson.A(root, "faces") ?? throw Missing("faces"));
            _auraShader = Shader.Find("Zq/EnchantAura");
            Log($"光壳资料：+{EnchantMin} 起光壳、+{EffectMin} 起粒子，{_lv.Count} 级颜色，着色器 {(_auraShader != null ? "有" : "缺")}");
        }
        catch (Exception e)
        {
            Log("读 强化光.json 失败：" + e.Message);
        }
    }

    /// <summary>
    /// A level without an entry of its own takes the "max" look, even if it lies between listed
    /// ones; without that too, plain white at full opacity.
    /// </summary>
    private static Look LookOf(int level) => _lv.TryGetValue(level, out var look) ? look : _lvMax ?? new Look(Color.White, Color.White, 1);

    private static void ReadLooks(object? root)
    {
        EnchantMin = (int)Number(root, "meshShow");
        EffectMin = (int)Number(root, "effectShow");
        _period = Number(root, "fadePeriod");
        if (MiniJson.O(root, "hero") is { } hero)
        {
            _heroCol = Rgb(hero, "weaponColor");
            _heroOp = Number(hero, "opacity");
            // The rim may be left out and then keeps Forget's 3; the hero's colour and opacity
            // must be there.
            if (hero.ContainsKey("rim")) _heroRim = Number(hero, "rim");
        }
        foreach (var (key, entry) in MiniJson.O(root, "levels") ?? throw Missing("levels"))
        {
            if (key == "max") _lvMax = ReadLook(entry);
            else if (int.TryParse(key, CultureInfo.InvariantCulture, out var level)) _lv[level] = ReadLook(entry);
        }
    }

    private static Look ReadLook(object? entry) => new(Rgb(entry, "c1"), Rgb(entry, "c2"), Number(entry, "opacity"));

    private static Texture ReadCube(List<object?> names)
    {
        if (names.Count < FaceOrder.Length) throw Missing("faces");
        // The picture names are picked in the cube's order: its first face is names[2], its fifth
        // names[0].
        return Texture.Cube(Array.ConvertAll(FaceOrder, i => ReadFace(names[i] + ".png")), "Aura001_Cube");
    }

    private static Texture ReadFace(string file) =>
        (ClientPaths.Find(Folder, file) is { } path ? Texture.Decode(File.ReadAllBytes(path), name: file) : null) ?? throw Missing(file);

    /// <summary>
    /// NaN stands in for a missing key, so that absent and infinite numbers end in the same
    /// exception, which LoadAura catches.
    /// </summary>
    private static float Number(object? o, string key) =>
        (float)MiniJson.D(o, key, double.NaN) is var number && float.IsFinite(number) ? number : throw Missing(key);

    /// <summary>
    /// Turns 0 to 255 into 0 to 1: [57, 46, 36] gives about (0.224, 0.18, 0.141). Fewer than three
    /// numbers throw.
    /// </summary>
    private static Color Rgb(object? o, string key) =>
        MiniJson.A(o, key) is [double r, double g, double b, ..] ? new Color((float)r / 255, (float)g / 255, (float)b / 255) : throw Missing(key);

    private static InvalidDataException Missing(string what) => new("缺 " + what);

    private static void Forget()
    {
        _cube?.Dispose();
        _lv.Clear();
        (_auraLoaded, _cube, _auraShader, _lvMax) = (false, null, null, null);
        (EnchantMin, EffectMin, _period) = (4, 7, 1);
        (_heroCol, _heroOp, _heroRim) = (Color.FromBytes(57, 46, 36), 1, 3);
    }
}
