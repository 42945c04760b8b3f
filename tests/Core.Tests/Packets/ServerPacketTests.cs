using System.Linq.Expressions;
using System.Reflection;
using Zq.Net.Game;
using Zq.State;
using Zq.State.Objects;

namespace Zq.Core.Tests.Packets;

/// <summary>
/// Runs every row of <see cref="ServerPackets"/>: the decoder reads its packet to the end and raises the events named
/// behind the arrow, in that order; a packet cut anywhere ends normally or in the reader's own error.
/// </summary>
public class ServerPacketTests
{
    public static TheoryData<string> Rows => [.. ServerPackets.Rows];

    [Theory, MemberData(nameof(Rows))]
    public void DecodesWhole(string row)
    {
        var (layout, expected) = Split(row);
        var (session, trouble) = NewSession();
        var raised = new List<string>();
        Listen(session, "", raised);

        session.Net.Receive(PacketText.Build(layout));
        session.Net.Pump(1);

        Assert.Empty(trouble);
        Assert.Equal(expected, string.Join(' ', raised));
        Assert.Equal(0, session.Net.Unread);
    }

    [Theory, MemberData(nameof(Rows))]
    public void SurvivesEveryCut(string row)
    {
        var whole = PacketText.Build(Split(row).Layout);
        var (session, trouble) = NewSession();
        for (var length = 1; length < whole.Length; length++)
        {
            session.Net.Receive(whole[..length]);
            session.Net.Pump(1);
        }
        Assert.All(trouble, line => Assert.Contains("封包读过头", line));
    }

    private static (string Layout, string Events) Split(string row)
    {
        var parts = row.Split("->", StringSplitOptions.TrimEntries);
        return (parts[0], string.Join(' ', parts[1].Split(' ', StringSplitOptions.RemoveEmptyEntries)));
    }

    /// <summary>The own character has the id 1, as every field of a packet without a value of its own; an NPC has 2.</summary>
    private static (GameSession Session, List<string> Trouble) NewSession()
    {
        var trouble = new List<string>();
        var session = new GameSession(new GameClient { Log = trouble.Add });
        session.World.Me = session.World.GetOrAdd<PlayerObject>(1, out _);
        session.World.GetOrAdd<NpcObject>(2, out _).Kind = ObjectKind.Npc;
        return (session, trouble);
    }

    /// <summary>Subscribes to every event of the session's states; they are noted as "Field.Event".</summary>
    internal static void Listen(object owner, string path, List<string> raised)
    {
        foreach (var e in owner.GetType().GetEvents())
        {
            var parameters = e.EventHandlerType!.GetMethod("Invoke")!.GetParameters().Select(p => Expression.Parameter(p.ParameterType));
            var note = Expression.Call(Expression.Constant(raised), nameof(List<string>.Add), null, Expression.Constant(path + e.Name));
            e.AddEventHandler(owner, Expression.Lambda(e.EventHandlerType, note, parameters).Compile(preferInterpretation: true));
        }
        foreach (var field in owner.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            if (field.FieldType is { IsClass: true, Namespace: { } space } && space.StartsWith("Zq.State.") && field.GetValue(owner) is { } state)
                Listen(state, $"{path}{field.Name}.", raised);
        }
    }
}
