using System.Numerics;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.UI;
using Zq.State.Objects;
using Zq.State.Target;
using Zq.World.Coords;

namespace Zq.Boot;

// Taps: on somebody they select, and on the target they act; two on the ground run there. Points are pixels from the bottom left.
public sealed partial class GameControls
{
    private const float PickReach = 3000, SameSpot = 12, PairSeconds = 1;

    /// <summary>Whether what a tap on that object opens is on the screen already.</summary>
    public Func<int, bool>? AlreadyOpen;

    /// <summary>Pixels from the top left that the object's name covers.</summary>
    public Func<int, Rect?>? NameRect;

    /// <summary>The id of something that is no creature, within so many pixels of the point; 0 for nothing.</summary>
    public Func<Vector2, float, int>? PickExtra;

    /// <summary>Tapped twice before the server had made it the target.</summary>
    private int _pendingInteract;

    private double _pendingUntil;

    /// <summary>The last single tap: what it hit, and whether that was the target already, so that it has acted.</summary>
    private (Vector2 At, int Id, bool Acted, double Until) _firstTap;

    private void OnTap(Vector2 at, bool dbl)
    {
        var id = Pick(at);
        _pendingInteract = 0;
        if (!dbl) _firstTap = (at, id, id != 0 && id == S!.Target.AimId && id == S.Target.MyTargetId, Time.Now + PairSeconds);
        else if (Time.Now < _firstTap.Until)
        {
            // A double tap acts once, on what its first tap hit: whoever has walked into it or out of it since.
            if (Vector2.Distance(at, _firstTap.At) <= SameSpot) id = _firstTap.Id;
            if (id == _firstTap.Id && _firstTap.Acted) return;
            dbl = id == _firstTap.Id || id == 0;
            _firstTap.Acted = _firstTap.Id != 0;
        }
        if (id != 0)
        {
            Select(id, dbl);
            return;
        }
        Moved?.Invoke();
        if (dbl) RunTo(at);
    }

    private void Select(int id, bool dbl)
    {
        if (AlreadyOpen?.Invoke(id) == true) return;
        var again = id == S!.Target.AimId;
        TargetRequests.Select(S, id, shift: false);
        Status = again ? "互动" : "选目标";
        if (dbl && !again) (_pendingInteract, _pendingUntil) = (id, Time.Now + 1.5);
    }

    private void InteractWhenConfirmed()
    {
        if (_pendingInteract != S!.Target.AskedId) _pendingInteract = 0;   // the player has chosen another one since
        if (_pendingInteract == 0) return;
        var confirmed = _pendingInteract == S.Target.MyTargetId;
        if (confirmed) TargetRequests.Select(S, _pendingInteract, shift: false);
        if (confirmed || Time.Now > _pendingUntil) _pendingInteract = 0;
    }

    private void RunTo(Vector2 at)
    {
        var (origin, direction) = Cam!.ScreenToRay(at);
        var from = Me!.ViewPos;
        var distance = Underground(from) ? null : GroundRay.Find(origin, direction, Ground);
        // A bridge, a pier or a cellar's floor lies before the terrain.
        if (Scene.Colliders.Raycast(origin, direction, distance ?? GroundRay.Reach, Scenery, out var hit) && hit.Normal.Y >= 0.5f) distance = hit.Distance;
        if (distance == null)
        {
            Status = "那里没有地面";
            return;
        }
        var to = origin + direction * distance.Value;
        SendMove(from, to);
        var (x, y, _) = WorldCoords.FromScene(to);
        Status = $"跑过去：x {x}、y {y}";
    }

    /// <summary>
    /// The nearest other creature at the point; else a thing; else the own character; else 0. A slain NPC, but for the own pet, comes
    /// after the living and what lies on the ground.
    /// </summary>
    internal int Pick(Vector2 at)
    {
        var margin = 12 * MathF.Max(MathF.Min(Gui.ScreenWidth, Gui.ScreenHeight) / 1080f, 1);
        var (own, other, nearest) = (0, 0, float.MaxValue);
        foreach (var (id, view) in Dir!.Views)
        {
            var depth = Cam!.WorldToScreen(view.Object.Position).Z;
            if (depth is <= 0 or > PickReach) continue;
            if (!OnBody(at, view.Object.Position, view.Obj, margin) && NameRect?.Invoke(id)?.Contains(at with { Y = Gui.ScreenHeight - at.Y }) != true)
                continue;
            if (view.Obj is NpcObject { IsDead: true } && id != S!.Pet.Pet?.ObjectId) depth += PickReach;
            if (view == Me) own = id;
            else if (depth < nearest) (other, nearest) = (id, depth);
        }
        if (nearest <= PickReach) return other;
        var thing = PickExtra?.Invoke(at, margin) ?? 0;
        return other != 0 && !S!.Ground.All.ContainsKey(thing) ? other : thing != 0 ? thing : own;
    }

    private bool OnBody(Vector2 at, Vector3 feet, WorldObject body, float margin)
    {
        var up = Vector3.UnitY * MathF.Max(2 * body.CollisionHeight, 10);
        var middle = Cam!.WorldToScreen(feet + up / 2).X;
        var side = Cam.WorldToScreen(feet + up / 2 + Cam.Object.Right * MathF.Max(body.CollisionRadius, 5)).X;
        float foot = Cam.WorldToScreen(feet).Y, head = Cam.WorldToScreen(feet + up).Y;
        return MathF.Abs(at.X - middle) <= MathF.Max(MathF.Abs(side - middle), margin)
            && at.Y >= MathF.Min(foot, head) - margin / 2 && at.Y <= MathF.Max(foot, head) + margin / 2;
    }
}
