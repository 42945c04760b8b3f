/*
 * Keeps a marker object and, if Plates is set, a name plate for each item on the ground, in a
 * dictionary that follows the session's Added and Removed events. Plates must be set before Init,
 * which already adds the items lying there. AfterUpdate switches markers on and off by their
 * distance from the camera; Fill and Pick both skip those switched off.
 */
using System.Numerics;
using Zq.Data.Zqtext;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.State;
using Zq.State.Items;
using Zq.UI.Common;
using Zq.UI.Hud;
using Zq.World.Coords;

namespace Zq.Boot;

/// <summary>Items on the ground have no model: each is its icon, afloat and turned to the camera, under its name.</summary>
public sealed class GroundItemsView : QuadRenderer, IAfterUpdate
{
    /// <summary>Where the name has faded; the icon is seen a fifth further.</summary>
    private const float ShowDist = 900;

    /// <summary>
    /// Lift is 8.4, just over half of Size, so an upright icon's lower edge hangs 1.4 above the
    /// item's point.
    /// </summary>
    private const float Size = 14, Lift = 0.6f * Size;

    public Camera? Cam;
    public NamePlates? Plates;

    /// <summary>
    /// Look holds the icon's texture for one item, so that all views can share a single Material.
    /// </summary>
    private sealed record View(GroundItem Item, SceneObject Go, NamePlates.Plate? Plate, PropertyBlock Look);

    private readonly Dictionary<int, View> _views = [];
    private GameSession? _s;

    public override int Order => FrameOrder.GroundItems;

    public void Init(GameSession s)
    {
        _s = s;
        Material = new Material("Engine/Sprite", "地上物品");
        s.Ground.Added += Add;
        s.Ground.Removed += Remove;
        // Items that were there before the subscription get their markers here.
        foreach (var item in s.Ground.All.Values) Add(item);
    }

    protected override void OnDestroyed()
    {
        _s?.Ground.Added -= Add;
        _s?.Ground.Removed -= Remove;
    }

    private void Add(GroundItem item)
    {
        // If the id is known already, its old marker and plate must go first: overwriting the
        // entry would leave them in the scene with nothing to remove them.
        Remove(item.ObjectId);
        var marker = new SceneObject("地上物品 " + item.ItemId, Object) { Position = WorldCoords.ToScene(item.X, item.Y, item.Z) + Lift * Vector3.UnitY };
        var plate = Plates?.Add(marker, Label(item), Lift);
        if (plate != null) (plate.Color, plate.Scale) = (new Color(1, 0.93f, 0.6f), 0.8f);
        _views[item.ObjectId] = new View(item, marker, plate, new PropertyBlock());
    }

    private void Remove(int objectId)
    {
        // An unknown id does nothing, which Add relies on for new items.
        if (!_views.Remove(objectId, out var view)) return;
        if (view.Plate != null) Plates?.Remove(view.Plate);
        view.Go.Destroy();
    }

    public void AfterUpdate()
    {
        if (Cam == null) return;
        foreach (var view in _views.Values)
        {
            var distance = Vector3.Distance(Cam.Object.Position, view.Go.Position);
            // Icons show to 1080 units, names fade between 630 and 900.
            view.Go.Active = distance < 1.2f * ShowDist;
            if (view.Plate is not { } plate) continue;
            plate.Alpha = NamePlates.FadeOut(distance, 0.7f * ShowDist, ShowDist);
            // Made anew while the name is visible, so a changed count shows.
            if (plate.Alpha > 0) plate.Text = Label(view.Item);
        }
    }

    private static string Label(GroundItem item)
    {
        var name = Texts.ItemName(Names.Item, item.ItemId);
        return item is { Stackable: true, Count: > 1 } ? Texts.Of($"{name} ×{item.Count:N0}") : name;
    }

    protected override void Fill(Quads quads)
    {
        if (Cam == null) return;
        foreach (var (item, marker, _, look) in _views.Values)
        {
            if (!marker.Active) continue;
            look.SetTexture(Material.MainTextureId, UiTex.ItemIcon(item.ItemId));   // its pack may come late
            quads.Picture(Material!, Sheet.Facing(marker.Position, Cam.Object.Rotation, Size), new Rect(-0.5f, -0.5f, 1, 1), Color.White, overrides: look);
        }
    }

    /// <summary>The nearest item whose icon or name is at the point (pixels from the bottom left); 0 for none.</summary>
    /// <param name="pad">Pixels that an icon reaches from its middle at least.</param>
    public int Pick(Vector2 at, float pad)
    {
        if (Cam == null) return 0;
        var (picked, nearest) = (0, float.MaxValue);
        foreach (var (id, view) in _views)
        {
            var p = Cam.WorldToScreen(view.Go.Position);
            if (!view.Go.Active || p.Z <= 0 || p.Z >= nearest) continue;
            // Half the icon's width on screen, measured along the camera's right; a distant, tiny
            // icon still gets pad pixels.
            var reach = MathF.Max(MathF.Abs(Cam.WorldToScreen(view.Go.Position + Cam.Object.Right * Size / 2).X - p.X), pad);
            var onIcon = MathF.Abs(at.X - p.X) <= reach && MathF.Abs(at.Y - p.Y) <= reach;
            // The plate's rectangle counts from the top left, so Y is flipped: at height 1080,
            // 1000 becomes 80.
            if (onIcon || view.Plate?.ScreenRect?.Contains(at with { Y = Cam.TargetSize.Y - at.Y }) == true) (picked, nearest) = (id, p.Z);
        }
        return picked;
    }
}
