/*
 * Offers a dead player the revival points that his DeathInfo allows, as a stack of buttons. Show
 * stores the death and Hide drops it; between the two, Draw shows the box and Pick passes a choice
 * to OnPick. A pick doesn't close the box, it only starts a wait in which further picks are
 * dropped.
 */
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.State.Combat;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>Where the dead player may come back to life. It stays until he is revived.</summary>
public sealed class RestartWnd
{
    private const string Key = "回村";
    private const float W = 115, Pitch = 26;

    /// <summary>Seconds after a pick in which no other goes out. Not for ever: the server may have ignored the first.</summary>
    private const double AnswerSeconds = 5;

    /// <summary>
    /// Type is the number that OnPick receives. The order here is the order of the buttons.
    /// </summary>
    private static readonly (int Type, string Text, Func<DeathInfo, bool> Offered)[] Points =
    [
        (0, "回到村庄", death => death.CanTeleport),
        (1, "回到血盟根据地", death => death.ToHideout),
        (2, "回到城堡", death => death.ToCastle),
        (3, "回到要塞", death => death.ToFortress),
        (4, "回到攻城总部", death => death.ToSiegeHq),
        (5, "原地复活", death => death.FixedRes),
    ];

    public Rect ScreenRect;
    public DeathInfo? Death;
    public Action<int>? OnPick;

    private double _sentUntil;

    /// <summary>
    /// A new death also ends the wait left by the last one, so its first pick goes out at once.
    /// </summary>
    public void Show(DeathInfo death) => (Death, _sentUntil) = (death, 0);

    public void Hide() => (Death, _sentUntil) = (null, 0);

    public void Draw()
    {
        ScreenRect = default;
        if (Death is not { } death) return;
        var count = 0;
        // Counted before drawing, because the box's height depends on it: three offers make 3 × 26
        // + 17 = 95.
        foreach (var point in Points)
            if (point.Offered(death)) count++;
        if (count == 0) return;

        var r = ZqGui.Place(Key, new Rect((ZqGui.ScreenW - W) / 2, 0.3f * ZqGui.ScreenH, W, Pitch * count + 17));
        using var _ = ZqGui.Layer(Key, r);
        ScreenRect = ZqGui.Scr(r);
        ZqGui.Nine(r, "Windows.Windows_DF_Drawer_Bg", 8);
        var row = 0;
        // The row number grows only for an offered point, so refused ones leave no gap.
        foreach (var (type, text, offered) in Points)
            if (offered(death) && ZqGui.Button(r.At(9, 8 + Pitch * row++, 98, 27), text)) Pick(type);
    }

    private void Pick(int type)
    {
        if (Time.RealNow < _sentUntil) return;
        _sentUntil = Time.RealNow + AnswerSeconds;
        OnPick?.Invoke(type);
    }
}
