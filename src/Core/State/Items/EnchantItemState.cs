namespace Zq.State.Items;

public sealed class EnchantItemState
{
}
