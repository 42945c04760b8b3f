using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.UI;

namespace Zq.UI.Common;

public enum Answer { None, Yes, No }

/// <summary>What the windows are put together from, on top of the widgets of <see cref="ZqGui"/>.</summary>
public static partial class Kit
{
    /// <summary>A click on a part of a window that is no control of its own.</summary>
    public static bool Tapped(Rect r) => ZqGui.Hit(ZqGui.Scr(r));

    /// <summary>The sunken ground of lists and information boxes.</summary>
    public static void Group(Rect r) => ZqGui.Nine(r, "GroupBox.GroupBox_DF", 3);

    /// <summary>Tabs side by side from the first one's rectangle on; true when another one was chosen.</summary>
    public static bool Tabs(Rect first, ref int tab, params ReadOnlySpan<string> captions) => Tabs(first, 2, ref tab, captions);

    public static bool Tabs(Rect first, float gap, ref int tab, params ReadOnlySpan<string> captions)
    {
        var before = tab;
        return TabPressed(first, gap, ref tab, captions) && tab != before;
    }

    /// <summary>The same, but also true for a press on the tab that was chosen already.</summary>
    public static bool TabPressed(Rect first, float gap, ref int tab, params ReadOnlySpan<string> captions)
    {
        var pressed = -1;
        for (var i = 0; i < captions.Length; i++)
            if (ZqGui.Tab(first.Moved(i * (first.W + gap), 0), captions[i], i == tab)) pressed = i;
        if (pressed >= 0) tab = pressed;
        return pressed >= 0;
    }

    /// <summary>The plus or minus before something that unfolds.</summary>
    public static void Fold(Rect r, bool unfolded)
    {
        var face = unfolded ? "QuestWnd.QuestWndMinusBtn" : "QuestWnd.QuestWndPlusBtn";
        if (UiTex.Get(face) != null)
        {
            ZqGui.Tex(r, face);
            return;
        }
        ZqGui.Nine(r, "GroupBox.GroupBox_DF_2nd", 2);
        ZqGui.Center(r, unfolded ? "−" : "+", ZqGui.TextWhite);
    }

    /// <summary>The box alone.</summary>
    public static void CheckBox(Rect box, bool on)
    {
        var face = on ? "CheckBox.CheckBox_checked" : "CheckBox.CheckBox";
        if (UiTex.Get(face) != null) ZqGui.Tex(box, face);
        else
        {
            ZqGui.Fill(box, new Color(0.02f, 0.02f, 0.02f, 0.9f));
            ZqGui.Border(box, new Color(0.5f, 0.46f, 0.36f));
            if (on) ZqGui.LabelCenter(box, "✓", ZqGui.TextGold);
        }
    }

    /// <summary>The dark well of a small box to tick.</summary>
    public static void Sunken(Rect box)
    {
        ZqGui.Fill(box, new Color(0.05f, 0.05f, 0.04f, 0.9f));
        ZqGui.Inset(box);
        ZqGui.Border(box, new Color(0.5f, 0.46f, 0.36f, 0.6f));   // an empty one vanishes on a dark ground
    }

    /// <summary>The four buttons -10, -1, +1, +10; gives what to add, or 0.</summary>
    public static int Steps(Rect first, float pitch)
    {
        ReadOnlySpan<int> steps = [-10, -1, 1, 10];
        var chosen = 0;
        for (var i = 0; i < steps.Length; i++)
            if (ZqGui.Button(first.Moved(i * pitch, 0), $"{steps[i]:+0;-0}", rapid: true)) chosen = steps[i];
        return chosen;
    }

    /// <summary>An amount of money, right-aligned; red when it can't be paid.</summary>
    public static void Money(Rect r, long amount, bool tooMuch = false) => ZqGui.Value(r, $"{amount:N0}", tooMuch ? ZqGui.TextRed : null);

    /// <summary>A line that stands on the world, on a shade as wide as it is: a sunlit wall would swallow it.</summary>
    public static void OnWorld(Rect r, GuiText text, Color? color = null, bool centred = false)
    {
        var line = text.ToString();
        if (!ZqGui.Painting || line == "") return;
        var w = MathF.Min(r.W, ZqGui.LabelWidth(line) + 1);
        var at = r.At(centred ? (r.W - w) / 2 : 0, 0, w, r.H);
        ZqGui.Fill(at.At(-4, 0, w + 8, r.H), new Color(0, 0, 0, 0.55f));
        ZqGui.Label(at, line, color);
    }

    /// <summary>A remark of the window.</summary>
    public static void Note(Rect r, string text) => ZqGui.Label(r, text, ZqGui.TextGold);

    /// <summary>
    /// A button that acts on the second press: the first arms it for this key and shows the question.
    /// <code>if (Kit.Armed(r, ref _delete, letter.Id, "删除", "确定删除")) OnDelete(letter.Id);</code>
    /// </summary>
    public static bool Armed<TKey>(Rect r, ref Arm<TKey> arm, TKey key, string caption, string question) where TKey : IEquatable<TKey> =>
        ZqGui.Button(r, arm.Is(key) ? question : caption) && arm.Press(key);

    /// <summary>A question in a box of its own, 96 high, with one or two buttons; it covers what lies under it.</summary>
    public static Answer Ask(object id, GuiText question, string yes, string? no, float w = 260, float yPart = 0.3f)
    {
        var r = new Rect((ZqGui.ScreenW - w) / 2, ZqGui.ScreenH * yPart, w, 96);
        var text = question.ToString();
        using var _ = ZqGui.Layer(id, r);
        using var about = ZqGui.About(text);
        ZqGui.Box(r, 20);
        ZqGui.LabelCenter(r.At(8, 14, w - 16, 18), text, ZqGui.TextWhite);
        if (no == null) return ZqGui.Button(r.At((w - 84) / 2, 56, 84, 24), yes) ? Answer.Yes : Answer.None;
        if (ZqGui.Button(r.At(24, 56, 84, 24), yes)) return Answer.Yes;
        return ZqGui.Button(r.At(w - 108, 56, 84, 24), no) ? Answer.No : Answer.None;
    }
}

/// <summary>What the first of two presses has armed, and until when. Another key, or time, disarms it.</summary>
public struct Arm<TKey>(double seconds) where TKey : IEquatable<TKey>
{
    private TKey? _key;
    private double _until;

    /// <summary>Without a time limit: armed until another key is pressed or <see cref="Clear"/>.</summary>
    public Arm() : this(double.PositiveInfinity) { }

    public readonly bool Is(TKey key) => Time.RealNow < _until && key.Equals(_key);

    /// <summary>True for the second press on the same key, which also disarms it.</summary>
    public bool Press(TKey key)
    {
        var again = Is(key);
        _key = key;
        _until = again ? 0 : Time.RealNow + seconds;
        return again;
    }

    public void Clear() => _until = 0;
}

public enum Tap { Select, Use }

/// <summary>
/// The rule of item, skill and action cells: the first tap selects, a double click or a second tap on the same thing
/// within 3 seconds uses it, and the next one selects again. What the player clicks between the two makes the second one a
/// first. A double click uses it once, even when it was selected before.
/// </summary>
public struct TapRule()
{
    private double _at = double.NegativeInfinity;
    private int _click;

    public int Selected { get; private set; }

    /// <summary>Selected a moment ago: its tooltip shows without the pointer.</summary>
    public readonly bool Fresh(int id) => id == Selected && Age < 2.5;

    /// <summary>Seconds since the tap that selected; infinite after a use.</summary>
    public readonly double Age => Time.RealNow - _at;

    /// <summary>The next tap selects.</summary>
    public void Forget() => _at = double.NegativeInfinity;

    public Tap Press(int id)
    {
        var use = id == Selected && Age < 3 && Gui.ClicksTaken == _click + 1;
        if (use) Gui.SpendPress(pair: true);
        (Selected, _click) = (id, Gui.ClicksTaken);
        _at = use ? double.NegativeInfinity : Time.RealNow;
        return use ? Tap.Use : Tap.Select;
    }
}

/// <summary>How many of each thing the player has picked, such as the lines of a cart.</summary>
public sealed class Picks<TKey> where TKey : notnull
{
    private readonly Dictionary<TKey, long> _counts = [];

    public long this[TKey key] => _counts.GetValueOrDefault(key);
    public bool Has(TKey key) => _counts.ContainsKey(key);

    /// <summary>Kept between 0 and the cap; 0 takes the key out.</summary>
    public void Set(TKey key, long count, long cap)
    {
        count = Math.Clamp(count, 0, Math.Max(0, cap));
        if (count > 0) _counts[key] = count;
        else _counts.Remove(key);
    }

    public void Clear() => _counts.Clear();
}
