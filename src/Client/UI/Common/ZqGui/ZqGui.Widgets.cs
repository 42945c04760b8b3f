using Zq.Engine;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using Zq.Engine.UI;

namespace Zq.UI.Common;

// Gauges, tabs, buttons and item cells.
public static partial class ZqGui
{
    /// <summary>A caption keeps so far from its button's ends, and wraps on one that is higher.</summary>
    public const float ButtonMargin = 3, OneLineButtonH = 34;

    private static readonly Dictionary<string, GaugeSkin> Gauges = [];

    /// <summary>Texture names of one kind of gauge, put together once.</summary>
    private sealed class GaugeSkin(string kind)
    {
        public readonly string BgLeft = Name(kind, "_bg_Left"), BgCenter = Name(kind, "_bg_Center"), BgRight = Name(kind, "_bg_Right");
        public readonly string Left = Name(kind, "_Left"), Center = Name(kind, "_Center"), Right = Name(kind, "_Right");
        public readonly Color Plain =
            kind.Contains("HP", StringComparison.OrdinalIgnoreCase) ? new Color(0.62f, 0.14f, 0.10f) :
            kind.Contains("MP", StringComparison.OrdinalIgnoreCase) ? new Color(0.12f, 0.32f, 0.66f) :
            kind.Contains("CP", StringComparison.OrdinalIgnoreCase) ? new Color(0.72f, 0.52f, 0.12f) :
            kind.Contains("Life") ? new Color(0.30f, 0.58f, 0.22f) : new Color(0.46f, 0.40f, 0.52f);

        private static string Name(string kind, string part) => "Gauges.Gauge_DF_" + kind + part;
    }

    /// <summary>Kinds: HP, MP, CP, Exp, Large_HP, Large_MP, Large_CP, Large_EXP, LifeForce, Attribute_Earth.</summary>
    public static void Gauge(Rect r, string kind, double v, double max, GuiText text = default)
    {
        var caption = text.ToString();
        if (!Painting) return;
        if (!Gauges.TryGetValue(kind, out var skin)) Gauges[kind] = skin = new GaugeSkin(kind);

        var plain = UiTex.Get(skin.Center) == null;
        if (plain) Fill(r, new Color(0.03f, 0.03f, 0.03f, 0.8f));
        else Bar3(r, skin.BgLeft, skin.BgCenter, skin.BgRight);

        var part = max > 0 ? (float)Math.Min(v / max, 1) : 0;
        if (part > 0)
        {
            using var _ = Gui.BeginGroup(Between(r.X, r.Y, r.X + r.W * part, r.Bottom));
            var whole = new Rect(0, 0, r.W, r.H);
            if (plain) Fill(whole, skin.Plain);
            else Bar3(whole, skin.Left, skin.Center, skin.Right);
        }
        if (r.H >= 6)
        {
            Dome(r, 0.9f);
            Fill(new Rect(r.X + 1, r.Y, r.W - 2, 1), new Color(1, 1, 1, 0.18f));
            Fill(new Rect(r.X + 1, r.Bottom - 1, r.W - 2, 1), Dark(0.45f));
        }
        Shadowed(r, caption, _small);
    }

    /// <summary>A gauge with a short name at its left end, such as "HP".</summary>
    public static void LabeledGauge(Rect r, string kind, string label, double v, double max, GuiText value = default)
    {
        Gauge(r, kind, v, max, value);
        Shadowed(new Rect(r.X + 5, r.Y, 30, r.H), label, _smallLeft);
    }

    public static bool Tab(Rect r, GuiText text, bool selected)
    {
        var face = selected ? "tab.Tab_DF_Tab_Selected" : "tab.Tab_DF_Tab_Unselected";
        Nine(r, face, 8, 8, 8, 2);
        if (Painting && selected && UiTex.Find(face) == null) Border(r, TextGold);
        Center(r, text, selected ? TextWhite : TextGray);
        return Hit(Scr(r));   // known by its place: a caption may count letters
    }

    /// <summary>The pointer is on the rectangle with its button down: time for the pressed look.</summary>
    public static bool Held(Rect r) => Input.Pressing && Over(Scr(r));

    /// <param name="rapid">It is there to be hammered, like an arrow: see <see cref="RapidHit"/>.</param>
    public static bool Button(Rect r, GuiText text, bool rapid = false)
    {
        var caption = text.ToString();
        if (Painting) PaintButton(r, caption, Held(r));
        return Clicked(Scr(r), caption.GetHashCode(), rapid);
    }

    private static void PaintButton(Rect r, string caption, bool pressed)
    {
        if (!pressed)
        {
            Fill(new Rect(r.X + 4, r.Bottom, r.W - 8, 2), Dark(0.45f));
            if (Lift) Fill(r.Moved(2, 3), Dark(0.35f));
        }
        var before = Gui.Color;
        if (Lift) Gui.Color = Brighter(before);
        var face = pressed ? "Button.Button_DF_Down" : "Button.Button_DF";
        if (UiTex.Find(face) != null) Nine(r, face, 6);
        else PlainButton(r, pressed);
        Gui.Color = before;
        ButtonCaption(r, caption, pressed);
    }

    /// <summary>A button with faces of its own, as pages bring them.</summary>
    public static bool Button(Rect r, string caption, Texture atRest, Texture held)
    {
        if (!Painting) return Hit(Scr(r), thing: caption.GetHashCode());
        var pressed = Held(r);
        if (!pressed) Fill(new Rect(r.X + 5, r.Bottom, r.W - 10, 2), Dark(0.45f));
        ButtonTex(Scr(r), pressed ? held : atRest);
        ButtonCaption(r, caption, pressed, new Color(0.97f, 0.94f, 0.85f));
        return false;
    }

    /// <summary>The visible part of a face over the button: whole when the width fits, else with its ends kept and the middle stretched.</summary>
    public static void ButtonTex(Rect to, Texture face)
    {
        var o = UiTex.Opaque(face);
        var scale = to.H / MathF.Max(1, o.H);
        var cap = to.W > scale * o.W ? MathF.Min(o.W / 4, 6) : MathF.Min(o.W / 2, 14);
        if (MathF.Abs(to.W - scale * o.W) <= 2 || to.W < 2 * scale * cap)
        {
            Slice(to.X, to.W, 0, o.W);
            return;
        }
        Slice(to.X, scale * cap, 0, cap);
        Slice(to.X + scale * cap, to.W - 2 * scale * cap, cap, o.W - 2 * cap);
        Slice(to.Right - scale * cap, scale * cap, o.W - cap, cap);

        void Slice(float x, float w, float from, float width) =>
            Gui.DrawTextureUv(new Rect(x, to.Y, w, to.H), face, UiTex.Describe(face).Uv(new Rect(o.X + from, o.Y, width, o.H)));
    }

    public static void ButtonCaption(Rect r, string caption, bool pressed, Color? color = null)
    {
        var at = pressed ? r.Moved(1, 1) : r;
        if (r.W > 40) at = at.At(ButtonMargin, 0, r.W - 2 * ButtonMargin, r.H);
        Write(at, caption, r.H > OneLineButtonH ? _wrapCenter : _btn, pressed ? new Color(0.85f, 0.82f, 0.72f) : color ?? TextWhite, (0.8f, 0.8f));
    }

    /// <summary>What a button looks like before any pack is installed.</summary>
    private static void PlainButton(Rect r, bool pressed)
    {
        Fill(r, pressed ? new Color(0.10f, 0.09f, 0.08f, 0.95f) : new Color(0.20f, 0.18f, 0.15f, 0.95f));
        Border(r, new Color(0.50f, 0.43f, 0.30f, 0.9f));
        Bevel(r, pressed ? 0.4f : 1);
    }

    public static void ItemCell(Rect r, Texture? icon, long count = 1, int enchant = 0, bool equipped = false, bool selected = false)
    {
        if (!Painting) return;
        if (icon != null) Gui.DrawTexture(Whole(r.Inset(1)), icon);
        else Fill(r.Inset(3), new Color(0.30f, 0.28f, 0.22f, 0.8f));
        if (selected) SelectionFrame(r);
        if (count > 1) Shadowed(new Rect(r.X, r.Y, r.W - 2, r.H - 1), Texts.Count(count), _count);
        if (enchant > 0) Shadowed(new Rect(r.X + 2, r.Y + 1, r.W, 12), $"+{enchant}", _enchant);
    }

    /// <summary>Around the chosen cell.</summary>
    public static void SelectionFrame(Rect r)
    {
        if (!Painting) return;
        if (UiTex.Find("ItemWindow.ItemWindow_DF_Frame_Over") is { } frame) Part(Whole(r), frame, new Rect(0, 0, 34, 34));
        else Border(r, TextGold);
    }
}
