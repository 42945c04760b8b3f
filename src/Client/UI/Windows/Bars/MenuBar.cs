/*
 * Draws a movable bar of icon buttons and reports the key of a tapped one through OnPick; it opens
 * nothing itself. Draw places the bar, then lays out Items in four columns of two rows, with Extra
 * in a column to their left. Both go through Button, which asks IsOn how to paint the entry.
 */
using Zq.Engine;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The icons at the lower right that open the player's main windows.</summary>
public sealed class MenuBar
{
    /// <summary>
    /// Five columns and two rows with a margin of 4: 4 + 39 * 4 + 37 + 4 = 201, and 4 + 38 + 36 + 4
    /// = 82.
    /// </summary>
    private const float W = 201, H = 82;

    /// <summary>The name is also the window's.</summary>
    public static readonly (string Key, string Name)[] Items =
    [
        ("Character", "状态"), ("Inventory", "道具"), ("Action", "动作"), ("Skill", "技能"),
        ("Quest", "任务"), ("Clan", "血盟"), ("Map", "地图"), ("SystemMenu", "系统"),
    ];

    private static readonly (string Key, string Icon, string Name, string Tip)[] Extra =
    [
        ("Board", "Board", "布告", "布告栏（Alt+B）"),
        ("Shop", "ProductInventory", "商城", "道具商城"),
    ];

    public Rect ScreenRect;
    public Action<string>? OnPick;

    /// <summary>Whether the window of that entry is open.</summary>
    public Func<string, bool> IsOn = _ => false;

    /// <summary>Where the bar stands until the player moves it, in units.</summary>
    public static Rect Home => ZqGui.TopPos("MenuWnd", W, H, new Rect(ZqGui.ScreenW - W - 6, ZqGui.ScreenH - H - 6, W, H));

    public void Draw()
    {
        var r = ZqGui.Grip("右下选单", Home);
        ZqGui.Nine(r, "Windows.Windows_DF_Large_Bg", 10);
        ZqGui.Cover(r);
        ScreenRect = ZqGui.Scr(ZqGui.WithGrip(r));

        for (var i = 0; i < Items.Length; i++)
        {
            var (key, name) = Items[i];
            // Column 0 is left to Extra, so entry 5 lands in column 2 of row 1.
            var cell = CellAt(r, i % 4 + 1, i / 4);
            Button(cell, cell, "Icon.Icon_DF_MenuWnd_", key, key, name);
        }
        for (var i = 0; i < Extra.Length; i++)
        {
            var (key, icon, name, tip) = Extra[i];
            var cell = CellAt(r, 0, i);
            // The picture is smaller than the cell, but the whole cell takes the tap.
            Button(cell, cell.At(2, 2, 32, 32), SystemMenuWnd.Icons, icon, key, name);
            ZqGui.TipSource(cell, tip);
        }
    }

    private static Rect CellAt(Rect bar, int column, int row) => bar.At(4 + 39 * column, 4 + 38 * row, 37, 36);

    private void Button(Rect cell, Rect picture, string family, string icon, string key, string name)
    {
        if (ZqGui.Painting)
        {
            var on = IsOn(key);
            // Being pressed wins over being open. Without a texture for the state, the name is
            // written instead, in gold if the window is open.
            var face = Texts.Of($"{family}{icon}{(ZqGui.Held(cell) ? "_Down" : on ? "_Over" : "")}");
            if (UiTex.Get(face) != null) ZqGui.TexPart(picture, face, picture with { X = 0, Y = 0 });
            else
            {
                ZqGui.Flat(cell, 0.8f);
                ZqGui.LabelCenter(cell, name, on ? ZqGui.TextGold : ZqGui.TextWhite);
            }
        }
        // Stands outside the painting branch, so that input passes reach it.
        if (Kit.Tapped(cell)) OnPick?.Invoke(key);
    }
}
