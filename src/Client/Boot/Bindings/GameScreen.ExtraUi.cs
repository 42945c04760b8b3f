/*
 * Joins the extra windows to the session and also draws their account prompts outside the world.
 * The new object is built from the previous one.
 */
using Zq.Data.Zqtext;
using Zq.UI.Common;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindExtraUi()
    {
        _extra = new(_extra);
        _extra.Bind(S);

        _extra.ClassName = Names.Class;
        _extra.SkillName = id => Texts.SkillName(Names.Skill, id);
        _extra.ItemName = id => Texts.ItemName(Names.Item, id);
        // An NPC without a name is shown by its number.
        _extra.NpcName = id => Names.Npc(id) is { Length: > 0 } name ? name : Texts.Of($"NPC {id}");

        _extra.Chat = AddChat;
        _extra.Opened = () => _called = _panels;
    }

    /// <summary>Over whichever screen is shown between the login and the world.</summary>
    private void AccountPromptsGui()
    {
        // Leaves before a frame is begun, without a session or once in the world.
        if (_s == null || _step == Step.World) return;
        ZqGui.BeginFrame();
        _extra.DrawAccountPrompts(_s);
    }
}
