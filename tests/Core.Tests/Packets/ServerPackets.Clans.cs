/*
 * Describes clan, siege, olympiad, world info and GM view packets together with the events their
 * decoding must raise. Each row has a layout for PacketText to the left of the arrow and event
 * names to the right, written as the session's field and the event. ServerPacketTests decodes the
 * whole packet, compares the events in order and then tries every shorter cut. A D without a value
 * is 1, which is also the id of the own character, so a row writes a value out where it needs
 * another one.
 */
namespace Zq.Core.Tests.Packets;

public static partial class ServerPackets
{
    /// <summary>
    /// The layouts must match the decoder byte for byte, since a whole packet has to be read to its
    /// end. The crest rows therefore spell out the length: D=3 announces the 3 bytes of B3, where a
    /// plain D would announce only 1. A text is one character and its end mark, so 5D with one S is
    /// 1 + 4 = 5 bytes and is cut at lengths 1 to 4; 88 is a single byte and has no cut to try. B5
    /// at the start of a row is a key, not a run of 5 bytes.
    /// </summary>
    private const string Clans = """
        5A         D=0 D D=0 S S 7*{D} D D D S D D D D*{S D D D D D D}     -> Clan.Changed
        5B         S 6*{D}                                                 -> Clan.Changed
        5C         S 6*{D}                                                 -> Clan.Changed
        5D         S                                                       -> Clan.Changed
        88                                                                 -> Clan.Changed
        8E         8*{D} D D D S D D                                       -> Clan.Changed
        2C         D S S                                                   -> Clan.Changed
        2D         D                                                       -> Clan.Changed
        FE:003E    D S S D S S                                             -> Clan.Changed
        FE:003D    D S D                                                   -> Clan.Changed
        FE:003F    D D D*{S D D}                                           -> Clan.Changed
        FE:003C    D*{D D}                                                 -> Clan.Changed
        2A         D D D                                                   -> Clan.Changed

        63         S S                                                     -> ClanExtra.WarEvent
        65         S S                                                     -> ClanExtra.WarEvent
        67         S S                                                     -> ClanExtra.WarEvent
        6A         D D=3 B3                                                -> ClanExtra.CrestArrived
        AF         D D=3 B3                                                -> ClanExtra.CrestArrived
        FE:001B    D D D=3 B3                                              -> ClanExtra.CrestArrived
        89         D S S                                                   -> ClanExtra.Changed
        B5         S D D S S D*{S D D S D D}                               -> ClanExtra.Changed
        CD         5*{D}                                                   -> ClanExtra.Changed
        FE:003A    D D D D D D D                                           -> ClanExtra.Changed
        FE:003B    D D                                                     -> ClanExtra.Changed
        FE:0076    D D D                                                   -> ClanExtra.Changed
        FE:0040    D D S S                                                 -> ClanExtra.Changed
        """;

    /// <summary>
    /// D*{...} writes the count directly before the records. In CA and CB another field stands
    /// between them, so the count is given as D=2 and the records as 2*{...}; both numbers must
    /// change together. The records of CB have one D more than those of CA. FE:00D4 has two rows
    /// because its first field selects the layout: 0 brings one list, 1 brings two. Lists can nest:
    /// the one ending FE:0090 takes 4 + 2 * (4 + 4 + 8) = 36 bytes. Where Opened is expected, it
    /// must come after Changed.
    /// </summary>
    private const string Sieges = """
        C9         D D D S S D S D D D*{D}                                 -> Siege.Changed Siege.Opened
        CA         4*{D} D=2 D 2*{D S S D D D S S D}                       -> Siege.Changed
        CB         4*{D} D=2 D 2*{D S S D D D D S S D}                     -> Siege.Changed
        FE:0014    D*{D S D D}                                             -> Siege.Changed Siege.Opened
        FE:0015    D*{D S D D}                                             -> Siege.Changed Siege.Opened
        FE:0017    D D*{D}                                                 -> Siege.Changed
        FE:007D    D D D*{D}                                               -> Siege.Changed
        FE:0090    D S S S D D D D D D D D*{D D*{D}}                       -> Siege.Changed Siege.Opened
        FE:00A3    5*{D}                                                   -> Siege.Changed
        FE:00A4                                                            -> Siege.Changed

        FE:007C    C                                                       -> Olympiad.Changed
        FE:007A    C D S 5*{D}                                             -> Olympiad.Changed
        FE:007B    D D*{D H D}                                             -> Olympiad.Changed
        FE:002D                                                            -> Olympiad.Changed
        FE:00D4    D=0 D=2 D 2*{D D D S S}                                 -> Olympiad.Changed Olympiad.Opened
        FE:00D4    D=1 D S D D*{S S 5*{D}} D D*{S S 5*{D}}                 -> Olympiad.Changed Olympiad.Opened
        FE:0079    D*{S D S D S D D}                                       -> Olympiad.Changed Olympiad.Opened

        FE:0046    D*{D}                                                   -> WorldInfo.Changed
        FE:0047    D*{D D D D D}                                           -> WorldInfo.Changed
        FE:0092    D*{D S S D*{D} D}                                       -> WorldInfo.Changed
        """;

    /// <summary>
    /// All rows but 93 must raise WindowOpened after Changed. Key 99 has two rows with different
    /// bytes behind the name, a counted list of 2 + 2 * 8 = 18 bytes or 5 zero bytes, and both must
    /// be read to the end. The word item stands for the shared record in PacketText, 68 bytes long,
    /// so a change there alters 9A and 9B together; 9B adds a D to each record, which makes 72.
    /// </summary>
    private const string GmPages = """
        93         D                                                       -> GmView.Changed
        95         D D D D D S D D D D Q B40                               -> GmView.Changed GmView.WindowOpened
        96         S D D S S 9*{D} D S D D D D*{S D D D D D D}             -> GmView.Changed GmView.WindowOpened
        97         S D*{D D D C C}                                         -> GmView.Changed GmView.WindowOpened
        99         S H*{D D}                                               -> GmView.Changed GmView.WindowOpened
        99         S B5                                                    -> GmView.Changed GmView.WindowOpened
        9A         S D H H*{item}                                          -> GmView.Changed GmView.WindowOpened
        9B         S Q H*{item D}                                          -> GmView.Changed GmView.WindowOpened
        F0         6*{C} D D*{D D}                                         -> GmView.Changed GmView.WindowOpened
        """;
}
