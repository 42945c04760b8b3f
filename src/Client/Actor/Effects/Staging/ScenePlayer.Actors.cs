/*
 * Carries out a scene's commands for its own actors. RunNpc takes one command, finds its actor by
 * number in _actors and creates, removes, moves or animates it, or has it cast. SetOut only notes
 * goal and speed; MoveActors then carries the walk on by the seconds it is given. Actors are also
 * known to SkillFx as bodies under BodyId, so Create and Remove change both together. The camera
 * finds what it looks at through the same ActorOf.
 */
using System.Numerics;
using Zq.Actor.Model;
using Zq.Engine;
using Zq.Engine.Scenes;
using Zq.World.Coords;

namespace Zq.Actor.Effects;

// The scene's own actors, of which the server knows nothing: NPC models, airships, and bare points to look or cast at.
public sealed partial class ScenePlayer
{
    /// <summary>
    /// TurnRate is the share of the remaining turn made per second: a step of 0.05 s makes 0.3 of
    /// it, one of 1/6 s or more all of it.
    /// </summary>
    private const float WalkSpeed = 70, RunSpeed = 160, TurnRate = 6, UnplannedMoveSeconds = 4.5f;

    private readonly Dictionary<int, Cast> _actors = [];

    /// <summary>
    /// KindOf casts NpcItemType straight to this, so the order must match the numbers in the data.
    /// A number beyond these matches no case in RunNpc.
    /// </summary>
    private enum Command { Create, Remove, Move, Skill, Animate, CreateAirship, TimedMove }

    private sealed class Cast(SceneObject go, bool vehicle, float height, float radius)
    {
        public readonly SceneObject Go = go;
        public readonly bool Vehicle = vehicle;
        public readonly float H = height, R = radius;
        public CharacterRig? Rig;
        public Vector3 To;
        public bool Moving;
        public float Speed;
    }

    /// <summary>Under which id the skill effects know an actor; no object of the server has it.</summary>
    public static int BodyId(int number) => -number - 1000;

    private static Command KindOf(object? command) => (Command)I(command, "NpcItemType");

    /// <summary>
    /// An actor whose object has been destroyed counts as missing, even while its entry is still
    /// there.
    /// </summary>
    private Cast? ActorOf(int number) => _actors.GetValueOrDefault(number) is { Go.Exists: true } actor ? actor : null;

    /// <summary>
    /// Airships are left out, as they come from MakeAirship and not from NpcModels. Each id is
    /// asked for once, however many actors share it.
    /// </summary>
    private void PrefetchActors() =>
        NpcModels.Prefetch(_items.SelectMany(CommandsOf).Where(c => KindOf(c) == Command.Create).Select(c => I(c, "NpcID")).Where(id => id > 0).Distinct());

    /// <summary>
    /// A command whose condition fails, such as a move for a number that was never created, matches
    /// no case and is passed over.
    /// </summary>
    private void RunNpc(Dictionary<string, object?> command)
    {
        var number = I(command, "Index");
        var actor = ActorOf(number);
        switch (KindOf(command))
        {
            case Command.Create or Command.CreateAirship:
                Create(number, command);
                break;
            case Command.Remove:
                Remove(number);
                break;
            case Command.Move or Command.TimedMove when actor != null && PlaceOf(command) is { } place:
                SetOut(actor, ToScene(place), command);
                break;
            case Command.Skill when actor != null:
                CastSkill(actor, number, command);
                break;
            case Command.Animate when actor != null && S(command, "AnimName") is not ("" or "0") and var clip:
                PlayClip(actor, clip, B(command, "IsLoop"));
                break;
        }
    }

    private void Create(int number, Dictionary<string, object?> command)
    {
        // A number used again replaces its actor; otherwise the old object would stay in the scene
        // with no entry leading to it.
        Remove(number);
        var go = new SceneObject("过场演员" + number, Object)
        {
            Position = Triple(command, "Location") is { } at ? ToScene(at) : default,
            Rotation = Rotations.Turn(0, WorldCoords.HeadingToYaw(I(command, "Yaw"))),
        };
        var actor = _actors[number] = new Cast(go, KindOf(command) == Command.CreateAirship, F(command, "ColH"), F(command, "ColR"));
        // With neither airship nor model the actor stays a bare point, without a rig but still a
        // target for camera and skills.
        if (actor.Vehicle) PutAirship(go);
        else if (I(command, "NpcID") is > 0 and var npc && NpcModels.Get(npc) is { } prototype)
        {
            actor.Rig = CharacterRig.Clone(prototype, go);
            actor.Rig.FaceParentForward();
            actor.Rig.Object.Active = true;
            PlayClip(actor, "wait", loop: true);
        }
        // Comes after the rig is made, because the body is handed the rig as it is now. Number 3
        // is registered as -1003.
        SkillFx.AddBody(BodyId(number), new SkillFx.Body { T = go, Rig = actor.Rig, HasObj = actor.H > 0, ColR = actor.R, ColH = actor.H });
    }

    private void PutAirship(SceneObject parent)
    {
        if (MakeAirship?.Invoke() is not { } ship) return;
        // The local pose is reset only after this, so that the ship takes on the actor's own place
        // and heading.
        ship.SetParent(parent);
        (ship.LocalPosition, ship.LocalRotation) = (default, Quaternion.Identity);
    }

    private void Remove(int number)
    {
        // SkillFx lets go of the body before its object is destroyed.
        SkillFx.RemoveBody(BodyId(number));
        if (_actors.Remove(number, out var actor)) actor.Go.Destroy();
    }

    private void RemoveActors()
    {
        // .NET allows entries to be removed while a Dictionary's keys are walked; adding one in
        // this loop would throw.
        foreach (var number in _actors.Keys) Remove(number);
    }

    private void SetOut(Cast actor, Vector3 to, Dictionary<string, object?> command)
    {
        var run = B(command, "IsRun");
        (actor.To, actor.Moving, actor.Speed) = (to, true, run ? RunSpeed : WalkSpeed);
        // A timed move gets its speed from the distance: 450 units without a planned time take 4.5
        // s, so 100 per second, unless ShortestMoveSeconds is longer. IsRun then only picks the
        // clip.
        if (KindOf(command) == Command.TimedMove)
            actor.Speed = Vector3.Distance(actor.Go.Position, to) / MathF.Max(ShortestMoveSeconds, _moveSec.GetValueOrDefault(command, UnplannedMoveSeconds));
        PlayClip(actor, run ? "run" : "walk", loop: true);
    }

    private void CastSkill(Cast actor, int number, Dictionary<string, object?> command)
    {
        var target = I(command, "TargetIndex");
        if (ActorOf(target) is { } other && SkillFx.Facing(actor.Go.Position, other.Go.Position) is { } towards) actor.Go.Rotation = towards;
        PlayClip(actor, "spatk01", loop: false, "cast", "atk01", "skill");
        // Target 0 is actor 0 if there is one, else the player's own character, much as in
        // SightOf; without him the id is 0.
        var targetId = target != 0 || _actors.ContainsKey(0) ? BodyId(target) : Me?.Obj?.ObjectId ?? 0;
        if (I(command, "SkillID") is > 0 and var skill) SkillFx.Instance?.CastScene(BodyId(number), targetId, skill, level: 1, I(command, "HitMs"));
    }

    /// <summary>
    /// The first clip found wins, in the order given. If none is found, nothing is started and the
    /// rig is left as it is.
    /// </summary>
    private static void PlayClip(Cast actor, string wanted, bool loop, params ReadOnlySpan<string> alternatives)
    {
        if (actor.Rig is not { } rig) return;
        var clip = rig.FindClip(wanted);
        foreach (var alternative in alternatives) clip ??= rig.FindClip(alternative);
        if (wanted == "walk") clip ??= rig.FindClip("run");
        if (wanted is "wait" or "atkwait") clip ??= rig.FindClip("wait", "atkwait");
        if (clip != null) rig.Play(clip, loop);
    }

    /// <summary>In straight lines: actors don't follow the ground.</summary>
    private void MoveActors(float seconds)
    {
        foreach (var actor in _actors.Values)
        {
            if (!actor.Moving || !actor.Go.Exists) continue;
            var way = actor.To - actor.Go.Position;
            var (left, step) = (way.Length(), actor.Speed * seconds);
            // Arrival sets the exact goal, so a long frame can't carry the actor past it.
            if (left <= step)
            {
                (actor.Go.Position, actor.Moving) = (actor.To, false);
                PlayClip(actor, "wait", loop: true);
                continue;
            }
            // With 100 left and a step of 7, 0.07 of the way is added. The check avoids dividing
            // by a tiny distance, which can get here when seconds is 0.
            if (left > 1e-5f) actor.Go.Position += way * (step / left);
            if (SkillFx.Facing(default, way) is { } ahead) actor.Go.Rotation = Quaternion.Slerp(actor.Go.Rotation, ahead, MathF.Min(1, TurnRate * seconds));
        }
    }
}
