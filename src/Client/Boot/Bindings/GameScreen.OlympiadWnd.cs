using Zq.Data.Zqtext;
using Zq.State.Olympiad;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void WireOlympiad()
    {
        _olyWnd = new();
        S.Olympiad.Opened += () =>
        {
            if (S.Olympiad.HeroOpen) Front("英雄名单");
            if (S.Olympiad.ListOpen) Front("奥林匹亚比赛");
            if (S.Olympiad.ResultOpen) Front("奥林匹亚结果");
        };

        _olyWnd.ClassName = Names.Class;
        _olyWnd.SkillIcon = Names.SkillIcon;
        _olyWnd.MyId = MyId;

        _olyWnd.OnMatchList = () => OlympiadRequests.MatchList(S);
        _olyWnd.OnEndObserve = () => OlympiadRequests.EndObserve(S);
        _olyWnd.OnWatch = stadium => OlympiadRequests.Watch(S, stadium);
    }
}
