using Zq.Net.Wire;
using Zq.Sandbox.Data;
using Zq.Sandbox.Servers;

namespace Zq.Bench;

/// <summary>What a server sends to somebody who stands on a full market square.</summary>
internal sealed class CrowdedTown
{
    private readonly Random _random = new(5);
    private readonly List<Creature> _creatures = [];

    public CrowdedTown(int count)
    {
        for (var i = 0; i < count; i++)
        {
            Creature creature = i % 3 == 0
                ? new Character { Name = $"玩家{i}", ClassId = 0, MaxHp = 500 }
                : new NpcCreature(Npcs.All[i % Npcs.All.Length], 0, 0, 0);
            (creature.ObjectId, creature.X, creature.Y) = (i + 1, Place(), Place());
            _creatures.Add(creature);
        }
    }

    public List<byte[]> Appear() => [.. _creatures.Select(c => Packets.Info(c).ToArray())];

    /// <summary>Every creature sets out or halts each three seconds and is hit or healed each five; one in ten leaves and comes back.</summary>
    public List<byte[]> Minute(bool comings)
    {
        var packets = new List<byte[]>();
        for (var second = 0; second < 60; second++)
        {
            foreach (var c in _creatures)
            {
                if (_random.Next(3) == 0) packets.Add(_random.Next(4) == 0 ? Halt(c) : Walk(c));
                if (_random.Next(5) == 0) packets.Add(Packet.Op(0x18).D(c.ObjectId).D(1).D(9).D(_random.Next(500)).ToArray());
                if (!comings || _random.Next(600) != 0) continue;
                packets.Add(Packet.Op(0x08).D(c.ObjectId).D(0).ToArray());
                packets.Add(Packets.Info(c).ToArray());
            }
        }
        return packets;
    }

    private int Place() => _random.Next(-1500, 1500);

    private byte[] Walk(Creature c) =>
        Packet.Op(0x2F).D(c.ObjectId).D(Place()).D(Place()).D(0).D((int)c.X).D((int)c.Y).D(0).ToArray();

    private byte[] Halt(Creature c) =>
        Packet.Op(0x47).D(c.ObjectId).D((int)c.X).D((int)c.Y).D(0).D(0).ToArray();
}
