/*
 * Shows the state of a fight with a fish: a message, the fish's gauge, the time left and two
 * buttons that send a skill number through OnSkill. The window appears while Fighting is set, and
 * for four seconds after a result. Draw takes everything from the state and changes nothing in it,
 * and Message chooses the large text and its colour.
 */
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.UI;
using Zq.State.Social;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The fight with a hooked fish, and for a moment how it ended. The player can't close it.</summary>
public sealed class FishWnd
{
    private const int Pump = 1313, Reel = 1314;
    private const float ResultSeconds = 4;

    private static readonly WindowFrame Frame = new("钓鱼", "钓鱼", 266, 297, Spots.Right(20, 100)) { Layout = "FishViewportWnd", OwnSize = true, Anchored = true };
    private static readonly GuiStyle Large = ZqGui.Mk(Align.MiddleCenter, ZqGui.TextGold, 0, bold: true);

    public Rect ScreenRect;
    public Action<int>? OnSkill;

    public void Draw(RideFishState? fish)
    {
        // A negative Result never counts as an ending, and neither does one that is still there
        // while Fishing is set.
        var over = fish is { Fishing: false, Result: >= 0 } && Texts.Recent(fish.ResultAt, ResultSeconds);
        using var w = Frame.Draw(over || fish is { Fighting: true }, ref ScreenRect);
        // A null fish meets neither condition for showing, which is what the uses of fish! below
        // rely on.
        if (!w.Shown) return;

        ZqGui.Fill(w.At(7, 36, 251, 200), new Color(0.05f, 0.18f, 0.32f));
        // The light line swings 6 units above and below 76, once in about 3.1 seconds.
        ZqGui.Fill(w.At(7, 76 + 6 * (float)Math.Sin(2 * Time.RealNow), 251, 2), new Color(0.4f, 0.7f, 0.9f, 0.4f));

        (var message, Large.TextColor) = Message(fish!, over);
        Large.FontSize = ZqGui.Px(16);
        Gui.Label(ZqGui.Scr(w.At(7, 106, 251, 40)), message, Large);
        if (fish!.LastGood == 1) ZqGui.LabelCenter(w.At(7, 156, 251, 16), "用对了！", ZqGui.TextGold);
        if (fish.LastGood == 2) ZqGui.LabelCenter(w.At(7, 156, 251, 16), "用错了", ZqGui.TextLoss);
        if (fish.Deceptive) ZqGui.LabelCenter(w.At(7, 176, 251, 16), "（这条鱼会假动作）", ZqGui.TextGray);

        ZqGui.Gauge(w.At(17, 250, 232, 16), fish.PurpleBar ? "MP" : "HP", fish.Hp, Math.Max(1, fish.MaxHp), $"{fish.Hp}/{fish.MaxHp}");
        // The final message and gauge stay for the rest of the time, but without a clock or
        // buttons.
        if (over) return;
        ZqGui.Label(w.At(115, 232, 60, 14), $"⏱ {fish.TimeLeft} 秒", ZqGui.TextWhite);
        if (ZqGui.Button(w.At(17, 268, 112, 26), "提竿", rapid: true)) OnSkill?.Invoke(Pump);
        if (ZqGui.Button(w.At(137, 268, 112, 26), "收线", rapid: true)) OnSkill?.Invoke(Reel);
    }

    /// <summary>
    /// The arms are tried in order: the two for an ending come first, so Mode only matters during
    /// the fight.
    /// </summary>
    private static (string Text, Color Color) Message(RideFishState fish, bool over) => fish switch
    {
        { Result: 1 } when over => ("钓到了！", ZqGui.TextGold),
        _ when over => ("鱼跑了……", ZqGui.TextLoss),
        { Mode: 1 } => ("鱼在挣扎！→ 收线", new Color(1, 0.55f, 0.35f)),
        _ => ("鱼在休息 → 提竿", new Color(0.6f, 0.9f, 1)),
    };
}
