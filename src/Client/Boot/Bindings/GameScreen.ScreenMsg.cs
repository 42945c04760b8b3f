/*
 * Supplies the text of messages on the screen, taking the first source that yields one: own text,
 * system message, NPC string, then the bare parameters.
 */
using Zq.Data.Zqtext;
using Zq.State.Prompts;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindScreenMsg() => _scrMsg.TextOf = ScreenText;

    private static string ScreenText(ScreenMessage message)
    {
        if (!string.IsNullOrEmpty(message.Text)) return message.Text;
        if (message.SysMsgId > 0) return Names.SysMsg(message.SysMsgId, message.Params);
        // A number with no text falls through to the parameters, joined by spaces.
        if (message.NpcString > 0 && NpcStrings.Text(message.NpcString, message.Params) is { Length: > 0 } text) return text;
        return string.Join(' ', message.Params);
    }
}
