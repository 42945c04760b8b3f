/*
 * Handles the pointer over the map and paints what lies in view. DrawView lets PanAndZoom change
 * _center and _zoom on every event, then goes on only when painting. It builds a Lens from the
 * two, which turns world units into layout units from the view's corner, and ZqGui.Scr makes
 * pixels of those. Painting runs from back to front: world picture, town picture, dots, names, and
 * last the player's arrow. _center and _follow are shared with the rest of the window, which
 * settles them before the view is drawn.
 */
using System.Numerics;
using Zq.Engine;
using Zq.Engine.UI;
using Zq.UI.Common;
using Zq.UI.Hud;

namespace Zq.UI.Windows;

// The view into the map: panning, zooming, pictures and marks. The world's y grows downwards.
public sealed partial class MapWnd
{
    /// <summary>The zoom steps from which more is shown.</summary>
    private const int PartyNameZoom = 2, NpcZoom = 3, TownZoom = 4;

    private const float NameH = 12;

    /// <summary>World units to a layout unit.</summary>
    public static readonly float[] Zooms = [800, 400, 200, 100, 50, 20];

    /// <summary>
    /// The boxes taken by names in the current painting; DrawMarks empties it each time.
    /// </summary>
    private readonly TakenPlaces _written = new(mostCover: 0);
    /// <summary>
    /// An index into Zooms, where a higher one is closer. 2 means 200 world units to a layout unit.
    /// </summary>
    private int _zoom = 2;
    private Hold _pan;
    /// <summary>
    /// The pointer in pixels at the press, then at the last drag step that moved the map.
    /// </summary>
    private Vector2 _dragFrom;
    private bool _dragging;

    /// <summary>Where things of the world lie in a view, measured from its corner.</summary>
    private readonly record struct Lens(Vector2 Origin, float Upp)
    {
        public Vector2 Of(Pt mark) => (new Vector2(mark.X, mark.Y) - Origin) / Upp;

        public Rect Of(Rect world) => new((world.X - Origin.X) / Upp, (world.Y - Origin.Y) / Upp, world.W / Upp, world.H / Upp);
    }

    private void DrawView(Rect view, Pt? me)
    {
        PanAndZoom(ZqGui.Scr(view), Gui.Event!);
        if (!ZqGui.Painting) return;
        using var clip = Gui.BeginGroup(ZqGui.Scr(view));
        var inside = new Rect(0, 0, view.W, view.H);
        // The origin is the world point at the view's corner. With a view 326 wide, _center.X
        // 83400 and 200 units a step, it is 83400 - 163 * 200 = 50800, so a mark at 83400 lands at
        // 163, the middle.
        var lens = new Lens(_center - new Vector2(view.W, view.H) / 2 * Zooms[_zoom], Zooms[_zoom]);

        ZqGui.Fill(inside, new Color(0.8f, 0.78f, 0.7f));
        DrawPicture(WorldMap, lens.Of(WorldArea), inside);
        // False as well while the town's picture is still being read, so the NPCs stay on the map
        // until it can be drawn.
        var town = _zoom >= TownZoom && DrawTown(lens, inside);
        DrawMarks(lens, inside, !town && _zoom >= NpcZoom ? Npcs() : [], Party(), me);
        if (me is { } at) DrawArrow(lens.Of(at), at.Heading);
    }

    private void PanAndZoom(Rect pixels, GuiEvent e)
    {
        if (e.Kind == GuiEventKind.MouseDown && ZqGui.Over(pixels))
        {
            // The press only takes hold. Nothing moves until the pointer is more than 6 layout
            // units away, so a shaky click doesn't stop the map from following the player.
            _pan.Take(WN, e);
            (_dragFrom, _dragging) = (e.Pointer, false);
        }
        else if (e.Kind == GuiEventKind.MouseDrag && _pan.Has(WN, e) && (_dragging || Vector2.Distance(e.Pointer, _dragFrom) > 6 * ZqGui.S))
        {
            // Subtracted, so that the picture goes along with the pointer. Pixels / S are layout
            // units, times the zoom world units: at S 1 and 200 units a step, 10 pixels to the
            // right lower _center.X by 2000.
            _center -= (e.Pointer - _dragFrom) * Zooms[_zoom] / ZqGui.S;
            (_dragFrom, _dragging, _follow) = (e.Pointer, true, false);
            e.Use();
        }
        else if (e.Kind == GuiEventKind.ScrollWheel && ZqGui.Over(pixels))
        {
            Zoom(e.Delta.Y < 0 ? 1 : -1);
            e.Use();
        }
        else if (e.RawKind == GuiEventKind.MouseUp) _pan.Drop();
    }

    private void Zoom(int steps) => _zoom = Math.Clamp(_zoom + steps, 0, Zooms.Length - 1);

    private void DrawZoom(Rect view)
    {
        if (ZqGui.Button(view.At(view.W - 34, view.H - 66, 28, 28), "＋", rapid: true)) Zoom(1);
        if (ZqGui.Button(view.At(view.W - 34, view.H - 34, 28, 28), "－", rapid: true)) Zoom(-1);
    }

    // ---- pictures ----

    /// <summary>Decoded, they take over 100 MB.</summary>
    public void ForgetPictures() => _tex.Clear();

    private bool DrawPicture(string name, Rect r, Rect inside)
    {
        // Asked again at each painting, so a picture appears by itself once its worker is done.
        if (_tex.Get(Dir, name) is not { } picture) return false;
        picture.Draw(ZqGui.Scr(r), ZqGui.Scr(inside));
        return true;
    }

    private bool DrawTown(Lens lens, Rect inside)
    {
        // Chosen by the middle of the view, not by where the player stands; the first that can be
        // drawn wins.
        foreach (var town in TownMaps)
            if (town.Holds(_center) && DrawPicture(town.File, lens.Of(town.Area), inside)) return true;
        return false;
    }

    // ---- marks ----

    /// <summary>All dots lie under all names. Of names that would cover each other only the first is written, the party's before any.</summary>
    private void DrawMarks(Lens lens, Rect inside, IReadOnlyList<Pt> npcs, IReadOnlyList<Pt> party, Pt? me)
    {
        // Wider than the view, so that a mark just outside still shows the part of its name that
        // reaches in.
        var near = new Rect(-40, -10, inside.W + 80, inside.H + 20);
        for (var i = 0; i < npcs.Count; i++)
            if (near.Contains(lens.Of(npcs[i]))) Dot(lens.Of(npcs[i]), 4, new Color(1, 0.85f, 0.3f));
        for (var i = 0; i < party.Count; i++) Dot(lens.Of(party[i]), 6, new Color(0.35f, 0.7f, 1));

        _written.Clear(new Vector2(inside.W, inside.H), NameH);
        if (_zoom < PartyNameZoom) return;
        for (var i = 0; i < party.Count; i++) Name(lens.Of(party[i]), 3, party[i].Name, new Color(0.7f, 0.85f, 1));
        if (_zoom < TownZoom) return;
        // A box of 12 by 12 round the player keeps NPC names off the arrow. The party's names are
        // written before it and may lie there.
        if (me is { } arrow) _written.Add(new Rect(lens.Of(arrow).X, lens.Of(arrow).Y, 0, 0).Inset(-6));
        for (var i = 0; i < npcs.Count; i++)
            if (near.Contains(lens.Of(npcs[i]))) Name(lens.Of(npcs[i]), 2, npcs[i].Name, new Color(1, 0.92f, 0.6f));
    }

    private void Name(Vector2 at, float below, string name, Color color)
    {
        var width = ZqGui.LabelWidth(name);
        var letters = new Rect(at.X - width / 2, at.Y + below, width, NameH);
        // An empty name takes no place, so it can't keep a later one from being written.
        if (name.Length == 0 || _written.Covers(letters)) return;
        _written.Add(letters);
        ZqGui.Fill(letters, new Color(0, 0, 0, 0.5f));   // pale letters on a pale picture, among dots of their own colour
        ZqGui.Center(letters, name, color);
    }

    private static void Dot(Vector2 at, float size, Color color)
    {
        var r = new Rect(at.X - size / 2, at.Y - size / 2, size, size);
        ZqGui.Fill(r.Inset(-1), new Color(0, 0, 0, 0.7f));
        ZqGui.Fill(r, color);
    }

    /// <summary>The glyph points up, a heading of 0 along x.</summary>
    private static void DrawArrow(Vector2 at, int heading)
    {
        // Kept and put back at the end, or all that is drawn afterwards would be turned too.
        var upright = Gui.Matrix;
        // The mask brings any heading, negative ones too, into a single turn. 16384 gives 90 + 90
        // = 180 degrees, so the arrow points down, along growing y. The pivot is in pixels, hence
        // the factor S.
        Gui.RotateAround((heading & 0xFFFF) * 360f / 65536 + 90, at * ZqGui.S);
        var box = new Rect(at.X - 10, at.Y - 10, 20, 20);
        // Outlined, or it would be lost among the NPCs' dots.
        foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(-1, -1), (1, -1), (-1, 1), (1, 1), (0, -2)]) ZqGui.LabelCenter(box.Moved(x, y), "▲", Color.Black);
        ZqGui.LabelCenter(box, "▲", new Color(1, 0.82f, 0.25f));
        Gui.Matrix = upright;
    }
}
