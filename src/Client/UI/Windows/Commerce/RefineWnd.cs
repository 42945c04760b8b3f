/*
 * Draws two separate dialogs from the RefineState it is handed and answers with callbacks; it
 * never writes to that state. Draw and DrawCancel run alike: reset the rectangle, leave early if
 * the state says closed, draw slots and status, advance a Progress, and offer a picker while an
 * item is missing. The button merely starts the Progress, and the request goes out from a later
 * call, when Ends reports a full bar. So both methods have to be called steadily, and also while
 * their dialog is closed, because that is where a running Progress gets stopped.
 */
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.State.Items;
using Zq.State.Refine;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>
/// Two dialogs: one refines a weapon with a life stone and gems, the other takes that away again. Each thing that is put
/// in shows only once the server has accepted it. While a dialog waits for an item, it is longer by a strip to pick it from.
/// </summary>
public sealed class RefineWnd
{
    private const float Width = 265, Height = 257, PickerH = 124;
    private const double ResultSeconds = 10;
    private const string Pattern = "RefineryWnd.RefineWnd_back_pattern", Bar = "Attribute_Earth";

    private static readonly WindowFrame MakeFrame = Frame("精炼", "RefineryWnd"), CancelFrame = Frame("取消精炼", "UnrefineryWnd");
    private static readonly Color Faint = new(1, 1, 1, 0.5f);
    /// <summary>
    /// The object id breaks ties, so pieces with the same item id keep a fixed order: (5, 20) comes
    /// before (5, 31).
    /// </summary>
    private static readonly Comparison<InventoryItem> ByItemId = (a, b) => (a.ItemId, a.ObjectId).CompareTo((b.ItemId, b.ObjectId));

    public Rect ScreenRect, CancelRect;
    public Func<int, string> ItemName = _ => "";

    /// <summary>Each gets the item's object id.</summary>
    public Action<int>? OnPutTarget, OnPutRefiner, OnPutCancel;

    public Action? OnRefine, OnCloseMake, OnCancelRefine, OnCloseCancel;

    private readonly BagList _targets = new((item, _) => item.Type2 is InventoryItem.Weapon or InventoryItem.Jewel, ByItemId);
    private readonly BagList _refined = new((item, _) => item.Augmentation != 0);
    private readonly BagList _stones;
    /// <summary>
    /// Progress is a struct that changes itself, so these fields must not become readonly; Start
    /// and Stop would then work on a copy and be lost.
    /// </summary>
    private Progress _prog, _cprog;
    private int _row, _crow;

    /// <summary>
    /// Built here because the filter reads the instance field ItemName, which a field initializer
    /// may not do. The name is asked for when the filter runs, so an ItemName set later still
    /// counts; with the default, which gives "", no stone matches.
    /// </summary>
    public RefineWnd() => _stones = new((item, _) => item.Type2 == InventoryItem.Other && ItemName(item.ItemId).Contains("生命"), ByItemId);

    /// <summary>Placed as with its picker, so that it doesn't jump when that comes and goes.</summary>
    private static WindowFrame Frame(string key, string layout) => new(key, key, Width, Height, (w, _) =>
        new((ZqGui.ScreenW - w) / 2, MathF.Max(20, (ZqGui.ScreenH - ZqGui.TopSize(layout, Width, Height).H - PickerH) / 2)))
    { Layout = layout };

    // ---- refining ----

    public void Draw(RefineState? refine, InventoryState? bag)
    {
        ScreenRect = default;
        if (refine is not { MakeOpen: true })
        {
            _prog.Stop();
            return;
        }
        // Either missing piece keeps the strip open, but a pending answer hides it, so nothing can
        // be exchanged under a request that is already out.
        var picking = !refine.Waiting && (refine.TargetObj == 0 || refine.RefinerObj == 0);
        using var w = MakeFrame.Draw(true, ref ScreenRect, moreHeight: picking ? PickerH : 0);
        if (w.Closed || CloseButton(w))
        {
            _prog.Stop();
            OnCloseMake?.Invoke();
            return;
        }

        Ground(w, w.El("BackPattern", 9, 39, 246, 137));
        WeaponSlot(w.El("ItemDragBox1Wnd", 77, 60, 37, 37), bag, refine.TargetObj, refine.TargetItemId);
        Slot(w.El("ItemDragBox2Wnd", 157, 60, 37, 37), refine.LifeStoneId, 0, 0, "生命石");
        // An item id of 0 leaves the slot empty, so the gem appears once GemOk is set, while its
        // price below shows as soon as the gem's id is known.
        Slot(w.El("ItemDragBox3Wnd", 117, 100, 37, 37), refine.GemOk ? refine.GemItemId : 0, refine.GemNeed, 0, "宝石");
        Instruction(w, MakeStatus(refine));
        if (refine.GemItemId != 0) Cost(w, ItemName(refine.GemItemId) is { Length: > 0 } gem ? gem : "宝石", $"需要 {refine.GemNeed:N0} 个");

        // This pair is what the two seconds are bound to. Ends comes before the button, so a press
        // in this call is first measured against the pair in the next one.
        var things = (refine.TargetObj, refine.RefinerObj);
        if (_prog.Ends(things)) OnRefine?.Invoke();
        // Ends has already stopped the Progress when the request leaves, so Share is 0 from then
        // on; the fixed 1 keeps the bar full until the answer is there.
        ZqGui.Gauge(w.El("RefineryProgress", 10, 210, 244, 7), Bar, refine.Waiting ? 1 : _prog.Share, 1);
        if (ZqGui.Button(w.El("btnRefine", 48, 224, 84, 27), "精炼") && refine is { GemOk: true, Waiting: false }) _prog.Start(things);

        if (!picking || bag == null) return;
        // The weapon is asked for first and the stone after it. The two lists are never shown
        // together and share one scroll row.
        if (refine.TargetObj == 0) Picker(w, _targets.Of(bag), ref _row, "点一下放进去（武器；服务器会再挑一次）：", "背包里没有可精炼的东西", OnPutTarget);
        else Picker(w, _stones.Of(bag), ref _row, "生命石，点一下放进去：", "背包里没有生命石", OnPutRefiner, counted: true);
    }

    /// <summary>
    /// The first matching arm wins, so the order counts: result 1 has to stand before the arm for 0
    /// and above, which would otherwise report it as a failure. A negative LastResult matches
    /// neither and leads to the plain prompt, as does a result older than ten seconds. The mask
    /// keeps the low 16 bits of each figure: 0x00020005 is shown as 5.
    /// </summary>
    private (string, Color) MakeStatus(RefineState refine) => refine switch
    {
        _ when _prog.Running => ("精炼中……", ZqGui.TextWhite),
        { Waiting: true } => ("等待结果……", ZqGui.TextWhite),
        { TargetObj: 0, LastResult: 1 } when Texts.Recent(refine.ResultAt, ResultSeconds) =>
            (Texts.Of($"精炼成功！（效果 {refine.Stat12 & 0xFFFF}／{refine.Stat34 & 0xFFFF}）\n可以再放下一把"), ZqGui.TextGold),
        { TargetObj: 0, LastResult: >= 0 } when Texts.Recent(refine.ResultAt, ResultSeconds) => ("精炼失败", ZqGui.TextLoss),
        { TargetObj: 0 } => ("请放入要精炼的武器", ZqGui.TextWhite),
        { RefinerObj: 0 } => ("请放入生命石", ZqGui.TextWhite),
        { GemOk: true } => ("按「精炼」开始", ZqGui.TextWhite),
        { Note.Length: > 0 } => (refine.Note, ZqGui.TextLoss),
        _ => ("正在放入宝石……", ZqGui.TextWhite),
    };

    // ---- taking it away ----

    public void DrawCancel(RefineState? refine, InventoryState? bag)
    {
        // Cleared before the early return, so a closed dialog leaves no old area behind.
        CancelRect = default;
        if (refine is not { CancelOpen: true })
        {
            _cprog.Stop();
            return;
        }
        var picking = refine.CancelObj == 0;
        using var w = CancelFrame.Draw(true, ref CancelRect, moreHeight: picking ? PickerH : 0);
        if (w.Closed || CloseButton(w))
        {
            _cprog.Stop();
            OnCloseCancel?.Invoke();
            return;
        }

        Ground(w, w.At(9, 39, 246, 137));
        WeaponSlot(w.El("Itemtounrefine", 116, 90, 37, 37), bag, refine.CancelObj, refine.CancelItemId);
        Instruction(w, CancelStatus(refine));
        Cost(w, "手续费", picking ? "" : Texts.Of($"{refine.CancelPrice:N0} 金币"));

        // The price belongs to the pair: if it changes from 1,000 to 2,000 while the bar runs,
        // Ends stops it, and the player has to press again with the new fee in view.
        var things = (refine.CancelObj, refine.CancelPrice);
        if (_cprog.Ends(things)) OnCancelRefine?.Invoke();
        ZqGui.Gauge(w.El("UnRefineryProgress", 10, 210, 244, 7), Bar, _cprog.Share, 1);
        if (ZqGui.Button(w.El("btnUnRefine", 48, 224, 84, 27), "取消精炼") && !picking) _cprog.Start(things);

        if (picking && bag != null) Picker(w, _refined.Of(bag), ref _crow, "精炼过的东西，点一下放进去：", "背包里没有精炼过的东西", OnPutCancel, warn: false);
    }

    /// <summary>
    /// An item in the slot takes precedence over an old result, so the outcome of the last removal
    /// can be read only while the slot is empty, and for ten seconds at most.
    /// </summary>
    private (string, Color) CancelStatus(RefineState refine) => refine switch
    {
        _ when _cprog.Running => ("取消精炼中……", ZqGui.TextWhite),
        { CancelObj: not 0 } => ("按「取消精炼」去掉精炼效果", ZqGui.TextWhite),
        { CancelResult: 1 } when Texts.Recent(refine.CancelAt, ResultSeconds) => ("精炼效果已经去掉了", ZqGui.TextGold),
        { CancelResult: >= 0 } when Texts.Recent(refine.CancelAt, ResultSeconds) => ("取消精炼失败", ZqGui.TextLoss),
        _ => ("请放入要去掉精炼效果的武器", ZqGui.TextWhite),
    };

    // ---- what both are made of ----

    private static bool CloseButton(WindowScope w) => ZqGui.Button(w.El("btnClose", 133, 224, 84, 27), "关闭");

    /// <summary>
    /// Has to come before the slots and texts, which are drawn on top of these grounds.
    /// </summary>
    private static void Ground(WindowScope w, Rect pattern)
    {
        Kit.Group(w.El("Groupbox1", 5, 35, 254, 145));
        ZqGui.Tex(pattern, Pattern, Faint);
        Kit.Group(w.El("Groupbox2", 5, 185, 254, 37));
    }

    private static void Instruction(WindowScope w, (string Text, Color Color) status) =>
        ZqGui.ParagraphCenter(w.El("txtInstruction", 14, 142, 238, 36), status.Text, status.Color);

    private static void Cost(WindowScope w, string what, GuiText amount)
    {
        ZqGui.Label(w.At(13, 190, 120, 14), what);
        ZqGui.Value(w.At(137, 190, 114, 14), amount);
    }

    /// <summary>
    /// The enchant level is known from the bag alone. If the bag is null or lacks the object, the
    /// slot falls back to the item id from the state and shows no enchant.
    /// </summary>
    private void WeaponSlot(Rect box, InventoryState? bag, int objectId, int itemId)
    {
        var item = objectId != 0 ? bag?.Items.GetValueOrDefault(objectId) : null;
        Slot(box, item?.ItemId ?? itemId, 0, item?.Enchant ?? 0, "武器");
    }

    private void Slot(Rect box, int itemId, long count, int enchant, string caption)
    {
        const string face = "RefineryWnd.refineslot_item";
        if (UiTex.Get(face) != null) ZqGui.Tex(box, face);
        else ZqGui.Inset(box);
        // The caption reaches 12 past the box on either side and so stays centred under it: a box
        // 37 wide gets a caption 61 wide.
        ZqGui.Center(box.At(-12, box.H + 1, box.W + 24, 12), caption, ZqGui.TextGray);
        // Returning after the face and caption keeps an empty slot visible as a place to fill.
        if (itemId == 0) return;
        var cell = Kit.Item(box.At(2, 2, 32, 32), itemId, count, enchant);
        if (cell.Asked) cell.Tip(Texts.ItemName(ItemName, itemId));
    }

    /// <param name="warn">The tooltip says when an item is refined already.</param>
    private void Picker(WindowScope w, List<InventoryItem> items, ref int row, string caption, string whenEmpty, Action<int>? put,
        bool counted = false, bool warn = true)
    {
        // It begins in the margin under the buttons, so that its last row keeps clear of the frame.
        var strip = w.At(11, w.R.H - PickerH - 4, 238, PickerH);
        ZqGui.Label(strip.At(0, -2, strip.W, 12), caption);
        foreach (var (item, r) in Kit.Grid(strip.At(0, 12, strip.W, 108), items, ref row))
        {
            // Stones show the size of their stack; everything else is shown as a single piece.
            var cell = item.Cell(r, counted ? item.Count : 1);
            if (cell.Asked) cell.Tip(Texts.ItemTitle(ItemName, item.ItemId, item.Enchant), warn && item.Augmentation != 0 ? "（已经精炼过）" : "");
            if (cell.Tapped) put?.Invoke(item.ObjectId);
        }
        if (items.Count == 0) ZqGui.Label(strip.At(4, 16, 220, 14), whenEmpty);
    }

    /// <summary>The two seconds between the press and the request. They are for certain things, and stop when those are exchanged.</summary>
    private struct Progress
    {
        private const double Seconds = 2;

        private double _since;
        private (long, long) _things;

        public bool Running { get; private set; }
        /// <summary>
        /// Half a second after Start this gives 0.25, and from two seconds on it stays at 1. It is
        /// 0 whenever nothing runs, which also keeps Ends false before the first Start.
        /// </summary>
        public readonly double Share => Running ? Math.Clamp((Time.RealNow - _since) / Seconds, 0, 1) : 0;

        public void Start((long, long) things)
        {
            // Further presses while it runs are ignored; they neither restart the clock nor change
            // what it was started for.
            if (!Running) (Running, _since, _things) = (true, Time.RealNow, things);
        }

        public void Stop() => Running = false;

        /// <summary>True once, when the bar is full.</summary>
        public bool Ends((long, long) things)
        {
            // Checked ahead of the clock, so an exchange in the very call in which the bar would
            // fill yet yields no request. Stopping an idle Progress changes nothing, so the stale
            // pair left from an earlier run does no harm.
            if (things != _things) Stop();
            if (Share < 1) return false;
            // This is what makes the result true just once: with Running off, Share falls to 0 and
            // the next call returns false.
            Stop();
            return true;
        }
    }
}
