using Zq.Engine.Scenes;

namespace Zq.Actor.Model;

/// <summary>The inactive object under which a library keeps its prototypes, where they are neither drawn nor moved.</summary>
internal sealed class Park(string name)
{
    private SceneObject? _holder;

    public void Put(SceneObject prototype)
    {
        if (_holder is not { Exists: true } || _holder.Scene != prototype.Scene) _holder = new SceneObject(name) { Active = false };
        prototype.SetParent(_holder);
    }

    public CharacterRig Put(CharacterRig prototype)
    {
        Put(prototype.Object);
        return prototype;
    }

    public void Clear()
    {
        _holder?.Destroy();
        _holder = null;
    }
}
