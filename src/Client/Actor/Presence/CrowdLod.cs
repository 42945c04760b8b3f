using System.Numerics;
using System.Runtime.InteropServices;
using Zq.Actor.Model;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Render;

namespace Zq.Actor.Presence;

/// <summary>Decides in every frame how finely each character is drawn: by its distance, and by a budget of full models for the nearest.</summary>
public sealed class CrowdLod : Component, IAfterUpdate
{
    // Who has a full model keeps it so far beyond the budget, and each decision stands so many seconds: nobody flickers.
    private const int Leeway = 3;
    private const float HoldSeconds = 1.5f;

    public Camera? Cam;

    private readonly List<float> _distances = [];
    private readonly List<LodActor> _nearestFirst = [];

    public override int Order => FrameOrder.Crowd;

    public List<LodActor> Actors { get; } = [];

    /// <summary>How many had each <see cref="LodActor.TierName"/> in the last frame.</summary>
    public Dictionary<string, int> Counts { get; } = [];

    /// <summary>A figure with a clone of each prototype; the next pass shows what its distance calls for.</summary>
    public LodActor Add(SceneObject parent, CharacterRig? fineTemplate, CharacterRig? origTemplate, string label)
    {
        var actor = new SceneObject(label, parent) { Active = false }.Add<LodActor>();
        actor.Label = label;
        actor.Orig = HiddenClone(origTemplate, actor.Object);
        actor.Fine = HiddenClone(fineTemplate, actor.Object);
        actor.Object.Active = true;
        Actors.Add(actor);
        return actor;
    }

    public void AfterUpdate()
    {
        if (Cam == null) return;
        var (tier, now) = (DisplayTiers.Current, Time.Now);
        CrowdCards.Process(tier);
        var progress = DisplayTiers.Scene3DProgress;
        Measure(DisplayTiers.EyeOr(Cam));

        Counts.Clear();
        var full = 0;
        for (var i = 0; i < _nearestFirst.Count; i++)
        {
            var (actor, distance) = (_nearestFirst[i], _distances[i]);
            var near = distance < tier.CharSil;
            var has3D = near && (now < actor.Hold3DUntil ? actor.Had3D : full < tier.Max3D + (actor.Had3D ? Leeway : 0));
            if (has3D != actor.Had3D) (actor.Had3D, actor.Hold3DUntil) = (has3D, now + HoldSeconds);
            actor.Tick(distance, near && !has3D, tier, Time.Delta, progress);
            CollectionsMarshal.GetValueRefOrAddDefault(Counts, actor.TierName, out _)++;
            if (has3D) full++;
        }
        _nearestFirst.Clear();
    }

    private void Measure(Vector3 eye)
    {
        _distances.Clear();
        _nearestFirst.Clear();
        foreach (var actor in Actors)
        {
            if (!actor.Exists) continue;
            _distances.Add(Vector3.Distance(eye, actor.Object.Position + LodActor.Middle));
            _nearestFirst.Add(actor);
        }
        CollectionsMarshal.AsSpan(_distances).Sort(CollectionsMarshal.AsSpan(_nearestFirst));
    }

    private static CharacterRig? HiddenClone(CharacterRig? template, SceneObject parent)
    {
        if (template == null) return null;
        var rig = CharacterRig.Clone(template, parent);
        rig.FaceParentForward();
        rig.Object.Active = false;
        return rig;
    }

    protected override void OnDestroyed() => CrowdCards.DropGoneRequests();
}
