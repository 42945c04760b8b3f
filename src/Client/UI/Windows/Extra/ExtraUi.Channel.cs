/*
 * Shows the command channel from the session's state and sends requests to change it. A tap on a
 * party remembers its leader and asks for its members, which the second list draws from
 * ShownMembers. Both lists are built in the same _rows, one after the other.
 */
using Zq.Engine;
using Zq.State;
using Zq.State.CommandChannel;
using Zq.UI.Common;

namespace Zq.UI.Windows;

// The command channel: its parties, the members of one of them, inviting and ousting.
public sealed partial class ExtraUi
{
    private string _invitee = "";

    /// <summary>The leader of the party that was tapped last.</summary>
    private string? _chanSel;

    private void DrawChannel(Panel panel, GameSession s)
    {
        using var w = Win(panel, 280, 340);
        if (!w.Shown) return;
        var (c, channel) = (w.Content, s.Channel);
        ZqGui.Label(c.At(2, 0, c.W, 14), $"频道长：{channel.Leader}　共 {channel.TotalMembers} 人", ZqGui.TextGold);

        // One row for each party in the same order, so the tapped row is also the index into
        // channel.Parties.
        foreach (var party in channel.Parties) Row($"{party.Leader} 的队伍（{party.Members} 人）");
        if (List(c.At(0, 18, c.W, 130), _rows, ref panel.Scroll) is >= 0 and var tapped)
        {
            _chanSel = channel.Parties[tapped].Leader;
            CommandChannelRequests.ShowPartyMembers(s, channel.Parties[tapped].LeaderId);
        }

        // The buffer is shared; without this the parties would stand above the members in the
        // second list.
        _rows.Clear();
        foreach (var member in channel.ShownMembers) Row($"{member.Name}　{ClassName(member.ClassId)}");
        List(c.At(0, 154, c.W, 90), _rows, ref panel.SecondScroll);
        ChannelButtons(c.Below(250), s);
    }

    private void ChannelButtons(Rect r, GameSession s)
    {
        _invitee = TextBox.Draw(r.At(0, 0, r.W - 120, 20), Prefix + "频道名字", _invitee, 16);
        if (ZqGui.Button(r.At(r.W - 116, 0, 56, 22), "邀请") && !string.IsNullOrWhiteSpace(_invitee))
        {
            CommandChannelRequests.Invite(s, _invitee.Trim());
            _invitee = "";
        }
        // Does nothing until a party has been tapped, since ousting goes by its leader's name.
        if (ZqGui.Button(r.At(r.W - 58, 0, 56, 22), "踢出") && _chanSel != null) CommandChannelRequests.Oust(s, _chanSel);
    }
}
