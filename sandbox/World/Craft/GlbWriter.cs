/*
 * Builds a glTF-binary file in memory: callers add pictures, materials, meshes, nodes, skins and
 * clips, and get back indices to use in later calls. What is referred to comes first, so a picture
 * precedes its material, a parent node its children, and joints their skin. Each call appends JSON
 * to lists and, where there is bulk data, bytes to one shared buffer, through Floats or Words,
 * then Accessor, then View. ToArray finally joins the lists and the buffer into header, JSON chunk
 * and binary chunk.
 */
using System.Buffers.Binary;
using System.Numerics;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Zq.Sandbox.World.Craft;

/// <summary>What a glTF material of the game can say.</summary>
public sealed record GlbMaterial(string Name, int Image)
{
    public bool TwoSided { get; init; }
    /// <summary>Cut-out threshold; 0 = solid.</summary>
    public float Cutoff { get; init; }
    /// <summary>Added to what is behind: light, foam, fire.</summary>
    public bool Glow { get; init; }
    /// <summary>Moving texture: repeats added to u and v a second, so the picture drifts the other way.</summary>
    public Vector2 Pan { get; init; }
}

/// <summary>Triangles of one material, in scene space: left-handed, Y up, clockwise fronts, v = 0 at the bottom.</summary>
public sealed class GlbPart
{
    /// <summary>
    /// Index returned by GlbWriter.Material; a negative value leaves the material out of the file.
    /// </summary>
    public int Material = -1;
    /// <summary>
    /// Positions, Normals and Uvs run in parallel, one entry a vertex. Nothing checks that their
    /// lengths agree, so whoever fills them must keep them in step.
    /// </summary>
    public readonly List<Vector3> Positions = [];
    public readonly List<Vector3> Normals = [];
    public readonly List<Vector2> Uvs = [];
    /// <summary>
    /// Indices into the vertex lists, three a triangle.
    /// </summary>
    public readonly List<int> Triangles = [];
    /// <summary>Four joints and weights a vertex; empty for static models.</summary>
    public readonly List<(int A, int B, int C, int D)> Joints = [];
    /// <summary>
    /// Parallel to Joints, which decides alone whether either of the two is written.
    /// </summary>
    public readonly List<Vector4> Weights = [];
}

/// <summary>One moving value of one node: key times in seconds and, as the kind needs, rotations or translations.</summary>
public sealed record GlbChannel(int Node, float[] Times, Quaternion[]? Rotations, Vector3[]? Translations);

/// <summary>
/// Collects pictures, materials, meshes, nodes, skins and clips and writes them as one glTF-binary file.
/// Everything comes in scene space; the file's mirrored x, winding and texture rows are made here, in one place.
/// </summary>
public sealed class GlbWriter
{
    /// <summary>
    /// Content of the binary chunk. View pads it after each write, so its length stays a multiple
    /// of four.
    /// </summary>
    private readonly MemoryStream _data = new();
    /// <summary>
    /// An entry's place in its list is the index by which other entries refer to it, so entries are
    /// only appended, never removed or reordered.
    /// </summary>
    private readonly JsonArray _views = [], _accessors = [], _images = [], _textures = [],
        _materials = [], _meshes = [], _nodes = [], _skins = [], _animations = [];
    /// <summary>
    /// Parallel to _nodes: each node's parent and its unmirrored local matrix, kept so that Skin
    /// can work out world poses without reading the JSON back.
    /// </summary>
    private readonly List<(int Parent, Matrix4x4 Local)> _rest = [];

    /// <summary>The name is the key under which the game shares the picture between models.</summary>
    public int Image(string name, byte[] png)
    {
        _images.Add(new JsonObject { ["name"] = name, ["mimeType"] = "image/png", ["bufferView"] = View(png) });
        _textures.Add(new JsonObject { ["source"] = _images.Count - 1 });
        return _textures.Count - 1;
    }

    /// <summary>
    /// The material's Image must be an index that Image returned.
    /// </summary>
    public int Material(GlbMaterial m)
    {
        var json = new JsonObject
        {
            ["name"] = m.Name,
            ["pbrMetallicRoughness"] = new JsonObject
            {
                ["baseColorTexture"] = new JsonObject { ["index"] = m.Image },
                ["metallicFactor"] = 0,
            },
        };
        if (m.TwoSided) json["doubleSided"] = true;
        if (m.Cutoff > 0)
        {
            // Without these two entries glTF takes the material as opaque and ignores the
            // picture's alpha.
            json["alphaMode"] = "MASK";
            json["alphaCutoff"] = m.Cutoff;
        }
        if (m.Glow || m.Pan != default)
        {
            // Core glTF has no field for additive blending or a moving texture, so both travel in
            // extras, which is free for an application's own data.
            var extras = new JsonObject();
            if (m.Glow) extras["blend"] = "add";
            // Primitive writes v as 1 - v, so the speed along v changes sign too: a Pan of (0.1,
            // 0.2) is written as [0.1, -0.2].
            if (m.Pan != default) extras["uv_anim"] = new JsonObject { ["pan"] = Numbers(m.Pan.X, -m.Pan.Y), ["scale"] = Numbers(1, 1) };
            json["extras"] = extras;
        }
        _materials.Add(json);
        return _materials.Count - 1;
    }

    /// <summary>
    /// Parts are turned into bytes at once, so their vertices and Material must be final; later
    /// changes to a part do not reach the file.
    /// </summary>
    public int Mesh(string name, IEnumerable<GlbPart> parts)
    {
        var primitives = new JsonArray();
        foreach (var part in parts) primitives.Add(Primitive(part));
        _meshes.Add(new JsonObject { ["name"] = name, ["primitives"] = primitives });
        return _meshes.Count - 1;
    }

    /// <summary>Node 0 must be the root of all others, and only its scale counts. Returns the node's index.</summary>
    public int Node(string name, int parent = -1, Vector3 translation = default, Quaternion? rotation = null, int mesh = -1, int skin = -1, float scale = 1)
    {
        var turn = rotation ?? Quaternion.Identity;
        var json = new JsonObject { ["name"] = name };
        if (translation != default) json["translation"] = Numbers(-translation.X, translation.Y, translation.Z);
        // Mirroring on x keeps turns about x and reverses those about y and z, hence the two minus
        // signs.
        if (!turn.IsIdentity) json["rotation"] = Numbers(turn.X, -turn.Y, -turn.Z, turn.W);
        if (scale != 1) json["scale"] = Numbers(scale, scale, scale);
        if (mesh >= 0) json["mesh"] = mesh;
        if (skin >= 0) json["skin"] = skin;
        _nodes.Add(json);
        int index = _nodes.Count - 1;
        // Row vectors: the node turns first and then moves. Scale is left out, so the bind
        // matrices in Skin do not cancel it and a scaled root resizes the skinned mesh as well.
        _rest.Add((parent, Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(translation)));
        if (parent >= 0)
        {
            // The children array is made with the first child, so leaves have none; glTF does not
            // allow an empty one.
            if (_nodes[parent]!["children"] is not JsonArray children) _nodes[parent]!["children"] = children = [];
            children.Add(index);
        }
        return index;
    }

    /// <summary>Binds the joints in the pose that the nodes have now; parts refer to them by their place in this list.</summary>
    public int Skin(IReadOnlyList<int> joints)
    {
        var floats = new List<float>();
        foreach (int joint in joints)
        {
            var world = Matrix4x4.Identity;
            // Climbs from the joint to its root, multiplying each parent on the right. A joint at
            // height 1 under a root at height 2 ends at height 3, and its inverse moves by -3.
            for (int n = joint; n >= 0; n = _rest[n].Parent) world *= _rest[n].Local;
            Matrix4x4.Invert(world, out var m);
            // Mirrored on x like everything in the file; System.Numerics rows are glTF columns.
            floats.AddRange([m.M11, -m.M12, -m.M13, 0, -m.M21, m.M22, m.M23, 0, -m.M31, m.M32, m.M33, 0, -m.M41, m.M42, m.M43, 1]);
        }
        var list = new JsonArray();
        foreach (int joint in joints) list.Add(joint);
        // Matrices and joints were filled in the same order; glTF pairs them by position.
        _skins.Add(new JsonObject { ["joints"] = list, ["inverseBindMatrices"] = Floats(floats, "MAT4", 16) });
        return _skins.Count - 1;
    }

    public void Animation(string name, IEnumerable<GlbChannel> moves)
    {
        JsonArray channels = [], samplers = [];
        // Arrays are compared by reference: channels share one time accessor only when they hold
        // the same array object, not merely equal times.
        var inputs = new Dictionary<float[], int>();
        foreach (var move in moves)
        {
            // Rotations win when both are set, and Translations must be present when they are not.
            // Values need one entry for each key time.
            int output = move.Rotations is { } turns
                ? Floats([.. turns.SelectMany(q => new[] { q.X, -q.Y, -q.Z, q.W })], "VEC4", 4)
                : Floats([.. move.Translations!.SelectMany(t => new[] { -t.X, t.Y, t.Z })], "VEC3", 3);
            // The sampler is added further down, so the current count is already its index.
            channels.Add(new JsonObject
            {
                ["sampler"] = samplers.Count,
                ["target"] = new JsonObject { ["node"] = move.Node, ["path"] = move.Rotations != null ? "rotation" : "translation" },
            });
            // glTF requires min and max on key times, hence the range.
            if (!inputs.TryGetValue(move.Times, out int input)) inputs[move.Times] = input = Floats([.. move.Times], "SCALAR", 1, range: true);
            samplers.Add(new JsonObject { ["input"] = input, ["output"] = output });
        }
        _animations.Add(new JsonObject { ["name"] = name, ["channels"] = channels, ["samplers"] = samplers });
    }

    public byte[] ToArray()
    {
        // Static models add no nodes, and a mesh without a node would not appear in the scene, so
        // each mesh gets a root node of its own name.
        if (_nodes.Count == 0)
            for (int i = 0; i < _meshes.Count; i++) Node(_meshes[i]!["name"]!.GetValue<string>(), mesh: i);
        var roots = new JsonArray();
        for (int i = 0; i < _rest.Count; i++) if (_rest[i].Parent < 0) roots.Add(i);

        var root = new JsonObject
        {
            ["asset"] = new JsonObject { ["version"] = "2.0" },
            ["scene"] = 0,
            ["scenes"] = new JsonArray(new JsonObject { ["nodes"] = roots }),
        };
        (string, JsonArray)[] lists = [("nodes", _nodes), ("meshes", _meshes), ("materials", _materials), ("textures", _textures),
            ("images", _images), ("skins", _skins), ("animations", _animations), ("accessors", _accessors), ("bufferViews", _views)];
        // Empty lists are left out because glTF forbids empty top-level arrays. Assigning a list
        // gives it a parent, and a JsonNode can have only one, so a second ToArray on a filled
        // writer throws.
        foreach (var (key, list) in lists) if (list.Count > 0) root[key] = list;
        root["buffers"] = new JsonArray(new JsonObject { ["byteLength"] = _data.Length });

        var json = Encoding.UTF8.GetBytes(root.ToJsonString(_plain));
        // Rounds up to a multiple of four, as GLB chunks require: 101 bytes of JSON take 104.
        int jsonLength = (json.Length + 3) & ~3, dataLength = (int)_data.Length;
        // The 28 bytes are the file header of 12 and two chunk headers of 8. With 104 bytes of
        // JSON, the binary chunk's header starts at 124 and its data at 132.
        var file = new byte[28 + jsonLength + dataLength];
        uint[] words = [0x46546C67, 2, (uint)file.Length, (uint)jsonLength, 0x4E4F534A];
        for (int i = 0; i < words.Length; i++) BinaryPrimitives.WriteUInt32LittleEndian(file.AsSpan(i * 4), words[i]);
        json.CopyTo(file, 20);
        // Padding must be spaces, since zero bytes would make the JSON chunk invalid.
        file.AsSpan(20 + json.Length, jsonLength - json.Length).Fill((byte)' ');
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(20 + jsonLength), dataLength);
        BinaryPrimitives.WriteUInt32LittleEndian(file.AsSpan(24 + jsonLength), 0x004E4942);
        // GetBuffer returns the stream's whole capacity, so only the written length is copied.
        _data.GetBuffer().AsSpan(0, dataLength).CopyTo(file.AsSpan(28 + jsonLength));
        return file;
    }

    private static readonly JsonSerializerOptions _plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private JsonObject Primitive(GlbPart part)
    {
        // Negating x changes the handedness, and 1 - v moves the texture origin from the bottom to
        // the top, where glTF has it. Positions carry a range because glTF demands their bounds.
        var attributes = new JsonObject
        {
            ["POSITION"] = Floats([.. part.Positions.SelectMany(p => new[] { -p.X, p.Y, p.Z })], "VEC3", 3, range: true),
            ["NORMAL"] = Floats([.. part.Normals.SelectMany(n => new[] { -n.X, n.Y, n.Z })], "VEC3", 3),
            ["TEXCOORD_0"] = Floats([.. part.Uvs.SelectMany(t => new[] { t.X, 1 - t.Y })], "VEC2", 2),
        };
        if (part.Joints.Count > 0)
        {
            attributes["JOINTS_0"] = Words([.. part.Joints.SelectMany(j => new[] { j.A, j.B, j.C, j.D })], "VEC4", 4);
            attributes["WEIGHTS_0"] = Floats([.. part.Weights.SelectMany(w => new[] { w.X, w.Y, w.Z, w.W })], "VEC4", 4);
        }
        var indices = new int[part.Triangles.Count];
        // Scene fronts are clockwise and glTF fronts counter-clockwise, so the last two corners
        // swap: (0, 3, 2) becomes (0, 2, 3). A count that is not a multiple of three throws here.
        for (int i = 0; i < indices.Length; i += 3)
            (indices[i], indices[i + 1], indices[i + 2]) = (part.Triangles[i], part.Triangles[i + 2], part.Triangles[i + 1]);
        var json = new JsonObject { ["attributes"] = attributes, ["indices"] = Words(indices, "SCALAR", 1) };
        if (part.Material >= 0) json["material"] = part.Material;
        return json;
    }

    /// <summary>
    /// The count in the accessor is of elements, not floats: 12 values with 3 components make 4.
    /// </summary>
    private int Floats(List<float> values, string type, int components, bool range = false)
    {
        var bytes = new byte[values.Count * 4];
        for (int i = 0; i < values.Count; i++) BinaryPrimitives.WriteSingleLittleEndian(bytes.AsSpan(i * 4), values[i]);
        int accessor = Accessor(bytes, 5126, values.Count / components, type);
        // Min and Max throw on an empty sequence, so an empty list gets no bounds.
        if (range && values.Count > 0)
        {
            var min = Enumerable.Range(0, components).Select(c => Every(values, c, components).Min()).ToArray();
            var max = Enumerable.Range(0, components).Select(c => Every(values, c, components).Max()).ToArray();
            _accessors[accessor]!["min"] = Numbers(min);
            _accessors[accessor]!["max"] = Numbers(max);
        }
        return accessor;
    }

    private static IEnumerable<float> Every(List<float> values, int first, int step)
    {
        // Picks one component out of the interleaved values: first 1 and step 3 read places 1, 4,
        // 7, which are the y values.
        for (int i = first; i < values.Count; i += step) yield return values[i];
    }

    /// <summary>Whole numbers in 16 bits, or in 32 when one does not fit.</summary>
    private int Words(int[] values, string type, int components)
    {
        // 65535 still fits 16 bits; 65536 makes the whole array wide. The length is tested first
        // because Max throws on an empty array.
        bool wide = values.Length > 0 && values.Max() > 65535;
        var bytes = new byte[values.Length * (wide ? 4 : 2)];
        for (int i = 0; i < values.Length; i++)
        {
            if (wide) BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(i * 4), values[i]);
            else BinaryPrimitives.WriteUInt16LittleEndian(bytes.AsSpan(i * 2), (ushort)values[i]);
        }
        return Accessor(bytes, wide ? 5125 : 5123, values.Length / components, type);
    }

    private int Accessor(byte[] bytes, int componentType, int count, string type)
    {
        _accessors.Add(new JsonObject { ["bufferView"] = View(bytes), ["componentType"] = componentType, ["count"] = count, ["type"] = type });
        return _accessors.Count - 1;
    }

    private int View(byte[] bytes)
    {
        // The offset is taken before writing, and byteLength leaves out the padding that follows.
        // Six bytes at offset 0 are listed as 6, yet the next view starts at 8, which keeps floats
        // and 32-bit indices aligned.
        _views.Add(new JsonObject { ["buffer"] = 0, ["byteOffset"] = _data.Length, ["byteLength"] = bytes.Length });
        _data.Write(bytes);
        while (_data.Length % 4 != 0) _data.WriteByte(0);
        return _views.Count - 1;
    }

    private static JsonArray Numbers(params float[] values)
    {
        var list = new JsonArray();
        foreach (float v in values) list.Add(v);
        return list;
    }
}
