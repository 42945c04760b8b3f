/*
 * Creatures with an ActorView are paired here with a plate in one shared NamePlates, found by
 * object id. BuildPlates has to come first, as AddPlate does nothing while _plates is null. After
 * that TickPlates pulls alpha, text, height and colours from the living views on each tick of the
 * world, so nobody has to report a change of name or title. A plate goes when the server reports
 * its object gone, and ForgetPlates drops the rest with the world.
 */
using System.Numerics;
using Zq.Actor.Presence;
using Zq.Engine;
using Zq.State.Objects;
using Zq.UI.Hud;
using Zq.World.Map;
using Zq.World.Render;

namespace Zq.Boot;

// Gives every creature its name plate, and keeps it true.
public sealed partial class GameScreen
{
    /// <summary>Between these distances other players' names fade, whatever the display tier.</summary>
    private const float PlayerNamesFade = 900, PlayerNamesEnd = 1100;

    /// <summary>From a rider's feet: enough for the tallest race.</summary>
    private const float RiderNameHeight = 56;

    private readonly Dictionary<int, NamePlates.Plate> _plateOf = [];
    private NamePlates? _plates;

    /// <summary>
    /// Needs the streamer in _world, whose HeightUnder becomes the plates' ground, and must itself
    /// precede BuildProps, which hands _plates to the ground items.
    /// </summary>
    private void BuildPlates()
    {
        _plates = Make("名字牌").Add<NamePlates>();
        (_plates.Cam, _plates.WallMask) = (_cam, 1u << StaticLod.GroundLayer);
        _plates.Ground = _world!.HeightUnder;
        Make("名字贴片").Add<NameMarks>().Plates = _plates;
        S.World.Disappeared += RemovePlate;
        // An id without a plate yields null, which clears the selection.
        S.Target.Changed += id => _plates?.Selected = _plateOf.GetValueOrDefault(id);
    }

    private void AddPlate(ActorView view)
    {
        if (_plates == null) return;
        var o = view.Obj;
        RemovePlate(o.ObjectId);   // that of an earlier view, which is gone
        var plate = _plateOf[o.ObjectId] = _plates.Add(view.Object, Label(o), PlateHeight(view));
        if (o == S.World.Me) (plate.Color, _plates.Own) = (OwnName, plate);
        else if (o is NpcObject npc) Describe(plate, npc);
        // The target may have been chosen before its view existed; Target.Changed will not fire
        // again for it.
        if (o.ObjectId == S.Target.MyTargetId) _plates.Selected = plate;
    }

    /// <summary>A rider's figure is lifted onto his mount; the height that the server gives him need not reach above his head.</summary>
    private static float PlateHeight(ActorView view)
    {
        // A collision height of 23 gives 60; 5 would give 24 and is raised to 26, 130 would give
        // 274 and is cut to 260.
        var height = Math.Clamp(2 * view.Obj.CollisionHeight + 14, 26, 260);
        // With the figure lifted by 30, the rider's plate stands at 86 rather than 60. No Lod, or
        // no lift, leaves the first height.
        return view.Lod?.Object.LocalPosition.Y is > 0 and var saddle ? MathF.Max(height, saddle + RiderNameHeight) : height;
    }

    private void RemovePlate(int objectId)
    {
        if (_plateOf.Remove(objectId, out var plate)) _plates?.Remove(plate);
    }

    private void TickPlates()
    {
        var (eye, reach) = (_cam.Object.Position, DisplayTiers.Current.CharName);
        foreach (var (id, plate) in _plateOf)
        {
            if (!_dir!.Views.TryGetValue(id, out var view)) continue;
            var distance = Vector3.Distance(eye, view.Object.Position);
            // The Lod's own alpha wins. Without one the name fades round the tier's reach: for
            // 1000, from 900 to 1100.
            plate.Alpha = view.Lod?.NameAlpha ?? NamePlates.FadeOut(distance, 0.9f * reach, 1.1f * reach);
            if (plate.Alpha > 0) plate.Text = Label(view.Obj);
            plate.Height = PlateHeight(view);
            if (view.Obj is NpcObject npc) Describe(plate, npc);
            if (view.Obj is not PlayerObject player) continue;
            if (player == S.World.Me && S.Screen.Observing) plate.Alpha = 0;
            // The selected player escapes this shorter fade, but not the alpha from above, since
            // the smaller of the two counts.
            if (player != S.World.Me && plate != _plates!.Selected)
                plate.Alpha = MathF.Min(plate.Alpha, NamePlates.FadeOut(distance, PlayerNamesFade, PlayerNamesEnd));
            // A hidden plate keeps its old look and is brought up to date in the tick that shows
            // it again.
            if (plate.Alpha > 0) Describe(plate, player);
        }
    }

    private static void Describe(NamePlates.Plate plate, NpcObject npc) =>
        (plate.Color, plate.Scale) = npc.Attackable ? (new Color(1, 0.85f, 0.85f), 1) : (new Color(0.85f, 0.95f, 1), 1.33f);

    private void Describe(NamePlates.Plate plate, PlayerObject player)
    {
        plate.Color = NameTint(player);
        plate.Box = plate.TopToLast = player.StoreOpen;
        plate.Scale = player.StoreOpen ? 1.5f : 1;
        if (player.StoreOpen) plate.TopColor = StoreTint(player);
        else plate.TopColor = player != S.World.Me && player.Title != "" ? Bgr(player.TitleColor) : null;
    }

    private void ForgetPlates()
    {
        // The plates' scene objects are destroyed through _made; here only the references go,
        // which also turns the handler on S.Target into a no-op.
        _plates = null;
        _plateOf.Clear();
    }
}
