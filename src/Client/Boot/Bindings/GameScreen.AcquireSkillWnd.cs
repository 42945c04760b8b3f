/*
 * Joins the skill-learning window to the session, which brings it to the front when the server
 * opens learning and carries its questions, purchases and closing back.
 */
using Zq.Data.Zqtext;
using Zq.State.Skills;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void WireAcquireSkill()
    {
        _learnWnd = new();
        S.Learn.Opened += () => Front("技能学习");

        _learnWnd.SkillName = Names.Skill;
        _learnWnd.SkillIcon = Names.SkillIcon;
        _learnWnd.ItemName = Names.Item;

        _learnWnd.OnInfo = (id, level) => AcquireSkillRequests.Info(S, id, level);
        _learnWnd.OnLearn = (id, level) =>
        {
            // The learn request goes out before the skills are asked for.
            AcquireSkillRequests.Learn(S, id, level);
            Ask("技能");
        };
        _learnWnd.OnClose = () => AcquireSkillRequests.Close(S);
    }
}
