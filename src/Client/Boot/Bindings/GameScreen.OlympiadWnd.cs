/*
 * Builds the Olympiad window, brings it to the front when the session reports an opening, and
 * sends its match list and watching requests.
 */
using Zq.Data.Zqtext;
using Zq.State.Olympiad;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void WireOlympiad()
    {
        _olyWnd = new();
        // LastOpened is read as the event fires, so the latest title is used.
        S.Olympiad.Opened += () => Front(S.Olympiad.LastOpened);

        _olyWnd.ClassName = Names.Class;
        _olyWnd.SkillIcon = Names.SkillIcon;
        _olyWnd.MyId = MyId;

        _olyWnd.OnMatchList = () => OlympiadRequests.MatchList(S);
        _olyWnd.OnEndObserve = () => OlympiadRequests.EndObserve(S);
        _olyWnd.OnWatch = stadium => OlympiadRequests.Watch(S, stadium);
    }
}
