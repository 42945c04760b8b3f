using Zq.Net.Wire;

namespace Zq.State.Prompts;

public static class PromptRequests
{
    /// <summary>c:C6  answers a question of the server: D system message, D yes, D object id of who asked</summary>
    public static void Answer(GameSession s, ConfirmAsk? ask, bool yes)
    {
        if (ask is null) return;
        s.Prompt.Confirms.Remove(ask);
        s.Prompt.Raise();
        if (ask.Custom is { } custom) custom(yes);
        else if (ask.Msg is { } message) s.Net.Send(Packet.Op(0xC6).D(message.Id).D(yes ? 1 : 0).D(ask.RequesterId).ToArray());
    }
}
