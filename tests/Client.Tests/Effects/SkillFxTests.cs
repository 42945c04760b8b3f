/*
 * Raises casts and blows as state events between one player and one monster, and checks which
 * effects and sounds exist at given moments. The constructor writes small tables, waits until both
 * have views and only then starts CombatFx; SkillFx and SkillSounds are reached from there. Cast
 * raises an event and returns the time to its release, the tests step the rig's clock, and Shown,
 * Heard and AllShown look objects up by name. Times add up within a test, so changing one Run
 * shifts every later check.
 */
using System.Numerics;
using Zq.Actor.Effects;
using Zq.Actor.Presence;
using Zq.Client.Tests.Actors;
using Zq.Engine.Audio;
using Zq.Engine.Scenes;
using Zq.Sandbox.World.Craft;
using Zq.State.Combat;
using Zq.State.Skills;

namespace Zq.Client.Tests.Effects;

/// <summary>A player at z = 100 casts at, and strikes, a monster at z = 300.</summary>
public sealed class SkillFxTests : IDisposable
{
    /// <summary>
    /// Quiet and PlainPotion have no row in any table. Potion has both a light and a sound, and
    /// SoulShot has a sound row with nothing in it.
    /// </summary>
    private const int Bolt = 10, Quiet = 19, Potion = 20, PlainPotion = 21, SoulShot = 2033;

    /// <summary>
    /// The potion's "sip" is left out, so that AllShown tells only of casts and blows. AllShown
    /// lists names in this order, not in the order of time.
    /// </summary>
    private static readonly string[] Effects = ["cast", "fly", "union", "hit", CombatFx.HitFx, CombatFx.SoulShotFx, "e_u510_e"];

    private readonly ActorRig _rig = new();
    private readonly ActorView _caster, _target;
    private readonly CombatFx _combat;

    public SkillFxTests()
    {
        // Each effect gets a single layer with no settings, as in "cast": [{}], which is enough
        // for an object to appear.
        _rig.Write("Effects/特效.json", $"{{\"effects\": {{{string.Join(',', Effects.Append("sip").Select(name => $"\"{name}\": [{{}}]"))}}}}}");
        _rig.Write("Effects/技能特效.json", """
            {"skills": {
              "10": {"fly": 0.5, "cast": [{"fx": "cast", "off": [0, 0, -1]}], "shot": [{"fx": "fly", "on": 0}],
                     "union": [{"fx": "union", "on": 7, "rot": [0, 90, 0]}], "hit": [{"fx": "hit", "off": [2, 0, 0]}, {"fx": "unknown"}]},
              "11": {"fly": 0.5, "shot": [{"fx": "fly"}, {"fx": "fly", "on": 0, "tgt": true}]},
              "20": {"shot": [{"fx": "sip"}]}}}
            """);
        // Lends rows by skill and level: 11 borrows from 10 at level 3 only, 12 at every level.
        // The key "013" must not serve skill 13, and 10 keeps its own row because 99 has none.
        _rig.Write("Effects/技能特效对照.json", """{"map": {"11": {"3": 10}, "12": 10, "013": 10, "10": 99}}""");
        // The columns are skill, level, then the sounds of cast, shot and hit. The number after
        // the first @ is a volume out of 255, and the one after the second sets the reach: S.shot
        // with 4 is heard up to 200.
        _rig.Write("Sounds/技能声音.tsv", "# sounds\n10\t1\t;;S.cast@128;\tS.shot@255@4\tS.hit\t\tS.m;S.f\n10\t5\tS.high\t\t\n20\t1\t\tS.gulp\t\n2033\t1\t\t\t\n");
        // A sound may be filed under its full name or without the group: "S/S.cast" and "S/shot"
        // are both found.
        string[] sounds = ["S/S.cast", "S/shot", "S/hit", "S/m", "S/gulp", "SkillSound/Critical_Hit_02"];
        _rig.Zip("Sounds/技能声音1.zip", [.. sounds.Select(n => (n + ".wav", new Tape(1000, 5f).ToWav()))]);
        _rig.Body("MFighter", "Wait");
        _rig.Npcs(ActorRig.Model(["a_u"], "Wait", "MagicShot"));
        var monster = _rig.Npc(x: 300);
        _caster = _rig.Start(_rig.Player());
        // The monster's view comes up over some frames, and the lookup below needs it to be there.
        _rig.Until(() => _rig.Director.ViewOf(monster.ObjectId) != null);
        _target = _rig.Director.Views[monster.ObjectId];
        _combat = new SceneObject("fx").Add<CombatFx>();
        _combat.Init(_rig.S, _rig.Director, _rig.Data);
    }

    public void Dispose() => _rig.Dispose();

    private static SkillFx Fx => SkillFx.Instance!;
    private static SceneObject? Shown(string effect) => Scene.Current.Find("特效 " + effect);
    private static AudioSource? Heard(string sound) => Scene.Current.Find("技能声音 " + sound)?.Get<AudioSource>();
    private static string AllShown => string.Join(' ', Effects.Where(name => Shown(name) != null));

    private static void Close(Vector3 wanted, Vector3 got) => Assert.True(Vector3.Distance(wanted, got) < 0.01f, $"{got} is not {wanted}");

    /// <summary>Gives the seconds until the release.</summary>
    private float Cast(int skill = Bolt, int target = -1, ActorView? caster = null, int hitMs = 1000)
    {
        // A negative target stands for the monster, so a cast at nobody needs an unused positive
        // id such as 999.
        caster ??= _caster;
        var cast = new CastInfo
        {
            CasterId = caster.Obj.ObjectId, TargetId = target < 0 ? _target.Obj.ObjectId : target, SkillId = skill, Level = 1, HitTimeMs = hitMs, TargetX = 500,
        };
        _rig.S.Skills.RaiseCast(cast);
        // Effects leave at the hit time plus the caster's lead. For the monster 1000 ms give 1.4
        // s, so its lead is 0.4 s.
        return hitMs / 1000f + caster.ReleaseLead;
    }

    [Fact]
    public void A_flood_of_blows_is_bounded_and_the_next_one_shows_and_sounds_again()
    {
        var attack = new AttackInfo { AttackerId = _caster.Obj.ObjectId };
        attack.Hits.Add(new() { TargetId = _target.Obj.ObjectId, Flags = 0x20 });
        (int Effects, int Sounds) After(int blows)
        {
            for (var i = 0; i < blows; i++) _combat.OnAttack(attack);
            // A blow shows only after the hit delay, so the count has to wait for it.
            _rig.Run(_combat.HitDelay + 0.1f);
            int Count(string name) => Scene.Current.Roots.Count(o => o.Name.StartsWith(name, StringComparison.Ordinal));
            return (Count("特效 "), Count("技能声音 "));
        }

        Assert.Equal((1000, 1000), After(10_000));
        // Lets the thousand run out, so that the next blow finds room again.
        _rig.Run(6);
        Assert.Equal((1, 1), After(1));
    }

    [Fact]
    public void A_cast_shows_and_sounds_its_stages_in_turn_whatever_he_drinks_meanwhile()
    {
        var release = Cast();
        _rig.Run(0.5f);
        Cast(Potion, hitMs: 0);
        _rig.Run(0.4f);
        Assert.Equal((true, true), (Shown("sip") != null, Heard("S.gulp") != null));
        Assert.Equal("cast", AllShown);
        Close(_caster.Object.Position, Shown("cast")!.Position);
        Assert.Equal((128 / 255f, 300, 2000), (Heard("S.cast")!.Volume, Heard("S.cast")!.MinDistance, Heard("S.cast")!.MaxDistance));
        Assert.Null(Heard("S.shot"));

        // With the 0.5 s and 0.4 s already run, this ends at the release itself.
        _rig.Run(release - 0.9f);
        SynchronizationContext.Current!.Post(_ => Cast(Potion, hitMs: 0), null);   // heard of in the frame of the release, before it
        _rig.Run(0.25f);
        Assert.Equal("fly union", AllShown);
        // At 0.25 s of a flight of 0.5 s it is halfway between z = 100 and z = 300, give or take
        // 20.
        Assert.InRange(Shown("fly")!.Position.Z, 180, 220);
        Close(_target.Object.Position + new Vector3(0, 46, 0), Shown("union")!.Position);
        Close(-Vector3.UnitX, Shown("union")!.Forward);     // to the right of one who faces the caster
        Assert.Equal((200, _caster.Object, null), (Heard("S.shot")!.MaxDistance, Heard("S.m")!.Object.Parent, Heard("S.hit")));

        // This makes 0.55 s since the release, just past the flight, so "fly" has given way to
        // "hit".
        _rig.Run(0.3f);
        Assert.Equal("union hit", AllShown);
        // The offset 2 in the table comes out as 16 units from the target towards the caster.
        Close(_target.Object.Position + new Vector3(0, 23, -16), Shown("hit")!.Position);
        Assert.Same(_target.Object, Heard("S.hit")!.Object.Parent);
    }

    [Fact]
    public void A_new_cast_takes_the_place_of_the_last_and_a_shot_waits_for_its_end()
    {
        Cast();
        _rig.Run(0.6f);
        var release = Cast();
        Cast(PlainPotion, hitMs: 0);
        Cast(SoulShot, hitMs: 0);
        // The first cast would have been released 0.5 s before this moment. As its shot is not
        // heard, the second cast has replaced it, while the two instant ones have not ended the
        // second.
        _rig.Run(release - 0.1f);
        Assert.Equal(("cast", null), (AllShown, Heard("S.shot")));
        _rig.Run(0.6f);
        Assert.NotNull(Heard("S.shot"));
        Assert.Null(Shown(CombatFx.SoulShotFx));
        _rig.Run(1);
        Close(SkillFx.FindBone(SkillFx.FromView(_caster), "weapon_r_bone")!.Position, Shown(CombatFx.SoulShotFx)!.Position);

        // So does one that has neither light nor sound.
        _rig.Run(6);
        Cast();
        _rig.Run(0.5f);
        Cast(Quiet, hitMs: 2000);
        _rig.Run(0.7f);
        Assert.Equal(("", null), (AllShown, Heard("S.shot")));
    }

    [Fact]
    public void Nothing_comes_of_a_broken_cast_but_what_was_released_arrives()
    {
        var caster = _caster.Obj.ObjectId;
        Cast();
        _rig.Run(0.5f);
        Assert.Equal("cast", AllShown);
        _rig.S.SkillExtra.RaiseCanceled(caster);
        _rig.Run(0.02f);
        Assert.Equal(("", 0), (AllShown, Fx.BusyUntil(caster)));

        var release = Cast();
        _rig.Run(0.8f);     // past the end of the broken one
        Assert.Equal(("cast", null), (AllShown, Heard("S.shot")));
        // The shot has been under way for 0.1 s when the cancel comes, so it must still land 0.5 s
        // after the release.
        _rig.Run(release - 0.8f + 0.1f);
        _rig.S.SkillExtra.RaiseCanceled(caster);
        _rig.Run(0.5f);
        Assert.Equal("union hit", AllShown);
        Assert.NotNull(Heard("S.hit"));

        // A monster throws after the hit time. By then it may have drunk or be at its next cast, which is heard of a little early, and be stunned.
        foreach (var (at, meanwhile) in ((float, Action)[])[(1.1f, () => Cast(Potion, caster: _target, hitMs: 0)), (0.8f, () => Cast(caster: _target))])
        {
            _rig.Run(6);
            Assert.Equal(1.4f, Cast(caster: _target, target: caster));
            _rig.Run(at);
            meanwhile();
            // Either way the cancel falls at 1.2 s, after the hit time of 1 s but before the
            // release at 1.4 s. The check at 1.5 s must still find the shot.
            _rig.Run(1.2f - at);
            _rig.S.SkillExtra.RaiseCanceled(_target.Obj.ObjectId);
            _rig.Run(0.3f);
            Assert.Equal("fly union", AllShown);
            Assert.NotNull(Heard("S.shot"));
        }
    }

    [Fact]
    public void Without_caster_and_target_the_cast_ends_at_the_reported_point()
    {
        var release = Cast(target: 999);
        _rig.Run(0.5f);
        // With the caster gone and target 999 never seen, only the cast's TargetX of 500 is left
        // to aim at.
        _caster.Object.Destroy();
        _rig.Run(release + 0.1f);
        Close(new Vector3(0, 23, 500), Shown("hit")!.Position);
        Close(new Vector3(0, 0, 500), Heard("S.hit")!.Object.Position);
    }

    [Fact]
    public void Far_casts_show_only_in_cut_scenes()
    {
        _rig.Crowd.Cam!.Object.Position = new Vector3(1600, 0, 0);
        Cast();
        _rig.Run(0.1f);
        // A cast too far from the camera is not taken up at all, so the caster doesn't count as
        // busy either.
        Assert.Equal(("", 0), (AllShown, Fx.BusyUntil(_caster.Obj.ObjectId)));

        // Bodies are registered by id in static state, so this one is removed before the assert,
        // which could otherwise leave it behind on failure.
        SkillFx.AddBody(-5, new SkillFx.Body { T = new SceneObject("actor") });
        Fx.CastScene(-5, 0, Bolt, 1, 1000);
        _rig.Run(0.1f);
        SkillFx.RemoveBody(-5);
        Assert.Equal("cast", AllShown);
    }

    [Fact]
    public void Tables_are_looked_up_by_skill_and_level()
    {
        // Skill 11 has a flight time in its own row but reports 0 at level 2: neither of its shot
        // lights has "on": 0 without "tgt", as the one of skill 10 has.
        foreach (var (skill, level, lender, flight) in
            (List<(int, int, int, float)>)[(10, 1, 10, 0.5f), (11, 2, 11, 0), (11, 3, 10, 0.5f), (12, 9, 10, 0.5f), (13, 1, 0, 0)])
            Assert.Equal((lender, flight), (Fx.Find(skill, level, out _, out var found) ? found : 0, Fx.FlyTimeOf(skill, level)));

        var sounds = _combat.Object.Get<SkillSounds>()!;
        // The row with the highest level not above the asked one wins: 3 takes the row of level 1.
        // The level -65528 has 8 in its low 16 bits and must still find nothing.
        foreach (var (level, sound) in (List<(int, string?)>)[(0, null), (-65535 + 7, null), (3, "S.cast"), (5, "S.high"), (int.MaxValue, "S.high")])
            Assert.Equal(sound, sounds.Find(Bolt, level, out var row) ? row.Cast.Single().Name : null);
    }

    [Fact]
    public void A_blow_splashes_on_the_near_side_when_the_swing_arrives()
    {
        var id = _target.Obj.ObjectId;
        _rig.S.Combat.RaiseAttacked(new AttackInfo
        {
            AttackerId = _caster.Obj.ObjectId, Hits = { new Hit(id, 0, 0x80), new Hit(id, 9, 0x37), new Hit(999, 9, 0) },
        });
        // Nothing may show at 0.35 s, and all must show at 0.45 s, so the hit delay has to lie
        // between.
        _rig.Run(0.35f);
        Assert.Equal("", AllShown);
        _rig.Run(0.1f);
        Assert.Equal(2, Scene.Current.Roots.Count(o => o.Name.StartsWith("特效 ")));
        // The caster stands at the smaller z, so -4.8 puts the splash on his side of the target.
        Close(_target.Object.Position + new Vector3(0, 23, -4.8f), Shown("e_u510_e")!.Position);
        Assert.NotNull(Heard("SkillSound.Critical_Hit_02"));
        Assert.StartsWith("ItemSound.fist_", CombatFx.HitSound(_caster));
        Assert.Null(CombatFx.HitSound(_target));
    }
}
