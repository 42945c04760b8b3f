/*
 * Draws the petition form and hands the trimmed text and the chosen kind to OnSend. Sending
 * empties the text and closes the window; cancelling only closes it, so a draft is still there at
 * the next opening.
 */
using Zq.Engine;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>A petition to the game masters: its kind and a few lines.</summary>
public sealed class PetitionWnd
{
    private const int Longest = 255;
    private const string Boxes = "诉求.";

    /// <summary>The server counts them from 1.</summary>
    public static readonly string[] Types = ["无法移动", "复原相关", "错误回报", "任务相关", "不良玩家", "建议", "游戏提示", "营运相关", "其他"];

    private static readonly WindowFrame Frame = new("诉求", "诉求", 280, 300, Spots.Top(70));

    public bool Open;
    public Rect ScreenRect;
    public Action<string, int>? OnSend;

    /// <summary>
    /// Counted from 1 like the server's kinds, so the last one, 9, is chosen at first.
    /// </summary>
    private int _type = Types.Length;
    private string _text = "";

    public void Draw()
    {
        using var w = Frame.Draw(ref Open, ref ScreenRect);
        if (!w.Shown) return;
        var c = w.Content;

        ZqGui.Label(c.At(2, 0, c.W, 14), "类别", ZqGui.TextGray);
        // Three tabs to a row: i = 4 lands in column 1 of row 1, at x 86 and y 40, and stands for
        // kind 5.
        for (var i = 0; i < Types.Length; i++)
            if (ZqGui.Tab(c.At(86 * (i % 3), 16 + 24 * (i / 3), 82, 21), Types[i], _type == i + 1)) _type = i + 1;
        ZqGui.Label(c.At(2, 94, c.W, 14), $"内容（{_text.Length}/{Longest}）", ZqGui.TextGray);
        _text = TextBox.DrawArea(c.At(0, 110, c.W, 90), Boxes + "内容", _text, Longest);

        if (ZqGui.Button(c.At(0, 206, 80, 24), "送出") && !string.IsNullOrWhiteSpace(_text))
        {
            OnSend?.Invoke(_text.Trim(), _type);
            _text = "";
            Close();
        }
        if (ZqGui.Button(c.At(86, 206, 80, 24), "取消")) Close();
    }

    private void Close()
    {
        Open = false;
        TextBox.Release(Boxes);
    }
}
