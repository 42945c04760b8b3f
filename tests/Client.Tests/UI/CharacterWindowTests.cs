/*
 * Runs the character's windows on a test screen and checks which requests their callbacks send. A
 * test fills state objects, passes a draw callback to Show, then taps places or presses texts. The
 * callbacks write into _sent, which Sent compares and empties, so the order of these calls
 * matters. Tap and Press let time pass after each click, as the windows tell double clicks and
 * late confirmations by the clock. The last test draws many full windows at once and measures what
 * a frame allocates.
 */
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.UI;
using Zq.State.Attribute;
using Zq.State.Henna;
using Zq.State.Items;
using Zq.State.Objects;
using Zq.State.Quests;
using Zq.State.Skills;
using Zq.UI.Common;
using Zq.UI.Windows;

namespace Zq.Client.Tests.UI;

/// <summary>The windows of items, skills and quests without skin and layout table: events in, callbacks out.</summary>
public sealed class CharacterWindowTests : IDisposable
{
    /// <summary>
    /// The object id of the enchant scroll, high enough not to meet the small ids of the other
    /// items in its test.
    /// </summary>
    private const int Scroll = 900;

    /// <summary>
    /// Each test gets a folder of its own, so settings saved by one can't reach another. Dispose
    /// deletes the folder through the path of this file.
    /// </summary>
    private readonly string _prefs = Path.Join(Directory.CreateTempSubdirectory("zq-prefs").FullName, "prefs.json");
    private readonly Screen _screen = new();
    private readonly InventoryState _bag = new();
    private readonly List<string> _sent = [];

    public void Dispose()
    {
        TextBox.Release();
        _screen.Dispose();
        TempFolder.Delete(Path.GetDirectoryName(_prefs)!);
    }

    /// <summary>
    /// The id also serves as the location and, unless another is given, as the item id. A second
    /// Put with the same id replaces the first.
    /// </summary>
    private InventoryItem Put(int id, int type = InventoryItem.Other, long count = 1, int? itemId = null) =>
        _bag.Items[id] = new InventoryItem { ObjectId = id, ItemId = itemId ?? id, Location = id, Type2 = type, Count = count, AttackElement = -2 };

    private void Show(Action draw)
    {
        _screen.Draw = draw;
        Wait(0.02f);
    }

    private void Wait(float seconds)
    {
        // The first frame lets the time pass and the second draws what has changed by then.
        _screen.Gui.Frame(seconds);
        _screen.Gui.Frame();
    }

    /// <summary>Slowly enough not to be half of a double click.</summary>
    private void Tap(Rect window, float x, float y)
    {
        // The place is counted from the window's upper left corner, so a test doesn't depend on
        // where the window opens.
        _screen.Click(window.X + x, window.Y + y);
        Wait(0.6f);
    }

    private void Press(params ReadOnlySpan<string> texts)
    {
        // The texts are pressed in turn and each must be on the screen by then, so a later one may
        // appear through an earlier press.
        foreach (var text in texts)
        {
            _screen.Gui.Click(text);
            Wait(0.6f);
        }
    }

    private void Sent(params string[] expected)
    {
        // Without arguments this demands that nothing was sent since the last check.
        Assert.Equal(expected, _sent);
        _sent.Clear();
    }

    [Fact]
    public void TheBagSelectsThenUsesAndADoubleClickUsesOnce()
    {
        Put(1);
        Put(2, InventoryItem.QuestItem);
        // Money comes first in the bag although its location is 9, so the cell at 240 holds it and
        // item 1 follows at 280.
        Put(9, itemId: InventoryState.AdenaId);
        var sword = Put(5, InventoryItem.Weapon);
        (sword.Equipped, sword.BodyPart) = (true, 0x4000);
        var wnd = new InventoryWnd { Open = true, ItemGrade = _ => "" };
        (wnd.OnSelect, wnd.OnUse) = (item => _sent.Add($"select {item.ObjectId}"), item => _sent.Add($"use {item.ObjectId}"));
        Show(() => wnd.Draw(_bag, null));
        var r = wnd.ScreenRect;

        // The second tap on a selected item uses it and ends the selection, so the third selects
        // again. The cell at 320 is empty, because the worn sword and the quest item are not on
        // this page.
        foreach (var x in new[] { 240, 280, 280, 280, 320 }) Tap(r, x, 80);
        Sent("select 9", "select 1", "use 1", "select 1");
        Wait(3);
        // Two clicks without a pause are one double click: one select and one use.
        _screen.Click(r.X + 280, r.Y + 80);
        Tap(r, 280, 80);
        Sent("select 1", "use 1");

        Press("任务");
        Tap(r, 240, 80);
        // The worn sword is reached at its place on the body, not in the grid. The count of 4
        // below includes it and the quest item.
        Tap(r, 185, 375);
        Sent("select 2", "select 5");
        Assert.True(_screen.Gui.Shows("(4/80)"));
    }

    /// <summary>
    /// Too large a number is cut down to what is there. Zero sends nothing and leaves the question
    /// open. With nothing typed, the whole count goes, be it 1 or the largest long.
    /// </summary>
    [Theory]
    [InlineData(1500, "7", "Destroy 1 7")]
    [InlineData(1500, "9999", "Destroy 1 1500")]
    [InlineData(1500, "0", null)]
    [InlineData(1, "", "Destroy 1 1")]
    [InlineData(long.MaxValue, "", "Destroy 1 9223372036854775807")]
    public void PartingWithAnItemAsksHowMany(long count, string typed, string? expected)
    {
        var item = Put(1, count: count);
        var wnd = new ItemOpsWnd { OnDo = (kind, id, n) => _sent.Add($"{kind} {id} {n}"), CanCrystallize = () => true };
        Show(() =>
        {
            wnd.Draw(new Rect(800, 70, 469, 417), item);
            wnd.DrawAsk(_bag);
        });
        // Permission to crystallize is given above, yet this item must not offer it.
        Assert.False(_screen.Gui.Shows("结晶化"));
        Press("摧毁");
        if (typed != "") _screen.Gui.Type(typed);
        Press("确定");
        Assert.Equal(expected, _sent.SingleOrDefault());
        // The question has a width as long as it is open, which must be so exactly when nothing
        // was sent.
        Assert.Equal(expected == null, wnd.AskRect.W > 0);
        // Once the question has closed, its text box must not go on taking the keys.
        if (expected != null) Assert.False(TextEdit.Focused);
    }

    [Fact]
    public void OnlyTheItemThatWasConfirmedIsEnchanted()
    {
        Put(1, InventoryItem.Weapon);
        Put(2, InventoryItem.Weapon);
        Put(Scroll);
        var state = new EnchantItemState { Open = true, ScrollItemId = Scroll, TargetObj = 1 };
        var wnd = new ItemEnchantWnd { OnEnchant = () => _sent.Add($"enchant {state.TargetObj}") };
        Show(() => wnd.Draw(state, _bag));

        Press("强化");
        // The target changes after the press and before anything was sent. The press was meant for
        // item 1, so it must not enchant item 2.
        state.TargetObj = 2;
        Wait(3);
        Sent();

        Press("强化", "强化");
        // Nothing has gone out in the 1.2 seconds since the first of the two presses. After a
        // further wait they make one request, not two.
        Sent();
        Wait(1.2f);
        Wait(3);
        Sent("enchant 2");

        // Without the scroll in the bag, a press leads to nothing.
        _bag.Items.Remove(Scroll);
        Press("强化");
        Wait(3);
        Sent();
    }

    [Fact]
    public void AnElementIsRemovedOnlyFromTheItemThatItWasPickedOn()
    {
        var armor = Put(1, InventoryItem.Armor);
        (armor.ElementDefense[0], armor.ElementDefense[3]) = (6, 60);
        Put(2, InventoryItem.Weapon);
        // Object 7 is not in the bag and gets no cell, so the first cell, at 30, is item 1 and the
        // one at 65 is item 2.
        var state = new AttributeState { RemoveOpen = true, Removable = { (7, 1), (1, 5000), (2, 9000) } };
        var wnd = new AttributeWnd { OnRemove = (id, element) => _sent.Add($"{id} {element}") };
        Show(() => wnd.DrawRemove(state, _bag));
        Assert.Equal("属性防御：火 6、地 60", AttributeWnd.ElemText(armor));

        Tap(wnd.RemoveRect, 30, 70);
        Press("○ 地 60");
        // Choosing another item drops the element picked on the first, so confirming now sends
        // nothing.
        Tap(wnd.RemoveRect, 65, 70);
        Press("确定");
        Sent();
        Tap(wnd.RemoveRect, 30, 70);
        // Two presses of the confirming button give one request, for object 1 and element 3.
        Press("○ 地 60", "确定", "确定");
        Sent("1 3");
        Assert.True(_screen.Gui.Shows("5,000"));
    }

    [Fact]
    public void ANewListFromTheTrainerNeverLeavesAnotherSkillSelected()
    {
        var state = new AcquireSkillState { Open = true, List = { new(3, 1, 0, 50, 0), new(4, 2, 3, 70, 0) } };
        var wnd = new AcquireSkillWnd { OnLearn = (id, level) => _sent.Add($"{id} {level}") };
        Show(() => wnd.Draw(state));
        // The first press comes before a skill is chosen and sends nothing, so one request
        // results.
        Press("学习", "技能 3  Lv1", "学习");
        Sent("3 1");
        // Skill 4 moves up into the row of skill 3. If the choice were kept by row, the next press
        // would learn the wrong skill.
        state.List.RemoveAt(0);
        Press("学习");
        Sent();
        Press("技能 4  Lv2/3");
        state.List.Clear();
        Press("学习");
        Sent();
    }

    [Fact]
    public void TheBookOffersThenUsesActiveSkillsOnly()
    {
        var skills = new SkillState { Skills = { new() { Id = 3, Level = 105 }, new() { Id = 4, Level = 1, Passive = true } } };
        var wnd = new SkillWnd { Open = true, OnPick = s => _sent.Add($"pick {s.Id}"), OnUse = s => _sent.Add($"use {s.Id}") };
        Show(() => wnd.Draw(skills));
        // Taps take turns: the first picks, the second uses and the third picks again. Level 105
        // is shown as +5.
        for (var i = 0; i < 3; i++) Tap(wnd.ScreenRect, 30, 100);
        Sent("pick 3", "use 3", "pick 3");
        Assert.True(_screen.Gui.Shows("技能 3  Lv +5"));

        Press("被动");
        for (var i = 0; i < 2; i++) Tap(wnd.ScreenRect, 30, 100);
        Sent();
        // A passive skill can be selected to be read about, though it sends neither a pick nor a
        // use.
        Assert.Equal(4, wnd.SelectedId);
    }

    [Fact]
    public void ASkillIsEnchantedOnlyAtThePriceThatWasShown()
    {
        // A level has its route in the hundreds and its step in the rest: 206 is step 6 of route
        // 2. The skill stands at 205, so 206 is its next step.
        var info = new SkillEnchantState { SkillId = 3, HasInfo = true, CanEnchant = true, Routes = { 105, 206, 305, 405 } };
        var (sp, level) = (10L, 205);
        var wnd = new SkillEnchantWnd { Open = true, Sp = () => sp };
        wnd.OnDetail = (type, _, level) => _sent.Add($"ask {type} {level}");
        wnd.OnEnchant = (type, _, level) => _sent.Add($"do {type} {level}");
        Show(() => wnd.Draw(info, level));
        // Cells are 43 apart, with rows as routes and columns as steps. Cell(1, 6) taps at 245,
        // 303.
        void Cell(int row, int enchant) => Tap(wnd.ScreenRect, 30 + 43 * (enchant - 1), 260 + 43 * row);
        void Enchant() => Tap(wnd.ScreenRect, 280, 490);

        for (var row = 0; row < 3; row++)
            for (var enchant = 4; enchant <= 7; enchant++) Cell(row, enchant);
        // Of twelve cells, those that match an offered level ask. The next step on the present
        // route asks with type 0 and other routes with type 3.
        Sent("ask 3 105", "ask 0 206", "ask 3 305");
        // Scrolls down by one route, so row 2 is now route 4 and row 0 is route 2.
        Press("▼");
        Cell(2, 5);
        Cell(0, 6);
        // The way changes for the cell already chosen, so its price is asked for again, now with
        // type 1.
        Press("受祝福的技能强化");
        Sent("ask 3 405", "ask 0 206", "ask 1 206");

        // A price for 405 arrives although 206 is chosen. It must not be taken as the price of
        // 206, so the button sends nothing.
        info.Cur = new SkillEnchantState.Detail { SkillId = 3, Level = 405, Sp = 1 };
        Enchant();
        Assert.True(_screen.Gui.Shows("先在「强化方式」点选一格。"));
        // Now type, skill and level match, but the price of 11 is more than the 10 SP at hand.
        info.Cur = new SkillEnchantState.Detail { Type = 1, SkillId = 3, Level = 206, Sp = 11 };
        Enchant();
        Assert.True(_screen.Gui.Shows("SP 不够。"));
        sp = 11;
        Enchant();
        // The second press on the same offer must not send it again.
        Enchant();
        Sent("do 1 206");

        // A success and a failure leave the step behind.
        foreach (var (now, shown) in new[] { (205, true), (206, false), (15, false) })
        {
            // The draw callback reads this variable, so the next frame sees the new level. At 205
            // the price stays on show; at 206 or 15 it belongs to a step that is over.
            level = now;
            Wait(0.02f);
            Assert.Equal(shown, _screen.Gui.Shows("成功率 : 0%"));
        }
    }

    [Fact]
    public void AQuestIsGivenUpByTwoPressesThoughRowsLieUnderThePanel()
    {
        var quests = new QuestState();
        // Twenty quests fill the list far enough for rows to lie under the buttons of the panel.
        quests.Active.AddRange(Enumerable.Range(1, 20).Select(id => new QuestEntry(id, id)));
        var preferences = new Preferences(_prefs);
        var wnd = new QuestWnd(preferences) { Open = true, OnAbort = id => _sent.Add($"{id}") };
        Show(() => wnd.Draw(quests));
        Press("任务 2", "详细信息", "放弃任务");
        // The wait lets the first press lapse, so the next one asks again instead of giving up the
        // quest.
        Wait(4);
        Press("放弃任务");
        Sent();
        Press("确定放弃？");
        Sent("2");

        Press("位置标记");
        // The default of 1 is passed here, so a 0 shows that the press was really stored.
        Assert.Equal(0, preferences.GetInt("任务-位置标记", 1));
    }

    [Fact]
    public void FullWindowsOfUnknownThingsMakeNoGarbage()
    {
        var (skills, quests) = (new SkillState(), new QuestState());
        var (learn, henna) = (new AcquireSkillState { Open = true }, new HennaState { Open = true });
        var attribute = new AttributeState { EnchantOpen = true, RemoveOpen = true };
        for (var id = 1; id <= 250; id++)
        {
            // Types 0 to 5 in turn and the largest count make the windows deal with many kinds and
            // the longest numbers.
            Put(id, id % 6, long.MaxValue);
            skills.Skills.Add(new SkillEntry { Id = id, Level = id });
            quests.Active.Add(new QuestEntry(id, -1));
            learn.List.Add(new LearnRow(id, 1, 2, int.MaxValue, 0));
            henna.List.Add(new HennaEntry(id, id, long.MaxValue, long.MaxValue, false));
            attribute.Removable.Add((id, long.MaxValue));
        }
        var (enchant, me, my) = (new EnchantItemState { Open = true }, new PlayerObject(), new MyStats { PledgeClass = 13 });
        var routes = new SkillEnchantState { SkillId = 1, Routes = { 101, 201 }, Cur = new() { SkillId = 1, Level = 101, Adena = 5 } };
        var (bag, book, drawer) = (new InventoryWnd { Open = true }, new SkillWnd { Open = true }, new SkillEnchantWnd { Open = true });
        var (status, journal) = (new StatusWnd { Open = true }, new QuestWnd(new Preferences(_prefs)) { Open = true });
        var (trainer, dyer, stone, scroll) = (new AcquireSkillWnd(), new HennaWnd(), new AttributeWnd(), new ItemEnchantWnd());
        Show(() =>
        {
            bag.Draw(_bag, my);
            book.Draw(skills);
            drawer.Draw(routes, 1);
            status.Draw(me, my);
            journal.Draw(quests);
            trainer.Draw(learn);
            dyer.Draw(henna, _bag);
            stone.Draw(attribute, _bag);
            stone.DrawRemove(attribute, _bag);
            scroll.Draw(enchant, _bag);
        });
        // The first frames may fill caches, which the measurement should leave out.
        for (var i = 0; i < 5; i++) _screen.Gui.Frame();
        // Shows that the windows do draw something; a frame that draws nothing would pass the
        // check below for no good reason.
        Assert.True(_screen.Gui.Shows("请放入要强化的装备"));
        // The limit is for all twenty frames together, which is 100 for each on average.
        Assert.InRange(Garbage.Of(() => _screen.Gui.Frame(), times: 20), 0, 20 * 100);
    }
}
