using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.UI;
using Zq.UI.Common;
using Zq.World.Render;

namespace Zq.Boot;

// The lost connection, and the way back to the login.
public sealed partial class GameScreen
{
    /// <summary>Why the connection is gone; while it is set, only the popup shows.</summary>
    private string? _offline;

    private GuiStyle? _reason;

    /// <summary>The first reason stays.</summary>
    private void GoOffline(string reason)
    {
        if (_offline != null) return;
        _offline = reason;
        TextEdit.Interrupt();
        _scenes?.Stop(sendEnd: false);
        HideUi(true);
        Log.Info("[游戏] 离线：" + reason);
    }

    private void OfflinePopup()
    {
        if (_step != Step.World || CoverOn) ScreenBackground("登录背景");
        ZqGui.BeginFrame();
        ZqGui.Fill(new Rect(0, 0, ZqGui.ScreenW, ZqGui.ScreenH), new Color(0, 0, 0, 0.5f));
        var r = new Rect((ZqGui.ScreenW - 340) / 2, (ZqGui.ScreenH - 180) / 2, 340, 180);
        ZqGui.Fill(r.At(3, 15, 334, 162), new Color(0.07f, 0.07f, 0.08f, 0.98f));
        ZqGui.Window(r, "离线", out var close);
        ZqGui.Nine(r.At(10, 36, 320, 98), "GroupBox.GroupBox_DF", 6);
        ZqGui.Tex(r.At(18, 46, 32, 32), "Icon.Icon_DF_Exclamation");

        _reason ??= new GuiStyle(Skin.Label) { WordWrap = true };
        _reason.FontSize = ZqGui.Px(12);
        _reason.TextColor = ZqGui.TextGold;
        Gui.Label(ZqGui.Scr(r.At(58, 44, 264, 18)), "你已离线", _reason);
        _reason.FontSize = ZqGui.Px(11);
        _reason.TextColor = ZqGui.TextWhite;
        ZqGui.Text(r.At(58, 64, 264, 66), _offline, _reason);
        if (ZqGui.Button(r.At(128, 142, 84, 27), "确定") || close || Keys.Return()) TearDown();
        else if (Gui.Event is { Kind: not (GuiEventKind.Layout or GuiEventKind.Repaint) } input) input.Use();   // HUD and dialog lie under it
    }

    /// <summary>Ends the connection with everything made for it, and shows the login. The content update goes on.</summary>
    internal void TearDown()
    {
        CloseConnections();
        Scene.Routines.StopOwnedBy(this);
        ForgetWorld();
        CloseCreateLobby();
        Scene.Atmosphere.Fog = false;
        DisplayTiers.ClearEye();
        _offline = null;
        ShowLogin();
        SetupStage();
    }

    private void CloseConnections()
    {
        _game?.Dispose();
        _login?.Dispose();
        _game = null;
        _s = null;
        _login = null;
    }
}
