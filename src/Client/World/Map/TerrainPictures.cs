/*
 * Finds the pictures that a terrain description names and fills one or two materials with them.
 * The constructor starts the reads; Build then goes through the pictures in order, yields the task
 * of each so that its caller can wait, and takes the texture afterwards. Materials and texture
 * keys reach the TerrainBlock as soon as they exist, so its Dispose can also free a load that was
 * abandoned half way. A picture that can't be had is logged and replaced by a tiny texture, and
 * the load goes on.
 */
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

    /// <param name="Name">Within the client data, as the description has it; never opened.</param>
    /// <param name="File">Null when there is none, or when the name leads out of the folder.</param>
    private readonly record struct Source(string Name, string? File, bool Layer)
    {
        /// <summary>
        /// Control maps span the block once and are clamped at its rim; layer textures repeat
        /// across it.
        /// </summary>
        private Wrap Wrap => Layer ? Wrap.Repeat : Wrap.Clamp;
        private int Anisotropy => Layer ? 4 : 1;

        public Task Fetch() => File == null ? Task.CompletedTask : Pictures.Fetch(File, Layer, Wrap, Anisotropy, solid: true);
        public Texture? Acquire(List<string> keys) => File == null ? null : Pictures.Acquire(File, keys, Layer, Wrap, Anisotropy, solid: true);
    }

    private readonly List<string> _keys;
    private readonly List<object?> _layers;
    private readonly Source[] _controls, _layerFiles;
    private readonly float _spacing;

    /// <summary>Starts reading all of them; the keys of what is taken go into <paramref name="keys"/>.</summary>
    public TerrainPictures(SourceFiles files, string block, Dictionary<string, object?> description, List<string> keys)
    {
        _keys = keys;
        _layers = MiniJson.A(description, "layers") ?? throw new InvalidDataException("terrain.json 缺 layers");
        _spacing = ModelMaterials.F(MiniJson.A(description, "scale"), 0, 0) is > 0 and var sx ? sx : 128;
        _controls = [.. (MiniJson.A(description, "control") ?? []).Select(c => Find($"Terrain/{block}/{c as string}", false))];
        _layerFiles = [.. _layers.Select(l => Find($"Terrain/_layers/{MiniJson.S(l, "texture")}", true))];
        // The tasks are dropped here, since this only gets the reads going side by side. Fill asks
        // for each again when it needs something to wait on.
        foreach (var source in _controls.Concat(_layerFiles)) source.Fetch();
        foreach (var file in WaterSurface.FramesOf(description, files)) WaterSurface.Fetch(file);

        Source Find(string name, bool layer) => new(name, files.Find(name), layer);
    }

    public IEnumerator<object?> Build(TerrainBlock block)
    {
        block.Mat = new Material(TerrainBlock.ShaderName, "地形");
        using (var steps = Fill(block.Mat, 0, 0))
            while (steps.MoveNext()) yield return steps.Current;

        // The overlay uses control maps 2, 3 and 4, so it takes five maps as well as an eleventh
        // layer. With 12 layers and 5 maps it draws layers 10 and 11, counted from 0; with 4 maps
        // those two are left out.
        if (_layers.Count <= LayersEach || _controls.Length <= 4) yield break;

        block.Over = new Material(TerrainBlock.ShaderName, "地形叠加（第 11～20 层）") { Queue = OverlayQueue };
        block.Over.SetFloat("_Overlay", 1);
        // The ground already drawn is kept by one minus the overlay's alpha, and the overlay's
        // colour is added unscaled.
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
            var control = _controls[firstControl + i];
            yield return control.Fetch();
            material.SetTexture("_Ctrl" + i, LoadPng(control));
        }

        var count = Math.Min(_layers.Count - firstLayer, LayersEach);
        // Ten long even when there are fewer layers, so the vectors below need no checks; a slot
        // without a layer stays 0.
        var tile = new float[LayersEach];
        for (var i = 0; i < count; i++)
        {
            var layer = _layerFiles[firstLayer + i];
            yield return layer.Fetch();
            material.SetTexture("_L" + i, LoadPng(layer));
            tile[i] = Repeats(_layers[firstLayer + i], _spacing);
            if (tile[i] == 0) Log.Warning($"[地形] 图层 {layer.Name} 缺 size，不画");
        }
        material.SetVector("_TileA", new Vector4(tile[0], tile[1], tile[2], tile[3]));
        material.SetVector("_TileB", new Vector4(tile[4], tile[5], tile[6], tile[7]));
        material.SetVector("_TileC", new Vector4(tile[8], tile[9], 0, 0));
        material.SetFloat("_LayerCount", count);
    }

    /// <summary>How often a layer's texture repeats over the block; 0, which leaves the layer out, when it has no size.</summary>
    internal static float Repeats(object? layer, float spacing)
    {
        var uScale = (float)MiniJson.D(layer, "uScale", 1);
        var size = ModelMaterials.F(MiniJson.A(layer, "size"), 0, 0);
        if (size <= 0) return 0;
        // Spacing 128, uScale 1 and size 1024 give 128 * 256 / 1024 = 32 repeats. A uScale of zero
        // or less counts as 1, which keeps the divisor positive.
        return spacing * 256 / ((uScale > 0 ? uScale : 1) * size);
    }

    private Texture? LoadPng(Source source)
    {
        if (source.Acquire(_keys) is { } texture) return texture;
        Log.Error((source.File == null ? "[地形] 找不到 " : "[地形] 读不了 ") + source.Name);
        // Noted by hand, because SharedTex.Acquire isn't given the list; TerrainBlock.Dispose
        // releases one hold for each key in it.
        _keys.Add(source.Name);
        return SharedTex.Acquire(source.Name, () => new Texture(2, 2, name: source.Name));
    }
}
