using Zq.Sandbox.Data;

namespace Zq.Sandbox.Creatures;

/// <summary>A body plan with the measures and colours of one kind of creature.</summary>
public interface IPlan
{
    byte[] Model(Npc npc);

    Stature Measure(Npc npc);
}
