/*
 * Builds the row of people for the current race and keeps track of the chosen one. BuildShows is a
 * routine that the lobby's Tick moves on by one step a call; it gives each person a holder under
 * _row and lets Dress put the model in. Selected is an index into _shows, and together with Zoom
 * it decides which pose the camera heads for. ClearShows ends the row, and Deselect has to come
 * before it, because Chosen reads _shows without checking the range.
 */
using System.Numerics;
using Zq.Actor.Model;
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Map;

namespace Zq.Boot;

// The people on show, and the one who is chosen.
public sealed partial class CreateLobby
{
    private const int Nearest = 2;

    /// <summary>How near a tap must come, as a share of the screen's height.</summary>
    private const float TapReach = 0.08f;

    /// <summary>
    /// Heights above a holder's position; HitShow tries them all, so that a tap on the legs counts
    /// as well as one on the head.
    /// </summary>
    private static readonly float[] TapHeights = [10, 30, 50];

    /// <param name="BaseYaw">65,536 a turn.</param>
    private sealed record Show(int Type, int Sex, string Key, object? Def, SceneObject Holder, float BaseYaw)
    {
        public CharacterRig? Rig;

        /// <summary>Degrees that the player has added.</summary>
        public float Turn;
    }

    private readonly List<Show> _shows = [];
    private SceneObject? _row;
    private IEnumerator<object?>? _showSteps;

    /// <summary>−1 for nobody.</summary>
    public int Selected { get; private set; } = -1;

    /// <summary>0 shows the row, 1 the chosen one, 2 his face.</summary>
    public int Zoom { get; private set; }

    public SceneObject? SelectedHolder => Chosen?.Holder;

    private Show? Chosen => Selected < 0 ? null : _shows[Selected];

    /// <summary>
    /// An index outside the row, such as −1, gives 0, which is also a real type.
    /// </summary>
    public int ShowType(int i) => _shows.ElementAtOrDefault(i)?.Type ?? 0;
    public int ShowSex(int i) => _shows.ElementAtOrDefault(i)?.Sex ?? 0;

    /// <summary>The last of that type and sex, or else the first of that sex.</summary>
    public void Select(int type, int sex)
    {
        // In a row of types 0, 1, 1 of the wanted sex, type 1 ends at index 2, and an unknown type
        // stays at index 0.
        var found = -1;
        for (var i = 0; i < _shows.Count; i++)
            if (_shows[i].Sex == sex && (_shows[i].Type == type || found < 0)) found = i;
        // Choosing the same person again leaves the zoom where the player put it.
        if (found != Selected) (Selected, Zoom) = (found, found < 0 ? 0 : Nearest);
    }

    public void Deselect() => (Selected, Zoom) = (-1, 0);

    public void SetLook(int hair, int color, int face)
    {
        if (Chosen is { } show) ArmorModels.SetLook(show.Rig, show.Key, hair, color, face);
    }

    public void ZoomIn()
    {
        if (Chosen != null) Zoom = Math.Min(Zoom + 1, Nearest);
    }

    public void ZoomOut()
    {
        if (Chosen != null) Zoom = Math.Max(Zoom - 1, 0);
    }

    public void Turn(float degrees)
    {
        if (Chosen is not { } show) return;
        show.Turn += degrees;
        // Worked out anew from the base yaw and the sum of all turns, so rounding doesn't build up
        // in the holder.
        show.Holder.Rotation = LobbyView.UnitRot(0, show.BaseYaw, 0) * Rotations.Turn(0, show.Turn);
    }

    /// <summary>Who stands at a point of the screen (pixels from the top left); −1 for nobody.</summary>
    public int HitShow(Camera? camera, Vector2 point)
    {
        if (camera == null) return -1;
        var height = camera.TargetSize.Y;
        // The reach is the first limit, and each hit tightens it: on a screen 1000 pixels high a
        // tap has to come within 80 pixels, and then the nearest person wins.
        var (hit, least) = (-1, TapReach * height);
        for (var i = 0; i < _shows.Count; i++)
            foreach (var up in TapHeights)
            {
                var seen = camera.WorldToScreen(_shows[i].Holder.Position + new Vector3(0, up, 0));
                // WorldToScreen counts y from the bottom, the tap from the top.
                var distance = Vector2.Distance(new Vector2(seen.X, height - seen.Y), point);
                // Points behind the camera have no positive Z and are left out.
                if (seen.Z > 0 && distance < least) (hit, least) = (i, distance);
            }
        return hit;
    }

    /// <summary>One a step.</summary>
    private IEnumerator<object?> BuildShows(Dictionary<string, object?> race)
    {
        _row = new SceneObject("建角展示角色");
        if (MiniJson.A(race, "chars") is not { } chars) yield break;
        foreach (var def in chars.OfType<Dictionary<string, object?>>())
        {
            var (type, sex, yaw) = (MiniJson.I(def, "type"), MiniJson.I(def, "sex"), (float)MiniJson.D(def, "yaw"));
            var holder = new SceneObject($"展示 {RaceModels.RaceName(Race)} {(type == 0 ? "战士" : "法师")}{(sex == 1 ? "女" : "男")}", _row);
            (holder.Position, holder.Rotation) = (LobbyView.PlaceOf(def), LobbyView.UnitRot(0, yaw, 0));
            var show = new Show(type, sex, RaceModels.Key(Race, sex, ClassFor(Race, type, sex)), def, holder, yaw);
            // Waits a frame at a time while the model's data is read, instead of halting the game
            // in Dress.
            for (var reading = RaceModels.Prefetch(show.Key); !reading.IsCompleted;) yield return null;
            Dress(show);
            _shows.Add(show);
            yield return null;
        }
        Log.Info($"[建角大厅] {RaceModels.RaceName(Race)}：展示角色 {_shows.Count} 个");
    }

    /// <summary>
    /// Also called for people already in the row when new data arrives: the holder stays, and with
    /// it place, turn and selection.
    /// </summary>
    private static void Dress(Show show)
    {
        Empty(show);
        int[] items = [.. (MiniJson.A(show.Def, "items") ?? []).Select(item => (int)LobbyView.F(item))];
        try
        {
            show.Rig = RaceModels.Preview(show.Key, show.Holder, MiniJson.I(show.Def, "r"), MiniJson.I(show.Def, "l"), items);
        }
        catch (Exception e)
        {
            Log.Warning($"[建角大厅] {show.Key} 展示角色出错：{e.Message}");
            // Clears what a failed build has left behind. The person stays in the row without a
            // model, so the indices still fit.
            Empty(show);
        }
    }

    /// <summary>
    /// Looks at the first child again after each Destroy, so it relies on Destroy taking the child
    /// out of Children at once.
    /// </summary>
    private static void Empty(Show show)
    {
        show.Rig = null;
        while (show.Holder.Children is [var child, ..]) child.Destroy();
    }

    /// <summary>
    /// The holders hang under _row and go with it. Dropping the routine matters too: if it ran on,
    /// it would add people of the old race to the new row.
    /// </summary>
    private void ClearShows()
    {
        _row?.Destroy();
        (_row, _showSteps) = (null, null);
        _shows.Clear();
    }
}
