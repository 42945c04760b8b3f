/*
 * Walks over the director's characters every half second of game time: Update calls BeforeScan
 * once, then the subclass's Visit for each view that exists, and does nothing until Init has
 * brought a session and a director.
 */
using Zq.Actor.Model;
using Zq.Actor.Presence;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.State;

namespace Zq.Actor.Effects;

/// <summary>Twice a second brings what shines on every character in line with what the server says of him.</summary>
public abstract class ViewScan(float maxDistance) : Component, IUpdate
{
    private const float Seconds = 0.5f;

    private GameSession? _s;
    private ActorDirector? _dir;
    private double _next;

    /// <summary>Characters farther from the viewer get nothing.</summary>
    public float MaxDistance { get; set; } = maxDistance;

    public virtual void Init(GameSession session, ActorDirector? director) => (_s, _dir) = (session, director);

    public void Update()
    {
        if (_s == null || _dir == null || Time.Now < _next) return;
        _next = Time.Now + Seconds;
        BeforeScan(_dir.Views.Count);
        // Far characters are visited too, so that a subclass can take off what they wore. Without
        // a Lod the comparison is false, which counts as far.
        foreach (var view in _dir.Views.Values)
            if (view.Exists) Visit(view, near: view.Lod?.Distance <= MaxDistance);
    }

    private protected virtual void BeforeScan(int views) { }

    private protected abstract void Visit(ActorView view, bool near);

    private protected static int WeaponOf(ActorView view) => ActorView.HeldBy(view.Obj, view.IsMe).Right;

    /// <summary>
    /// The held object's parent is the weapon, and the weapon's parent the bone.
    /// </summary>
    private protected static bool IsShield(Renderer held) => held.Object.Parent?.Parent?.Name == WeaponModels.ShieldBone;
}
