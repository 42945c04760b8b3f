/*
 * Draws the panel beside the clan window and sends the commands that its buttons stand for.
 * ToggleSide opens or closes a panel and asks the server for the data it needs; DrawSide then
 * picks the drawing method by the verb of the button in every pass. Those methods write downwards
 * from _y, which DrawSide resets, and show a waiting line where the answer has not come. The
 * panels share one text box and one _input, so opening a panel or a prompt sets the text anew.
 */
using Zq.Engine;
using Zq.State.Clan;
using Zq.UI.Common;

namespace Zq.UI.Windows;

// The panel beside the window: a member's details, the clan's figures, its wars and its crest.
public sealed partial class ClanWnd
{
    /// <summary>
    /// The key that focus, the Return key and the drawn box have in common; all three must use the
    /// same one.
    /// </summary>
    private const string InputBox = "血盟.输入";
    private const float SideW = 226, WarH = 27;
    private const int WarsShown = 10;

    /// <summary>The button whose panel is open.</summary>
    private Btn? _side;

    /// <summary>The prompt inside a member's details, "称号" or "阶级", and for whom.</summary>
    private (string Kind, string Member)? _sub;

    private string _input = "";
    private int _warTab;
    private readonly ScrollArea _warScroll = ScrollArea.ByLines(WarH);
    private Arm<string> _oustArm = new(ArmSeconds);
    private Arm<int> _crestArm = new(ArmSeconds);

    /// <summary>The panel while it is drawn, and where its next line goes.</summary>
    private Rect _panel;
    /// <summary>
    /// Counted from the top of the panel. Whatever draws a line adds its height here.
    /// </summary>
    private float _y;

    private void ToggleSide(Btn button)
    {
        // The button of the open panel closes it; any other one takes its place.
        _side = _side == button ? null : button;
        if (_side == null) return;
        (_input, _sub, _privRow) = ("", null, 0);
        _oustArm.Clear();
        // With nobody selected, the player's own name is sent. 信息 and 徽章 match no branch, as they
        // draw from the clan state at hand.
        if (button.Verb is "情报" or "权限") Command(button.Verb, string.IsNullOrEmpty(_sel) ? MyName() : _sel);
        else if (button.Verb is "战争" or "阶级") Command(button.Verb);
        else if (button.Verb is "宣战" or "撤销") TextBox.Focus(InputBox);
    }

    private void DrawSide(in WindowScope w, Btn side, ClanState clan)
    {
        _panel = w.At(w.R.W + 2, 28, 250, 350);
        _y = 30;
        ZqGui.Cover(_panel);
        ZqGui.Box(_panel, 20);
        ZqGui.LabelCenter(_panel.At(0, 6, _panel.W, 18), side.Caption, ZqGui.TextHead);
        // Only 阶级 reaches the default. A new verb needs a case of its own, or it opens the grade
        // editor.
        switch (side.Verb)
        {
            case "情报": MemberDetails(clan); break;
            case "权限": MemberPrivileges(clan); break;
            case "信息": ClanDetails(clan); break;
            case "战争": Wars(clan); break;
            case "宣战" or "撤销": WarByName(side.Verb, side.Caption); break;
            case "徽章": Crest(clan); break;
            default: GradeEditor(clan); break;
        }
    }

    /// <summary>A rectangle measured from the beginning of the next line.</summary>
    private Rect Line(float x, float y, float w, float h) => _panel.At(12 + x, _y + y, w, h);

    /// <summary>
    /// Here y counts from the top of the panel, not from _y as in Line; callers that want the next
    /// line add _y themselves.
    /// </summary>
    private Rect Centred(float y, float w) => _panel.At((_panel.W - w) / 2, y, w, 27);

    private void Row(string key, GuiText value)
    {
        ZqGui.Label(Line(0, 0, 78, 18), key);
        ZqGui.Label(Line(80, 0, 146, 18), value, ZqGui.TextWhite);
        _y += 20;
    }

    private void Waiting() => Row("", "等服务器回…");

    private void Hint(string text) => ZqGui.Label(Line(0, 0, SideW, 18), text);

    /// <summary>The question and the box under it, on which the position stays. True when Return answers it.</summary>
    private bool Input(string question, int maxLength)
    {
        Hint(question);
        _y += 22;
        var entered = Keys.Return(InputBox);
        _input = TextBox.Draw(Line(0, 0, SideW, 24), InputBox, _input, maxLength, fontSize: 13);
        return entered;
    }

    private static string OrNone(string text) => text == "" ? "无" : text;

    private void MemberDetails(ClanState clan)
    {
        if (!clan.HasInfo)
        {
            Waiting();
            return;
        }
        Row("名称", clan.InfoName);
        Row("称号", clan.InfoTitle);
        Row("阶级", $"{clan.InfoGrade} 阶");
        Row("所属", clan.InfoUnit);
        Row(clan.InfoPledgeType == Academy ? "保证人" : "学徒／师父", OrNone(clan.InfoSponsor));
        _y += 6;
        // A prompt belongs to the member it was opened for. If the details now show somebody else,
        // it is dropped, so that no title or grade goes to the wrong name.
        if (_sub?.Member != clan.InfoName) _sub = null;
        if (_sub is var (kind, member)) MemberPrompt(member, forTitle: kind == "称号");
        else MemberButtons(clan);
    }

    private void MemberButtons(ClanState clan)
    {
        var name = clan.InfoName;
        if (ZqGui.Button(Line(116, 0, 110, 27), "称号")) Prompt(("称号", name), clan.InfoTitle);
        // For the player's own entry only the title can be changed.
        if (name == MyName()) return;
        if (ZqGui.Button(Line(0, 0, 110, 27), "组队邀请")) Command("组队", name);
        if (ZqGui.Button(Line(0, 31, 110, 27), "阶级变更")) Prompt(("阶级", name), "");
        // The first tap only arms the button for this name, and the second one gets past this
        // line.
        if (!Kit.Armed(Line(116, 31, 110, 27), ref _oustArm, name, "驱逐", "确定驱逐？")) return;
        Command("驱逐", name);
        _side = null;
    }

    private void Prompt((string Kind, string Member) sub, string text)
    {
        (_sub, _input) = (sub, text);
        TextBox.Focus(InputBox);
    }

    private void MemberPrompt(string name, bool forTitle)
    {
        // Return counts as 确定. The box takes 16 characters for a title and a single digit for a
        // grade.
        var entered = Input(forTitle ? "新称号（空白＝删掉称号）：" : "新阶级（1～9）：", forTitle ? 16 : 1);
        if (ZqGui.Button(Line(76, 32, 70, 27), "取消")) _sub = null;
        if (!ZqGui.Button(Line(0, 32, 70, 27), "确定") && !entered) return;
        // An empty title is sent as it is, since that deletes the title. A grade outside 1 to 9
        // sends nothing and leaves the prompt open.
        if (forTitle) Command("称号", $"{name}\n{_input.Trim()}");
        else if (Texts.Number(_input) is >= 1 and <= 9 and var grade) Command("阶级变更", $"{name}\n{grade}");
        else return;
        _sub = null;
    }

    private void ClanDetails(ClanState clan)
    {
        Row("血盟名", clan.Name);
        Row("等级", $"{clan.Level}");
        Row("名声", $"{clan.Reputation}");
        Row("盟主", clan.Leader);
        Row("同盟", OrNone(clan.AllyName));
        Row("据点", Base(clan));
        // The online count covers all units and comes from the last Gather.
        Row("人数", $"{_allOnline}/{clan.Members.Count}（在线/全部）");
        Row("战争", clan.AtWar ? "战争中" : "无");
        // A rank below 1 gets no row.
        if (clan.Rank >= 1) Row("排名", $"{clan.Rank}");
    }

    private void Wars(ClanState clan)
    {
        // The tab is also the index into clan.Wars: 0 for wars this clan declared, 1 for those
        // declared on it.
        if (Kit.Tabs(_panel.At(8, 30, 115, 22), 4, ref _warTab, "我宣战的", "对我宣战的")) _warScroll.Offset = 0;
        _y += 28;
        var wars = clan.Wars[_warTab];
        if (wars.Count == 0)
        {
            Row("", "没有");
            return;
        }

        // One's own declaration can be withdrawn; one from the other side can be answered with a
        // declaration.
        var verb = _warTab == 0 ? "撤销" : "宣战";
        var area = Line(0, 0, SideW, WarsShown * WarH);
        using var view = _warScroll.Lines(area, wars.Count);
        foreach (var row in view.Rows(WarH, wars.Count))
        {
            using var about = ZqGui.About(wars[row.Index]);
            ZqGui.Label(row.At(0, 3, 160, 18), wars[row.Index], ZqGui.TextWhite);
            // A press that was part of dragging the list does not count.
            if (!ZqGui.Button(row.At(164, 0, 62, 24), verb) || _warScroll.Dragged) continue;
            Command(verb, wars[row.Index]);
            // Asks for the list again, so that the panel can show the change.
            Command("战争");
        }
    }

    private void WarByName(string verb, string caption)
    {
        var entered = Input("对方血盟名：", 24);
        // The button comes first in the condition because it must be drawn in every pass, whatever
        // the text. A blank name sends nothing and leaves the panel open.
        if (!ZqGui.Button(Centred(_y + 34, 90), caption) && !entered || string.IsNullOrWhiteSpace(_input)) return;
        Command(verb, _input.Trim());
        _side = null;
    }

    private void Crest(ClanState clan)
    {
        Hint("登记新徽章要上传图档（下一批）。");
        if (Kit.Armed(Centred(_y + 30, 120), ref _crestArm, clan.ClanId, "删除血盟徽章", "确定删除？")) Command("删徽章");
    }
}
