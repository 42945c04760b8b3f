using System.Numerics;
using System.Runtime.CompilerServices;
using Zq.Actor.Model;
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Render;

namespace Zq.Actor.Presence;

/// <summary>
/// Pictures that stand in for far characters, each taken from eight sides. All who look alike share one card; at most
/// one is taken in a frame.
/// </summary>
public static class CrowdCards
{
    internal const string ShaderName = "Zq/Impostor";
    private const string Name = "远处照片";

    private static readonly (string Name, float Value)[] MaterialValues =
    [
        ("_Frames", CardStudio.Frames), ("_StudioSun", CardStudio.Sun), ("_StudioAmbient", CardStudio.Ambient),
        ("_Cutoff", 0.4f), ("_Radius", 0), ("_Startup3D", 1), ("_ZqStartupStart", -10000), ("_StreamStart", -10000),
    ];

    private static readonly Dictionary<string, Card> Cards = new(StringComparer.Ordinal);
    private static readonly Queue<LodActor> Requests = new();
    private static readonly ConditionalWeakTable<CharacterRig, object> ModelNumbers = [];
    private static int _models;
    private static TierSet? _fadesFor;

    /// <param name="Band">Comes where the original model goes.</param>
    /// <param name="Near">For those over the budget: there at any nearer distance too.</param>
    /// <param name="Center">In the space of the rig.</param>
    internal sealed record Card(RenderTexture Tex, Material Band, Material Near, Mesh Quad, Vector3 Center)
    {
        public int Refs;
    }

    static CrowdCards() => DataCaches.Register(all: Forget);

    /// <summary>False for good once the shader was found missing.</summary>
    public static bool Enabled { get; private set; } = true;

    public static int Shots { get; private set; }
    public static int Live => Cards.Count;

    public static bool Alive(string? key) => Find(key) is { Tex.Exists: true };

    public static Material? MatFor(LodActor actor, bool near) => Of(actor) is { } card ? near ? card.Near : card.Band : null;

    /// <summary>The living card of the actor's key, without a search for that long text in every frame.</summary>
    internal static Card? Of(LodActor actor)
    {
        if (actor.FoundCard is not { Tex.Exists: true }) actor.FoundCard = Find(actor.CardKey) is { Tex.Exists: true } card ? card : null;
        return actor.FoundCard;
    }

    public static void Request(LodActor? actor)
    {
        if (actor == null || actor.CardRequested) return;
        actor.CardRequested = true;
        Requests.Enqueue(actor);
    }

    public static void Release(string? key)
    {
        if (Find(key) is not { } card || --card.Refs > 0) return;
        Cards.Remove(key!);
        Free(card);
    }

    /// <summary>The same for rigs that look the same: model, size, shown parts with their textures, and weapons.</summary>
    public static string? KeyOf(CharacterRig? rig)
    {
        if (rig is not { Exists: true }) return null;
        var parts = CardStudio.ShownParts(rig).Select(part => $"{part.Mesh!.Name}@{part.Material?.MainTexture?.Name}");
        var weapons = rig.Attached.Where(r => r.Exists && r.Object.ActiveInHierarchy).Select(r => $"W:{r.Object.Parent?.Name}/{r.Object.Name}");
        var model = ModelNumbers.GetValue(rig.Source ?? rig, static _ => ++_models);
        return $"{model}|{rig.ModelScale.Y:0.###}|{string.Join(',', parts.Concat(weapons).Order(StringComparer.Ordinal))}";
    }

    /// <summary>Once a frame: hands out the cards that exist, up to the first that has to be taken.</summary>
    public static void Process(TierSet t)
    {
        if (!ReferenceEquals(t, _fadesFor))
        {
            _fadesFor = t;
            foreach (var card in Cards.Values) SetFade(card, t);
        }
        if (DisplayTiers.Scene3DProgress < 1) return;
        while (Requests.TryDequeue(out var actor))
        {
            actor.CardRequested = false;
            if (actor is not { Exists: true, Settled: true, Orig: { Shown: true, PendingDress: null } rig, LookKey: { } key }) continue;
            var known = Alive(key);
            if (!known && !Renew(key, rig, t)) continue;
            Attach(actor, key);
            if (!known) return;
        }
    }

    /// <summary>For the end of a crowd, after which nobody would take them from the queue.</summary>
    internal static void DropGoneRequests()
    {
        for (var left = Requests.Count; left > 0; left--)
            if (Requests.Dequeue() is { Exists: true } actor) Requests.Enqueue(actor);
    }

    private static Card? Find(string? key) => key == null ? null : Cards.GetValueOrDefault(key);

    private static bool Renew(string key, CharacterRig rig, TierSet t)
    {
        if (Shoot(rig, t) is not { } card) return false;
        if (Find(key) is { } lost)
        {
            card.Refs = lost.Refs;   // its holders still hold the key
            Free(lost);
        }
        Cards[key] = card;
        return true;
    }

    private static Card? Shoot(CharacterRig rig, TierSet t)
    {
        if (!Enabled) return null;
        if (Shader.Find(ShaderName) is not { } shader)
        {
            Enabled = false;
            Log.Warning("[远处照片] 找不到着色器 Zq/Impostor，停用");
            return null;
        }
        if (CardStudio.Shoot(rig, Name) is not var (picture, center, size)) return null;
        Shots++;
        var material = new Material(shader, Name) { MainTexture = picture.Texture };
        foreach (var (name, value) in MaterialValues) material.SetFloat(name, value);
        var card = new Card(picture, material, material.Copy(), Quad(size.X, size.Y), center);
        SetFade(card, t);
        return card;
    }

    private static void SetFade(Card card, TierSet t)
    {
        card.Band.SetVector(LodActor.FadeId, DisplayTiers.FadeInOut(t.CharOrig, t.CharOrig * t.Band, t.CharSil, t.CharSil * t.Band));
        card.Near.SetVector(LodActor.FadeId, DisplayTiers.FadeOut(t.CharSil, t.CharSil * t.Band));
    }

    private static Mesh Quad(float w, float h)
    {
        Vector3[] corners = [new(-w / 2, -h / 2, 0), new(w / 2, -h / 2, 0), new(w / 2, h / 2, 0), new(-w / 2, h / 2, 0)];
        // The shader turns it to the eye: the box must hold it whichever way.
        return new Mesh("人物照片片", corners, null, [new(0, 0), new(1, 0), new(1, 1), new(0, 1)], [0, 2, 1, 0, 3, 2])
        {
            Bounds = new Bounds(default, new Vector3(0.75f * MathF.Max(w, h))),
        };
    }

    private static void Attach(LodActor actor, string key)
    {
        var (card, rig) = (Cards[key], actor.Orig!.Object);
        if (actor.CardKey != key)
        {
            card.Refs++;
            Release(actor.CardKey);
            (actor.CardKey, actor.FoundCard) = (key, card);
        }
        actor.CardLook = actor.Look;
        var renderer = actor.CardR ??= new SceneObject(Name, actor.Object).Add<MeshRenderer>();
        renderer.Object.LocalRotation = rig.LocalRotation;
        renderer.Object.LocalPosition = actor.Object.ToLocal(rig.ToWorld(card.Center));
        (renderer.FadeAnchor, renderer.FadeOffset) = (actor.Object, LodActor.Middle);
        (renderer.Mesh, renderer.Material, renderer.Enabled) = (card.Quad, card.Band, false);
    }

    private static void Free(Card card)
    {
        card.Band.Dispose();
        card.Near.Dispose();
        card.Quad.Dispose();
        card.Tex.Dispose();
    }

    private static void Forget()
    {
        foreach (var card in Cards.Values) Free(card);
        Cards.Clear();
        Requests.Clear();
    }
}
