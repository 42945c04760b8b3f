/*
 * Shows the prompt state's current question with a text and two buttons, and reports the answer
 * together with the question it belongs to. Draw calls Begin when the question differs from the
 * last one shown, so the text is worked out once and kept. Answering removes nothing here: the box
 * keeps coming back until Current changes.
 */
using Zq.Engine;
using Zq.Engine.UI;
using Zq.State.Prompts;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The first of the waiting yes/no questions, with its countdown when it has one.</summary>
public sealed class ConfirmBox
{
    private const string Key = "确认框";
    private const float W = 319, H = 143;

    public Rect ScreenRect;
    public Func<ConfirmAsk, string> TextOf = _ => "";
    public Action<ConfirmAsk, bool>? OnAnswer;

    private readonly GuiStyle _style = new(ZqGui.Mk(Align.MiddleLeft, ZqGui.TextWhite, 0)) { WordWrap = true };
    private ConfirmAsk? _shown;
    private string _text = "";

    public void Draw(PromptState? prompts)
    {
        // Cleared first, so that no rectangle of an answered question is left when there is
        // nothing to show.
        ScreenRect = default;
        if (prompts?.Current is not { } ask) return;
        if (ask != _shown) Begin(ask);

        var r = ZqGui.Place(Key, new Rect((ZqGui.ScreenW - W) / 2, 0.32f * ZqGui.ScreenH, W, H));
        using var _ = ZqGui.Layer(Key, r);
        using var about = ZqGui.About(ask);
        ScreenRect = ZqGui.Scr(r);
        ZqGui.Box(r, 20);
        Kit.Group(El(r, "GroupBox", 10, 10, 299, 92));
        ZqGui.Tex(El(r, "ExclamationImage", 17, 17, 32, 32), "Icon.Icon_DF_Exclamation");
        _style.FontSize = ZqGui.Px(11);
        ZqGui.Text(El(r, "DialogText", 55, 16, 248, 70), _text, _style);
        if (ask.TimeMs > 0) DrawCountdown(El(r, "DialogProgress", 18, 86, 284, 7), ask);
        if (ZqGui.Button(El(r, "OKButton", 75, 106, 82, 27), "确定")) OnAnswer?.Invoke(ask, true);
        if (ZqGui.Button(El(r, "CancelButton", 161, 106, 82, 27), "取消")) OnAnswer?.Invoke(ask, false);
    }

    private void Begin(ConfirmAsk ask)
    {
        _shown = ask;
        // TextOf is asked only when the question's own text is null. If the outcome is empty, the
        // message number is shown instead, or 0 without a message.
        _text = (ask.Text ?? TextOf(ask)) is { Length: > 0 } text ? text : $"（讯息 {ask.Msg?.Id ?? 0}）";
    }

    private static void DrawCountdown(Rect gauge, ConfirmAsk ask)
    {
        var left = ask.Left01;
        ZqGui.Gauge(gauge, "Attribute_Earth", left, 1);
        // Rounded up, so that 0 appears only when nothing is left: half of 15000 ms is 7.5 and
        // reads as 8.
        ZqGui.Value(gauge.At(gauge.W - 40, -15, 40, 14), $"{(int)MathF.Ceiling(left * ask.TimeMs / 1000)} 秒", ZqGui.TextGray);
    }

    private static Rect El(Rect box, string name, float x, float y, float w, float h) => ZqGui.L("DialogBody", name, box, box.At(x, y, w, h));
}
