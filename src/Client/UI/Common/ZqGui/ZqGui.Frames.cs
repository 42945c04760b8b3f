using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.UI;

namespace Zq.UI.Common;

// Frames and panels, and where the layout table puts windows and their elements.
public static partial class ZqGui
{
    /// <summary>The standard window; gives the rectangle for its content.</summary>
    public static Rect Window(Rect r, GuiText title, out bool close)
    {
        if (Painting && UiTex.Find(LargeBg) == null) PlainWindow(r);
        else Nine(new Rect(r.X, r.Y + 12, r.W, r.H - 12), LargeBg, 14);
        if (Painting && UiTex.Find("Frames.Frame_DF_Hor_Large_Tile") is { } tile)
            Part(Whole(new Rect(r.X + 16, r.Y, r.W - 32, 38)), tile, new Rect(0, 0, tile.W, 38));
        TexPart(new Rect(r.X, r.Y, 32, 38), "Frames.Frame_DF_Hor_Large_Left", new Rect(0, 0, 32, 38));
        TexPart(new Rect(r.Right - 32, r.Y, 32, 38), "Frames.Frame_DF_Hor_Large_Right", new Rect(0, 0, 32, 38));
        TitlePlate(r, title.ToString());

        var button = new Rect(r.Right - 26, r.Y + 14, 16, 16);
        if (UiTex.Get(CloseButton) != null) Tex(button, CloseButton);
        else LabelCenter(button, "×", TextGold);
        close = CloseHit(button);
        return new Rect(r.X + 8, r.Y + 36, r.W - 16, r.H - 44);
    }

    /// <summary>The plate grows with a long title, as far as the corners let it; the title keeps off its pointed ends.</summary>
    private static void TitlePlate(Rect r, string title)
    {
        if (!Painting) return;
        const float ends = 1.3f;
        var w = MathF.Max(128, MathF.Min(ends * _title.CalcSize(title).X / S, r.W - 56));
        TexPart(new Rect(r.X + (r.W - w) / 2, r.Y, w, 38), "Frames.Frame_DF_Hor_Large_Center", new Rect(0, 0, 128, 38));
        Shadowed(r.At((r.W - w / ends) / 2, 12, w / ends, 18), title, _title);
    }

    /// <summary>What a window looks like before any pack is installed.</summary>
    private static void PlainWindow(Rect r)
    {
        r = r.Below(2);
        PlainBox(r);
        Strip(new Rect(r.X + 1, r.Y + 1, r.W - 2, 28));
    }

    private static void PlainBox(Rect r)
    {
        Fill(r, new Color(0.10f, 0.095f, 0.09f));
        Border(r, new Color(0.36f, 0.33f, 0.27f, 0.9f));
    }

    private const string CloseButton = "Frames.frames_df_btn_close";

    public static void SmallFrame(Rect r, bool rightEdge)
    {
        Nine(r, rightEdge ? "Windows.Windows_DF_Small_Vertical_SizeControl_Bg" : "Windows.Windows_DF_Small_Vertical_Bg", 5, 3, rightEdge ? 6 : 3, 3);
        Bevel(r, 1);
    }

    public static void Panel(Rect r)
    {
        Fill(r, new Color(0.06f, 0.06f, 0.05f, 0.55f));
        Fill(new Rect(r.X, r.Y, r.W, 1), Dark(0.6f));
    }

    public static void Flat(Rect r, float alpha)
    {
        Fill(r, new Color(0.05f, 0.05f, 0.045f, alpha));
        Border(r, new Color(0.36f, 0.33f, 0.27f, 0.9f));
        Bevel(r, 1);
    }

    /// <summary>A handle for a vertical edge: a horizontal strip's textures, turned.</summary>
    public static void GripTex(Rect h)
    {
        if (!Painting) return;
        UiTex.Picture? top = UiTex.Find("Frames.Frame_DF_Ver_Small_Top"), tile = UiTex.Find("Frames.Frame_DF_Ver_Small_Tile"),
            bottom = UiTex.Find("Frames.Frame_DF_Ver_Small_Bottom");
        if (top == null || tile == null || bottom == null)
        {
            Fill(h, new Color(0.30f, 0.31f, 0.22f, 0.92f));
            Fill(new Rect(h.Right - 1, h.Y, 1, h.H), new Color(0.75f, 0.68f, 0.48f, 0.9f));
            return;
        }
        var cap = MathF.Min(2 * h.W, h.H / 2);
        Rot(h with { H = cap }, top.Texture);
        Rot(new Rect(h.X, h.Y + cap, h.W, h.H - 2 * cap), tile.Texture);
        Rot(new Rect(h.X, h.Bottom - cap, h.W, cap), bottom.Texture);
    }

    /// <summary>The texture turned by 90 degrees into the rectangle.</summary>
    public static void Rot(Rect to, Texture? texture)
    {
        if (!Painting || texture == null || to.H <= 0) return;
        var p = Scr(to);
        var before = Gui.Matrix;
        Gui.RotateAround(90, p.Center);
        Gui.DrawTexture(new Rect(p.Center.X - p.H / 2, p.Center.Y - p.W / 2, p.H, p.W), texture);
        Gui.Matrix = before;
    }

    public static void Section(Rect r, GuiText text)
    {
        Fill(r, new Color(0.10f, 0.09f, 0.08f, 0.85f));
        Fill(new Rect(r.X, r.Bottom - 1, r.W, 1), new Color(0.45f, 0.40f, 0.30f, 0.6f));
        Head(new Rect(r.X + 6, r.Y, r.W - 12, r.H), text);
    }

    /// <summary>The element of a window that lies at <paramref name="win"/>; an empty rectangle when the table has none.</summary>
    public static Rect L(string wnd, string el, Rect win) =>
        UiLayout.Place(wnd, el, win.W, win.H) is { } r ? r.Moved(win.X, win.Y) : default;

    /// <summary>The same with the rectangle that holds when the table has none.</summary>
    public static Rect L(string wnd, string el, Rect win, Rect otherwise) => L(wnd, el, win) is { W: > 0 } placed ? placed : otherwise;

    /// <summary>Where the table puts a window of that size on the screen, or the default.</summary>
    public static Rect TopPos(string wnd, float w, float h, Rect def)
    {
        if (UiLayout.Top(wnd) is not { } row) return def;
        var at = UiLayout.Point(row.Rp, new Rect(0, 0, ScreenW, ScreenH)) - UiLayout.Point(row.Ap, new Rect(0, 0, w, h));
        return OnScreen(new Rect(at.X + row.X, at.Y + row.Y, w, h));
    }

    /// <summary>The rectangle moved as little as needed to be seen whole.</summary>
    public static Rect OnScreen(Rect r) => r with
    {
        X = Math.Clamp(r.X, 0, MathF.Max(0, ScreenW - r.W)),
        Y = Math.Clamp(r.Y, 0, MathF.Max(0, ScreenH - r.H)),
    };

    public static (float W, float H) TopSize(string wnd, float w, float h) =>
        UiLayout.Top(wnd) is { W: > 0, H: > 0 } row ? (row.W, row.H) : (w, h);
}
