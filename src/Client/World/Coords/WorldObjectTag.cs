using Zq.Engine.Scenes;

namespace Zq.World.Coords;

/// <summary>Says which of the server's objects a scene object shows; what a ray has hit is asked for the nearest one above.</summary>
public sealed class WorldObjectTag : Component
{
    public int ObjectId;
}
