/*
 * Draws the clan window and the separate invitation box, and passes the player's wishes on through
 * callbacks. Draw writes the header, then the members, then the buttons, and last the side panel
 * that _side names. Press decides what a button does: it calls the owner, sends a command, or
 * opens a panel through ToggleSide. No command changes the clan here; the window shows whatever
 * ClanState holds in the next pass.
 */
using Zq.Engine;
using Zq.State.Clan;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The player's clan: who leads it, its members by unit, and twelve buttons, eight of which open a panel beside the window.</summary>
public sealed partial class ClanWnd
{
    private const string NoClan = "你没有加入血盟";
    /// <summary>
    /// How long a button that asks for a second tap stays armed.
    /// </summary>
    private const double ArmSeconds = 4;

    private static readonly WindowFrame Frame = new("血盟", "血盟", 274, 404, Spots.At(0, 105)) { Layout = "ClanWnd", Anchored = true };

    /// <param name="Verb">Of the side panel that it opens, which has the caption for its title.</param>
    private sealed record Btn(string Element, string Caption, float X, float Y, string? Verb = null);

    /// <summary>
    /// A button with a verb opens a side panel. One without must be handled by its element name in
    /// Press.
    /// </summary>
    private static readonly Btn[] Btns =
    [
        new("ClanMemInfoBtn", "血盟情报", 6, 293, "情报"),
        new("ClanMemAuthBtn", "血盟权限", 93, 293, "权限"),
        new("ClanBoardBtn", "布告栏", 182, 293),
        new("ClanInfoBtn", "血盟信息", 6, 319, "信息"),
        new("ClanPenaltyBtn", "惩罚", 94, 319),
        new("ClanQuitBtn", "脱离血盟", 183, 319),
        new("ClanWarInfoBtn", "战争情报", 6, 345, "战争"),
        new("ClanWarDeclareBtn", "宣布战争", 94, 345, "宣战"),
        new("ClanWarCancleBtn", "撤销战争", 183, 345, "撤销"),
        new("ClanAskJoinBtn", "加入邀请", 6, 371),
        new("ClanAuthEditBtn", "权限编辑", 94, 371, "阶级"),
        new("ClanTitleManageBtn", "徽章管理", 183, 371, "徽章"),
    ];

    public bool Open;
    public Rect ScreenRect;
    public Func<int, string> ClassName = _ => "";
    public Func<string> MyName = () => "";
    public Action? OnLeave, OnInvite;
    public Action<bool>? OnAnswer;

    /// <summary>A message, or a wish that the window cannot serve itself.</summary>
    public Action<string>? OnOther;

    /// <summary>Verb and argument; an argument of two parts has a line feed between them.</summary>
    public Action<string, string>? OnCmd;

    /// <summary>
    /// Armed with the clan's id, so a first tap made in one clan does not count in another.
    /// </summary>
    private Arm<int> _leaveArm = new(ArmSeconds);

    public void Draw(ClanState? clan)
    {
        ScreenRect = default;
        // Open is not tested here: it goes to the frame, and Shown tells whether to go on.
        if (clan == null) return;
        using var w = Frame.Draw(ref Open, ref ScreenRect);
        if (!w.Shown) return;

        Header(w, clan);
        // Must run before DrawSide, which reads the online count and the selection that are
        // settled here.
        Members(w, clan);
        foreach (var button in Btns)
        {
            // While armed, the button shows the question in place of its caption.
            var asks = button.Element == "ClanQuitBtn" && _leaveArm.Is(clan.ClanId);
            if (ZqGui.Button(w.El(button.Element, button.X, button.Y, 85, 27), asks ? "确定脱离？" : button.Caption)) Press(button, clan);
        }

        // Without a clan no button could close the panel any more.
        if (!clan.InClan) _side = null;
        if (_side != null) DrawSide(w, _side, clan);
    }

    /// <summary>
    /// Does not depend on Open, so an invitation appears with the clan window closed. Nothing here
    /// clears InviteFrom: the box stays until the state drops it, which is up to whoever handles
    /// OnAnswer.
    /// </summary>
    public void DrawInvite(ClanState? clan)
    {
        if (clan?.InviteFrom is not { } from) return;
        var r = new Rect((ZqGui.ScreenW - 260) / 2, 0.42f * ZqGui.ScreenH, 260, 96);
        using var _ = ZqGui.Layer("血盟邀请", r);
        using var about = ZqGui.About(from);
        ZqGui.Box(r, 20);
        ZqGui.LabelCenter(r.At(8, 14, r.W - 16, 18), $"邀请你加入血盟「{from}」", ZqGui.TextWhite);
        if (ZqGui.Button(r.At(30, 56, 85, 27), "同意")) OnAnswer?.Invoke(true);
        if (ZqGui.Button(r.At(145, 56, 85, 27), "拒绝")) OnAnswer?.Invoke(false);
    }

    private static void Header(in WindowScope w, ClanState clan)
    {
        Kit.Group(w.El("GroupBox1", 5, 35, 263, 57));
        ZqGui.Label(w.El("title0", 11, 41, 50, 19), "血盟名");
        ZqGui.Label(w.El("title1", 11, 57, 50, 19), "盟主");
        ZqGui.Label(w.El("title2", 11, 73, 50, 19), "据点");
        ZqGui.Label(w.El("title3", 225, 57, 50, 19), "Lv");
        // Without a clan only the headings are drawn.
        if (!clan.InClan) return;

        ZqGui.Label(w.El("ClanNameText", 53, 41, 150, 19), clan.Name, ZqGui.TextWhite);
        ZqGui.Label(w.El("ClanMasterNameText", 53, 57, 150, 19), clan.Leader, ZqGui.TextWhite);
        ZqGui.Label(w.El("ClanAgitText", 53, 73, 150, 19), Base(clan), ZqGui.TextWhite);
        ZqGui.Label(w.El("ClanLevelText", 236, 57, 25, 19), $"{clan.Level}", ZqGui.TextWhite);
        if (clan.AtWar) ZqGui.Label(w.El("ClanStatusText", 213, 41, 50, 19), "战争中", new Color(1, 0.45f, 0.35f));
    }

    /// <summary>
    /// An id of 0 means that the clan has no such place. Castle 3 and hideout 21 give "城堡 3、血盟根据地
    /// 21"; none at all gives 无.
    /// </summary>
    private static string Base(ClanState clan)
    {
        var text = "";
        foreach (var (kind, id) in (ReadOnlySpan<(string, int)>)[("城堡 ", clan.CastleId), ("要塞 ", clan.FortId), ("血盟根据地 ", clan.HideoutId)])
            if (id != 0) text = Texts.Of($"{text}{(text == "" ? "" : "、")}{kind}{id}");
        return text == "" ? "无" : text;
    }

    /// <summary>
    /// The order matters. Invitation, board and penalty work without a clan; everything after the
    /// InClan test needs one. The last branch leaves the clan on the second tap and takes any
    /// button not caught above, so a new button without a verb needs its own branch before it.
    /// </summary>
    private void Press(Btn button, ClanState clan)
    {
        if (button.Element == "ClanAskJoinBtn") OnInvite?.Invoke();
        else if (button.Element == "ClanBoardBtn") OnOther?.Invoke("布告栏是社区板，手机版还没有社区板，下一批做");
        else if (button.Element == "ClanPenaltyBtn") Command("惩罚");
        else if (!clan.InClan) OnOther?.Invoke(NoClan);
        else if (button.Verb != null) ToggleSide(button);
        else if (_leaveArm.Press(clan.ClanId)) OnLeave?.Invoke();
    }

    private void Command(string verb, string argument = "") => OnCmd?.Invoke(verb, argument);
}
