using Zq.Engine;
using Zq.Engine.UI;
using Zq.UI.Common;

namespace Zq.Boot;

// The windows of the world: one row each, in the order in which they are painted.
public sealed partial class GameScreen
{
    /// <summary>A window by its key: how it is drawn, whether it is open, and the pixels that it covered last.</summary>
    private sealed record WindowRow(string Key, Action Draw, Func<bool> Open, Func<Rect> Covers);

    /// <summary>Bottom first; a pressed or opened window moves to the end.</summary>
    private readonly List<WindowRow> _z = [];

    private void Front(string key)
    {
        var i = _z.FindIndex(row => row.Key == key);
        if (i < 0) return;
        var row = _z[i];
        _z.RemoveAt(i);
        _z.Add(row);
    }

    private void WorldGui()
    {
        ZqGui.BeginFrame();
        ZqGui.DragUpdate();
        if (Gui.Event is { Kind: GuiEventKind.MouseDown } e && _z.FindLast(row => row.Open() && row.Covers().Contains(e.Pointer)) is { } pressed) Front(pressed.Key);
        foreach (var row in _z)
        {
            row.Draw();
            if (row.Open()) _uiRects.Add(row.Covers());
        }
        ZqGui.DrawTip();
        ZqGui.DragFinish();
    }
}
