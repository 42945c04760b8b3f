using System.Globalization;
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Basics;

namespace Zq.UI.Common;

/// <summary>
/// The layout table <c>UI/界面排版.tsv</c>: size, anchors and offset of every window and of the elements in it.
/// Who finds no row here falls back on a rectangle of its own.
/// </summary>
public static class UiLayout
{
    private const int DeepestReference = 6;

    /// <summary>One row of the table. Anchors run from 1, top left, to 9, bottom right.</summary>
    public sealed class El
    {
        public string Parent = "", Name = "", Type = "", Rel = "", Copy = "";
        public float W, H, X, Y, Fw, Fh, Ow, Oh;
        public int Rp, Ap;
        public string[] Tex = [];

        public string? Tex0 => Tex.Length > 0 ? Tex[0] : null;
        public string? Tex1 => Tex.Length > 1 ? Tex[1] : null;
    }

    private const string FileName = "界面排版.tsv";

    private static readonly FileTable<Dictionary<(string Parent, string Name), El>> Table = new(() => UiTex.Dir, [FileName], Load);

    public static string? FilePath => string.IsNullOrEmpty(UiTex.Dir) ? null : Path.Combine(UiTex.Dir, FileName);

    private static Dictionary<(string Parent, string Name), El> Load()
    {
        var table = new Dictionary<(string, string), El>(new IgnoringCase());
        if (FilePath is not { } path || !File.Exists(path))
        {
            Log.Warning("[界面排版] 找不到 " + FilePath);
            return table;
        }
        foreach (var line in File.ReadLines(path))
            if (line.Length > 0 && line[0] != '#' && Parse(line.Split('\t')) is { } row)
                table.TryAdd((row.Parent, row.Name), row);
        Log.Info($"[界面排版] 载入 {table.Count} 个元件");
        return table;
    }

    public static El? Get(string parent, string name) => Table.Value.GetValueOrDefault((parent, name));

    /// <summary>The row of a window itself.</summary>
    public static El? Top(string name) => Get("", name);

    /// <summary>The rows of a window's elements, in the order of the file.</summary>
    public static IEnumerable<El> Children(string parent) => Table.Value.Values.Where(e => e.Parent.Equals(parent, StringComparison.OrdinalIgnoreCase));

    /// <summary>Where the element lies in a window of that size; null without a row.</summary>
    public static Rect? Place(string parent, string name, float parentW, float parentH, int depth = 0)
    {
        if (depth > DeepestReference || Get(parent, name) is not { } el) return null;

        float w = el.W, h = el.H;
        if ((w < 0 || h < 0) && Names(el.Copy) && Get(parent, el.Copy) is { } copy)
        {
            if (w < 0) w = copy.W;
            if (h < 0) h = copy.H;
        }
        if (w < 0 && (el.Fw != 0 || el.Ow != 0)) w = el.Fw * parentW + el.Ow;
        if (h < 0 && (el.Fh != 0 || el.Oh != 0)) h = el.Fh * parentH + el.Oh;
        w = MathF.Max(0, w);
        h = MathF.Max(0, h);

        var reference = new Rect(0, 0, parentW, parentH);
        if (Names(el.Rel) && el.Rel[(el.Rel.LastIndexOf('.') + 1)..] is var rel && rel != parent)
            reference = Place(parent, rel, parentW, parentH, depth + 1) ?? reference;

        var at = Point(el.Rp, reference) - Point(el.Ap, new Rect(0, 0, w, h));
        return new Rect(at.X + el.X, at.Y + el.Y, w, h);
    }

    /// <summary>One of nine points of a rectangle, counted like the lines of a page from 1; 0 and less are 1.</summary>
    public static Vector2 Point(int anchor, Rect r)
    {
        var k = Math.Max(0, anchor - 1);
        return new Vector2(r.X + r.W * (k % 3) * 0.5f, r.Y + r.H * (k / 3) * 0.5f);
    }

    private static bool Names(string element) => element.Length > 0 && element != "undefined";

    private static El? Parse(string[] field)
    {
        if (field.Length < 11) return null;
        return new El
        {
            Parent = field[0], Name = field[1], Type = field[2],
            W = Number(3), H = Number(4), Rp = (int)Number(5), Ap = (int)Number(6),
            Rel = field[7], X = Number(8), Y = Number(9), Copy = field[10],
            Tex = field.Length > 11 && field[11].Length > 0 ? field[11].Split('|') : [],
            Fw = Number(12), Fh = Number(13), Ow = Number(14), Oh = Number(15),
        };

        float Number(int i) => i < field.Length && float.TryParse(field[i], NumberStyles.Float, CultureInfo.InvariantCulture, out var n) ? n : 0;
    }

    private sealed class IgnoringCase : IEqualityComparer<(string Parent, string Name)>
    {
        private static readonly StringComparer Text = StringComparer.OrdinalIgnoreCase;
        public bool Equals((string Parent, string Name) a, (string Parent, string Name) b) => Text.Equals(a.Name, b.Name) && Text.Equals(a.Parent, b.Parent);
        public int GetHashCode((string Parent, string Name) key) => HashCode.Combine(Text.GetHashCode(key.Parent), Text.GetHashCode(key.Name));
    }
}
