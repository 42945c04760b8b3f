using Zq.Engine.Basics;
using Zq.UI.Common;

namespace Zq.Boot;

// The packs that come while the game is played: a line in the corner says why the world is not whole yet.
public sealed partial class GameScreen
{
    /// <summary>Seconds for which packs that failed are told of.</summary>
    private const double FailedPacksShown = 20;

    private double _lastDownloading = double.NegativeInfinity;

    /// <summary>What is missing now may still come.</summary>
    private bool PacksComing => _upd is { Background: true };

    private void LatePacksGui()
    {
        if (_upd == null || !ZqGui.Painting) return;
        if (PacksComing)
        {
            _lastDownloading = Time.RealNow;
            var percent = 100 * (_upd.RestDone + _upd.CurrentBytes) / Math.Max(1, _upd.RestTotal);
            CornerNotice($"资料下载中 {percent}%（还有 {_upd.RestLeft} 包），缺的景物和人物会陆续出现");
        }
        else if (_upd.RestFailed > 0 && Time.RealNow - _lastDownloading < FailedPacksShown)
            CornerNotice($"{_upd.RestFailed} 包资料没下成，下次启动再下");
    }

    private static void CornerNotice(GuiText text)
    {
        using var _ = ZqGui.Scale(ZqGui.Mobile * ZqGui.BaseS);
        var line = text.ToString();
        var width = MathF.Min(ZqGui.LabelWidth(line) + 21, ZqGui.ScreenW / 2);
        Notice(line, ZqGui.ScreenW - width - 4, 4, width);
    }
}
