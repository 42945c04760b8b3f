/*
 * Runs a scripted session against a login and a game server and logs what comes back. Start
 * launches Connect, which gets a ticket, creates the game client and session, and lets Bind attach
 * the handlers before connecting. The character list triggers Select; entering the world sets
 * _entered, the zero point of the timetable in Update. Update also pumps the client each frame and
 * finally disposes it. Say collects lines under a lock, and OnGui copies them into its own
 * measured list to draw them.
 */
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;
using Zq.Engine.UI;
using Zq.Net.Game;
using Zq.Net.Login;
using Zq.State;
using Zq.State.Combat;
using Zq.State.Lobby;
using Zq.State.Objects;
using Zq.State.Skills;
using Zq.State.Target;
using Zq.UI.Common;

namespace Zq.Boot;

/// <summary>
/// Checks a whole session against real servers without the game's interface: logs in, enters the world with the
/// account's last character, tries a few requests for half a minute and leaves again. Every step is a line on the screen
/// and in the debug log.
/// </summary>
public sealed class BootTestScreen : Component, IStart, IUpdate, IGuiPass
{
    /// <summary>
    /// Guards _lines, which other threads may extend through Say. _shown needs no lock, since only
    /// the GUI pass touches it.
    /// </summary>
    private readonly Lock _lock = new();
    private readonly List<string> _lines = [];

    // The lines as the panel shows them, with their heights at its present width.
    private readonly List<(string Text, float Height)> _shown = [];
    private readonly ScrollArea _scroll = new() { Notch = 60 };
    private GuiStyle? _style;
    private float _shownWidth;

    private GameClient? _game;
    private GameSession? _session;
    /// <summary>
    /// A negative _entered means that the world has not been entered yet, and holds back the whole
    /// timetable.
    /// </summary>
    private double _entered = -1, _lastReport;
    /// <summary>
    /// 0 before the target request is due, 1 once that moment has passed, 2 once the cancelling has
    /// been dealt with.
    /// </summary>
    private int _step;
    private bool _askedSkills, _reportedDetail;
    private int _skillListCount;

    public static void AutoStart()
    {
        // A second call while the screen exists adds nothing, so no two sessions run for the same
        // account from here.
        if (Scene.Current.Find("开机测试画面") == null) new SceneObject("开机测试画面").Add<BootTestScreen>();
    }

    /// <summary>
    /// The task is not awaited; Connect therefore catches its own exceptions and turns them into
    /// lines, or a failure would go unnoticed.
    /// </summary>
    public void Start() => _ = Connect();

    private async Task Connect()
    {
        if (TestSettings.Read() is not { } settings)
        {
            Say("找不到测试设定：" + TestSettings.FilePath);
            Say("请建这个档案，内容照这样写五行：host=127.0.0.1  port=2106  account=测试帐号  password=测试密码  server=1");
            return;
        }
        try
        {
            await Connect(new TestLogin(settings));
        }
        catch (LoginException e)
        {
            Say("【失败】登录被拒：" + e.Message);
        }
        catch (Exception e)
        {
            Say($"【失败】出错：{e.GetType().Name}：{e.Message}");
        }
    }

    private async Task Connect(TestLogin settings)
    {
        Say($"连登录服 {settings.Host}:{settings.Port} …");
        // Disposed when the method ends, so the login client lives until the game connection has
        // been made or has failed.
        using var login = new LoginClient { Log = Say };
        var ticket = await settings.Ticket(login, entry => Say("  服务器 " + entry));

        Say($"连游戏服 {ticket.Server.Ip}:{ticket.Server.Port} …");
        // Stored in the field before connecting, so Update already pumps this client while
        // ConnectAsync is pending.
        _game = new GameClient { Log = Say };
        _game.Disconnected += reason => Say("断线：" + reason);
        _session = new GameSession(_game) { Log = Say };
        // The handlers must be in place before the connection opens, or early events such as the
        // character list could be missed.
        Bind(_session);
        await _game.ConnectAsync(ticket, CancellationToken.None);
    }

    private void Bind(GameSession s)
    {
        s.Lobby.ListChanged += () => Select(s);
        s.World.EnteredWorld += () =>
        {
            var me = s.World.Me!;
            Say($"【通过】进入世界：{me.Name} Lv{me.Level} 位置({me.X},{me.Y},{me.Z}) 血{me.CurHp}/{me.MaxHp}");
            // Starts the timetable: the times in Update count in real seconds from here.
            _entered = Time.RealNow;
        };
        s.Target.Changed += id => Say(id != 0 ? $"【通过】服务器确认选中目标：{Describe(id)}，颜色 {s.Target.Color}" : "【通过】目标已取消（服务器确认）");
        s.Combat.Attacked += attack => Say(Text(attack));
        s.Combat.Died += death => Say("看到死亡：" + Describe(death.ObjectId));
        s.Combat.CombatMode += (id, on) => Say($"{Describe(id)} {(on ? "进入" : "离开")}战斗姿势");
        s.Skills.Changed += () => Say($"收到技能表第 {++_skillListCount} 次：{s.Skills.Skills.Count} 个（{string.Join(' ', s.Skills.Skills.Select(k => k.Id))}）");
        s.Combat.ActionFailed += () => Say("服务器回：动作处理完、解锁（ActionFail，进世界和选目标后都会有，正常）");
    }

    private void Select(GameSession s)
    {
        var characters = s.Lobby.Characters;
        Say($"【通过】拿到角色列表：{characters.Count} 个角色");
        foreach (var c in characters) Say("  · " + c);
        if (characters.Count == 0)
        {
            Say("测试帐号还没有角色：请用电脑客户端登这个帐号建一个角色，再重开。");
            return;
        }
        // Without a character marked as last used, the first one is taken; the list is known not
        // to be empty here.
        var chosen = characters.Find(c => c.LastUsed) ?? characters[0];
        Say("选角：" + chosen.Name);
        LobbyRequests.SelectCharacter(s, chosen.Slot);
    }

    private string Text(AttackInfo attack)
    {
        // Only the first hit is reported. An attack without hits uses the default value, as
        // indexing the empty list would throw.
        var hit = attack.Hits.Count > 0 ? attack.Hits[0] : default;
        return $"看到出手：{Describe(attack.AttackerId)} → {Describe(hit.TargetId)}，伤害 {hit.Damage}{(hit.Miss ? "（没打中）" : "")}{(hit.Critical ? "（暴击）" : "")}";
    }

    // ---- the script, in seconds since the entry ----

    public void Update()
    {
        // Comes before the entry check, because the client must be served during login and
        // character selection too.
        _game?.Pump(200);
        if (_entered < 0 || _session is not { } s) return;
        var now = Time.RealNow - _entered;
        // Clearing _game makes the later requests impossible, and reports have stopped at 31
        // seconds, so Update has nothing left to do. The session object stays and the log remains
        // readable.
        if (_game != null && now > 32)
        {
            Say("测试结束，自己断线（帐号释放）。");
            _game.Dispose();
            _game = null;
            return;
        }
        if (_game != null && _step == 0 && now > 10)
        {
            // The step advances even when no NPC is near; at 20 seconds MyTargetId decides whether
            // there is anything to cancel.
            _step = 1;
            if (Nearest() is { } npc)
            {
                Say("送出「选目标」：" + Describe(npc.ObjectId));
                TargetRequests.Select(s, npc.ObjectId, false);
            }
            else Say("周围没有 NPC，选目标这一步跳过。");
        }
        if (_game != null && !_askedSkills && now > 15)
        {
            _askedSkills = true;
            Say("送出「要技能表」（RequestSkillList 50）");
            SkillRequests.RequestList(s);
        }
        if (_game != null && _step == 1 && now > 20)
        {
            _step = 2;
            if (s.Target.MyTargetId != 0)
            {
                Say("送出「取消目标」");
                TargetRequests.Cancel(s);
            }
        }
        // Leaves at least five seconds between reports. _lastReport starts at 0 on the same clock,
        // so the first one need not wait five seconds after the entry.
        if (Time.RealNow - _lastReport > 5 && now < 31) Report(s);
    }

    private void Report(GameSession s)
    {
        _lastReport = Time.RealNow;
        var (world, me) = (s.World, s.World.Me!);
        Say($"周围：玩家 {world.CountPlayers()} 个、NPC／怪物 {world.CountNpcs()} 个；我在({me.X},{me.Y},{me.Z})");
        Say($"背包 {s.Inventory.Items.Count} 件、金币 {s.Inventory.Adena}；技能 {s.Skills.Skills.Count} 个；快捷栏 {s.Shortcuts.Slots.Count} 格；系统讯息 {s.Chat.Recent.Count} 条");
        // The long lists are written once, with the first report that finds the inventory loaded;
        // until then reports hold only the counts.
        if (_reportedDetail || !s.Inventory.Loaded) return;
        _reportedDetail = true;
        foreach (var item in s.Inventory.Items.Values) Say("  物品 " + item);
        foreach (var skill in s.Skills.Skills) Say("  " + skill);
        foreach (var shortcut in s.Shortcuts.Slots.Values) Say("  快捷 " + shortcut);
        foreach (var message in s.Chat.Recent) Say("  " + message);
    }

    /// <summary>The NPC or monster nearest to the own character.</summary>
    private WorldObject? Nearest()
    {
        var me = _session!.World.Me!;
        // Compares squared ground distances, which gives the same order without a root and leaves
        // height out. The casts to double matter: a difference of 100,000 squared is
        // 10,000,000,000, too much for an int. With no NPC around the result is null.
        return _session.World.All.Values.Where(o => o.Kind == ObjectKind.Npc).MinBy(o => Square((double)o.X - me.X) + Square((double)o.Y - me.Y));

        static double Square(double d) => d * d;
    }

    /// <summary>
    /// Gives 我 for the own character, a bare number for an id the world does not know, and the NPC
    /// number for an NPC without a name.
    /// </summary>
    private string Describe(int id)
    {
        var world = _session!.World;
        if (world.Me?.ObjectId == id) return "我";
        if (!world.All.TryGetValue(id, out var o)) return $"物件{id}";
        return $"{(o.Name.Length == 0 && o is NpcObject npc ? $"NPC#{npc.NpcId}" : o.Name)}({id})";
    }

    // ---- the log panel ----

    /// <summary>From any thread: the connections log through it.</summary>
    private void Say(string text)
    {
        lock (_lock) _lines.Add($"{DateTime.Now:HH:mm:ss} {text}");
        Log.Info("[开机测试] " + text);
    }

    public void OnGui()
    {
        ZqGui.BeginFrame(1);
        _style ??= new GuiStyle(Skin.Label) { WordWrap = true };
        _style.FontSize = Math.Max(14, Gui.ScreenHeight / 40);
        var panel = new Rect(0, 0, Gui.ScreenWidth, Gui.ScreenHeight).Inset(10);
        ZqGui.Fill(panel, new Color(0, 0, 0, 0.6f));
        // Lines are taken over in the layout pass only, so the passes that follow it work with the
        // same lines and heights.
        if (Gui.Event!.Kind == GuiEventKind.Layout) TakeLines(panel.W - 24);

        using var view = _scroll.View(panel.Inset(6), _shown.Sum(line => line.Height));
        var y = 0f;
        foreach (var (text, height) in _shown)
        {
            var r = view.At(0, y, _shownWidth, height);
            // Lines wholly above or below the panel are skipped, but y still grows by their height
            // to keep the rest in place.
            if (r.Bottom > 0 && r.Y < panel.H) Gui.Label(r, text, _style);
            y += height;
        }
    }

    /// <summary>New lines pull the view to its end.</summary>
    private void TakeLines(float width)
    {
        // Wrapping depends on the width, so a new width voids the stored heights and all lines are
        // measured again.
        if (width != _shownWidth) _shown.Clear();
        _shownWidth = width;
        lock (_lock)
        {
            if (_shown.Count == _lines.Count) return;
            // _lines only ever grows at its end, so the count of shown lines is the index of the
            // first new one.
            for (var i = _shown.Count; i < _lines.Count; i++) _shown.Add((_lines[i], _style!.CalcHeight(_lines[i], width)));
        }
        // Reached only after new lines or a new width; otherwise the return above leaves the
        // reader's scroll position alone.
        _scroll.Offset = float.MaxValue;
    }

    /// <summary>
    /// Covers a screen closed before the timetable ends; afterwards _game is already null.
    /// </summary>
    protected override void OnDestroyed() => _game?.Dispose();
}
