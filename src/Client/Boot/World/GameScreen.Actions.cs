using Zq.Data.Zqtext;
using Zq.Engine.Basics;
using Zq.State;
using Zq.State.Combat;
using Zq.State.Items;
using Zq.State.Objects;
using Zq.State.Party;
using Zq.State.PartyMatch;
using Zq.State.Recipe;
using Zq.State.Shortcuts;
using Zq.State.Skills;
using Zq.State.Social;
using Zq.State.Target;
using Zq.State.Trade;

namespace Zq.Boot;

// Actions and shortcuts: from what the player wants to the request for it.
public sealed partial class GameScreen
{
    private const int DwarvenCraft = 172, CommonCraft = 1320;
    private const long PickUpRange = 400;
    private const double PendingSeconds = 12;

    /// <summary>The actions aimed at the targeted player: what is sent, and what is said when there is none.</summary>
    private static readonly Dictionary<ActionId, (Action<GameSession, int, string> Send, string Hint)> PlayerActions = new()
    {
        [ActionId.Trade] = ((s, id, _) => TradeRequests.Request(s, id), "先选一个玩家再交易"),
        [ActionId.PartyInvite] = ((s, _, name) => PartyRequests.Invite(s, name, 0), "先选一个玩家再邀请"),
        [ActionId.PartyDismiss] = ((s, _, name) => PartyRequests.Kick(s, name), "先选要驱逐的队员"),
        [ActionId.Recommend] = ((s, id, _) => SocialRequests.Recommend(s, id), "先选一个玩家再推荐"),
        [ActionId.ChangeLeader] = ((s, _, name) => SocialRequests.ChangeLeader(s, name), "先选要当队长的队员"),
        [ActionId.AllyInvite] = ((s, id, _) => SocialRequests.InviteAlly(s, id), "先选对方血盟的盟主"),
        [ActionId.Duel] = ((s, _, name) => SocialRequests.Duel(s, name, party: 0), "先选一个玩家再申请决斗"),
        [ActionId.PartyDuel] = ((s, _, name) => SocialRequests.Duel(s, name, party: 1), "先选一个玩家再申请决斗"),
    };

    // What waits for a tap on the shortcut bar, and since when (real time).
    private ShortcutType _pendType;
    private int _pendId, _pendLv;
    private double _pendAt;

    private WorldObject? Targeted => S.World.All.GetValueOrDefault(S.Target.AimId);

    private void DoAction(int id)
    {
        switch ((ActionId)id)
        {
            case ActionId.Attack: AttackTarget(_bar.ForceOn); break;
            case ActionId.NextTarget: SelectNextTarget(); break;
            case ActionId.PickUp: PickUpNearest(); break;
            case ActionId.Assist: AssistTarget(); break;
            case ActionId.PartyLeave: PartyRequests.Leave(S); break;
            case ActionId.PartyMatch: PartyMatchRequests.Open(S, allLevels: 1, region: 0); break;
            case ActionId.Surrender: SocialRequests.Surrender(S); break;
            case ActionId.Bookmarks: OpenBookmarks(); break;
            case var action when PlayerActions.ContainsKey(action): ActOnPlayer(action); break;
            case var _ when id is 55 or 57 or 63: AddChat($"（「{(Names.Action(id)?.Name is { Length: > 0 } name ? name : id)}」手机端没有这项）"); break;
            default: ActionRequests.Use(S, id, ctrl: false, shift: false); break;
        }
    }

    private void ActOnPlayer(ActionId action)
    {
        var ((send, hint), id) = (PlayerActions[action], S.Target.AimId);
        // A party member may be out of sight.
        var name = (Targeted as PlayerObject)?.Name ?? S.Party.Find(id)?.Name;
        // The server may not make him the target when he is tapped in the party's list. Whoever still is the target isn't meant then.
        if (action is ActionId.PartyDismiss or ActionId.ChangeLeader && S.Target.MeantId != id && S.Party.Find(S.Target.MeantId) != null) name = null;
        if (name != null && (id != MyId() || action == ActionId.PartyDismiss)) send(S, id, name);
        else AddChat(hint);
    }

    /// <summary>Without force the target is selected again, and the server decides whether that means a fight or a talk.</summary>
    private void AttackTarget(bool force)
    {
        var target = S.Target.AimId;
        if (target == 0) AddChat("先选一个目标");
        else if (force && target != MyId()) CombatRequests.Attack(S, target, force: false);
        else TargetRequests.Select(S, target, shift: false);
    }

    private void SelectNextTarget() => SelectNearest(o => o is NpcObject { Attackable: true, IsDead: false } && o.ObjectId != S.Target.AimId);

    private bool SelectNearest(Func<WorldObject, bool> fits)
    {
        if (S.World.All.Values.Where(fits).MinBy(o => SquaredWayTo(o.Here.X, o.Here.Y)) is not { } nearest) return false;
        TargetRequests.Select(S, nearest.ObjectId, shift: false);
        return true;
    }

    private void PickUpNearest()
    {
        var nearest = S.Ground.All.Values.MinBy(item => SquaredWayTo(item.X, item.Y));
        if (nearest != null && SquaredWayTo(nearest.X, nearest.Y) < PickUpRange * PickUpRange) TargetRequests.Select(S, nearest.ObjectId, shift: false);
        else AddChat("（附近没有可以捡的东西）");
    }

    /// <summary>On the level; as a double, which no position off the map overflows.</summary>
    private double SquaredWayTo(int x, int y)
    {
        var me = S.World.Me!.Here;
        double dx = (long)x - me.X, dy = (long)y - me.Y;
        return dx * dx + dy * dy;
    }

    private void AssistTarget()
    {
        if (Targeted is { TargetId: not 0 and var theirs }) TargetRequests.Select(S, theirs, shift: false);
    }

    private void OpenBookmarks()
    {
        Show(ref _bmWnd.Open, "自由传送");
        Ask("自由传送");
    }

    // ---- shortcuts ----

    /// <summary>The HUD's own slots, of which only the first does something.</summary>
    private void UseSlot(int slot)
    {
        if (slot != 0) return;
        // Its key works unseen: a "1" that was meant for the chat must strike no friend.
        AttackTarget(_bar.ForceOn || Targeted is { ObjectId: var id } target
            && (target is PlayerObject ? IsFairGame(target) : id != S.Pet.Pet?.ObjectId && id != S.PetInv.Owner));
        if (S.Target.AimId != 0) _hud?.StartCooldown(0);
    }

    private void UseShortcut(Shortcut shortcut)
    {
        switch (shortcut.Type)
        {
            case ShortcutType.Item when ItemOf(shortcut) is { ItemId: var shot } && IsShotItem(shot):
                ExAutoSoulShot.Request(S, shot, on: !S.Inventory.AutoShots.Contains(shot));
                break;
            case ShortcutType.Item: ItemRequests.Use(S, shortcut.Id); break;
            case ShortcutType.Skill:
                if (UseSkill(shortcut.Id)) RepeatStart(shortcut.Id);
                break;
            case ShortcutType.Action: DoAction(shortcut.Id); break;
            case ShortcutType.Macro: RunMacro(shortcut.Id); break;
            default: AddChat("（配方这类快捷格还没做）"); break;
        }
    }

    private static bool IsShotItem(int itemId) =>
        ExAutoSoulShot.IsShot(itemId) || Names.Item(itemId) is var name && (name.Contains("魂弹") || name.Contains("魔灵弹"));

    /// <summary>Casts the skill, with force also when the bar's switch is on. False for a craft, which opens its book instead.</summary>
    private bool UseSkill(int id, bool force = false, bool shift = false)
    {
        if (RecipeSkill(id)) return false;
        SkillRequests.Use(S, id, force || _bar.ForceOn, shift);
        return true;
    }

    private bool RecipeSkill(int id)
    {
        if (id is not (DwarvenCraft or CommonCraft)) return false;
        RecipeRequests.OpenBook(S, dwarven: id == DwarvenCraft);
        return true;
    }

    /// <summary>Offers something to the shortcut bar: the next tapped cell takes it.</summary>
    private void Pend(ShortcutType type, int id, int level, string name)
    {
        (_pendType, _pendId, _pendLv, _pendAt) = (type, id, level, Time.RealNow);
        _bar.Pending = name != "" ? name : "#" + id;
    }

    private void ExpirePending()
    {
        if (Time.RealNow - _pendAt > PendingSeconds) _bar.Pending = null;
    }
}
