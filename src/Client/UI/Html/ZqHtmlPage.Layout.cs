/*
 * Turns the page's element tree into a flat list of placed ops for one width and one scale. Layout
 * resets caches and counters and walks the tree: Node sorts out the elements, Words and Token cut
 * text into pieces, and Control makes form fields and pictures. Pieces gather through Inline in
 * the current line of a Flow, with a size but no position yet; EndLine places them and moves the
 * flow down. Code that adds ops to a flow directly has to end the line first. Afford bounds the
 * work spent on huge pages.
 */
using System.Net;
using System.Text;
using Zq.Engine;
using Zq.Engine.UI;
using Zq.UI.Common;

namespace Zq.UI.Html;

// The tree to a flat list of things to draw, for a given width. All sizes are layout units.
public sealed partial class ZqHtmlPage
{
    private const float LineH = 16, FontPx = 11, LinkGap = 8;
    private const int MostSpan = 100, DeepestTable = 8, MostWidths = 5000, LongestWord = 20;

    /// <summary>Words, elements and cells laid out at most, and as many again for measuring cells.</summary>
    private const int MostWork = 300_000;

    private static readonly Color TextCol = new(0.86f, 0.84f, 0.76f);

    public enum K { Fill, Tex, Img, Text, Link, Button, Edit, Combo, Multi }

    /// <summary>One thing to draw, at its place on the page.</summary>
    public sealed class Op
    {
        public K Kind;
        /// <summary>
        /// Until EndLine places the op, just its width and height count. Scrolling is not included;
        /// Draw applies it.
        /// </summary>
        public Rect R;
        public string Text = "";
        public string? Action, Img, Back, Fore;
        public string Var = "";
        public Color Col;
        public string[] List = [];
        public bool Numeric;
        public int Max;

        /// <summary>
        /// Pieces of text adjoin, since their spaces are part of them; other ops keep 2 units
        /// behind them.
        /// </summary>
        internal float Gap => Kind is K.Text or K.Link ? 0 : 2;
    }

    /// <summary>The line that is being filled.</summary>
    private sealed class Line
    {
        public readonly List<Op> Items = [];
        public readonly StringBuilder Tail = new();     // text of the last item while words are still joined to it
        public float W, H;
        /// <summary>
        /// 0 is left, 1 centred, 2 right, as Offset reads it. Inline copies it from the flow with
        /// each item, so the last one decides.
        /// </summary>
        public int Align;
    }

    private sealed class Flow
    {
        public float Width, Y;

        /// <summary>How far its tables reach, with the padding and spacing behind their content.</summary>
        public float TablesRight;

        public List<Op> Ops = [];
        public Line Cur = new();
        public int Align, Tables;
    }

    /// <param name="OnGround">On a picture or light colour of the page's own.</param>
    private readonly record struct Style(Color Font, string? Link = null, bool OnGround = false)
    {
        /// <summary>
        /// A colour that CanBeRead refuses gives way to TextCol, unless the text stands on a ground
        /// of the page's own.
        /// </summary>
        public Color Col => OnGround || CanBeRead(Font) ? Font : TextCol;
    }

    /// <summary>
    /// In layout units at the present font size; Layout empties it, as the widths may not hold for
    /// another size.
    /// </summary>
    private readonly Dictionary<string, float> _widths = [];
    private List<Op> _ops = [];
    private GuiStyle? _style;
    private float _laidOutWidth = -1, _laidOutScale = -1;
    /// <summary>
    /// Counted apart, so that measuring cannot use up the allowance of the real layout.
    /// </summary>
    private int _work, _measuringWork;
    private bool _measuring;

    internal IReadOnlyList<Op> Ops => _ops;

    public void Layout(float width)
    {
        EnsureStyle();
        _widths.Clear();
        _naturals.Clear();
        _rows.Clear();
        (_work, _measuringWork, _measuring) = (0, 0, false);
        _ops = [];
        var flow = new Flow { Width = width, Ops = _ops };
        if (_root != null) Walk(_root, flow, new Style(TextCol));
        // The last line may have no element behind it that ends it, and its ops would then be
        // missing from the list.
        EndLine(flow);
        if (_work > MostWork) Engine.Basics.Log.Warning("[网页] 内容太多，后面的没排");
        ContentHeight = flow.Y + 6;
        (_laidOutWidth, _laidOutScale) = (width, ZqGui.S);
    }

    /// <summary>True when there is a new one, since the scale has changed.</summary>
    private bool EnsureStyle()
    {
        var size = ZqGui.Px(FontPx);
        // Without a style yet, the comparison with null is false, so the first call makes one.
        if (_style?.FontSize == size) return false;
        _style = ZqGui.Mk(Engine.UI.Align.MiddleLeft, TextCol, size);
        _style.Clip = false;
        return true;
    }

    /// <summary>Width of a text; measured once a layout.</summary>
    public float W(ReadOnlySpan<char> text)
    {
        // Looked up by the span, so a word that is known already needs no new string.
        var widths = _widths.GetAlternateLookup<ReadOnlySpan<char>>();
        if (widths.TryGetValue(text, out var width)) return width;
        if (_widths.Count > MostWidths) _widths.Clear();
        var s = text.ToString();
        return _widths[s] = _style!.CalcSize(s).X / ZqGui.S;
    }

    /// <summary>
    /// Adds first and compares afterwards, so a refused step leaves the counter above MostWork,
    /// which is what Layout checks for its warning. Callers return on false, and the rest of the
    /// content is left out.
    /// </summary>
    private bool Afford(int work) => (_measuring ? _measuringWork += work : _work += work) <= MostWork;

    private void Walk(El parent, Flow flow, Style style)
    {
        foreach (var child in parent.Kids)
        {
            if (!Afford(1)) return;
            Node(child, flow, style);
        }
    }

    private void Node(El el, Flow flow, Style style)
    {
        switch (el.Tag)
        {
            case null:
                Words(el.Text!, flow, style);
                break;
            case "center":
                EndLine(flow);
                // Put back afterwards, so nested alignments survive. Ending the line on both sides
                // keeps neighbouring text out of the centred lines.
                var align = flow.Align;
                flow.Align = 1;
                Walk(el, flow, style);
                EndLine(flow);
                flow.Align = align;
                break;
            case "br":
                // On a filled line this just ends it; a second br in a row finds the line empty
                // and moves down by LineH.
                EndLine(flow, blank: true);
                break;
            case "br1":
                EndLine(flow);
                break;
            case "p":
                EndLine(flow);
                // The line is empty by now, so this adds a blank one of 16 units above the
                // paragraph.
                EndLine(flow, blank: true);
                Walk(el, flow, style);
                EndLine(flow);
                break;
            // Tables nested deeper fall to the default case, and their rows and cells then stand
            // below one another as plain blocks.
            case "table" when flow.Tables < DeepestTable:
                Table(el, flow, style);
                break;
            case "tr" or "td" or "th":
                EndLine(flow);
                Walk(el, flow, style);
                EndLine(flow);
                break;
            case "hr":
                EndLine(flow);
                // The rule lies 3 units down in a strip of 7.
                flow.Ops.Add(new Op { Kind = K.Fill, R = new Rect(0, flow.Y + 3, flow.Width, 1), Col = new Color(0.45f, 0.42f, 0.35f, 0.8f) });
                flow.Y += 7;
                break;
            case "button" or "edit" or "multiedit" or "img" or "combobox":
                Control(el, flow, style.Link);
                break;
            default:
                Walk(el, flow, Within(el, style));
                break;
        }
    }

    /// <summary>For what is in the element.</summary>
    private static Style Within(El el, Style style) => el.Tag switch
    {
        "a" => style with { Link = el.Get("action") },
        "font" when TryColor(el.Get("color"), out var color) => style with { Font = color },
        "table" or "td" or "th" when UiTex.Get(el.Get("background")) != null || TryColor(el.Get("bgcolor"), out var ground) && CanBeRead(ground) =>
            style with { OnGround = true },
        _ => style,
    };

    private void Control(El el, Flow flow, string? link)
    {
        switch (el.Tag)
        {
            case "button":
                var caption = WebUtility.HtmlDecode(el.Get("value", "")!);
                // Without sizes of its own, a button with a caption 30 wide gets 46, raised to 60,
                // and a height of 21 + 2 = 23.
                Place(K.Button, MathF.Max(W(caption) + 16, 60), MathF.Max(el.Num("height", 21), 16) + 2, op =>
                {
                    (op.Text, op.Action, op.Back, op.Fore) = (caption, el.Get("action"), el.Get("back"), el.Get("fore"));
                    // Else words are left out. A small one, with a page's number or an arrow, stays as it is.
                    if (op.R.W >= 60) op.R = op.R with { H = MathF.Max(op.R.H, WrappedHeight(caption, op.R.W, 0.75f) + 2) };
                });
                break;
            case "edit":
                var numeric = string.Equals(el.Get("type"), "number", StringComparison.OrdinalIgnoreCase);
                Place(K.Edit, 100, MathF.Max(el.Num("height", 17), 17) + 2, op =>
                    (op.Var, op.Numeric, op.Max) = (Variable("edit", ""), numeric, Math.Max(1, (int)el.Num("length", numeric ? 18 : 64))));
                break;
            case "multiedit":
                // The box begins a new line, though what follows may still stand beside it if
                // there is room.
                EndLine(flow);
                Place(K.Multi, 200, MathF.Max(el.Num("height", 60), 34), op =>
                    (op.Var, op.Max) = (Variable("multi", ""), Math.Max(0, (int)el.Num("length", 1000))));
                break;
            case "combobox":
                // Split returns at least one entry, even for an empty text, so list[0] exists.
                var list = el.Get("list", "")!.Split(';');
                var chosen = el.Get("sel") is { Length: > 0 } sel && list.Contains(sel) ? sel : list[0];
                Place(K.Combo, 80, MathF.Max(el.Num("height", 18), 18) + 2, op =>
                    (op.Var, op.List) = (Variable("combo", chosen), list));
                break;
            case "img":
                var name = el.Get("src");
                var size = Picture(name) is { } texture ? UiTex.Size(texture) : default;
                // Attributes win over the picture's own size. If a side is still 0 no op is made,
                // except for the button that stands in for a linked picture.
                float w = el.Num("width", size.X), h = el.Num("height", size.Y);
                // Without its picture nobody would find the link.
                if (size == default && link != null && h is 0 or >= LineH) Place(K.Button, 60, h > 0 ? h : 21, op => op.Action = link);
                else if (w > 0 && h > 0) Place(K.Img, w, h, op => (op.Img, op.Action) = (name, link));
                break;
        }

        void Place(K kind, float usualW, float h, Action<Op> fill)
        {
            var w = el.Num("width", 0);
            // A control is cut to the flow's width, so it fits on an empty line.
            var op = new Op { Kind = kind, R = new Rect(0, 0, MathF.Min(w > 0 ? w : usualW, flow.Width), h) };
            // Has to run before Inline, which takes the op's height for the line, and fill may
            // still raise it.
            fill(op);
            Inline(flow, op);
        }

        // What the player has typed outlives a new layout.
        string Variable(string otherwise, string value)
        {
            // Fields of one kind without a var fall back to the same name and so share one value.
            var name = el.Get("var", otherwise)!;
            _vars.TryAdd(name, value);
            return name;
        }
    }

    /// <summary>Of a button whose caption has no room in one line, even with letters that much smaller; else 0.</summary>
    internal static float WrappedHeight(string caption, float buttonW, float smaller)
    {
        var room = buttonW - 2 * ZqGui.ButtonMargin;
        // A button 60 wide has room for 54. At 0.75 a caption of 72 just fits and gives 0; one of
        // 80 would need 60, so the result is at least 36, above OneLineButtonH, and ButtonCaption
        // wraps it.
        return smaller * ZqGui.LabelWidth(caption) <= room ? 0 : MathF.Max(ZqGui.OneLineButtonH + 2, ZqGui.ParagraphHeight(caption, room) + 8);
    }

    // ---- text ----

    /// <summary>Lines break at spaces and on either side of an East Asian character.</summary>
    private void Words(string text, Flow flow, Style style)
    {
        // Start of the word not yet handed over. "go 中x" becomes the tokens "go", " ", "中" and
        // "x".
        var word = 0;
        for (var i = 0; i < text.Length; i++)
        {
            var c = text[i];
            if (c != ' ' && c < '\u2E80') continue;
            if (i > word) Token(text.AsSpan(word, i - word), flow, style);
            // Surrogates lie above U+2E80 and so end a word too; both halves of a pair must stay
            // in one token to form a character.
            var length = i + 1 < text.Length && char.IsSurrogatePair(c, text[i + 1]) ? 2 : 1;
            Token(text.AsSpan(i, length), flow, style);
            i += length - 1;
            word = i + 1;
        }
        if (word < text.Length) Token(text.AsSpan(word), flow, style);
    }

    /// <summary>
    /// Joins a piece to the line's last op when kind, colour and action agree, and makes a new op
    /// otherwise.
    /// </summary>
    private void Token(ReadOnlySpan<char> t, Flow flow, Style style)
    {
        if (!Afford(1)) return;
        var space = t is " ";
        // Dropped on an empty line, so blanks between elements do not indent the text.
        if (space && flow.Cur.Items.Count == 0) return;
        var w = W(t);
        // An address, also in brackets or behind a colon; prices and rows of dashes stay in one piece.
        if (OfNpc && t.Length > LongestWord && w > flow.Width && t[..3].ToString().Any(char.IsLetter))
        {
            // Single characters are shorter than LongestWord, so the recursion goes one level
            // deep.
            for (var i = 0; i < t.Length; i++) Token(t.Slice(i, 1), flow, style);
            return;
        }
        // A space does not break the line here and may hang over its end. A word wider than the
        // flow starts a line of its own and reaches past the edge.
        if (flow.Cur.Items.Count > 0 && !space && flow.Cur.W + w > flow.Width) EndLine(flow);

        var kind = style.Link != null ? K.Link : K.Text;
        if (flow.Cur.Items is [.., var last] && last.Kind == kind && last.Col == style.Col && last.Action == style.Link)
        {
            // The text waits in Tail until Join makes one string of it, but the widths must grow
            // now, for the next break.
            flow.Cur.Tail.Append(t);
            last.R = last.R with { W = last.R.W + w };
            flow.Cur.W += w;
            return;
        }
        if (flow.Cur.Items is [.., { Kind: K.Link } other] && kind == K.Link && other.Action != style.Link)
            Inline(flow, new Op { Kind = K.Text, R = new Rect(0, 0, LinkGap, LineH) });     // else two links look like one
        Inline(flow, new Op { Kind = kind, R = new Rect(0, 0, w, LineH), Col = style.Col, Action = style.Link });
        // Must follow Inline, which first gives the old Tail to the item before; these characters
        // belong to the new op.
        flow.Cur.Tail.Append(t);
    }

    // ---- lines ----

    private static void Inline(Flow flow, Op op)
    {
        // The half unit keeps rounding from pushing an item that just fits to the next line.
        if (flow.Cur.Items.Count > 0 && flow.Cur.W + op.R.W > flow.Width + 0.5f) EndLine(flow);
        var line = flow.Cur;
        // Comes before Add, because Join writes to the last item.
        Join(line);
        line.Items.Add(op);
        line.W += op.R.W + op.Gap;
        line.H = MathF.Max(line.H, op.R.H);
        line.Align = flow.Align;
    }

    /// <summary>Gives the words collected so far to the text they belong to.</summary>
    private static void Join(Line line)
    {
        if (line.Tail.Length == 0) return;
        line.Items[^1].Text = line.Tail.ToString();
        line.Tail.Clear();
    }

    /// <summary>
    /// Places the line's items and starts a new line. On an empty line it does nothing unless blank
    /// is set, so ending a line twice is harmless.
    /// </summary>
    private static void EndLine(Flow flow, bool blank = false)
    {
        var line = flow.Cur;
        if (line.Items.Count == 0)
        {
            if (blank) flow.Y += LineH;
            return;
        }
        Join(line);
        var last = line.Items[^1];
        // Just the text is cut; the widths still count the space.
        if (last.Kind is K.Text or K.Link && last.Text.EndsWith(' ')) last.Text = last.Text.TrimEnd();

        var h = MathF.Max(line.H, LineH);
        var x = MathF.Max(0, Offset(line.Align, flow.Width - line.W));
        foreach (var op in line.Items)
        {
            // Items are centred on the line's height: text 16 high beside a button of 23 sits 3.5
            // lower.
            op.R = op.R with { X = x, Y = flow.Y + (h - op.R.H) / 2 };
            flow.Ops.Add(op);
            x += op.R.W + op.Gap;
        }
        flow.Y += h + 1;
        flow.Cur = new Line();
    }

    /// <summary>
    /// The part of the free room that goes before the line; values other than 1 and 2 mean left.
    /// </summary>
    private static float Offset(int align, float free) => align switch { 1 => free / 2, 2 => free, _ => 0 };
}
