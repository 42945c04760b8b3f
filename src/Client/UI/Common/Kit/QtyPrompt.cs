using Zq.Engine;
using Zq.Engine.Devices;
using Zq.Engine.UI;

namespace Zq.UI.Common;

/// <summary>
/// Asks for a count, a count and a unit price, or a price alone. A window owns one, draws it last and cancels it when
/// it closes. While it is open it covers the window's content, so nothing under it reacts.
/// </summary>
public sealed class QtyPrompt
{
    private const int CountDigits = 13, PriceDigits = 15;
    private static int _made;

    private readonly string _countBox, _priceBox, _boxes;
    private string _title = "", _text = "1", _price = "";
    private long _max = 1, _refPrice;
    private Action<long>? _ok;
    private Action<long, long>? _ok2;
    private Action? _remove;
    private bool _priceOnly, _priceKnown, _priceTyped;

    public QtyPrompt()
    {
        _boxes = $"数量框{++_made}.";
        (_countBox, _priceBox) = (_boxes + "数量", _boxes + "单价");
    }

    /// <summary>Set whenever an open prompt draws. The screen clears it before a window, and so learns which one is asking.</summary>
    public static bool Drawn { get; set; }

    public bool Busy => _ok != null || _ok2 != null;

    public void Ask(string? title, long max, long initial, Action<long> ok)
    {
        Open(title, max, initial);
        _ok = ok;
    }

    /// <param name="price">Where none is known it begins at 1.</param>
    /// <param name="remove">Offers "拿回" as well.</param>
    public void AskWithPrice(string? title, long max, long initial, long? price, long refPrice, Action<long, long> ok, Action? remove = null)
    {
        Open(title, max, initial);
        (_ok2, _remove, _refPrice) = (ok, remove, refPrice);
        (_priceKnown, _priceTyped) = (price != null, false);
        _price = Texts.Of($"{Math.Max(0, price ?? 1)}");
    }

    public void AskPrice(string? title, long? price, Action<long> ok, Action? remove = null)
    {
        AskWithPrice(title, 1, 1, price, 0, (_, asked) => ok(asked), remove);
        _priceOnly = true;
        TextBox.Focus(_priceBox);
    }

    private void Open(string? title, long max, long initial)
    {
        Cancel();
        _title = title ?? "";
        _max = Math.Max(1, max);
        _text = Texts.Of($"{Within(initial)}");
        TextBox.Focus(_countBox);
    }

    public void Cancel()
    {
        _priceOnly = false;
        (_ok, _ok2, _remove) = (null, null, null);
        TextBox.Release(_boxes);
    }

    /// <summary>What stands in a number field; 0 for what is no number.</summary>
    public static long Num(string? s) => Texts.Number(s);

    private long Within(long count) => Math.Clamp(count, 1, _max);

    /// <summary>Not to a price that nobody has named, nor where the count is so large that he may have typed the price there.</summary>
    private bool ReturnAgrees => _priceTyped || _priceKnown && Num(_text) <= _max;

    public void Draw(Rect owner)
    {
        if (Busy && Keys.Return(_boxes))
        {
            if (_ok2 == null || TextBox.IsActive(_priceBox) && ReturnAgrees) Confirm();
            else TextBox.Focus(_priceBox);
        }
        if (!Busy) return;
        Drawn = true;
        if (!ZqGui.IsMobile)
        {
            DrawAt(owner);
            return;
        }
        // Larger under a finger, over the same part of the screen.
        const float larger = 1.34f;
        var scale = ZqGui.S;
        ZqGui.BeginFrame(larger * scale);
        try
        {
            DrawAt(new Rect(owner.X / larger, owner.Y / larger, owner.W / larger, owner.H / larger));
        }
        finally
        {
            ZqGui.BeginFrame(scale);
        }
    }

    private void DrawAt(Rect owner)
    {
        var h = _priceOnly ? 104 : _ok2 != null ? 160 : 118;
        // In the middle of the window, but never where that has been dragged off the screen.
        var r = ZqGui.OnScreen(new Rect(owner.X + (owner.W - 230) / 2, owner.Y + (owner.H - h) / 2, 230, h));
        using var _ = ZqGui.Layer(this, r);
        ZqGui.Cover(owner.Below(34));       // the title bar stays free to move and close the window

        ZqGui.Box(r, 20);
        ZqGui.Center(r.At(0, 10, 230, 16), _title, ZqGui.TextGold);
        var y = 32f;
        if (!_priceOnly)
        {
            CountRow(r, y);
            y += 48;
        }
        if (_ok2 != null)
        {
            ZqGui.Label(r.At(14, y + 2, 40, 14), "单价");
            var before = _price;
            _price = NumField(r.At(50, y, 120, 20), _priceBox, _price, PriceDigits);
            _priceTyped |= _price != before || TextBox.IsActive(_priceBox) && Gui.Event is { Char: >= '0' and <= '9' };   // also the same again
            y += 22;
            if (!_priceOnly)
            {
                ZqGui.Label(r.At(14, y, 202, 14), $"参考价 {_refPrice:N0}　合计 {Amounts.Product(Num(_price), Math.Clamp(Num(_text), 0, _max)):N0}");
                y += 18;
            }
        }
        Buttons(r.At(14, y + 4, 202, 24));
    }

    private void CountRow(Rect r, float y)
    {
        ZqGui.Label(r.At(14, y + 2, 40, 14), "数量");
        _text = NumField(r.At(50, y, 120, 20), _countBox, _text, CountDigits);
        if (ZqGui.Button(r.At(174, y, 42, 20), "最多")) SetCount(_max);
        var step = Kit.Steps(r.At(14, y + 24, 46, 18), 51);
        if (step != 0) SetCount(Within(Num(_text) + step));
    }

    /// <summary>The next digit typed replaces what a button has set.</summary>
    private void SetCount(long count)
    {
        _text = Texts.Of($"{count}");
        TextBox.Focus(_countBox);
    }

    private string NumField(Rect r, string id, string text, int digits)
    {
        if (TextBox.IsActive(id) && Keys.Pressed(Key.Tab, id)) TextBox.Focus(_ok2 == null || _priceOnly ? id : id == _countBox ? _priceBox : _countBox);
        return TextBox.Draw(r, id, text, digits, numeric: true);
    }

    private void Buttons(Rect row)
    {
        var n = _remove != null ? 3 : 2;
        if (ZqGui.Button(row.Column(0, n, 6), "确定")) Confirm();
        else if (_remove != null && ZqGui.Button(row.Column(1, n, 6), "拿回"))
        {
            var remove = _remove;
            Cancel();
            remove();
        }
        else if (ZqGui.Button(row.Column(n - 1, n, 6), "取消")) Cancel();
    }

    private void Confirm()
    {
        // Who counts more than one where there is but one has meant the price. An empty price isn't 0.
        if (_ok2 != null && (_price.Length == 0 || _max == 1 && Num(_text) > 1 && !_priceTyped))
        {
            _price = "";
            TextBox.Focus(_priceBox);
            return;
        }
        var (ok, ok2, count, price) = (_ok, _ok2, Math.Clamp(Num(_text), 0, _max), Math.Max(0, Num(_price)));
        Cancel();
        if (count <= 0) return;
        if (ok2 != null) ok2(count, price);
        else ok?.Invoke(count);
    }
}
