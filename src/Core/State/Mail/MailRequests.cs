using Zq.Net.Wire;

namespace Zq.State.Mail;

public static class MailRequests
{
    public const int LongestName = 16, LongestSubject = 128, LongestText = 512, MostItems = 8;

    /// <summary>D0:0065  asks what may be attached</summary>
    public static void Attachable(GameSession s) => s.Net.Send(Packet.Ex(0x0065).ToArray());

    /// <summary>
    /// D0:0066  sends a mail: S receiver, D to pay, S subject, S text, D count, then D object id, Q count; Q price.
    /// Returns what is wrong with it, and then sends nothing.
    /// </summary>
    public static string? Send(GameSession s, string? to, string? subject, string? text,
        IReadOnlyList<(int ObjectId, long Count)>? items, bool cod, long reqAdena)
    {
        to = to?.Trim() ?? "";
        items ??= [];
        if (to == "") return "请输入收件人";
        if (to.Length > LongestName) return "收件人名字太长";
        if (string.IsNullOrWhiteSpace(subject)) return "请输入主题";
        if (subject.Length > LongestSubject) return $"主题最多 {LongestSubject} 字";
        if (text?.Length > LongestText) return $"内容最多 {LongestText} 字";
        if (items.Count > MostItems) return $"附件最多 {MostItems} 件";
        if (cod && (reqAdena < 1 || items.Count == 0)) return "付款要求要有附件、也要填金额";

        s.Mail.Sending.Send(s, Packet.Ex(0x0066).S(to).D(cod ? 1 : 0).S(subject).S(text)
            .D(items.Count).Each(items, (w, i) => w.D(i.ObjectId).Q(i.Count)).Q(cod ? reqAdena : 0).ToArray(), "FE:00B4 " + Deed.Refusal);
        return null;
    }

    /// <summary>D0:0067  asks for the received mail</summary>
    public static void Inbox(GameSession s) => s.Net.Send(Packet.Ex(0x0067).ToArray());

    /// <summary>D0:0068  deletes received mail: D count, then D id</summary>
    public static void DeleteReceived(GameSession s, int[] ids) => s.Net.Send(Packet.Ex(0x0068).D(ids.Length).Each(ids, (w, id) => w.D(id)).ToArray());

    /// <summary>D0:0069  reads a received mail: D id</summary>
    public static void ReadReceived(GameSession s, int id) => Read(s, 0x0069, id);

    /// <summary>D0:006A  takes what is attached, and pays for it: D id</summary>
    public static void TakeAttachments(GameSession s, int id) => s.Net.Send(Packet.Ex(0x006A).D(id).ToArray());

    /// <summary>D0:006B  sends a received mail back: D id</summary>
    public static void Reject(GameSession s, int id) => s.Net.Send(Packet.Ex(0x006B).D(id).ToArray());

    /// <summary>D0:006C  asks for the sent mail</summary>
    public static void Outbox(GameSession s) => s.Net.Send(Packet.Ex(0x006C).ToArray());

    /// <summary>D0:006D  deletes sent mail: D count, then D id</summary>
    public static void DeleteSent(GameSession s, int[] ids) => s.Net.Send(Packet.Ex(0x006D).D(ids.Length).Each(ids, (w, id) => w.D(id)).ToArray());

    /// <summary>D0:006E  reads a sent mail: D id</summary>
    public static void ReadSent(GameSession s, int id) => Read(s, 0x006E, id);

    private static void Read(GameSession s, int request, int id)
    {
        s.Mail.Reading.Turn(id);
        s.Net.Send(Packet.Ex(request).D(id).ToArray());
    }

    /// <summary>D0:006F  calls a sent mail back: D id</summary>
    public static void CancelSent(GameSession s, int id) => s.Net.Send(Packet.Ex(0x006F).D(id).ToArray());
}
