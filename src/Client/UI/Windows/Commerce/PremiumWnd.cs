/*
 * Tells the player of waiting gifts and lets him withdraw them from a list. DrawButton, DrawAlarm
 * and Draw are separate entry points: the button only sets AlarmOpen, which DrawAlarm reads, while
 * the list shows as long as the state says ListOpen. Withdrawing and closing change nothing here
 * but go out through callbacks. The chosen gift and the typed quantity are kept between frames,
 * and the choice is looked up again when the list's serial changes.
 */
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.State.Premium;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>Gifts that wait for the player: a button above the chat, the notice behind it, and the list from which an NPC hands them out.</summary>
public sealed class PremiumWnd
{
    /// <summary>
    /// Boxes is the prefix of the text box's name; the frame gets it too, and Release uses it to
    /// let go of the box.
    /// </summary>
    private const string Boxes = "领奖.", GiftBox = "Icon.etc_gift_box_i00";

    private static readonly WindowFrame Frame = new("领取道具", "领取道具", 358, 356, Spots.Middle)
    {
        Layout = "PremiumItemGetWnd", OwnSize = true, Anchored = true, Boxes = Boxes,
    };

    /// <summary>The button shows the first of them that the skin has.</summary>
    private static readonly string[] ButtonFaces = ["PremiumItemBtnWnd.PremiumItem_Btn", GiftBox, "BranchSys.br_present_icon"];

    public Rect ScreenRect;
    public Func<int, string> ItemName = _ => "";
    public Action<PremiumItem, long>? OnWithdraw;
    public Action? OnClose;
    public bool AlarmOpen;

    private Refill _refill;
    private PremiumItem? _sel;
    private int _row;
    private string _qty = "";

    /// <param name="chatScreen">The chat box in pixels.</param>
    public void DrawButton(PremiumState? gifts, Rect chatScreen)
    {
        if (gifts is not { HasGift: true } || chatScreen.W <= 0) return;
        // Sits above the chat box: 32 high and starting 38 above its top edge, it leaves a gap of
        // 6.
        var r = ZqGui.Units(chatScreen).At(5, -38, 32, 32);
        ZqGui.Cover(r);
        // A pulsing halo: 0.6 ± 0.4, times 0.35, moves the alpha between 0.07 and 0.35.
        ZqGui.Fill(r.Inset(-2), new Color(1, 0.8f, 0.3f, (0.6f + 0.4f * (float)Math.Sin(4 * Time.RealNow)) * 0.35f));
        ButtonFace(r);
        ZqGui.TipSource(r, "领取道具", "有可领取的道具");
        if (Kit.Tapped(r)) AlarmOpen = true;
    }

    private static void ButtonFace(Rect r)
    {
        foreach (var face in ButtonFaces)
        {
            if (UiTex.Get(face) == null) continue;
            ZqGui.Tex(r, face);
            return;
        }
        // Reached only if none of the pictures was found, so the button can be seen and tapped
        // even then.
        ZqGui.Fill(r, new Color(0.5f, 0.15f, 0.1f, 0.9f));
        ZqGui.LabelCenter(r, "礼", ZqGui.TextGold);
    }

    /// <summary>
    /// Goes by AlarmOpen alone, not by the gifts, so the notice stays until it is confirmed or the
    /// flag is cleared from outside.
    /// </summary>
    public void DrawAlarm()
    {
        if (!AlarmOpen) return;
        var r = ZqGui.Place("领奖提示", new Rect((ZqGui.ScreenW - 319) / 2, (ZqGui.ScreenH - 143) / 2, 319, 143));
        using var _ = ZqGui.Layer("领奖提示", r);
        ZqGui.Fill(r.Inset(3), new Color(0.07f, 0.07f, 0.08f));
        ZqGui.Box(r, 20);
        Kit.Group(r.At(10, 10, 299, 92));
        Kit.Icon(r.At(17, 17, 32, 32), UiTex.Get(GiftBox));
        ZqGui.Paragraph(r.At(55, 16, 248, 70), "有可领取的道具。\n请到次元商人那里领取。");
        if (ZqGui.Button(r.At(118, 106, 82, 27), "确定")) AlarmOpen = false;
    }

    public void Draw(PremiumState? gifts)
    {
        ScreenRect = default;
        if (gifts is not { ListOpen: true })
        {
            _sel = null;
            return;
        }
        // Line marks the chosen row by reference, so the choice must be swapped for its
        // counterpart in the new list. If there is none, Find gives null and nothing is chosen.
        if (_refill.Happened(gifts, gifts.Serial)) _sel = gifts.Items.Find(IsChosen);
        using var w = Frame.Draw(true, ref ScreenRect);
        if (w.Closed)
        {
            // This doesn't hide the list; it goes when ListOpen turns false in the state.
            OnClose?.Invoke();
            return;
        }

        ZqGui.Label(w.At(11, 35, 245, 12), "可领取的道具");
        Items(w.At(6, 51, 345, 270), gifts.Items);
        ZqGui.Label(w.At(15, 331, 30, 12), "数量");
        _qty = TextBox.Draw(w.At(46, 329, 80, 16), Boxes + "数量", _qty, 12, numeric: true);
        // Text that doesn't give a number counts as the gift's whole count. Without a choice the
        // button does nothing.
        if (ZqGui.Button(w.At(180, 323, 84, 27), "领取") && _sel != null) OnWithdraw?.Invoke(_sel, Texts.Number(_qty, otherwise: _sel.Count));
        if (!ZqGui.Button(w.At(266, 323, 84, 27), "取消")) return;
        TextBox.Release(Boxes);
        OnClose?.Invoke();
    }

    /// <summary>The choice goes with its gift into a new list; it never passes to the gift that has taken its place.</summary>
    private bool IsChosen(PremiumItem item) => _sel != null && item == _sel with { Count = item.Count };

    private void Items(Rect box, List<PremiumItem> items)
    {
        foreach (var row in Kit.BoxRows(box, 38, items.Count, ref _row)) Line(row.Cut(323, 36), items[row.Index]);
        if (items.Count == 0) ZqGui.Label(box.At(8, 8, 300, 14), "没有可领取的道具");
    }

    private void Line(Row row, PremiumItem item)
    {
        using var about = ZqGui.About(item.Num);
        row.Mark(ReferenceEquals(item, _sel));
        Kit.Item(row.At(2, 2, 32, 32), item.ItemId, item.Count);
        ZqGui.Label(row.At(40, 3, 281, 14), $"{MiscUi.Name(ItemName, item.ItemId)}  ×{item.Count:N0}", ZqGui.TextWhite);
        if (item.Sender != "") ZqGui.Label(row.At(40, 19, 281, 14), $"送礼人：{item.Sender}");
        // Fills in the whole count, so that a tap followed by 领取 takes everything unless the
        // player types another number.
        if (row.Tapped) (_sel, _qty) = (item, Texts.Of($"{item.Count}"));
    }
}
