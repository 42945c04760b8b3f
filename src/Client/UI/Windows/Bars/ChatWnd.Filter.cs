/*
 * Draws the chat settings dialog and lets the player edit a separate copy of the options, so that
 * cancelling leaves the live ones alone. OpenFilter loads the copy, the panel's Draw calls
 * DrawFilter, and that passes the copy to one of two pages, whose boxes write each result straight
 * back into it. Confirming saves the copy and reloads the live options from the store. Both
 * buttons, and a second tap on the option button, end in CloseFilter.
 */
using Zq.Engine;
using Zq.UI.Common;

namespace Zq.UI.Windows;

// The dialog behind the option button.
public sealed partial class ChatWnd
{
    private static readonly Color TickColor = new(0.95f, 0.92f, 0.8f);

    /// <summary>The dialog's working copy; none while it is closed.</summary>
    private Options? _edit;

    private int _fTab;

    /// <summary>
    /// Starts from the stored settings, so edits that were cancelled earlier don't come back.
    /// </summary>
    private void OpenFilter() => (_edit, _fTab) = (Options.Load(preferences), 0);

    private void CloseFilter()
    {
        _edit = null;
        TextBox.Release(KeywordBoxes);
    }

    private void DrawFilter(Rect panel)
    {
        if (_edit == null) return;
        // Being 292 high and starting 296 above the panel, it leaves a gap of 4. With less room
        // above, it stops at the screen's top and overlaps the panel.
        var r = new Rect(panel.X, MathF.Max(0, panel.Y - 296), 242, 292);
        using var _ = ZqGui.Layer("聊天过滤", r);
        ScreenRect = ScreenRect.Union(ZqGui.Scr(r));
        ZqGui.Box(r, 20);
        ZqGui.Nine(r.At(3, 28, 236, 230), "tab.Tab_DF_bg", 8);
        Kit.Tabs(r.At(11, 5, 102, 23), gap: 1, ref _fTab, "聊天频道过滤", "聊天选项");
        var page = r.At(9, 32, 224, 217);
        // _tab is the chat's tab, not the dialog's page: tapping another chat tab meanwhile moves
        // on to that tab's mask, and masks already changed stay in the copy.
        if (_fTab == 0) DrawChannels(page, ref _edit.Masks[_tab]);
        else DrawOptions(page, _edit);

        if (ZqGui.Button(r.At(37, 259, 84, 27), "确定"))
        {
            _edit.Save(preferences);
            // Read back instead of taking over _edit, because Save trims the keywords only on
            // their way to the store.
            _options = Options.Load(preferences);
            CloseFilter();
        }
        if (ZqGui.Button(r.At(123, 259, 84, 27), "取消")) CloseFilter();
    }

    private void DrawChannels(Rect page, ref int mask)
    {
        var tab = Tabs[_tab];
        ZqGui.Head(page.At(8, 1, 210, 16), $"{tab.Label.AsSpan(tab.Prefix.Length)}聊天过滤功能");
        Kit.Group(page.At(0, 19, 224, 154));
        Kit.Note(page.At(7, 24, 100, 14), "频道讯息");
        // Counts on consecutive Cat values, five from Normal and five from Party: i = 2 puts
        // Normal + 2 and Party + 2 side by side at y 77.
        for (var i = 0; i < 5; i++)
        {
            Toggle(page.At(18, 43 + 17 * i, 100, 14), Cat.Normal + i, ref mask);
            Toggle(page.At(126, 43 + 17 * i, 98, 14), Cat.Party + i, ref mask);
        }
        Toggle(page.At(8, 134, 120, 14), Cat.System, ref mask);
        Toggle(page.At(18, 152, 100, 14), Cat.Damage, ref mask);
        Toggle(page.At(126, 152, 98, 14), Cat.Item, ref mask);

        Kit.Group(page.At(0, 177, 224, 40));
        Kit.Note(page.At(8, 180, 210, 14), "聊天窗分配");
        ZqGui.Label(page.At(8, 198, 210, 14), $"现在设定的是「{tab.Label}」分页（先点聊天分页再按锤子）", ZqGui.TextGray);
    }

    private void DrawOptions(Rect page, Options edit)
    {
        Kit.Group(page.At(0, 0, 224, 45));
        edit.SysWnd = Check(page.At(7, 5, 210, 14), "使用系统信息专用窗", edit.SysWnd);
        edit.SysDamage = Check(page.At(18, 24, 100, 14), "损伤", edit.SysDamage);
        edit.SysItem = Check(page.At(110, 24, 112, 14), "使用消耗性道具", edit.SysItem);

        Kit.Group(page.At(0, 49, 224, 45));
        edit.HideNpc = Check(page.At(7, 54, 200, 14), "不显示NPC台词", edit.HideNpc);
        edit.HideCommander = Check(page.At(7, 74, 200, 14), "联盟司令官命令屏蔽", edit.HideCommander);

        edit.Highlight = Check(page.At(7, 104, 200, 14), "关键词过滤（含这些字的讯息亮黄）", edit.Highlight);
        // Three keys stand at y 123, 146 and 169 and the sound switch at 192, so a fourth would
        // land on it.
        for (var k = 0; k < edit.Keys.Length; k++)
        {
            var field = page.At(18, 123 + 23 * k, 148, 18);
            ZqGui.Fill(field, new Color(0.03f, 0.03f, 0.03f, 0.9f));
            ZqGui.Inset(field);
            edit.Keys[k] = Field(field, Texts.Of($"{KeywordBoxes}{k}"), edit.Keys[k], 20, out _);
            // KeyHit skips an empty key, so this turns off just the one keyword.
            if (ZqGui.Button(page.At(167, 119 + 23 * k, 58, 25), "原始设定")) edit.Keys[k] = "";
        }
        edit.Sound = Check(page.At(18, 192, 200, 14), "效果音提示", edit.Sound);
    }

    /// <summary>
    /// Changes only this category's bit: if Bit gives 4, unticking turns a mask of 5 into 1, and
    /// ticking turns 1 into 5.
    /// </summary>
    private static void Toggle(Rect r, Cat category, ref int mask) =>
        mask = Check(r, CatName[(int)category], (mask & Bit(category)) != 0) ? mask | Bit(category) : mask & ~Bit(category);

    /// <summary>Smaller than the windows' box, so that thirteen of them fit on a page.</summary>
    private static bool Check(Rect r, string label, bool on)
    {
        var box = r.At(0, (r.H - 12) / 2, 12, 12);
        Kit.Sunken(box);
        if (on) ZqGui.Center(box.At(-1, -2, 15, 15), "√", TickColor);
        ZqGui.Label(r.At(17, 0, r.W - 17, r.H), label, ZqGui.TextWhite);
        return Kit.Tapped(r.Inset(-3)) ? !on : on;
    }
}
