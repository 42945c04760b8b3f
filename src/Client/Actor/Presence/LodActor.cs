using System.Numerics;
using Zq.Actor.Model;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Render;

namespace Zq.Actor.Presence;

/// <summary>A card shows a figure upright or sitting on the ground; in any other posture it stays a model.</summary>
internal enum Posture { Upright, Sitting, Other }

/// <summary>
/// One figure of the crowd. From near to far it is a refined model, the original one, a silhouette or a card, and a name;
/// each fades into the next.
/// </summary>
public sealed class LodActor : Component
{
    /// <summary>From its feet to the point whose distance counts.</summary>
    internal static readonly Vector3 Middle = new(0, 25, 0);

    internal static readonly int FadeId = PropertySet.Id("_Fade"), FlatId = PropertySet.Id("_Flat");

    private const float FlatPerSecond = 1.5f, CardCheckSeconds = 2, SettleSeconds = 0.5f;

    /// <summary>Either may be missing; NPCs have no refined model.</summary>
    public CharacterRig? Fine, Orig;

    /// <summary>What it rides on: seen as far as its rider.</summary>
    public CharacterRig? Mount;

    public string Label = "";

    internal bool Had3D;
    internal double Hold3DUntil = -1;
    internal bool CardRequested;
    internal CrowdCards.Card? FoundCard;

    /// <summary>What its card shows; when it looks otherwise now, it is a model until the new card is there.</summary>
    internal (int Version, Posture Posture) CardLook;

    private double _cardCheckAt, _settledAt;
    private (int Version, Posture Posture) _keyOf = (-1, default);
    private string? _key;

    // For a clone that is switched on later.
    private string? _wanted;
    private bool _wantedLoop = true;

    public float NameAlpha { get; private set; }

    /// <summary>From the eye, as of the last pass.</summary>
    public float Distance { get; private set; }

    public string TierName { get; private set; } = "";

    /// <summary>There is more of it to see than its name.</summary>
    public bool HasBody { get; private set; }

    /// <summary>0 is lit and textured, 1 a silhouette.</summary>
    public float Flat { get; private set; }

    public string? CardKey { get; internal set; }
    public MeshRenderer? CardR { get; internal set; }
    public SceneObject? Card => CardR?.Object;

    /// <summary>The model that is switched on, the finer one of two.</summary>
    public CharacterRig? ShownRig => IsOn(Fine) ? Fine : IsOn(Orig) ? Orig : null;

    internal Posture Posture
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            _settledAt = Time.Now + SettleSeconds;
        }
    }

    /// <summary>It has taken its posture: a picture of it may stand for all who look like it.</summary>
    internal bool Settled => Posture != Posture.Other && Time.Now >= _settledAt;

    /// <summary>Another one after every change of its body, clothes, weapons or posture.</summary>
    internal (int Version, Posture Posture) Look => (Orig?.LookVersion ?? -1, Posture);

    /// <summary>The key of the card that would show it as it looks now.</summary>
    internal string? LookKey
    {
        get
        {
            if (Look != _keyOf) (_keyOf, _key) = (Look, CrowdCards.KeyOf(Orig) + (Posture == Posture.Sitting ? "|坐" : ""));
            return _key;
        }
    }

    public void Play(string? clip, bool loop, bool restart = false, float fade = 0.15f)
    {
        (_wanted, _wantedLoop) = (clip, loop);
        if (IsOn(Fine)) Fine!.Play(clip, loop, restart, fade);
        if (IsOn(Orig)) Orig!.Play(clip, loop, restart, fade);
    }

    public void SetSpeed(float speed)
    {
        if (IsOn(Fine)) Fine!.SetSpeed(speed);
        if (IsOn(Orig)) Orig!.SetSpeed(speed);
    }

    public void SkipToEnd()
    {
        if (IsOn(Fine)) Fine!.SkipToEnd();
        if (IsOn(Orig)) Orig!.SkipToEnd();
    }

    /// <param name="over">It is near enough for a full model, but nearer ones have used the budget up.</param>
    /// <param name="progress">Of the scene's fade-in, during which there are only silhouettes.</param>
    internal void Tick(float d, bool over, TierSet t, float seconds, float progress)
    {
        Distance = d;
        var (fineBand, origBand, farBand) = (2 * t.Band * t.CharFine, t.Band * t.CharOrig, t.Band * t.CharSil);
        var fineEnd = progress >= 1 && Fine != null && !over ? t.CharFine : -1;
        var fine = fineEnd > 0 && d < fineEnd + fineBand / 2;
        var cardMode = progress >= 1 && CrowdCards.Enabled && CardR != null && CardLook == Look && Orig?.PendingDress == null && CrowdCards.Of(this) != null;
        var (origEnd, endBand) = cardMode ? (t.CharOrig, origBand) : (t.CharSil, farBand);
        var orig = !(cardMode && over) && d < origEnd + endBand / 2 && (!fine || d > fineEnd - fineBand / 2);
        var card = cardMode && d < t.CharSil + farBand / 2;

        // On before off: the one that comes takes the clip over from the one that goes.
        if (fine) SetActive(Fine, true, Orig);
        SetActive(Orig, orig, Fine);
        SetActive(Fine, fine, Orig);
        if (fine && orig) Orig?.SyncTime(Fine!);
        ShowCard(card, over);
        CheckCard();

        var flat = MathF.Max(cardMode ? 0 : over ? 1 : Beyond(d, t.CharOrig, origBand), 1 - progress);
        Flat = Math.Clamp(flat, Flat - FlatPerSecond * seconds, Flat + FlatPerSecond * seconds);
        HasBody = fine || orig || card;
        Apply(Fine, DisplayTiers.FadeOut(fineEnd, fineBand), 0);
        Apply(Mount, DisplayTiers.FadeOut(t.CharSil, farBand), Flat);
        Apply(Orig, fine ? DisplayTiers.FadeInOut(fineEnd, fineBand, origEnd, endBand) : DisplayTiers.FadeOut(origEnd, endBand), Flat);
        NameAlpha = 1 - Beyond(d, t.CharName, t.Band * t.CharName);

        if (fine && d < fineEnd) TierName = "加细";
        else if (orig && d < origEnd) TierName = Flat > 0.5f ? "剪影" : "原版";
        else if (card) TierName = "照片";
        else TierName = NameAlpha > 0.01f ? "只名字" : "不显示";
    }

    /// <summary>Rises smoothly from 0 to 1 over a band round that distance.</summary>
    private static float Beyond(float d, float at, float band)
    {
        var u = band > 0 ? Math.Clamp((d - at) / band + 0.5f, 0, 1) : 0;
        return u * u * (3 - 2 * u);
    }

    private static bool IsOn(CharacterRig? rig) => rig is { Exists: true, Object.Active: true };

    private void SetActive(CharacterRig? rig, bool on, CharacterRig? other)
    {
        if (rig == null || rig.Object.Active == on) return;
        rig.Object.Active = on;
        if (!on) return;
        if (IsOn(other) && other!.Current != null) rig.MatchFrom(other);
        else if (_wanted != null)
        {
            rig.Play(_wanted, _wantedLoop);
            if (!_wantedLoop) rig.SkipToEnd();
        }
    }

    private void ShowCard(bool on, bool over)
    {
        if (CardR == null) return;
        CardR.Enabled = on;
        if (on && CrowdCards.MatFor(this, over) is { } material && material != CardR.Material) CardR.Material = material;
    }

    private void CheckCard()
    {
        if (Time.Now < _cardCheckAt && Look == _keyOf || !Settled || !CrowdCards.Enabled) return;
        if (Orig is not { Shown: true, PendingDress: null, Current: not null }) return;
        _cardCheckAt = Time.Now + CardCheckSeconds;
        if (!CrowdCards.Alive(CardKey) || LookKey != CardKey) CrowdCards.Request(this);
        else CardLook = Look;
    }

    private void Apply(CharacterRig? rig, Vector4 window, float flat)
    {
        if (!IsOn(rig)) return;
        foreach (var part in rig!.Parts.Values)
        {
            Apply(part, window, flat);
            part.OneJointPerVertex = flat > 0.5f;
        }
        foreach (var weapon in rig.Attached)
            if (weapon.Exists) Apply(weapon, window, flat);
    }

    private void Apply(Renderer renderer, Vector4 window, float flat)
    {
        var block = renderer.Overrides ??= new PropertyBlock();
        block.SetVector(FadeId, window);
        block.SetFloat(FlatId, flat);
        (renderer.FadeAnchor, renderer.FadeOffset) = (Object, Middle);
    }

    protected override void OnDestroyed() => CrowdCards.Release(CardKey);
}
