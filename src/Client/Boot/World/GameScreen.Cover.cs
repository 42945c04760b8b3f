using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.UI;
using Zq.World.Map;

namespace Zq.Boot;

// The picture that hides the world until the player and the ground round him are there.
public sealed partial class GameScreen
{
    /// <summary>Seconds; the rest is loaded while the player plays.</summary>
    private const float CoverMax = 10;

    private const float CoverBudgetMs = 40, PlayBudgetMs = 6;

    /// <summary>When it went up; -1 while it is down.</summary>
    private double _coverStart = -1;

    private string _coverBlock = "", _coverWhy = "";
    private (int X, int Y) _coverAt;
    private int _coverFrames;
    private float _coverWorst;

    internal bool CoverOn => _coverStart >= 0;

    private void CoverUntilLoaded(int x, int y)
    {
        _world?.Prioritize(WorldStreamer.BlockX(x), WorldStreamer.BlockY(y));
        BeginCover(x, y, "传送");
    }

    private void BeginCover(int x, int y, string why)
    {
        var block = TerrainBlock.BlockOf(x, y);
        (_coverBlock, _coverAt, _coverWhy) = (block, (x, y), why);   // also when it is ready: a cover that is up must not wait for the place he has left
        if (CoverOn || IsDone(block) && !_world!.NearPending(x, y)) return;
        (_coverStart, _coverFrames, _coverWorst) = (Time.RealNow, 0, 0);
        _world?.BudgetMs = CoverBudgetMs;
        MapPlacer.Ahead = 16;
        _cam.Enabled = false;   // the time for a picture that nobody sees goes to the loading
    }

    private void TickCover()
    {
        if (!CoverOn) return;
        _coverFrames++;
        _coverWorst = MathF.Max(_coverWorst, Time.UnscaledDelta);
        var seconds = Time.RealNow - _coverStart;
        var ready = IsDone(_coverBlock) && !_world!.NearPending(_coverAt.X, _coverAt.Y) && _effectsStarted;   // they follow the own character
        var drawn = ready && _cam.Enabled;
        _cam.Enabled = ready;   // the first picture is slow with its shaders, meshes and letters: it is drawn unseen
        if (!drawn && seconds < CoverMax) return;

        var reason = ready ? "脚下和雾内旁边几块都载完" : "到 10 秒上限，剩下的后台补";
        Log.Info($"[载入画面] {_coverWhy} {_coverBlock}：{seconds:0.0} 秒放人（{reason}）｜{_coverFrames} 帧、最慢一帧 {_coverWorst * 1000:0} 毫秒");
        LowerCover();
    }

    private void LowerCover()
    {
        _coverStart = -1;
        _world?.BudgetMs = PlayBudgetMs;
        MapPlacer.Ahead = 2;
        if (_cam is { Exists: true }) _cam.Enabled = true;
    }

    private bool IsDone(string block) => _world?.Loaded.GetValueOrDefault(block) is { Done: true };

    private void CoverGui()
    {
        if (Gui.Event is { Kind: not (GuiEventKind.Layout or GuiEventKind.Repaint) } input)
        {
            input.Use();
            return;
        }
        WorldGui();
        Gui.Fill(new Rect(0, 0, Gui.ScreenWidth, Gui.ScreenHeight), Color.Black);
        ScreenBackground("登录背景");
    }
}
