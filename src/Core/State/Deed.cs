using Zq.Net.Wire;

namespace Zq.State;

/// <summary>
/// Something that costs. As long as the server hasn't answered it isn't asked for again: nothing seems to happen, so the player
/// presses once more, and would pay twice. A server that never answers holds it up for some seconds only. The state has one for
/// each such request, and the window shows it at the button:
/// <code>
/// s.Mall.Purchase.Send(s, Packet.Ex(0x008C).D(product).D(count).ToArray(), "FE:00D8 " + Deed.Refusal);
/// using (ZqGui.Off(mall.Purchase.Waits())) if (ZqGui.Button(r, "购买")) OnBuy(product, count);
/// </code>
/// </summary>
public sealed class Deed(double patience = 5)
{
    /// <summary>A server refuses with a message or without a word of why; what it grants changes the bag.</summary>
    internal const string Refusal = "62 1F", Bag = "21 11 " + Refusal;

    /// <summary>What comes by itself in a busy place, and so answers nothing: walks, fights, how people look and fare, chat, ships, sounds.</summary>
    private static readonly string[] Bustle =
    [
        .. "2F 47 72 79 28 61 7A D4 33 25 26 00 01 48 49 54 6B 18 29 31 32 0C 08 05 16 17 23 24 27 8C CC CE 4B A2 BF E1 FE:0080".Split(' '),
        .. "52 F4 BA B2 B6 F9 FE:00A0 FE:00C1 4A 30 76 77 78 FE:00A9 FE:002E 60 6C 6D C0 7E 7F 80 FE:0065 FE:006D 9E F2 D9".Split(' '),
        .. "6A AF FE:001B 89 CD 5B 4D FE:00BE FE:0001 FE:0033 FE:0047 FE:005B DA".Split(' '),
    ];

    private readonly List<(int Thing, string[]? Answers, DateTime Until)> _asked = [];

    /// <param name="thing">The item, recipe or link in question, where the same may be done to another one meanwhile.</param>
    public bool Waits(int thing = 0)
    {
        foreach (var asked in _asked)
            if (asked.Thing == thing && Clock.UtcNow < asked.Until) return true;
        return false;
    }

    /// <param name="answers">The keys of the packets that answer it. Without them whatever doesn't come by itself does.</param>
    internal void Send(GameSession s, byte[] request, string? answers = null, int thing = 0)
    {
        if (Waits(thing)) return;
        Await(s, answers, thing);
        s.Net.Send(request);
    }

    internal void Await(GameSession s, string? answers, int thing = 0)
    {
        _asked.RemoveAll(asked => Clock.UtcNow >= asked.Until);
        _asked.Add((thing, answers?.Split(' '), Clock.UtcNow.AddSeconds(patience)));
        if (!s.Deeds.Contains(this)) s.Deeds.Add(this);
    }

    internal void End() => _asked.Clear();

    /// <summary>Hears every packet, before its decoder. It answers the first request that it can be meant for.</summary>
    internal void Hear(string key, PacketReader r)
    {
        for (var i = 0; i < _asked.Count; i++)
        {
            if (!IsAnswer(key, r, _asked[i].Answers, _asked[i].Thing)) continue;
            _asked.RemoveAt(i);
            return;
        }
    }

    private static bool IsAnswer(string key, PacketReader r, string[]? answers, int thing)
    {
        if (answers == null) return !Bustle.Contains(key);
        return answers.Contains(key) && (thing == 0 || Refusal.Contains(key) || Names(r, thing));
    }

    /// <summary>Shots and potions change the bag all the time, which says nothing about the item in question.</summary>
    private static bool Names(PacketReader r, int thing) => r.Raw.AsSpan(r.Position).IndexOf(BitConverter.GetBytes(thing)) >= 0;
}
