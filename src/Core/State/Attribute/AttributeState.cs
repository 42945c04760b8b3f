namespace Zq.State.Attribute;

public sealed class AttributeState
{
}
