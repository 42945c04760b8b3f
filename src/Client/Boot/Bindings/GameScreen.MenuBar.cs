/*
 * Rebuilds the system menu and wires it together with the menu bar. Both ask for their state
 * through callbacks that read the current fields, so a lit button follows its window's Open flag,
 * and picks go to MenuPick and SystemPick.
 */
using Zq.World.Render;

namespace Zq.Boot;

// The menu bar and the system menu.
public sealed partial class GameScreen
{
    private void WireMenuBar()
    {
        // The old Open flag is carried over, so wiring again doesn't shut the menu.
        _sysWnd = new() { Open = _sysWnd.Open };

        // what they ask
        _menu.IsOn = key => key switch
        {
            "Character" => _stWnd.Open,
            "Inventory" => _invWnd.Open,
            "Action" => _actWnd.Open,
            "Skill" => _skWnd.Open,
            "Quest" => _questWnd.Open,
            "Clan" => _clanWnd.Open,
            "Map" => _mapWnd.Open,
            "SystemMenu" => _sysWnd.Open,
            _ => false,
        };
        _sysWnd.Extra = key => key switch
        {
            "Option" => DisplayTiers.Current.Name,
            "Debug" => _showDebug ? "开" : "关",
            _ => null,
        };

        // what they send
        _menu.OnPick = MenuPick;
        _sysWnd.OnPick = SystemPick;
    }
}
