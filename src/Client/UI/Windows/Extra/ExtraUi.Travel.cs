/*
 * Shows the airship's destinations and the town map as rows of text; tapping a destination
 * requests the teleport and closes its panel.
 */
using Zq.State;
using Zq.State.Vehicles;

namespace Zq.UI.Windows;

// The airship's destinations and the town map.
public sealed partial class ExtraUi
{
    private void DrawAirTeleport(Panel panel, GameSession s)
    {
        using var w = Win(panel, 280, 260);
        if (!w.Shown) return;
        var places = s.Vehicles.Teleports;
        foreach (var place in places) Row($"目的地 {place.Index}　燃料 {place.Fuel}　({place.X},{place.Y})");
        var tapped = List(w.Content, _rows, ref panel.Scroll);
        if (tapped < 0) return;
        // Rows were added in the order of places to an empty _rows, so the tapped row is also the
        // position in places. The request carries the place's own Index instead.
        VehicleRequests.AirTeleport(s, places[tapped].Index);
        Close(AirKey);
    }

    private void DrawTownMap(Panel panel, GameSession s)
    {
        Row($"地图：{s.Screen.TownMapTexture}");
        Row($"位置：{s.Screen.TownMapX}, {s.Screen.TownMapY}");
        Row("（手机版先显示文字，地图图档之后接）");
        DrawRows(panel, _rows);
    }
}
