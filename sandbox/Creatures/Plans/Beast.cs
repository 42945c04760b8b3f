using System.Numerics;
using Zq.Sandbox.Actors;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Creatures;

/// <summary>
/// A plan with a skeleton of its own. It is drawn at any handy size, looking along +Z, and says how it takes the pose of a
/// <see cref="Moment"/>; the clips are the same <see cref="Acts"/> for all.
/// </summary>
public abstract record Beast : IPlan
{
    private const int PetSpeed = 150, MountSpeed = 210, FastestMonster = 115;

    /// <summary>The game lifts a rider's feet by this share of the height of the mount's mesh; his seat is so many units above them.</summary>
    private const float SaddleRatio = 0.55f, RiderSeat = 18.5f;

    public float Size { get; init; } = 1;
    public Coat Coat { get; init; } = new(0x909090, 0xE0E0E0, 0x505050);

    /// <summary>The length of a step as it is drawn; what has no legs keeps time as if it had.</summary>
    protected abstract float Stride { get; }

    /// <summary>The height of the saddle as it is drawn.</summary>
    protected virtual float? Seat => null;

    public byte[] Model(Npc npc)
    {
        var figure = Drawn();
        var sunk = Sunk(figure);
        var name = $"creature{npc.Id}";
        var skeleton = new Skeleton(figure.Skeleton.Joints.Select(joint => joint with { Place = joint.Place * Size - sunk }));
        var file = new RigFile(name, skeleton, (p, _) => p * Size - sunk);
        var atlas = new Atlas(figure.Patches, 512, npc.Kind is NpcKind.Boss or NpcKind.Mount ? 512 : 256);
        file.Part(name + "_body", figure.Patches, atlas, Detail.Fine, file.Material(name, atlas.ToPng()));
        foreach (var motion in Motions(npc, figure))
            file.Clip(motion with { At = t => Scaled(motion.At(t)) });
        return file.ToArray();

        Pose Scaled(Pose pose)
        {
            pose.Shift = pose.Shift * Size + sunk;
            return pose;
        }
    }

    public Figure Drawn()
    {
        var figure = new Figure();
        Draw(figure);
        return figure;
    }

    /// <summary>Its clips at the size at which it is drawn.</summary>
    public IEnumerable<Motion> Motions(Npc npc, Figure figure) => Acts.All(Walking, Running(npc)).Select(clip => new Motion(clip.Clip, clip.Pace.Seconds, t =>
    {
        var (pose, act) = (new Pose(figure.Skeleton), clip.At(t));
        Take(figure, pose, act, new(clip.Pace, t, 1 - act.Fallen));
        return pose;
    }, clip.Pace.Speed > 0 ? 32 / clip.Pace.Seconds : 24));

    public Stature Measure(Npc npc)
    {
        var extent = Drawn().Extent() * Size;
        return new(MathF.Max(6, 0.65f * extent.Z + 0.2f * extent.X), extent.Y, (int)MathF.Round(Walking.Speed * Size), RunSpeed(npc));
    }

    protected abstract void Draw(Figure figure);

    protected abstract void Take(Figure figure, Pose pose, Act act, Moment now);

    /// <summary>A mount is stored sunk into the ground and raised by its clips, so that the rider sits in the saddle instead of standing on it.</summary>
    private Vector3 Sunk(Figure figure) => Seat is { } seat ? Vector3.UnitY * (figure.Extent().Y * Size - (seat * Size - RiderSeat) / SaddleRatio) : default;

    private Pace Walking
    {
        get
        {
            float seconds = 0.18f * MathF.Sqrt(Stride * Size), speed = MathF.Round(Stride * Size / (0.58f * seconds));
            return new(seconds, speed / Size, Stride);
        }
    }

    private Pace Running(Npc npc) => new(0.125f * MathF.Sqrt(Stride * Size), RunSpeed(npc) / Size, Stride * 1.15f, Runs: true);

    private int RunSpeed(Npc npc) => npc.Kind switch
    {
        NpcKind.Mount => MountSpeed,
        NpcKind.Pet or NpcKind.Summon => PetSpeed,
        _ => Math.Min(FastestMonster, (int)(55 + 4.5f * Stride * Size)),
    };
}
