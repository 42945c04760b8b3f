/*
 * Keeps the recent chat lines and draws the chat panel with its tabs, input line, system strip and
 * settings dialog. Add stores a line and may report a keyword; Draw then picks, from the newest
 * back, the lines that the current options and tab let through. Typed text goes through Submit to
 * OnSend or OnCommand. Draw sets the font sizes and ScreenRect first, and the parts drawn after it
 * rely on both.
 */
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.UI;
using Zq.State.Chat;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The chat box: the last lines by channel, five tabs and the input line. It takes over the lines of the last session's.</summary>
public sealed partial class ChatWnd(Preferences preferences, ChatWnd? last = null)
{
    /// <summary>Where the panel stands until the player moves it, in units.</summary>
    public const float Left = 16, Width = 348;

    public const string InputBox = "聊天输入";

    /// <summary>
    /// Max counts stored lines, hidden ones included, so a busy channel can push out the lines of a
    /// quiet one.
    /// </summary>
    private const int Max = 120, MainLines = 8, StripLines = 5;
    /// <summary>
    /// Height is 120 for the lines, 21 for the tabs and 18 for the input.
    /// </summary>
    private const float Height = 159, Pitch = 13;
    /// <summary>
    /// Start of the keyword boxes' ids, to which DrawOptions appends the index. Focused and
    /// CloseFilter find the boxes by it.
    /// </summary>
    private const string KeywordBoxes = "聊天关键词";

    private static readonly Color KeywordColor = new(1, 0.95f, 0.35f), ShadowColor = new(0, 0, 0, 0.9f), FieldColor = new(0.95f, 0.93f, 0.88f);

    /// <summary>
    /// The panel's area on the screen, set anew by each Draw and then enlarged by the system strip
    /// and the dialog while they show.
    /// </summary>
    public Rect ScreenRect;

    /// <summary>Text, chat type, and for a whisper to whom.</summary>
    public Action<string, int, string?>? OnSend;

    public Action<string>? OnCommand;
    /// <summary>
    /// Called when an added line contains a keyword and both the highlight and its sound are on,
    /// even if the current tab hides that line.
    /// </summary>
    public Action? OnKeyword;

    /// <param name="Words">Asked again after each pack, which may have brought their table.</param>
    private sealed record Line(int Type, Func<string> Words)
    {
        public string Text = "";

        /// <summary>
        /// Line breaks become spaces because each line gets a single row.
        /// </summary>
        public void Tell() => Text = Words().ReplaceLineEndings(" ");
    }

    /// <summary>
    /// The same list as the last session's, not a copy. The tab, the input and the options start
    /// afresh.
    /// </summary>
    private readonly List<Line> _lines = last?._lines ?? [];
    private DataCaches.News _packs;
    private readonly GuiStyle _line = ZqGui.Mk(Align.MiddleLeft, Color.White, 0);
    private readonly GuiStyle _field = ZqGui.Mk(Align.MiddleLeft, FieldColor, 0);
    private Options _options = Options.Load(preferences);
    /// <summary>
    /// Index into both Tabs and Options.Masks, which have the same length.
    /// </summary>
    private int _tab;
    private string _input = "";

    public bool Focused => TextEdit.Focus is { } box && (box == InputBox || box.StartsWith(KeywordBoxes, StringComparison.Ordinal));

    public void Add(int type, string text) => Add(type, () => text);

    public void Add(int type, Func<string> words)
    {
        var line = new Line(type, words);
        // Must come before the keyword test below, as Text is empty until then.
        line.Tell();
        _lines.Add(line);
        if (_lines.Count > Max) _lines.RemoveAt(0);
        if (_options.Sound && _options.KeyHit(line.Text)) OnKeyword?.Invoke();
    }

    /// <summary>
    /// Drops the line for good: switching the option off later doesn't bring it back, unlike lines
    /// that a tab's mask hides.
    /// </summary>
    public void AddNpc(int type, Func<string> words)
    {
        if (!_options.HideNpc) Add(type, words);
    }

    /// <summary>Whether the main box shows such a line under the current tab.</summary>
    public bool Show(int type, string text) => _options.Shows(_tab, type, text);

    public void Draw()
    {
        var r = ZqGui.Grip("聊天", new Rect(Left, ZqGui.ScreenH - Height - 4, Width, Height));
        ZqGui.Cover(ZqGui.IsMobile ? r.Below(120) : r);   // a finger reaches the world through the lines
        ScreenRect = ZqGui.Scr(ZqGui.WithGrip(r));
        _line.FontSize = _field.FontSize = ZqGui.Px(10.5f);
        _field.Padding = new Padding(4, 0, 4, 0);
        // Lines keep their words as a function, so those already listed change too once new data
        // is there.
        if (_packs.Arrived()) _lines.ForEach(static line => line.Tell());

        ZqGui.TexPart(r.At(0, 0, Width, 45), "ChatWnd.chatting_back1", new Rect(0, 0, Width, 45));
        // A piece 15 high is stretched to 57 to fill the space between top and bottom: 45 + 57 +
        // 18 = 120, where the tabs begin.
        ZqGui.TexPart(r.At(0, 45, Width, 57), "ChatWnd.chatting_back3", new Rect(0, 0, Width, 15));
        ZqGui.TexPart(r.At(0, 102, Width, 18), "ChatWnd.chatting_back4", new Rect(0, 0, Width, 18));
        // This is the lowest row, holding the newest line; older ones go upwards from it.
        DrawLines(r.At(22, 103, 320, Pitch));
        DrawOptionButton(r);
        DrawTabs(r.At(0, 120, Width, 21));
        DrawInput(r.At(0, 141, Width, 18));

        if (_options.SysWnd) DrawSystemStrip(r);
        DrawFilter(r);
        if (Keys.Return()) TextBox.FocusEnd(InputBox);
    }

    private void DrawLines(Rect row)
    {
        if (!ZqGui.Painting) return;
        // shown grows only with a line that passes, so hidden lines leave no gaps. The rows stand
        // at y 103, 90 and so on up to 12 for the eighth.
        for (int i = _lines.Count - 1, shown = 0; i >= 0 && shown < MainLines; i--)
        {
            var (type, text) = (_lines[i].Type, _lines[i].Text);
            if (!Show(type, text)) continue;
            var at = row.Moved(0, -Pitch * shown++);
            Write(at.Moved(0.7f, 0.7f), text, ShadowColor);
            // The keyword colour wins over the colour of the line's type.
            Write(at, text, _options.KeyHit(text) ? KeywordColor : ColorOf(type));
        }
    }

    private void DrawSystemStrip(Rect panel)
    {
        var strip = panel.At(0, -75, Width, 73);
        if (!ZqGui.IsMobile) ZqGui.Cover(strip);
        // Has to happen before the return below, so that ScreenRect is right in passes that don't
        // paint, too.
        ScreenRect = ScreenRect.Union(ZqGui.Scr(strip));
        if (!ZqGui.Painting) return;
        ZqGui.Fill(strip, new Color(0.03f, 0.03f, 0.03f, 0.55f));
        for (int i = _lines.Count - 1, shown = 0; i >= 0 && shown < StripLines; i--)
        {
            var (type, text) = (_lines[i].Type, _lines[i].Text);
            if (!_options.ToSysWnd(type, text)) continue;
            Write(panel.At(6, -19 - Pitch * shown++, 336, Pitch), text, ColorOf(SystemLine));
        }
    }

    /// <summary>
    /// The style is shared by all rows, so its colour is set right before each use. The text is
    /// fitted to the row's width in pixels, hence the factor S.
    /// </summary>
    private void Write(Rect row, string text, Color color)
    {
        _line.TextColor = color;
        // Glyphs are a little taller than the pitch.
        Gui.Label(ZqGui.Scr(row.At(0, -1, row.W, row.H + 2)), TextFit.EndBetweenNumbers(text, _line, row.W * ZqGui.S), _line);
    }

    private void DrawOptionButton(Rect panel)
    {
        const string closed = "ChatWnd.Chatting_Option1", open = "ChatWnd.Chatting_Option2";
        var button = panel.At(4, 102, 15, 15);
        if (UiTex.Get(closed) != null) ZqGui.TexShadow(button, _edit == null ? closed : open);
        else
        {
            ZqGui.Fill(button, new Color(0.25f, 0.24f, 0.2f, 0.9f));
            ZqGui.Center(button, "设", ZqGui.TextWhite);
        }

        // Reaches 4 beyond the button on each side. It needs its own cover because on mobile the
        // panel covers only what lies below 120.
        var reach = panel.At(0, 98, 23, 23);
        ZqGui.Cover(reach);
        if (!Kit.Tapped(reach)) return;
        // A second tap closes the dialog as cancelling does, without saving.
        if (_edit == null) OpenFilter();
        else CloseFilter();
    }

    private void DrawTabs(Rect strip)
    {
        ZqGui.Fill(strip, new Color(0.08f, 0.08f, 0.07f, 0.55f));
        for (var i = 0; i < Tabs.Length; i++)
        {
            var tab = strip.At(2 + 66 * i, 0, 64, 21);
            ZqGui.TexPart(tab, i == _tab ? "ChatWnd.chatting_tab1" : "ChatWnd.chatting_tab2", new Rect(0, 0, 64, 21));
            ZqGui.Center(tab, Tabs[i].Label, i == _tab ? ZqGui.TextWhite : ZqGui.TextGray);
            if (Kit.Tapped(tab)) SetTab(i);
        }
    }

    /// <summary>
    /// Swaps the channel prefix and keeps the rest: if "!" and "#" are prefixes, "!hi" becomes
    /// "#hi" on the tab of "#". Text without a known prefix just gets the new one in front.
    /// </summary>
    private void SetTab(int tab)
    {
        _tab = tab;
        _input = Tabs[tab].Prefix + (_input is [var first, ..] && ChatInput.Prefixes.ContainsKey(first) ? _input[1..] : _input);
        // Only a box already in use is focused again, so tapping a tab doesn't start typing by
        // itself.
        if (TextBox.IsActive(InputBox)) TextBox.FocusEnd(InputBox);
    }

    private void DrawInput(Rect r)
    {
        ZqGui.TexPart(r, "ChatWnd.chatting_back2", new Rect(0, 0, Width, 18));
        if (TextBox.IsActive(InputBox)) ZqGui.Border(r, ZqGui.TextGold);
        _input = Field(r, InputBox, _input, 200, out var submitted);
        if (submitted) Submit();
    }

    /// <summary>
    /// Serves the input line and the keyword boxes with one style, so the colour is chosen anew for
    /// each box.
    /// </summary>
    private string Field(Rect r, string id, string text, int maxLen, out bool submitted)
    {
        _field.TextColor = TextBox.IsActive(id) ? Color.White : FieldColor;
        return TextBox.Bare(r, id, text, maxLen, _field, out submitted);
    }

    private void Submit()
    {
        var line = ChatInput.Read(_input, Tabs[_tab].Type, Tabs[_tab].Prefix);
        // Reset only after Read has taken the text; the prefix stays, so the next message goes to
        // the same channel.
        _input = Tabs[_tab].Prefix;
        // Whatever isn't plain speech goes to OnCommand, even with empty text, while empty speech
        // is dropped.
        if (line.Is != ChatInput.Kind.Said) OnCommand?.Invoke(line.Text);
        else if (line.Text != "") OnSend?.Invoke(line.Text, line.Number, line.Target);
    }
}
