namespace Zq.State.Board;

public sealed class BoardState
{
}
