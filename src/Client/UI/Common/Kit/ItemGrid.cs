using Zq.Engine;
using Zq.Engine.Graphics;

namespace Zq.UI.Common;

/// <summary>
/// Slots with the visible part of a list in them, for <c>foreach</c>:
/// <code>foreach (var (line, cell) in Kit.Grid(area, shop.Buy, ref _topRow)) ...</code>
/// </summary>
public ref struct ItemGrid<T>(Rect area, IReadOnlyList<T> list, int firstRow, int columns, int rows, float slotW = 36)
{
    private int _slot = -1;

    public readonly ItemGrid<T> GetEnumerator() => this;
    public readonly (T Item, Rect Cell) Current => (list[firstRow * columns + _slot], Slot.At(1, 1, 34, 34));

    private readonly Rect Slot => new(area.X + 37 * (_slot % columns), area.Y + 36 * (_slot / columns), slotW, 36);

    /// <summary>Draws the frames on the way: those behind the end of the list stay empty.</summary>
    public bool MoveNext()
    {
        while (++_slot < rows * columns)
        {
            Kit.Slot(Slot);
            if (firstRow * columns + _slot < list.Count) return true;
        }
        return false;
    }
}

/// <summary>An item's cell after it was drawn: what the pointer does with it.</summary>
/// <param name="shows">The item's id: who presses it doesn't mean the one that has moved up since.</param>
public readonly struct Cell(Rect r, Texture? icon, int shows)
{
    public Rect R => r;
    public bool Tapped => ZqGui.Hit(ZqGui.Scr(r), thing: shows);

    /// <summary>Also for the later clicks of a double click, as long as the cell holds the thing of that id.</summary>
    public bool TappedAgain(int id) => ZqGui.RapidHit(ZqGui.Scr(r), id);

    /// <summary>The same, but a double click answers at its second press, not at the release.</summary>
    public bool TappedOrDoubled(int id) => ZqGui.Hit(ZqGui.Scr(r), allowDouble: true, id);

    /// <summary>Time to put its tooltip together: <c>if (cell.Asked) cell.Tip(title, $"数量 {count:N0}")</c></summary>
    public bool Asked => ZqGui.TipWanted(r);

    /// <summary>Also after a first tap, which a finger has no other way to ask with: <see cref="TapRule.Fresh"/>.</summary>
    public bool AskedOr(bool fresh) => Asked || fresh && ZqGui.TipFree;

    /// <summary>Empty lines are left out.</summary>
    public void Tip(GuiText title, GuiText a = default, GuiText b = default, GuiText c = default, GuiText d = default) =>
        ZqGui.Tip(r, title, a.ToString(), b.ToString(), c.ToString(), d.ToString());

    /// <summary>The press that may lift the item: <c>if (cell.Pressed) cell.Drag(ZqGui.DragItem.FromBag, item.ObjectId)</c></summary>
    public bool Pressed => ZqGui.DragPress(r);

    public void Drag(int kind, int id, int level = 0, string name = "") =>
        ZqGui.DragOffer(new ZqGui.DragItem { Kind = kind, Id = id, Level = level, Name = name, Icon = icon });
}
