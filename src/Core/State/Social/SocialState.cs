namespace Zq.State.Social;

/// <summary>Gestures. The questions that arrive here wait with the other prompts.</summary>
public sealed class SocialState
{
    /// <summary>Object id and social action id.</summary>
    public event Action<int, int>? Played;

    internal void RaisePlayed(int id, int social) => Played?.Invoke(id, social);
}
