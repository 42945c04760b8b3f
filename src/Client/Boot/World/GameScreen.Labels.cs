using Zq.Data.Zqtext;
using Zq.Engine;
using Zq.State.Objects;
using Zq.UI.Common;

namespace Zq.Boot;

// What creatures are called on the screen, and in which colours. Asked every frame: the texts make no garbage.
public sealed partial class GameScreen
{
    /// <summary>A store's message begins so when it sells for the mall's currency: piece by piece, or all at once.</summary>
    private const string CoinMark = "~MC1~", CoinPackageMark = "~MC2~";

    private static readonly Color OwnName = new(0.75f, 0.95f, 1);

    /// <summary>The lines over its head; the last is the name.</summary>
    internal static string Label(WorldObject o) => o switch
    {
        NpcObject npc => Lines(Names.NpcTitle(npc.NpcId), NpcName(npc)),
        PlayerObject player => Lines(player.StoreOpen ? StoreSign(player) : player.Title, player.Name),
        _ => o.Name,
    };

    private static string Lines(string above, string name) => above == "" ? name : Texts.Of($"{above}\n{name}");

    private static string PureName(WorldObject o) => o is NpcObject { Name: "" } npc ? NpcName(npc) : o.Name;

    private static string NpcName(NpcObject npc) => Names.Npc(npc.NpcId) is { Length: > 0 } name ? name : Texts.Of($"NPC {npc.NpcId}");

    private static bool CoinStore(PlayerObject p) => Marked(p, CoinMark) || Marked(p, CoinPackageMark);

    private static bool Marked(PlayerObject p, string mark) => p.StoreMsg.StartsWith(mark, StringComparison.Ordinal);

    private static string StoreSign(PlayerObject p)
    {
        var sign = p.StoreType switch
        {
            _ when Marked(p, CoinMark) => "<个人商店 - 玄霜石纹出售>",
            _ when Marked(p, CoinPackageMark) => "<个人商店 - 整套玄霜石纹出售>",
            PlayerObject.BuyingStore => "个人商店-收购",
            PlayerObject.Workshop => "个人商店-制作",
            PlayerObject.PackageStore => "个人商店-整套出售",
            _ => "个人商店-出售",
        };
        var message = p.StoreMsg.AsSpan(CoinStore(p) ? CoinMark.Length : 0);
        return message.IsEmpty ? sign : Texts.Of($"{sign}\n{message}");
    }

    private static Color StoreTint(PlayerObject p) => p.StoreType switch
    {
        _ when CoinStore(p) => new Color(1, 0.38f, 0.32f),
        PlayerObject.BuyingStore => new Color(1, 0.9f, 0.4f),
        PlayerObject.PackageStore => new Color(1, 0.26f, 0.12f),
        _ => new Color(1, 0.6f, 0.9f),
    };

    private Color NameTint(PlayerObject p)
    {
        var own = p == S.World.Me;
        var (karma, flag) = own ? (S.World.My.Karma, S.World.My.PvpFlag) : (p.Karma, p.PvpFlag);
        if (karma > 0) return new Color(1, 0.25f, 0.25f);
        if (flag != 0) return new Color(0.85f, 0.45f, 1);
        return own ? OwnName : Bgr(p.NameColor);
    }

    /// <summary>A colour as the server sends it: red is the lowest byte.</summary>
    private static Color Bgr(int color) => Color.FromBytes(color & 255, color >> 8 & 255, color >> 16 & 255);
}
