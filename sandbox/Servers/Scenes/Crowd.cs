/*
 * Fills a circle of the world with a made-up crowd and keeps it busy. The constructor builds the
 * members, adds them to the world and sorts out who can fight; after that each call of Step deals
 * out one step's part of the walks, blows, spells and lines. Blows and speech are only broadcast,
 * so they change no health. All choices draw on one seeded Random, so adding, dropping or moving a
 * draw changes all that follows it.
 */
using System.Numerics;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>
/// The worst daily frame: a third dressed players of all races, the rest townsfolk and monsters. Each second a third of them get a
/// new destination, 20 attack, 10 cast and 5 speak, and nobody is hurt. It has a chance of its own, so it is the same every time.
/// </summary>
internal sealed class Crowd
{
    private const int Stroll = 400;
    private const int StepsPerSecond = 1000 / World.StepMs, Attacks = 20, Casts = 10, Lines = 5;
    private const string Surnames = "云林江沈苏顾陆叶秦楚白萧唐宋洛温许纪安简", Names = "舟岚川月雪松竹星河羽墨青霜秋山海灯歌尘遥";

    /// <summary>
    /// The pattern ends before the &amp;&amp;, so the guide is left out whether it is a villager or
    /// a guard.
    /// </summary>
    private static readonly Npc[] Villagers = [.. Npcs.All.Where(npc => npc.Kind is NpcKind.Villager or NpcKind.Guard && npc.Id != Town.Guide)];
    private static readonly Npc[] Monsters = [.. Npcs.All.Where(npc => npc.Kind == NpcKind.Monster)];
    private static readonly Skill[] Spells = [.. Skills.All.Where(skill => skill.For != "none" && skill.Rule().Effect != SkillEffect.Own)];

    private static readonly string[] Talk =
        ["有人组队去遗迹吗？", "收狼皮，价钱好商量。", "今天广场真热闹。", "谁有多的灵魂弹？", "蟹王快出来了，来个治疗！", "血盟收人，新人也要。", "借过借过！", "哈哈哈"];

    private readonly World _world;
    private readonly Vector2 _middle;
    private readonly int _radius;
    private readonly Random _random = new(2024);
    private readonly List<Creature> _all = [], _players = [], _monsters = [], _fighters = [];
    private long _steps;
    private int _nextWalker;

    public Crowd(World world, Vector2 middle, int size, int radius)
    {
        (_world, _middle, _radius) = (world, middle, radius);
        for (var i = 0; i < size; i++)
        {
            var at = Ways.Somewhere(_random, middle, radius) ?? middle;
            // Counts within each kind: i = 3, 4 and 5 all give 1, so each kind goes through its
            // own table row by row.
            var number = i / 3;
            Creature member = (i % 3) switch
            {
                0 => Dressed(number),
                1 => new NpcCreature(Monsters[number % Monsters.Length], (int)at.X, (int)at.Y, 0),
                _ => new NpcCreature(Villagers[number % Villagers.Length], (int)at.X, (int)at.Y, 0),
            };
            (member.Extra, member.Heading) = (true, _random.Next(65536));
            // Dressed sets no position, so a player gets his only here, before Add.
            member.PlaceAt(at);
            world.Add(member);
            _all.Add(member);
        }
        _players.AddRange(_all.OfType<Character>());
        _monsters.AddRange(_all.Where(member => member is NpcCreature { IsMonster: true }));
        _fighters.AddRange([.. _players, .. _monsters]);
    }

    public void Step()
    {
        // A size below 2 gives no monster, and Any and NearestFoe would then pick from an empty
        // list.
        if (_monsters.Count == 0) return;
        // Share spreads a rate in whole numbers: at 10 steps a second, 5 lines would come as 0, 1,
        // 0, 1 and so on. _nextWalker goes round the list, so everybody's turn comes about every
        // three seconds.
        for (var i = Share(_all.Count / 3); i > 0; i--) Wander(_all[_nextWalker++ % _all.Count]);
        for (var i = Share(Attacks); i > 0; i--) Attack(Any(_fighters));
        for (var i = Share(Casts); i > 0; i--) Cast(Any(_players), Any(Spells));
        for (var i = Share(Lines); i > 0; i--) Speak(Any(_players), Any(Talk));
        // Counted last, as all four shares above must see the same step.
        _steps++;
    }

    /// <summary>This step's part of what happens in a second.</summary>
    private long Share(int perSecond) => perSecond * (_steps + 1) / StepsPerSecond - perSecond * _steps / StepsPerSecond;

    private T Any<T>(IReadOnlyList<T> things) => things[_random.Next(things.Count)];

    /// <summary>Every tenth has a glowing weapon.</summary>
    private Character Dressed(int number)
    {
        var (classId, _, female) = Catalog.Bodies[number % Catalog.Bodies.Length];
        // Twenty surnames by twenty names make 400 different pairs: number 23 takes surname 3 and
        // name (1 + 161) % 20 = 2. From 400 on a numeral is added, so number 400 has the name of
        // number 0 with a 1.
        var (mystic, grade, names) = (Catalog.IsMystic(classId), _random.Next(6), Surnames.Length * Names.Length);
        var who = new Character
        {
            Name =
                $"{Surnames[number % Surnames.Length]}{Names[(number / Surnames.Length + number * 7) % Names.Length]}{(number < names ? "" : number / names)}",
            ClassId = classId,
            Female = female,
            HairStyle = _random.Next(3),
            HairColor = _random.Next(3),
            Face = _random.Next(3),
            Running = _random.Next(3) > 0,
        };
        who.BeAt(10 + grade * 12);
        // The id is 100, plus ten for each type and one for each grade: a mystic who draws type 4
        // at grade 2 gets 142.
        var weapon = Catalog.Item(100 + 10 * (mystic ? 3 + _random.Next(2) : _random.Next(12)) + grade);
        who.Items.Add(new Item(weapon) { Worn = true, Enchant = number % 10 == number / 10 % 10 ? 7 + _random.Next(10) : 0 });
        if (!weapon.TwoHanded && !mystic) who.Items.Add(new Item(Catalog.Item(480 + grade)) { Worn = true });
        foreach (var part in OutfitScene.Suit(grade, mystic ? 2 : _random.Next(2))) who.Items.Add(new Item(Catalog.Item(part)) { Worn = true });
        return who;
    }

    /// <summary>A monster that a player has taken on is out of the play.</summary>
    private static bool IsFree(Creature who) => who is { Dead: false, Enemy: null };

    private void Wander(Creature who)
    {
        if (!IsFree(who)) return;
        var goal = Ways.Somewhere(_random, who.At, Stroll, who) ?? who.At;
        // Whoever would leave the circle heads a fifth of the way back to the middle instead, 300
        // from 1500 away.
        if (Vector2.Distance(goal, _middle) > _radius) goal = Ways.Reach(who.At, Vector2.Lerp(who.At, _middle, 0.2f));
        _world.Walk(who, goal.X, goal.Y);
    }

    /// <summary>
    /// The ! rests on the guard in Step, which lets nobody act unless there are both players and
    /// monsters.
    /// </summary>
    private Creature NearestFoe(Creature who) => (who is Character ? _monsters : _players).MinBy(foe => Vector2.DistanceSquared(foe.At, who.At))!;

    private void Attack(Creature who)
    {
        if (!IsFree(who)) return;
        var foe = NearestFoe(who);
        who.Moving = false;
        who.FaceTo(foe.X, foe.Y);
        _world.Broadcast(who, Packets.Blow(who, foe, 10 + _random.Next(90)));
    }

    private void Cast(Creature who, Skill skill) => CastScene.Mime(_world, who, skill.Rule().Hostile ? NearestFoe(who) : who, skill);

    private void Speak(Creature who, string text) => _world.Broadcast(who, Packets.Say(who.ObjectId, 0, who.Name, text));
}
