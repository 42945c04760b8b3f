/*
 * Joins the mail window to the session. Listing, reading and sending are plain requests, whereas
 * rejecting, cancelling and deleting also leave the open letter. The session's Arrived and Sent
 * events come back as chat lines, and a sent letter also clears the draft.
 */
using Zq.Data.Zqtext;
using Zq.State;
using Zq.State.Mail;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindMail()
    {
        _mailWnd = new();

        // what the server tells
        S.Mail.Arrived += () => AddChat("（邮件）有新的信到了——系统选单「邮件箱」");
        S.Mail.Sent += OnMailSent;

        // what it asks
        _mailWnd.ItemName = Names.Item;

        // what it sends
        _mailWnd.OnInbox = () => MailRequests.Inbox(S);
        _mailWnd.OnOutbox = () => MailRequests.Outbox(S);
        _mailWnd.OnAttachable = () => MailRequests.Attachable(S);
        _mailWnd.OnBack = () => S.Mail.Leave();
        _mailWnd.OnRead = ReadLetter;
        _mailWnd.OnTake = TakeAttachments;
        _mailWnd.OnReject = id => LeaveLetter(MailRequests.Reject, id);
        _mailWnd.OnCancel = id => LeaveLetter(MailRequests.CancelSent, id);
        // The requests take an array, so the one id is wrapped; the type is spelled out because it
        // can't be inferred here.
        _mailWnd.OnDelete = (sent, id) => LeaveLetter<int[]>(sent ? MailRequests.DeleteSent : MailRequests.DeleteReceived, [id]);
        _mailWnd.OnSend = (to, subject, text, items, cod, amount) => MailRequests.Send(S, to, subject, text, items, cod, amount);
    }

    /// <summary>
    /// Runs on the session's Sent event, not on pressing send, so the draft stays until then.
    /// </summary>
    private void OnMailSent()
    {
        AddChat("（邮件）信寄出去了");
        _mailWnd.ClearSent();
        MailRequests.Outbox(S);
    }

    private void ReadLetter(bool sent, int id)
    {
        if (sent) MailRequests.ReadSent(S, id);
        else MailRequests.ReadReceived(S, id);
    }

    /// <summary>
    /// Reads the letter again after taking, to get its state without the attachments.
    /// </summary>
    private void TakeAttachments(int id)
    {
        MailRequests.TakeAttachments(S, id);
        MailRequests.ReadReceived(S, id);
    }

    /// <summary>A request after which the open letter is gone.</summary>
    private void LeaveLetter<T>(Action<GameSession, T> request, T which)
    {
        request(S, which);
        S.Mail.Leave();
    }
}
