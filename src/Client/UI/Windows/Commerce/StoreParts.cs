using Zq.Engine;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>What the windows of stores and warehouses are made of: a list above, a list below, a box with the money.</summary>
internal static class StoreParts
{
    public const string NothingPicked = "先点上面的物品";

    /// <summary>Caption and ground of the upper list; gives the area of its grid.</summary>
    public static Rect UpperList(this WindowScope w, string caption, float x = 10)
    {
        ZqGui.Label(w.El("TopText", 12, 35, 120, 13), caption);
        Kit.Group(w.El("TopListBg", 6, 51, 245, 117));
        return w.El("TopList", x, 56, 248 - x, 108);
    }

    public static Rect LowerCaption(this WindowScope w) => w.El("BottomText", 12, 176, 120, 12);

    /// <summary>The same for the lower list.</summary>
    public static Rect LowerList(this WindowScope w, string caption, float x = 10)
    {
        ZqGui.Label(w.LowerCaption(), caption);
        Kit.Group(w.El("BottomListBg", 6, 192, 245, 117));
        return w.El("BottomList", x, 198, 248 - x, 108);
    }

    public static Rect InfoBox(this WindowScope w) => w.El("bottominformationBg", 6, 315, 245, 45);

    /// <summary>The box under the lists with the player's money and the window's remark.</summary>
    public static void Purse(this WindowScope w, long money, string note, float moneyY)
    {
        var box = w.InfoBox();
        Kit.Group(box);
        ZqGui.Label(w.El("AdenaConstText", 108, 341, 36, 13), "金币");
        Kit.Money(w.El("AdenaText", 151, moneyY, 93, 17), money);
        Kit.Note(new Rect(w.R.X + 12, box.Y + 6, 95, 32), note);
    }

    /// <summary>One of three buttons along the window's lower edge.</summary>
    public static bool FootButton(this WindowScope w, int place, string caption) => ZqGui.Button(w.At(4 + 84 * place, w.R.H - 35, 83, 27), caption);
}
