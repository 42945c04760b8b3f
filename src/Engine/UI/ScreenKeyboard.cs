namespace Zq.Engine.UI;

public enum ScreenKeyboardStatus { Visible, Done, Cancelled, LostFocus }

/// <summary>
/// The keyboard that a phone shows over the game. Without a provider, as on the desktop, boxes are typed into with
/// real keys; with one, a focused box follows the keyboard's text.
/// </summary>
public static class ScreenKeyboard
{
    public static IScreenKeyboard? Provider { get; set; }
}

public interface IScreenKeyboard
{
    IScreenKeyboardSession Open(string text, bool numberPad, bool lines, bool secret);
}

public interface IScreenKeyboardSession
{
    string Text { get; }
    ScreenKeyboardStatus Status { get; }
    void Hide();
}
