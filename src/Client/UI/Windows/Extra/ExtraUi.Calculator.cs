/*
 * Draws a keypad of four by four and calculates with three pieces of state: the text of the entry,
 * the running total and the operator that still waits for its right side. An operator key first
 * applies the waiting one and then takes its place, so 2+3*4= goes through 2 and 5 to 20.
 */
using System.Globalization;
using Zq.Engine;
using Zq.UI.Common;

namespace Zq.UI.Windows;

// The calculator. Its operators apply from left to right.
public sealed partial class ExtraUi
{
    private const string CalcKeys = "789/456*123-0C=+";
    private const char NoOperator = ' ';

    private string _calc = last?._calc ?? "0";
    private double _acc = last?._acc ?? 0;
    private char _op = last?._op ?? NoOperator;

    private void DrawCalc(Panel panel)
    {
        using var w = Win(panel, 200, 250);
        if (!w.Shown) return;
        var c = w.Content;
        ZqGui.Fill(c with { H = 24 }, new Color(0, 0, 0, 0.6f));
        ZqGui.Label(c.At(4, 4, c.W - 8, 16), _calc, ZqGui.TextWhite);
        for (var i = 0; i < CalcKeys.Length; i++)
            if (ZqGui.Button(c.At(i % 4 * c.W / 4, 30 + i / 4 * 36, c.W / 4 - 3, 32), $"{CalcKeys.AsSpan(i, 1)}", rapid: true)) Calculate(CalcKeys[i]);
    }

    private void Calculate(char key)
    {
        if (char.IsAsciiDigit(key))
        {
            if (_op == '=') (_calc, _op) = ("0", NoOperator);   // a result is no beginning of the next number
            _calc = (_calc == "0" ? "" : _calc) + key;
        }
        else if (key == 'C') (_calc, _acc, _op) = ("0", 0, NoOperator);
        else
        {
            // After "=" the next operator reads the displayed text again, so a calculation goes on
            // with the rounded value: 1/3 continues as 0.3333.
            _acc = Apply(double.TryParse(_calc, CultureInfo.InvariantCulture, out var entry) ? entry : 0);
            // A result that rounds to nothing has no sign.
            var result = _acc.ToString("0.####;-0.####;0", CultureInfo.InvariantCulture);
            (_calc, _op) = (key == '=' ? result : "0", key);
        }
    }

    /// <summary>
    /// With no operator waiting, or after "=", the entry itself becomes the total. Dividing by zero
    /// gives 0, so no infinity reaches the display.
    /// </summary>
    private double Apply(double entry) => _op switch
    {
        '+' => _acc + entry,
        '-' => _acc - entry,
        '*' => _acc * entry,
        '/' => entry == 0 ? 0 : _acc / entry,
        _ => entry,
    };
}
