using Zq.State.Items;

namespace Zq.State.Mail;

/// <summary>One line of a mail list.</summary>
public sealed class MailHeader
{
    public int Id;
    public string Subject = "";

    /// <summary>Who sent it; in the outbox, who gets it.</summary>
    public string Other = "";

    /// <summary>The receiver has to pay for what is attached.</summary>
    public bool Cod;

    /// <summary>Seconds, as sent: how long it is still kept, or the moment since 1970.</summary>
    public int ExpireSec;

    /// <summary>Nobody keeps a letter for thirty years.</summary>
    public int SecondsLeft => ExpireSec < 1_000_000_000 ? ExpireSec : ExpireSec - (int)(Clock.UtcNow - DateTime.UnixEpoch).TotalSeconds;

    public bool Unread;
    public bool HasAttach;

    /// <summary>It came back. This and <see cref="BySystem"/> only in the inbox.</summary>
    public bool Returned;

    public bool BySystem;
}

/// <summary>The mail being read.</summary>
public sealed class MailBody
{
    public int Id;

    /// <summary>From the outbox.</summary>
    public bool Sent;

    public bool Cod;
    public bool HasAttach;
    public bool BySystem;
    public string Other = "";
    public string Subject = "";
    public string Content = "";

    /// <summary>What the receiver has to pay.</summary>
    public long ReqAdena;

    public readonly List<InventoryItem> Items = [];
}

public sealed class MailState
{
    public readonly List<MailHeader> Inbox = [];
    public readonly List<MailHeader> Outbox = [];

    /// <summary>The items of the bag that may be attached.</summary>
    public readonly List<InventoryItem> Attachable = [];

    /// <summary>The screen sets it to none when the player goes back to a list.</summary>
    public MailBody? Open;

    /// <summary>The letter asked for.</summary>
    public readonly Topic Reading = new();

    public readonly Deed Sending = new();

    public bool NewMail;

    public event Action? Changed;
    public event Action? Arrived;

    /// <summary>The server has taken the mail that the player wrote.</summary>
    public event Action? Sent;

    public int UnreadCount => Inbox.Count(m => m.Unread);

    /// <summary>Back to the list: a letter that is still on its way stays away.</summary>
    public void Leave()
    {
        Open = null;
        Reading.Turn(0);
    }

    internal void Raise() => Changed?.Invoke();

    internal void RaiseArrived()
    {
        NewMail = true;
        Arrived?.Invoke();
        Changed?.Invoke();
    }

    internal void RaiseSent() => Sent?.Invoke();
}
