/*
 * Holds the game state of one connection, one object for each area of play, and joins it to the
 * client that carries the packets. Decoders are static methods that take a packet reader and this
 * session; they write what they read into the matching state object and then raise its event, so
 * that listeners can look again. Requests go the other way: the static request methods build a
 * packet and send it through Net. Packet 76, for example, reaches FriendPackets.One, which changes
 * the list in Friends and raises Changed there.
 */
using Zq.Net.Game;
using Zq.State.Attribute;
using Zq.State.Board;
using Zq.State.Bookmarks;
using Zq.State.Chat;
using Zq.State.Clan;
using Zq.State.Combat;
using Zq.State.CommandChannel;
using Zq.State.Events;
using Zq.State.Friends;
using Zq.State.Gm;
using Zq.State.Henna;
using Zq.State.Items;
using Zq.State.Lobby;
using Zq.State.Macros;
using Zq.State.Mail;
using Zq.State.Mall;
using Zq.State.Manor;
using Zq.State.Map;
using Zq.State.Npc;
using Zq.State.Objects;
using Zq.State.Olympiad;
using Zq.State.Party;
using Zq.State.PartyMatch;
using Zq.State.Pets;
using Zq.State.Premium;
using Zq.State.Prompts;
using Zq.State.Quests;
using Zq.State.Recipe;
using Zq.State.Refine;
using Zq.State.Screen;
using Zq.State.Shortcuts;
using Zq.State.Siege;
using Zq.State.Skills;
using Zq.State.Social;
using Zq.State.Status;
using Zq.State.Target;
using Zq.State.Trade;
using Zq.State.Vehicles;
using Zq.State.WorldInfo;

namespace Zq.State;

/// <summary>
/// The state of the game for one connection. Made on a fresh client, before it connects, so that no packet can arrive
/// without its decoder; dropped with the client. The state objects are never replaced: a window may keep them.
/// </summary>
public sealed class GameSession
{
    public readonly GameClient Net;
    public readonly LobbyState Lobby = new();
    public readonly WorldObjects World = new();
    public readonly TargetState Target = new();
    public readonly CombatState Combat = new();
    public readonly InventoryState Inventory = new();
    public readonly SkillState Skills = new();
    public readonly ShortcutState Shortcuts = new();
    public readonly ChatState Chat = new();
    public readonly NpcDialogState Npc = new();
    public readonly PartyState Party = new();
    public readonly PetState Pet = new();
    public readonly QuestState Quests = new();
    public readonly ClanState Clan = new();
    public readonly PrivateStoreState Store = new();
    public readonly NpcShopState Shop = new();
    public readonly MyStoreState MyStore = new();
    public readonly TradeState Deal = new();
    public readonly WarehouseState Warehouse = new();
    public readonly MapState Map = new();
    public readonly PromptState Prompt = new();
    public readonly EnchantItemState EnchantItem = new();
    public readonly HennaState Henna = new();
    public readonly RecipeState Recipe = new();
    /// <summary>
    /// Names match without regard to case. Status packet 77 sets a friend's object id to 0 on going
    /// offline, but keeps the old one when the friend is online and the packet brings no id.
    /// </summary>
    public readonly FriendState Friends = new();
    public readonly MacroState Macros = new();
    public readonly MailState Mail = new();
    public readonly GroundItemState Ground = new();
    public readonly RecipeShopState RecipeShop = new();
    public readonly PartyMatchState PartyMatch = new();
    public readonly BookmarkState Bookmarks = new();
    public readonly WorldInfoState WorldInfo = new();
    public readonly MallState Mall = new();
    public readonly BoardState Board = new();
    public readonly RefineState Refine = new();
    public readonly AttributeState Attribute = new();
    public readonly PremiumState Premium = new();
    public readonly PetInventoryState PetInv = new();
    public readonly DuelState Duel = new();
    public readonly RideFishState RideFish = new();
    public readonly OlympiadState Olympiad = new();
    public readonly SiegeState Siege = new();
    public readonly FreightState Freight = new();
    public readonly PreviewState Preview = new();
    public readonly AuctionState Auction = new();
    public readonly ManorSettingState ManorSetting = new();
    public readonly ManorState Manor = new();
    public readonly UiTimerState UiTimer = new();
    /// <summary>
    /// Sounds, quakes, dice and scenes pass through as events and leave nothing here, so a late
    /// subscriber misses them. Camera, sky and radar are stored and can be read at any time.
    /// </summary>
    public readonly WorldEventState Events = new();
    public readonly AcquireSkillState Learn = new();
    public readonly SocialState Social = new();
    public readonly EtcStatus Etc = new();
    public readonly PartyExtraState PartyExtra = new();
    public readonly CommandChannelState Channel = new();
    public readonly ClanExtraState ClanExtra = new();
    /// <summary>
    /// Unlike Friends, names are compared exactly: "Anna" and "anna" would be two contacts but one
    /// friend.
    /// </summary>
    public readonly PostContactState Contacts = new();
    public readonly WorldExtraState WorldExtra = new();
    public readonly SkillExtraState SkillExtra = new();
    public readonly LobbyExtraState LobbyExtra = new();
    public readonly QuestExtraState QuestExtra = new();
    public readonly ItemExtraState ItemExtra = new();
    public readonly StatusExtraState StatusExtra = new();
    public readonly ScreenState Screen = new();
    /// <summary>
    /// Has no initializer because it needs World, and a field initializer cannot read another
    /// instance field.
    /// </summary>
    public readonly VehicleState Vehicles;
    public readonly EventExtraState EventExtra = new();
    /// <summary>
    /// Kept apart from Inventory, Skills and Clan, so that looking at another character does not
    /// overwrite the player's own values.
    /// </summary>
    public readonly GmViewState GmView = new();

    /// <summary>Those that were ever begun: each hears every packet.</summary>
    internal readonly List<Deed> Deeds = [];

    /// <summary>The name of an item id; the screen puts the name table here.</summary>
    public Func<int, string> ItemName = id => $"物品 {id}";

    /// <summary>One line of diagnosis from a decoder.</summary>
    public Action<string> Log = _ => { };

    /// <summary>The server has asked this client to leave.</summary>
    public event Action? ServerClosed;

    public GameSession(GameClient net)
    {
        Net = net;
        Vehicles = new VehicleState(World);
        // Comes last because it hands out this session: whatever runs in there finds Net and
        // Vehicles already set.
        PacketRegistry.RegisterAll(this);
    }

    /// <summary>
    /// Only the declaring class can invoke an event, so other code in the assembly has to go
    /// through this method. Without subscribers it does nothing.
    /// </summary>
    internal void RaiseServerClosed() => ServerClosed?.Invoke();
}
