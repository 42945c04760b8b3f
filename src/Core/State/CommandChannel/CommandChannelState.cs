namespace Zq.State.CommandChannel;

public readonly record struct ChannelParty(string Leader, int LeaderId, int Members);

public readonly record struct ChannelMember(string Name, int ObjectId, int ClassId);

/// <summary>Several parties under one leader.</summary>
public sealed class CommandChannelState
{
    /// <summary>The player's party is in a channel.</summary>
    public bool Open;

    public string Leader = "";

    /// <summary>The loot mode.</summary>
    public int Loot;

    public int TotalMembers;
    public readonly List<ChannelParty> Parties = [];

    /// <summary>The leader of the party whose members were asked for; the window that asks may note it here.</summary>
    public int ShownPartyLeader;
    public readonly List<ChannelMember> ShownMembers = [];

    /// <summary>Who invites the party into a channel; the window that shows the question clears it.</summary>
    public string? InviteFrom;

    public event Action? Changed;

    /// <summary>The name of who invites.</summary>
    public event Action<string>? Invited;

    internal void Raise() => Changed?.Invoke();

    internal void RaiseInvite(string who)
    {
        InviteFrom = who;
        Invited?.Invoke(who);
    }
}
