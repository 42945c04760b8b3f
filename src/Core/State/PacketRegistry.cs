/*
 * Fills the session's network layer with a decoder for each packet key it binds. RegisterAll adds
 * its own rows first, then calls the Register methods of other classes, so a key bound twice goes
 * to the later one. Rows go through Bind, which turns the hex key into an opcode or sub-opcode and
 * wraps the decoder: on arrival the session's deeds hear the packet first, then a topic may drop
 * it, and only then does the decoder change the session. The state objects whose topics or methods
 * are named here must exist on the session before RegisterAll is called.
 */
using Zq.Net.Wire;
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
using Zq.State.Movement;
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

/// <summary>Decodes one server packet into the session; the reader stands after the opcode (and sub-opcode).</summary>
public delegate void PacketDecoder(PacketReader reader, GameSession session);

/// <summary>
/// Ties every server packet to its decoder. Keys are written as the log writes them: "4A" for a plain opcode,
/// "FE:0051" for an extended one.
/// </summary>
public static class PacketRegistry
{
    /// <summary>A later row for the same key replaces the earlier one.</summary>
    public static void RegisterAll(GameSession s)
    {
        // Lobby
        s.Bind("09", CharSelectionInfo.Handle);
        s.Bind("0B", CharSelected.Handle);
        s.Bind("0F", CharCreateResult.Ok);
        s.Bind("10", CharCreateResult.Fail);
        s.Bind("1D", CharCreateResult.DeleteOk);
        s.Bind("1E", CharCreateResult.DeleteFail);
        // Bound to the private method at the end of this class; it reads no fields and only logs
        // and raises an event, so whoever listens to that event decides what follows.
        s.Bind("20", ServerClose);

        // Objects
        s.Bind("A2", StoreMsg.Handle, unasked: true);

        // Trade
        s.Bind("A1", PrivateStoreListSell.Handle);
        s.Bind("BE", PrivateStoreListBuy.Handle);
        s.Bind("FE:00B7", ExBuySellList.Handle);
        s.Bind("D0", MultiSellList.Handle);
        s.Bind("A0", PrivateStoreManageListSell.Handle);
        s.Bind("BD", PrivateStoreManageListBuy.Handle);
        s.Bind("70", TradePackets.Ask);
        s.Bind("14", TradePackets.Start);
        s.Bind("1A", TradePackets.OwnAdd);
        s.Bind("1B", TradePackets.OtherAdd);
        // A no-op decoder still has an effect through Bind: the deeds hear key 81 before Ignore
        // runs, so a deed can take it as an answer though the session state stays as it is.
        s.Bind("81", Ignore);
        s.Bind("82", TradePackets.OtherOk);
        s.Bind("53", TradePackets.OwnOk);
        s.Bind("1C", TradePackets.Done);
        s.Bind("41", WarehousePackets.DepositList);
        s.Bind("42", WarehousePackets.WithdrawList);
        s.Bind("43", Ignore);

        // Objects
        s.Bind("BF", StoreMsg.Handle, unasked: true);
        // Several keys share this decoder. A PacketDecoder gets only the reader and the session,
        // not the key, so nothing in the call tells it which of the opcodes brought the packet.
        s.Bind("E1", StoreMsg.Handle, unasked: true);
        s.Bind("FE:0080", StoreMsg.Handle, unasked: true);

        // Items
        s.Bind("FE:000C", ExAutoSoulShot.Handle);

        // Npc
        s.Bind("19", NpcHtml.Handle);
        // A plain and an extended key can share one decoder because the reader stands after the
        // opcode or the sub-opcode, so the fields begin at the same place for both.
        s.Bind("FE:008D", NpcHtml.Handle);
        s.Bind("A6", NpcHtml.Tutorial);

        // Objects
        s.Bind("32", UserInfo.Handle, unasked: true);
        s.Bind("31", CharInfo.Handle, unasked: true);
        s.Bind("0C", NpcInfo.Handle, unasked: true);
        s.Bind("08", DeleteObject.Handle, unasked: true);

        // Movement
        s.Bind("2F", MoveToLocation.Handle, unasked: true);
        s.Bind("47", StopMove.Handle, unasked: true);
        s.Bind("79", ValidateLocation.Handle, unasked: true);
        s.Bind("72", MoveToPawn.Handle, unasked: true);
        s.Bind("28", ChangeMoveType.Handle, unasked: true);
        // Left without the unasked flag, unlike the other Movement rows, so the deeds may count a
        // teleport as the answer to something the player did.
        s.Bind("22", TeleportToLocation.Handle);

        // Status
        s.Bind("18", StatusUpdate.Handle, unasked: true);
        s.Bind("29", ChangeWaitType.Handle, unasked: true);

        // Target
        s.Bind("B9", MyTargetSelected.Handle);
        // Both this row and the next are marked unasked, while B9 above is not: of the target
        // packets here, B9 is the one that may answer a deed.
        s.Bind("23", TargetSelected.Handle, unasked: true);
        s.Bind("24", TargetUnselected.Handle, unasked: true);

        // Combat
        s.Bind("33", Attack.Handle, unasked: true);
        s.Bind("25", AutoAttackStart.Handle, unasked: true);
        s.Bind("26", AutoAttackStop.Handle, unasked: true);
        s.Bind("00", Die.Handle, unasked: true);
        s.Bind("01", Revive.Handle, unasked: true);
        // The one Combat row without the unasked flag. Marking it like its neighbours would tell
        // the deeds that a refused action answers nothing.
        s.Bind("1F", ActionFail.Handle);

        // Items
        s.Bind("11", ItemList.Handle);
        s.Bind("21", InventoryUpdate.Handle);

        // Skills
        s.Bind("5F", SkillList.Handle);
        s.Bind("C7", SkillCoolTime.Handle);
        s.Bind("48", MagicSkillUse.Handle, unasked: true);
        // The topic is read here, once, and the handler keeps that very object. If the Page were
        // replaced by a new object later, the handler would go on asking the old one whether the
        // page was left. idAt stays 0, so the id is the first field after the sub-opcode.
        s.Bind("FE:002A", ExEnchantSkillInfo.Handle, s.Skills.Enchant.Page);
        s.Bind("FE:005E", ExEnchantSkillInfoDetail.Handle);
        s.Bind("FE:00A7", ExEnchantSkillResult.Handle);
        s.Bind("FE:0029", ExEnchantSkillList.Handle);

        // Shortcuts
        s.Bind("45", ShortCutInit.Handle);
        s.Bind("44", ShortCutRegister.Handle);

        // Chat
        s.Bind("62", SystemMessage.Handle);
        s.Bind("4A", CreatureSay.Handle, unasked: true);

        // Party
        s.Bind("4E", PartyPackets.All);
        s.Bind("4F", PartyPackets.Add);
        // Clears the members and sets the leader to 0, whereas 51 below only takes members out of
        // the list.
        s.Bind("50", PartyPackets.DeleteAll);
        // When the id is the player's own, the test holds for every entry and the whole list
        // empties. With members 8 and 9 and own id 7, a packet with 8 leaves 9, and a packet with
        // 7 leaves nobody.
        s.Bind("51", PartyPackets.Delete);
        s.Bind("52", PartyPackets.Update, unasked: true);
        // Changes no party state: the inviter's name goes straight to the invitation event, and
        // the loot mode after it is skipped.
        s.Bind("39", PartyPackets.Ask);

        // Pets
        s.Bind("B2", PetPackets.Info, unasked: true);
        s.Bind("B6", PetPackets.Status, unasked: true);
        s.Bind("B7", PetPackets.Delete);
        s.Bind("B1", PetPackets.Show);

        // Skills
        s.Bind("85", AbnormalStatusUpdate.Handle);

        // Quests
        s.Bind("86", QuestPackets.List);

        // Clan
        s.Bind("5A", ClanPackets.All);
        s.Bind("5B", ClanPackets.Update, unasked: true);
        s.Bind("5C", ClanPackets.Add);
        s.Bind("5D", ClanPackets.Delete);
        s.Bind("88", ClanPackets.DeleteAll);
        s.Bind("8E", ClanPackets.Info);
        s.Bind("2C", ClanPackets.Ask);
        s.Bind("2D", ClanPackets.Joined);
        s.Bind("FE:003E", ClanPackets.MemberInfo);
        s.Bind("FE:003D", ClanPackets.PowerInfo);
        s.Bind("FE:003F", ClanPackets.WarList);
        s.Bind("FE:003C", ClanPackets.GradeList);
        s.Bind("2A", ClanPackets.ManagePower);

        // Map
        s.Bind("F2", MapPackets.Time, unasked: true);
        s.Bind("73", MapPackets.Ssq);
        s.Bind("BA", MapPackets.PartyPos, unasked: true);

        // Prompts
        s.Bind("F3", ConfirmDlg.Handle);
        s.Bind("6B", SetupGauge.Handle, unasked: true);
        s.Bind("FE:0039", ExShowScreenMessage.Handle);
        s.Bind("FE:008E", UiTimerState.Handle);

        // Chat
        s.Bind("30", NpcSay.Handle, unasked: true);

        // Items
        s.Bind("7C", ChooseInventoryItem.Handle);
        s.Bind("87", EnchantResult.Handle);
        s.Bind("FE:0081", ExPutEnchantTargetItemResult.Handle);
        s.Bind("FE:0082", ExPutEnchantSupportItemResult.Handle);

        // Status
        s.Bind("F9", EtcStatusUpdate.Handle, unasked: true);

        // Henna
        s.Bind("EE", HennaEquipList.Handle);
        s.Bind("E6", HennaRemoveList.Handle);
        s.Bind("E4", HennaItemInfo.Draw, s.Henna.Page);
        // Shares its topic with E4 above, so both kinds of answer are checked against the same
        // page.
        s.Bind("E7", HennaItemInfo.Remove, s.Henna.Page);
        s.Bind("E5", HennaInfo.Handle);

        // Recipe
        s.Bind("DC", RecipeBookItemList.Handle);
        s.Bind("DD", RecipeItemMakeInfo.Handle, s.Recipe.Page);

        // Friends
        s.Bind("75", FriendPackets.All);
        s.Bind("58", FriendPackets.AllExt);
        s.Bind("76", FriendPackets.One, unasked: true);
        s.Bind("77", FriendPackets.Status, unasked: true);
        s.Bind("78", FriendPackets.Say, unasked: true);
        s.Bind("83", FriendPackets.Ask);

        // Macros
        s.Bind("E8", SendMacroList.Handle);

        // Items
        s.Bind("05", GroundItemPackets.Spawn, unasked: true);
        s.Bind("16", GroundItemPackets.Drop, unasked: true);
        s.Bind("17", GroundItemPackets.Get, unasked: true);

        // Recipe
        s.Bind("DE", RecipeShopPackets.Manage);
        s.Bind("DF", RecipeShopPackets.Sell);
        // The id isn't the first field here: idAt 4 passes over one D, so bytes 0 to 3 are skipped
        // and the id is looked for from byte 4. Leaving out idAt would compare the wrong field
        // with the page.
        s.Bind("E0", RecipeShopPackets.Info, s.RecipeShop.Page, idAt: 4);

        // Mail
        s.Bind("FE:00AA", MailPackets.Inbox);
        s.Bind("FE:00AC", MailPackets.Outbox);
        s.Bind("FE:00AB", MailPackets.Received);
        // Checked against the letter being read, so a late answer about one that was left is
        // dropped before it's decoded. FE:00AB above has no such check and is decoded whenever it
        // comes.
        s.Bind("FE:00AD", MailPackets.SentOne, s.Mail.Reading);
        s.Bind("FE:00B2", MailPackets.Attachable);
        s.Bind("FE:00B3", MailPackets.ChangeState);
        s.Bind("FE:00A9", MailPackets.Arrived, unasked: true);
        // Two keys lead to the same decoder, and both are unasked, so neither passes for the
        // answer to a mail request.
        s.Bind("FE:002E", MailPackets.Arrived, unasked: true);
        s.Bind("FE:00B4", MailPackets.SentOk);

        // Social
        s.Bind("27", SocialPackets.Action, unasked: true);
        s.Bind("FE:00BB", SocialPackets.AskCouple);
        s.Bind("FE:00C1", SocialPackets.Rotation, unasked: true);
        s.Bind("FE:004C", SocialPackets.AskDuel);
        s.Bind("BB", SocialPackets.AskAlly);

        // PartyMatch
        s.Bind("9C", PartyMatchPackets.List);
        s.Bind("9D", PartyMatchPackets.Detail);
        s.Bind("FE:0008", PartyMatchPackets.Members);
        s.Bind("FE:0009", PartyMatchPackets.Close);
        s.Bind("FE:000A", PartyMatchPackets.Manage);
        s.Bind("FE:0035", PartyMatchPackets.Ask);
        s.Bind("FE:0036", PartyMatchPackets.WaitList);

        // Bookmarks
        s.Bind("FE:0084", BookmarkPackets.Info);

        // Board
        s.Bind("7B", BoardPackets.Show, unasked: true);   // it says itself which part of a page answers a link

        // WorldInfo
        s.Bind("FE:0046", WorldInfoPackets.CursedList);
        s.Bind("FE:0047", WorldInfoPackets.CursedLocation, unasked: true);
        s.Bind("FE:0092", WorldInfoPackets.Dominion);

        // Mall
        s.Bind("FE:00D5", MallPackets.Points);
        s.Bind("FE:00D6", MallPackets.List);
        s.Bind("FE:00D7", MallPackets.Info);
        s.Bind("FE:00D8", MallPackets.Bought);
        s.Bind("FE:00DC", MallPackets.RecentList);

        // Refine
        s.Bind("FE:0051", RefinePackets.ShowMake);
        s.Bind("FE:0052", RefinePackets.ShowCancel);
        s.Bind("FE:0053", RefinePackets.PutItem);
        s.Bind("FE:0054", RefinePackets.PutRefiner);
        s.Bind("FE:0055", RefinePackets.PutGem);
        s.Bind("FE:0056", RefinePackets.Result);
        s.Bind("FE:0057", RefinePackets.PutCancelItem);
        s.Bind("FE:0058", RefinePackets.CancelResult);

        // Attribute
        s.Bind("FE:0062", AttributePackets.Choose);
        s.Bind("FE:0061", AttributePackets.EnchantResult);
        s.Bind("FE:0074", AttributePackets.RemoveWindow);
        s.Bind("FE:0075", AttributePackets.RemoveResult);

        // Premium
        s.Bind("FE:0085", PremiumPackets.Notify);
        s.Bind("FE:0086", PremiumPackets.List);

        // Pets
        s.Bind("B3", PetInventoryPackets.List);
        s.Bind("B4", PetInventoryPackets.Update);

        // Social
        s.Bind("FE:004D", DuelPackets.Ready);
        s.Bind("FE:004E", DuelPackets.Start);
        s.Bind("FE:004F", DuelPackets.End);
        s.Bind("FE:0050", DuelPackets.UserInfo);
        s.Bind("8C", RideFishPackets.Ride, unasked: true);
        s.Bind("FE:001E", RideFishPackets.Start);
        s.Bind("FE:0027", RideFishPackets.Combat);
        s.Bind("FE:0028", RideFishPackets.Regen);
        s.Bind("FE:001F", RideFishPackets.End);
        // Adds an event handler, not a row. Calling RegisterAll again on the same session would
        // replace the rows but add this handler a second time.
        s.World.Disappeared += s.RideFish.LoseSightOf;

        // Olympiad
        s.Bind("FE:007C", OlympiadPackets.Mode);
        // This row and the next both reach a fighter through OlympiadState.Get, so whichever comes
        // first makes the entry. FE:007C empties that table on leaving, and also when the player
        // was watching until then, so fighters of the former match don't linger.
        s.Bind("FE:007A", OlympiadPackets.UserInfo);
        s.Bind("FE:007B", OlympiadPackets.Spelled);
        // Sets only the flag and the time of the end; the fighters stay until FE:007C clears them.
        // An FE:007C with a mode other than 0 takes the flag back.
        s.Bind("FE:002D", OlympiadPackets.MatchEnd);
        // One key carries two messages, told apart by the first D: 0 is the list of matches,
        // anything else a result. The list announces its window only if ListOpen was false, so a
        // renewed list doesn't open it again.
        s.Bind("FE:00D4", OlympiadPackets.Receive);
        // Announces its window each time it comes, without the check of the open flag that the
        // match list makes.
        s.Bind("FE:0079", OlympiadPackets.HeroList);

        // Siege
        s.Bind("C9", SiegePackets.Info);
        s.Bind("CA", SiegePackets.Attackers);
        s.Bind("CB", SiegePackets.Defenders);
        s.Bind("FE:0014", SiegePackets.Castles);
        s.Bind("FE:0015", SiegePackets.Forts);
        s.Bind("FE:0017", SiegePackets.FortSiege);
        s.Bind("FE:007D", SiegePackets.FortMap);
        s.Bind("FE:0090", SiegePackets.Dominion);
        s.Bind("FE:00A3", SiegePackets.WarStart);
        s.Bind("FE:00A4", SiegePackets.WarEnd);

        // Trade
        s.Bind("C8", FreightPackets.ToList);
        s.Bind("D2", FreightPackets.Sendable);
        s.Bind("F5", PreviewPackets.List);
        s.Bind("F6", PreviewPackets.Info);
        s.Bind("FE:0068", AuctionPackets.Info);

        // Manor
        s.Bind("FE:0022", ManorPackets.List);
        s.Bind("E9", ManorPackets.BuySeed);
        s.Bind("FE:002C", ManorPackets.SellCrops);
        s.Bind("FE:0026", ManorSettingPackets.Seeds);
        s.Bind("FE:002B", ManorSettingPackets.Crops);
        s.Bind("FE:0023", ManorPackets.SeedInfo);
        s.Bind("FE:0024", ManorPackets.CropInfo);
        s.Bind("FE:0025", ManorPackets.DefaultInfo);
        s.Bind("FE:0078", ManorPackets.ProcureDetail);
        s.Bind("EF", ManorPackets.SellListProcure);

        // Events
        s.Bind("9E", WorldEventPackets.PlaySound, unasked: true);
        s.Bind("D3", WorldEventPackets.Earthquake);
        s.Bind("D6", WorldEventPackets.SpecialCamera);
        s.Bind("FE:0099", WorldEventPackets.StartScene); // ScreenPackets.Movie takes its place
        s.Bind("D7", WorldEventPackets.NormalCamera);
        s.Bind("DA", WorldEventPackets.Dice, unasked: true);
        s.Bind("F1", WorldEventPackets.Radar);
        s.Bind("FE:0041", WorldEventPackets.RedSky);
        s.Bind("12", WorldEventPackets.SunRise);
        s.Bind("13", WorldEventPackets.SunSet);

        // Skills
        s.Bind("90", AcquireSkillPackets.List);
        s.Bind("91", AcquireSkillPackets.Info);
        s.Bind("94", AcquireSkillPackets.Done);

        // From here on other classes add their rows through the same Bind. In this one, an
        // accepted vote (FE:00C0) writes s.Party.Distribution, the field that 4E and 4F also set,
        // so the loot mode has writers in two classes.
        PartyExtraPackets.Register(s);
        CommandChannelPackets.Register(s);
        ClanExtraPackets.Register(s);
        PostContactPackets.Register(s);
        WorldExtraPackets.Register(s);
        SkillExtraPackets.Register(s);
        LobbyExtraPackets.Register(s);
        QuestExtraPackets.Register(s);
        ItemExtraPackets.Register(s);
        StatusExtraPackets.Register(s);
        // Has to stay after the FE:0099 row above: the later binding wins, and moving this call
        // before that row would give the key back to WorldEventPackets.StartScene.
        ScreenPackets.Register(s);
        VehiclePackets.Register(s);
        EventExtraPackets.Register(s);
        GmViewPackets.Register(s);
    }

    /// <param name="topic">What the packet answers about: its id stands so many bytes from the start. One that was left isn't decoded.</param>
    /// <param name="unasked">It tells of walks, fights, how people look and fare, chat, ships or sounds, and so answers nothing.</param>
    internal static void Bind(this GameSession s, string key, PacketDecoder decode, Topic? topic = null, int idAt = 0, bool unasked = false)
    {
        // Each call of Bind makes its own handler, which holds the key, decoder, topic and session
        // it was given, so the network layer needs to pass only the reader.
        void Handle(PacketReader r)
        {
            // Runs before the topic check, so a deed hears its answer even if the page was left
            // and the packet is then dropped. The decoder gets the same reader and expects it
            // right after the opcode, so Hear, like HasLeft below, must not leave it moved on.
            foreach (var deed in s.Deeds) deed.Hear(key, r, unasked);
            // Without a topic the packet is always decoded. With one, returning here keeps a late
            // answer from overwriting the state of the page now shown.
            if (topic != null && topic.HasLeft(r, idAt)) return;
            decode(r, s);
        }
        // "FE:00D4" loses its first three characters and 00D4 is read as hex, giving sub-opcode
        // 212; "4A" is read whole, giving opcode 74. A key that isn't hex throws here, at
        // registration, not when the packet comes.
        if (key.StartsWith("FE:", StringComparison.Ordinal)) s.Net.RegisterEx(Convert.ToInt32(key[3..], 16), Handle);
        else s.Net.Register(Convert.ToInt32(key, 16), Handle);
    }

    /// <summary>For packets that say nothing to this client: without it the log would report them as unknown.</summary>
    internal static void Ignore(PacketReader r, GameSession s)
    {
    }

    /// <summary>20  the server asks this client to leave: no fields</summary>
    private static void ServerClose(PacketReader r, GameSession s)
    {
        // Logged before the event is raised, so the line is written whatever the listeners do.
        s.Log("服务器要求离线（ServerClose）");
        s.RaiseServerClosed();
    }
}
