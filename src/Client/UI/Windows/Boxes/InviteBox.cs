using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>Somebody's invitation into his party. It waits until it is answered.</summary>
public sealed class InviteBox
{
    public Action<bool>? OnAnswer;

    public void Draw(string? from)
    {
        if (string.IsNullOrEmpty(from)) return;
        var answer = Kit.Ask("组队邀请", $"{from} 邀请你加入队伍", "同意", "拒绝", w: 240, yPart: 0.35f);
        if (answer != Answer.None) OnAnswer?.Invoke(answer == Answer.Yes);
    }
}
