using Zq.State.Npc;
using Zq.UI.Common;
using Zq.UI.NpcDialog;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private NpcDialogView? _dlg;

    private void BindNpcDialog()
    {
        S.Npc.Opened += OnNpcHtml;
        S.QuestExtra.TutorialClosed += () =>
        {
            if (S.Npc.NpcObjectId != 0) return;   // an NPC's page has taken its place
            S.Npc.Html = "";
            _dlg?.Close();
        };
    }

    private void BuildNpcDialog()
    {
        _dlg = Make("NPC 对话").Add<NpcDialogView>();
        _dlg.ShowMissing = _showDebug;
        _dlg.Waits = action => NpcRequests.Waits(S, action);
        _dlg.OnAction = (action, unfilled) => NpcRequests.Click(S, action, unfilled);
        _dlg.Log = line => S.Log(line);
        if (S.Npc.Html != "") OnNpcHtml();   // many a server greets together with the own info, before there is a world
    }

    private void OnNpcHtml()
    {
        if (_dlg == null) return;
        var speaker = S.World.All.GetValueOrDefault(S.Npc.NpcObjectId);
        KeepLastPage(S.Npc.Html);
        _dlg.Wide = ZqGui.HudOnTop = false;
        _called = _page;
        _dlg.Show(speaker == null ? "" : Label(speaker).Replace('\n', ' '), S.Npc.Html);
    }

    /// <summary>For whoever wonders why a page looks as it does.</summary>
    private static void KeepLastPage(string html)
    {
        try
        {
            File.WriteAllText(Path.Combine(TestSettings.Root, "对话页-最后一页.html"), html);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            // The player misses nothing.
        }
    }
}
