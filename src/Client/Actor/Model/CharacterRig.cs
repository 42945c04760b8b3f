using System.Numerics;
using Zq.Engine;
using Zq.Engine.Animation;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.Actor.Model;

/// <summary>
/// The root of one skinned character: its bones and parts by name, and its clips. The model libraries keep prototypes;
/// whoever shows one takes a clone, and is rid of it by destroying its object.
/// <code>
/// var rig = CharacterRig.Clone(NpcModels.Get(id), parent);
/// rig.FaceParentForward();
/// rig.Play(rig.FindClip("Wait"), loop: true);
/// </code>
/// </summary>
public sealed partial class CharacterRig : Component
{
    /// <summary>Models look along their own x axis.</summary>
    public const float ModelYawOffset = -90;

    private ClipPlayer _player = null!;

    /// <summary>A rig with a <see cref="PendingDress"/> has been switched on.</summary>
    public static event Action<CharacterRig>? OnFirstShow;

    public event Action<CharacterRig>? Disposed;

    /// <summary>The joints of a prototype; every object of a clone.</summary>
    public Dictionary<string, SceneObject> Bones { get; private set; } = [];

    /// <summary>By the name of the mesh.</summary>
    public Dictionary<string, SkinnedRenderer> Parts { get; private set; } = [];

    /// <summary>The renderers of the weapons in its hands.</summary>
    public List<Renderer> Attached { get; private set; } = [];

    public IReadOnlyList<string> ClipNames { get; private set; } = [];
    public Vector3 ModelScale { get; private set; } = Vector3.One;
    public ClipLibrary? Clips { get; private set; }

    /// <summary>The prototype of a clone.</summary>
    public CharacterRig? Source { get; private set; }

    /// <summary>The living clones of a prototype.</summary>
    public int Uses { get; private set; }

    /// <summary>What it is to wear when it is next switched on.</summary>
    public object? PendingDress { get; set; }

    /// <summary>Grows whenever its clothes, hair or weapons have changed.</summary>
    public int LookVersion { get; internal set; }

    public bool Shown => Exists && Object.ActiveInHierarchy;
    public string? Current => _player.Current?.Name;
    public float ClipTime => (float)_player.Time;

    /// <summary>By its exact name, or else the first of that name in any case.</summary>
    public SceneObject? Bone(string name)
    {
        if (Bones.TryGetValue(name, out var exact)) return exact;
        foreach (var (key, bone) in Bones)
            if (key.Equals(name, StringComparison.OrdinalIgnoreCase)) return bone;
        return null;
    }

    public void FaceParentForward() => Object.LocalRotation = Rotations.Turn(0, ModelYawOffset);

    /// <summary>Nothing happens when it has no such clip. Without <paramref name="loop"/> the last pose stays.</summary>
    public void Play(string? clip, bool loop, bool restart = false, float fade = 0.15f)
    {
        if (ClipOf(clip) is { } found) _player.Play(found, loop, restart, fade);
    }

    public void SetSpeed(float speed) => _player.Speed = speed;
    public void SkipToEnd() => _player.SkipToEnd();

    /// <summary>Goes on with the other one's clip where that one is, without a fade.</summary>
    public void MatchFrom(CharacterRig other)
    {
        if (ClipOf(other.Current) is not { } clip) return;
        _player.Play(clip, other._player.Looping);
        (_player.Speed, _player.Time) = (other._player.Speed, other._player.Time);
    }

    public void SyncTime(CharacterRig other) => _player.SyncTime(other._player);

    /// <summary>Builds the clip if need be; false when the model has none of that name.</summary>
    public bool Ensure(string? clip) => ClipOf(clip) != null;

    /// <summary>Seconds; 0 for a missing clip.</summary>
    public float ClipLength(string? clip) => ClipOf(clip)?.Length ?? 0;

    /// <summary>The first clip that begins with a key, the keys in their order; failing that, the same in any case.</summary>
    public string? FindClip(params ReadOnlySpan<string> keys) => FindClip(keys, StringComparison.Ordinal) ?? FindClip(keys, StringComparison.OrdinalIgnoreCase);

    public string? FindClip(ReadOnlySpan<string> keys, StringComparison comparison)
    {
        foreach (var key in keys)
            for (var i = 0; i < ClipNames.Count; i++)
                if (ClipNames[i].StartsWith(key, comparison)) return ClipNames[i];
        return null;
    }

    /// <summary>The same for keys that may name a stance after a "_". Its whole word comes first: "Run_Bow" also begins "Run_BowGun".</summary>
    public string? FindStanceClip(params ReadOnlySpan<string> keys)
    {
        var found = FindClip(keys);
        foreach (var key in keys)
            if (key.Contains('_') && found != null && found.StartsWith(key, StringComparison.OrdinalIgnoreCase))
                return ClipNames.Prepend(found).FirstOrDefault(clip => (clip + "_").StartsWith(key + "_", StringComparison.OrdinalIgnoreCase), found);
        return found;
    }

    private Clip? ClipOf(string? name) => name == null ? null : Clips?.Get(name);

    protected override void OnEnabled()
    {
        if (PendingDress != null) OnFirstShow?.Invoke(this);
    }

    protected override void OnDestroyed()
    {
        if (Source is { Exists: true } source) source.Uses--;
        Source = null;
        FreeOwned();
        var disposed = Disposed;
        Disposed = null;
        disposed?.Invoke(this);
    }
}
