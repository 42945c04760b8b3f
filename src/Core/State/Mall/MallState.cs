namespace Zq.State.Mall;

/// <summary>Something that the mall sells. One object for each id, shared by all lists.</summary>
public sealed class Product
{
    public int Id;

    /// <summary>The window's tab, 1 to 8.</summary>
    public int Category;

    /// <summary>Mall points for one.</summary>
    public int Price;

    public int Flag;

    /// <summary>What one gives.</summary>
    public int ItemId;

    public int ItemCount;
    public int Weight;
    public int Enchant;
    public bool Tradable;

    /// <summary>Its details have been asked for, and are known.</summary>
    public bool InfoAsked, HasInfo;
}

/// <summary>A product as an exchange list describes it.</summary>
/// <param name="Price">Count of the first ingredient, 0 without one.</param>
public readonly record struct ExchangeRow(int EntryId, int ItemId, long Count, int Enchant, long Price);

/// <summary>
/// The item mall. Some servers have packets for it, others send its goods as exchange lists: one for each category and
/// one for the recent purchases.
/// </summary>
public sealed class MallState
{
    public const int ExFirst = 990001101, ExLastCat = 990001108, ExRecent = 990001109;

    public long Points;
    public readonly List<Product> List = [], Recent = [];
    public readonly Dictionary<int, Product> ById = [];
    public int Serial;

    /// <summary>What came of the last purchase.</summary>
    public string LastResult = "";

    public readonly Deed Purchase = new();

    public event Action? Opened;
    public event Action? Changed;

    public static bool IsExchangeList(int listId) => listId is >= ExFirst and <= ExRecent;

    public Product Get(int id)
    {
        if (ById.TryGetValue(id, out var product)) return product;
        Limits.Check(ById.Count + 1, Limits.ShopLines, "商品");
        return ById[id] = new Product { Id = id };
    }

    /// <summary>The first page replaces the products of its category, the others add to them.</summary>
    public void FromExchange(int listId, int page, bool last, IEnumerable<ExchangeRow> rows)
    {
        var recent = listId == ExRecent;
        var category = listId - ExFirst + 1;
        var list = recent ? Recent : List;
        if (page < 2) list.RemoveAll(p => recent || p.Category == category);
        foreach (var row in rows)
        {
            Limits.Check(list.Count + 1, Limits.ShopLines, "商品");
            var product = Get(row.EntryId);
            if (!recent) product.Category = category;
            product.ItemId = row.ItemId;
            product.ItemCount = (int)Math.Min(row.Count, int.MaxValue);
            product.Enchant = row.Enchant;
            product.Price = (int)Math.Min(row.Price, int.MaxValue);
            product.HasInfo = true;
            list.Add(product);
        }
        if (page < 2 && !recent)
        {
            Product[] ordered = [.. List.OrderBy(p => p.Category)]; // List.Sort would mix up the products of a category
            List.Clear();
            List.AddRange(ordered);
        }
        if (last) Raise();
    }

    internal void Raise()
    {
        Serial++;
        Changed?.Invoke();
    }

    internal void RaiseOpened()
    {
        Serial++;
        Opened?.Invoke();
    }
}
