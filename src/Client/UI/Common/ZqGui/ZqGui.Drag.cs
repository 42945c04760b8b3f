using System.Numerics;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using Zq.Engine.UI;

namespace Zq.UI.Common;

// Drag and drop between windows. The screen calls DragUpdate before and DragFinish after everything that draws.
public static partial class ZqGui
{
    public sealed class DragItem
    {
        /// <summary>Kinds: a cell of the shortcut bar, an item of the inventory by object id, a skill. Below 0 it is only held for its tooltip.</summary>
        public const int FromBar = 50, FromBag = 51, Skill = 2, TipOnly = -1;

        public int Kind, Id, Level;
        public int FromSlot = -1;
        public int ScType;
        public string Name = "";
        public Texture? Icon;
    }

    /// <summary>Called for an item that was let go where nothing took it.</summary>
    public static Action<DragItem>? OnDiscard;

    private static DragItem? _dragCand, _dragging;
    private static Vector2 _dragCandAt;
    private static double _dragCandT;
    private static bool _dropped;

    public static DragItem? Dragging => _dragging;

    /// <summary>Seconds that a finger must rest before the movement lifts an item instead of scrolling.</summary>
    public static float DragHold => IsMobile ? 0.15f : 0;

    private static double HeldFor => Time.RealNow - _dragCandT;

    /// <summary>Lists don't scroll while it is true.</summary>
    public static bool DragBusy => _dragging != null || _dragCand != null && HeldFor >= DragHold;

    /// <summary>The press of this event is on the rectangle: time to offer an item with <see cref="DragOffer"/>.</summary>
    public static bool DragPress(Rect r) => Gui.Event is { Kind: GuiEventKind.MouseDown } && Over(Scr(r));

    public static void DragOffer(DragItem item)
    {
        _dragCand = item;
        _dragCandAt = Gui.Event!.ScreenPointer;
        _dragCandT = Time.RealNow;
    }

    public static void DragSource(Rect r, DragItem item)
    {
        if (DragPress(r)) DragOffer(item);
    }

    public static void DragUpdate()
    {
        if (Gui.Event is not { Kind: GuiEventKind.MouseDrag } e) return;
        if (_dragging != null)
        {
            e.Use();
            return;
        }
        if (_dragCand == null) return;

        var moved = Vector2.Distance(_dragCandAt, e.ScreenPointer);
        if (HeldFor < DragHold)
        {
            if (moved > 8 * S) _dragCand = null;
        }
        else if (moved > 6 * S)
        {
            if (_dragCand.Kind >= 0)
            {
                _dragging = _dragCand;
                Gui.SpendPress();
                e.Use();
            }
            else _dragCand = null;
        }
    }

    /// <summary>An item was let go on the rectangle: <see cref="Dragging"/> says which.</summary>
    public static bool DropHere(Rect r)
    {
        if (_dragging == null || Gui.Event is not { RawKind: GuiEventKind.MouseUp } || !Over(Scr(r))) return false;
        _dropped = true;
        return true;
    }

    public static void DragFinish()
    {
        if (Gui.Event is not { } e) return;
        if (e.RawKind == GuiEventKind.MouseUp)
        {
            var thrown = _dropped ? null : _dragging;
            EndDrag();
            if (thrown != null) OnDiscard?.Invoke(thrown);
        }
        else if (Painting && (_dragging ?? _dragCand) != null)
        {
            if (!Input.Pressing) EndDrag();
            else if (_dragging != null) PaintDragged(_dragging, e.Pointer);
            else if (HeldFor > 3) _dragCand = null;
        }
    }

    private static void EndDrag()
    {
        _dragCand = _dragging = null;
        _dropped = false;
    }

    private static void PaintDragged(DragItem item, Vector2 at)
    {
        var before = Gui.Color;
        Gui.Color = new Color(1, 1, 1, 0.8f);
        Gui.DrawTexture(new Rect(at.X - 17 * S, at.Y - 17 * S, 34 * S, 34 * S), item.Icon ?? Gui.White);
        Gui.Color = before;
    }
}
