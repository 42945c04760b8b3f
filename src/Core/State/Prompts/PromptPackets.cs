using Zq.Net.Wire;
using Zq.State.Chat;

namespace Zq.State.Prompts;

public static class ConfirmDlg
{
    /// <summary>F3  a question: a system message, then D ms to answer and D object id of who asks where the server sends them</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        s.Prompt.Ask(new ConfirmAsk
        {
            Msg = SystemMessage.Read(r),
            TimeMs = r.Remaining >= 4 ? r.ReadD() : 0,
            RequesterId = r.Remaining >= 4 ? r.ReadD() : 0,
            At = Clock.UtcNow,
        });
        s.Prompt.Raise();
    }
}

public static class SetupGauge
{
    /// <summary>6B  a cast or progress bar: D object id, D colour, D ms to run, D ms in all</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var (id, color, current, max) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
        if (s.World.Me is { } me && me.ObjectId != id) return;
        s.Prompt.Gauge.Color = color;
        s.Prompt.Gauge.CurrentMs = current;
        s.Prompt.Gauge.MaxMs = max > 0 ? max : current;
        s.Prompt.Gauge.At = Clock.UtcNow;
        s.Prompt.Raise();
    }
}

public static class ExShowScreenMessage
{
    /// <summary>
    /// FE:0039  a message on the screen: D type, D system message, D position, D -, D size, D -, D -, D effect, D ms, D fade,
    /// D text id, then S text where the id is -1, else S parameters to the end
    /// </summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var message = new ScreenMessage { At = Clock.UtcNow, Type = r.ReadD(), SysMsgId = r.ReadD(), Position = r.ReadD() };
        r.Skip(4);
        message.Size = r.ReadD();
        r.Skip(8);
        message.Effect = r.ReadD() != 0;
        message.TimeMs = r.ReadD();
        message.Fade = r.ReadD() != 0;
        message.NpcString = r.ReadD();
        try
        {
            if (message.NpcString != -1) r.ReadList(message.Params, int.MaxValue, 2, static r => r.ReadS());
            else if (r.Remaining >= 2) message.Text = r.ReadS();
        }
        catch (FormatException)
        {
            // A text cut short: the message shows what there is.
        }
        s.Prompt.Screen.RemoveAll(old => old.Position == message.Position || !old.Alive);
        if (s.Prompt.Screen.Count >= Limits.ScreenMessages) s.Prompt.Screen.RemoveAt(0);
        s.Prompt.Screen.Add(message);
        s.Prompt.Raise();
    }
}
