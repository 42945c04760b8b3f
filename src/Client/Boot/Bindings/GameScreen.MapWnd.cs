/*
 * Rebuilds the map window and supplies what it draws. The window calls MapNpcs, MapParty and
 * GuideRows; each clears its own list, fills it from the session and returns that same list, empty
 * while there is no session. The row methods turn quests, cursed weapons and territories into
 * text.
 */
using Zq.Data.Zqtext;
using Zq.State.Objects;
using Zq.State.Quests;
using Zq.State.WorldInfo;
using Zq.UI.Common;
using Zq.UI.Windows;

namespace Zq.Boot;

// The map and what feeds it. It asks in every frame, so each feed fills the same list again.
public sealed partial class GameScreen
{
    /// <summary>What the server calls the territories 81 to 89.</summary>
    private static readonly string[] Dominions = ["gludio", "dion", "giran", "oren", "aden", "innadril", "goddard", "rune", "schuttgart"];

    /// <summary>
    /// DominionName fills this, unknown keys included, so a key is worked out once.
    /// </summary>
    private static readonly Dictionary<string, string> DominionByKey = [];

    /// <summary>
    /// The window gets these very lists, so a caller that keeps one sees it change at the next
    /// call.
    /// </summary>
    private readonly List<MapWnd.Pt> _npcMarks = [], _partyMarks = [];
    private readonly List<string> _guideRows = [];

    private void WireMap()
    {
        // Open is taken over from the old window, so wiring again leaves the map shown or hidden
        // as it was.
        _mapWnd = new() { Open = _mapWnd.Open };

        // what it asks
        _mapWnd.Me = () => _s?.World.Me is { } me ? MarkOf(me.Here, me.Name) : null;
        _mapWnd.Npcs = MapNpcs;
        _mapWnd.Party = MapParty;
        _mapWnd.GameMinute = () => _s?.Map.GameMinute ?? 720;
        _mapWnd.SevenSigns = () => _s?.Map.SevenSigns ?? 0;
        _mapWnd.GuideRows = GuideRows;

        // what it says
        _mapWnd.OnOther = label => AddChat(label.StartsWith("没有", StringComparison.Ordinal) ? $"（地图：{label}）" : $"（地图：{label} 下一批做）");
    }

    private static MapWnd.Pt MarkOf(Whereabouts at, string name) => new(at.X, at.Y, at.Heading, name);

    /// <summary>
    /// Marks living NPCs that can't be attacked, under the name from the tables or else the one the
    /// object carries.
    /// </summary>
    private List<MapWnd.Pt> MapNpcs()
    {
        _npcMarks.Clear();
        if (_s == null) return _npcMarks;
        foreach (var who in S.World.All.Values)
            if (who is NpcObject { Attackable: false, IsDead: false } npc)
                _npcMarks.Add(MarkOf(npc.Here, Names.Npc(npc.NpcId) is { Length: > 0 } name ? name : npc.Name));
        return _npcMarks;
    }

    /// <summary>
    /// A member among the known objects is marked where that object is. Otherwise the position kept
    /// for the party serves, with heading 0, and a member with neither is left out.
    /// </summary>
    private List<MapWnd.Pt> MapParty()
    {
        _partyMarks.Clear();
        if (_s == null) return _partyMarks;
        foreach (var member in S.Party.Members)
        {
            if (S.World.All.TryGetValue(member.ObjectId, out var seen)) _partyMarks.Add(MarkOf(seen.Here, member.Name));
            else if (S.Map.PartyPos.TryGetValue(member.ObjectId, out var at)) _partyMarks.Add(new(at.X, at.Y, 0, member.Name));
        }
        return _partyMarks;
    }

    private List<string> GuideRows(int tab)
    {
        _guideRows.Clear();
        if (_s == null) return _guideRows;
        return tab switch
        {
            0 => GuideRowsOf(S.Quests.Active, QuestRow, whenEmpty: null),
            1 => GuideRowsOf(S.WorldInfo.Cursed, CursedRow, "目前没有被诅咒的武器出现"),
            _ => GuideRowsOf(S.WorldInfo.Dominions, DominionRow, "（领地资料还没传来）"),
        };
    }

    /// <summary>
    /// Appends without clearing, so GuideRows must have emptied the list first.
    /// </summary>
    private List<string> GuideRowsOf<T>(List<T> entries, Func<T, string> row, string? whenEmpty)
    {
        foreach (var entry in entries) _guideRows.Add(row(entry));
        if (entries.Count == 0 && whenEmpty != null) _guideRows.Add(whenEmpty);
        return _guideRows;
    }

    private static string QuestRow(QuestEntry quest)
    {
        var name = Names.Quest(quest.Id) is { Length: > 0 } known ? known : Texts.Of($"任务 {quest.Id}");
        return Texts.Of($"{name}　（进度 {quest.Cond}）");
    }

    private static string CursedRow(CursedInfo weapon)
    {
        var name = Names.Item(weapon.Id) is { Length: > 0 } known ? known : Texts.Of($"被诅咒的武器 {weapon.Id}");
        // Only both coordinates at 0 count as not appeared; with X 0 and Y 5 the place is still
        // shown.
        if (weapon is { X: 0, Y: 0 }) return Texts.Of($"{name}　（未出现）");
        return Texts.Of($"{name}　{(weapon.Held ? "有人持有" : "掉在地上")}　{weapon.X}, {weapon.Y}");
    }

    private static string DominionRow(DominionInfo land) =>
        Texts.Of($"{DominionName(land.Name)}　{(land.Owner.Length > 0 ? land.Owner : "无主")}　守护物 {land.Wards} 个");

    /// <summary>The server calls them "giran_dominion" and the like; an unknown one stays as it came.</summary>
    internal static string DominionName(string? key)
    {
        key ??= "";
        if (DominionByKey.TryGetValue(key, out var name)) return name;
        // "giran_dominion" becomes "giran" at index 2, so territory 83. A name that isn't listed
        // gives -1, and the key is kept whole.
        var land = Array.IndexOf(Dominions, key.Replace("_dominion", ""));
        return DominionByKey[key] = land < 0 ? key : SiegeWnd.Territory(81 + land);
    }
}
