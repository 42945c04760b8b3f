using Zq.Engine;
using Zq.UI.Common;

namespace Zq.UI.Windows;

// What the panels are made of: a window, and a list of text rows.
public sealed partial class ExtraUi
{
    private const float RowH = 18;

    /// <summary>The rows of the panel that is being drawn; written anew in every pass, so they follow the state.</summary>
    private readonly List<string> _rows = [];

    private Rect _windowRect;

    private void Row(GuiText text) => _rows.Add(text.ToString());

    /// <summary>The panel's window; its close button closes the panel.</summary>
    private WindowScope Win(Panel panel, float w, float h)
    {
        panel.Frame ??= new WindowFrame(Prefix + panel.Key, panel.Key, w, h, Spots.Top(70));
        var window = panel.Frame.Draw(true, ref _windowRect);
        if (window.Closed) _open.Remove(panel);
        return window;
    }

    /// <summary>Gives the row that was tapped, or -1.</summary>
    private static int List(Rect area, List<string> rows, ref int scroll, int selected = -1)
    {
        Kit.Group(area);
        if (rows.Count == 0) ZqGui.Label(area.At(6, 4, area.W - 10, 16), "（没有资料）");
        var lines = Math.Max(1, (int)((area.H - 4) / RowH));
        Kit.Pager(area.At(0, 2, area.W - 3, area.H - 4), rows.Count - lines, ref scroll, arrow: 16);

        var tapped = -1;
        foreach (var line in new RowList(area.At(4, 2, area.W - 26, RowH), scroll, Math.Min(rows.Count, scroll + lines)))
        {
            var row = line.Cut(RowH - 1);
            using var about = ZqGui.About(rows[row.Index]);
            row.Mark(row.Index == selected);
            ZqGui.Label(row.R, rows[row.Index], ZqGui.TextWhite);
            if (row.Tapped) tapped = row.Index;
        }
        return tapped;
    }

    /// <summary>A panel that is one list to read.</summary>
    private void DrawRows(Panel panel, List<string> rows)
    {
        using var w = Win(panel, 300, 300);
        if (w.Shown) List(w.Content, rows, ref panel.Scroll);
    }
}
