using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.UI;
using Zq.State;

namespace Zq.Actor.Effects;

/// <summary>Light and sky follow the game's clock: warm at dawn and dusk, cool and dim at night, with a faint veil over the picture.</summary>
public sealed class DayNight : Component, IUpdate, IGuiPass
{
    /// <summary>Weights up to this show no veil.</summary>
    private const float Faint = 0.01f;

    /// <summary>The eye gets used to deep night: without this, ground and monsters vanish under the veil.</summary>
    private const float Adaptation = 1;

    private static readonly Color DuskSun = new(1, 0.62f, 0.38f), NightSun = new(0.45f, 0.55f, 0.85f), NightAmbient = new(0.16f, 0.19f, 0.30f);
    private static readonly Color DuskVeil = new(1, 0.5f, 0.22f), NightVeil = new(0.03f, 0.06f, 0.2f);
    private static readonly Color DuskHaze = new(1.2f, 0.86f, 0.66f), NightHaze = new(0.17f, 0.21f, 0.32f);

    private GameSession? _s;
    private SunLight? _sun;
    private Color _sunCol0, _amb0;
    private float _sunI0, _night, _dusk;

    public static bool On { get; set; } = true;
    public static float NightAlpha { get; set; } = 0.38f;
    public static float DuskAlpha { get; set; } = 0.14f;

    int IGuiPass.GuiDepth => 100;

    public void Init(GameSession session, SunLight? sun)
    {
        (_s, _sun, _amb0) = (session, sun, Scene.Atmosphere.Ambient);
        if (sun != null) (_sunCol0, _sunI0) = (sun.Color, sun.Intensity);
    }

    public static float Night(float hour) => hour switch
    {
        < 5 => 1,
        < 7 => 1 - 0.5f * (hour - 5),
        < 17 => 0,
        < 19.5f => 0.35f * (hour - 17) / 2.5f,
        _ => 0.35f + 0.65f * (hour - 19.5f) / 4.5f,
    };

    public static float Dusk(float hour)
    {
        var evening = hour is >= 16.5f and < 20.5f ? 1 - 0.5f * MathF.Abs(hour - 18.5f) : 0;
        var morning = hour is >= 5 and < 7.5f ? 0.6f * (1 - MathF.Abs(hour - 6.2f) / 1.3f) : 0;
        return Math.Clamp(MathF.Max(evening, morning), 0, 1);
    }

    public void Update()
    {
        if (_s == null) return;
        var hour = _s.Map.GameMinute / 60f;
        (_night, _dusk) = On && _s.Map.HasTime ? (Night(hour), Dusk(hour)) : (0, 0);
        Apply(_night, _dusk);
    }

    public void OnGui()
    {
        if (Gui.Event!.Kind != GuiEventKind.Repaint) return;
        var screen = new Rect(0, 0, Gui.ScreenWidth, Gui.ScreenHeight);
        if (_dusk > Faint) Gui.Fill(screen, DuskVeil.WithAlpha(DuskAlpha * _dusk * (1 - 0.7f * _night)));
        if (_night > Faint) Gui.Fill(screen, NightVeil.WithAlpha(NightAlpha * _night));
    }

    private void Apply(float night, float dusk)
    {
        var air = Scene.Atmosphere;
        _sun?.Color = _sunCol0.Towards(DuskSun, dusk).Towards(NightSun, night);
        _sun?.Intensity = _sunI0 * (1 - 0.65f * night);
        air.Ambient = _amb0.Towards(NightAmbient, night);
        air.Exposure = 1 + Adaptation * MathF.Pow(night, 4);

        // Neither fog nor sky is lit, and they would glow over a dark land. The sky is dark well before midnight.
        var dark = Math.Clamp(night * (1.9f - dusk), 0, 1);
        air.FogTint = Color.White.Towards(DuskHaze, dusk).Towards(NightHaze, dark);
        air.Sky?.SetColor("_HazeTint", air.FogTint);
        air.Sky?.SetFloat("_Dusk", dusk);
        air.Sky?.SetFloat("_Night", dark);
    }

    protected override void OnDestroyed()
    {
        if (_s != null) Apply(0, 0);
    }
}
