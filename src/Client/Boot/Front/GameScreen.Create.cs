/*
 * Runs the creation form and sends its result as one request. OpenCreate resets the visit and asks
 * for the templates; CreateGui then handles each GUI event: it brings the stored choices into
 * range, lets Form change them, passes them to the figures through FollowForm and ends with the
 * buttons and the landscape. A class can be chosen by the rows or by TapShow, and both write
 * _cType, _cSex and _cPicked, so the two views agree. After Create the screen stays until the
 * player goes back or OnCharacterList sees the success text in _status.
 */
using Zq.Actor.Model;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.UI;
using Zq.State;
using Zq.State.Lobby;
using Zq.UI.Common;

namespace Zq.Boot;

// The form that creates a character.
public sealed partial class GameScreen
{
    private static readonly string[] TypeNames = ["战士", "法师"], FighterOnly = ["战士"], SexNames = ["男", "女"];
    /// <summary>
    /// Has to be as long as the largest count from HairStyles or HairColors, now 7, or the slice in
    /// Letters throws.
    /// </summary>
    private static readonly string[] _letters = ["A", "B", "C", "D", "E", "F", "G"];

    /// <summary>
    /// Actions compares _status with Unpicked and Unnamed to know that a warning about the form is
    /// showing.
    /// </summary>
    private const string NameBox = "创角.名字", Unpicked = "请先选择职业与性别", Unnamed = "请输入名字";

    /// <summary>By race, fighter then mystic.</summary>
    private static readonly string[] ClassDesc =
    [
        "人类的战士。力量、体力平均，各种武器、防具都能用，转职路线最多。",
        "人类的法师。精神力强，可以走攻击魔法、召唤、治疗等路线。",
        "精灵的战士。身手敏捷，命中、回避高，擅长弓箭与短剑。",
        "精灵的法师。施法快，擅长水系魔法、辅助与治疗。",
        "黑暗精灵的战士。攻击力高、体力偏低，擅长刺杀与弓箭。",
        "黑暗精灵的法师。魔法攻击力最强，擅长风系魔法与召唤。",
        "兽人的战士。体力、力量最强，可以走重装战士或徒手格斗。",
        "兽人的法师（巫师）。体力高，会图腾、诅咒与队伍增益。",
        "矮人只有战士。体力好、负重大，会采集、制作物品。",
        "",
        "闇天使只有战士。男性擅长大剑与双剑近战，女性擅长细剑与弩。",
        "",
    ];

    // The choices stay for the next visit; that type and sex were chosen doesn't.
    private int _cRace, _cType, _cSex, _cHair, _cColor, _cFace;
    private string _cName = "";
    /// <summary>
    /// While false, _cType and _cSex hold values that the rows don't show and Create refuses to
    /// send.
    /// </summary>
    private bool _cPicked;
    /// <summary>
    /// Id of the row whose list is open, or null. A single field, so opening one list closes the
    /// other.
    /// </summary>
    private string? _cDrop;

    /// <summary>
    /// Parallel to _raceNames: the row works with an index into both, while _cRace holds the race
    /// number itself. OfferRaces replaces them together.
    /// </summary>
    private int[] _races = [0, 1, 2, 3, 4, 5];
    private string[] _raceNames = RaceModels.RaceNames;

    /// <summary>Top of the form's next row.</summary>
    private float _cY;

    private void OpenCreate()
    {
        (_cPicked, _cDrop) = (false, null);
        _status = "";
        _step = Step.Create;
        CreateRequests.Templates(_s!);
        if (!ZqGui.IsMobile && !Questioned) TextBox.Focus(NameBox);
    }

    private void CreateGui()
    {
        float w = Gui.ScreenWidth, h = Gui.ScreenHeight;
        // Fits 760 × 430 units into the window but never shrinks below 1: at 1920 × 1080 it is the
        // smaller of 2.51 and 2.53.
        var scale = MathF.Max(1, MathF.Min(h / 430, w / 760));
        ZqGui.BeginFrame(scale);
        using var _ = ZqGui.Layer(this);

        // The race kept from the last visit may not be on offer now. AllowedRaces gives at least
        // one race, so the first entry exists.
        if (!_races.Contains(_cRace)) _cRace = _races[0];
        if (_cRace > 3) _cType = 0;
        ShowCreateLobby();
        // Read before Form draws the name box, and acted on in Actions, when the choices of this
        // pass are in.
        var submitted = ReturnPressed(NameBox);
        Form();
        FollowForm();
        ViewBox(w / scale, h / scale);
        Actions(w / scale, h / scale, submitted);
        if (_create is { Ready: false }) ZqGui.Center(new Rect(w / scale / 2 - 100, 14, 200, 16), $"载入中 {_create.Progress}", ZqGui.TextGold);
        // Comes after the form and the boxes; a press where LayerAt finds a layer isn't taken as
        // one on the landscape.
        TapShow();
    }

    private void FollowForm()
    {
        // Without the figures the form still works; this and the other uses of _create just do
        // nothing.
        if (_create == null) return;
        _create.SetRace(_cRace);
        if (_cPicked)
        {
            _create.Select(_cType, _cSex);
            _create.SetLook(_cHair, _cColor, _cFace);
        }
        else _create.Deselect();
        // Tied to the repaint, so that other events in the same frame don't advance the figures
        // further.
        if (Gui.Event is { Kind: GuiEventKind.Repaint }) _create.Tick(_cam);
    }

    /// <summary>Turns the chosen figure and moves the camera to and from it.</summary>
    private void ViewBox(float right, float bottom)
    {
        var box = new Rect(right / 2 - 88, bottom - 58, 176, 50);
        ZqGui.Cover(box);
        ZqGui.Lift = false;
        ZqGui.Box(box, 12);
        ZqGui.Lift = true;
        TurnButton(box.At(8, 8, 34, 34), left: true);
        if (ZqGui.Button(box.At(50, 8, 34, 34), "＋", rapid: true)) _create?.ZoomIn();
        if (ZqGui.Button(box.At(92, 8, 34, 34), "－", rapid: true)) _create?.ZoomOut();
        TurnButton(box.At(134, 8, 34, 34), left: false);
    }

    private void TurnButton(Rect r, bool left)
    {
        ZqGui.Button(r, "");
        // Time.Delta is applied on the repaint alone; a held button would otherwise turn the
        // figure again for each further event.
        if (Gui.Event is not { Kind: GuiEventKind.Repaint }) return;
        Gui.DrawTexture(ZqGui.Scr(r.At(9, 9, 16, 16)), Tri(left));
        if (ZqGui.Held(r)) _create?.Turn((left ? -TurnSpeed : TurnSpeed) * Time.Delta);
    }

    /// <summary>A press on the landscape chooses the figure that stands there.</summary>
    private void TapShow()
    {
        if (_create == null || Gui.Event is not { Kind: GuiEventKind.MouseDown, ClickCount: 1 } press || ZqGui.LayerAt(press.ScreenPointer) != null) return;
        var show = _create.HitShow(_cam, press.Pointer);
        // A negative index means that no figure was hit; the press is then left unused.
        if (show < 0) return;
        (_cType, _cSex, _cPicked, _cDrop) = (_create.ShowType(show), _create.ShowSex(show), true, null);
        press.Use();
    }

    private void Form()
    {
        // An open list pushes the rows below it down; the description gives way when there is no room for both.
        var open = OpenListHeight(_cDrop, _races.Length, _cRace, _cSex);
        // The description adds 78 units, its 8 of gap and 70 of box. With ScreenH at 430 up to 102
        // units of open list leave room for it: the sex list with 48 does, six races with 136
        // don't.
        var described = 14 + 306 + open <= ZqGui.ScreenH - 8;
        var box = new Rect(14, 14, 236, (described ? 306 : 228) + open);
        ZqGui.Cover(box);
        ZqGui.Box(box, 20);
        ZqGui.Center(new Rect(14, 28, 236, 16), "创造角色", ZqGui.TextGold);
        ZqGui.Label(new Rect(26, 51, 44, 16), "名字");
        _cName = TextBox.Draw(new Rect(70, 48, 168, 22), NameBox, _cName, 16);
        _cY = 74;

        // DropRow gives an index, not a race: with the races 0, 2 and 5 on offer, index 1 means
        // race 2.
        var race = _races[Math.Max(0, DropRow("race", "种族", _raceNames, Array.IndexOf(_races, _cRace)))];
        // A new race takes back the choice of type and sex, and races above 3 have the fighter
        // alone.
        if (race != _cRace) (_cRace, _cPicked, _cType) = (race, false, race > 3 ? 0 : _cType);
        var types = _cRace > 3 ? FighterOnly : TypeNames;
        // -1 shows a dash and comes back unchanged from an untouched row, which Pick ignores.
        Pick(DropRow("type", "职业", types, _cPicked ? Math.Min(_cType, types.Length - 1) : -1), ref _cType);
        Pick(DropRow("sex", "性别", SexNames, _cPicked ? _cSex : -1), ref _cSex);

        int hairs = HairStyles(_cSex), colors = HairColors(_cRace);
        // The count can drop when sex or race changes, so the index is cut and stored: style 6 of
        // seven becomes 4 of five, and stays 4 after switching back.
        _cHair = DropRow("hair", "发型", Letters(hairs), Math.Min(_cHair, hairs - 1));
        _cColor = DropRow("color", "发色", Letters(colors), Math.Min(_cColor, colors - 1));
        _cFace = DropRow("face", "脸型", Letters(3), _cFace);

        if (!described) return;
        _cY += 8;
        ZqGui.Inset(new Rect(26, _cY, 212, 70));
        ZqGui.Paragraph(new Rect(32, _cY + 5, 200, 60), _cPicked ? Description(_cRace, _cType) : "请选择职业与性别。", new Color(0.86f, 0.83f, 0.74f));
    }

    /// <summary>Type and sex count as chosen from the first choice on.</summary>
    private void Pick(int chosen, ref int value)
    {
        // Before the first choice even an equal value counts, since it was not shown as chosen.
        // Choosing either type or sex confirms both, the other with its stored value.
        if (chosen < 0 || _cPicked && chosen == value) return;
        value = chosen;
        _cPicked = true;
    }

    /// <summary>One row with its list, which pushes the rows below it down while it is open; gives the chosen index.</summary>
    private int DropRow(string id, string label, ReadOnlySpan<string> options, int current)
    {
        ZqGui.Label(new Rect(26, _cY + 3, 44, 16), label);
        if (ZqGui.Button(new Rect(70, _cY, 168, 22), $"{(current >= 0 && current < options.Length ? options[current] : "－")}  ▼"))
            _cDrop = _cDrop == id ? null : id;
        _cY += 26;
        // A closed row gives back current as it came, -1 included.
        if (_cDrop != id) return current;

        var chosen = current;
        for (var i = 0; i < options.Length; i++, _cY += 22)
        {
            if (i == current) Gui.Color = new Color(1, 0.82f, 0.35f);
            var pressed = ZqGui.Button(new Rect(78, _cY, 160, 20), options[i]);
            Gui.Color = Color.White;
            // The loop runs on after a press, so the remaining options are drawn and _cY ends
            // where OpenListHeight expects it.
            if (!pressed) continue;
            _cDrop = null;
            chosen = i;
        }
        _cY += 4;
        return chosen;
    }

    private void Actions(float right, float bottom, bool submitted)
    {
        ZqGui.Lift = false;
        var box = new Rect(right - 188, bottom - 96, 174, 82);
        ZqGui.Cover(box);
        ZqGui.Box(box, 20);
        var waits = _s!.Lobby.Creation.Waits();
        // Off covers the button; Return arrives through submitted, so waits is tested again to
        // keep a second request from going out.
        using (ZqGui.Off(waits))
            if ((ZqGui.Button(box.At(12, 12, 150, 26), "创造角色") || submitted) && !waits) Create();
        if (ZqGui.Button(box.At(12, 44, 150, 26), "上一页") || KeyPressed(Key.Escape))
        {
            _step = Step.Chars;
            _status = "";
        }
        ZqGui.Lift = true;
        // A warning follows the form as it is filled in: first the class, then the name, then
        // empty. Other messages are left alone.
        if (_status is Unpicked or Unnamed) _status = Lacking ?? "";
        StatusLine(box.X, box.Y - 24, box.W, centered: true);
    }

    /// <summary>What the form still wants before it can go out.</summary>
    private string? Lacking => !_cPicked ? Unpicked : string.IsNullOrWhiteSpace(_cName) ? Unnamed : null;

    private void Create()
    {
        _status = Lacking ?? "建立中 …";
        // Nothing is sent while something is missing; the line above has already put the reason
        // into _status.
        if (Lacking != null) return;
        var classId = CreateLobby.ClassFor(_cRace, _cType, _cSex);
        CreateRequests.Create(_s!, _cName.Trim(), _cRace, _cSex == 1 ? 1 : 0, classId, _cHair, _cColor, _cFace);
    }

    // ---- the rules of the form ----

    /// <summary>The races that the server offers, or all when it has offered none.</summary>
    internal static int[] AllowedRaces(List<CharTemplate> templates)
    {
        // Several templates can share a race, and numbers outside 0 to 5 are dropped: 5, 0, 0, 7
        // gives 0, 5.
        int[] races = [.. templates.Select(t => t.Race).Where(race => race is >= 0 and <= 5).Distinct().Order()];
        return races.Length > 0 ? races : [0, 1, 2, 3, 4, 5];
    }

    private void OfferRaces(GameSession s)
    {
        _races = AllowedRaces(s.LobbyExtra.Templates);
        _raceNames = [.. _races.Select(RaceModels.RaceName)];
    }

    internal static int HairStyles(int sex) => sex == 1 ? 7 : 5;
    internal static int HairColors(int race) => race == 5 ? 3 : 4;

    private static ReadOnlySpan<string> Letters(int n) => _letters.AsSpan(0, n);

    /// <summary>
    /// Two entries per race: race 2 with type 1 reads entry 5. Races above 3 ignore the type, so
    /// race 4 reads entry 8 and the blank entries just keep the spacing.
    /// </summary>
    private static string Description(int race, int type) => ClassDesc[Math.Clamp(race * 2 + (race > 3 ? 0 : type), 0, 11)];

    /// <summary>
    /// Has to match what DropRow adds to _cY, 22 for each option and 4 at the end, or the box no
    /// longer fits its rows: three face types give 3 * 22 + 4 = 70.
    /// </summary>
    private static float OpenListHeight(string? id, int races, int race, int sex) => id switch
    {
        "race" => 22 * races + 4,
        "type" => race > 3 ? 26 : 48,
        "sex" => 48,
        "hair" => 22 * HairStyles(sex) + 4,
        "color" => 22 * HairColors(race) + 4,
        "face" => 70,
        _ => 0,
    };
}
