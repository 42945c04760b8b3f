/*
 * Pairs skill, shortcut, macro, item, henna and attribute requests with their packets. Several
 * requests depend on session state: a learn type, a mode or an open window decides which packet
 * goes out, or whether one does. Rows set that state first and then call the request. The position
 * in the Drop row is that of the own character prepared by ClientPacketTests.
 */
using Zq.State.Attribute;
using Zq.State.Henna;
using Zq.State.Items;
using Zq.State.Macros;
using Zq.State.Shortcuts;
using Zq.State.Skills;

namespace Zq.Core.Tests.Packets;

public static partial class ClientPackets
{
    /// <summary>
    /// Learn grows by a field when the session's learn type is 3: 5, 2, 0 becomes 5, 2, 3, 0. The
    /// two flags of a skill or an action have different widths, the first a D and the second a C,
    /// so swapping them changes the bytes. A shortcut keeps its slot as one number, 13, and the
    /// skill type is sent as 2.
    /// </summary>
    private static readonly Request[] Skills =
    [
        new(s => SkillRequests.Use(s, 1177, true, false), "39 D=1177 D=1 C=0"),
        new(SkillRequests.RequestList, "50"),
        new(s => AcquireSkillRequests.Info(s, 5, 2), "73 D=5 D=2 D=0"),
        new(s => AcquireSkillRequests.Learn(s, 5, 2), "7C D=5 D=2 D=0"),
        new(s => { s.Learn.Type = 3; AcquireSkillRequests.Learn(s, 5, 2); }, "7C D=5 D=2 D=3 D=0"),
        new(s => SkillEnchantRequests.Info(s, 5, 2), "D0:000E D=5 D=2"),
        new(s => SkillEnchantRequests.Detail(s, 1, 5, 2), "D0:0046 D=1 D=5 D=2"),
        new(s => SkillEnchantRequests.Enchant(s, 5, 2), "D0:000F D=5 D=2"),
        new(s => SkillEnchantRequests.EnchantSafe(s, 5, 2), "D0:0032 D=5 D=2"),
        new(s => SkillEnchantRequests.Untrain(s, 5, 2), "D0:0033 D=5 D=2"),
        new(s => SkillEnchantRequests.RouteChange(s, 5, 2), "D0:0034 D=5 D=2"),
        new(s => ShortcutRequests.Register(s, ShortcutType.Skill, 13, 5, 2), "3D D=2 D=13 D=5 D=2 D=0"),
        new(s => ShortcutRequests.Delete(s, 13), "3F D=13"),
        new(s => ActionRequests.Use(s, 2, false, true), "56 D=2 D=0 C=1"),
        new(s => MacroRequests.Delete(s, 4), "CE D=4"),
    ];

    /// <summary>
    /// Drop adds the own position and stays silent when there is no own character. RemoveMode
    /// switches both henna steps, from C4 and 6F to 71 and 72. Cancelling an attribute enchant
    /// reuses the key of the enchant with -1 in place of the item, and removing attribute -1 sends
    /// nothing.
    /// </summary>
    private static readonly Request[] Items =
    [
        new(s => ItemRequests.Use(s, 9), "19 D=9 D=0"),
        new(ItemRequests.RequestList, "14"),
        new(s => ItemOpsRequests.Destroy(s, 9, 2), "60 D=9 Q=2"),
        new(s => ItemOpsRequests.Drop(s, 9, 2), "17 D=9 Q=2 D=10 D=20 D=30"),
        new(s => { s.World.Me = null; ItemOpsRequests.Drop(s, 9, 2); }),
        new(s => ItemOpsRequests.Crystallize(s, 9, 2), "2F D=9 Q=2"),
        new(s => ExAutoSoulShot.Request(s, 1835, true), "D0:000D D=1835 D=1"),
        new(s => ItemExtraRequests.ItemLink(s, 9), "D0:001E D=9"),
        new(s => ItemExtraRequests.ChangeNicknameColor(s, 3, "称号", 9), "D0:004F D=3 S=称号 D=9"),
        new(s => { HennaRequests.Info(s, 7); HennaRequests.Confirm(s, 7); }, "C4 D=7", "6F D=7"),
        new(s => { s.Henna.RemoveMode = true; HennaRequests.Info(s, 7); HennaRequests.Confirm(s, 7); }, "71 D=7", "72 D=7"),

        // Closed windows ask for nothing.
        new(s => { AttributeRequests.Enchant(s, 9); AttributeRequests.Remove(s, 9, 1); AttributeRequests.CancelEnchant(s); }),
        new(s => { s.Attribute.EnchantOpen = true; AttributeRequests.Enchant(s, 9); AttributeRequests.CancelEnchant(s); }, "D0:0035 D=9", "D0:0035 D=-1"),
        new(s => { s.Attribute.RemoveOpen = true; AttributeRequests.Remove(s, 9, 4); AttributeRequests.Remove(s, 9, -1); }, "D0:0023 D=9 D=4"),
    ];
}
