using System.Numerics;
using System.Runtime.CompilerServices;
using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

/// <summary>Places that a character has saved, and the way there. Everybody begins with the square.</summary>
public static class BookmarkScene
{
    private const int List = 0, Save = 1, Rename = 2, Delete = 3, Travel = 4;
    private const int Places = 9;

    private sealed record Bookmark(Vector2 At, string Name, int Icon, string Tag);

    private static readonly ConditionalWeakTable<Character, SortedDictionary<int, Bookmark>> Saved = [];

    public static void Register(SceneTable on)
    {
        on.Packet("D0:0051", Handle);
        on.Command("bookmarks", Fill);
        on.Entering(p => { if (!p.World.Terse) Send(p); });
    }

    private static SortedDictionary<int, Bookmark> Of(Player p) => Saved.GetValue(p.Me, _ => new() { [1] = new(Town.At(0, 0), "村庄广场", 1, "家") });

    /// <summary>D0:0051  D what, then D id but for saving, and S name, D icon, S tag for saving and renaming</summary>
    private static void Handle(Player p, PacketReader r)
    {
        var (marks, what) = (Of(p), r.ReadD());
        var id = what >= Rename ? r.ReadD() : 0;
        var mark = marks.GetValueOrDefault(id);
        switch (what)
        {
            case Save:
                p.Tell(Add(p, new(p.Me.At, r.ReadS(), r.ReadD(), r.ReadS())) ? Message.BookmarkSaved : Message.NoBookmarkPlace);
                break;
            case Rename when mark is not null:
                marks[id] = new(mark.At, r.ReadS(), r.ReadD(), r.ReadS());
                break;
            case Delete:
                marks.Remove(id);
                break;
            case Travel when mark is not null && WalkScene.SetOut(p):
                p.Tell(Message.TravelledTo, mark.Name);
                WalkScene.Teleport(p.World, p.Me, mark.At);
                break;
        }
        if (what == List || !p.World.Terse) Send(p);
    }

    private static bool Add(Player p, Bookmark mark)
    {
        var free = Enumerable.Range(1, Places).FirstOrDefault(id => !Of(p).ContainsKey(id));
        return free != 0 && Of(p).TryAdd(free, mark);
    }

    private static void Fill(Player p, string text)
    {
        foreach (var (icon, name) in new[] { "海滩", "灯塔", "神庙", "湖边" }.Index())
            if (Of(p).Values.All(mark => mark.Name != name)) Add(p, new(WalkScene.PlaceOf(name), name, icon + 2, name[..1]));
        Send(p);
        p.Tell("书签存好了。在动作视窗里点两下「自由传送」。");
    }

    /// <summary>FE:0084  D 0, D places, D count, then D id, D x, D y, D z, S name, D icon, S tag</summary>
    private static void Send(Player p) => p.Send(Packet.ServerEx(0x0084).D(0).D(Places).D(Of(p).Count)
        .Each(Of(p), (w, mark) => w.D(mark.Key).At(mark.Value.At).S(mark.Value.Name).D(mark.Value.Icon).S(mark.Value.Tag)));
}
