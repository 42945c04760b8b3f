using System.Numerics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.Actor.Model;

// Putting the models into a rig's hands.
public static partial class WeaponModels
{
    /// <summary>Begins the name of every weapon's object on a rig.</summary>
    public const string Tag = "武器 ";

    public const string RightBone = "Weapon_R_Bone", LeftBone = "Weapon_L_Bone", ShieldBone = "Shield_L_Bone";

    /// <summary>The sockets of the default body, for rigs that lack them; null where that one lacks it too.</summary>
    private static readonly Dictionary<string, Socket?> Sockets = new(StringComparer.Ordinal);

    private sealed record Socket(string Parent, Vector3 Position, Quaternion Rotation, Vector3 Scale);

    /// <summary>What somebody holds who has taken up that item, too. What needs both hands goes with either.</summary>
    public static (int Right, int Left) TakeUp(int item, int right, int left) => Alias(item) switch
    {
        null => (right, left),
        { Shield: true } => (TwoHanded(right) ? 0 : right, item),
        _ => (item, TwoHanded(item) || TwoHanded(right) ? 0 : left),
    };

    /// <summary>Takes away what the rig holds and gives it these items.</summary>
    public static void Attach(CharacterRig? rig, int right, int left)
    {
        using var _ = ActorLoadClock.Weapons.Time();
        if (rig is { Exists: true }) AttachInner(rig, Alias(right), Alias(left));
    }

    private static void AttachInner(CharacterRig rig, Weapon? right, Weapon? left)
    {
        foreach (var renderer in rig.Attached)
            if (renderer.Object.Parent is { } held && held.Name.StartsWith(Tag, StringComparison.Ordinal)) held.Destroy();
        rig.Attached.RemoveAll(static renderer => !renderer.Exists);
        rig.LookVersion++;

        if (right != null)
        {
            Put(rig, RightBone, right.R);
            Put(rig, LeftBone, right.L);
        }
        if (left is { L: "" } && left != right) Put(rig, left.Shield && FindBone(rig, ShieldBone) != null ? ShieldBone : LeftBone, left.R);
    }

    private static void Put(CharacterRig rig, string boneName, string file)
    {
        if (Proto(file) is not { } prototype || FindBone(rig, boneName) is not { } bone) return;
        var weapon = prototype.Clone(bone);
        weapon.Name = Tag + prototype.Name;
        foreach (var renderer in weapon.GetInChildren<MeshRenderer>())
        {
            renderer.CastsShadows = false;
            rig.Attached.Add(renderer);
        }
    }

    private static SceneObject? FindBone(CharacterRig rig, string name) => rig.Bone(name) ?? HandSocket(rig, name);

    /// <summary>Gives the rig a socket like the default body's, on the bone that is named like that one's hand.</summary>
    private static SceneObject? HandSocket(CharacterRig rig, string name)
    {
        if (!Sockets.TryGetValue(name, out var socket)) Sockets[name] = socket = ReferenceSocket(name);
        if (socket == null || rig.Bones.FirstOrDefault(bone => Norm(bone.Key) == socket.Parent).Value is not { } hand) return null;
        return rig.Bones[name] = new SceneObject(name, hand) { LocalPosition = socket.Position, LocalRotation = socket.Rotation, LocalScale = socket.Scale };
    }

    private static Socket? ReferenceSocket(string name) =>
        RaceModels.Get(RaceModels.DefaultKey).Orig?.Object.Find(name) is { Parent: { } hand } bone
            ? new Socket(Norm(hand.Name), bone.LocalPosition, bone.LocalRotation, bone.LocalScale)
            : null;

    private static string Norm(string name) => name.Replace(" ", "").Replace("_", "").ToLowerInvariant();
}
