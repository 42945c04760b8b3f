/*
 * Holds tables of server packets for the tests as plain text, covering shops, private stores,
 * direct deals, warehouse and freight, crafting, premium goods and the manor. A row reads left to
 * right: the opcode, the layout of the body, an arrow, then the events expected from that packet.
 * Nothing here runs. The three tables are compile-time constants, and being private to a partial
 * class they can be read from any of its parts. To the compiler the rows are only text, so
 * renaming an event or changing a layout elsewhere leaves them unchanged.
 */
namespace Zq.Core.Tests.Packets;

public static partial class ServerPackets
{
    /// <summary>
    /// A letter before a star is the field that carries the list's length, so an empty list still
    /// has its count. That is how the silent D0 row works: its last D=0 is the count of the outer
    /// list and no entries follow. In the first D0 row the inner counts are pinned to match what is
    /// written out: H=2 precedes two `D D H Q H B24` groups and H=1 precedes one `D H Q H B24`
    /// group. Pinning the first D to 990001101 moves the expected event from Shop.MsOpened to
    /// Mall.Changed. For FE:0068, C=0 leaves out the second item block.
    /// </summary>
    private const string Trade = """
        FE:00B7    D=0 Q D H*{item Q}                                      -> Shop.Opened
        FE:00B7    D H*{item Q} H*{item D Q}                               -> Shop.Opened
        D0         D D D D D*{D C B26 H=2 H=1 D D H Q H B24 D D H Q H B24 D H Q H B24} -> Shop.MsOpened
        D0         D D D=0 D D=0                                           ->
        D0         D=990001101 D D D D*{D C B26 H H=0 D D H Q H B24}       -> Mall.Changed
        A1         D D Q D*{item Q Q}                                      -> Store.Opened
        BE         D Q D*{item D Q Q Q}                                    -> Store.Opened
        A0         D D Q D*{item Q} D*{item Q Q}                           -> World.Changed MyStore.Opened
        BD         D Q D*{item Q} D*{item Q Q Q}                           -> World.Changed MyStore.Opened
        70         D                                                       -> Deal.Changed
        14         D H*{item}                                              -> Deal.Changed
        1A         H*{H D D Q H H D H B26}                                 -> Deal.Changed
        1B         H*{H D D Q H H D H B26}                                 -> Deal.Changed
        82                                                                 -> Deal.Changed
        53                                                                 -> Deal.Changed
        1C                                                                 -> Deal.Changed
        41         H Q H*{item D}                                          -> Warehouse.Opened
        42         H Q H*{item D}                                          -> Warehouse.Opened
        C8         D*{D S}                                                 -> Freight.Changed Freight.Opened
        D2         D Q D*{item D}                                          -> Freight.Changed
        F5         C C C C Q D H*{D H H Q}                                 -> Preview.Changed Preview.Opened
        F6         D*{D}                                                   -> Preview.Changed
        FE:0068    C D Q D item Q D item                                   -> Auction.Changed Auction.Opened
        FE:0068    C=0 D Q D item                                          -> Auction.Changed Auction.Opened
        """;

    /// <summary>
    /// Several rows have an empty body, such as FE:0051 and FE:0052, where the opcode alone must
    /// lead to the events. In DE two lists stand back to back, each with its own count just before
    /// it: with counts of 2 and 1 the body holds 3 fields, a count, 4 values, a count and 3 values,
    /// 12 in all. DF puts a Q before its single list, so the two rows are not interchangeable.
    /// Refine.Changed is expected from all eight refine opcodes, but Refine.Opened only from the
    /// first two.
    /// </summary>
    private const string Crafts = """
        DC         D D D*{D D}                                             -> Recipe.Changed Recipe.Opened
        DD         D D D D D                                               -> Recipe.Changed
        DE         D D D D*{D D} D*{D D Q}                                 -> RecipeShop.ManageOpened RecipeShop.Changed
        DF         D D D Q D*{D D Q}                                       -> RecipeShop.ShopOpened RecipeShop.Changed
        E0         D D D D D                                               -> RecipeShop.Changed
        FE:0051                                                            -> Refine.Changed Refine.Opened
        FE:0052                                                            -> Refine.Changed Refine.Opened
        FE:0053    D D D                                                   -> Refine.Changed
        FE:0054    D D D Q D                                               -> Refine.Changed
        FE:0055    D D Q D D D                                             -> Refine.Changed
        FE:0056    D D D                                                   -> Refine.Changed
        FE:0057    D D D D Q D                                             -> Refine.Changed
        FE:0058    D                                                       -> Refine.Changed
        """;

    /// <summary>
    /// The blank line and the `// Manor` heading sit inside the raw string, so they are part of its
    /// value and whatever splits the text into rows has to pass over them. `5*{C}` has a number
    /// before the star: five values with no count in the body. FE:00D6 and FE:00DC share one layout
    /// and differ only in the event, Mall.Opened against Mall.Changed. Near twins need care:
    /// FE:0024 has one C more per entry than FE:0023, and FE:002B adds a C after each pair of Qs,
    /// giving 16 fields per entry against 14 in FE:0026.
    /// </summary>
    private const string Goods = """
        FE:0085                                                            -> Premium.Changed
        FE:0086    D*{D D D Q D S}                                         -> Premium.Changed Premium.Opened
        FE:00D5    D Q                                                     -> Mall.Changed
        FE:00D6    D*{D H D D D D 5*{C} D D}                               -> Mall.Opened
        FE:00DC    D*{D H D D D D 5*{C} D D}                               -> Mall.Changed
        FE:00D7    D D D*{D D D D}                                         -> Mall.Changed
        FE:00D8    D                                                       -> Mall.Changed

        // Manor
        FE:0022    D*{D S}                                                 -> Manor.Changed
        E9         Q D H*{item Q}                                          -> Manor.Changed Manor.Opened
        FE:002C    D D*{D D D C D C D D Q Q C Q}                           -> Manor.Changed Manor.Opened
        FE:0023    C D D D*{D Q Q Q D C D C D}                             -> Manor.Changed Manor.Opened
        FE:0024    C D D D*{D Q Q Q C D C D C D}                           -> Manor.Changed Manor.Opened
        FE:0025    C D*{D D D D C D C D}                                   -> Manor.Changed Manor.Opened
        FE:0078    D D*{D Q Q C}                                           -> Manor.Changed Manor.Opened
        EF         Q D H*{H D D Q H H Q}                                   -> Manor.Changed Manor.Opened
        FE:0026    D D*{D D C D C D D D D D Q Q Q Q}                       -> ManorSetting.Opened
        FE:002B    D D*{D D C D C D D D D D Q Q C Q Q C}                   -> ManorSetting.Opened
        """;
}
