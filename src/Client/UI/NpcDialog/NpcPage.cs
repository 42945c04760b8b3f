using System.Globalization;
using System.Net;
using System.Text;
using System.Text.RegularExpressions;
using Zq.Engine;
using Zq.UI.Common;
using Zq.UI.Html;

namespace Zq.UI.NpcDialog;

/// <summary>An NPC's page, read into a flat list. No markup is wrong: what is unknown is passed over, what is not closed stays open.</summary>
internal sealed partial class NpcPage
{
    /// <summary>Keeps sums of declared sizes finite.</summary>
    private const float LargestSize = 100_000;

    /// <summary>Units that a Chinese character of a caption needs at least; others need half.</summary>
    private const float SmallestLetter = 8;

    private readonly StringBuilder _line = new(), _linkText = new();
    private string? _link;      // the action of the open one
    private Color? _font;       // of the whole line that is being collected
    private int _center, _row, _lineOfCell, _cellStart, _linkStart;
    private OpenElement? _cell, _panel;

    public NpcPage(string html)
    {
        if (HtmlEnd.Match(html) is { Success: true } end) html = html[..end.Index];
        if (TitleTag.Match(html) is { Success: true } title)
        {
            Title = AnyTag.Replace(WebUtility.HtmlDecode(Comment.Replace(title.Groups[1].Value, "")), "").Trim();
            html = html.Remove(title.Index, title.Length);
        }
        Read(Comment.Replace(html, ""));
        if (Items.Count == 0) Items.Add(new Item("（空白页）"));
    }

    /// <summary>Empty when the page has none.</summary>
    public string Title { get; } = "";

    public List<Item> Items { get; } = [];

    /// <summary>A list would lose something of it: boxes to fill in, a picture to press, or more than a short caption on a background.</summary>
    public bool NeedsLayout { get; private set; }

    [GeneratedRegex(@"<title[^>]*>(.*?)</title\s*>", RegexOptions.IgnoreCase | RegexOptions.Singleline)]
    private static partial Regex TitleTag { get; }

    [GeneratedRegex("<!--.*?-->", RegexOptions.Singleline)]
    private static partial Regex Comment { get; }

    [GeneratedRegex(@"</html\s*>", RegexOptions.IgnoreCase)]
    private static partial Regex HtmlEnd { get; }

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex AnyTag { get; }

    /// <summary>A cell or panel that waits for its closing tag.</summary>
    private sealed class OpenElement(int index, string tag)
    {
        private int _depth = 1;

        public int Index => index;

        public bool EndsWith(string name, bool closing) => name == tag && (_depth += closing ? -1 : 1) == 0;
    }

    private void Read(string html)
    {
        var at = 0;
        foreach (var tag in ZqHtmlPage.Tags(html))
        {
            AddText(html[at..tag.Start]);
            at = tag.End;
            OnTag(tag.Name, tag.Closing, ZqHtmlPage.Attributes(html, tag));
        }
        AddText(html[at..]);
        EndLink();
        if (_cell != null) CloseCell();
        Flush();
    }

    private void AddText(string text) => (_link != null ? _linkText : _line).Append(Plain(text));

    private static string Plain(string text) => WebUtility.HtmlDecode(text).Replace("\r", "").Replace('\n', ' ');

    private void OnTag(string name, bool closing, Dictionary<string, string> a)
    {
        if (name == "center")
        {
            if (closing && _cell == null) Flush();
            _center = Math.Max(0, _center + (closing ? -1 : 1));
        }
        if (!closing && name == "font" && ZqHtmlPage.TryColor(a.GetValueOrDefault("color"), out var color)
            && (OnGround || ZqHtmlPage.CanBeRead(color))) _font = color;
        if (_cell?.EndsWith(name, closing) == true) CloseCell();
        if (_panel?.EndsWith(name, closing) == true) ClosePanel();

        NeedsLayout |= name is "edit" or "multiedit" or "combobox" || _cell != null && (name == "img" || a.ContainsKey("action"));
        var row = name == "tr" || closing && name == "table";
        if (row || name is "br" or "br1" or "p" or "hr") EndLine();
        if (row && (_row > 0 || !closing)) _row++;
        // A cell with lines of its own shares none with the next one.
        if (name is "td" or "th" && Items.Count > _cellStart && Items[^1] is { Action: null, Img: null }) Flush();
        if (row || name is "td" or "th") (_lineOfCell, _cellStart) = (0, Items.Count);
        if (!closing && name is "td" or "th" && _line is [.., not ' ']) _line.Append('　');      // a level and the price beside it are two numbers
        if (closing && name == "a") EndLink();
        if (_cell != null) return;
        if (name == "img" && a.TryGetValue("src", out var picture)) Add(new Item("") { Img = picture, ImgW = Size(a, "width"), ImgH = Size(a, "height") });
        else if (name == "button" && a.TryGetValue("action", out var action)) Add(Button(action, a));
        else if (!closing) Open(name, a);
    }

    /// <summary>In a cell or panel whose picture isn't missing.</summary>
    private bool OnGround => (_cell ?? _panel) is { } ground && UiTex.Get(Items[ground.Index].Img) != null;

    private void Open(string name, Dictionary<string, string> a)
    {
        switch (name)
        {
            case "td" or "table" when a.TryGetValue("background", out var texture):
                OpenBackground(name, texture, a);
                break;
            case "a" when a.TryGetValue("action", out var action):
                EndLink();
                Flush();
                (_link, _linkStart) = (action, Items.Count);
                _linkText.Clear();
                break;
        }
    }

    private void EndLine()
    {
        if (Items.Count > _cellStart && Items[^1].Row > 0) _lineOfCell++;    // only buttons have a row
        if (_cell != null) _line.Append('\n');
        else Flush();
    }

    private void EndLink()
    {
        if (_link == null) return;
        var text = _linkText.ToString().Trim();
        NeedsLayout |= text == "" && Items.Count > _linkStart && Items[^1].Img != null;
        Items.Add(new Item(text) { Action = _link });
        _link = null;
    }

    /// <summary>With a height it is a cell for one caption; without, a panel that grows with what stands in it.</summary>
    private void OpenBackground(string name, string texture, Dictionary<string, string> a)
    {
        if (!a.ContainsKey("height") && _panel == null)
        {
            Add(new Item("") { Img = texture, ImgW = Size(a, "width"), Bg = true, PanelEnd = -1 });
            _panel = new OpenElement(Items.Count - 1, name);
            return;
        }
        Add(new Item("") { Img = texture, ImgW = Size(a, "width", 256), ImgH = Size(a, "height", 20), Center = true, Bg = true });
        _cell = new OpenElement(Items.Count - 1, name);
    }

    private void CloseCell()
    {
        if (_line.ToString().Trim() is { Length: > 0 } caption)
        {
            var cell = Items[_cell!.Index] = Items[_cell.Index] with { Text = caption, Color = _font };
            NeedsLayout |= caption.Contains('\n') || caption.Sum(c => c < '\u2E80' ? SmallestLetter / 2 : SmallestLetter) > cell.DrawnW;
        }
        _line.Clear();
        (_font, _cell) = (null, null);
    }

    private void ClosePanel()
    {
        Flush();
        Items[_panel!.Index] = Items[_panel.Index] with { PanelEnd = Items.Count };
        _panel = null;
    }

    private Item Button(string action, Dictionary<string, string> a) => new(Plain(a.GetValueOrDefault("value", "")))
    {
        Action = action, Row = _row, LineOfCell = _lineOfCell, BtnW = Size(a, "width"), BtnH = Size(a, "height"),
        Back = a.GetValueOrDefault("back"), Fore = a.GetValueOrDefault("fore"),
    };

    private void Add(in Item item)
    {
        Flush();
        Items.Add(item);
    }

    private void Flush()
    {
        if (_line.ToString().Trim() is { Length: > 0 } text) Items.Add(new Item(text) { Center = _center > 0, Color = _font });
        _line.Clear();
        _font = null;
    }

    /// <summary>What is no size counts as 0.</summary>
    private static float Size(Dictionary<string, string> a, string name, float absent = 0)
    {
        if (!a.TryGetValue(name, out var text)) return absent;
        return float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var size) && float.IsFinite(size)
            ? Math.Clamp(size, 0, LargestSize)
            : 0;
    }
}
