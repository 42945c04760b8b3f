/*
 * Covers the server packets for the character lobby and for the running game: creatures, movement,
 * combat, vehicles, the player's status and pets. Two text tables map an opcode and body layout to
 * the events expected from it, in the order opcode, layout, arrow, events. Some packets expect
 * events from two sources, such as 6F with Vehicles.Changed and World.Changed, and these rows tie
 * the separate areas together. Others expect none, which is written as an arrow with nothing after
 * it. The constant called World shares its name with an event prefix, but inside the rows that
 * prefix is only text.
 */
namespace Zq.Core.Tests.Packets;

public static partial class ServerPackets
{
    /// <summary>
    /// 09 states its list length twice: D=2 is the value in the body and `2*{...}` is how many
    /// entries the row writes, so both must change together. The body of 0B has the same fields as
    /// the start of a 09 entry, up to the seven Ds after B12, and then stops. In 0D each entry is
    /// two Ds and then eighteen more, so a count of 2 is followed by 40 Ds. 1D, D9, F2, 73 and BA
    /// expect no event; 1D has no body either, so its row checks the opcode alone.
    /// </summary>
    private const string Lobby = """
        09         D=2 D C 2*{S D S B12 D D D D D D D F F D Q F D B40 26*{D} D D D F F D D D C B44} -> Lobby.ListChanged
        0B         S D S B12 D D D D D D D                                 -> Lobby.CharacterSelected
        0F                                                                 -> Lobby.Created
        10         D                                                       -> Lobby.CreateFailed
        1D                                                                 ->
        1E         D                                                       -> Lobby.DeleteFailed
        0A         D                                                       -> LobbyExtra.LoginFailed
        0D         D*{D D 18*{D}}                                          -> LobbyExtra.Changed
        71         D                                                       -> LobbyExtra.RestartAnswered
        84                                                                 -> LobbyExtra.LoggedOutOk
        D9         D                                                       ->
        FE:0069    D D S                                                   -> LobbyExtra.Changed
        FE:0048                                                            -> LobbyExtra.Changed
        FE:00E5    D                                                       -> LobbyExtra.Pwd2Changed
        FE:00E6    D D                                                     -> LobbyExtra.Pwd2Changed
        FE:00E7    C D                                                     -> LobbyExtra.Pwd2Changed
        F2         D D                                                     ->
        73         H                                                       ->
        BA         D*{D D D D}                                             ->
        FE:0084    D D D*{D D D D S D S}                                   -> Bookmarks.Changed
        """;

    /// <summary>
    /// The 32 row spans two lines. A backslash is an ordinary character in a raw string, so it and
    /// the line break stay in the value, and the lines must be joined before the row is split. For
    /// 31, a fifth D of 3 means World.Appeared and adds fields after `7*{C}`; the general row stops
    /// there and expects World.Changed. H=2 in 32 and 31 is followed by exactly two Hs. The word
    /// `speeds` is a named group used by 32, 31, 0C and B2, so a change to its contents affects all
    /// four. 6E and 6F share a layout, but only 6F also expects World.Changed.
    /// </summary>
    private const string World = """
        // Creatures
        32         5*{D} S D D D D Q F 14*{D} 52*{D} B112 7*{D} D D D D D speeds D D D D S 5*{D} C C C D D \
                   H=2 H H C D C D H H D H D D D D C C D C C C D D D D C D 4*{D} 8*{H} D D D D -> World.Changed
        31         D D D D D=3 S D D D 21*{D} B92 D D D D D speeds D D D S B16 7*{C} H=2 H H C D C H D D D C C D C C C B12 D D D D D -> World.Appeared
        31         5*{D} S D D D 21*{D} B92 D D D D D speeds D D D S B16 7*{C} -> World.Changed
        0C         D=2 8*{D} D speeds D D D C C C C                        -> World.Changed
        08         D=2                                                     -> World.Disappeared
        A2         D S                                                     -> World.Changed
        BF         D S                                                     -> World.Changed
        E1         D S                                                     -> World.Changed
        FE:0080    D=2 S                                                   ->

        // Movement
        2F         7*{D}                                                   -> World.Changed
        72         9*{D}                                                   -> World.Changed
        47         5*{D}                                                   -> World.Changed
        79         5*{D}                                                   -> World.Changed
        28         D D D                                                   -> World.Changed
        22         6*{D}                                                   -> World.Disappeared World.Changed

        // Targets and combat
        B9         D H D                                                   -> Target.Changed
        23         6*{D}                                                   -> World.Changed
        24         5*{D}                                                   -> World.Changed
        33         D D D C D D D H*{D D C} D D D                           -> Combat.Attacked
        25         D                                                       -> World.Changed Combat.CombatMode
        26         D                                                       -> World.Changed Combat.CombatMode
        00         8*{D}                                                   -> World.Changed Combat.Died
        01         D                                                       -> World.Changed Combat.Revived
        1F                                                                 -> Combat.ActionFailed

        // Around the player
        4C         D D                                                     -> WorldExtra.Changed
        4D         7*{D}                                                   -> WorldExtra.Changed
        9F         11*{D}                                                  -> WorldExtra.Changed
        92         D D S 5*{D} F F F F D D D D                             -> WorldExtra.Changed
        CC         D S                                                     -> World.Changed
        CE         D*{D D D D D}                                           -> World.Changed WorldExtra.Changed
        7A         D D D D                                                 -> WorldExtra.RotationStarted
        61         D D D                                                   -> WorldExtra.RotationStopped World.Changed
        D4         8*{D}                                                   -> WorldExtra.Flew World.Changed
        ED         D D                                                     -> WorldExtra.Changed World.Changed
        FE:0003    7*{D}                                                   -> WorldExtra.Changed
        CF         D C                                                     -> WorldExtra.Changed
        FE:005D    D D                                                     -> WorldExtra.EmitterSpawned
        FE:00BE    D D                                                     -> WorldExtra.Changed
        FE:00DA    D D                                                     -> WorldExtra.Changed
        FE:00D9    D C                                                     -> WorldExtra.Changed

        // Vehicles
        60         5*{D}                                                   -> Vehicles.Changed
        6C         6*{D}                                                   -> Vehicles.Changed
        6D         5*{D}                                                   -> Vehicles.Changed
        C0         D D                                                     -> Vehicles.Changed
        6E         5*{D}                                                   -> Vehicles.Changed
        6F         5*{D}                                                   -> Vehicles.Changed World.Changed
        7E         8*{D}                                                   -> Vehicles.Changed
        7F         6*{D}                                                   -> Vehicles.Changed
        80         6*{D}                                                   -> Vehicles.Changed
        FE:0060    9*{D} B24 D D                                           -> Vehicles.Changed
        FE:0063    5*{D}                                                   -> Vehicles.Changed
        FE:0064    5*{D}                                                   -> Vehicles.Changed World.Changed
        FE:0065    7*{D}                                                   -> Vehicles.Changed
        FE:0066    5*{D}                                                   -> Vehicles.Changed
        FE:006D    6*{D}                                                   -> Vehicles.Changed
        FE:006E    6*{D}                                                   -> Vehicles.Changed
        FE:006F    6*{D}                                                   -> Vehicles.Changed
        FE:009A    D D*{D D D D D}                                         -> Vehicles.TeleportListOpen

        // The player's status
        18         D D*{D D}                                               -> World.Changed
        29         5*{D}                                                   -> World.Changed
        F9         9*{D}                                                   -> Etc.Changed
        FE:0001    D D D F                                                 -> StatusExtra.Changed
        FE:00A0    D                                                       -> StatusExtra.Changed
        FE:00C9    5*{D}                                                   -> StatusExtra.Changed
        FE:00DF    D                                                       -> StatusExtra.Changed
        FE:00E0    D                                                       -> StatusExtra.Changed
        FE:00E1    C D                                                     -> StatusExtra.Changed
        FE:0032    D D C D C D                                             -> StatusExtra.Changed
        FE:0044                                                            -> StatusExtra.PcCouponOpen
        FE:00DB    D D D D                                                 -> StatusExtra.Changed
        FE:0033    D                                                       -> StatusExtra.Changed
        D1         D D                                                     -> StatusExtra.Changed
        FE:0070    D=3 C C C                                               -> StatusExtra.Changed

        // Pets
        B2         D D=5 6*{D} B12 speeds D D D C C C C C D S D S D D D 8*{D} Q Q Q 12*{D} D H C H C D D -> World.Appeared Pet.Changed
        B6         D D                                                     ->
        B7         D D=2                                                   -> World.Disappeared Pet.Changed
        B1                                                                 -> Pet.ShowWindow
        B3         H*{item}                                                -> PetInv.Changed
        B4         H*{H item}                                              -> PetInv.Changed
        """;
}
