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

    private static SourceFiles _files = new("");
    private static Task<(Texture? Clouds, Texture? Ring)>? _late;

    /// <summary>Puts the sky into the scene; null when there is no sky shader. The caller owns the material.</summary>
    public static Material? Apply(string clientData, SunLight? sun, Camera? camera)
    {
        if (Shader.Find("Zq/Sky") is not { } shader) return null;

        var sky = Mat = new Material(shader, "天空");
        _late = null;
        Paint(sky, Pictures(clientData)());

        (camera?.Scene ?? Scene.Current).Atmosphere.Sky = sky;
        if (camera != null) camera.Clear = CameraClear.Sky;
        if (sun != null) Shader.Globals.SetVector("_ZqSunDir", new Vector4(sun.TowardsSun, 1));

        return sky;
    }

    /// <summary>In every frame: a worker reads the pictures whose pack comes late.</summary>
    public static void Tick()
    {
        if (Mat == null) return;
        if (_late == null && _files.HaveChanged()) _late = Task.Run(Pictures(_files.Folder));
        if (_late is not { IsCompleted: true }) return;
        Paint(Mat, _late.Result);
        _late = null;
    }

    /// <summary>Looks for them now; to read them needs no main thread.</summary>
    private static Func<(Texture? Clouds, Texture? Ring)> Pictures(string clientData)
    {
        _files = new SourceFiles(clientData);
        var (clouds, ring) = (_files.Find("Sky/WhiteCloud.png"), _files.Find("Sky/WhiteRing.png"));
        return () => (Render.Pictures.Read(clouds, true, Wrap.Repeat, 2), Render.Pictures.Read(ring, true, Wrap.Clamp, 2));
    }

    private static void Paint(Material sky, (Texture? Clouds, Texture? Ring) pictures)
    {
        Put("_CloudTex", pictures.Clouds, "_CloudAmount", "_GreyCloud");
        Put("_RingTex", pictures.Ring, "_HasRing", "_GreyRing");
        Log.Info($"[天空] 云图{Has(pictures.Clouds)}、雾环{Has(pictures.Ring)}（{Path.Combine(_files.Folder, "Sky")}）");

        void Put(string slot, Texture? picture, string shown, string grey)
        {
            sky.GetTexture(slot)?.Dispose();
            sky.SetTexture(slot, picture);
            sky.SetFloat(shown, picture != null ? 1 : 0);
            sky.SetFloat(grey, LacksAlpha(picture) ? 1 : 0);
        }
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

    /// <summary>Its smallest version is the mean of all its pixels.</summary>
    private static bool LacksAlpha(Texture? picture) => picture?.ReadLevels()[^1][3] == 255;

    private static string Has(Texture? texture) => texture != null ? "有" : "没有";
}
