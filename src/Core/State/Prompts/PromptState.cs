using Zq.State.Chat;

namespace Zq.State.Prompts;

/// <summary>A yes/no question, from the server or made by this client.</summary>
public sealed class ConfirmAsk
{
    /// <summary>None for a question made by the client.</summary>
    public SystemMessageInfo? Msg;

    /// <summary>0 or less: the question never expires.</summary>
    public int TimeMs;

    public int RequesterId;
    public DateTime At;

    /// <summary>The ready text of a question made by the client.</summary>
    public string? Text;

    /// <summary>Takes the answer instead of the server.</summary>
    public Action<bool>? Custom;

    private double Elapsed => (Clock.UtcNow - At).TotalMilliseconds;

    /// <summary>The share of the answer time that is left.</summary>
    public float Left01 => TimeMs <= 0 ? 1 : (float)Math.Max(0, 1 - Elapsed / TimeMs);

    public bool Expired => TimeMs > 0 && Elapsed >= TimeMs;
}

/// <summary>The own character's cast or progress bar.</summary>
public sealed class CastGauge
{
    public int Color;

    /// <summary>Milliseconds to run when the packet arrived; less than the maximum for a bar that starts part-filled.</summary>
    public int CurrentMs;

    public int MaxMs;
    public DateTime At;

    public double Elapsed => (Clock.UtcNow - At).TotalMilliseconds;
    public bool Active => MaxMs > 0 && Elapsed < CurrentMs;

    /// <summary>0 to 1, also when the server sends more to run than the bar is long.</summary>
    public float Progress => MaxMs <= 0 ? 1 : (float)Math.Clamp((Elapsed + MaxMs - CurrentMs) / MaxMs, 0, 1);
}

/// <summary>A message shown large on the screen.</summary>
public sealed class ScreenMessage
{
    private const double FadeInMs = 250;
    private const double FadeOutMs = 600;

    public int Type;
    public int SysMsgId;

    /// <summary>At most one live message for each position code.</summary>
    public int Position;

    public int Size;
    public int TimeMs;

    /// <summary>-1 when the text comes as it is.</summary>
    public int NpcString;

    public bool Effect;
    public bool Fade;
    public string? Text;
    public readonly List<string> Params = [];
    public DateTime At;

    private double Elapsed => (Clock.UtcNow - At).TotalMilliseconds;
    private double Lifetime => Math.Max(1000, TimeMs);

    public bool Alive => Elapsed < Lifetime;

    public float Alpha
    {
        get
        {
            var elapsed = Elapsed;
            if (elapsed < FadeInMs) return (float)(elapsed / FadeInMs);
            var left = Lifetime - elapsed;
            return left < FadeOutMs ? (float)Math.Max(0, left / FadeOutMs) : 1;
        }
    }
}

/// <summary>The short-lived things that the server puts in front of the player.</summary>
public sealed class PromptState
{
    /// <summary>In order of arrival; the first is the one shown.</summary>
    public readonly List<ConfirmAsk> Confirms = [];

    public readonly CastGauge Gauge = new();
    public readonly List<ScreenMessage> Screen = [];

    public event Action? Changed;

    /// <summary>When <see cref="Pass"/> was last called.</summary>
    private DateTime _passed;

    /// <summary>The question to show. Reading it drops the expired ones before it.</summary>
    public ConfirmAsk? Current
    {
        get
        {
            while (Confirms is [{ Expired: true }, ..]) Confirms.RemoveAt(0);
            return Confirms is [var first, ..] ? first : null;
        }
    }

    /// <summary>Call in every frame. While nobody can see them, questions and messages don't run out.</summary>
    public void Pass(bool seen)
    {
        var now = Clock.UtcNow;
        var frame = now - _passed;
        _passed = now;
        if (seen) return;
        foreach (var ask in Confirms) ask.At = Later(ask.At);
        foreach (var message in Screen) message.At = Later(message.At);

        DateTime Later(DateTime at) => now - at < frame ? now : at + frame;
    }

    internal void Ask(ConfirmAsk question)
    {
        if (Confirms.Count >= Limits.Questions) Confirms.RemoveAll(static old => old.Expired);
        Limits.Check(Confirms.Count + 1, Limits.Questions, "没回答的问题");
        Confirms.Add(question);
    }

    /// <summary>For other domains, after they have appended a question of their own.</summary>
    public void Raise() => Changed?.Invoke();
}
