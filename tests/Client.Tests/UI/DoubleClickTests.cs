using Zq.Engine;
using Zq.Engine.Devices;
using Zq.Engine.UI;
using Zq.UI.Common;

namespace Zq.Client.Tests.UI;

/// <summary>Two cells side by side, which show the things of a list: what fast clicks do with each kind of control.</summary>
public sealed class DoubleClickTests : IDisposable
{
    private readonly Screen _screen = new();
    private readonly List<int> _things = [1, 2, 3, 4];
    private TapRule _taps = new();
    private string _log = "";

    public void Dispose() => _screen.Dispose();

    /// <summary>
    /// "a" and "b" click the cells, and "x" the middle of the first one 10 pixels off; "r" the first one with the right button;
    /// "[" and "]" click 5 pixels from the border between them, "|" right on it.
    /// "-" takes the first thing away, "," is a third of a second, "_" a whole one, "!" a hitch.
    /// </summary>
    private void Play(string script, Action<Rect, int> cell, bool touch = false)
    {
        _screen.Draw = () =>
        {
            for (var i = 0; i < 2; i++) cell(new Rect(100 * i, 0, 100, 40), _things[i]);
        };
        _screen.Gui.Look();
        var hitch = false;
        foreach (var step in script)
        {
            if (step == '-') _things.RemoveAt(0);
            else if (step is ',' or '_') _screen.Gui.Frame(step == ',' ? 0.33f : 1);
            else if (step != '!') Click(step switch { 'b' => 150, 'x' => touch ? 80 : 60, '[' => 95, '|' => 100, ']' => 105, _ => 50 }, step == 'r' ? 1 : 0);
            hitch = step == '!';
        }

        void Click(float x, int button)
        {
            _screen.Gui.Send(new InputEvent(InputKind.Press) { Pointer = new(x, 20), Button = button, FromTouch = touch });
            _screen.Gui.Frame(hitch ? 2 : 0.02f);
            _screen.Gui.Send(new InputEvent(InputKind.Release) { Pointer = new(x, 20), Button = button, FromTouch = touch });
            _screen.Gui.Frame();
        }
    }

    [Theory]
    [InlineData("aa", "1")]
    [InlineData("a,a", "1")]
    [InlineData("aaaa", "1")]
    [InlineData("a-a", "1")]
    [InlineData("ax", "1")]
    [InlineData("[|", "1")]
    [InlineData("a-ra", "1")]
    [InlineData("r_rra", "1")]      // the right button looks round
    [InlineData("a!a", "1")]
    [InlineData("a_a", "11")]
    [InlineData("aa,aa", "11")]
    [InlineData("aba", "121")]
    [InlineData("[]", "12")]
    public void A_button_takes_a_double_click_as_one(string script, string deeds)
    {
        Play(script, (r, thing) => _log += ZqGui.Button(r, "卖") ? thing : "");
        Assert.Equal(deeds, _log);
    }

    [Fact]
    public void So_do_the_plain_buttons_and_so_it_is_under_a_finger()
    {
        Play("aa_ax_ab", (r, thing) => _log += Gui.Button(r, "卖") ? thing : "", touch: true);
        Assert.Equal("1112", _log);
    }

    [Theory]
    [InlineData("aaaaa", "11111")]
    [InlineData("aaxbb", "11122")]
    [InlineData("aa-aa_a", "112")]
    public void A_rapid_control_takes_every_click_on_the_thing_that_the_first_one_hit(string script, string deeds)
    {
        Play(script, (r, thing) => _log += ZqGui.RapidHit(r, thing) ? thing : "");
        Assert.Equal(deeds, _log);
    }

    [Fact]
    public void A_rapid_control_takes_nothing_of_a_double_click_on_what_lay_over_it()
    {
        Play("a-aa_aa", (r, _) =>
        {
            if (_things[0] == 1 && ZqGui.Button(r, "关闭")) _log += "closed ";
            if (ZqGui.Button(r, "▼", rapid: true)) _log += "down ";
        });
        Assert.Equal("closed down down ", _log);
    }

    [Theory]
    [InlineData("aa", "1")]
    [InlineData("aaa", "1")]
    [InlineData("aaaa", "11")]      // potion after potion
    [InlineData("aa,aa", "11")]
    [InlineData("a_aa", "1")]       // selected before
    [InlineData("a_aaa", "1")]
    [InlineData("a_aaaa", "11")]
    [InlineData("a_a-a", "1")]      // put on, and the next one has moved up
    [InlineData("a-a", "")]
    [InlineData("aa-aa", "1")]
    public void A_double_click_uses_once_what_its_first_press_hit(string script, string used)
    {
        foreach (var atThePress in new[] { true, false })
        {
            (_log, _taps) = ("", new TapRule());
            if (_things[0] != 1) _things.Insert(0, 1);
            Play("_" + script, (r, thing) =>
            {
                var cell = Kit.Icon(r, null);
                if ((atThePress ? cell.TappedOrDoubled(thing) : cell.TappedAgain(thing)) && _taps.Press(thing) == Tap.Use) _log += thing;
            });
            Assert.Equal((atThePress, used), (atThePress, _log));
        }
    }

    [Fact]
    public void A_box_that_opens_under_a_double_click_takes_no_focus()
    {
        Play("a-a", (r, thing) =>
        {
            if (thing == 1) ZqGui.Button(r, "放入");
            else TextBox.Draw(r, $"单价{thing}", "5", 9, numeric: true);
        });
        Assert.False(TextEdit.Focused);
    }
}
