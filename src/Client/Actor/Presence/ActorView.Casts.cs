using System.Diagnostics;
using System.Numerics;
using Zq.Actor.Model;
using Zq.Engine.Basics;

namespace Zq.Actor.Presence;

// Casts: players act them out by their class's sequence of clips, everybody else with one clip and its end.
public sealed partial class ActorView
{
    /// <summary>Seconds in which the pose of a buff sinks back.</summary>
    private const float BuffFade = 0.9f;

    private readonly List<(string Clip, double Start, float Speed)> _steps = [];
    private int _step;

    /// <summary>The timings of the class's sequence, while the last cast went by one.</summary>
    private (float Lead, float Full, float FxStop)? _sequence;

    /// <summary>The time of the hit.</summary>
    private double _castUntil;

    private double _buffHoldAt = -1;
    private bool _lasting, _endPending, _noEnd, _buffSlow;

    // For the effects and sounds of the cast that has just begun, in seconds from its hit; negative is before.

    /// <summary>When the skill leaves the caster.</summary>
    public float ReleaseLead => _sequence?.Lead ?? MathF.Min(0.5f, 0.4f * EndLength);

    /// <summary>When the last clip ends.</summary>
    public float ReleaseFull => _sequence?.Full ?? MathF.Min(1.2f, EndLength);

    /// <summary>When the effect of casting ends.</summary>
    public float CastFxStopLead => _sequence?.FxStop ?? ReleaseLead;

    private float EndLength => _noEnd || _clips == null ? 0 : _clips.Length(_clips.CastEnd);

    /// <summary>For those who match effects and sounds to the clips; debug builds only.</summary>
    [Conditional("DEBUG")]
    public static void OrigLog(string line)
    {
        TextLog.AppendInFolder("技能动作.log", line);
    }

    public void PlayCast(int hitTimeMs, Vector3 target, int skillId)
    {
        // A potion takes no time, and leaves the spell that he is at alone, and its throw.
        if (hitTimeMs <= 0 && _lasting && Time.Now < _castUntil + MathF.Max(0, ReleaseFull)) return;
        ForgetCast();
        (_lasting, _noEnd) = (hitTimeMs > 0, _walk.On);
        if (_walk.On) return;   // he drinks his potion as he runs
        Face(target);
        if (PlayCastOriginal(hitTimeMs, skillId)) return;

        var now = Time.Now;
        _castUntil = now + Math.Max(0.6, hitTimeMs / 1000.0);
        _attackUntil = Math.Max(_attackUntil, _castUntil);
        if (_clips is not { } clips) return;

        // What is cast on nobody or as a blessing stops at its peak, and has no throw at its end.
        _noEnd = SkillAnims.Kind(skillId) is SkillAnims.K.NoTarget or SkillAnims.K.Buff;
        _endPending = !_noEnd;
        if ((hitTimeMs < 1000 ? clips.CastShort ?? clips.CastMid : hitTimeMs < 2000 ? clips.CastMid : clips.CastLong) is not { } clip) return;
        Show(clip, loop: false, restart: _noEnd);
        if (!_noEnd) return;
        var length = clips.Length(clip);
        var peak = CastPeaks.Of(clip) is >= 0 and var known ? known : length / 2;
        (_buffHoldAt, _buffSlow) = (now + peak, true);
        _attackUntil = Math.Max(_castUntil, now + MathF.Min(peak, length));
    }

    /// <summary>Ends the cast that he is at, but no throw after its hit, nor a blow or a gesture.</summary>
    public void BreakOff()
    {
        if (Time.Now < _castUntil) CancelActionAnim();
    }

    /// <summary>False when the cast is left to the single clip.</summary>
    private bool PlayCastOriginal(int hitTimeMs, int skillId)
    {
        if (ClassKey is not { } classKey) return false;
        if (!SkillAnims.UseOriginal || !SkillAnims.HasTable || _clips is not { } clips)
        {
            OrigLog($"{skillId} 没走原版：开关{SkillAnims.UseOriginal} 真表{SkillAnims.HasTable} 模型{_clips != null}");
            return false;
        }

        var hitTime = MathF.Max(0, hitTimeMs / 1000f);
        (_sequence, _castUntil) = ((0, 0, 0), Time.Now + hitTime);
        if (SkillAnims.Sequence(classKey, WeaponAnimIndex, skillId) is not { } wanted)
        {
            OrigLog($"{skillId} {classKey} 武器{WeaponAnimIndex} 字母[{SkillAnims.Letter(skillId)}] 原版不播动作");
            return true;
        }

        var names = Array.ConvertAll(wanted.Clips, clips.Named);
        var lengths = Array.ConvertAll(names, name => name == null ? 0 : MathF.Max(0.05f, clips.Length(name)));
        var plan = CastPlan.Fit(lengths, wanted.Hold, hitTime, Obj.CastSpd);
        _sequence = (plan.Shot - hitTime, plan.End - hitTime, plan.FxStop - hitTime);
        Schedule(names, lengths, plan);
        LogSequence(skillId, hitTime, wanted, names, plan);
        return true;
    }

    private void Schedule(string?[] clips, float[] lengths, CastPlan plan)
    {
        var start = Time.Now;
        for (var i = 0; i < clips.Length; i++)
        {
            if (clips[i] is { } clip && plan.Seconds[i] > 0) _steps.Add((clip, start, lengths[i] / MathF.Max(0.01f, plan.Seconds[i])));
            start += plan.Seconds[i];
        }
        _attackUntil = Math.Max(_attackUntil, start);
        if (_steps.Count > 0) PlayOrigStep(0);
    }

    [Conditional("DEBUG")]
    private void LogSequence(int skillId, float hitTime, SkillAnims.Steps wanted, string?[] found, CastPlan plan)
    {
        var steps = found.Select((clip, i) => $"{clip ?? $"(没有 {wanted.Clips[i]})"} {plan.Seconds[i]:0.00}秒");
        OrigLog($"{Obj.Name} {skillId} {ClassKey} 武器{WeaponAnimIndex} 字母[{SkillAnims.Letter(skillId)}] 读条{hitTime:0.00}秒 施法速度{Obj.CastSpd} "
            + $"拉长第{wanted.Hold}段 速度{plan.Speed:0.00}倍 放出{plan.Release:0.00}秒 打中{plan.Shot:0.00}秒：{string.Join(" > ", steps)}");
    }

    private void PlayOrigStep(int step)
    {
        _step = step;
        Show(_steps[step].Clip, loop: false, restart: true, fade: step == 0 ? Fade : 0.1f);
        Lod!.SetSpeed(_steps[step].Speed);
    }

    private void TickCast()
    {
        var now = Time.Now;
        if (_endPending && now >= _castUntil)
        {
            _endPending = false;
            Act(_clips!.CastEnd, 0.3f, 1);
        }
        TickOrig();
        if (_buffHoldAt < 0 || now < _buffHoldAt) return;
        _buffHoldAt = -1;
        if (now < _castUntil) Lod!.SetSpeed(0);
    }

    private void TickOrig()
    {
        while (_step + 1 < _steps.Count && Time.Now >= _steps[_step + 1].Start) PlayOrigStep(_step + 1);
    }

    private void ForgetCast()
    {
        _steps.Clear();
        (_sequence, _buffHoldAt) = (null, -1);
        _lasting = _endPending = _noEnd = _buffSlow = false;
    }
}
