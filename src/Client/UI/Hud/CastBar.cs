using Zq.Engine;
using Zq.State.Prompts;
using Zq.UI.Common;

namespace Zq.UI.Hud;

/// <summary>How far the own cast has come.</summary>
public sealed class CastBar
{
    private const float Width = 220;

    /// <summary>Where it lies, as a part of the screen's height.</summary>
    public float Bottom = 0.78f;

    public void Draw(PromptState? prompts)
    {
        if (prompts?.Gauge is not { Active: true } gauge) return;
        var kind = gauge.Color switch { 1 => "HP", 0 => "MP", _ => "CP" };
        ZqGui.Gauge(new Rect((ZqGui.ScreenW - Width) / 2, ZqGui.ScreenH * Bottom, Width, 12), kind, gauge.Progress, 1);
    }
}
