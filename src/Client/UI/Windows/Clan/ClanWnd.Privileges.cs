/*
 * Shows the privileges of one member, or lets those of a grade be edited, as bits of a mask.
 * MemberPrivileges and GradeEditor wait until the clan state holds the server's answer, then both
 * draw through Privs, which also reports taps. Edits change only EditMask in the clan state until
 * 应用 sends the rank and the mask. All of it is placed from _y, which each part moves down for the
 * next.
 */
using Zq.State.Clan;
using Zq.UI.Common;

namespace Zq.UI.Windows;

// The side panels that show a member's privileges and edit those of a grade.
public sealed partial class ClanWnd
{
    private const float PrivH = 18;

    /// <summary>The game has nine grades; more than these would leave the panel.</summary>
    private const int MostGrades = 27;

    /// <summary>By bit.</summary>
    private static readonly string[] Access =
    [
        "",
        "邀请成员", "授予称号", "使用血盟仓库", "编辑阶级权限", "宣布／撤销战争", "驱逐成员", "更换徽章", "解除学徒", "成员名声", "使用飞空艇",
        "据点：开门", "据点：使用功能", "据点：拍卖", "据点：驱逐", "据点：设定功能",
        "城堡：开门", "城堡：领地管理", "城堡：攻城战", "城堡：使用功能", "城堡：驱逐", "城堡：金库", "城堡：佣兵", "城堡：设定功能",
    ];

    /// <summary>The first line shown of a list that is longer than the panel.</summary>
    private int _privRow;

    private void MemberPrivileges(ClanState clan)
    {
        if (!clan.HasPower)
        {
            Waiting();
            return;
        }
        Row("名称", clan.PowerName);
        Row("阶级", $"{clan.PowerGrade} 阶");
        Privs(clan.PowerMask, _panel.H - 8, editable: false);
    }

    private void GradeEditor(ClanState clan)
    {
        if (clan.Grades.Count == 0)
        {
            Waiting();
            return;
        }
        Hint("点一阶看／改它的权限：");
        _y += 20;
        GradeTabs(clan);
        if (!clan.HasEditMask) return;

        // Privs returns the tapped bits, and the exclusive or flips just those: mask 6 with a tap
        // on bit 2 becomes 6 ^ 4 = 2.
        clan.EditMask ^= Privs(clan.EditMask, _panel.H - 36, editable: true);
        // Declared after the list, so that its scope covers the button alone.
        using var _ = ZqGui.Off(clan.Asking.Waits());
        if (ZqGui.Button(Centred(_panel.H - 32, 80), "应用")) Command("改权限", $"{clan.EditRank}\n{clan.EditMask}");
    }

    private void GradeTabs(ClanState clan)
    {
        var count = Math.Min(clan.Grades.Count, MostGrades);
        for (var i = 0; i < count; i++)
        {
            var (grade, members) = clan.Grades[i];
            // No tab is marked until the mask of the grade has arrived.
            var selected = clan.EditRank == grade && clan.HasEditMask;
            if (ZqGui.Tab(Line(i % 3 * SideW / 3, i / 3 * 22, SideW / 3 - 4, 20), $"{grade}阶 {members}人", selected)) Command("看阶级", $"{grade}");
        }
        // Rounds up to full rows of three: nine grades take 3 × 22 + 6 = 72.
        _y += (count + 2) / 3 * 22 + 6;
    }

    /// <summary>Two columns down to the limit; the wheel brings up what "……" stands for. Gives the bits that were tapped.</summary>
    private int Privs(int mask, float limit, bool editable)
    {
        Span<int> bits = stackalloc int[Access.Length];
        var count = 0;
        // Bit 0 has no text and is left out. An editor lists every other bit, a plain view only
        // those that are set.
        for (var bit = 1; bit < Access.Length; bit++)
            if (editable || (mask >> bit & 1) != 0) bits[count++] = bit;
        if (count == 0)
        {
            Hint("没有权限");
            return 0;
        }

        // The limit is measured from the top of the panel, as _y is. With nine grades the editor
        // has (314 - 122) / 18 = 10 lines; its 23 privileges need 12, so 2 are hidden.
        var lines = (int)((limit - _y) / PrivH);
        var hidden = Math.Max(0, (count + 1) / 2 - lines);
        // Clamped in every pass, because the list may have become shorter since the last one.
        _privRow = Math.Clamp(_privRow + Kit.Notches(Line(0, 0, SideW, limit - _y)), 0, hidden);
        var shown = bits[(2 * _privRow)..Math.Min(count, 2 * (_privRow + lines))];
        var tapped = 0;
        for (var i = 0; i < shown.Length; i++)
        {
            var set = (mask >> shown[i] & 1) != 0;
            var r = Line(i % 2 * SideW / 2, i / 2 * PrivH, SideW / 2, PrivH);
            ZqGui.Label(r, $"{(!editable ? "· " : set ? "■ " : "□ ")}{Access[shown[i]]}", set ? ZqGui.TextWhite : ZqGui.TextGray);
            if (editable && Kit.Tapped(r)) tapped |= 1 << shown[i];
        }
        _y += (shown.Length + 1) / 2 * PrivH;
        if (_privRow < hidden) Hint("……");
        return tapped;
    }
}
