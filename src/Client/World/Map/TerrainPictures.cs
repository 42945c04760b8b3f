using System.Numerics;
using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.World.Render;

namespace Zq.World.Map;

/// <summary>The control maps and layer textures of a terrain block, and the two materials that mix them.</summary>
internal sealed class TerrainPictures
{
    private const int LayersEach = 10, ControlsEach = 3, OverlayQueue = RenderQueue.Solid + 1;

    // The overlay goes on with the last control map of the base.
    private const int OverlayControl = 2;

    private const float One = 1, OneMinusSourceAlpha = 10;

    private readonly List<string> _keys;
    private readonly List<object?> _layers;
    private readonly string[] _controls, _layerFiles;
    private readonly float _spacing;

    /// <summary>Starts reading all of them; the keys of what is taken go into <paramref name="keys"/>.</summary>
    public TerrainPictures(string clientData, string block, Dictionary<string, object?> description, List<string> keys)
    {
        _keys = keys;
        _layers = MiniJson.A(description, "layers") ?? throw new InvalidDataException("terrain.json 缺 layers");
        _spacing = ModelMaterials.F(MiniJson.A(description, "scale"), 0, 0) is > 0 and var sx ? sx : 128;
        _controls = [.. (MiniJson.A(description, "control") ?? []).Select(c => PathOf(clientData, $"Terrain/{block}/{c as string}"))];
        _layerFiles = [.. _layers.Select(l => PathOf(clientData, $"Terrain/_layers/{MiniJson.S(l, "texture")}"))];
        foreach (var file in _controls) Pictures.Fetch(file, false, Wrap.Clamp, 1);
        foreach (var file in _layerFiles) Pictures.Fetch(file, true, Wrap.Repeat, 4);
        foreach (var file in WaterSurface.FramesOf(description, Path.Combine(clientData, "Terrain", "_water"))) WaterSurface.Fetch(file);
    }

    // A missing file keeps its name, for the log and as a key.
    private static string PathOf(string clientData, string relative) => ClientPaths.Find(clientData, relative) ?? relative;

    public IEnumerator<object?> Build(TerrainBlock block)
    {
        block.Absent.AddRange(_controls.Concat(_layerFiles).Where(file => !Path.IsPathRooted(file)));
        block.Mat = new Material(TerrainBlock.ShaderName, "地形");
        using (var steps = Fill(block.Mat, 0, 0))
            while (steps.MoveNext()) yield return steps.Current;

        if (_layers.Count <= LayersEach || _controls.Length <= 4) yield break;

        block.Over = new Material(TerrainBlock.ShaderName, "地形叠加（第 11～20 层）") { Queue = OverlayQueue };
        block.Over.SetFloat("_Overlay", 1);
        block.Over.SetFloat("_SrcB", One);
        block.Over.SetFloat("_DstB", OneMinusSourceAlpha);
        block.Over.SetFloat("_ZW", 0);
        using (var steps = Fill(block.Over, OverlayControl, LayersEach))
            while (steps.MoveNext()) yield return steps.Current;
    }

    private IEnumerator<object?> Fill(Material material, int firstControl, int firstLayer)
    {
        for (var i = 0; i < ControlsEach && firstControl + i < _controls.Length; i++)
        {
            var file = _controls[firstControl + i];
            yield return Pictures.Fetch(file, false, Wrap.Clamp, 1);
            material.SetTexture("_Ctrl" + i, LoadPng(file, false, Wrap.Clamp));
        }

        var count = Math.Min(_layers.Count - firstLayer, LayersEach);
        var tile = new float[LayersEach];
        for (var i = 0; i < count; i++)
        {
            var file = _layerFiles[firstLayer + i];
            var shared = SharedTex.Has(file);
            if (!shared) yield return Pictures.Fetch(file, true, Wrap.Repeat, 4);
            material.SetTexture("_L" + i, LoadPng(file, true, Wrap.Repeat));
            tile[i] = Repeats(_layers[firstLayer + i], _spacing);
        }
        material.SetVector("_TileA", new Vector4(tile[0], tile[1], tile[2], tile[3]));
        material.SetVector("_TileB", new Vector4(tile[4], tile[5], tile[6], tile[7]));
        material.SetVector("_TileC", new Vector4(tile[8], tile[9], 0, 0));
        material.SetFloat("_LayerCount", count);
    }

    /// <summary>How often a layer's texture repeats over the block.</summary>
    internal static float Repeats(object? layer, float spacing)
    {
        var uScale = (float)MiniJson.D(layer, "uScale", 1);
        var size = ModelMaterials.F(MiniJson.A(layer, "size"), 0, 0);
        if (size <= 0) throw new InvalidDataException("地形图层缺 size");
        return spacing * 256 / ((uScale > 0 ? uScale : 1) * size);
    }

    private Texture? LoadPng(string path, bool mips, Wrap wrap)
    {
        var texture = Pictures.Acquire(path, mips, wrap, mips ? 4 : 1);
        if (texture == null)
        {
            Log.Error("[地形] 找不到 " + path);
            texture = SharedTex.Acquire(path, () => new Texture(2, 2, name: path));
        }
        _keys.Add(path);
        return texture;
    }
}
