using System.Text;
using Zq.Engine.Graphics;

namespace Zq.Engine.UI;

/// <summary>
/// Caret and selection in a text, and the changes made there. Indices count UTF-16 units but never stand inside
/// a surrogate pair.
/// </summary>
internal sealed class TextCursor
{
    public int Caret { get; private set; }

    /// <summary>The other end of the selection; at the caret when nothing is selected.</summary>
    public int Anchor { get; private set; }

    public int Start => Math.Min(Caret, Anchor);
    public int End => Math.Max(Caret, Anchor);
    public bool HasSelection => Caret != Anchor;

    public void Place(int index, bool extend = false)
    {
        Caret = index;
        if (!extend) Anchor = index;
    }

    public void Select(int from, int to) => (Anchor, Caret) = (from, to);

    /// <summary>The owner may have changed the text since the last pass.</summary>
    public void FitInto(string text)
    {
        Caret = Settle(text, Caret);
        Anchor = Settle(text, Anchor);
    }

    /// <summary>Replaces the selection. What doesn't fit is left out, in whole characters.</summary>
    public string Insert(string text, string added, int maxLength)
    {
        var room = Math.Max(0, maxLength - (text.Length - (End - Start)));
        if (added.Length > room) added = added[..Settle(added, room)];
        var result = string.Concat(text.AsSpan(0, Start), added, text.AsSpan(End));
        Place(Start + added.Length);
        return result;
    }

    /// <summary>Removes the selection, or else what lies between the caret and the other index.</summary>
    public string Remove(string text, int to)
    {
        if (!HasSelection) Anchor = to;
        var result = string.Concat(text.AsSpan(0, Start), text.AsSpan(End));
        Place(Start);
        return result;
    }

    public string Selected(string text) => text[Start..End];

    // ---- places in a text ----

    public static int Before(string text, int index) => index <= 0 ? 0 : Settle(text, index - 1);

    public static int After(string text, int index) =>
        index >= text.Length ? text.Length : index + (index + 1 < text.Length && char.IsSurrogatePair(text[index], text[index + 1]) ? 2 : 1);

    public static int WordBefore(string text, int index)
    {
        while (index > 0 && char.IsWhiteSpace(text[index - 1])) index--;
        return index == 0 ? 0 : WordStart(text, index - 1);
    }

    public static int WordAfter(string text, int index)
    {
        if (index < text.Length) index = WordEnd(text, index);
        while (index < text.Length && char.IsWhiteSpace(text[index])) index++;
        return index;
    }

    /// <summary>The run of like characters round an index: what a double click selects.</summary>
    public static int WordStart(string text, int index)
    {
        var sort = Sort(text[index]);
        while (index > 0 && Sort(text[index - 1]) == sort) index--;
        return index;
    }

    public static int WordEnd(string text, int index)
    {
        var sort = Sort(text[index]);
        while (index < text.Length && Sort(text[index]) == sort) index++;
        return index;
    }

    private static int Sort(char c) =>
        char.IsSurrogate(c) ? 4 : char.IsWhiteSpace(c) ? 0 : !char.IsLetterOrDigit(c) && c != '_' ? 1 : c >= FontFace.FirstWide ? 3 : 2;

    private static int Settle(string text, int index)
    {
        index = Math.Clamp(index, 0, text.Length);
        return index > 0 && index < text.Length && char.IsSurrogatePair(text[index - 1], text[index]) ? index - 1 : index;
    }

    /// <summary>What of a typed or pasted text a box takes: no control characters, no half pairs, digits alone, line feeds only with lines.</summary>
    public static string Clean(string text, bool digits, bool lines)
    {
        var result = new StringBuilder(text.Length);
        for (var i = 0; i < text.Length; i++)
        {
            var c = text[i];
            if (i + 1 < text.Length && char.IsSurrogatePair(c, text[i + 1]))
            {
                if (!digits) result.Append(c).Append(text[i + 1]);
                i++;
            }
            else if (c == '\n' ? lines : !char.IsControl(c) && !char.IsSurrogate(c) && (!digits || char.IsAsciiDigit(c))) result.Append(c);
        }
        return result.ToString();
    }
}
