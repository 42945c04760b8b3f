/*
 * Puts each seated actor's view at its seat's position and yaw after the updates, overriding what
 * movement set earlier in the frame.
 */
using Zq.Actor.Presence;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;
using Zq.State;

namespace Zq.Boot;

/// <summary>Keeps whoever sits on a static object on its seat, whatever his own movement says.</summary>
public sealed class ThroneSeat : Component, IAfterUpdate
{
    public GameSession? S;
    public ActorDirector? Dir;
    public ServerPropPick? Props;

    /// <summary>
    /// Ids already logged, so one sitting gives one line, not one per frame.
    /// </summary>
    private readonly HashSet<int> _logged = [];

    public override int Order => FrameOrder.Seats;

    public void AfterUpdate()
    {
        if (S == null || Dir == null || Props == null) return;
        var sitting = S.WorldExtra.SittingOn;
        foreach (var (id, staticId) in sitting)
        {
            // While view or seat is missing, the next frame tries again.
            if (!Dir.Views.TryGetValue(id, out var view) || !Props.Seat(staticId, out var position, out var yaw)) continue;
            (view.Object.LocalPosition, view.Object.LocalRotation) = (position, Rotations.Turn(0, yaw));
            if (_logged.Add(id)) Log.Info($"[服务器摆设] {id} 坐上 {staticId}：摆到 {position}、面向 {yaw:0}°");
        }
        // HashSet permits Remove during its own enumeration; an Add here would throw.
        foreach (var id in _logged)
            if (!sitting.ContainsKey(id)) _logged.Remove(id);
    }
}
