/*
 * Pairs lobby, bookmark, movement, target, combat, vehicle and pet requests with their packets.
 * The lobby rows show fixed padding and operations that share one key. The world rows show where
 * the own position is inserted: ClientPacketTests puts the character at 10, 20, 30, so these
 * numbers in a packet come from the session and not from the arguments.
 */
using Zq.State.Bookmarks;
using Zq.State.Combat;
using Zq.State.Lobby;
using Zq.State.Movement;
using Zq.State.Pets;
using Zq.State.Target;
using Zq.State.Vehicles;

namespace Zq.Core.Tests.Packets;

public static partial class ClientPackets
{
    /// <summary>
    /// Bookmarks share the key D0:0051, and the first D picks the operation: 0 load, 1 save, 2
    /// modify, 3 delete, 4 teleport. Pwd2Set sends one password in mode 0 and both in mode 2, so
    /// the second argument is left out in the first case. B104 and B24 are runs of zero bytes that
    /// must keep their length.
    /// </summary>
    private static readonly Request[] Lobby =
    [
        new(s => LobbyRequests.SelectCharacter(s, 3), "12 D=3 H=0 D=0 D=0 D=0"),
        new(LobbyRequests.EnterWorld, "11 B104"),
        new(s => CreateRequests.Create(s, "新人", 4, 1, 53, 2, 5, 6), "0C S=新人 D=4 D=1 D=53 B24 D=2 D=5 D=6"),
        new(CreateRequests.Templates, "13"),
        new(CreateRequests.RequestList, "D0:0036"),
        new(s => CreateRequests.Delete(s, 3), "0D D=3"),
        new(LobbyExtraRequests.Restart, "57"),
        new(LobbyExtraRequests.Logout, "00"),
        new(LobbyExtraRequests.Pwd2Check, "D0:0093"),
        new(s => LobbyExtraRequests.Pwd2Verify(s, "1234"), "D0:0094 S=1234"),
        new(s => LobbyExtraRequests.Pwd2Set(s, 0, "1234", "5678"), "D0:0095 C=0 S=1234"),
        new(s => LobbyExtraRequests.Pwd2Set(s, 2, "1234", "5678"), "D0:0095 C=2 S=1234 S=5678"),
        new(BookmarkRequests.Load, "D0:0051 D=0"),
        new(s => BookmarkRequests.Save(s, "村", 1, null), "D0:0051 D=1 S=村 D=1 H=0"),
        new(s => BookmarkRequests.Modify(s, 7, "村", 1, "口"), "D0:0051 D=2 D=7 S=村 D=1 S=口"),
        new(s => BookmarkRequests.Delete(s, 7), "D0:0051 D=3 D=7"),
        new(s => BookmarkRequests.Teleport(s, 7), "D0:0051 D=4 D=7"),
    ];

    /// <summary>
    /// Movement writes the destination before the start. MoveTo takes the start from the own
    /// character, while MoveFrom receives it first and has to swap the groups: 1, 2, 3, 4, 5, 6 is
    /// sent as 4, 5, 6, 1, 2, 3. Taking 0 items from a pet sends nothing.
    /// </summary>
    private static readonly Request[] World =
    [
        new(s => MoveRequests.MoveTo(s, 4, 5, 6), "0F D=4 D=5 D=6 D=10 D=20 D=30 D=1"),
        new(s => MoveRequests.MoveFrom(s, 1, 2, 3, 4, 5, 6), "0F D=4 D=5 D=6 D=1 D=2 D=3 D=1"),
        new(s => MoveRequests.Validate(s, 4, 5, 6, 7), "59 D=4 D=5 D=6 D=7 D=0"),
        new(s => TargetRequests.Select(s, 9, true), "1F D=9 D=10 D=20 D=30 C=1"),
        new(TargetRequests.Cancel, "48 H=0"),
        new(s => CombatRequests.Attack(s, 9, false), "01 D=9 D=10 D=20 D=30 C=0"),
        new(s => CombatRequests.RestartPoint(s, 5), "7D D=5"),
        new(s => VehicleRequests.AirTeleport(s, 2), "D0:0038 D=4 D=2"),
        new(s => PetInventoryRequests.Give(s, 9, 2), "95 D=9 Q=2"),
        new(s => PetInventoryRequests.Take(s, 9, 2), "2C D=9 Q=2 D=0"),
        new(s => PetInventoryRequests.Take(s, 9, 0)),
        new(s => PetInventoryRequests.Use(s, 9), "94 D=9"),
        // Without the own character there is no position to send.
        new(s => { s.World.Me = null; MoveRequests.MoveTo(s, 4, 5, 6); TargetRequests.Select(s, 9, true); CombatRequests.Attack(s, 9, true); }),
    ];
}
