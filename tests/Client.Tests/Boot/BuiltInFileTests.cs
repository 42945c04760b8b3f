/*
 * Reads the .glsl resources built into the two assemblies and checks that their bytes are ASCII.
 */
using System.Text;
using Zq.Boot;
using Zq.Engine.Basics;

namespace Zq.Client.Tests.Boot;

public class BuiltInFileTests
{
    /// <summary>Some drivers refuse other characters even in comments.</summary>
    [Theory]
    [InlineData(typeof(Assets))]
    [InlineData(typeof(GameScreen))]
    public void Shaders_are_plain_ASCII(Type of)
    {
        var shaders = of.Assembly.GetManifestResourceNames().Where(name => name.EndsWith(".glsl")).ToList();
        // Assert.All passes on an empty list, so a wrong ending would go unnoticed.
        Assert.NotEmpty(shaders);
        Assert.All(shaders, name => Assert.True(Ascii.IsValid(Assets.Bytes(name)), name));
    }
}
