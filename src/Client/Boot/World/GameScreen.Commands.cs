/*
 * Turns macro steps and typed command lines into actions in the game. RunMacro hands a macro to
 * the session's runner, and ExecMacroCmd carries out one step by its type. Steps of plain text and
 * chat commands are both parsed by TextCommand and meet in CarryOut. Shortcut steps and the
 * shortcut verb both end in UseShortcutAt, so no macro starts from inside another. While
 * _gearStays is set, ExecMacroCmd passes over steps that would use gear.
 */
using Zq.Data.Zqtext;
using Zq.Engine.Basics;
using Zq.State.Chat;
using Zq.State.Items;
using Zq.State.Macros;
using Zq.State.Objects;
using Zq.State.Party;
using Zq.State.Shortcuts;
using Zq.UI.Windows;
using Verb = Zq.Boot.TextCommand.Verb;

namespace Zq.Boot;

// Carries out macros and slash commands.
public sealed partial class GameScreen
{
    private void RunMacro(int id)
    {
        // Cleared before the lookup, so what an earlier macro left set does not make this one skip
        // its gear steps.
        _gearStays = false;
        if (S.Macros.Find(id) is { } macro) S.Macros.Runner.Start(macro, Time.RealNow);
        else AddChat("找不到这个按键宏");
    }

    private void ExecMacroCmd(MacroCmd cmd)
    {
        var item = ItemOf(cmd);
        // Gear is skipped by either route, shots only when they come through a shortcut slot: &&
        // binds tighter than ||, so an Item step naming a shot still goes through.
        if (_gearStays && item != null && (item.IsGear || cmd.Type == MacroType.Shortcut && IsShotItem(item.ItemId))) return;
        switch (cmd.Type)
        {
            case MacroType.Skill:
                // Parsed even when D1 already gives the skill, because force and stand are told
                // only by the text.
                var how = TextCommand.OfMacro(cmd.Cmd).Does;
                // A positive D1 is the skill id; otherwise the text is looked up as a name. A
                // result of 0 ends the step without a notice, unlike in UseSkillByName.
                if ((cmd.D1 > 0 ? cmd.D1 : SkillByName(cmd.Cmd)) is > 0 and var skill) UseSkill(skill, how == Verb.SkillForce, how == Verb.SkillStand);
                break;
            case MacroType.Item:
                if (item != null) ItemRequests.Use(S, item.ObjectId);
                break;
            case MacroType.Action: DoAction(cmd.D1); break;
            case MacroType.Shortcut: UseShortcutAt(SlotOf(cmd)); break;
            default: MacroTextLine(cmd.Cmd); break;
        }
    }

    /// <summary>
    /// Counts from zero across the pages: if a page held 12, D1 = 2 and D2 = 3 would give slot 27.
    /// </summary>
    private static int SlotOf(MacroCmd cmd) => cmd.D1 * ShortcutBar.PageSize + cmd.D2;

    /// <summary>What the command uses, also by way of a shortcut.</summary>
    private InventoryItem? ItemOf(MacroCmd cmd) =>
        cmd.Type == MacroType.Shortcut ? ItemOf(S.Shortcuts.Slots.GetValueOrDefault(SlotOf(cmd))) :
        cmd.Type == MacroType.Item ? S.Inventory.Items.GetValueOrDefault(cmd.D1) ?? S.Inventory.FindByItemId(cmd.D1) : null;

    private void MacroTextLine(string line) => CarryOut(TextCommand.OfMacro(line));

    private void ChatCommand(string line) => CarryOut(TextCommand.OfChat(line));

    /// <summary>
    /// A verb without a case does nothing; only Unknown is answered with a notice.
    /// </summary>
    private void CarryOut(TextCommand command)
    {
        var (verb, number, text) = command;
        switch (verb)
        {
            case Verb.Say: ChatRequests.Say(S, text, 0); break;
            case Verb.Send: ChatRequests.Send(S, text); break;
            case Verb.User: ChatRequests.UserCmd(S, number); break;
            case Verb.Action: DoAction(number); break;
            case Verb.AttackForce: AttackTarget(force: true); break;
            case Verb.Invite: PartyRequests.Invite(S, text, 0); break;
            case Verb.Target: TargetByName(text); break;
            case Verb.Shortcut: UseShortcutAt(number); break;
            case Verb.Skill or Verb.SkillForce or Verb.SkillStand: UseSkillByName(text, verb == Verb.SkillForce, verb == Verb.SkillStand); break;
            case Verb.Unknown: AddChat($"手机版还不认得指令「{text}」"); break;
        }
    }

    /// <summary>A macro never starts another.</summary>
    private void UseShortcutAt(int slot)
    {
        // An empty slot gives null and fails the pattern as a macro does, so both end silently.
        if (S.Shortcuts.Slots.GetValueOrDefault(slot) is { Type: not ShortcutType.Macro } shortcut) UseShortcut(shortcut);
    }

    private void TargetByName(string name)
    {
        if (!SelectNearest(o => name.Equals(CalledBy(o), StringComparison.OrdinalIgnoreCase))) AddChat($"按键宏：附近没有「{name}」");

        // An NPC goes by its name in the client's table, and by the object's own name only where
        // the table has none.
        static string CalledBy(WorldObject o) => o is NpcObject npc && Names.Npc(npc.NpcId) is { Length: > 0 } known ? known : o.Name;
    }

    private void UseSkillByName(string name, bool force, bool shift)
    {
        if (SkillByName(name) is > 0 and var skill) UseSkill(skill, force, shift);
        else AddChat($"按键宏：找不到技能「{name}」");
    }

    /// <summary>The learned skill of that name, or 0. The exact spelling wins over one in other capitals.</summary>
    private int SkillByName(string name)
    {
        // Find gives null, not 0, for no match, so ?? moves on to the looser comparison. The empty
        // name is turned away first, or it could match a skill whose table name is empty.
        return name == "" ? 0 : Find(StringComparison.Ordinal) ?? Find(StringComparison.OrdinalIgnoreCase) ?? 0;

        int? Find(StringComparison comparison) => S.Skills.Skills.Find(skill => name.Equals(Names.Skill(skill.Id), comparison))?.Id;
    }
}
