/*
 * Paints each shortcut cell and turns presses, taps, drops and long holds into the bar's
 * callbacks. DrawCell paints in paint passes and handles input in the others: Press starts a hold
 * and may offer a drag, and Tap places or uses. TrackHold has to run after all cells, because it
 * clears _holdSlot on release and Tap still needs it in that same pass. The force and shop cells
 * stand apart and only call their own action.
 */
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.UI;
using Zq.State.Shortcuts;
using Zq.UI.Common;

namespace Zq.UI.Windows;

// The cells: their look, and what taps, drags and a long press do with them.
public sealed partial class ShortcutBar
{
    private const double HoldSeconds = 0.5, TipSeconds = 1;

    private static readonly Color KeyColor = new(0.85f, 0.85f, 0.8f, 0.85f), FixedColor = new(0.8f, 0.7f, 0.45f);

    private readonly GuiStyle _mark = ZqGui.Mk(Align.MiddleCenter, Color.White, 0);

    /// <summary>
    /// The pressed slot, or -1 while none is held.
    /// </summary>
    private int _holdSlot = -1;
    private double _holdAt;
    /// <summary>
    /// Set once the press has lasted long enough; Tap then swallows the release, and the next Press
    /// clears it.
    /// </summary>
    private bool _holdDone;
    private Rect _holdScr;

    /// <summary>The tooltip that is showing, so that it isn't put together in every frame.</summary>
    private (Shortcut? Of, bool FirstRow, double Until, string[] Lines) _tip = (null, false, 0, []);

    private void DrawCell(Rect r, int slot, bool firstRow, ShortcutState shortcuts)
    {
        // Null for an empty slot, which still takes drops and placements.
        var shortcut = shortcuts.Slots.GetValueOrDefault(slot);
        if (ZqGui.Painting)
        {
            if (shortcut != null) PaintShortcut(r, shortcut);
            // The key follows from the place in the row, not from the page: slot 14 is index 2 and
            // reads F3.
            if (firstRow) PaintKey(r, slot % PageSize);
            if (!string.IsNullOrEmpty(Pending) && !Locked) PaintOffer(r);
            if (shortcut != null && ZqGui.TipWanted(r)) ShowTip(r, shortcut, firstRow);
        }
        else if (ZqGui.DropHere(r))
        {
            if (Locked) OnNote?.Invoke(LockedNote);
            else OnDrop?.Invoke(slot, ZqGui.Dragging!);
            // The event is used up even when the bar is locked, so a refused drop isn't handled
            // again further on.
            Gui.Event!.Use();
        }
        else
        {
            if (ZqGui.DragPress(r)) Press(r, slot, shortcut);
            // The double click that fills a cell doesn't also use it.
            if (string.IsNullOrEmpty(Pending) ? ZqGui.RapidHit(ZqGui.Scr(r), slot) : Kit.Tapped(r)) Tap(slot, shortcut);
        }
    }

    /// <summary>
    /// The hold is timed for every cell, even an empty or locked one, but only a filled cell on an
    /// unlocked bar can be dragged.
    /// </summary>
    private void Press(Rect r, int slot, Shortcut? shortcut)
    {
        (_holdSlot, _holdScr, _holdDone, _holdAt) = (slot, ZqGui.Scr(r), false, Time.RealNow);
        if (shortcut == null || Locked) return;
        ZqGui.DragOffer(new ZqGui.DragItem
        {
            Kind = ZqGui.DragItem.FromBar, FromSlot = slot, ScType = (int)shortcut.Type, Id = shortcut.Id, Level = shortcut.Level, Icon = Icon(shortcut),
        });
    }

    /// <summary>
    /// The order matters: the end of a long hold does nothing, then a pending placement comes
    /// before use. While something is pending on a locked bar, a tap neither places nor uses.
    /// </summary>
    private void Tap(int slot, Shortcut? shortcut)
    {
        if (_holdDone && _holdSlot == slot) _holdDone = false;
        else if (!string.IsNullOrEmpty(Pending))
        {
            if (!Locked) OnPlace?.Invoke(slot);
        }
        else if (shortcut != null) OnUse?.Invoke(shortcut);
    }

    /// <summary>Who holds a cell wants to move it: the release uses nothing.</summary>
    private void TrackHold(ShortcutState shortcuts)
    {
        var e = Gui.Event!;
        // RawKind is read so that a release counts even if another control has used the event. The
        // second test catches a release that brought no event here.
        if (e.RawKind == GuiEventKind.MouseUp || ZqGui.Painting && !Input.Pressing) _holdSlot = -1;
        // Time is checked only while painting, and a drag under way ends the matter, as it is
        // already a move.
        if (!ZqGui.Painting || _holdSlot < 0 || _holdDone || ZqGui.Dragging != null) return;
        if (!_holdScr.Contains(e.Pointer) || Time.RealNow - _holdAt <= HoldSeconds) return;
        _holdDone = true;
        // On an unlocked bar the hold gives no note; it only keeps the release from using the
        // shortcut.
        if (Locked && shortcuts.Slots.ContainsKey(_holdSlot)) OnNote?.Invoke("快捷栏锁住了，要换格子先按锁打开");
    }

    private void ShowTip(Rect r, Shortcut shortcut, bool firstRow)
    {
        // Built again after a second even for the same cell, so that changing values in the text
        // catch up.
        if (_tip.Of != shortcut || _tip.FirstRow != firstRow || Time.RealNow > _tip.Until)
        {
            // Index and Page count from 0: index 4 of page 1 reads as page 2, cell 5, and in the
            // first row as F5.
            var key = firstRow ? $"F{shortcut.Index + 1}" : $"第 {shortcut.Page + 1} 页第 {shortcut.Index + 1} 格";
            // Without any text the lines stay empty, so no tip shows, not even the key alone.
            _tip = (shortcut, firstRow, Time.RealNow + TipSeconds, TipText(shortcut) is [_, ..] lines ? [.. lines, $"<快捷键：{key}>"] : []);
        }
        if (_tip.Lines is [var title, ..]) ZqGui.Tip(r, title, _tip.Lines.AsSpan(1));
    }

    // ---- looks ----

    private void PaintShortcut(Rect r, Shortcut shortcut)
    {
        ZqGui.ItemCell(r, Icon(shortcut), Count(shortcut));
        MacroWnd.DrawAcronym(r, Caption(shortcut));
        ZqGui.Border(r, new Color(0.8f, 0.68f, 0.4f, 0.8f));
        // The pulse runs from -1 to 1, so the border's alpha swings between 0.1 and 1.
        if (IsAuto(shortcut)) ThickBorder(r, new Color(1, 0.72f, 0.2f, Pulse(6) * 0.45f + 0.55f));

        var (left, total) = (CooldownLeft(shortcut), CooldownTotal(shortcut));
        // Also keeps the division below from meeting a total of zero.
        if (left <= 0 || total <= 0) return;
        CoolSweep.Draw(r, left / total);
        // One decimal under ten seconds, none above: 3.46 reads 3.5 and 12.4 reads 12.
        ZqGui.Center(r, left < 10 ? Texts.Of($"{left:0.0}") : Texts.Of($"{left:0}"), ZqGui.TextWhite);
    }

    private void PaintKey(Rect cell, int index) => Mark(cell.At(1, 0, 16, 10), $"F{index + 1}", KeyColor);

    private static void PaintOffer(Rect cell)
    {
        const string frame = "ShortcutWnd.ShortcutWnd_DF_Select";
        if (UiTex.Get(frame) != null) ZqGui.TexPart(cell.Inset(-2), frame, new Rect(3, 3, 40, 40));
        else ZqGui.Border(cell, ZqGui.TextGold);
    }

    private void DrawForceCell(Rect r)
    {
        ZqGui.ItemCell(r, UiTex.Get(ForceIcon));
        // While on, the red breathes between an alpha of 0.205 and 0.38; while off, the cell is
        // just darkened.
        ZqGui.Fill(r, ForceOn ? new Color(0.8f, 0.05f, 0.05f, (Pulse(5) * 0.25f + 0.55f) * 0.35f + 0.1f) : Black(0.25f));
        if (ForceOn) ThickBorder(r.Inset(-1), new Color(1, 0.15f, 0.1f, 0.95f));
        PaintFixed(r, "强制", ForceOn ? new Color(1, 0.95f, 0.6f) : FixedColor);
        if (Kit.Tapped(r)) OnForceAttack?.Invoke();
    }

    private void DrawMallCell(Rect r)
    {
        ZqGui.Fill(r, Black(0.25f));
        if (UiTex.ItemIcon(MallIconItem) is { } icon) ZqGui.ItemCell(r, icon);
        else ZqGui.TexPart(Square(r, 32), SystemMenuWnd.Icons + "ProductInventory", new Rect(0, 0, 32, 32));
        PaintFixed(r, "随身", FixedColor);
        // Index 10 gives F11, which must agree with the cell that DrawRow picks for the shop and
        // with the tip below.
        PaintKey(r, 10);
        ZqGui.TipSource(r, "随身商店", "<快捷键：F11（固定）>");
        if (Kit.Tapped(r)) OnMall?.Invoke();
    }

    private void PaintFixed(Rect cell, string caption, Color color)
    {
        var foot = cell.Below(cell.H - 12);
        ZqGui.Fill(foot.Inset(1), Black(0.6f));
        Mark(foot, caption, color, size: 9.5f);
        ZqGui.Tex(cell.At(cell.W - 10, 1, 9, 9), "ShortcutWnd.joypad_lock");
    }

    /// <summary>The small print of cells and buttons; it may stand out of its rectangle.</summary>
    private void Mark(Rect r, GuiText text, Color color, float size = 8)
    {
        (_mark.FontSize, _mark.TextColor, _mark.Clip) = (ZqGui.Px(size), color, false);
        ZqGui.Shadowed(r, text, _mark);
    }

    private static void ThickBorder(Rect r, Color color)
    {
        ZqGui.Border(r, color);
        ZqGui.Border(r.Inset(1), color);
    }

    /// <summary>
    /// A sine between -1 and 1 that callers scale themselves; at 6 radians per second one swing
    /// takes about a second.
    /// </summary>
    private static float Pulse(float radiansPerSecond) => (float)Math.Sin(radiansPerSecond * Time.RealNow);
}
