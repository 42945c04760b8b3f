/*
 * Draws the system menu as a column of tappable rows, one for each entry of a fixed table, and
 * hands the key of a tapped entry to OnPick. It carries out no entry itself, so whoever sets
 * OnPick decides what a key does. Draw lets the frame settle the window, then for each row paints
 * and afterwards asks for a tap.
 */
using Zq.Engine;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The list behind the menu bar's last icon: what has no icon of its own, settings, and the ways out.</summary>
public sealed class SystemMenuWnd
{
    /// <summary>How the names of its icons begin.</summary>
    public const string Icons = "SystemMenuWnd.SystemMenuWnd_df_";

    private const float Pitch = 38;

    /// <summary>
    /// Key is what OnPick and Extra receive, while Icon is only the end of a picture's name, so
    /// entries may share a picture but need keys of their own.
    /// </summary>
    private static readonly (string Key, string Icon, string Label)[] Items =
    [
        ("Friend", "Post", "好友名单"),
        ("Post", "Post", "邮件箱"),
        ("Board", "Board", "布告栏(Alt+B)"),
        ("Macro", "Macro", "按键宏(Alt+R)"),
        ("Help", "Help", "求助"),
        ("Petition", "Petition", "诉求"),
        ("Homepage", "Homepage", "网站"),
        ("More", "Option", "更多功能"),
        ("Option", "Option", "画质"),
        ("Debug", "Option", "调试字"),
        ("ReStart", "ReStart", "重新开始"),
        ("Exit", "Exit", "游戏结束"),
    ];

    /// <summary>
    /// Must stand below Items, because static fields are set up in textual order and the height
    /// counts its entries: 12 × 38 + 44 = 500.
    /// </summary>
    private static readonly WindowFrame Frame =
        new("系统选单", "系统选单", 170, Pitch * Items.Length + 44, (w, h) => new(ZqGui.ScreenW - w - 6, ZqGui.ScreenH - 90 - h))
        {
            Layout = "SystemMenuWnd", OwnSize = true, Anchored = true, Dark = false,
        };

    public bool Open;
    public Rect ScreenRect;
    public Action<string>? OnPick;

    /// <summary>What stands after the label of an entry that is a setting.</summary>
    public Func<string, string?> Extra = _ => null;

    public void Draw()
    {
        using var w = Frame.Draw(ref Open, ref ScreenRect);
        if (!w.Shown) return;
        for (var i = 0; i < Items.Length; i++)
        {
            var row = w.Content.At(0, Pitch * i, w.Content.W, 36);
            // Only the painting depends on Painting; the tap below is asked for regardless of it.
            if (ZqGui.Painting) PaintRow(row, Items[i]);
            if (Kit.Tapped(row)) OnPick?.Invoke(Items[i].Key);
        }
    }

    private void PaintRow(Rect row, (string Key, string Icon, string Label) item)
    {
        var pressed = ZqGui.Held(row);
        ZqGui.Fill(row, new Color(0.1f, 0.09f, 0.08f, pressed ? 0.9f : 0.55f));
        ZqGui.TexPart(row.At(3, 2, 32, 32), Texts.Of($"{Icons}{item.Icon}{(pressed ? "_Down" : "")}"), new Rect(0, 0, 32, 32));
        var label = Extra(item.Key) is { } extra ? Texts.Of($"{item.Label}　{extra}") : item.Label;
        ZqGui.Label(row.At(42, 0, row.W - 46, 36), label, ZqGui.TextWhite);
    }
}
