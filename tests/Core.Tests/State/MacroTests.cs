/*
 * Follows macros from the server's packets into the list, from typed lines into commands and back,
 * through the checks before saving, and through playback. The parser and the writer get the link
 * between skill names and ids as a function, and the runner gets its time, its log and its action
 * from the caller, so those parts run here without a session. Saving does need one, because it
 * compares with the macros already in the list and sends a packet.
 */
using Zq.Core.Tests.Packets;
using Zq.State.Macros;

namespace Zq.Core.Tests.State;

public class MacroTests
{
    private static Macro Macro(int id, string name, params MacroCmd[] cmds)
    {
        var macro = new Macro { Id = id, Name = name };
        macro.Cmds.AddRange(cmds);
        return macro;
    }

    private static MacroCmd Text(string text) => new() { Type = MacroType.Text, Cmd = text };

    /// <summary>
    /// A macro with a known id takes the old one's place, so 丙 stands where 甲 was. A new revision
    /// number starts the list again, even though only one of its two announced macros has come.
    /// </summary>
    [Fact]
    public void ARevisionComesOneMacroAPacket()
    {
        static string Packet(int revision, int id, string name) => $"E8 D={revision} C C=2 C=1 D={id} S={name} S S C=3 C=1 C C=6 D=5 C=0 S=";

        var t = new TestSession().Receive(Packet(1, 7, "甲"), Packet(1, 8, "乙"), Packet(1, 7, "丙"));
        Assert.Equal(["丙", "乙"], t.State.Macros.List.Select(m => m.Name));
        Assert.Equal((MacroType.Delay, 5), (t.State.Macros.Find(8)!.Cmds[0].Type, t.State.Macros.Find(8)!.Cmds[0].D1));
        Assert.Equal("丁", Assert.Single(t.Receive(Packet(2, 9, "丁")).State.Macros.List).Name);
        // The last C=0 says that no macro follows. This empties the list although the revision is
        // still 2.
        Assert.Empty(t.Receive("E8 D=2 C C=1 C=0").State.Macros.List);
    }

    /// <summary>
    /// What can't be understood stays a text line instead of failing: a delay that is no number, an
    /// unknown skill, a shortcut with a part missing or two spaces. Typed shortcut numbers start at
    /// 1 and stored ones at 0, so 2 5 becomes 1 and 4. A negative delay becomes 0.
    /// </summary>
    [Theory]
    [InlineData(" /Delay 3 ", MacroType.Delay, 3, 0)]
    [InlineData("/delay -5", MacroType.Delay, 0, 0)]
    [InlineData("/delay x", MacroType.Text, 0, 0)]
    [InlineData("/useskillforce 重击 ", MacroType.Skill, 5, 0)]
    [InlineData("/useskill 轻击", MacroType.Text, 0, 0)]
    [InlineData("/useshortcut 2 5", MacroType.Shortcut, 1, 4)]
    [InlineData("/useshortcut 2  5", MacroType.Text, 0, 0)]
    [InlineData("/useshortcut 2", MacroType.Text, 0, 0)]
    public void ALineBecomesItsCommand(string line, MacroType type, int d1, int d2)
    {
        // The function returns 0 for a name it doesn't know, and the parser then keeps the line as
        // text.
        var cmd = MacroText.Parse(line, name => name == "重击" ? 5 : 0);
        Assert.Equal((type, d1, d2, line.Trim()), (cmd.Type, cmd.D1, cmd.D2, cmd.Cmd));
    }

    [Fact]
    public void CommandsBecomeLinesAgain()
    {
        // The empty first command gives no line at all. D2 = 11 is written as 12, which undoes the
        // step from 1 to 0 in parsing.
        var macro = Macro(1, "甲", new(), new() { Type = MacroType.Skill, D1 = 5 }, new() { Type = MacroType.Shortcut, D2 = 11 },
            new() { Type = MacroType.Item, D1 = 57 }, Text("你好"));
        Assert.Equal("/useskill 技5\n/useshortcut 1 12\n/useitem 57\n你好", MacroText.JoinAll(macro, id => $"技{id}"));
        Assert.Equal(["a", "b"], MacroText.ParseAll("a\r\n\r\n b", _ => 0).Select(c => c.Cmd));
    }

    /// <summary>
    /// Id 0 means a new macro. Each refused one breaks a single rule just past its limit, such as
    /// 200 + 56 = 256 characters, so the message shows which check took hold. Names are compared
    /// without regard to case.
    /// </summary>
    [Fact]
    public void OnlyASoundMacroIsSent()
    {
        var t = new TestSession();
        var macros = t.State.Macros.List;
        macros.Add(Macro(1, "Heal"));

        string? Save(Macro macro) => MacroRequests.Save(t.State, macro);

        Assert.Equal("请输入按键宏的名字", Save(Macro(0, " ")));
        Assert.Equal("至少要有一条指令", Save(Macro(0, "甲")));
        Assert.Equal("指令最多 12 条", Save(Macro(0, "甲", [.. Enumerable.Repeat(Text("a"), 13)])));
        Assert.Equal("指令字太长（合计最多 255 字）", Save(Macro(0, "甲", Text(new string('a', 200)), Text(new string('a', 56)))));
        Assert.Equal("这个名字已经有别的按键宏用了", Save(Macro(0, "heal", Text("a"))));
        var described = Macro(0, "甲", Text("a"));
        described.Desc = new string('a', 33);
        Assert.Equal("说明最多 32 个字", Save(described));
        while (macros.Count < 48) macros.Add(Macro(100 + macros.Count, $"{macros.Count}"));
        Assert.Equal("按键宏最多 48 个", Save(Macro(0, "甲", Text("a"))));
        Assert.Empty(t.Sent);

        // With 48 macros in the list a change to id 1 is still allowed, and its own name doesn't
        // count as taken. The name is trimmed before it is sent.
        Assert.Null(Save(Macro(1, " heal ", Text(new string('a', 250)), new() { Type = MacroType.Action, D1 = 5, D2 = 6, Cmd = "/走" })));
        // The packet numbers the commands from 1 and has its own type codes: a text is 3, an
        // action 2. D1 goes out as a D, D2 as a C.
        var expected = PacketText.Build($"CD D=1 S=heal S= S= C=0 C=2 C=1 C=3 D=0 C=0 S={new string('a', 250)} C=2 C=2 D=5 C=6 S=/走");
        Assert.Equal(Convert.ToHexString(expected), Assert.Single(t.Sent));
    }

    [Fact]
    public void PlaysOneCommandATickAndWaitsForItsDelay()
    {
        var runner = new MacroState().Runner;
        var played = new List<string>();
        var now = 10.0;
        var failures = 0;
        runner.Log = _ => failures++;
        runner.Exec = cmd =>
        {
            played.Add($"{cmd.Cmd}@{now}");
            // Each command fails on purpose: the runner must log it and go on, hence the two
            // failures at the end.
            throw new InvalidOperationException();
        };
        runner.Start(Macro(1, "甲", Text("a"), new() { Type = MacroType.Delay, D1 = 1 }, Text("b")), now);
        // Tick 10 plays a, tick 10.25 starts the delay of 1 second, tick 11.25 plays b. The tick
        // at 11.5 finds nothing left and stops, after which the loop adds its last step and now is
        // 11.75.
        for (; runner.Running is not null; now += 0.25) runner.Tick(now);
        Assert.Equal(["a@10", "b@11.25"], played);
        Assert.Equal((11.75, 2), (now, failures));
    }
}
