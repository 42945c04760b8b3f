using Zq.Net.Wire;
using Zq.State.Prompts;

namespace Zq.State.Social;

public static class SocialPackets
{
    private const int AnswerMs = 15000;

    /// <summary>27  a gesture: D object id, D social action</summary>
    public static void Action(PacketReader r, GameSession s) => s.Social.RaisePlayed(r.ReadD(), r.ReadD());

    /// <summary>FE:00C1  somebody turns on the spot: D object id, D heading</summary>
    public static void Rotation(PacketReader r, GameSession s)
    {
        var (id, heading) = (r.ReadD(), r.ReadD());
        if (!s.World.All.TryGetValue(id, out var o)) return;
        o.Heading = heading;
        s.World.RaiseChanged(o);
    }

    /// <summary>FE:00BB  somebody wants to do something together: D social action, D object id of who asks</summary>
    public static void AskCouple(PacketReader r, GameSession s)
    {
        var (social, from) = (r.ReadD(), r.ReadD());
        var action = social switch { 16 => "对礼", 17 => "击掌", 18 => "情侣对舞", _ => "双人动作" };
        Ask(s, $"{NameOf(s, from)} 想跟你一起「{action}」，要吗？", yes => SocialRequests.AnswerCouple(s, social, yes ? 1 : 0, from));
    }

    /// <summary>FE:004C  a challenge to a duel: S who asks, D between parties</summary>
    public static void AskDuel(PacketReader r, GameSession s)
    {
        var (who, party) = (r.ReadS(), r.ReadD());
        Ask(s, who + (party != 0 ? " 的队伍向你的队伍申请队伍决斗，接受吗？" : " 向你申请决斗，接受吗？"), yes => SocialRequests.AnswerDuel(s, party, yes ? 1 : 0));
    }

    /// <summary>BB  an invitation of the own clan into an alliance: D -, S who asks</summary>
    public static void AskAlly(PacketReader r, GameSession s)
    {
        r.Skip(4);
        Ask(s, $"{r.ReadS()} 邀请你的血盟加入联盟，接受吗？", yes => SocialRequests.AnswerAlly(s, yes ? 1 : 0));
    }

    /// <summary>Puts a question of the client's own into the queue; one that nobody answers in time sends nothing.</summary>
    internal static void Ask(GameSession s, string text, Action<bool> answer)
    {
        s.Prompt.Ask(new ConfirmAsk { Text = text, Custom = answer, TimeMs = AnswerMs, At = Clock.UtcNow });
        s.Prompt.Raise();
    }

    private static string NameOf(GameSession s, int id) => s.World.All.TryGetValue(id, out var o) && o.Name != "" ? o.Name : "有人";
}
