/*
 * Plays one session, goes back to the character screen and enters again, then looks at what has
 * survived. EnterAgain does the round trip and records in _sent, as hex, what the client sends
 * from the character screen onwards. Open windows must come back and ask for their contents anew,
 * while typed text, messages and the old window objects must be gone.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using Zq.Boot;
using Zq.Engine.Devices;

namespace Zq.Client.Tests.Boot;

/// <summary>What the next session finds of the last one.</summary>
public sealed class NextSessionTests : IDisposable
{
    private readonly WorldRig _rig = new();
    private readonly List<string> _sent = [];

    public void Dispose() => _rig.Dispose();

    [Fact]
    public void Open_windows_stay_open_and_ask_anew_and_what_was_typed_asked_or_told_is_gone()
    {
        var (game, gui) = (_rig.Game, _rig.Game.Gui);
        foreach (var window in (string[])["Skill", "Map"]) _rig.Screen.MenuPick(window);
        gui.KeyPress(Key.Return);
        gui.Frame();
        gui.Type("\"小满 ");
        game.UntilShown("\"小满 ");
        _rig.Receive("FE:008F", "E2 D=1");
        game.Press("7");
        Assert.True(gui.Shows("生日快乐！礼物已寄到你的邮件箱。"));

        EnterAgain();
        game.UntilShown("强化技能");
        Assert.True(gui.Shows("追踪工具"));
        Assert.Contains("14", _sent);       // the bag, although its window is closed
        Assert.Contains("50", _sent);       // the skills
        Assert.Contains("D02B00", _sent);   // the cursed weapons on the map
        Assert.False(gui.Shows("\"小满 "));
        Assert.False(gui.Shows("生日快乐！礼物已寄到你的邮件箱。"));
        Assert.False(gui.Shows("计算器"));
        // The same packet as in the first session brings the keys back, so their absence above was
        // no failure to draw them.
        _rig.Receive("E2 D=1");
        game.UntilShown("7");
    }

    [Fact]
    public void Macros_know_the_skills_although_the_book_was_never_open()
    {
        EnterAgain();
        Assert.Contains("50", _sent);
    }

    /// <summary>Whatever a window keeps goes with it, so nothing may hold it: neither the table of layers nor a field.</summary>
    [Fact]
    public void Every_window_is_made_anew_except_the_bars()
    {
        var before = Windows();
        EnterAgain();
        // The second collection takes what was held only by finalizers that ran after the first.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.Equal(["MenuBar", "ShortcutBar", "PartyWnd"], before.Where(window => window.Object.IsAlive).Select(window => window.Name));
    }

    /// <summary>
    /// Must not be inlined: the windows read here would otherwise be able to live on in the
    /// caller's frame and look as if something held them. Names are those of the field types, and
    /// an empty field counts as not alive.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private List<(string Name, WeakReference Object)> Windows() =>
    [
        .. typeof(GameScreen).GetFields(BindingFlags.Instance | BindingFlags.NonPublic).Where(field => field.FieldType.Namespace == "Zq.UI.Windows")
            .Select(field => (field.FieldType.Name, new WeakReference(field.GetValue(_rig.Screen)))),
    ];

    private void EnterAgain()
    {
        // Recording starts only after the character screen is reached, so the login is not in the
        // list. The cover must be seen to come before its going is awaited, or the second wait
        // would be over at once.
        _rig.Screen.TearDown();
        _rig.ToCharacters();
        _rig.S.Net.Sending = body => _sent.Add(Convert.ToHexString(body));
        _rig.Game.Press("开始游戏");
        _rig.Game.Until(() => _rig.Screen.CoverOn, "the cover");
        _rig.Game.Until(() => !_rig.Screen.CoverOn, "the lifted cover");
    }
}
