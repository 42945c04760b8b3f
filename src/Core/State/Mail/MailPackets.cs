using Zq.Net.Wire;

namespace Zq.State.Mail;

public static class MailPackets
{
    /// <summary>FE:00AA</summary>
    public static void Inbox(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00AC</summary>
    public static void Outbox(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00AB</summary>
    public static void Received(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00AD</summary>
    public static void SentOne(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00B2</summary>
    public static void Attachable(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00B3</summary>
    public static void ChangeState(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00A9, FE:002E</summary>
    public static void Arrived(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00B4</summary>
    public static void SentOk(PacketReader r, GameSession s) => throw new NotImplementedException();
}
