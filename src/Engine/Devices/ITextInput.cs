namespace Zq.Engine.Devices;

/// <summary>What the text editor needs of the window: the input method and the clipboard.</summary>
public interface ITextInput
{
    /// <summary>
    /// Typing begins in a box, or the caret has moved: the input method shows its candidates at this place
    /// (real pixels, y down). It is off for <paramref name="plain"/> boxes, where it could only spoil something: digits and passwords.
    /// </summary>
    void Start(Rect caretBox, bool plain);

    /// <summary>The keys that steer the input method are never reported. Elsewhere the one that ended a composition may follow its text.</summary>
    bool KeepsItsKeys { get; }

    /// <summary>Typing ends, and so does what the input method was composing.</summary>
    void Stop();
    string GetClipboard();
    void SetClipboard(string text);
}

/// <summary>Without a window: a clipboard of its own, no input method.</summary>
internal sealed class NoTextInput : ITextInput
{
    private string _clipboard = "";

    public bool Active { get; private set; }

    /// <summary>Keys are followed by their text.</summary>
    public bool BringsText { get; private set; }
    public Rect CaretBox { get; private set; }
    public bool KeepsItsKeys { get; set; }

    public void Start(Rect caretBox, bool plain) => (Active, BringsText, CaretBox) = (true, !plain, caretBox);
    public void Stop() => Active = BringsText = false;
    public string GetClipboard() => _clipboard;
    public void SetClipboard(string text) => _clipboard = text;
}
