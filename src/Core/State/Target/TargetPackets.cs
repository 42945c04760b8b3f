using Zq.Net.Wire;

namespace Zq.State.Target;

public static class MyTargetSelected
{
    /// <summary>B9  the player's own target: D object id, H colour, D -</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var (id, color) = (r.ReadD(), r.ReadH());
        r.Skip(4);
        s.Target.Set(id, color);
    }
}

public static class TargetSelected
{
    /// <summary>23  a creature takes a target: D object id, D target, D x, D y, D z, D -</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var (id, target) = (r.ReadD(), r.ReadD());
        var (x, y, z) = (r.ReadD(), r.ReadD(), r.ReadD());
        r.Skip(4);
        if (!s.World.All.TryGetValue(id, out var o)) return;
        o.TargetId = target;
        (o.X, o.Y, o.Z) = (x, y, z);
        s.World.RaiseChanged(o);
    }
}

public static class TargetUnselected
{
    /// <summary>24  a creature, maybe the player, lets its target go: D object id, D x, D y, D z, D -</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var id = r.ReadD();
        var (x, y, z) = (r.ReadD(), r.ReadD(), r.ReadD());
        r.Skip(4);
        if (id == s.World.Me?.ObjectId) s.Target.Clear();
        if (!s.World.All.TryGetValue(id, out var o)) return;
        o.TargetId = 0;
        (o.X, o.Y, o.Z) = (x, y, z);
        s.World.RaiseChanged(o);
    }
}
