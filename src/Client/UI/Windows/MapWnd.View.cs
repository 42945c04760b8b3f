/*
 * Moves the map under the pointer and paints the part of the world round _center. Each call of
 * DrawView handles the event first; a painting pass then derives a Lens from _center and _zoom and
 * uses it to place pictures and marks alike. Later drawing covers earlier: the world, then a town
 * picture or the NPCs, then the party, then the player's arrow. Dragging clears _follow, which
 * would otherwise pull _center back to the player at the next pass.
 */
using System.Numerics;
using Zq.Engine;
using Zq.Engine.UI;
using Zq.UI.Common;

namespace Zq.UI.Windows;

// The view into the map: panning, zooming, pictures and marks. The world's y grows downwards.
public sealed partial class MapWnd
{
    /// <summary>The zoom steps from which more is shown.</summary>
    private const int PartyNameZoom = 2, NpcZoom = 3, TownZoom = 4;

    /// <summary>World units to a layout unit.</summary>
    public static readonly float[] Zooms = [800, 400, 200, 100, 50, 20];

    /// <summary>
    /// An index into Zooms, changed only through Zoom, which keeps it within the array.
    /// </summary>
    private int _zoom = 2;
    private Hold _pan;
    /// <summary>
    /// Moves on with each drag step, so that a step adds only what is new since the last one.
    /// </summary>
    private Vector2 _dragFrom;
    private bool _dragging;

    /// <summary>Where things of the world lie in a view, measured from its corner.</summary>
    private readonly record struct Lens(Vector2 Origin, float Upp)
    {
        /// <summary>
        /// The distance from the corner in world units, divided by the units to a layout unit: 4000
        /// units to the right at a zoom of 200 is 20.
        /// </summary>
        public Vector2 Of(Pt mark) => (new Vector2(mark.X, mark.Y) - Origin) / Upp;

        public Rect Of(Rect world) => new((world.X - Origin.X) / Upp, (world.Y - Origin.Y) / Upp, world.W / Upp, world.H / Upp);
    }

    private void DrawView(Rect view, Pt? me)
    {
        // Comes before the painting check, as presses, drags and the wheel arrive in events of
        // their own.
        PanAndZoom(ZqGui.Scr(view), Gui.Event!);
        if (!ZqGui.Painting) return;
        using var clip = Gui.BeginGroup(ZqGui.Scr(view));
        var inside = new Rect(0, 0, view.W, view.H);
        // Half the view in world units is taken off the centre. A view 327 high at 20 units a step
        // reaches 163.5 * 20 = 3270 units up and down from _center.
        var lens = new Lens(_center - new Vector2(view.W, view.H) / 2 * Zooms[_zoom], Zooms[_zoom]);

        ZqGui.Fill(inside, new Color(0.8f, 0.78f, 0.7f));
        DrawPicture(WorldMap, lens.Of(WorldArea));
        // Stays false until a town's picture can be drawn, and the NPCs are shown meanwhile.
        var town = _zoom >= TownZoom && DrawTown(lens);
        if (!town && _zoom >= NpcZoom) DrawNpcs(lens, inside);
        DrawParty(lens);
        if (me is { } at) DrawArrow(lens.Of(at), at.Heading);
    }

    private void PanAndZoom(Rect pixels, GuiEvent e)
    {
        if (e.Kind == GuiEventKind.MouseDown && ZqGui.Over(pixels))
        {
            _pan.Take(WN, e);
            (_dragFrom, _dragging) = (e.Pointer, false);
        }
        else if (e.Kind == GuiEventKind.MouseDrag && _pan.Has(WN, e) && (_dragging || Vector2.Distance(e.Pointer, _dragFrom) > 6 * ZqGui.S))
        {
            // The first step covers the whole way from the press, including the 6 layout units
            // that had to be passed, so the grabbed spot stays under the pointer.
            _center -= (e.Pointer - _dragFrom) * Zooms[_zoom] / ZqGui.S;
            (_dragFrom, _dragging, _follow) = (e.Pointer, true, false);
            e.Use();
        }
        else if (e.Kind == GuiEventKind.ScrollWheel && ZqGui.Over(pixels))
        {
            // A negative wheel step zooms in. The middle of the view stays where it is, not the
            // spot under the pointer.
            Zoom(e.Delta.Y < 0 ? 1 : -1);
            e.Use();
        }
        else if (e.RawKind == GuiEventKind.MouseUp) _pan.Drop();
    }

    private void Zoom(int steps) => _zoom = Math.Clamp(_zoom + steps, 0, Zooms.Length - 1);

    private void DrawZoom(Rect view)
    {
        if (ZqGui.Button(view.At(view.W - 34, view.H - 66, 28, 28), "＋")) Zoom(1);
        if (ZqGui.Button(view.At(view.W - 34, view.H - 34, 28, 28), "－")) Zoom(-1);
    }

    // ---- pictures ----

    private bool DrawPicture(string name, Rect r)
    {
        if (_tex.Get(Dir, name) is not { } picture) return false;
        Gui.DrawTexture(ZqGui.Scr(r), picture, blend: false);
        return true;
    }

    private bool DrawTown(Lens lens)
    {
        // Tests the view's centre, so panning away from a town drops its picture even if the
        // player stands there.
        foreach (var town in TownMaps)
            if (town.Holds(_center) && DrawPicture(town.File, lens.Of(town.Area))) return true;
        return false;
    }

    // ---- marks ----

    private void DrawNpcs(Lens lens, Rect inside)
    {
        var marks = Npcs();
        for (var i = 0; i < marks.Count; i++)
        {
            var at = lens.Of(marks[i]);
            // 40 is half the width of a name's box. A mark 10 above the view still shows its name,
            // which runs from -8 to 4.
            if (at.X < -40 || at.X > inside.W + 40 || at.Y < -10 || at.Y > inside.H + 10) continue;
            Dot(at, 4, new Color(1, 0.85f, 0.3f));
            if (_zoom >= TownZoom) ZqGui.Center(new Rect(at.X - 40, at.Y + 2, 80, 12), marks[i].Name, new Color(1, 0.92f, 0.6f));
        }
    }

    private void DrawParty(Lens lens)
    {
        var marks = Party();
        for (var i = 0; i < marks.Count; i++)
        {
            // Not tested against the view; what lies outside is cut off by the group that DrawView
            // opened.
            var at = lens.Of(marks[i]);
            Dot(at, 6, new Color(0.35f, 0.7f, 1));
            if (_zoom >= PartyNameZoom) ZqGui.Center(new Rect(at.X - 40, at.Y + 3, 80, 12), marks[i].Name, new Color(0.7f, 0.85f, 1));
        }
    }

    private static void Dot(Vector2 at, float size, Color color)
    {
        var r = new Rect(at.X - size / 2, at.Y - size / 2, size, size);
        // A dark edge one unit wide, so a dot of 4 covers 6 by 6 in all.
        ZqGui.Fill(r.Inset(-1), new Color(0, 0, 0, 0.7f));
        ZqGui.Fill(r, color);
    }

    /// <summary>The glyph points up, a heading of 0 along x.</summary>
    private static void DrawArrow(Vector2 at, int heading)
    {
        var upright = Gui.Matrix;
        // A quarter turn is added because the glyph points up while heading 0 means right. 32768
        // gives 180 + 90 = 270 degrees, which points left.
        Gui.RotateAround((heading & 0xFFFF) * 360f / 65536 + 90, at * ZqGui.S);
        ZqGui.LabelCenter(new Rect(at.X - 10, at.Y - 10, 20, 20), "▲", new Color(1, 0.82f, 0.25f));
        // Without this, later drawing would stay rotated.
        Gui.Matrix = upright;
    }
}
