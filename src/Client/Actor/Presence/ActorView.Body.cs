using System.Numerics;
using Zq.Actor.Model;
using Zq.Engine.Collision;
using Zq.Engine.Scenes;
using Zq.State.Objects;

namespace Zq.Actor.Presence;

// What shows the object: a figure of the crowd in its clothes, or else a plain model or a capsule.
public sealed partial class ActorView
{
    /// <summary>The object below the view's own that holds whichever it is.</summary>
    private SceneObject? _body;

    /// <summary>The model of a player where there is no crowd.</summary>
    private CharacterRig? _plainRig;

    private (string? Race, int NpcId) _bodyKey;
    private ActorClips? _clips;
    private string _stance = ActorClips.UsualStance;
    private (int Right, int Left) _held = (-1, -1);
    private int[] _dress = [];
    private (int Style, int Color, int Face) _look;

    /// <summary>Set while workers read what it is about to put on.</summary>
    private Task? _changing;

    /// <summary>Null for a plain model and for a capsule.</summary>
    public LodActor? Lod { get; private set; }

    /// <summary>The race model of a player; null for anything else.</summary>
    public string? ClassKey => Obj is PlayerObject p ? RaceModels.Key(p) : null;

    private (string?, int) BodyKey => (ClassKey, (Obj as NpcObject)?.NpcId ?? 0);

    public int WeaponAnimIndex => WeaponModels.AnimIndex(_held.Right);

    /// <summary>It wears and holds what its object does.</summary>
    private bool UpToDate => _held == HeldBy(Obj, IsMe) && (Obj is not PlayerObject p || Wears(p) && _look == (p.HairStyle, p.HairColor, p.Face));

    /// <summary>The slots of the hands lie elsewhere in the own character's packet than in those about others.</summary>
    public static (int Right, int Left) HeldBy(WorldObject o, bool isMe) => o switch
    {
        PlayerObject p when isMe => (p.Shows[7], p.Shows[8]),
        PlayerObject p => (p.Shows[2], p.Shows[3]),
        NpcObject npc => (npc.RHand, npc.LHand),
        _ => (0, 0),
    };

    /// <summary>A body that rays can hit and that takes no part in the crowd: that model, or without one a capsule.</summary>
    public void Setup(WorldObject o, byte[]? modelGlb)
    {
        Take(o);
        DropBody();
        _body = modelGlb == null ? Capsule.For(o, Object) : PlainModel(modelGlb);
        Apply();
        OnStateChanged();
    }

    /// <param name="template">The prototype whose clips it plays.</param>
    public void SetupLod(WorldObject o, LodActor lod, CharacterRig? template)
    {
        Take(o);
        DropBody();
        (Lod, _body) = (lod, lod.Object);
        _body.SetParent(Object);
        (_body.LocalPosition, _body.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        if (lod is { Fine: null, Orig: null }) Capsule.For(o, _body);
        _clips = template == null ? null : new ActorClips(template);
        SnapGround();
        Apply();
    }

    /// <summary>Brings clothes, looks and weapons up to date with the object.</summary>
    public void ApplyWeapons()
    {
        if (Lod == null) return;
        if (Obj is PlayerObject player) Dress(Lod, player);
        var held = HeldBy(Obj, IsMe);
        if (held == _held) return;
        _held = held;
        WeaponModels.Attach(Lod.Fine, held.Right, held.Left);
        WeaponModels.Attach(Lod.Orig, held.Right, held.Left);
        var stance = Obj is PlayerObject ? WeaponModels.Stance(held.Right, held.Left) : _stance;
        if (stance == _stance) return;
        _stance = stance;
        _clips?.StanceClips(stance);
        _asked = null;
    }

    /// <summary>
    /// False when it needs another body: the server has changed a player's race or sex or an NPC's template, or given the id to another kind.
    /// An NPC without a model for its new template keeps the one that it has.
    /// </summary>
    internal bool Fits(WorldObject o) => o == Obj && (BodyKey == _bodyKey || o is NpcObject npc && !NpcModels.Has(npc.NpcId));

    /// <summary>Puts everything on anew: models that were missing may have come.</summary>
    internal void Redress()
    {
        (_held, _dress) = ((-1, -1), []);
        ApplyWeapons();
    }

    /// <summary>It stays as it is until the new things have been read.</summary>
    private void ChangeWhenRead()
    {
        if (Lod != null && !UpToDate && !ActorFiles.AreRead(Obj, IsMe, ref _changing)) return;
        _changing = null;
        ApplyWeapons();
    }

    private void Dress(LodActor lod, PlayerObject p)
    {
        var race = RaceModels.Key(p);
        if (!Wears(p))
        {
            _dress = ArmorModels.DressList(p, IsMe);
            ArmorModels.Apply(lod.Fine, race, _dress);
            ArmorModels.Apply(lod.Orig, race, _dress);
        }
        _look = (p.HairStyle, p.HairColor, p.Face);
        ArmorModels.SetLook(lod.Fine, race, p.HairStyle, p.HairColor, p.Face);
        ArmorModels.SetLook(lod.Orig, race, p.HairStyle, p.HairColor, p.Face);
    }

    private bool Wears(PlayerObject p)
    {
        var slots = IsMe ? ArmorModels.UserInfoBody : ArmorModels.CharInfoBody;
        for (var i = 0; i < _dress.Length; i++)
            if (_dress[i] != p.Shows[slots[i]]) return false;
        return _dress.Length > 0;
    }

    private SceneObject PlainModel(byte[] glb)
    {
        _plainRig = CharacterRig.Build(glb, "模型");
        _plainRig.Object.SetParent(Object);
        _plainRig.FaceParentForward();
        foreach (var part in _plainRig.Parts.Values) part.Object.Add<Collider>().Shape = Shape.Of(part.Mesh!);
        return _plainRig.Object;
    }

    private void DropBody()
    {
        _body?.Destroy();
        (_body, _plainRig, Lod, _clips, _asked) = (null, null, null, null, null);
        (_bodyKey, _stance, _held, _dress) = (BodyKey, ActorClips.UsualStance, (-1, -1), []);
        (_chairUntil, _deathEnd) = (-1, -1);
        CancelActionAnim();
    }
}
