/*
 * Writes diagnostic lines to the right of the own gauges. WorldGui calls DebugLabel after the
 * layers are drawn, and DebugText gathers the player's position, the loaded blocks and the crowd's
 * tiers, reusing one builder from call to call.
 */
using System.Text;
using Zq.Engine;
using Zq.Engine.UI;
using Zq.UI.Common;
using Zq.World.Render;

namespace Zq.Boot;

// The lines that the system menu switches on: where the player is, and what is loaded and shown round him.
public sealed partial class GameScreen
{
    private readonly StringBuilder _debugText = new();
    private readonly GuiStyle _debugStyle = new(Skin.Label) { WordWrap = true };
    private bool _showDebug;

    private void DebugLabel()
    {
        // The other GUI events draw nothing, so the text is not built for them.
        if (Gui.Event is not { Kind: GuiEventKind.Repaint }) return;
        // Sizes are meant for a shorter side of 1080: at 720 and a Mobile of 1, k is 0.667 and the
        // font 16.
        var k = MathF.Min(Gui.ScreenWidth, Gui.ScreenHeight) / 1080f * ZqGui.Mobile;
        _debugStyle.FontSize = (int)MathF.Round(24 * k);
        ZqGui.Shadowed(ZqGui.Units(new Rect((_hud?.MeRect.Right ?? 0) + 20 * k, 20 * k, Gui.ScreenWidth / 2f, 160 * k)), DebugText(), _debugStyle);
    }

    private string DebugText()
    {
        // Clear returns the same builder, so text is _debugText, emptied of the last call's lines.
        // Me must exist here.
        var (text, world, me) = (_debugText.Clear(), S.World, S.World.Me!.Here);
        text.Append($"{world.Me!.Name}　@({me.X},{me.Y},{me.Z})　周围玩家 {world.CountPlayers()}、NPC {world.CountNpcs()}　名字牌 {_plates?.Shown}　{_ctl?.Status}");
        if (_world != null) text.Append("\n已载入 ").AppendJoin("、", _world.Loaded.Keys).Append($"　画质「{DisplayTiers.Current.Name}」");
        if (_crowd == null) return text.ToString();
        text.Append("\n人物：");
        foreach (var (tier, count) in _crowd.Counts) text.Append($"{tier} {count}　");
        return text.ToString();
    }
}
