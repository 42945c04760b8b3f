using System.Runtime.CompilerServices;
using Zq.Engine.Basics;

namespace Zq;

internal static class ClientAssets
{
    /// <summary>The game's shaders and pictures are known as soon as anything of the game runs, in tests too.</summary>
    [ModuleInitializer]
    internal static void Register() => Assets.AddSource(typeof(ClientAssets).Assembly);
}
