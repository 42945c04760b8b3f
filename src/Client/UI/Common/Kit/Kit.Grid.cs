using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.State.Items;

namespace Zq.UI.Common;

public static partial class Kit
{
    /// <summary>
    /// Slots of 37 by 36 with the entries of the list. More rows than fit bring arrows at the area's right edge and
    /// the wheel; <paramref name="row"/> is the first visible one: a field of the window.
    /// </summary>
    public static ItemGrid<T> Grid<T>(Rect area, IReadOnlyList<T> list, ref int row, int columns = 6, int rows = 3)
    {
        Pager(area, (list.Count + columns - 1) / columns - rows, ref row, arrow: 14);
        return new ItemGrid<T>(area, list, row, columns, rows);
    }

    /// <summary>The frame of an empty slot.</summary>
    public static void Slot(Rect r)
    {
        const string box = "ItemWindow.ItemWindow_DF_SlotBox";
        if (UiTex.Find(box) != null)
        {
            ZqGui.TexPart(r, box, new Rect(0, 0, r.W, r.H));
            return;
        }
        ZqGui.Fill(r.Inset(1), new Color(0.05f, 0.05f, 0.05f, 0.7f));
        ZqGui.Border(r, new Color(0.3f, 0.28f, 0.22f, 0.8f));
    }

    /// <summary>An item with icon, count and enchant level.</summary>
    public static Cell Item(Rect r, int itemId, long count = 1, int enchant = 0, bool selected = false) =>
        Icon(r, UiTex.ItemIcon(itemId), count, enchant, selected, shows: itemId);

    /// <summary>For one of many: a press on it isn't meant for another of its kind. The count may be other than its own.</summary>
    public static Cell Cell(this InventoryItem item, Rect r, long count, bool selected = false) =>
        Icon(r, UiTex.ItemIcon(item.ItemId), count, item.Enchant, selected, item.ObjectId);

    /// <summary>The same for anything with an icon: skills, actions, macros.</summary>
    public static Cell Icon(Rect r, Texture? icon, long count = 1, int enchant = 0, bool selected = false, int shows = 0)
    {
        ZqGui.ItemCell(r, icon, count, enchant, selected: selected);
        return new Cell(r, icon, shows);
    }
}
