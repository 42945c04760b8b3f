using System.Numerics;
using Zq.Sandbox.Creatures;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>Anything that stands, walks and can be hit. Only the world's thread touches it.</summary>
public abstract class Creature
{
    public int ObjectId;
    public string Name = "";
    public double X, Y;
    public int Z;
    public int Heading;
    public int DestX, DestY;
    public bool Moving;
    public bool Running = true;
    public bool Sitting;
    public bool Dead;
    public int Level = 1;
    public int Hp, MaxHp, Mp, MaxMp;
    public int TargetId;
    public int WalkSpeed = 70;

    /// <summary>Brought in by a command: it has no life of its own.</summary>
    public bool Extra;

    /// <summary>What it does when it gets there; forgotten when it is sent elsewhere.</summary>
    public Action? OnArrival;

    /// <summary>Whom it is walking up to.</summary>
    public Creature? Prey;

    /// <summary>Whom it fights and when it may strike again.</summary>
    public Creature? Enemy;
    public DateTime NextBlow;

    /// <summary>Until when it keeps the fighting stance; none outside of it.</summary>
    public DateTime? StanceEnds;

    public virtual int RunSpeed => 130;

    public Vector2 At => new((float)X, (float)Y);

    public double DistanceTo(Creature other) => Math.Sqrt((X - other.X) * (X - other.X) + (Y - other.Y) * (Y - other.Y));

    public void FaceTo(double x, double y) => Heading = Ways.Heading(x - X, y - Y);

    /// <summary>A point before it, or with a turn (in radians) beside it.</summary>
    public Vector2 Ahead(float distance, float turn = 0) => At + Ways.Direction(Heading * MathF.Tau / 65536 + turn) * distance;

    public void PlaceAt(Vector2 at) => (X, Y, Z) = (at.X, at.Y, Ways.HeightAt(at.X, at.Y));
}

/// <summary>A villager, a guard, a monster or a pet of the sample tables.</summary>
public sealed class NpcCreature : Creature
{
    public readonly Npc Row;
    public readonly Stature Stature;

    /// <summary>Where it belongs, and how far it strays.</summary>
    public readonly int HomeX, HomeY, Stray;

    /// <summary>Whose pet or summon it is.</summary>
    public Character? Owner;

    /// <summary>Never strikes back.</summary>
    public bool Tame;

    public NpcCreature(Npc row, int x, int y, int stray)
    {
        (Row, HomeX, HomeY, Stray) = (row, x, y, stray);
        (Name, Level, Running) = (row.Name, row.Level, false);
        Hp = MaxHp = (40 + row.Level * 16) * (row.Kind == NpcKind.Boss ? 15 : 1);
        Mp = MaxMp = 20 + row.Level * 5;
        Stature = Stature.Of(row);
        WalkSpeed = Stature.WalkSpeed;
    }

    public bool IsMonster => Row.Kind is NpcKind.Monster or NpcKind.Boss;

    /// <summary>Every other kind beyond a beginner's prey attacks whoever comes near; none on the beach, where beginners are sent.</summary>
    public bool Fierce => IsMonster && !Extra && Level >= 8 && Row.Id % 2 == 0 && Row.Place != "beach";

    /// <summary>One can run away from a monster, but not from one's pet.</summary>
    public override int RunSpeed => Owner?.RunSpeed + 20 ?? Stature.RunSpeed;
}
