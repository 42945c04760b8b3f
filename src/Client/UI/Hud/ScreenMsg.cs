using Zq.Engine;
using Zq.Engine.UI;
using Zq.State.Prompts;
using Zq.UI.Common;

namespace Zq.UI.Hud;

/// <summary>The server's large messages, fading in and out.</summary>
public sealed class ScreenMsg
{
    private const float Width = 0.8f, Outline = 1.5f;

    /// <summary>Sizes above this are a server's mistake, and their letters would fill the memory.</summary>
    private const int LargestSize = 32;

    /// <summary>The box holds three lines, and a text is measured nine times a frame.</summary>
    private const int LongestText = 500;

    /// <summary>By position code from 1, in parts of the screen; the last is for all higher codes too.</summary>
    private static readonly (float Left, float Top, Align Align)[] Places =
    [
        (0.04f, 0.12f, Align.MiddleLeft),
        (0.10f, 0.12f, Align.MiddleCenter),
        (0.16f, 0.12f, Align.MiddleRight),
        (0.04f, 0.40f, Align.MiddleLeft),
        (0.10f, 0.40f, Align.MiddleCenter),
        (0.16f, 0.40f, Align.MiddleRight),
        (0.10f, 0.62f, Align.MiddleCenter),
        (0.16f, 0.62f, Align.MiddleRight),
        (0.10f, 0.62f, Align.MiddleCenter),
    ];

    /// <summary>Asked once for each message.</summary>
    public Func<ScreenMessage, string> TextOf = message => message.Text ?? "";

    private readonly Dictionary<ScreenMessage, string> _texts = [];
    private readonly GuiStyle _st = new(Skin.Label) { WordWrap = true, Bold = true };

    public void Draw(PromptState prompts)
    {
        if (Gui.Event is not { Kind: GuiEventKind.Repaint }) return;
        prompts.Screen.RemoveAll(static message => !message.Alive);
        if (_texts.Count > prompts.Screen.Count) _texts.Clear();
        foreach (var message in prompts.Screen)
        {
            if (!_texts.TryGetValue(message, out var text)) _texts[message] = text = Shortened(TextOf(message));
            if (text != "") Write(message, text);
        }
    }

    private static string Shortened(string text) => text.Length > LongestText ? text[..LongestText] : text;

    private void Write(ScreenMessage message, string text)
    {
        var (left, top, align) = Places[message.Position < 1 ? 1 : Math.Min(message.Position, Places.Length) - 1];
        _st.FontSize = ZqGui.Px(message.Size > 0 ? Math.Min(message.Size, LargestSize) * 3 + 16 : 18);
        _st.Align = align;
        var box = new Rect(left * Gui.ScreenWidth, top * Gui.ScreenHeight, Width * Gui.ScreenWidth, 3.2f * _st.FontSize);
        var alpha = message.Alpha;

        _st.TextColor = new Color(0, 0, 0, 0.9f * alpha);
        for (var x = -1; x <= 1; x++)
            for (var y = -1; y <= 1; y++)
                if (x != 0 || y != 0) Gui.Label(box.Moved(x * Outline, y * Outline), text, _st);
        _st.TextColor = new Color(1, 0.86f, 0.45f, alpha);
        Gui.Label(box, text, _st);
    }
}
