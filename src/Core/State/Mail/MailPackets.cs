using Zq.Net.Wire;
using Zq.State.Items;

namespace Zq.State.Mail;

public static class MailPackets
{
    private const int Read = 1;

    /// <summary>
    /// FE:00AA  the received mail: D -, D count, then D id, S subject, S sender, D to pay, D seconds to live, D unread, D -,
    /// D attachments, D came back, D by the system, D -
    /// </summary>
    public static void Inbox(PacketReader r, GameSession s)
    {
        ReadHeaders(r, s.Mail.Inbox, received: true);
        s.Mail.NewMail = s.Mail.UnreadCount > 0;
        s.Mail.Raise();
    }

    /// <summary>FE:00AC  the sent mail: as FE:00AA with the receiver, ending after the attachments</summary>
    public static void Outbox(PacketReader r, GameSession s)
    {
        ReadHeaders(r, s.Mail.Outbox, received: false);
        s.Mail.Raise();
    }

    private static void ReadHeaders(PacketReader r, List<MailHeader> into, bool received)
    {
        r.Skip(4);
        r.Refill(into, r.ReadD(), 0, r =>
        {
            var mail = new MailHeader
            {
                Id = r.ReadD(), Subject = r.ReadS(), Other = r.ReadS(), Cod = r.ReadD() != 0, ExpireSec = r.ReadD(), Unread = r.ReadD() != 0,
            };
            r.Skip(4);
            mail.HasAttach = r.ReadD() != 0;
            if (!received) return mail;
            (mail.Returned, mail.BySystem) = (r.ReadD() != 0, r.ReadD() != 0);
            r.Skip(4);
            return mail;
        });
    }

    /// <summary>
    /// FE:00AB  a received mail: D id, D to pay, D -, S sender, S subject, S text, D count, then an item record, D -; Q price,
    /// D attachments, and D by the system where the server sends it. One that the player has left only tells the list what is new.
    /// </summary>
    public static void Received(PacketReader r, GameSession s)
    {
        var (left, mail) = (s.Mail.Reading.HasLeft(r, 0), new MailBody { Id = r.ReadD(), Cod = r.ReadD() != 0 });
        r.Skip(4);
        ReadBody(r, mail);
        mail.HasAttach = r.ReadD() != 0 || mail.Items.Count > 0;
        if (r.Remaining >= 4) mail.BySystem = r.ReadD() != 0;

        if (!left) s.Mail.Open = mail;
        foreach (var header in s.Mail.Inbox)
            if (header.Id == mail.Id) (header.Unread, header.HasAttach, header.Cod) = (false, mail.HasAttach, mail.HasAttach && mail.Cod);
        s.Mail.NewMail = s.Mail.UnreadCount > 0;
        s.Mail.Raise();
    }

    /// <summary>
    /// FE:00AD  a sent mail: D id, D to pay, S receiver, S subject, S text, D count, then an item record, D -; Q price, and
    /// with items D by the system where the server sends it
    /// </summary>
    public static void SentOne(PacketReader r, GameSession s)
    {
        var mail = new MailBody { Sent = true, Id = r.ReadD(), Cod = r.ReadD() != 0 };
        ReadBody(r, mail);
        mail.HasAttach = mail.Items.Count > 0;
        if (mail.HasAttach && r.Remaining >= 4) mail.BySystem = r.ReadD() != 0;
        s.Mail.Open = mail;
        if (s.Mail.Outbox.Find(m => m.Id == mail.Id) is { } header) (header.HasAttach, header.Cod) = (mail.HasAttach, mail.HasAttach && mail.Cod);
        s.Mail.Raise();
    }

    private static void ReadBody(PacketReader r, MailBody mail)
    {
        (mail.Other, mail.Subject, mail.Content) = (r.ReadS(), r.ReadS(), r.ReadS());
        r.ReadList(mail.Items, r.ReadD(), 0, InventoryState.ReadStored);
        mail.ReqAdena = r.ReadQ();
    }

    /// <summary>FE:00B2  what may be attached: D count, then an item record</summary>
    public static void Attachable(PacketReader r, GameSession s)
    {
        r.Refill(s.Mail.Attachable, r.ReadD(), 0, InventoryState.Read);
        s.Mail.Raise();
    }

    /// <summary>FE:00B3  mails have been read or are gone: D inbox, D count, then D id, D change (1 = read)</summary>
    public static void ChangeState(PacketReader r, GameSession s)
    {
        var received = r.ReadD() != 0;
        var box = received ? s.Mail.Inbox : s.Mail.Outbox;
        r.ReadList(r.ReadD(), 0, r =>
        {
            var (id, change) = (r.ReadD(), r.ReadD());
            if (box.Find(m => m.Id == id) is not { } mail) return;
            if (change == Read)
            {
                mail.Unread = false;
                return;
            }
            box.Remove(mail);
            if (s.Mail.Open is { } open && open.Id == id && open.Sent != received) s.Mail.Open = null;
        });
        s.Mail.NewMail = s.Mail.UnreadCount > 0;
        s.Mail.Raise();
    }

    /// <summary>FE:00A9, FE:002E  new mail has come; what follows does not matter</summary>
    public static void Arrived(PacketReader r, GameSession s) => s.Mail.RaiseArrived();

    /// <summary>FE:00B4  the server has taken the player's mail; what follows does not matter</summary>
    public static void SentOk(PacketReader r, GameSession s) => s.Mail.RaiseSent();
}
