using Zq.State.Party;
using Zq.State.Prompts;

namespace Zq.Boot;

// The yes/no questions, and the invitation into a party.
public sealed partial class GameScreen
{
    private void BindConfirmBox()
    {
        (_confirm, _invite) = (new(), new());

        // what they ask
        _confirm.TextOf = ask => ask.Msg?.DisplayText ?? "";

        // what they send
        _confirm.OnAnswer = (ask, yes) => PromptRequests.Answer(S, ask, yes);
        _invite.OnAnswer = yes => PartyRequests.Answer(S, yes ? 1 : 0);
    }
}
