/*
 * Holds only static data: each window has a size and a list of elements, given as name, x, y,
 * width and height within the window. Two shorter arrays hold elements that several windows have
 * in common, and the main table spreads them into those windows before adding what is their own.
 * Static fields are filled in textual order, so both arrays must stay above the table; spread
 * while still null, they would make the type's initialization fail.
 */
using static Zq.Sandbox.Skin.CharacterLayouts;

namespace Zq.Sandbox.Skin;

/// <summary>The layout table's rows for the windows of shops, stores and crafts, fitted to this skin's frames.</summary>
internal static class CommerceLayouts
{
    /// <summary>Two lists over a box with the money.</summary>
    private static readonly Element[] TwoLists =
    [
        new("TopText", 12, 35, 160, 14),
        new("TopListBg", 7, 51, 249, 117),
        new("TopList", 12, 56, 240, 108),
        new("BottomText", 12, 174, 58, 14),
        new("BottomListBg", 7, 192, 249, 117),
        new("BottomList", 12, 197, 240, 108),
        new("bottominformationBg", 7, 314, 249, 45),
    ];

    /// <summary>
    /// Shared by RefineryWnd and UnrefineryWnd, both 265 by 260, so a change here moves both. Each
    /// window adds a progress bar at y 208 to 215, which must fit inside Groupbox2 (185 to 220),
    /// and its own button at x 46 to 130, which leaves 5 before btnClose at 135.
    /// </summary>
    private static readonly Element[] Refining =
    [
        new("Groupbox1", 7, 35, 251, 145),
        new("txtInstruction", 14, 142, 238, 36),
        new("Groupbox2", 7, 185, 251, 35),
        new("btnClose", 135, 224, 84, 27),
    ];

    /// <summary>
    /// Boxes are absolute, so whoever resizes a window must move its elements by hand. In TradeWnd
    /// the two buttons run from 44 to 129 and from 134 to 219, which leaves 44 on either side of
    /// 263. ShopWnd gives its buy and sell lists the same boxes, so these must change in pairs.
    /// PrivateShopWnd and WarehouseWnd take TwoLists, whose money box spans y 314 to 359: the first
    /// fits two lines into it, at 320 and 338, the second a single one at 329. PremiumItemGetWnd
    /// has no elements, only size and anchor.
    /// </summary>
    public static readonly Window[] All =
    [
        new("ShopWnd", 268, 410,
        [
            new("TransactionSelectTab", 9, 35, 189, 21),
            new("TopListBg", 7, 58, 254, 119),
            new("BuyTopList", 13, 64, 243, 108),
            new("SellTopList", 13, 64, 243, 108),
            new("BottomText", 13, 183, 56, 14),
            new("BottomListBg", 7, 201, 254, 118),
            new("BuyBottomList", 13, 206, 243, 108),
            new("SellBottomList", 13, 206, 243, 108),
            new("bottominformationBg", 7, 324, 254, 45),
            new("PriceConstText", 13, 331, 36, 13),
            new("AdenaConstText", 13, 350, 36, 13),
        ]),
        new("MultiSellWnd", 503, 468,
        [
            new("Text1", 11, 35, 60, 14),
            new("ItemlistBg", 7, 51, 240, 364),
            new("ItemList", 11, 56, 232, 354),
            new("Text2", 259, 35, 120, 14),
            new("ItemInfoBg", 253, 51, 243, 170),
            new("Text3", 259, 229, 120, 14),
            new("NeededItemBg", 253, 245, 243, 170),
            new("OKButton", 321, 432, 85, 27),
            new("CancelButton", 410, 432, 85, 27),
        ]),
        new("PrivateShopWnd", 263, 410,
        [
            .. TwoLists,
            new("UpButton", 124, 173, 15, 15),
            new("PriceConstText", 108, 321, 36, 14),
            new("PriceText", 140, 320, 110, 16),
            new("AdenaConstText", 108, 339, 36, 14),
            new("AdenaText", 140, 338, 110, 16),
            new("StopButton", 8, 370, 83, 27),
            new("OKButton", 172, 370, 83, 27),
        ]),
        new("WarehouseWnd", 263, 402,
        [
            .. TwoLists,
            new("AdenaConstText", 108, 330, 36, 14),
            new("AdenaText", 140, 329, 110, 16),
            new("OKButton", 44, 365, 85, 27),
            new("CancelButton", 134, 365, 85, 27),
        ]),
        new("TradeWnd", 263, 512,
        [
            new("InventoryListBack", 7, 35, 249, 153),
            new("InventoryList", 12, 40, 240, 144),
            new("TradeNameTextConst", 12, 195, 70, 12),
            new("MyListBack", 7, 212, 249, 117),
            new("MyList", 12, 217, 240, 108),
            new("TargetName", 12, 334, 240, 14),
            new("OtherListBack", 7, 351, 249, 117),
            new("OtherList", 12, 356, 240, 108),
            new("OKButton", 44, 475, 85, 27),
            new("CancelButton", 134, 475, 85, 27),
        ]),
        new("PremiumItemGetWnd", 358, 356, []) { Anchor = 5 },
        new("RecipeBookWnd", 263, 404,
        [
            new("txtBook", 12, 35, 65, 14),
            new("txtCount", 151, 35, 100, 14),
            new("SlotBg", 7, 51, 249, 297),
            new("RecipeItem", 12, 55, 240, 290),
            new("btnTrash", 213, 354, 39, 40),
        ]),
        new("RecipeManufactureWnd", 263, 404,
        [
            new("RecipeBg", 7, 35, 249, 82),
            new("texItem", 17, 44, 32, 32),
            new("txtMP", 56, 61, 55, 14),
            new("txtMPConsume", 119, 61, 100, 14),
            new("txtSuccess", 56, 77, 55, 14),
            new("txtSuccessRate", 119, 77, 100, 14),
            new("txtResult", 56, 93, 55, 14),
            new("txtResultValue", 119, 93, 100, 14),
            new("txtChunk", 12, 126, 240, 14),
            new("ItemSlotBg", 7, 144, 249, 120),
            new("ItemWnd", 15, 151, 232, 107),
            new("MpGroupBg", 7, 270, 249, 26),
            new("barMp", 50, 277, 198, 12),
            new("ResultBg", 7, 302, 249, 57),
            new("txtMsg", 15, 323, 236, 14),
            new("btnManufacture", 8, 367, 80, 27),
            new("btnPrev", 91, 367, 80, 27),
            new("btnClose", 174, 367, 80, 27),
        ]),
        new("RefineryWnd", 265, 260,
        [
            .. Refining,
            new("BackPattern", 9, 39, 246, 137),
            new("ItemDragBox1Wnd", 64, 52, 37, 37),
            new("ItemDragBox2Wnd", 164, 52, 37, 37),
            new("ItemDragBox3Wnd", 114, 89, 37, 37),
            new("RefineryProgress", 12, 208, 241, 7),
            new("btnRefine", 46, 224, 84, 27),
        ]),
        new("UnrefineryWnd", 265, 260,
        [
            .. Refining,
            new("Itemtounrefine", 114, 89, 37, 37),
            new("UnRefineryProgress", 12, 208, 241, 7),
            new("btnUnRefine", 46, 224, 84, 27),
        ]),
    ];
}
