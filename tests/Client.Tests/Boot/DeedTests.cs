/*
 * Plays a whole headless game with scripted presses and compares the bytes of its requests with
 * the expected ones. A scene is a block of rows, and each row gives steps for Hands, the requests
 * they must cause and the server's answer. Receive feeds packets in, the Sending hook collects in
 * _sent what goes out, and Expect compares that list and empties it, so a check covers what was
 * sent since the one before. Both write packets in the same shorthand, which Packet turns into
 * bytes. xUnit makes a new instance for each case, so each starts from the bag and the friend 501
 * that the constructor sends.
 */
using System.IO.Compression;
using System.Text.RegularExpressions;
using Zq.Actor.Presence;
using Zq.Client.Tests.Actors;
using Zq.Core.Tests.Packets;
using Zq.Engine;
using Zq.Engine.Devices;
using Zq.Sandbox.Data;
using Zq.State.Items;
using Zq.UI.Hud;

namespace Zq.Client.Tests.Boot;

/// <summary>From a press in the whole game to the bytes of its request, for all that spends, gives or destroys something, and for saying no.</summary>
public sealed partial class DeedTests : IDisposable
{
    /// <summary>The object id of each is its item id + 9000, and its picture is called as it is.</summary>
    private static readonly (string Name, int Id, int Kind, int InBag)[] Things =
    [
        ("长剑", 101, InventoryItem.Weapon, 1), ("短弓", 131, InventoryItem.Weapon, 1), ("皮甲", 330, InventoryItem.Armor, 1),
        ("宝石", 213, InventoryItem.Other, 25), ("魂弹", 463, InventoryItem.Other, 2000), ("药水", 600, InventoryItem.Other, 300),
        ("铁矿", 700, InventoryItem.Other, 50), ("木材", 710, InventoryItem.Other, 80), ("小麦", 801, InventoryItem.Other, 90),
        ("大麦", 802, InventoryItem.Other, 40), ("木材配方", 853, InventoryItem.Other, 1), ("药水配方", 855, InventoryItem.Other, 1),
        ("生命石", 872, InventoryItem.Other, 2), ("卷轴", 955, InventoryItem.Other, 3), ("辅助石", 956, InventoryItem.Other, 4),
        ("金币", 57, InventoryItem.Other, 50000),
    ];

    /// <summary>
    /// The first row of a scene is its name and its key here, the others are its steps. Two scenes
    /// of the same name would make ToDictionary throw.
    /// </summary>
    private static readonly Dictionary<string, string[]> Scenes =
        Table.Split("# ", StringSplitOptions.RemoveEmptyEntries).Select(scene => Parts(scene, "\n")).ToDictionary(rows => rows[0], rows => rows[1..]);

    private readonly WorldRig _rig = new(WriteTables, pace: 0);
    private readonly List<string> _sent = [];

    public DeedTests()
    {
        _rig.SilenceServer();
        // The count must agree with the records that follow it; Packet turns each name×count into
        // one.
        Receive($"11 H=0 H={Things.Length} {string.Join(' ', Things.Select(thing => $"{thing.Name}×{thing.InBag}"))}; 45 D=0");
        Receive("31 here D D=501 S=小满 B188 B8 D D D speeds B12 S= B16 C C B5");
        // Hooked up last, so that whatever the game sends while it takes in the bag and the friend
        // is not held against the first Expect.
        _rig.S.Net.Sending = body => _sent.Add(Convert.ToHexString(body));
    }

    public static IEnumerable<object[]> SceneNames(bool slowFrames) => Scenes.Keys.Select(scene => new object[] { scene, slowFrames });

    [Theory, MemberData(nameof(SceneNames), false), MemberData(nameof(SceneNames), true)]
    public void APressSendsItsRequestAndADoubleClickNoMore(string scene, bool slowFrames)
    {
        var now = DateTime.UtcNow;
        Clock.Use(() => now);   // no question runs out because the machine is busy
        var hands = new Hands(_rig.Game.Gui, slowFrames);
        foreach (var row in Scenes[scene])
        {
            // Both arrows are optional: "a, b->X<-Y" gives the steps "a, b", the request X and the
            // answer Y. A row without "->" has an empty request group, and Expect then demands
            // that nothing was sent.
            var parts = Regex.Match(row, "^(?<steps>.*?)(->(?<requests>.*?))?(<-(?<answer>.*))?$").Groups;
            var clicked = false;
            // Only the last step's result is kept, so a row is pressed a second time only when it
            // ends in a single click.
            foreach (var step in Parts(parts["steps"].Value, ", ")) clicked = hands.Do(step);
            Expect(parts["requests"].Value, row);

            // The server is quick: its answer has changed the window before the second press.
            Receive(parts["answer"].Value);
            if (!clicked) continue;
            hands.Again();
            Expect("nothing", "the second press of " + row);
        }
    }

    [Fact]
    public void TheGaugesOfADeadFriendAndPetAreEmptyUntilTheyLiveAgain()
    {
        int Reds(string packets)
        {
            Receive(packets);
            return _rig.Game.Gui.Drawn.Count(drawn => drawn.Color == new Color(0.62f, 0.14f, 0.1f));
        }
        // The pet 502 comes first and the friend 501 joins after it, so that the count in living
        // has the gauges of both.
        Receive("B2 D=1 D=502 D D here D B12 speeds 3*{D} C C C C=0 C D S D S 5*{D} D=20 D=90 4*{D} 3*{Q} 12*{D} B10 D D; B1");
        var living = Reds("4F D=501 D D=501 S=小满 D D D=20 D=90 4*{D}");
        // The tuple is built from left to right: first both die and three red bars go, then both
        // live again and the count is back where it was.
        Assert.Equal((living - 3, living), (Reds("00 D=501 7*{D}; 00 D=502 7*{D}"), Reds("01 D=501; 01 D=502")));
    }

    [Fact]
    public void AssistMayBeHammeredUntilItHasChosenSomebody()
    {
        var hands = new Hands(_rig.Game.Gui);
        Receive("44 D=3 D=2 D=6 D; B9 D=501 H D");
        hands.Do("F3");
        Receive("23 D=501 D=502 here D");
        hands.Again();
        // Covers everything sent since the constructor, so it also shows that the first F3 sent
        // nothing while 501 had chosen nobody.
        Expect("1F D=502 here C=0", "the press after the friend's choice");
        Receive("31 here D D=502 S=小桥 B188 B8 D D D speeds B12 S= B16 C C B5; B9 D=502 H D; 23 D=502 D=501 here D");
        hands.Again();
        Expect("nothing", "one press more");
    }

    [Fact]
    public void ADoubleClickOnAMacroThatTakesASwordOffAndSwitchesShotsOnTakesNothingBack()
    {
        var hands = new Hands(_rig.Game.Gui);
        // Slots are counted from zero here: slot 7, with macro 12, is F8, and slot 6, with the
        // shots, is the one that the macro calls 7.
        Receive("21 H=1 H=2 D=9101 D=101 D Q=1 H=0 H H=1 B42; 45 D=2 D=1 D=6 D=9463 B20 D=4 D=7 D=12 D");
        Receive("E8 D C C=1 C D=12 S=剑弹 S= S= C=3 C=3 C C=5 D=101 C S=/useitem~101 C C=6 D=9 C S=/delay~9 C C=4 D=0 C=6 S=/useshortcut~1~7");
        hands.Do("F8");
        Expect("19 D=9101 D=0", "the first press");
        Receive("21 H=1 H=2 长剑×1; FE:000C D=463 D=1");
        hands.Again();
        // One more frame, in which a second run of the macro could still send something.
        _rig.Game.Frame();
        Expect("nothing", "the second one");
    }

    [Fact]
    public void TheTargetShowsItsWoundsAndGoesWhenItLeaves()
    {
        var (hud, actors) = (_rig.Find<HudView>("战斗画面"), _rig.Find<ActorDirector>("角色们"));
        Receive("B9 D=501 H D; 18 D=501 D=2 D=9 D=30 D=10 D=80");
        _rig.Game.Until(() => actors.ViewOf(501) != null, "the newcomer");
        // Kept now, because ViewOf gives null once he has left, and the body must be asked whether
        // it still exists.
        var body = actors.ViewOf(501)!.Object;
        Assert.Equal(("小满", 30f, 80f), (hud.TargetName, hud.TargetHp, hud.TargetHpMax));
        // The 52 carries 0 of 0 where the 4F had 20 of 90, and must not wipe those numbers out.
        Receive("4F D=501 D D=501 S=小满 D D D=20 D=90 4*{D}; 52 D=501 S=小满 D D D=0 D=0 4*{D}");
        Assert.Equal((20, 90), (hud.TargetHp, hud.TargetHpMax));
        // The 18 lists pairs: 9 is what he has left and 10 the most he can have. With only the 9
        // sent, the most stays as it was.
        Receive("18 D=501 D=1 D=9 D=60");
        Assert.Equal(60, hud.TargetHp);

        Receive("08 D=501");
        _rig.Game.Skip(3);
        Assert.Equal((false, null, false), (hud.HasTarget, actors.ViewOf(501), body.Exists));
    }

    [Fact]
    public void AKeyOrASpellThatGoesOnStrikesOnlyWhomHeMeans()
    {
        var game = _rig.Game;
        Receive("45 D=1 D=2 D=4 D=22 D=1 C D; 0C D=502 D=1003001 D=1 here D D D D speeds D D D C C C=0 C=0");
        Receive("0C D=503 D=1000001 D=0 here 4*{D} speeds 3*{D} C C C C=0");
        // The doubled braces come out single, so PacketText reads 3*{D}.
        foreach (var pet in new[] { "D=1 D=504", "D=2 D=505" })
            Receive($"B2 {pet} D D here D B12 speeds 3*{{D}} 5*{{C}} D S D S 11*{{D}} 3*{{Q}} 12*{{D}} B10 D D");
        foreach (var (target, opcode) in new[] { (502, "01"), (503, "01"), (504, "1F"), (501, "1F") })
        {
            Receive($"B9 D={target} H D");
            game.Gui.KeyPress(Key.D1);
            game.Frame();
            Expect($"{opcode} D={target} here C=0", $"the key 1 at {target}");
            // Whatever this second confirmation made the game send would turn up in the next
            // Expect and fail it.
            Receive($"B9 D={target} H D");
        }

        foreach (var (target, request) in new[] { (502, "39 D=22 D=0 C=0"), (501, "nothing") })
        {
            Receive($"B9 D=501 H D; B9 D={target} H D");
            game.Skip(1);
            game.Press("强制");
            game.Skip(1);
            game.Press("F5");
            Expect("39 D=22 D=1 C=0", $"the forced spell at {target}");
            game.Press("强制");
            // Nobody presses F5 again; the spell has to repeat by itself. Waiting ends with the
            // first packet, so that a further repeat is not counted, while at 501 all four seconds
            // must pass in silence.
            for (var i = 0; i < 4 && _sent.Count == 0; i++) game.Skip(1);
            Expect(request, $"the same when he no longer forces it, at {target}");
        }
    }

    /// <summary>
    /// Order and number must agree exactly. The word "here" is worked out now, at the check, so the
    /// character must not have moved since the request was sent. The list is emptied only when the
    /// check succeeds.
    /// </summary>
    private void Expect(string requests, string after)
    {
        var expected = Parts(requests.Replace("nothing", ""), ";").Select(request => Convert.ToHexString(Packet(request))).ToList();
        Assert.True(_sent.SequenceEqual(expected), $"{after}\n  sent     {string.Join(' ', _sent)}\n  expected {string.Join(' ', expected)}");
        _sent.Clear();
    }

    private static string[] Parts(string text, string between) => text.Split(between, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    /// <summary>
    /// All packets are taken in before the one frame that follows, so the game draws only their
    /// joint result. An empty text is just a frame.
    /// </summary>
    private void Receive(string packets)
    {
        foreach (var packet in Parts(packets, ";")) _rig.S.Net.Receive(Packet(packet));
        _rig.Game.Gui.Frame();
    }

    /// <summary>
    /// Works word by word and needs a character in the world. 长剑×1 becomes a record that begins
    /// D=9101 D=101 D=0 Q=1; words it does not know go to PacketText unchanged.
    /// </summary>
    private byte[] Packet(string text)
    {
        var me = _rig.S.World.Me!;
        return PacketText.Build(string.Join(' ', Parts(text, " ").Select(word => word switch
        {
            "me" => $"D={me.ObjectId}",
            "here" => $"D={me.X} D={me.Y} D={me.Z}",
            _ when word.Split('×') is [var name, var count] => ItemRecord(name, count),
            _ => word,
        })));
    }

    /// <summary>The bow is refined, and has 150 of the element earth.</summary>
    private static string ItemRecord(string name, string count)
    {
        // Single throws on a name that is not in Things, so a misspelt item fails at once. The
        // bow's fields fill the same 16 bytes as the B16 of the others: 4 + 8 + 2 + 2.
        var (_, id, kind, _) = Things.Single(thing => thing.Name == name);
        return $"D={9000 + id} D={id} D=0 Q={count} H={kind} B12 {(name == "短弓" ? "D=77 B8 H=3 H=150" : "B16")} B18";
    }

    private static void WriteTables(string data)
    {
        Write("itemname", Things.Select(thing => $"{thing.Id}\t{thing.Name}\t"));
        Write("itemicon", Things.Select(thing => $"{thing.Id}\t{thing.Name}"));
        Write("actionname", Actions.All.Select(action => $"{action.Id}\t{action.Name}\t{action.Name}\t{action.Category}\t-2"));
        Write("skillicon", ["22\t火球\t1\t1", "4270\t负重\t0\t0"]);
        Write("skillinfo", ((int[])[103, 104, 203]).Select(level => $"22\t{level}\t10\t0\t600\t火"));
        // The item ids in these rows, 853, 710 and 700, then 855, 600 and 801, are all in Things
        // and so have a name and a picture.
        Write("recipe", ["3\t853\t1\t710\t1\t10\t100\t700:2", "5\t855\t1\t600\t5\t20\t100\t801:6"]);

        using var pack = ZipFile.Open(Path.Join(Directory.CreateDirectory(Path.Join(data, "UI")).FullName, "图标.zip"), ZipArchiveMode.Create);
        foreach (var name in Things.Select(thing => thing.Name).Concat(Actions.All.Select(action => action.Name)).Concat(["火球", "负重"]))
        {
            // Closed at the end of each round, because an archive being created can have only one
            // entry open at a time.
            using var picture = pack.CreateEntry(name + ".png").Open();
            picture.Write(ActorRig.Png);
        }

        void Write(string table, IEnumerable<string> rows) => File.WriteAllLines(Path.Join(data, "system", table + ".tsv"), rows);
    }

    public void Dispose()
    {
        // The clock is shared by the whole process, so a time that stands still must not outlive
        // its test.
        Clock.Use(null);
        _rig.Dispose();
    }
}
