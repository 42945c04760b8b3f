namespace Zq.State.Skills;

/// <summary>The skill-enchant window.</summary>
public sealed class SkillEnchantState
{
    /// <summary>The cost of one route.</summary>
    public sealed record Detail
    {
        public int Type;
        public int SkillId;
        public int Level;
        public int Sp;
        public int Chance;
        public int AdenaId;
        public int Adena;
        public int BookId;
        public bool BookNeeded;
    }

    /// <summary>0 for none.</summary>
    public int SkillId;

    public int Level;
    public bool CanEnchant;
    public bool Enchanted;
    public readonly List<int> Routes = [];

    /// <summary>The server has answered for this skill.</summary>
    public bool HasInfo;

    /// <summary>The route last asked about.</summary>
    public Detail? Cur;

    /// <summary>-1 no result since the skill was chosen, 0 failed, 1 enchanted.</summary>
    public int LastResult = -1;

    public DateTime ResultTime;
    public readonly Topic Page = new();
    public readonly Deed Asking = new();

    public event Action? Changed;

    /// <summary>Empties the window, for when it opens without a skill.</summary>
    public void Clear() => Choose(0, 0);

    /// <summary>What is known of the same skill stays.</summary>
    internal void Choose(int id, int level)
    {
        if (id != SkillId) Forget();
        Page.Turn(id);
        (SkillId, Level) = (id, level);
        RaiseChanged();
    }

    private void Forget()
    {
        Cur = null;
        HasInfo = false;
        Routes.Clear();
        LastResult = -1;
    }

    internal void RaiseChanged() => Changed?.Invoke();
}
