/*
 * Lists the server packets that concern other players: parties, party matching, channels, duels,
 * fishing and rides, mail, friends and the board. The three constants are text tables with one
 * packet form per row, giving opcode, body layout and the events expected after the arrow. An
 * opcode gets more than one row when a pinned value or a shorter body changes what is expected or
 * how the body is laid out. Nothing is computed here, and the constants do not refer to one
 * another.
 */
namespace Zq.Core.Tests.Packets;

public static partial class ServerPackets
{
    /// <summary>
    /// The two 4E rows show an entry that can end early. After `8*{D}` come five Ds; when the fifth
    /// is 0 the entry stops there, otherwise D D S D D D D D follows, eight fields more. Leaving
    /// those fields in after a zero would shift each later entry in the list. 9C nests one counted
    /// list in another, so the inner count occurs once per outer entry: three outer entries carry
    /// three inner counts, even where some are 0. FE:0018 and FE:0019 have the same layout and
    /// event, and FE:0035 expects Prompt.Changed although it sits among the party matching rows.
    /// </summary>
    private const string Parties = """
        4E         D D D*{D S 8*{D} D D D D D D D S D D D D D}             -> Party.Changed
        4E         D D D*{D S 8*{D} D D D D D=0}                           -> Party.Changed
        4F         D D D S 8*{D}                                           -> Party.Changed
        50                                                                 -> Party.Changed
        51         D                                                       -> Party.Changed
        52         D S 8*{D}                                               -> Party.Changed
        39         S D                                                     -> Party.Invited
        3A         D                                                       -> PartyExtra.JoinResponded
        F4         D D D*{D H D}                                           -> PartyExtra.Changed
        FE:0018    D D D D S 5*{D}                                         -> PartyExtra.Changed
        FE:0019    D D D D S 5*{D}                                         -> PartyExtra.Changed
        FE:006A    D D S                                                   -> PartyExtra.Changed
        FE:00BF    S D                                                     -> PartyExtra.LootingAsked
        FE:00C0    D D                                                     -> PartyExtra.Changed Party.Changed

        9C         D D*{D S D D D D S D*{D S}}                             -> PartyMatch.Opened PartyMatch.Changed
        9D         6*{D} S                                                 -> PartyMatch.Opened PartyMatch.Changed
        FE:0008    D D*{D S D D D D D}                                     -> PartyMatch.Changed
        FE:0009                                                            -> PartyMatch.Changed
        FE:000A    D D S D D D D                                           -> PartyMatch.Changed
        FE:0035    S                                                       -> Prompt.Changed
        FE:0036    D D*{S D D}                                             -> PartyMatch.Changed

        FE:0012                                                            -> Channel.Changed
        FE:0013                                                            -> Channel.Changed
        FE:001A    S                                                       -> Channel.Invited
        FE:0031    S D D D*{S D D}                                         -> Channel.Changed
        FE:004B    D*{S D D}                                               -> Channel.Changed
        FE:005B    S D D D                                                 -> Channel.Changed
        """;

    /// <summary>
    /// Pinned first fields decide whether anything is expected. FE:00C1 expects World.Changed for 2
    /// and nothing for 3, while FE:0027 and FE:0028 expect RideFish.Changed in general but nothing
    /// when the first D is 2. The number has no meaning shared by the whole table: FE:001F is also
    /// pinned to 2 and does expect an event. An arrow with nothing after it is therefore a real
    /// expectation of silence, not an unfinished row. FE:004F names Duel.Changed twice, so treating
    /// the names as a set would lose the second one.
    /// </summary>
    private const string Social = """
        27         D D                                                     -> Social.Played
        FE:00C1    D=2 D                                                   -> World.Changed
        FE:00C1    D=3 D                                                   ->
        FE:00BB    D D                                                     -> Prompt.Changed
        FE:004C    S D                                                     -> Prompt.Changed
        BB         D S                                                     -> Prompt.Changed
        FE:004D    D                                                       -> Duel.Changed
        FE:004E    D                                                       -> Duel.Changed
        FE:004F    D                                                       -> Duel.Changed Duel.Changed
        FE:0050    S D D D D D D D D D                                     -> Duel.Changed
        8C         7*{D}                                                   -> RideFish.RideChanged RideFish.Changed
        FE:001E    5*{D} C C                                               -> RideFish.Changed
        FE:0027    D D D C C C                                             -> RideFish.Changed
        FE:0027    D=2 D D C C C                                           ->
        FE:0028    D D D C C C D C                                         -> RideFish.Changed
        FE:0028    D=2 D D C C C D C                                       ->
        FE:001F    D=2 C                                                   -> RideFish.Changed
        """;

    /// <summary>
    /// FE:00AB appears twice because its last D may be absent: one row ends in `Q D D`, the other
    /// in `Q D`, and both expect Mail.Changed. FE:00AD starts with one D fewer, so its strings
    /// begin a field earlier. The mail lists FE:00AA and FE:00AC look alike, but their entries have
    /// eight and five Ds after the two strings. For 7B the first C chooses the event, with 0 giving
    /// Board.Hidden and the general row Board.Opened; the nine strings are in the body either way,
    /// so hiding does not shorten it.
    /// </summary>
    private const string Letters = """
        FE:00AA    D D*{D S S D D D D D D D D}                             -> Mail.Changed
        FE:00AC    D D*{D S S D D D D D}                                   -> Mail.Changed
        FE:00AB    D D D S S S D*{item D} Q D D                            -> Mail.Changed
        FE:00AB    D D D S S S D*{item D} Q D                              -> Mail.Changed
        FE:00AD    D D S S S D*{item D} Q D                                -> Mail.Changed
        FE:00B2    D*{item}                                                -> Mail.Changed
        FE:00B3    D D*{D D}                                               -> Mail.Changed
        FE:00A9                                                            -> Mail.Arrived Mail.Changed
        FE:002E                                                            -> Mail.Arrived Mail.Changed
        FE:00B4                                                            -> Mail.Sent

        75         D*{D S D D}                                             -> Friends.Changed
        58         D*{D S D D D D}                                         -> Friends.Changed
        76         D D S D D                                               -> Friends.Changed
        77         D S D                                                   -> Friends.Changed
        78         D S S S                                                 -> Friends.Said
        83         S                                                       -> Friends.Changed
        FE:00D2    S D                                                     -> Contacts.Changed
        FE:00D3    D*{S}                                                   -> Contacts.Changed

        7B         C 8*{S} S                                               -> Board.Opened
        7B         C=0 8*{S} S                                             -> Board.Hidden
        """;
}
