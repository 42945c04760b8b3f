using Zq.Data.Common;
using Zq.Engine;
using Zq.UI.Common;

namespace Zq.UI.Html;

/// <summary>
/// A page of simple HTML in a window: flowing text, links, tables, pictures, buttons and form fields. Other players
/// write such pages (the community board), so nothing in one may hang or break the client. A link or button hands
/// its action, with the form's values filled in, to <see cref="OnAction"/>.
/// </summary>
/// <param name="scroll">Of a window that draws the scroll bar itself.</param>
public sealed partial class ZqHtmlPage(ScrollArea? scroll = null)
{
    /// <summary>The action to send, and the action as the page has it: only that one may be logged.</summary>
    public Action<string, string>? OnAction;

    /// <summary>A link or button with that action, as the page has it, can't be pressed now.</summary>
    public Func<string?, bool> Waits = _ => false;

    public Action<string> Log = _ => { };

    /// <summary>Names the page's text boxes: "id.variable".</summary>
    public string Id = "页";

    /// <summary>In that narrow window columns leave each other room, and long addresses wrap. Links have a line, since headings are golden, too.</summary>
    public bool OfNpc;

    private readonly Dictionary<string, string> _vars = [];
    private readonly MissingNames _missing = new();
    private readonly ScrollArea _scroll = scroll ?? new() { Notch = 14 };
    private DataCaches.News _packs;
    private El? _root;
    private int _wording;

    public float ContentHeight { get; private set; }
    public bool ComboOpen => _openCombo != null;

    /// <summary>Shows another page, from its top and with a fresh form; also when it is the same text.</summary>
    public void Load(string? html)
    {
        _vars.Clear();
        _openCombo = null;
        _scroll.Offset = 0;
        _laidOutWidth = -1;
        TextBox.Release(Id + ".");
        _root = Parse(html ?? "");
        _wording = Wording(html ?? "");
    }

    private string Val(string variable) => _vars.GetValueOrDefault(variable, "");

    /// <summary>Says once what picture a page asks for in vain.</summary>
    private void Miss(string name)
    {
        if (_missing.IsNew(name)) Log("布告栏缺图：" + name);
    }

    /// <summary>Another number for every other page; one that is sent again with other figures, such as the player's money, is no other.</summary>
    public static int Wording(string html) => string.Concat(html.Where(char.IsLetter)).GetHashCode();

    /// <summary>An HTML colour in hexadecimal digits, or "LEVEL", the server's word for gold.</summary>
    public static bool TryColor(string? text, out Color color)
    {
        color = default;
        if (text == null) return false;
        var s = text.AsSpan().Trim().Trim('"');
        if (s.Equals("LEVEL", StringComparison.OrdinalIgnoreCase))
        {
            color = new Color(1, 0.8f, 0.25f);
            return true;
        }
        s = s.TrimStart('#');
        if (s.Length is not (3 or 4 or 6 or 8) || !uint.TryParse(s, System.Globalization.NumberStyles.AllowHexSpecifier, null, out var n)) return false;
        color = s.Length switch
        {
            3 => Color.FromBytes(Twice(n >> 8), Twice(n >> 4), Twice(n)),
            4 => Color.FromBytes(Twice(n >> 12), Twice(n >> 8), Twice(n >> 4), Twice(n)),
            6 => Color.FromBytes(Byte(n >> 16), Byte(n >> 8), Byte(n)),
            _ => Color.FromBytes(Byte(n >> 24), Byte(n >> 16), Byte(n >> 8), Byte(n)),
        };
        return true;

        static int Twice(uint digit) => (int)(digit & 15) * 17;
        static int Byte(uint value) => (int)(value & 255);
    }

    /// <summary>Black and its like are for a light ground, and the windows' own is dark.</summary>
    public static bool CanBeRead(Color c) => 0.3f * c.R * c.R + 0.6f * c.G * c.G + 0.1f * c.B * c.B > 0.05f;

    /// <summary>0 left, 1 centre, 2 right.</summary>
    public static int AlignOf(string? text) => text?.ToLowerInvariant() switch
    {
        "center" or "middle" => 1,
        "right" => 2,
        _ => 0,
    };
}
