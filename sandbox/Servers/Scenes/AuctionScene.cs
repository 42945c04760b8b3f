using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>The auctioneer: one lot after the other, each for some minutes. The night walker likes to bid as well.</summary>
public sealed class AuctionScene
{
    private const int Auctioneer = 1020, Hall = 1, Minutes = 5;
    private const string Rival = "夜行人";

    private static readonly (int Item, int Enchant, long Start)[] Lots = [(260, 7, 5_000), (583, 0, 3_000), (264, 5, 8_000), (524, 0, 2_000), (104, 3, 12_000)];

    private int _lot = -1;
    private Item _thing = Thing(Lots[0]);
    private long _bid;
    private Character? _bidder;
    private DateTime _end;

    public static void Register(SceneTable on)
    {
        var hall = new AuctionScene();
        on.Offer(Auctioneer, "看看今天拍卖什么", "auction");
        on.Command("auction", (p, text) => hall.Show(p, bringUp: true));
        on.Command("hammer", (p, text) => { hall.Fall(p.World); hall.Show(p, bringUp: false); });
        on.Packet("D0:0039", (p, r) => hall.Bid(p, r.ReadD(), r.ReadQ()));
        on.Packet("D0:003A", (p, r) => hall.Show(p, bringUp: false));
    }

    /// <summary>FE:0068  C bring the window up, D auction, Q bid, D seconds, the lot; except with the last one Q first bid, D begin, the next lot</summary>
    private void Show(Player p, bool bringUp)
    {
        if (_lot < 0) Next(p.World);
        p.Send(Packet.ServerEx(0x0068).C(bringUp && !p.World.Contrary ? 1 : 0).D(Hall).Q(_bid).D((int)(_end - p.World.Now).TotalSeconds).Item(_thing)
            .Each(Lots.Skip(_lot + 1).Take(1), (w, next) => w.Q(next.Start).D((int)new DateTimeOffset(_end).ToUnixTimeSeconds()).Item(Thing(next))));
    }

    private static Item Thing((int Item, int Enchant, long Start) lot) => new(Catalog.Item(lot.Item)) { Enchant = lot.Enchant };

    private void Next(World world)
    {
        _lot = (_lot + 1) % Lots.Length;
        (_thing, _bid, _bidder) = (Thing(Lots[_lot]), Lots[_lot].Start, null);
        var end = _end = world.Now.AddMinutes(Minutes);
        world.After(Minutes * 60_000, () => { if (_end == end) Fall(world); });
    }

    /// <summary>The hammer falls: the lot goes to the highest bidder, who has paid already.</summary>
    private void Fall(World world)
    {
        if (_bidder is { } winner)
        {
            winner.Put(_thing);
            winner.Player?.Tell("拍卖结束，东西归你了！");
        }
        Next(world);
    }

    private void Bid(Player p, int hall, long bid)
    {
        if (_lot < 0 || hall != Hall) return;
        if (bid <= _bid || _bidder == p.Me) p.Tell(_bidder == p.Me ? "现在就是你出的价最高。" : "要比现在的价高才行。");
        else if (!p.Me.Pay(bid)) p.Tell(Message.NoMoney);
        else
        {
            Outbid(p.Me, bid);
            if (bid < Lots[_lot].Start * 3) p.World.After(4000, () => Answer(p));
        }
        if (!p.World.Terse) Show(p, bringUp: false);
    }

    /// <summary>The one before gets the money back.</summary>
    private void Outbid(Character by, long bid)
    {
        if (_bidder is { Name: not Rival } former) former.Earn(_bid);
        (_bid, _bidder) = (bid, by);
    }

    private void Answer(Player p)
    {
        if (_bidder != p.Selected || p.World.FindCharacter(Rival) is not { } rival) return;
        Outbid(rival, _bid + _bid / 10 + 1);
        p.Tell($"{Rival} 出价 {_bid:N0}。");
        if (!p.World.Terse) Show(p, bringUp: false);
    }
}
