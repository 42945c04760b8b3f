using System.Numerics;
using Zq.Engine.Basics;
using Zq.State.Objects;

namespace Zq.Actor.Presence;

// Which clip plays: what the object's state calls for, unless an action has the body for a while.
public sealed partial class ActorView
{
    private const float Fade = 0.15f, CombatSeconds = 5, AttackSeconds = 0.9f;

    /// <summary>As the clip last asked for: the death clip, held at its end.</summary>
    private const string Lying = "#躺";

    private static readonly string[] AttackClips = ["Atk01_1HS_MFighter", "Atk02_1HS_MFighter", "Atk03_1HS_MFighter"];

    private string? _asked;
    private bool _askedToLoop;

    /// <summary>A blow, a flinch, a cast or a gesture plays until then.</summary>
    private double _attackUntil;

    private double _combatUntil, _chairUntil = -1, _deathEnd = -1;
    private bool _onChair;

    private int _attacks;
    private double _lastAttack = -99, _attackGap = -1;

    /// <summary>Whether the object with that id sits on a chair, not on the ground.</summary>
    public static Func<int, bool>? OnChair { get; set; }

    private bool Seated => Obj.Sitting || Obj is PlayerObject { StoreOpen: true };

    /// <summary>One blow, as fast as the last two followed each other.</summary>
    public void PlayAttack(Vector3 target)
    {
        var now = Time.Now;
        (_combatUntil, _attackUntil) = (now + CombatSeconds, now + AttackSeconds);
        Heed();
        _steps.Clear();
        Face(target);
        if (now - _lastAttack is > 0.2 and < 2.5) _attackGap = now - _lastAttack;
        _lastAttack = now;

        var blow = _attacks++ % AttackClips.Length;
        if (_plainRig != null) Play(AttackClips[blow], loop: false, restart: true);
        if (_clips?.Attacks[blow] is not { } clip) return;
        var length = _clips.Length(clip);
        var speed = length > 0.05f && _attackGap > 0 ? Math.Clamp(length / (0.95f * (float)_attackGap), 0.6f, 3) : 1;
        Show(clip, loop: false, restart: true, fade: 0.08f);
        Lod!.SetSpeed(speed);
        if (length > 0.05f) _attackUntil = now + length / speed;
    }

    /// <summary>Only NPCs flinch.</summary>
    public void PlayHurt()
    {
        _combatUntil = Time.Now + CombatSeconds;
        if (Obj is NpcObject { IsDead: false } && Time.Now >= _attackUntil) Act(_clips?.Hurt, 0.3f, 0.8f);
    }

    public void PlaySocial(int actionId)
    {
        if (!Obj.IsDead) Act(_clips?.Social(actionId), 0.5f, 8);
    }

    public void CancelActionAnim()
    {
        ForgetCast();
        (_attackUntil, _castUntil) = (0, 0);
        Lod?.SetSpeed(1);
    }

    /// <summary>For the plain model; the clip that plays already goes on.</summary>
    private void Play(string clip, bool loop, bool restart = false)
    {
        if (!restart && clip == _asked) return;
        _asked = clip;
        _plainRig?.Play(clip, loop, restart, Fade);
    }

    private void Show(string clip, bool loop, bool restart = false, float fade = Fade)
    {
        (_asked, _askedToLoop) = (clip, loop);
        Lod!.Play(clip, loop, restart, fade);
    }

    /// <summary>Plays the clip once and keeps the body for its length, within these seconds.</summary>
    private void Act(string? clip, float least, float most)
    {
        if (clip == null) return;
        Show(clip, loop: false);
        _attackUntil = Time.Now + Math.Clamp(_clips!.Length(clip), least, most);
    }

    private void Animate(bool moving)
    {
        var now = Time.Now;
        if (moving && _walk.On && now < _attackUntil) CancelActionAnim();
        if (_plainRig != null) AnimatePlain(moving);
        if (_clips is not { } clips) return;
        Lod!.Posture = Obj.IsDead || _swimming || _onChair ? Posture.Other : Seated ? Posture.Sitting : Posture.Upright;
        if (Obj.IsDead)
        {
            UpdateDead(clips);
            return;
        }

        _deathEnd = -1;
        if (Obj is NpcObject npc) npc.SpawnedDead = false;
        TickCast();
        TickChair(clips, moving);
        if (now < _attackUntil || !moving && now < _chairUntil) return;
        // The wait may have stood in for a blow that the model lacks, and would stay at its end.
        if (Choose(clips, moving) is not { } clip || clip == _asked && _askedToLoop) return;
        Show(clip, loop: true, fade: _buffSlow && !moving ? BuffFade : Fade);
        (_buffSlow, _buffHoldAt) = (false, -1);
    }

    private void AnimatePlain(bool moving)
    {
        if (Obj.IsDead) Play("Death_MFighter", loop: false);
        else if (Time.Now >= _attackUntil) Play(!moving ? "Wait_1HS_MFighter" : Obj.Running ? "Run_1HS_MFighter" : "Walk_1HS_MFighter", loop: true);
    }

    private string? Choose(ActorClips clips, bool moving)
    {
        if (_swimming && clips.Swim != null) return moving ? clips.Swim : clips.SwimWait;
        if (moving) return Obj.Running ? clips.Run : clips.Walk;
        if (Seated) return _onChair ? clips.ChairWait : clips.Sit ?? clips.Wait;
        var inCombat = SkillAnims.UseOriginal ? Obj.InCombat : Time.Now < _combatUntil;
        return inCombat && Obj is PlayerObject ? clips.CombatWait ?? clips.Wait : clips.Wait;
    }

    private void TickChair(ActorClips clips, bool moving)
    {
        var onChair = Obj.Sitting && clips.ChairWait != null && OnChair?.Invoke(Obj.ObjectId) == true;
        if (onChair == _onChair) return;
        _onChair = onChair;
        if (moving || (onChair ? clips.ChairSit : clips.ChairStand) is not { } clip) return;
        Show(clip, loop: false);
        _chairUntil = Time.Now + MathF.Max(0.2f, clips.Length(clip));
    }

    /// <summary>Falls, unless it was found dead, and then lies.</summary>
    private void UpdateDead(ActorClips clips)
    {
        if (Obj is not NpcObject { SpawnedDead: true } && clips.Death != null)
        {
            if (_deathEnd < 0)
            {
                CancelActionAnim();
                _deathEnd = Time.Now + clips.Length(clips.Death);
                Show(clips.Death, loop: false);
            }
            if (Time.Now < _deathEnd) return;
        }
        if (clips.DeathWait != null)
        {
            if (_asked != clips.DeathWait) Show(clips.DeathWait, loop: true);
        }
        else if (clips.Death != null && _asked != Lying)
        {
            Show(clips.Death, loop: false);
            Lod!.SkipToEnd();
            _asked = Lying;
        }
    }
}
