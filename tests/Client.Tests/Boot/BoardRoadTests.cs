/*
 * Sends a form's text through the real window and checks that it reaches the server while the log
 * shows only the variable's name. The typed text itself begins with "bypass", so it must not be
 * taken for a command.
 */
namespace Zq.Client.Tests.Boot;

public sealed class BoardRoadTests
{
    [Theory]
    [InlineData("bypass\t-h\tpass\t$new", "对话指令 → bypass「pass\t$new」", true)]
    [InlineData("link\t$new", "对话指令 → link「$new」", true)]
    [InlineData("$new", "对话指令 → bypass「$new」", true)]
    [InlineData("write\t$new", "对话指令认不得：「write\t$new」", false)]
    public void WhatIsTypedIntoAFormIsSentButNotLogged(string action, string logged, bool sent)
    {
        using var rig = new WorldRig();
        var packets = new List<string>();
        // Leaves out the first byte, so that the two-byte characters behind it are read in step.
        rig.S.Net.Sending = body => packets.Add(System.Text.Encoding.Unicode.GetString(body.AsSpan(1)));
        rig.Receive($"7B C=1 8*{{S}} S=新密码<br1><edit\tvar=new\twidth=200><br1><button\tvalue=改\taction=\"{action}\">");
        rig.Game.Fill("新密码", "bypass hunter2", 40, 26);
        rig.Game.Press("改");
        Assert.Equal(sent, packets.Exists(packet => packet.Contains("hunter2")));
        Assert.Contains(rig.Game.Lines, line => line.EndsWith(logged));
        Assert.DoesNotContain(rig.Game.Lines, line => line.Contains("hunter2"));
    }
}
