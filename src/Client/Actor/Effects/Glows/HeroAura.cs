/*
 * Gives heroes near the viewer a child object with whirling streaks, and removes it when they no
 * longer qualify. Init calls Prepare, which builds two materials over one soft-edged texture;
 * Visit then checks each character and has AttachTo make the object and build its Sparks. The
 * materials are static and shared by all auras until Forget drops them.
 */
using Zq.Actor.Presence;
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.State;
using Zq.State.Objects;

namespace Zq.Actor.Effects;

/// <summary>Streaks of light that whirl round every hero nearby.</summary>
public sealed partial class HeroAura() : ViewScan(1500)
{
    public const string Mark = "英雄光环";

    private static Material? _mat, _glow;
    private static bool _tried;

    static HeroAura() => DataCaches.Register(all: Forget);

    public static bool On { get; set; } = true;

    /// <summary>Streaks round each.</summary>
    public static int Count { get; set; } = 2;

    /// <summary>Of the wide glow round a streak's core.</summary>
    public static Color Tint { get; set; } = new(1, 0.62f, 0.25f);

    public override void Init(GameSession session, ActorDirector? director)
    {
        base.Init(session, director);
        Prepare();
    }

    public static void Prepare()
    {
        if (_tried) return;
        // Set before the shader is sought, so a missing one is logged once and not sought again
        // until Forget.
        _tried = true;
        if (Shader.Find("Zq/HeroAura") is not { } shader)
        {
            EnchantGlow.LogPublic("[英雄光环] 缺着色器 Zq/HeroAura");
            return;
        }
        var band = SoftBand();
        _mat = new Material(shader, Mark) { MainTexture = band, Color = new Color(1.6f, 1.25f, 0.8f) };
        _glow = new Material(shader, "英雄光环（外晕）") { MainTexture = band, Color = Tint };
    }

    /// <param name="height">Half the character's, as the server gives it.</param>
    public static SceneObject? AttachTo(SceneObject? parent, float height)
    {
        Prepare();
        if (_mat == null || _glow == null || parent is not { Exists: true }) return null;
        var aura = new SceneObject(Mark, parent);
        aura.Add<Sparks>().Build(height, _mat, _glow);
        return aura;
    }

    private protected override void Visit(ActorView view, bool near)
    {
        var aura = view.Object.ChildStartingWith(Mark);
        // An aura stays only while all of this holds. It is known by its name, so one that is
        // already there is left alone.
        if (!On || _mat == null || !near || view.Lod is not { HasBody: true } || view.Obj is not PlayerObject { Hero: true } hero) aura?.Destroy();
        else if (aura == null)
        {
            // At least 10, so that a character with a height of 0 or 4 still gets streaks of
            // visible size.
            var height = MathF.Max(10, hero.CollisionHeight);
            AttachTo(view.Object, height);
            EnchantGlow.LogPublic($"[英雄光环] 挂上 {hero.Name}（碰撞高 {height:0.#}）");
        }
    }

    /// <summary>Opaque along its middle, clear at both edges.</summary>
    private static Texture SoftBand()
    {
        const int width = 4, height = 32;
        var pixels = new byte[width * height * 4];
        // White throughout; the loop changes only the opacity.
        Array.Fill(pixels, byte.MaxValue);
        for (var i = 0; i < width * height; i++)
        {
            // Runs from near 0 at the edge rows to near 1 in the middle: row 0 gives 0.031 and an
            // opacity of 0, row 15 gives 0.969 and 238.
            var fromEdge = 1 - MathF.Abs((i / width + 0.5f) / height - 0.5f) * 2;
            pixels[4 * i + 3] = (byte)MathF.Round(255 * MathF.Pow(fromEdge, 2.2f));
        }
        return new Texture(width, height, pixels, name: "英雄光环尾巴");
    }

    private static void Forget()
    {
        // Both materials share this texture, so disposing of it through one is enough.
        _mat?.MainTexture?.Dispose();
        (_mat, _glow, _tried) = (null, null, false);
    }
}
