namespace Zq.State.Macros;

public sealed class MacroState
{
}
