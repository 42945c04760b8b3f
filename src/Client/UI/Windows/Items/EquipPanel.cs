using System.Numerics;
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using Zq.Engine.UI;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>
/// What a character of the list wears, around its picture. <see cref="Spread"/> widens the middle for a larger picture;
/// the skin's pictures are then widened to fit.
/// </summary>
public static class EquipPanel
{
    internal const int SkinW = 211, SkinH = 373;
    internal const string Background = "InventoryWnd.Inventory_DF_EquipBg", Overlay = "InventoryWnd.Inventory_DF_EquipSlot";

    public readonly record struct Cell(float X, float Y, float W, float H, int Slot);

    public static readonly Cell[] Slots =
    [
        new(7, 8, 36, 36, 1), new(7, 47, 36, 36, 6), new(7, 86, 36, 36, 11), new(7, 125, 36, 36, 10), new(7, 164, 36, 36, 12),
        new(7, 204, 36, 36, 23), new(7, 244, 36, 36, 0), new(7, 283, 36, 36, 24), new(7, 323, 36, 36, 5),
        new(161, 8, 36, 36, 2), new(161, 47, 36, 36, 3), new(161, 86, 36, 36, 8), new(161, 125, 36, 36, 9), new(161, 165, 36, 36, 4),
        new(161, 205, 36, 36, 13), new(161, 244, 36, 36, 14), new(161, 283, 36, 36, 16), new(161, 323, 36, 36, 7), new(111, 323, 36, 36, 15),
        new(57, 323, 17, 18, 17), new(74, 323, 17, 18, 18), new(91, 323, 18, 18, 19),
        new(57, 341, 17, 18, 20), new(74, 341, 17, 18, 21), new(91, 341, 18, 18, 22),
    ];

    /// <summary>Position in a list character's equipment to the slot that shows it; the first item of a slot counts.</summary>
    public static readonly int[] OrderToSlot = [0, 8, 9, 4, 13, 14, 1, 5, 7, 10, 6, 11, 12, 23, 5, 2, 3, 16, 15, 17, 18, 19, 20, 21, 22, 24];

    private static readonly Dictionary<(string, int), Texture> Composites = [];
    private static int _held;

    /// <summary>Extra width on each side of the picture.</summary>
    public static float Spread;

    /// <summary>Weapons that fill the left hand too.</summary>
    public static Func<int, bool> TwoHanded = _ => false;

    static EquipPanel() => DataCaches.Register(all: ForgetComposites);

    public static float W => SkinW + 2 * Spread;

    /// <summary>Height that a whole body fills in the picture.</summary>
    public static float BodyH => 178 + 1.1f * Spread;

    public static Rect ModelArea => Spread <= 0 ? new Rect(45, 14, 121, 286) : new Rect(45, 0, 121 + 2 * Spread, 300);

    /// <summary>Where something of the unwidened layout lies now.</summary>
    public static float X(float x) => x < 50 ? x : x < 150 ? x + Spread : x + 2 * Spread;

    /// <summary>Draws the panel at the point; −1 or +1 while its left or right turn button is held.</summary>
    public static int Draw(Vector2 at, string name, Texture? model, Func<int, int> itemAt, Func<int, int>? enchantAt = null)
    {
        var r = new Rect(at.X, at.Y, W, SkinH);
        Ground(r);
        if (model != null && Gui.Event is { Kind: GuiEventKind.Repaint }) Gui.DrawTexture(ZqGui.Scr(ModelArea.Moved(at.X, at.Y)), model);
        Layer(r, Overlay, fill: false);
        if (name.Length > 0) ZqGui.Center(r.At(45, 6, 121 + 2 * Spread, 16), name, new Color(0.85f, 0.82f, 0.74f, 0.85f));
        foreach (var cell in Slots) Item(cell, r.At(X(cell.X), cell.Y, cell.W, cell.H), itemAt, enchantAt);

        Turn(r.At(X(58), 298, 44, 23), "Left", "◀", -1);
        Turn(r.At(X(109), 298, 44, 23), "Right", "▶", 1);
        if (!Input.Pressing) _held = 0;   // a button that goes with the window's focus is never let go
        return _held;
    }

    private static void Ground(Rect r)
    {
        if (ZqGui.Lift) ZqGui.Box(r.Inset(-10), 20);
        var before = Gui.Color;
        if (ZqGui.Lift) Gui.Color = new Color(1.3f, 1.3f, 1.3f);
        Layer(r, Background, fill: true);
        Gui.Color = before;
        if (UiTex.Get(Overlay) == null)
            foreach (var cell in Slots) ZqGui.Inset(r.At(X(cell.X), cell.Y, cell.W, cell.H));
    }

    private static void Layer(Rect r, string name, bool fill)
    {
        if (Gui.Event is not { Kind: GuiEventKind.Repaint }) return;
        if (Spread > 0) Gui.DrawTexture(ZqGui.Scr(r), Composite(name, Spread, fill));
        else ZqGui.TexPart(r, name, new Rect(0, 0, SkinW, SkinH));
    }

    private static void Item(Cell cell, Rect r, Func<int, int> itemAt, Func<int, int>? enchantAt)
    {
        var id = itemAt(cell.Slot);
        var before = Gui.Color;
        if (id == 0 && cell.Slot == 7 && itemAt(5) is var weapon && weapon != 0 && TwoHanded(weapon))
        {
            id = weapon;
            Gui.Color = new Color(1, 1, 1, 0.45f);
        }
        if (id != 0) ZqGui.ItemCell(r, UiTex.ItemIcon(id), enchant: enchantAt?.Invoke(cell.Slot) ?? 0);
        Gui.Color = before;
    }

    private static void Turn(Rect r, string side, string plain, int way)
    {
        if (Gui.Event is { Kind: GuiEventKind.MouseDown } e && ZqGui.Over(ZqGui.Scr(r)))
        {
            _held = way;
            e.Use();
        }
        var face = Texts.Of($"InventoryWnd.Inventory_DF_Btn_Rotate{side}{(_held == way ? "_Down" : "")}");
        if (UiTex.Get(face) != null) ZqGui.TexPart(r, face, new Rect(0, 0, 44, 23));
        else ZqGui.LabelCenter(r, plain, _held == way ? ZqGui.TextWhite : ZqGui.TextGold);
    }

    /// <summary>
    /// The skin's picture with its middle pulled apart. With <paramref name="fill"/> the gaps repeat the pixels beside
    /// them, else they stay clear.
    /// </summary>
    public static Texture? Composite(string name, float spread, bool fill)
    {
        var w = (int)MathF.Round(spread);
        if (Composites.TryGetValue((name, w), out var made) && made.Exists) return made;
        if (UiTex.Get(name) is not { } source) return null;

        // Pictures with more than one pixel a unit are widened by as many.
        var density = Math.Max(1, source.Width / UiTex.Size(source).X);
        int Px(float units) => (int)(units * density);
        int width = Px(SkinW + 2 * w), height = Px(SkinH), gap = Px(w), left = Px(50);
        var from = source.ReadPixels();
        var to = new byte[width * height * 4];
        for (var y = 0; y < Math.Min(height, source.Height); y++)
        {
            // At the right column; the overlay's head slots reach further in.
            var right = Px(!fill && y < Px(70) ? 138 : 161);
            for (var x = 0; x < width; x++)
            {
                var at = x < left ? x
                    : x < left + gap ? fill ? left : -1
                    : x < right + gap ? x - gap
                    : x < right + 2 * gap ? fill ? right - 1 : -1
                    : x - 2 * gap;
                if (at >= 0 && at < source.Width) from.AsSpan((y * source.Width + at) * 4, 4).CopyTo(to.AsSpan((y * width + x) * 4));
            }
        }
        return Composites[(name, w)] = new Texture(width, height, to, name: name);
    }

    private static void ForgetComposites()
    {
        foreach (var texture in Composites.Values) texture.Dispose();
        Composites.Clear();
    }
}
