/*
 * Every frame Update walks the director's views and looks each player up in the session's mounts.
 * Ride hangs the mount under the view's object, raises the rider's LOD object to the saddle and
 * picks the mount's animation. The child's name, Mark plus the model's number, records which mount
 * stands there. Nothing happens until Init has given both a session and a director.
 */
using System.Numerics;
using Zq.Actor.Model;
using Zq.Actor.Presence;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.State;
using Zq.State.Objects;
using Zq.State.Social;

namespace Zq.Actor.Effects;

/// <summary>Puts the mount's model under every player who rides, and lifts him onto it.</summary>
public sealed class MountFx : Component, IUpdate
{
    public const string Mark = "坐骑 ";

    private const float UsualHeight = 60, BuildSeconds = 0.25f;

    /// <summary>
    /// Lift by view id. An entry also marks a rider whom Update must put down again once he has no
    /// mount.
    /// </summary>
    private readonly Dictionary<int, float> _lift = [];
    private readonly Dictionary<int, string> _names = [];
    private GameSession? _s;
    private ActorDirector? _dir;
    private double _next;

    public static bool On { get; set; } = true;

    /// <summary>The rider is lifted by this part of the mount's height.</summary>
    public static float SaddleRatio { get; set; } = 0.55f;

    public void Init(GameSession session, ActorDirector? director) => (_s, _dir) = (session, director);

    public void Update()
    {
        if (_s == null || _dir == null) return;
        var due = Time.Now >= _next;
        if (due) _next = Time.Now + BuildSeconds;
        var mounts = _s.RideFish.Mounts;
        // With no mounts left the walk still runs while someone is lifted, or he would stay in the
        // air.
        if (mounts.Count == 0 && _lift.Count == 0) return;
        foreach (var (id, view) in _dir.Views)
        {
            if (!view.Exists || view.Lod is not { } lod) continue;
            var npc = On && view.Obj is PlayerObject ? mounts.GetValueOrDefault(id) : 0;
            if (npc != 0) Ride(id, view, lod, RideFishState.Template(npc), due);
            else if (_lift.Remove(id))
            {
                view.Object.ChildStartingWith(Mark)?.Destroy();
                lod.Object.LocalPosition = Vector3.Zero;
            }
        }
    }

    /// <summary>
    /// Takes the highest mesh top in the rig's own scale: a top of 40 on a part scaled 2 under a
    /// rig scaled 1 gives 80. A result of 5 or less counts as unknown and becomes UsualHeight.
    /// </summary>
    public static float Height(CharacterRig rig)
    {
        var (top, rigScale) = (0f, MathF.Max(0.0001f, rig.Object.LossyScale.Y));
        foreach (var part in rig.Object.GetInChildren<SkinnedRenderer>())
            if (part.Mesh is { } mesh) top = MathF.Max(top, mesh.Bounds.Max.Y * part.Object.LossyScale.Y / rigScale);
        return top > 5 ? top : UsualHeight;
    }

    private void Ride(int id, ActorView view, LodActor lod, int npc, bool due)
    {
        var mount = view.Object.ChildStartingWith(Mark);
        // A missing mount has a null name and so differs already; HasComeLate is reached only with
        // a mount present.
        if (mount?.Name != NameOf(npc) || due && HasComeLate(mount, npc))
        {
            // Until the model is read and a build is due, the old mount and the old lift stay.
            if (!due || !IsRead(npc)) return;
            mount?.Destroy();
            mount = Build(view.Object, npc);
            lod.Mount = mount.Get<CharacterRig>();
            // Without a model the lift is 60 * 0.55 = 33.
            _lift[id] = (lod.Mount != null ? Height(lod.Mount) : UsualHeight) * SaddleRatio;
        }
        var saddle = Vector3.UnitY * _lift.GetValueOrDefault(id);
        if (lod.Object.LocalPosition != saddle) lod.Object.LocalPosition = saddle;
        if (mount!.Get<CharacterRig>() is not { } rig) return;
        var clip = view.Obj.Here.Moving ? rig.FindClip("Run", "Walk") : rig.FindClip("Wait");
        if (clip != null && clip != rig.Current) rig.Play(clip, loop: true, restart: false, fade: 0.15f);
    }

    /// <summary>He has been riding on nothing, and a pack has brought the model.</summary>
    private static bool HasComeLate(SceneObject mount, int npc) => mount.Get<CharacterRig>() == null && IsRead(npc) && NpcModels.Get(npc) != null;

    /// <summary>A worker reads the model; until then the rider stays as he is.</summary>
    private static bool IsRead(int npc) => NpcModels.Prefetch(npc).IsCompleted;

    /// <summary>
    /// Without a model it still returns an empty object with the right name, so Ride does not build
    /// anew at each turn.
    /// </summary>
    private SceneObject Build(SceneObject rider, int npc)
    {
        if (NpcModels.Get(npc) is not { } prototype) return new SceneObject(NameOf(npc), rider);
        var rig = CharacterRig.Clone(prototype, rider);
        rig.Object.Name = NameOf(npc);
        rig.FaceParentForward();
        rig.Object.Active = true;
        return rig.Object;
    }

    private string NameOf(int npc) => _names.TryGetValue(npc, out var name) ? name : _names[npc] = Mark + npc;
}
