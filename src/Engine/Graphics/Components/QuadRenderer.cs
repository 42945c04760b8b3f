using System.Numerics;

namespace Zq.Engine.Graphics;

/// <summary>
/// A renderer of the game's own: flat things that it lays out anew for every picture, such as names and icons. It needs a
/// <see cref="Renderer.Material"/> to be asked at all, and decides itself what is in view.
/// </summary>
public abstract class QuadRenderer : Renderer
{
    public override Bounds Bounds => new(default, new Vector3(1e9f));

    protected abstract void Fill(Quads quads);

    internal sealed override void Collect(View view, SceneDrawList list) => Fill(new Quads(view, list));
}

/// <summary>A plane in the world with coordinates of its own, y down: <see cref="Right"/> and <see cref="Down"/> are one step in it.</summary>
public readonly record struct Sheet(Vector3 Origin, Vector3 Right, Vector3 Down)
{
    /// <summary>Square to the view of a camera with that rotation.</summary>
    public static Sheet Facing(Vector3 origin, Quaternion rotation, float step) =>
        new(origin, Vector3.Transform(Vector3.UnitX, rotation) * step, Vector3.Transform(Vector3.UnitY, rotation) * -step);
}

/// <summary>
/// Takes what a <see cref="QuadRenderer"/> draws. Within a transparent queue a lower sorting order is drawn first, and
/// only then counts the distance; neighbours with one material become one draw.
/// </summary>
public readonly ref struct Quads
{
    private readonly View _view;
    private readonly SceneDrawList _list;

    internal Quads(View view, SceneDrawList list)
    {
        _view = view;
        _list = list;
    }

    /// <summary>The material's texture, tinted, over a part of the sheet.</summary>
    public void Picture(Material material, in Sheet sheet, Rect part, Color color, sbyte sortingOrder = 0, PropertyBlock? overrides = null)
    {
        var near = sheet with { Origin = sheet.Origin - _view.Eye };
        var corners = _list.AddQuads(1, material, overrides, _view.DepthOf(near.Origin), sortingOrder);
        Write(corners, near, part, new Vector4(0, 1, 1, 0), EffectVertex.PackColor(color));
    }

    /// <summary>Text with its lower centre on the sheet's origin, a step to each of its pixels.</summary>
    /// <param name="topLines">So many lines from the top take <paramref name="topColor"/>.</param>
    public void Text(Material material, in Sheet sheet, Text3D text, Color color, sbyte sortingOrder = 0, int topLines = 0, Color topColor = default)
    {
        var letters = text.Letters();
        var corners = Room(material, sheet, text.Font, letters.Length, sortingOrder, out var near);
        uint main = EffectVertex.PackColor(color), top = EffectVertex.PackColor(topColor);
        for (var i = 0; i < letters.Length; i++)
            Write(corners.Slice(4 * i, 4), near, letters[i].Ink.Place, letters[i].Ink.Uv, letters[i].Line < topLines ? top : main);
    }

    /// <summary>What belongs behind the same <see cref="Text"/>.</summary>
    public void Shadow(Material material, in Sheet sheet, Text3D text, Color color, sbyte sortingOrder = 0)
    {
        var letters = text.Letters();
        var corners = Room(material, sheet, text.Font, letters.Length, sortingOrder, out var near);
        var packed = EffectVertex.PackColor(color);
        for (var i = 0; i < letters.Length; i++) Write(corners.Slice(4 * i, 4), near, letters[i].Shadow.Place, letters[i].Shadow.Uv, packed);
    }

    /// <summary>A quad for each letter. The material follows the font's texture, which may be replaced.</summary>
    private Span<EffectVertex> Room(Material material, in Sheet sheet, Font3D font, int count, sbyte sortingOrder, out Sheet near)
    {
        near = sheet with { Origin = sheet.Origin - _view.Eye };
        if (material.MainTexture != font.Texture) material.MainTexture = font.Texture;
        return count == 0 ? [] : _list.AddQuads(count, material, null, _view.DepthOf(near.Origin), sortingOrder);
    }

    /// <param name="uv">At the top left, then at the bottom right.</param>
    private static void Write(Span<EffectVertex> corners, in Sheet sheet, in Rect part, Vector4 uv, uint color)
    {
        var corner = sheet.Origin + sheet.Right * part.X + sheet.Down * part.Y;
        Vector3 across = sheet.Right * part.W, down = sheet.Down * part.H;
        corners[0] = new EffectVertex { Position = corner + down, Uv = new Vector2(uv.X, uv.W), Color = color };
        corners[1] = new EffectVertex { Position = corner + down + across, Uv = new Vector2(uv.Z, uv.W), Color = color };
        corners[2] = new EffectVertex { Position = corner + across, Uv = new Vector2(uv.Z, uv.Y), Color = color };
        corners[3] = new EffectVertex { Position = corner, Uv = new Vector2(uv.X, uv.Y), Color = color };
    }
}
