/*
 * Measures the widget layer with a screen full of overlapping windows. Create writes a skin to a
 * temporary folder, points UiTex at it and returns a delegate that advances time, clears the
 * target and runs the GuiHost. The constructor prepares the fixed texts, and OnGui draws windows,
 * icons and labels from them.
 */
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.UI;
using Zq.Sandbox.Data;
using Zq.Sandbox.Skin;
using Zq.UI.Common;

namespace Zq.Bench;

/// <summary>The load of <see cref="GuiScene"/> drawn through the game's own widgets: skin and icons by name, texts made from numbers every frame.</summary>
internal sealed class ToolkitScene : Component, IGuiPass
{
    private const int Windows = 40, Lines = 12;

    /// <summary>
    /// Entries 0, 18, 36 and so on up to 342; a shorter table gives fewer icons, and OnGui goes by
    /// the length.
    /// </summary>
    private readonly string[] _icons = [.. SampleTables.IconNames.Where((_, i) => i % 18 == 0).Take(20)];
    private readonly string[] _texts = new string[Windows * Lines];

    public static Action<int> Create(BenchScreen screen)
    {
        var folder = Directory.CreateTempSubdirectory("zq-bench").FullName;
        SampleSkin.Write(folder);
        UiTex.Dir = Path.Combine(folder, "UI");

        var scene = new Scene();
        var gui = new GuiHost(scene, screen.Device);
        new SceneObject("windows", scene: scene).Add<ToolkitScene>();
        return frame =>
        {
            Time.Advance(1 / 60f);
            screen.Device.SetTarget(null, screen.Width, screen.Height);
            screen.Device.Clear(Color.FromBytes(16, 20, 32), 1);
            gui.Run(screen.Width, screen.Height);
            // Every picture is in memory by now.
            if (frame == 1) Directory.Delete(folder, true);
        };
    }

    public ToolkitScene()
    {
        for (var i = 0; i < _texts.Length; i++)
            _texts[i] = string.Create(10, i, static (text, line) =>
            {
                for (var k = 0; k < text.Length; k++) text[k] = (char)(0x4E00 + 37 * (line * 10 + k) % 600);
            });
    }

    public void OnGui()
    {
        ZqGui.BeginFrame(Gui.ScreenWidth / 1280f);
        for (var w = 0; w < Windows; w++)
        {
            // Eight columns by five rows, overlapping by 64 across and 130 down. The last window
            // ends at 152 · 7 + 216 = 1280 and 118 · 4 + 248 = 720.
            var r = new Rect(152 * (w % 8), 118 * (w / 8), 216, 248);
            using var _ = ZqGui.Layer(this, r);
            ZqGui.Nine(r, "Windows.Windows_DF_Large_Bg", 14);
            for (var i = 0; i < _icons.Length; i++) ZqGui.Tex(r.At(8 + 20 * (i % 10), 6 + 20 * (i / 10), 20, 20), _icons[i]);
            for (var line = 0; line < Lines; line++)
                ZqGui.LabelCenter(r.At(8, 44 + 16 * line, 200, 18), $"{_texts[w * Lines + line]}{line * 7:00}", ZqGui.TextWhite);
        }
    }
}
