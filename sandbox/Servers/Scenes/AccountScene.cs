using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

/// <summary>What concerns the account and the name: the second password, a name to change, the title's colour, being sent away.</summary>
public static class AccountScene
{
    private const int TitleDye = 1046, Dyer = 1011, Change = 2;

    /// <summary>0xBBGGRR</summary>
    private static readonly int[] Colours = [0x9393FF, 0x7C49FC, 0x97F8FC, 0xFA9AEE, 0xFF5D93, 0x00FCA0, 0xA0A601, 0x7898AF, 0x486295, 0x999999];

    public static void Register(SceneTable on)
    {
        on.Packet("D0:0093", (p, r) => p.Send(Packet.ServerEx(0x00E5).D(-1))); // nobody is held up by a second password
        on.Command("password", (p, text) => AskPassword(p));
        on.Packet("D0:0095", SetPassword);
        on.Packet("D0:0094", (p, r) => Verify(p, r.ReadS()));

        on.Use(TitleDye, OfferColours);
        on.Command("title", (p, text) => OfferColours(p, p.Me.Provide(TitleDye)));
        on.Offer(Dyer, "给称号染个颜色", "title");
        on.Packet("D0:004F", (p, r) => Colour(p, r.ReadD(), r.ReadS(), r.ReadD()));

        on.Command("rename", (p, text) => p.Send(Packet.ServerEx(0x0069).D(0).D(1).S(p.Me.Name)));
        on.Command("kick", (p, text) => SendAway(p));
    }

    /// <summary>FE:00E5  D 0 to set it, 1 to enter it</summary>
    internal static void AskPassword(Player p) => p.Send(Packet.ServerEx(0x00E5).D(p.Account.SecondPassword is null ? 0 : 1));

    /// <summary>D0:0095  C type, S password, for a change S new one; FE:00E7  C 0, D refused</summary>
    private static void SetPassword(Player p, PacketReader r)
    {
        var (type, password) = (r.ReadC(), r.ReadS());
        var allowed = p.Account.SecondPassword is null || (type == Change && password == p.Account.SecondPassword);
        if (allowed) p.Account.SecondPassword = type == Change ? r.ReadS() : password;
        p.Send(Packet.ServerEx(0x00E7).C(0).D(allowed ? 0 : 1));
        AskPassword(p);
    }

    /// <summary>FE:00E6  D 0 right or 1 wrong, D wrong entries so far</summary>
    private static void Verify(Player p, string password)
    {
        var right = password == p.Account.SecondPassword;
        p.Account.WrongEntries = right ? 0 : p.Account.WrongEntries + 1;
        p.Send(Packet.ServerEx(0x00E6).D(right ? 0 : 1).D(p.Account.WrongEntries));
        if (!right) AskPassword(p);
        else if (p.World.Contrary && p.Selected is null) p.Send(Packets.CharacterList(p.Account));
        else p.Tell("二次密码正确。");
    }

    /// <summary>FE:0083  D object id of the dye</summary>
    private static void OfferColours(Player p, Item dye) => p.Send(Packet.ServerEx(0x0083).D(dye.ObjectId));

    /// <summary>CC  D who, S title</summary>
    private static void Colour(Player p, int colour, string title, int dye)
    {
        if (colour < 0 || colour >= Colours.Length || p.Me.Find(dye) is not { Kind.Id: TitleDye } item || !p.Me.UseUp(item)) return;
        (p.Me.Title, p.Me.TitleColor) = (title, Colours[colour]);
        p.World.Broadcast(p.Me, Packet.Op(0xCC).D(p.Me.ObjectId).S(title));
        p.World.Show(p.Me);
    }

    /// <summary>20  the server wants the client to leave</summary>
    private static void SendAway(Player p)
    {
        p.World.Leave(p);
        p.Send(Packet.Op(0x20));
        _ = p.Finish();
    }
}
