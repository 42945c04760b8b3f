/*
 * Describes in text the server packets for skills, cooldowns, learning, shortcuts, macros,
 * inventory, enchanting, dyes and elements. Rows pair an opcode and a body layout with the events
 * that should follow, and the tables hold data only, with no code to run. Where one opcode has
 * several rows, a pinned value such as `D=3` or `H=0` picks out the case and the rest of the row
 * shows how the body changes with it.
 */
namespace Zq.Core.Tests.Packets;

public static partial class ServerPackets
{
    /// <summary>
    /// The 45 row is a worked list: D=8 is the count, and eight entries follow, each opening with
    /// its own tag from 0 to 7. The tag sets the entry's length, so tag 0 has one more D, tag 1 has
    /// seven and tag 2 has `D D D C D`. Adding or removing an entry means changing the 8 as well.
    /// 44 carries a single entry in the tag 1 form. In 90 a leading 3 widens the entries from five
    /// Ds to six. In 48, H=0 ends the body and Skills.CooldownsChanged is no longer expected.
    /// </summary>
    private const string Skills = """
        5F         D*{D D D C C}                                           -> Skills.Changed
        48         9*{D} H H 3*{D} D D D                                   -> Skills.CooldownsChanged Skills.Cast
        48         D=2 8*{D} H H=0                                         -> Skills.Cast
        85         H*{D H D}                                               -> Skills.BuffsChanged
        C7         D*{D D D D}                                             -> Skills.CooldownsChanged
        90         D D*{D D D D D}                                         -> Learn.Changed Learn.Opened
        90         D=3 D*{D D D D D D}                                     -> Learn.Changed Learn.Opened
        91         D D D D D*{D D Q D}                                     -> Learn.Changed
        94                                                                 -> Learn.Changed
        FE:0029    D D*{D D}                                               ->
        FE:002A    D D D D D*{D}                                           -> Skills.Enchant.Changed
        FE:005E    D D=0 8*{D}                                             -> Skills.Enchant.Changed
        FE:005E    D D=9 8*{D}                                             ->
        FE:00A7    D                                                       -> Skills.Enchant.Changed
        49         D                                                       -> SkillExtra.Canceled
        54         D D D D*{D}                                             -> SkillExtra.Launched
        FA         D D D                                                   -> SkillExtra.Changed
        FE:004A    D D D D                                                 -> SkillExtra.Changed
        FE:005F    D*{D}                                                   -> SkillExtra.Changed

        // Bar and macros
        45         D=8 D=0 D D=1 D 6*{D} D=2 D D D C D D=3 D D D D=4 D D D D=5 D D D D=6 D D D D=7 D -> Shortcuts.Changed
        44         D=1 D 6*{D}                                             -> Shortcuts.Changed
        E8         D C C C D S S S C C*{C C D C S}                         -> Macros.Changed
        E8         D C C=0 C                                               -> Macros.Changed
        """;

    /// <summary>
    /// For 11, `H=0 H=0` is the empty case: the second H is the list count, no items follow, and
    /// Inventory.Changed is still expected but Inventory.OpenWindowRequested is not. 21 puts an H
    /// before each item, so its entries cannot be read with the layout of 11. E6 mixes both kinds
    /// of repeat: a count in the body, then a fixed seven Ds per entry, so a count of 2 is followed
    /// by 14 Ds. E4 and E7 match up to their last group, which is `D C` six times in one and `C C`
    /// six times in the other.
    /// </summary>
    private const string Items = """
        11         H H*{item}                                              -> Inventory.Changed Inventory.OpenWindowRequested
        11         H=0 H=0                                                 -> Inventory.Changed
        21         H*{H item}                                              -> Inventory.Changed
        FE:000C    D D                                                     -> Inventory.Changed
        7C         D                                                       -> EnchantItem.Changed EnchantItem.Opened
        87         D D Q                                                   -> EnchantItem.Changed
        FE:0081    D                                                       -> EnchantItem.Changed
        FE:0082    D                                                       -> EnchantItem.Changed
        05         6*{D} Q                                                 -> Ground.Added
        16         7*{D} Q                                                 -> Ground.Added
        17         D D                                                     ->
        4B         D D D                                                   -> ItemExtra.EquipChanged
        FE:002F    9*{D}                                                   -> ItemExtra.Changed
        FE:006C    D D D Q H H H D H H D D D H H 6*{H}                     -> ItemExtra.LinkArrived
        F8         D                                                       -> ItemExtra.Changed
        FE:0083    D                                                       -> ItemExtra.NicknameColorOpen

        // Dyes and elements
        EE         Q D D 2*{D D Q Q D}                                     -> Henna.Changed Henna.Opened
        E6         Q D D*{7*{D}}                                           -> Henna.Changed Henna.Opened
        E4         D D Q Q D Q 6*{D C}                                     -> Henna.Changed
        E7         D D Q Q D Q 6*{C C}                                     -> Henna.Changed
        E5         6*{C} D D*{D D}                                         -> Henna.Changed
        FE:0062    D 6*{D} D                                               -> Attribute.Changed Attribute.Opened
        FE:0061    D                                                       -> Attribute.Changed
        FE:0074    D*{D Q}                                                 -> Attribute.Changed Attribute.Opened
        FE:0075    D D D                                                   -> Attribute.Changed
        """;
}
