/*
 * Joins the fishing window to the session, its skills being cast as ordinary ones, and reports the
 * player's own mounting.
 */
using Zq.Data.Zqtext;
using Zq.State.Skills;
using Zq.State.Social;

namespace Zq.Boot;

// Fishing, and what the chat says about mounts.
public sealed partial class GameScreen
{
    private void WireFish()
    {
        _fishWnd = new();
        S.RideFish.RideChanged += TellRide;
        _fishWnd.OnSkill = id => SkillRequests.Use(S, id, force: false, shift: false);
    }

    private void TellRide(int objectId, bool mounted, int npcId)
    {
        // The event carries any rider's id, so others are dropped here; a nameless mount gets a
        // general word.
        if (objectId != MyId()) return;
        var mount = Names.Npc(RideFishState.Template(npcId)) is { Length: > 0 } name ? name : "坐骑";
        AddChat(mounted ? "骑上了 " + mount : "从坐骑上下来了");
    }
}
