using Zq.Net.Wire;

namespace Zq.State;

/// <summary>
/// Something that costs. Until the server answers nothing seems to happen, so the player presses once more, and would pay twice:
/// whatever takes the press asks first whether it still waits. A server that never answers holds it up for some seconds only.
/// The state has one for each such request, and the window shows it at the button:
/// <code>
/// s.Mall.Purchase.Send(s, Packet.Ex(0x008C).D(product).D(count).ToArray(), "FE:00D8");
/// using (ZqGui.Off(mall.Purchase.Waits())) if (ZqGui.Button(r, "购买")) OnBuy(product, count);
/// </code>
/// </summary>
public sealed class Deed(double patience = 5)
{
    /// <summary>The packet that refuses what has no result of its own, and those that answer where the result is a changed bag.</summary>
    internal const string Refusal = "1F", Bag = "21 11 " + Refusal;

    /// <summary>Seconds that it still waits after a message. That may be the refusal, or announce the result, which is this close behind.</summary>
    private readonly double _resultBehind = Math.Min(2, patience / 2);

    private readonly List<(int Thing, string[]? Answers, DateTime Until)> _asked = [];

    /// <param name="thing">The item, recipe or link in question, where the same may be done to another one meanwhile.</param>
    public bool Waits(int thing = 0)
    {
        foreach (var asked in _asked)
            if (asked.Thing == thing && Clock.UtcNow < asked.Until) return true;
        return false;
    }

    /// <summary>Nothing else has been asked for since.</summary>
    public bool WaitsLast(int thing) => Waits(thing) && _asked[^1].Thing == thing;

    internal void Send(GameSession s, byte[] request, string answers, int thing = 0)
    {
        Await(s, answers, thing);
        s.Net.Send(request);
    }

    /// <param name="answers">The keys of the packets that answer it. Without them whatever doesn't come unasked does.</param>
    internal void Await(GameSession s, string? answers = null, int thing = 0)
    {
        _asked.RemoveAll(asked => Clock.UtcNow >= asked.Until);
        _asked.Add((thing, answers?.Split(' '), Clock.UtcNow.AddSeconds(patience)));
        if (!s.Deeds.Contains(this)) s.Deeds.Add(this);
    }

    internal void End() => _asked.Clear();

    /// <summary>Ends the oldest request alone.</summary>
    internal void Answered()
    {
        if (_asked.Count > 0) _asked.RemoveAt(0);
    }

    /// <summary>Hears every packet, before its decoder. It answers the first request that it can be meant for.</summary>
    /// <param name="unasked">It comes by itself in a busy place.</param>
    internal void Hear(string key, PacketReader r, bool unasked)
    {
        for (var i = 0; i < _asked.Count; i++)
        {
            var (thing, answers, until) = _asked[i];
            var soon = Clock.UtcNow.AddSeconds(_resultBehind);
            if (key == "62" && until > soon && answers?.Contains(Refusal) == true) _asked[i] = (thing, answers, soon);
            if (answers == null ? unasked : !IsAnswer(key, r, answers, thing)) continue;
            _asked.RemoveAt(i);
            return;
        }
    }

    private static bool IsAnswer(string key, PacketReader r, string[] answers, int thing) =>
        answers.Contains(key) && (thing == 0 || key == Refusal || Names(r, thing));

    /// <summary>Shots and potions change the bag all the time, which says nothing about the item in question.</summary>
    private static bool Names(PacketReader r, int thing) => r.Raw.AsSpan(r.Position).IndexOf(BitConverter.GetBytes(thing)) >= 0;
}
