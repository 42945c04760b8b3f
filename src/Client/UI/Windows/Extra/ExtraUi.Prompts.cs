using Zq.Engine;
using Zq.Engine.UI;
using Zq.State;
using Zq.State.CommandChannel;
using Zq.State.Items;
using Zq.State.Lobby;
using Zq.State.Party;
using Zq.UI.Common;

namespace Zq.UI.Windows;

// The server's questions, one at a time. Each stays until its answer clears its field in the state.
public sealed partial class ExtraUi
{
    private const string PromptLayer = Prefix + "提示", PasswordBox = Prefix + "二次密码", TitleBox = Prefix + "称号";

    private static readonly string[] LootModes = ["各自拾取", "随机分配", "随机含拾取", "轮流分配", "轮流含拾取"];

    /// <summary>Pixels of the question in the last pass.</summary>
    public Rect PromptRect;

    /// <summary>The box of the question that is shown, and of the one in the last pass.</summary>
    private string? _box, _boxBefore;

    private bool _birthday, _coupon;
    private int _colorPick;
    private string _title = "";

    /// <summary>Only while its prompt waits for it.</summary>
    private string _password = "";

    /// <summary>Before the world: the two questions that concern the account. They come between login and entering.</summary>
    public void DrawAccountPrompts(GameSession s)
    {
        using var _ = Begin();
        using var about = ZqGui.About(PromptLayer);
        AccountPrompt(s);
    }

    /// <summary>Apart from <see cref="Draw"/>, since other questions lie between the panels and these.</summary>
    public void DrawPrompts(GameSession s)
    {
        using var _ = Begin();
        using var about = ZqGui.About(PromptLayer);
        if (!string.IsNullOrEmpty(s.Channel.InviteFrom)) AskChannel(s);
        else if (!string.IsNullOrEmpty(s.PartyExtra.LootingAskFrom)) AskLooting(s);
        else if (AccountPrompt(s)) return;
        else if (s.ItemExtra.NicknameColorItem != 0) AskTitleColor(s);
        else if (_coupon) _coupon = !Tell("PC 网咖兑换券（手机版尚未开放）", "关闭");
        else if (_birthday) _birthday = !Tell("生日快乐！礼物已寄到你的邮件箱。", "谢谢", ZqGui.TextGold);
    }

    private ZqGui.LayerScope Begin()
    {
        PromptRect = default;
        (_box, _boxBefore) = (null, _box);
        return ZqGui.Layer(PromptLayer);
    }

    /// <summary>False when there is none.</summary>
    private bool AccountPrompt(GameSession s)
    {
        var lobby = s.LobbyExtra;
        if (lobby.Pwd2Window >= 0)
        {
            AskPassword(s);
            return true;
        }
        _password = "";
        if (lobby.NameToChange == null) return false;
        if (Tell($"「{lobby.NameToChange}」这个名字需要更改，请洽管理员。", "知道了")) lobby.NameToChange = null;
        return true;
    }

    /// <summary>The box with its text.</summary>
    private Rect Ask(float height, GuiText text, float textY = 14, Color? color = null)
    {
        var r = new Rect((ZqGui.ScreenW - 260) / 2, 0.3f * ZqGui.ScreenH, 260, height);
        var question = text.ToString();
        PromptRect = ZqGui.Scr(r);
        ZqGui.Cover(r);
        ZqGui.About(question);   // until the scope of all questions closes
        ZqGui.Box(r, 20);
        ZqGui.LabelCenter(r.At(8, textY, r.W - 16, 18), question, color ?? ZqGui.TextWhite);
        return r;
    }

    /// <summary>Two buttons; true for the left one, none while neither is pressed.</summary>
    /// <param name="entered">Return has pressed the left one.</param>
    private static bool? Choose(Rect box, float y, string yes, string no, bool entered = false) =>
        ZqGui.Button(box.At(24, y, 84, 24), yes) || entered ? true : ZqGui.Button(box.At(box.W - 108, y, 84, 24), no) ? false : null;

    /// <summary>A text with one button; true when that is pressed.</summary>
    private bool Tell(GuiText text, string button, Color? color = null)
    {
        var box = Ask(96, text, color: color);
        return ZqGui.Button(box.At((box.W - 84) / 2, 56, 84, 24), button);
    }

    /// <summary>The box for the answer takes the keys as soon as its question appears. True when Return ends a text in it.</summary>
    private bool Answer(Rect r, string id, ref string text, int maxLen, bool secret = false)
    {
        _box = id;
        if (_boxBefore != id) TextEdit.Interrupt(id);
        var entered = Keys.Return(id);
        text = TextBox.Draw(r, id, text, maxLen, numeric: secret, password: secret);
        return entered && text != "";
    }

    private void AskChannel(GameSession s)
    {
        var box = Ask(96, $"{s.Channel.InviteFrom} 邀请你的队伍加入指挥频道");
        if (Choose(box, 56, "同意", "拒绝") is not { } yes) return;
        CommandChannelRequests.Answer(s, yes ? 1 : 0);
        s.Channel.InviteFrom = null;
    }

    private void AskLooting(GameSession s)
    {
        var party = s.PartyExtra;
        var mode = (uint)party.LootingAskType < LootModes.Length ? LootModes[party.LootingAskType] : Texts.Of($"{party.LootingAskType}");
        var box = Ask(96, $"{party.LootingAskFrom} 要把分配方式改成「{mode}」");
        if (Choose(box, 56, "同意", "不同意") is not { } yes) return;
        PartyExtraRequests.AnswerLooting(s, yes ? 1 : 0);
        party.LootingAskFrom = null;
    }

    private void AskPassword(GameSession s)
    {
        var lobby = s.LobbyExtra;
        var first = lobby.Pwd2Window == 0;
        var question = first ? "请设定二次密码" : lobby.Pwd2Wrong > 0 ? Texts.Of($"请输入二次密码（错 {lobby.Pwd2Wrong} 次）") : "请输入二次密码";
        var box = Ask(130, question, 12);
        var entered = Answer(box.At(30, 40, box.W - 60, 20), PasswordBox, ref _password, 8, secret: true);
        if (Choose(box, 90, "确定", "取消", entered) is not { } yes || yes && _password == "") return;

        if (yes && first) LobbyExtraRequests.Pwd2Set(s, 0, _password, null);
        else if (yes) LobbyExtraRequests.Pwd2Verify(s, _password);
        _password = "";
        lobby.Pwd2Window = -1;
    }

    private void AskTitleColor(GameSession s)
    {
        var box = Ask(150, "改称号颜色：选颜色、输入称号", 10);
        for (var i = 0; i < 10; i++)
            if (ZqGui.Button(box.At(10 + i % 5 * 48, 32 + i / 5 * 26, 44, 22), $"{i + 1}")) _colorPick = i;
        var entered = Answer(box.At(10, 88, box.W - 20, 20), TitleBox, ref _title, 16);
        if (Choose(box, 116, "确定", "取消", entered) is not { } yes) return;

        if (yes) ItemExtraRequests.ChangeNicknameColor(s, _colorPick, _title, s.ItemExtra.NicknameColorItem);
        s.ItemExtra.NicknameColorItem = 0;
        _title = "";
    }
}
