/*
 * Draws the mailbox: two lists of letters, one opened letter, and a form with a picker for
 * attachments. Draw first brings the attachments in line with the bag, then shows the letter in
 * mail.Open if there is one, and otherwise the page of the chosen tab. Letters and lists come from
 * MailState, and the callbacks carry requests out. The draft lives in this class: a successful
 * OnSend only notes what was sent, and the draft stays until ClearSent is called, so a letter that
 * fails on its way is not lost.
 */
using Zq.Engine;
using Zq.State.Items;
using Zq.State.Mail;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The post: received and sent letters, one letter with its attachments, and a form to write one.</summary>
public sealed class MailWnd
{
    /// <summary>Gives why the letter can't be sent, or null when it is on its way.</summary>
    public delegate string? SendFn(string to, string subject, string text, IReadOnlyList<(int ObjectId, long Count)> items, bool cod, long amount);

    /// <summary>An attachment stays the same one when the bag leaves less of it.</summary>
    private sealed class Att
    {
        public int ObjId, ItemId;
        /// <summary>
        /// CountAttached lowers this in place and never raises it again.
        /// </summary>
        public long Count;
    }

    private const int InboxTab = 0, OutboxTab = 1, ComposeTab = 2;
    /// <summary>
    /// Used only to show the price: three attachments make 100 + 3 * 1000 = 3100. OnSend is not
    /// given the sum.
    /// </summary>
    private const int Postage = 100, PostagePerItem = 1000;
    private const string Boxes = "邮件.", CountBox = Boxes + "数量";

    private static readonly WindowFrame Frame = new("邮件箱", "邮件箱", 300, 380, Spots.Top(40)) { Boxes = Boxes };

    public bool Open;
    public Rect ScreenRect;
    public Func<int, string> ItemName = _ => "";
    public Action? OnInbox, OnOutbox, OnAttachable, OnBack;
    public Action<bool, int>? OnRead, OnDelete;
    public Action<int>? OnTake, OnReject, OnCancel;
    public SendFn? OnSend;

    private readonly List<Att> _att = [];
    private InventoryState _bag = new();
    /// <summary>
    /// The bag's Version at the last CountAttached.
    /// </summary>
    private int _bagSeen;
    private readonly ScrollArea _scroll = new();
    /// <summary>
    /// _row serves two views: the first letter shown in a list, and the first line of the grid in
    /// the picker. That is why it is set to 0 on moving between them.
    /// </summary>
    private int _tab, _row, _pickObj;
    private Arm<int> _delArm = new();
    private bool _picking, _cod;
    private string _to = "", _subj = "", _text = "", _cnt = "", _adena = "";
    private string? _err;

    // The letter on its way.
    private (string To, string Subject, string Text) _sent;
    /// <summary>
    /// Holds the same Att objects as _att did, not copies, so ClearSent finds them by reference
    /// even if their Count has gone down since.
    /// </summary>
    private List<Att> _sentItems = [];

    /// <summary>How long a letter is still kept.</summary>
    public static string Days(int seconds) => seconds switch
    {
        <= 0 => "",
        < 3600 => Texts.Of($"剩{Math.Max(1, seconds / 60)}分"),
        < 86400 => Texts.Of($"剩{seconds / 3600}时"),
        _ => Texts.Of($"剩{seconds / 86400}天"),
    };

    /// <summary>
    /// Leaves the draft as it is and drops only its error. The page's data is not requested here,
    /// as it is when a tab is pressed.
    /// </summary>
    public void Show(int tab) => (Open, _tab, _err, _row, _picking) = (true, tab, null, 0, false);

    /// <summary>
    /// Replaces the texts and attachments of the current draft, then puts the cursor in the body,
    /// as recipient and subject are already filled in.
    /// </summary>
    public void Reply(string to, string subject)
    {
        (_tab, _to, _text, _err, _cod) = (ComposeTab, to, "", null, false);
        // Keeps prefixes from piling up: "Re: Hello" stays as it is and "Hello" becomes "Re:
        // Hello". The test minds case, so "RE: Hello" gets another prefix.
        _subj = subject.StartsWith("Re:", StringComparison.Ordinal) ? subject : "Re: " + subject;
        _att.Clear();
        TextBox.Focus(Boxes + "内容");
    }

    /// <summary>
    /// _cnt needs no clearing, since tapping an item in the picker sets it.
    /// </summary>
    private void ClearDraft()
    {
        _to = _subj = _text = _adena = "";
        (_err, _cod, _picking) = (null, false, false);
        _att.Clear();
    }

    /// <summary>The letter has gone, with all that was attached. The next one, begun meanwhile, stays.</summary>
    public void ClearSent()
    {
        // Done even if the texts have changed: these items left with the letter and must not stay
        // attached to the next one.
        _att.RemoveAll(_sentItems.Contains);
        // Only a draft whose texts are still those that were sent is cleared as a whole.
        if (_sent == (_to, _subj, _text)) ClearDraft();
    }

    public void Draw(MailState? mail, InventoryState bag)
    {
        using var w = Frame.Draw(Open && mail != null, ref ScreenRect);
        if (w.Closed)
        {
            Open = false;
            OnBack?.Invoke();
        }
        if (!w.Shown) return;
        _bag = bag;
        // Comes before any drawing, so the form never offers to send more than the bag now holds.
        if (_bagSeen != bag.Version) CountAttached();
        // This is the letter being read, not the window's own Open flag. While there is one, tabs
        // and form are not drawn.
        if (mail!.Open is { } letter)
        {
            DrawLetter(w.Content, letter);
            return;
        }

        // Drawn before the page is chosen, because a press changes _tab and the page below should
        // already match it.
        DrawTabs(w.Content with { H = 20 }, mail.UnreadCount);
        var page = w.Content.Below(24);
        if (_tab != ComposeTab) DrawList(page, _tab == OutboxTab ? mail.Outbox : mail.Inbox, sent: _tab == OutboxTab);
        else if (_picking) DrawPicker(page, mail.Attachable);
        else DrawForm(page, mail.Sending.Waits());
    }

    private void DrawTabs(Rect line, int unread)
    {
        if (!Kit.TabPressed(line.Column(0, 3), 4, ref _tab, unread > 0 ? Texts.Of($"收件箱({unread})") : "收件箱", "寄件箱", "写信")) return;
        // A list starts at its top. The form gets the cursor in the recipient's box only while
        // that is empty, so a begun draft is not disturbed.
        if (_tab != ComposeTab) _row = 0;
        else if (_to == "") TextBox.Focus(Boxes + "收件人");
        OnBack?.Invoke();   // a letter asked for before would cover this page
        (_tab switch { InboxTab => OnInbox, OutboxTab => OnOutbox, _ => OnAttachable })?.Invoke();
    }

    // ---- the lists ----

    private void DrawList(Rect c, List<MailHeader> letters, bool sent)
    {
        Kit.Group(c with { H = c.H - 4 });
        if (letters.Count == 0) Kit.Empty(c, "没有信");
        // Whole rows of 34 only: a height of 330 gives (330 - 8) / 34, cut down to 9.
        var visible = (int)((c.H - 8) / 34);
        // Takes _row by reference, so it has to run before the loop that reads it.
        Kit.Pager(c.At(0, 2, c.W - 2, c.H - 8), letters.Count - visible, ref _row);
        for (var i = 0; i < visible && _row + i < letters.Count; i++)
            DrawRow(c.At(3, 2 + 34 * i, c.W - 22, 32), letters[_row + i], sent);
    }

    private void DrawRow(Rect r, MailHeader letter, bool sent)
    {
        using var about = ZqGui.About(letter.Id);
        ZqGui.Fill(r, new Color(0.12f, 0.11f, 0.09f, letter.Unread ? 0.85f : 0.45f));
        if (letter.Unread) ZqGui.Fill(r with { W = 3 }, new Color(0.95f, 0.8f, 0.4f));
        ZqGui.Label(r.At(6, 2, r.W - 60, 14), letter.Subject, letter.Unread ? ZqGui.TextWhite : ZqGui.TextGray);
        var marks = Texts.Of($"{(letter.HasAttach ? "［附件］" : "")}{(letter.Cod ? "［付款］" : "")}{(letter.Returned ? "（退回）" : "")}");
        ZqGui.Label(r.At(6, 16, r.W - 60, 14), $"{(sent ? "给 " : "")}{(letter.BySystem ? "系统" : letter.Other)} {marks}", ZqGui.TextGray);
        // Days cuts down to a single unit: 5400 seconds show as 1 hour and 172000 as 1 day. Less
        // than a minute still shows as 1 minute, and zero or below as nothing.
        ZqGui.Label(r.At(r.W - 54, 9, 54, 14), Days(letter.SecondsLeft), ZqGui.TextGray);
        if (!Kit.Tapped(r)) return;
        // The next letter must start at its top and without a delete button armed for another. The
        // letter itself appears only once mail.Open holds it.
        _delArm.Clear();
        _scroll.Offset = 0;
        OnRead?.Invoke(sent, letter.Id);
    }

    // ---- one letter ----

    private void DrawLetter(Rect c, MailBody letter)
    {
        using var about = ZqGui.About(letter.Id);
        ZqGui.Label(c.At(2, 0, c.W, 14), $"{(letter.Sent ? "收件人：" : "寄件人：")}{(letter.BySystem ? "系统" : letter.Other)}", ZqGui.TextGold);
        ZqGui.Label(c.At(2, 16, c.W, 14), $"主题：{letter.Subject}", ZqGui.TextWhite);
        Kit.Group(c.At(0, 34, c.W, 150));
        var area = c.At(4, 38, c.W - 8, 142);
        var width = area.W - 20 / ZqGui.S;
        // At least as high as the visible area; only longer text makes the view scroll.
        var height = MathF.Max(area.H, ZqGui.ParagraphHeight(letter.Content, width));
        using (var view = _scroll.View(area, height)) ZqGui.Paragraph(view.At(0, 0, width, height), letter.Content);

        DrawAttachments(c.Below(188), letter);
        DrawLetterButtons(c.At(0, c.H - 28, c.W, 24), letter);
    }

    private void DrawAttachments(Rect c, MailBody letter)
    {
        var heading = c.At(2, 0, c.W, 14);
        if (letter.Items.Count == 0)
        {
            // A price without items is shown only if the letter is not marked as having
            // attachments. If it is marked but lists none, the space stays empty.
            if (letter is { ReqAdena: > 0, HasAttach: false }) ZqGui.Label(heading, $"要付 {letter.ReqAdena:N0} 金币", ZqGui.TextGray);
            return;
        }
        if (letter.Cod) ZqGui.Label(heading, $"附件（要付 {letter.ReqAdena:N0} 金币）", new Color(1, 0.75f, 0.4f));
        else ZqGui.Label(heading, "附件", ZqGui.TextGray);
        for (var i = 0; i < letter.Items.Count; i++) DrawItem(c.At(35 * i, 16, 33, 33), letter.Items[i], letter.Items[i].Count);
    }

    private Cell DrawItem(Rect r, InventoryItem item, long count, bool selected = false)
    {
        var cell = item.Cell(r, count, selected);
        // The tip's texts are built only when the cell asks for them, and a quantity is named from
        // 2 upwards.
        if (cell.Asked) cell.Tip(Texts.ItemName(ItemName, item.ItemId), count >= 2 ? Texts.Of($"数量 {count}") : "");
        return cell;
    }

    private void DrawLetterButtons(Rect line, MailBody letter)
    {
        if (ZqGui.Button(line.Column(0, 4), "返回"))
        {
            _delArm.Clear();
            OnBack?.Invoke();
        }
        // Armed is tied to the letter's id and has a second caption for confirming, so deleting
        // takes more than one press.
        if (Kit.Armed(line.Column(3, 4), ref _delArm, letter.Id, "删除", "确定删除")) OnDelete?.Invoke(letter.Sent, letter.Id);

        var middle = line.Column(1, 4).Union(line.Column(2, 4));
        // Letters with items can be cancelled by the sender, or taken and returned by the
        // receiver; system letters can't be returned. A received letter without items can be
        // answered unless it is from the system. The remaining ones, sent or system letters
        // without items, get no middle button.
        switch (letter)
        {
            case { Sent: true, Items.Count: > 0 }:
                if (ZqGui.Button(middle, "取消寄送")) OnCancel?.Invoke(letter.Id);
                break;
            case { Sent: false, Items.Count: > 0 }:
                if (ZqGui.Button(line.Column(1, 4), letter.Cod ? "付款收取" : "收取附件")) OnTake?.Invoke(letter.Id);
                if (!letter.BySystem && ZqGui.Button(line.Column(2, 4), "退回")) OnReject?.Invoke(letter.Id);
                break;
            case { Sent: false, BySystem: false }:
                if (!ZqGui.Button(middle, "回信")) break;
                // Lets go of the letter before Reply fills the form, because an open letter is
                // drawn in place of the form.
                OnBack?.Invoke();
                Reply(letter.Other, letter.Subject);
                break;
        }
    }

    // ---- writing ----

    /// <summary>Of what is attached, no more can be sent than is still in the bag.</summary>
    private void CountAttached()
    {
        // Noted first, so the count is not repeated until the bag changes again.
        _bagSeen = _bag.Version;
        // Runs backwards because RemoveAt shifts what follows. With 50 attached and 30 loose in
        // the bag, 30 stay attached; with none left the attachment goes.
        for (var i = _att.Count - 1; i >= 0; i--)
            if (Math.Min(_att[i].Count, _bag.Loose(_att[i].ObjId)) is > 0 and var count) _att[i].Count = count;
            else _att.RemoveAt(i);
    }

    private void DrawForm(Rect c, bool sending)
    {
        ZqGui.Label(c.At(2, 2, 50, 14), "收件人", ZqGui.TextGray);
        _to = TextBox.Draw(c.At(50, 0, c.W - 50, 18), Boxes + "收件人", _to, MailRequests.LongestName);
        ZqGui.Label(c.At(2, 24, 50, 14), "主题", ZqGui.TextGray);
        _subj = TextBox.Draw(c.At(50, 22, c.W - 50, 18), Boxes + "主题", _subj, MailRequests.LongestSubject);
        _text = TextBox.DrawArea(c.At(0, 44, c.W, 104), Boxes + "内容", _text, MailRequests.LongestText);

        ZqGui.Label(c.At(2, 152, c.W, 14), $"附件 {_att.Count}/{MailRequests.MostItems}（点格子拿掉）", ZqGui.TextGray);
        for (var i = 0; i < MailRequests.MostItems; i++) DrawSlot(c.At(35 * i, 168, 33, 33), i);
        // Payment can be asked only for attachments, so the row vanishes with the last of them.
        if (_att.Count > 0) DrawPayment(c.Below(206));
        ZqGui.Label(c.At(2, 228, c.W, 14), $"邮资 {Postage + PostagePerItem * _att.Count:N0} 金币{(_att.Count > 0 ? "（附件要在城里寄）" : "")}", ZqGui.TextGray);
        ZqGui.Label(c.At(2, 242, c.W, 14), _err, new Color(1, 0.45f, 0.4f));

        // Off while a letter is still waiting, since _sent and _sentItems have room for just one.
        using (ZqGui.Off(sending))
        using (ZqGui.About(_att.Count))   // what has just gone from the bag has gone from the letter
            if (ZqGui.Button(c.At(0, c.H - 28, 90, 24), "寄出"))
            {
                // _cod can still be set from before the last attachment was taken off, hence the
                // second test. The items go out as new pairs, apart from the Att objects that may
                // change later.
                _err = OnSend?.Invoke(_to, _subj, _text, _att.ConvertAll(a => (a.ObjId, a.Count)), _cod && _att.Count > 0, Texts.Number(_adena));
                // Notes what went out for ClearSent. The list is copied because the player may add
                // or remove attachments while the letter is on its way.
                if (_err == null) (_sent, _sentItems) = ((_to, _subj, _text), [.. _att]);
            }
        if (ZqGui.Button(c.At(96, c.H - 28, 90, 24), "清除")) ClearDraft();
    }

    /// <summary>
    /// A filled slot gives up its item when tapped. Only the first empty one opens the picker;
    /// those after it do nothing, so attachments stay without gaps.
    /// </summary>
    private void DrawSlot(Rect r, int i)
    {
        Kit.Group(r);
        if (i < _att.Count)
        {
            if (Kit.Item(r, _att[i].ItemId, _att[i].Count).Tapped) _att.RemoveAt(i);
        }
        else if (i == _att.Count && Kit.Tapped(r))
        {
            (_picking, _pickObj) = (true, 0);
            OnAttachable?.Invoke();
        }
    }

    private void DrawPayment(Rect c)
    {
        if (ZqGui.Tab(c.At(0, 0, 88, 20), _cod ? "☑付款要求" : "☐付款要求", _cod)) _cod = !_cod;
        if (!_cod) return;
        _adena = TextBox.Draw(c.At(94, 1, 100, 18), Boxes + "金额", _adena, 13, numeric: true);
        ZqGui.Label(c.At(198, 3, 40, 14), "金币", ZqGui.TextGray);
    }

    // ---- choosing an attachment ----

    private void DrawPicker(Rect c, List<InventoryItem> items)
    {
        ZqGui.Label(c.At(2, 0, c.W, 14), "挑一件放进信里", ZqGui.TextGray);
        Kit.Group(c.At(0, 16, c.W, 230));
        // Has to come before Picked, so that an item tapped now is already the one named and added
        // below.
        DrawOffer(c, items);
        if (items.Count == 0) Kit.Empty(c.Below(16), "没有能寄的东西");
        // The arrows may push _row out of range; DrawOffer clamps it before its next use.
        if (ZqGui.Button(c.At(c.W - 34, 248, 15, 15), "▲", rapid: true)) _row--;
        if (ZqGui.Button(c.At(c.W - 17, 248, 15, 15), "▼", rapid: true)) _row++;

        var picked = Picked(items);
        var owned = _bag.Loose(_pickObj);
        if (picked != null) ZqGui.Label(c.At(2, 270, c.W - 110, 14), Texts.ItemName(ItemName, picked.ItemId), ZqGui.TextWhite);
        // A single piece needs no number, so the box is shown only from two upwards.
        if (picked != null && owned > 1) _cnt = TextBox.Draw(c.At(c.W - 100, 268, 100, 18), CountBox, _cnt, 13, numeric: true);

        if (ZqGui.Button(c.At(0, c.H - 28, 90, 24), "放入") && picked != null)
        {
            // Picked returns an item only while some of it is loose in the bag, so owned is at
            // least 1 and the range is valid. With 20 owned, 0 becomes 1 and 500 becomes 20.
            _att.Add(new Att { ObjId = picked.ObjectId, ItemId = picked.ItemId, Count = Math.Clamp(Texts.Number(_cnt, owned), 1, owned) });
            (_picking, _row) = (false, 0);
        }
        if (ZqGui.Button(c.At(96, c.H - 28, 90, 24), "取消")) (_picking, _row) = (false, 0);
    }

    private void DrawOffer(Rect c, List<InventoryItem> items)
    {
        const int rows = 6;
        // A width of 290 gives (290 - 6) / 35, cut down to 8 columns. At least one is kept, as the
        // next line divides by it.
        var columns = Math.Max(1, (int)((c.W - 6) / 35));
        // Lines are rounded up: 60 items in 8 columns make 8 lines, so with 6 visible _row goes
        // from 0 to 2.
        _row = Math.Clamp(_row, 0, Math.Max(0, (items.Count + columns - 1) / columns - rows));
        // Starting below zero counts off the items scrolled out above: with _row 1 and 8 columns,
        // the first 8 get -8 to -1 and are not drawn.
        var next = -_row * columns;
        foreach (var item in items)
        {
            var count = _bag.Loose(item.ObjectId);
            // Skipped before next is advanced, so an item that isn't offered leaves no hole in the
            // grid.
            if (count == 0 || IsAttached(item.ObjectId)) continue;
            var k = next++;
            if (k >= rows * columns) break;
            if (k < 0 || !DrawItem(c.At(3 + 35 * (k % columns), 19 + 35 * (k / columns), 33, 33), item, count, item.ObjectId == _pickObj).Tapped) continue;
            (_pickObj, _cnt) = (item.ObjectId, count.ToString());
            TextBox.Focus(CountBox);
        }
    }

    /// <summary>
    /// Looks the item up again in each pass, because the offer and the bag can change while the
    /// picker is open. Null when nothing is chosen or none of it is left.
    /// </summary>
    private InventoryItem? Picked(List<InventoryItem> items)
    {
        foreach (var item in items)
            if (item.ObjectId == _pickObj && _bag.Loose(_pickObj) > 0) return item;
        return null;
    }

    /// <summary>
    /// An object that is attached, even in part, is not offered again; to change its number it has
    /// to be taken off first.
    /// </summary>
    private bool IsAttached(int objectId)
    {
        foreach (var attached in _att)
            if (attached.ObjId == objectId) return true;
        return false;
    }
}
