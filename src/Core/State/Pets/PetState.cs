namespace Zq.State.Pets;

public sealed class PetState
{
}
