using System.Numerics;
using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.World.Render;

/// <summary>The sky: drifting clouds, a ring of haze at the horizon and the sun.</summary>
public static class SkyDome
{
    /// <summary>The last one built.</summary>
    public static Material? Mat { get; private set; }

    /// <summary>Puts the sky into the scene; null when there is no sky shader. The caller owns the material.</summary>
    public static Material? Apply(string clientData, SunLight? sun, Camera? camera)
    {
        if (Shader.Find("Zq/Sky") is not { } shader) return null;

        var sky = Mat = new Material(shader, "天空");
        var clouds = Load(clientData, "WhiteCloud.png", Wrap.Repeat);
        if (clouds != null) sky.SetTexture("_CloudTex", clouds);
        else sky.SetFloat("_CloudAmount", 0);

        var ring = Load(clientData, "WhiteRing.png", Wrap.Clamp);
        if (ring != null)
        {
            sky.SetTexture("_RingTex", ring);
            sky.SetFloat("_HasRing", 1);
        }

        sky.SetFloat("_GreyCloud", LacksAlpha(clouds) ? 1 : 0);
        sky.SetFloat("_GreyRing", LacksAlpha(ring) ? 1 : 0);

        (camera?.Scene ?? Scene.Current).Atmosphere.Sky = sky;
        if (camera != null) camera.Clear = CameraClear.Sky;
        if (sun != null) Shader.Globals.SetVector("_ZqSunDir", new Vector4(sun.TowardsSun, 1));

        Log.Info($"[天空] 云图{Has(clouds)}、雾环{Has(ring)}（{Path.Combine(clientData, "Sky")}）");
        return sky;
    }

    /// <summary>Frees a sky with its two pictures; for the owner at tear-down.</summary>
    public static void Release(Material? sky)
    {
        if (sky == null) return;
        sky.GetTexture("_CloudTex")?.Dispose();
        sky.GetTexture("_RingTex")?.Dispose();
        sky.Dispose();
        if (Scene.Current.Atmosphere.Sky == sky) Scene.Current.Atmosphere.Sky = null;
        if (Mat == sky) Mat = null;
    }

    private static Texture? Load(string clientData, string name, Wrap wrap) =>
        Pictures.Read(ClientPaths.Find(clientData, "Sky/" + name), true, wrap, 2);

    /// <summary>Its smallest version is the mean of all its pixels.</summary>
    private static bool LacksAlpha(Texture? picture) => picture?.ReadLevels()[^1][3] == 255;

    private static string Has(Texture? texture) => texture != null ? "有" : "没有";
}
