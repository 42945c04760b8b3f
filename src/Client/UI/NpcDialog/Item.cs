using Zq.Engine;

namespace Zq.UI.NpcDialog;

/// <summary>A piece of an NPC's page: a line of text, a picture, a cell or a panel with a background, a link or a button.</summary>
internal readonly record struct Item(string Text)
{
    /// <summary>Of a link or button.</summary>
    public string? Action { get; init; }

    /// <summary>Texture of a picture, cell or panel.</summary>
    public string? Img { get; init; }

    /// <summary>A button's faces: pressed, and at rest.</summary>
    public string? Back { get; init; }
    public string? Fore { get; init; }

    /// <summary>The table row of a button, from 1; 0 for one before the first row.</summary>
    public int Row { get; init; } = -1;

    /// <summary>How many lines of buttons stand above this one in its cell.</summary>
    public int LineOfCell { get; init; }

    // As declared; 0 for none.
    public float ImgW { get; init; }
    public float ImgH { get; init; }
    public float BtnW { get; init; }
    public float BtnH { get; init; }

    public bool Center { get; init; }

    /// <summary>A cell or a panel.</summary>
    public bool Bg { get; init; }

    public Color? Color { get; init; }

    /// <summary>The index after a panel's last item; −1 for a panel that is never closed, which shows as a cell.</summary>
    public int PanelEnd { get; init; }

    /// <summary>Of a picture or cell, if the page is wide enough.</summary>
    public float DrawnW => ImgW > 0 ? ImgW : 64;

    public bool IsClosedPanel => PanelEnd >= 1;
}
