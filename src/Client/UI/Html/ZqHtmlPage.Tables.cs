using Zq.Engine;

namespace Zq.UI.Html;

// Tables: column widths from attributes, content and the room there is; then the cells, row by row.
public sealed partial class ZqHtmlPage
{
    /// <summary>Tag of a cell that the page has left out; alone in its row it has all columns.</summary>
    private const string Loose = "loose";

    private readonly record struct TableRow(float Height, List<El> Cells, bool Across = false);

    /// <summary>Cells measured in this layout: tables in tables would ask again at every level.</summary>
    private readonly Dictionary<(El Cell, float Room), float> _naturals = [];

    /// <summary>Of the tables in this layout: a cell made for loose content must stay the same one to be measured only once.</summary>
    private readonly Dictionary<El, List<TableRow>> _rows = [];

    private void Table(El table, Flow flow, Style style)
    {
        EndLine(flow);
        if (!_rows.TryGetValue(table, out var rows)) _rows[table] = rows = RowsOf(table);
        var columns = rows.Count == 0 ? 0 : rows.Max(r => r.Cells.Sum(Span));
        if (!Afford(columns + rows.Sum(r => 1 + r.Cells.Count)) || columns == 0) return;

        var avail = flow.Width;
        var spacing = table.Num("cellspacing", 1);
        var padding = table.Num("cellpadding", 1);
        var declared = !table.A.ContainsKey("width") ? -1
            : table.Pct("width") ? avail * table.Num("width", 100) / 100 : table.Num("width", avail);
        if (OfNpc && columns > 1)   // many a heading is as wide as the table and has no colspan
        {
            var whole = declared > 0 ? declared : avail;
            rows = rows.ConvertAll(row => row with { Across = row.Cells is [var cell] && NamedWidth(cell, whole) > 0.75f * whole });
        }
        var widths = ColumnWidths(rows, columns, declared, avail, spacing, padding, flow, style);

        var width = spacing * (columns + 1) + widths.Sum();
        var align = table.A.ContainsKey("align") ? AlignOf(table.Get("align")) : flow.Align;
        var x0 = MathF.Max(0, Offset(align, avail - width));
        var y0 = flow.Y;

        // The ground is drawn first, but its height is known last.
        var ground = flow.Ops.Count;
        Ground(table, default, flow.Ops);
        var cells = flow.Ops.Count;

        var y = y0 + spacing;
        foreach (var row in rows) y += Cells(row, widths, x0 + spacing, y, spacing, padding, flow, style) + spacing;

        var height = MathF.Max(table.Num("height", 0), y - y0);
        for (var i = ground; i < cells; i++) flow.Ops[i].R = new Rect(x0, y0, width, height);
        flow.Y = y0 + height;
        // A share of the room says nothing of how much room it needs.
        if (!table.Pct("width")) flow.TablesRight = MathF.Max(flow.TablesRight, x0 + width);
    }

    private static bool GoesAcross(TableRow row) => row.Across || row.Cells is [{ Tag: Loose }];

    private static float NamedWidth(El cell, float whole) => cell.Pct("width") ? cell.Num("width", 0) / 100 * whole : cell.Num("width", 0);

    private static int Span(El cell) => Math.Clamp((int)cell.Num("colspan", 1), 1, MostSpan);

    private static List<TableRow> RowsOf(El table) => Parts(table, rows: true, []).ConvertAll(part =>
        part.Tag == "tr" ? new TableRow(part.Num("height", 0), Parts(part, rows: false, [])) : new TableRow(0, [part]));

    /// <summary>Adds a table's rows or a row's cells, also those in other tags. What stands beside them, and can be seen, gets a cell of its own.</summary>
    private static List<El> Parts(El from, bool rows, List<El> parts)
    {
        El? loose = null;
        foreach (var child in from.Kids)
            if (Holds(child, IsPart))
            {
                loose = null;
                if (IsPart(child)) parts.Add(child);
                else Parts(child, rows, parts);
            }
            else if (loose != null) loose.Kids.Add(child);
            else if (Holds(child, CanBeSeen)) parts.Add(loose = new El { Tag = Loose, Up = from, Kids = { child } });
        return parts;

        bool IsPart(El el) => el.Tag is "td" or "th" || rows && el.Tag == "tr";
        // A lone sign is a slip of the hand, and a thin picture a line or a gap.
        static bool CanBeSeen(El el) => el.Tag is "table" or "button" or "edit" or "multiedit" or "combobox"
            || el.Tag == "img" && el.Num("height", LineH) >= LineH || el.Text?.Any(char.IsLetterOrDigit) == true;
    }

    /// <summary>Itself or in it, but for other tables.</summary>
    private static bool Holds(El el, Func<El, bool> what) => what(el) || el.Tag != "table" && el.Kids.Exists(child => Holds(child, what));

    private float[] ColumnWidths(List<TableRow> rows, int columns, float declared, float avail, float spacing, float padding, Flow flow, Style style)
    {
        var widths = new float[columns];
        var isFixed = new bool[columns];
        foreach (var (cell, c) in SingleCells(rows))
        {
            if (!cell.A.ContainsKey("width")) continue;
            var w = NamedWidth(cell, declared > 0 ? declared : avail);
            if (!isFixed[c] || w > widths[c]) widths[c] = w;
            isFixed[c] = true;
        }

        var gaps = spacing * (columns + 1);
        if (declared <= 0 && isFixed.Contains(false)) TakeNaturalWidths();

        var sum = 0f;
        var open = 0;
        for (var c = 0; c < columns; c++)
            if (isFixed[c]) sum += widths[c];
            else open++;

        var room = declared > 0 && declared < avail ? declared : avail;
        if (declared <= 0 && open == 0) room = MathF.Min(avail - gaps, sum);
        else
        {
            room -= gaps;
            if (open > 0)
            {
                var rest = MathF.Max(0, room - sum);
                var each = rest < 12 * open ? 12 : rest / open;
                for (var c = 0; c < columns; c++)
                    if (!isFixed[c]) widths[c] = each;
                sum += each * open;
                if (OfNpc && each < room / columns / 2) ShareFairly();
            }
        }
        if (sum > 0 && (sum > room || sum < room && open == 0))
            for (var c = 0; c < columns; c++) widths[c] *= room / sum;
        return widths;

        // The named widths have left next to nothing: all columns get what they ask for, but the widest, which share the rest.
        void ShareFairly()
        {
            foreach (var (cell, c) in SingleCells(rows))
                if (!isFixed[c]) widths[c] = MathF.Max(widths[c], 2 * padding + Natural(cell, avail, flow, style));
            var (left, waiting) = (room, columns);
            foreach (var c in Enumerable.Range(0, columns).OrderBy(c => widths[c]))
                left -= widths[c] = MathF.Min(widths[c], left / waiting--);
            (sum, open) = (room - left, 0);
        }

        // As narrow as the content, when all of it has room.
        void TakeNaturalWidths()
        {
            var natural = new float[columns];
            foreach (var (cell, c) in SingleCells(rows))
                if (!isFixed[c]) natural[c] = MathF.Max(natural[c], 2 * padding + Natural(cell, avail, flow, style));
            var all = gaps;
            for (var c = 0; c < columns; c++) all += isFixed[c] ? widths[c] : natural[c];
            if (all > avail) return;
            // The last column gives the room for what goes across them all.
            var across = rows.Max(row => !GoesAcross(row) ? 0
                : gaps + MathF.Max(NamedWidth(row.Cells[0], avail), 2 * padding + Natural(row.Cells[0], avail, flow, style)));
            natural[Array.LastIndexOf(isFixed, false)] += MathF.Max(0, MathF.Min(avail, across) - all);
            for (var c = 0; c < columns; c++)
                if (!isFixed[c]) widths[c] = MathF.Max(natural[c], 4);
            Array.Fill(isFixed, true);
        }
    }

    /// <summary>The cells that stand in one column, with its number.</summary>
    private static IEnumerable<(El Cell, int Column)> SingleCells(List<TableRow> rows)
    {
        foreach (var row in rows)
        {
            if (GoesAcross(row)) continue;
            var c = 0;
            foreach (var cell in row.Cells)
            {
                var span = Span(cell);
                if (span == 1) yield return (cell, c);
                c += span;
            }
        }
    }

    /// <summary>How wide the content of a cell gets when nothing presses it. Once measuring has had its share of work, tables take all their room.</summary>
    private float Natural(El cell, float avail, Flow flow, Style style)
    {
        if (_naturals.TryGetValue((cell, avail), out var width)) return width;
        if (_measuringWork > MostWork) return float.PositiveInfinity;
        var within = _measuring;
        _measuring = true;
        var scratch = Inside(cell, avail, 0, flow, style);
        _measuring = within;
        if (_measuringWork > MostWork) return float.PositiveInfinity;
        width = RightEdge(scratch);
        return _naturals[(cell, avail)] = width == 0 && !cell.A.ContainsKey("width") && cell.A.ContainsKey("height") ? 4 : width;
    }

    private static float RightEdge(Flow flow)
    {
        var right = flow.TablesRight;
        foreach (var op in flow.Ops)
            if (op.Kind is not (K.Fill or K.Tex)) right = MathF.Max(right, op.R.Right);
        return right;
    }

    private Flow Inside(El cell, float width, int align, Flow outer, Style style)
    {
        var inner = new Flow { Width = width, Align = align, Tables = outer.Tables + 1 };
        Walk(cell, inner, StyleIn(cell, style));
        EndLine(inner);
        return inner;
    }

    /// <summary>That of the table, as it and the tags from there to the cell change it: a link around a cell is one in the cell.</summary>
    private static Style StyleIn(El el, Style style) => Within(el, el.Tag == "table" ? style : StyleIn(el.Up!, style));

    /// <summary>Lays out one row; gives its height.</summary>
    private float Cells(TableRow row, float[] widths, float x, float y, float spacing, float padding, Flow flow, Style style)
    {
        var placed = new List<(El Cell, Flow Content, Rect R)>(row.Cells.Count);
        var height = row.Height;
        var c = 0;
        foreach (var cell in row.Cells)
        {
            var end = GoesAcross(row) ? widths.Length : Math.Min(widths.Length, c + Span(cell));
            var w = spacing * (end - c - 1);
            for (var i = c; i < end; i++) w += widths[i];
            var content = Inside(cell, MathF.Max(4, w - 2 * padding), AlignOf(cell.Get("align")), flow, style);
            var h = MathF.Max(cell.Num("height", 0), content.Y + 2 * padding);
            flow.TablesRight = MathF.Max(flow.TablesRight, x + RightEdge(content) + 2 * padding + spacing);
            placed.Add((cell, content, new Rect(x, y, w, h)));
            height = MathF.Max(height, h);
            c = end;
            x += w + spacing;
        }
        if (placed.Count == 0) return MathF.Max(height, 2);

        foreach (var (cell, content, r) in placed)
        {
            Ground(cell, r with { H = height }, flow.Ops);
            var free = MathF.Max(0, height - r.H);
            var down = padding + cell.Get("valign", "middle")!.ToLowerInvariant() switch { "top" => 0, "bottom" => free, _ => free / 2 };
            foreach (var op in content.Ops)
            {
                op.R = op.R.Moved(r.X + padding, r.Y + down);
                flow.Ops.Add(op);
            }
        }
        return height;
    }

    private static void Ground(El el, Rect r, List<Op> ops)
    {
        if (TryColor(el.Get("bgcolor"), out var color)) ops.Add(new Op { Kind = K.Fill, R = r, Col = color.WithAlpha(0.85f) });
        if (el.Get("background") is { } picture) ops.Add(new Op { Kind = K.Tex, R = r, Img = picture });
    }
}
