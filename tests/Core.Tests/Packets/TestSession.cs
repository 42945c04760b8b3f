using Zq.Net.Game;
using Zq.State;

namespace Zq.Core.Tests.Packets;

/// <summary>A session without a connection: packets go in as <see cref="PacketText"/>, what they cause is noted.</summary>
public sealed class TestSession
{
    public readonly GameSession State;

    /// <summary>"World.Changed", "Target.Changed" ...</summary>
    public readonly List<string> Raised = [];

    /// <summary>The session's lines and the client's: a packet that could not be read shows here.</summary>
    public readonly List<string> Log = [];

    /// <summary>In hexadecimal digits.</summary>
    public readonly List<string> Sent = [];

    public TestSession()
    {
        State = new GameSession(new GameClient { Log = Log.Add, Sending = body => Sent.Add(Convert.ToHexString(body)) }) { Log = Log.Add };
        ServerPacketTests.Listen(State, "", Raised);
    }

    /// <summary>Handles the packets; only what the last of them caused stays noted.</summary>
    public TestSession Receive(params string[] packets)
    {
        foreach (var packet in packets)
        {
            Raised.Clear();
            Log.Clear();
            Sent.Clear();
            State.Net.Receive(PacketText.Build(packet));
            State.Net.Pump(1);
        }
        return this;
    }
}
