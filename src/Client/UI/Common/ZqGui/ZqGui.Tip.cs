using System.Runtime.InteropServices;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.UI;

namespace Zq.UI.Common;

// Tooltips: offered while the windows draw, painted once at the end of the pass.
public static partial class ZqGui
{
    private static readonly List<string> _tipLines = [];
    private static string? _tipTitle;
    private static Rect _tipAt;
    private static int _tipFrame = -1;

    /// <summary>
    /// The rectangle wants its tooltip now: the pointer rests on it, or a finger holds it. Ask first where the
    /// lines are put together from numbers, then call <see cref="Tip"/>.
    /// </summary>
    public static bool TipWanted(Rect r) =>
        Painting && _dragging == null && Over(Scr(r)) && (!IsMobile || Input.Touches.Count > 0 && _dragCand != null && HeldFor >= 0.4);

    /// <summary>No tooltip was set in this frame yet.</summary>
    public static bool TipFree => Painting && _dragging == null && (_tipFrame != Time.Frame || string.IsNullOrEmpty(_tipTitle));

    public static void TipSource(Rect r, GuiText title, params ReadOnlySpan<string> lines)
    {
        if (TipWanted(r)) Tip(r, title, lines);
    }

    /// <summary>Shows the tooltip without hovering, unless another one is shown already.</summary>
    public static void TipForce(Rect r, GuiText title, params ReadOnlySpan<string> lines)
    {
        if (TipFree) Tip(r, title, lines);
    }

    /// <summary>Sets this frame's tooltip; lines that begin with "&lt;" are golden, empty ones are left out.</summary>
    public static void Tip(Rect r, GuiText title, params ReadOnlySpan<string> lines)
    {
        var p = Scr(r);
        var corner = Gui.ToScreen(p.Position);
        _tipAt = new Rect(corner.X, corner.Y, p.W, p.H);
        _tipTitle = title.ToString();
        _tipFrame = Time.Frame;
        _tipLines.Clear();
        foreach (var line in lines)
            if (!string.IsNullOrEmpty(line)) _tipLines.Add(line);
    }

    public static void DrawTip()
    {
        if (!Painting || _tipFrame != Time.Frame || string.IsNullOrEmpty(_tipTitle)) return;
        const float width = 190, text = 178;
        Span<float> heights = stackalloc float[Math.Min(_tipLines.Count, 64)];
        var lines = CollectionsMarshal.AsSpan(_tipLines)[..heights.Length];
        var height = 27f;
        for (var i = 0; i < lines.Length; i++)
        {
            heights[i] = MathF.Max(14, _tipLine.CalcHeight(lines[i], text * S) / S);
            height += heights[i] + 1;
        }

        var source = Gui.ToGui(_tipAt.Position) / S;
        var y = source.Y - height - 2;
        if (y < 0) y = source.Y + _tipAt.H / S + 2;
        var box = new Rect(Math.Clamp(source.X, 0, MathF.Max(0, ScreenW - width)), y, width, height);

        Fill(box, new Color(0.03f, 0.03f, 0.03f, 0.88f));
        Border(box, new Color(0.45f, 0.42f, 0.35f, 0.9f));
        Shadowed(new Rect(box.X + 6, box.Y + 6, text, 14), _tipTitle, _label, TextGold);
        var top = box.Y + 22;
        for (var i = 0; i < lines.Length; i++)
        {
            Write(new Rect(box.X + 6, top, text, heights[i]), lines[i], _tipLine, lines[i][0] == '<' ? TextGold : TextGray);
            top += heights[i] + 1;
        }
    }
}
