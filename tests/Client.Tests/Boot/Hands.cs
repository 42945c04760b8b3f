using System.Numerics;
using System.Text;
using Zq.Engine.App;
using Zq.Engine.Devices;
using Zq.Engine.UI;

namespace Zq.Client.Tests.Boot;

/// <summary>
/// A player who finds the controls by what they show, and does one step at a time:
/// <code>
/// 确定  [药水]  目的地 6…    a click on the topmost such text, picture, or text that begins so
/// first 撤销   close         on the hindmost one; on the topmost window's cross
/// after 时间：               on the button or slot that is drawn next
/// 数量=12/55                 a click into the box after this label and a typed 12, then the same with the next box
/// twice X   drag X Y         a double click; a drag, where "out" is the open world
/// type 12                    into the box that has the keys by then
/// say 你好   wait            a line in the chat; three seconds
/// shows X   hides X          a look
/// </code>
/// </summary>
/// <param name="slowFrames">A press, its release and what is typed after it come together, as they do when a frame takes long.</param>
internal sealed class Hands(HeadlessGui gui, bool slowFrames = false)
{
    /// <summary>Seconds. Too slow for a double click, soon enough for a button that asks again.</summary>
    private const float Pause = 0.7f;

    private Vector2 OpenWorld => new(gui.Window.Width * 0.3f, gui.Window.Height * 0.2f);

    /// <summary>True when the step was a single click.</summary>
    public bool Do(string step)
    {
        // Away from the last control, whose tooltip may read like the next.
        gui.Move(OpenWorld.X, OpenWorld.Y);
        gui.Frame(Pause);
        switch (step.Split(' ', 2))
        {
            case ["wait"]: gui.Frame(3); break;
            case ["shows", var what]: Find(what); break;
            case ["hides", var what]: Assert.False(gui.Drawn.Any(drawn => Reads(drawn, what)), $"{what} is on the screen"); break;
            case ["type", var text]: gui.Type(text); break;
            case ["say", var line]: Say(line); break;
            case ["drag", var way] when way.Split(' ') is [var from, var to]: Drag(Middle(Find(from)), to == "out" ? OpenWorld : Middle(Find(to))); break;
            case ["twice", var what]: Click(Find(what)); Again(); break;
            case ["close"]: Click(Find("[Frames.frames_df_btn_close]")); return true;
            case ["first", var what]: Click(Find(what, hindmost: true)); return true;
            case ["after", var what]: Click(FieldAfter(Find(what))); return true;
            case var _ when step.Split('=') is [var label, var texts]: Fill(label, texts.Split('/')); break;
            default: Click(Find(step)); return true;
        }
        return false;
    }

    /// <summary>The second half of a double click.</summary>
    public void Again() => gui.Click(gui.Pointer.X, gui.Pointer.Y);

    /// <summary>At once, however new it is; the test lets go.</summary>
    public void Press(string what)
    {
        var at = Middle(Find(what));
        gui.Press(at.X, at.Y);
        gui.Frame();
    }

    private void Click(int drawn, string typed = "")
    {
        var at = Middle(drawn);
        gui.Look();
        gui.Press(at.X, at.Y);
        if (!slowFrames) gui.Frame();
        gui.Release();
        // An input method needs to know that there is a box.
        if (!slowFrames || !Ascii.IsValid(typed)) gui.Frame();
        gui.Type(typed);
        gui.Frame();
    }

    private Vector2 Middle(int drawn) => gui.Drawn[drawn].Visible.Center;

    private int Find(string what, bool hindmost = false)
    {
        var found = Enumerable.Range(0, gui.Drawn.Count).Where(i => Reads(gui.Drawn[i], what)).ToList();
        if (found.Count == 0) Assert.Fail($"no {what} among {string.Join(" | ", gui.Drawn.Select(d => d.Text).Distinct())}");
        return hindmost ? found[0] : found[^1];
    }

    private static bool Reads(Drawn drawn, string what) =>
        drawn.Text == what || $"[{drawn.Texture}]" == what || what is [.. var start, '…'] && drawn.Text.StartsWith(start, StringComparison.Ordinal);

    /// <summary>The next ground beside that one: no text, and no line of a frame.</summary>
    private int FieldAfter(int drawn) => Enumerable.Range(drawn + 1, gui.Drawn.Count - drawn - 1)
        .First(i => gui.Drawn[i] is { Text: "", Rect: { W: >= 12, H: >= 12 } r } && !gui.Drawn[drawn].Rect.Contains(r.Center));

    private void Fill(string label, string[] texts)
    {
        for (var box = 0; box < texts.Length; box++)
        {
            var field = Find(label);
            for (var i = 0; i <= box; i++) field = FieldAfter(field);
            Click(field, texts[box]);
            gui.Frame(Pause);
        }
    }

    private void Drag(Vector2 from, Vector2 to)
    {
        gui.Press(from.X, from.Y);
        gui.Frame();
        gui.Drag(to.X, to.Y);
        gui.Frame();
        gui.Release();
        gui.Frame();
    }

    private void Say(string line)
    {
        gui.KeyPress(Key.Return);
        gui.Frame();
        gui.Type(line);
        gui.KeyPress(Key.Return);
        gui.Frame();
    }
}
