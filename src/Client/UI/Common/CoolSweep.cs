using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.UI;

namespace Zq.UI.Common;

/// <summary>Darkens the part of a cell that a cooldown still covers, like the hand of a clock.</summary>
public static class CoolSweep
{
    private const int Side = 48, Steps = 64;
    private static Texture[]? _sweep;

    /// <summary>1 has just begun, 0 is ready.</summary>
    public static void Draw(Rect cell, float left)
    {
        if (Gui.Event is not { Kind: GuiEventKind.Repaint }) return;
        _sweep ??= Make();
        Gui.DrawTexture(ZqGui.Scr(cell.Inset(1)), _sweep[Step(left)]);
    }

    internal static int Step(float left) => Math.Clamp((int)MathF.Round(left * Steps), 0, Steps);

    /// <summary>Picture i is dark over the last i/64 of the turn that starts at twelve o'clock.</summary>
    private static Texture[] Make()
    {
        var turn = new float[Side * Side];
        for (var y = 0; y < Side; y++)
            for (var x = 0; x < Side; x++)
            {
                var a = MathF.Atan2(x + 0.5f - Side / 2f, Side / 2f - y - 0.5f) / MathF.Tau;
                turn[y * Side + x] = a < 0 ? a + 1 : a;
            }

        var sweep = new Texture[Steps + 1];
        for (var i = 0; i <= Steps; i++)
        {
            var pixels = new byte[Side * Side * 4];
            var from = 1 - i / (float)Steps;
            for (var p = 0; p < turn.Length; p++)
                if (turn[p] >= from) pixels[p * 4 + 3] = 165;
            sweep[i] = new Texture(Side, Side, pixels, name: "sweep" + i);
        }
        return sweep;
    }
}
