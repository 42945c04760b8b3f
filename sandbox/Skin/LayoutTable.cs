/*
 * Builds the layout table as tab-separated text, one row for each window or element, anew at each
 * read of Text. The status windows are written by hand, those of CharacterLayouts, CommerceLayouts
 * and ClanLayouts come from their lists, and the two shortcut bars share one description. The
 * local functions all end in Row, which alone knows the order of the columns.
 */
using System.Globalization;
using System.Text;

namespace Zq.Sandbox.Skin;

/// <summary>
/// The layout table: where windows and their elements lie. A window without rows here brings
/// rectangles of its own.
/// </summary>
internal static class LayoutTable
{
    private const string Bar = "ShortcutWnd.ShortcutWnd_DF_";

    public static string Text
    {
        get
        {
            // The sixteen names must match, in number and order, what Row writes.
            var text = new StringBuilder("# Parent\tName\tType\tW\tH\tRp\tAp\tRel\tX\tY\tCopy\tTex\tFw\tFh\tOw\tOh\n");
            Window("StatusWnd", 179, 80);
            At("StatusWnd", "StatusWnd_LevelTextBox_back", 15, 2, 20, 18);
            Wide("StatusWnd", "UserName", 38, 4, 46, 14);
            Wide("StatusWnd", "CPBar", 16, 21, 24, 12);
            Wide("StatusWnd", "HPBar", 16, 34, 24, 12);
            Wide("StatusWnd", "MPBar", 16, 47, 24, 12);
            Wide("StatusWnd", "EXPBar", 16, 60, 24, 11);
            At("StatusWnd", "LifeForceTex", 16, 70, 9, 9);
            Wide("StatusWnd", "VpDetailBar", 28, 73, 36, 4);

            Window("TargetStatusWnd", 179, 44);
            Row("TargetStatusWnd", "btnClose", 12, 12, -9, 5, anchor: 3, texture: "FRAMECTRL.FrameCloseBtn");
            Wide("TargetStatusWnd", "UserName", 16, 5, 40, 14);
            Wide("TargetStatusWnd", "barHP", 16, 25, 24, 12);

            // The window's row goes ahead of the rows of its elements, which name it as their
            // parent.
            foreach (var window in CharacterLayouts.All.Concat(CommerceLayouts.All).Concat(ClanLayouts.All))
            {
                Row("", window.Name, window.W, window.H, window.X, window.Y, window.Anchor);
                foreach (var element in window.Elements) At(window.Name, element.Name, element.X, element.Y, element.W, element.H);
            }

            // This writes elements only; no row for the bar's own window is added here.
            Shortcuts("ShortcutWndHorizontal", turned: false);
            Shortcuts("ShortcutWndVertical", turned: true);
            return text.ToString();

            void Window(string name, float w, float h) => Row("", name, w, h, 0, 0);
            // At takes the place first and then the size, while Row takes the size first. All are
            // floats, so a mix-up would compile.
            void At(string window, string name, float x, float y, float w, float h, string texture = "") => Row(window, name, w, h, x, y, texture: texture);

            // As wide as the window less a margin: the player can draw these boxes wider.
            void Wide(string window, string name, float x, float y, float less, float h) => Row(window, name, -1, h, x, y, part: 1, more: -less);

            // The invariant culture keeps the decimal point whatever the system's language. Rel
            // and Copy stay empty, Fh and Oh are 0. A row without a parent is a window.
            void Row(string window, string name, float w, float h, float x, float y, int anchor = 1, string texture = "", float part = 0, float more = 0) =>
                text.Append(CultureInfo.InvariantCulture,
                    $"{window}\t{name}\t{(window == "" ? "Window" : "Element")}\t{w}\t{h}\t"
                    + $"{anchor}\t{anchor}\t\t{x}\t{y}\t\t{texture}\t{part}\t0\t{more}\t0\n");

            // One row of twelve cells, 506 by 46, or the same turned.
            void Shortcuts(string window, bool turned)
            {
                // Places are given for the lying bar; the standing one swaps x with y and width
                // with height. NextBtn at 14,2 and 18 by 10 becomes 2,14 and 10 by 18.
                void Put(string name, float x, float y, float w, float h, string texture = "")
                {
                    if (texture != "") texture = Bar + texture;
                    if (turned) At(window, name, y, x, h, w, texture);
                    else At(window, name, x, y, w, h, texture);
                }
                // Only the second name carries the prefix here, because Put adds it in front of
                // the whole text and so to the first name.
                static string Faces(string button) => $"{button}|{Bar}{button}_Down";

                Put("NumberBG", 14, 13, 18, 20, "Number");
                Put("PageNumTextBox", 14, 13, 18, 20);
                Put("NextBtn", 14, 2, 18, 10, Faces(turned ? "Left" : "Next"));
                Put("PrevBtn", 14, 34, 18, 10, Faces(turned ? "Right" : "Prev"));
                // Cells are 36 apart and numbered from 1. The twelfth starts at 430 and ends at
                // 466, just before the buttons at 468; each shortcut sits one unit inside its
                // slot.
                for (var i = 0; i < 12; i++)
                {
                    Put($"bakdrop{i + 1}", 34 + 36 * i, 5, 36, 36, "Slot");
                    Put($"Shortcut{i + 1}", 35 + 36 * i, 6, 34, 34);
                }
                // Expand and Reduce lie on the same spot, as do Lock and Unlock below.
                Put("ExpandButton", 468, 4, 16, 16, Faces("Expand"));
                Put("ReduceButton", 468, 4, 16, 16, Faces("Reduce"));
                Put("TooltipMaxBtn", 487, 4, 16, 16, Faces("Help"));
                Put("RotateBtn", 468, 26, 16, 16, Faces("Rotate"));
                Put("LockBtn", 487, 26, 16, 16, Faces("Lock"));
                Put("UnlockBtn", 487, 26, 16, 16, Faces("Unlock"));
            }
        }
    }
}
