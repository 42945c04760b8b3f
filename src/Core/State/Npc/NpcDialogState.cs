namespace Zq.State.Npc;

/// <summary>The last page that an NPC or the tutorial has shown.</summary>
public sealed class NpcDialogState
{
    /// <summary>0 for a page of the tutorial.</summary>
    public int NpcObjectId;

    public string Html = "";

    /// <summary>Following a link, by its action: it may cost anything.</summary>
    public readonly Deed Link = new();

    public event Action? Opened;

    public void Open(int npcObjectId, string? html)
    {
        (NpcObjectId, Html) = (npcObjectId, html ?? "");
        Opened?.Invoke();
    }
}
