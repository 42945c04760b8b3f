using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>What a character carries. Whoever plays it is told of every change.</summary>
public static class Bag
{
    public const int Places = 80;

    private const int Added = 1, Changed = 2, Gone = 3;
    private const int MostSingles = 20;

    public static Item? Find(this Character who, int objectId) => who.Items.Find(i => i.ObjectId == objectId);

    /// <summary>How many of a kind there are, what is worn aside.</summary>
    public static long CountOf(this Character who, int itemId) => who.Items.Where(i => i.Kind.Id == itemId && !i.Worn).Sum(i => i.Count);

    public static long Money(this Character who) => who.CountOf(Catalog.Money);

    /// <summary>Puts it in as it is; stacks of a kind become one.</summary>
    public static void Put(this Character who, Item item)
    {
        item.Worn = false;
        var stack = item.Kind.Stackable ? who.Items.Find(i => i.Kind == item.Kind) : null;
        if (stack is null) who.Items.Add(item);
        else stack.Count += item.Count;
        who.Player?.SendBeside(Packets.ItemChange(stack is null ? Added : Changed, stack ?? item));
    }

    /// <summary>New ones; things that do not stack come one by one, and not too many.</summary>
    public static void Put(this Character who, int itemId, long count)
    {
        var kind = Catalog.Item(itemId);
        if (count <= 0) return;
        if (kind.Stackable) who.Put(new Item(kind, count));
        else for (var i = 0; i < Math.Min(count, MostSingles); i++) who.Put(new Item(kind));
    }

    /// <summary>New ones, with a word about them.</summary>
    public static void Receive(this Player p, int itemId, long count)
    {
        p.Me.Put(itemId, count);
        p.TellGot(Catalog.Item(itemId), count);
    }

    public static void TellGot(this Player p, Ware kind, long count)
    {
        if (kind.Id == Catalog.Money) p.Tell(Message.GotMoney, count);
        else p.Tell(count == 1 ? Message.Got : Message.GotMany, kind, count);
    }

    /// <summary>After something about an item has changed; what is worn changes its wearer too.</summary>
    public static void Show(this Player p, Item item)
    {
        p.Send(Packets.ItemChange(Changed, item));
        if (item.Worn) p.World.Show(p.Me);
    }

    /// <summary>Takes one out of a stack; false when there is none.</summary>
    public static bool UseUp(this Character who, Item item) => who.TakeOut(item.ObjectId, 1) is not null;

    /// <summary>The first of a kind; new ones are put in when there is none.</summary>
    public static Item Provide(this Character who, int itemId, long count = 1)
    {
        if (!who.Items.Exists(i => i.Kind.Id == itemId)) who.Put(itemId, count);
        return who.Items.First(i => i.Kind.Id == itemId);
    }

    /// <summary>Takes an item out, or a part of its stack as a new one. Null, and nothing taken, when there are not as many or it is worn.</summary>
    public static Item? TakeOut(this Character who, int objectId, long count)
    {
        if (who.Find(objectId) is not { Worn: false } item || count <= 0 || count > item.Count) return null;
        if (count == item.Count)
        {
            who.Items.Remove(item);
            who.Player?.SendBeside(Packets.ItemChange(Gone, item));
            return item;
        }
        item.Count -= count;
        who.Player?.SendBeside(Packets.ItemChange(Changed, item));
        return new Item(item.Kind, count);
    }

    /// <summary>All of the things, or none of them when something is missing.</summary>
    public static bool TakeAll(this Character who, IReadOnlyCollection<(int ItemId, long Count)> things)
    {
        if (things.Any(t => t.Count < 0) || things.GroupBy(t => t.ItemId).Any(t => who.CountOf(t.Key) < t.Sum(part => part.Count))) return false;
        foreach (var (itemId, count) in things)
        {
            for (var left = count; left > 0;)
            {
                var item = who.Items.First(i => i.Kind.Id == itemId && !i.Worn);
                left -= who.TakeOut(item.ObjectId, Math.Min(left, item.Count))!.Count;
            }
        }
        return true;
    }

    public static bool Pay(this Character who, long price) => who.TakeAll([(Catalog.Money, price)]);
    public static void Earn(this Character who, long price) => who.Put(Catalog.Money, price);
}
