/*
 * Holds only static data: a table of windows with their sizes and the boxes of their elements,
 * each given as x, y, width and height within the window. HeroTowerWnd lists no elements, just its
 * size and anchor.
 */
using static Zq.Sandbox.Skin.CharacterLayouts;

namespace Zq.Sandbox.Skin;

/// <summary>The layout table's rows for the clan window and the list of heroes.</summary>
internal static class ClanLayouts
{
    /// <summary>
    /// A name's place in this list is its place in the grid of three columns: the last one, index
    /// 11, lands at x 8 + 2 * 90 = 188, y 293 + 3 * 26 = 371. Must stay above All, since static
    /// fields are filled in textual order.
    /// </summary>
    private static readonly string[] Buttons =
    [
        "ClanMemInfoBtn", "ClanMemAuthBtn", "ClanBoardBtn",
        "ClanInfoBtn", "ClanPenaltyBtn", "ClanQuitBtn",
        "ClanWarInfoBtn", "ClanWarDeclareBtn", "ClanWarCancleBtn",
        "ClanAskJoinBtn", "ClanAuthEditBtn", "ClanTitleManageBtn",
    ];

    public static readonly Window[] All =
    [
        new("ClanWnd", 284, 404,
        [
            new("GroupBox1", 8, 36, 268, 56),
            new("title0", 15, 39, 40, 17),
            new("title1", 15, 55, 40, 17),
            new("title2", 15, 71, 40, 17),
            new("title3", 232, 55, 16, 17),
            new("ClanNameText", 58, 39, 168, 17),
            new("ClanMasterNameText", 58, 55, 168, 17),
            new("ClanAgitText", 58, 71, 212, 17),
            new("ClanLevelText", 248, 55, 25, 17),
            new("ClanStatusText", 232, 39, 42, 17),
            new("GroupBox2", 8, 95, 268, 194),
            new("ComboboxMainClanWnd", 14, 101, 188, 19),
            new("ClanCurrentNum", 206, 101, 63, 19),
            new("txtScrollNameBg", 9, 124, 266, 19),
            new("ClanMemberList", 10, 124, 264, 164),
            .. Buttons.Select((name, i) => new Element(name, 8 + i % 3 * 90, 293 + i / 3 * 26, 88, 24)),
        ]) { X = 8, Y = 105 },
        new("HeroTowerWnd", 601, 325, []) { Anchor = 5 },
    ];
}
