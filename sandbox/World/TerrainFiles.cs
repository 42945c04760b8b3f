/*
 * Exports one block of the world into a folder as raw heights, three control pictures and a JSON
 * description that names them. Write is the entry point and creates the folder before anything is
 * saved. Control works in positions relative to the market square, whereas Describe writes
 * absolute ones, so Square is subtracted in one and added to the lake in the other.
 */
using System.Buffers.Binary;
using System.IO.Compression;
using System.Numerics;
using System.Text.Json.Nodes;
using Zq.Sandbox.World.Craft;
using static Zq.Sandbox.World.Geography;

namespace Zq.Sandbox.World;

/// <summary>Writes a block's terrain: heights, description, and the control maps that mix the ground textures.</summary>
public static class TerrainFiles
{
    /// <summary>Control texels a block side: one every 32 units, on the grid's own points.</summary>
    private const int Texels = BlockSize / Ground.Step;

    public static void Write(string folder, int column, int row, Land land, Ground ground)
    {
        Directory.CreateDirectory(folder);
        // Land numbers its vertices across the whole map, so the block's first row and column are
        // found by counting full blocks from the map's first one.
        int c0 = (column - FirstColumn) * Land.Side, r0 = (row - FirstRow) * Land.Side;
        var heights = new byte[Land.Side * Land.Side * 2];
        // Two bytes a vertex, row after row, low byte first.
        for (int r = 0; r < Land.Side; r++)
            for (int c = 0; c < Land.Side; c++)
                BinaryPrimitives.WriteUInt16LittleEndian(heights.AsSpan((r * Land.Side + c) * 2), Land.ToWord(land.Vertex(r0 + r, c0 + c)));
        File.WriteAllBytes(Path.Combine(folder, "height.r16"), heights);

        Control(folder, column, row, ground);
        File.WriteAllText(Path.Combine(folder, "terrain.json"), Describe(column, row).ToJsonString());
    }

    private static void Control(string folder, int column, int row, Ground ground)
    {
        Picture[] maps = [new(Texels, Texels), new(Texels, Texels), new(Texels, Texels)];
        // Column 20 and row 18 begin at absolute zero; Describe uses the same two numbers, and
        // they have to agree.
        var corner = new Vector2((column - 20) * BlockSize, (row - 18) * BlockSize) - Square;
        // Rows are painted in parallel, each writing only its own bytes, but Layers is called from
        // several threads at once and must not change shared state.
        Parallel.For(0, Texels, y =>
        {
            // Allocated once a row, outside the inner loop, because stack memory is only given
            // back when the lambda returns.
            Span<float> w = stackalloc float[12];
            for (int x = 0; x < Texels; x++)
            {
                ground.Layers(corner + new Vector2(x, y) * Ground.Step, w[..10]);
                int i = (y * Texels + x) * 4;
                // Ten weights spread over three pictures of four channels: weight 6 goes to
                // picture 1, channel 2. The last two channels are filled with 0.
                for (int k = 0; k < 12; k++) maps[k / 4].Pixels[i + k % 4] = k < 10 ? Picture.Byte(w[k]) : (byte)0;
            }
        });
        Parallel.For(0, 3, k => File.WriteAllBytes(Path.Combine(folder, $"control{k}.png"), maps[k].ToPng(CompressionLevel.Fastest)));
    }

    private static JsonObject Describe(int column, int row)
    {
        float x0 = (column - 20) * BlockSize, y0 = (row - 18) * BlockSize;
        var layers = new JsonArray();
        // GetValues goes by numeric value, so the order of Cover decides the order of layers and
        // has to match that of the weights in Control.
        foreach (var cover in Enum.GetValues<Cover>())
            layers.Add(new JsonObject { ["texture"] = $"{cover}.png", ["size"] = new JsonArray(GroundTextures.Covers(cover)), ["uScale"] = 1 });

        var water = new JsonArray(Sheet("sea", x0, y0, x0 + BlockSize, y0 + BlockSize, SeaLevel, 0.55f, [0.30f, 0.62f, 0.66f, 0.74f]));
        var lake = Square + Lake;
        // Lower bounds count and upper ones do not, so a lake centred on a border is written by
        // one block only, though its sheet may reach into others.
        if (lake.X >= x0 && lake.X < x0 + BlockSize && lake.Y >= y0 && lake.Y < y0 + BlockSize)
        {
            float half = LakeRadius * 1.15f;
            water.Add(Sheet("lake", lake.X - half, lake.Y - half, lake.X + half, lake.Y + half, SeaLevel + LakeLevel, 0.5f, [0.34f, 0.60f, 0.70f, 0.72f]));
        }
        return new JsonObject
        {
            ["location"] = new JsonArray(x0 + BlockSize / 2, y0 + BlockSize / 2, Land.BaseZ),
            ["scale"] = new JsonArray(Land.Cell, Land.Cell, Land.ScaleZ),
            ["size"] = new JsonArray(Land.Side),
            ["fog"] = new JsonObject { ["color"] = new JsonArray(Sky.Haze.R, Sky.Haze.G, Sky.Haze.B) },
            ["layers"] = layers,
            ["control"] = new JsonArray("control0.png", "control1.png", "control2.png"),
            ["water"] = water,
        };
    }

    /// <summary>
    /// colour needs four entries; a shorter array throws.
    /// </summary>
    private static JsonObject Sheet(string name, float x0, float y0, float x1, float y1, float z, float density, float[] colour)
    {
        var frames = new JsonArray();
        for (int i = 0; i < WaterTextures.Frames; i++) frames.Add(WaterTextures.FrameName(i));
        return new JsonObject
        {
            ["rect"] = new JsonArray(x0, y0, x1, y1),
            ["z"] = z,
            ["texU"] = new JsonArray(density),
            ["brush"] = name,
            ["baseColor"] = new JsonArray(colour[0], colour[1], colour[2], colour[3]),
            ["frameRate"] = 9,
            ["frames"] = frames,
        };
    }
}
