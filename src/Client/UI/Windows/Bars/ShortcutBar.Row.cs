/*
 * Draws one row of the bar: the frame, the page number, the buttons and the twelve cells. DrawRow
 * paints the ground first, then runs the buttons and hands each cell to DrawCell or to a fixed
 * cell. Row 0 alone carries the controls that act on the whole bar; on mobile two large buttons
 * replace the small ones. Changes of lock and direction go through properties that also store
 * them, while page and row count are kept only in fields.
 */
using Zq.Engine;
using Zq.State.Shortcuts;
using Zq.UI.Common;

namespace Zq.UI.Windows;

// A row's frame, its page, and the bar's own buttons.
public sealed partial class ShortcutBar
{
    private void DrawRow(int index, in ShortcutLayout layout, ShortcutState shortcuts)
    {
        // A reference into RowPage, so that the buttons below change the stored page and the cells
        // of this pass already follow it.
        ref var page = ref RowPage[index];
        // The first row on mobile shows no number, because the large expand button takes that
        // place.
        if (ZqGui.Painting) PaintRow(layout, page, numbered: index > 0 || !ZqGui.IsMobile);
        if (!ZqGui.IsMobile)
        {
            // NextBtn steps one page down and PrevBtn one up. Adding Pages keeps the result from
            // going negative: page 0 leads to 9, and 9 back to 0.
            if (Btn(layout["NextBtn"], rapid: true)) page = (page + Pages - 1) % Pages;
            if (Btn(layout["PrevBtn"], rapid: true)) page = (page + 1) % Pages;
            if (index == 0) DrawControls(layout);
        }
        else if (index == 0)
        {
            DrawLargeExpand(layout);
            DrawLargeLock(layout);
        }

        // The slot counts through all pages: cell 3 of page 2 is slot 2 * 12 + 3 = 27.
        for (var i = 0; i < PageSize; i++)
        {
            if (layout[ShortcutLayout.Cells[i]].R is not { W: > 0 } cell) continue;
            // The fixed cells cover whatever slot lies there, on every page of the first row.
            // Without its callback the cell is an ordinary one again.
            if (index == 0 && i == (ZqGui.IsMobile ? 1 : 11) && OnForceAttack != null) DrawForceCell(cell);
            else if (index == 0 && i == 10 && OnMall != null) DrawMallCell(cell);
            else DrawCell(cell, page * PageSize + i, firstRow: index == 0, shortcuts);
        }
    }

    private static void PaintRow(in ShortcutLayout layout, int page, bool numbered)
    {
        const string ground = "Windows_DF_Small_Vertical_Bg";
        var row = layout.Row;
        if (UiTex.Get(ground) != null) ZqGui.Nine(row, ground, 5, 3, 3, 3);
        else ZqGui.Flat(row, 0.72f);
        ZqGui.Bevel(row, 1);
        if (!layout.Vertical) ZqGui.Strip(row.At(1, 1, 12, 44));

        // A width of zero means that the layout has no such element; the same test guards the
        // other parts.
        if (layout["NumberBG"] is { R.W: > 0 } box)
        {
            ZqGui.Tex(box.R, box.Face);
            ZqGui.Fill(box.R, Black(0.35f));
            ZqGui.Dome(box.R, 0.9f);
            // The dark bracket goes first, one unit down and right, as the shadow of the light
            // one.
            PaintBracket(box.R.X + 1, row.Y + 3, Black(0.7f));
            PaintBracket(box.R.X, row.Y + 2, new Color(0.78f, 0.75f, 0.68f, 0.95f));
        }
        if (numbered && layout["PageNumTextBox"].R is { W: > 0 } number) ZqGui.Center(number, $"{page + 1}", ZqGui.TextWhite);

        var backdrop = layout["bakdrop13"];
        ZqGui.Tex(backdrop.R, backdrop.Face);
        foreach (var name in ShortcutLayout.Wells)
        {
            if (layout[name] is not { R.W: > 0 } well) continue;
            ZqGui.Tex(well.R, well.Face);
            ZqGui.Inset(well.R);
        }
    }

    /// <summary>
    /// An upright 42 high with an arm of 5 at each end, open to the right.
    /// </summary>
    private static void PaintBracket(float x, float y, Color color)
    {
        ZqGui.Fill(new Rect(x, y, 1, 42), color);
        ZqGui.Fill(new Rect(x, y, 5, 1), color);
        ZqGui.Fill(new Rect(x, y + 41, 5, 1), color);
    }

    private void DrawControls(in ShortcutLayout layout)
    {
        if (Btn(layout[ExpandName])) Expand();
        if (Btn(layout["TooltipMaxBtn"])) OnNote?.Invoke("（快捷键说明下一批做）");
        if (Btn(layout["RotateBtn"])) Turn();
        if (Btn(layout[LockName])) SwitchLock();
    }

    /// <summary>
    /// With all rows out the button shows the reducing face, since the next press goes back to one
    /// row.
    /// </summary>
    private string ExpandName => Rows < MostRows ? "ExpandButton" : "ReduceButton";
    private string LockName => Locked ? "LockBtn" : "UnlockBtn";

    /// <summary>
    /// Runs 1, 2, 3, 4 and then 1 again.
    /// </summary>
    private void Expand() => Rows = Rows % MostRows + 1;

    private void Turn()
    {
        Vertical = !Vertical;
        // The offset was measured from the home place of the old direction and would mean nothing
        // at the new one.
        _off = default;
        OnNote?.Invoke(Vertical ? "快捷栏：竖排" : "快捷栏：横排");
    }

    /// <summary>
    /// Locking stops placing, dropping and dragging, but shortcuts can still be used.
    /// </summary>
    private void SwitchLock()
    {
        Locked = !Locked;
        OnNote?.Invoke(Locked ? "快捷栏：锁住" : "快捷栏：解锁");
    }

    private bool Btn(ShortcutLayout.Element button, bool rapid = false)
    {
        // An element missing from the layout is neither drawn nor pressed.
        if (button.R.W <= 0) return false;
        if (ZqGui.Held(button.R) && UiTex.Get(button.Face) != null) ZqGui.Tex(button.R.Moved(1, 1), button.Down ?? button.Face);
        else PaintFace(button.R, button);
        // The release that ends a move presses nothing.
        var reach = ZqGui.Scr(button.R.Inset(-3));
        // _drag is still true at the release, because Move clears it only at the next press.
        return (rapid ? ZqGui.RapidHit(reach) : ZqGui.Hit(reach)) && !_drag;
    }

    /// <summary>
    /// Writes the element's sign where its texture is missing.
    /// </summary>
    private void PaintFace(Rect r, ShortcutLayout.Element button)
    {
        if (UiTex.Get(button.Face) != null) ZqGui.TexShadow(r, button.Face!);
        else Mark(r, button.Sign, ZqGui.TextGold);
    }

    // ---- for fingers ----

    private void DrawLargeLock(in ShortcutLayout layout)
    {
        if (layout.Around("TooltipMaxBtn", "RotateBtn", "LockBtn") is not { W: > 0 } buttons) return;
        // One square stands in for three small buttons, centred on them and as long as their
        // longer side, but at most 42.
        var square = Square(buttons, MathF.Min(MathF.Max(buttons.W, buttons.H), 42));
        if (LargeButton(square, Locked ? new Color(0.55f, 0.42f, 0.15f, 0.55f) : Black(0.35f), layout[LockName])) SwitchLock();
    }

    private void DrawLargeExpand(in ShortcutLayout layout)
    {
        if (layout.Around("NumberBG", "ExpandButton", "NextBtn", "PrevBtn", "PageNumTextBox") is not { W: > 0 } buttons) return;
        // Keeps the place and width of the buttons it covers, but takes its height from the row.
        if (LargeButton(buttons with { Y = layout.Row.Y + 2, H = 42 }, Black(0.35f), layout[ExpandName])) Expand();
    }

    /// <summary>
    /// The face fills 0.8 of the box's width, counted up to 42: a box 30 wide gets one of 24. The
    /// tap reaches 6 beyond the box on every side.
    /// </summary>
    private bool LargeButton(Rect box, Color ground, ShortcutLayout.Element look)
    {
        ZqGui.Fill(box, ground);
        ZqGui.Bevel(box, 1);
        PaintFace(Square(box, 0.8f * MathF.Min(box.W, 42)), look);
        return Kit.Tapped(box.Inset(-6));
    }

    private static Rect Square(Rect about, float side) => new(about.Center.X - side / 2, about.Center.Y - side / 2, side, side);
}
