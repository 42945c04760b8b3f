/*
 * Turns pictures and text into textured quads, clipped on the processor, and hands them to
 * GuiBatches in painting order. Begin stores the layout size and starts a new frame for the atlas
 * and the letter painter; Picture and Text follow, and End flushes the batches. Small pictures and
 * all letters share the atlas, so that neighbouring quads often need no change of texture. Both
 * kinds take a short way when the space is upright and its clip is a box, and otherwise go through
 * the polygon cut in AddTurned.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Zq.Engine.Graphics;

namespace Zq.Engine.UI;

/// <summary>
/// Draws the interface with the graphics card. Clips are applied to the quads here, so that groups cost no draw
/// calls and may be turned.
/// </summary>
internal sealed class GuiPainter(GraphicsDevice device) : IGuiPainter, IDisposable
{
    /// <summary>Larger pictures stay textures of their own.</summary>
    private const int LargestShared = 256;

    /// <summary>Larger letters are drawn from pictures of this size.</summary>
    private const int LargestFont = 256;

    /// <summary>A texture from edge to edge, with room for rounding.</summary>
    private static readonly Rect Unit = new(-0.0001f, -0.0001f, 1.0002f, 1.0002f);

    private readonly Atlas _atlas = new(device);
    private readonly GlyphPainter _glyphPainter = new(pixelsPerFrame: 1 << 20);   // some 2,000 letters of ordinary size
    private readonly GuiBatches _batches = new(device);
    /// <summary>
    /// By size and weight, filled on first use: size * 2, plus 1 for bold, so size 12 bold is at
    /// 25.
    /// </summary>
    private readonly GlyphSet?[] _glyphs = new GlyphSet?[2 * (LargestFont + 1)];
    private int _width, _height;

    /// <summary>The window's size when the interface is laid out for another one and has to be stretched.</summary>
    public (int Width, int Height)? Pixels { get; set; }

    public int AtlasPages => _atlas.Pages;

    public void Begin(int width, int height)
    {
        (_width, _height) = (width, height);
        _atlas.NextFrame();
        _glyphPainter.NextFrame();
    }

    /// <summary>
    /// Coordinates stay those of the layout; Pixels changes only the size of the target that they
    /// are stretched to.
    /// </summary>
    public void End() => _batches.Flush(_width, _height, Pixels ?? (_width, _height));

    // ---- pictures ----

    public void Picture(GuiSpace space, Rect rect, Texture texture, Rect uv, Color color, bool blend)
    {
        // Shift in XY and scale in ZW, from the caller's texture coordinates to those of the
        // texture drawn. This default turns the picture over: v 0 becomes 1 and v 1 becomes 0. A
        // slot in the atlas brings its own map.
        var map = new Vector4(0, 1, 1, -1);
        var mode = !blend ? Blend.Off : texture.IsTarget ? Blend.Premultiplied : Blend.Alpha;
        // What cameras draw over a clear ground is weighed with its alpha already.
        if (mode == Blend.Premultiplied) color = new Color(color.R * color.A, color.G * color.A, color.B * color.A, color.A);
        if (SlotOf(texture, uv) is { } slot)
        {
            map = slot.Uv;
            Choose(slot.Page, mode);
        }
        else _batches.Choose(texture.OnCard(device), mode);
        var from = new Vector4(rect.X, rect.Y, map.X + uv.X * map.Z, map.Y + uv.Y * map.W);
        var to = new Vector4(rect.Right, rect.Bottom, map.X + uv.Right * map.Z, map.Y + uv.Bottom * map.W);
        var tint = Pack(color);
        // The short way needs both: an upright quad can still have a clip that is no box.
        if (space.IsUpright && space.Clip.IsBox) AddUpright(OnScreen(space, from), OnScreen(space, to), Edges(space.Clip.Bounds), tint);
        else AddTurned(space, from, to, tint);
    }

    /// <summary>The texture's copy in the atlas, made or renewed when needed; null when it has to be drawn by itself.</summary>
    private AtlasSlot? SlotOf(Texture texture, Rect uv)
    {
        // Targets, textures with mips and point-filtered ones are drawn by themselves, as are
        // those above 256 pixels on either side.
        if (texture.Width > LargestShared || texture.Height > LargestShared || texture.IsTarget || texture.HasMips || texture.Filter == Filter.Point)
            return null;
        // Coordinates beyond the edges would reach into the neighbours in the atlas instead of
        // repeating the picture.
        if (!Unit.Contains(uv.Position) || !Unit.Contains(uv.Position + uv.Size)) return null;     // repeated
        // The slot is remembered on the texture itself, so it may be stale or come from another
        // painter's atlas; then a new one is made below.
        if (texture.Place is AtlasSlot { IsGood: true } slot && slot.Page.Atlas == _atlas)
        {
            if (slot.Version == texture.Version) return slot;
            // Changed, but without pixels at hand to copy: the old slot would show the old
            // picture.
            if (texture.OwnPixels is not { } changed) return null;
            _atlas.Update(slot, changed);
        }
        else
        {
            if (texture.OwnPixels is not { } pixels || _atlas.Add(pixels, texture.Width, texture.Height) is not { } made) return null;
            texture.Place = slot = made;
        }
        // Only after the pixels were copied, so that equal versions mean an up-to-date copy.
        slot.Version = texture.Version;
        return slot;
    }

    private void Choose(AtlasPage page, Blend blend)
    {
        // Quads from the atlas get their page chosen here, so LastUse holds the last frame in
        // which the page was drawn from.
        page.LastUse = _atlas.Frame;
        _batches.Choose(page.Texture, blend);
    }

    // ---- text ----

    public void Text(GuiSpace space, Rect rect, string text, GuiStyle style, Color color)
    {
        if (style.FontSize <= 0) return;
        var glyphs = GlyphsOf(style);
        var inner = TextMetrics.Inner(rect, style);
        var share = TextMetrics.Shares(style.Align);
        // 0 stands for no wrapping, so a box without any width left is raised to 1 to keep
        // wrapping on.
        var wrapWidth = style.WordWrap ? MathF.Max(1, inner.W) : 0;
        var lines = new TextLines(text, style.FontSize, style.Bold, wrapWidth);
        var y = inner.Y;
        // The share of the free height that goes above the text: 100 high with 40 of text and a
        // share of 0.5 starts 30 lower. Text taller than the box makes this negative and sticks
        // out on both sides.
        if (share.Y > 0) y += (inner.H - TextMetrics.Height(text, style, wrapWidth)) * share.Y;
        var run = new Run(space, glyphs, style, rect, Pack(color));
        for (; y < run.Reach.W && lines.Next(); y += glyphs.LineHeight)
        {
            // Lines above the visible part are passed over, but Next has still run for them, as
            // each line starts where the one before led. The loop's condition ends it at the first
            // line below.
            if (y + glyphs.LineHeight * run.Scale < run.Reach.Y) continue;
            var line = text.AsSpan(lines.Start, lines.End - lines.Start);
            var x = inner.X;
            if (share.X > 0) x += (inner.W - FontFace.Width(line, style.FontSize, style.Bold)) * share.X;
            line = line[Skip(line, style, ref x, run.Reach.X)..];
            // The two ways expect different heights: AddSharp takes the top of the line and rounds
            // before adding the ascent, AddTurned takes the base line.
            if (run.Sharp) AddSharp(line, run, x, y);
            else AddTurned(line, run, x, y + glyphs.Ascent);
        }
    }

    /// <summary>Moves the pen over the letters that end before the edge, without painting them; gives their length.</summary>
    private static int Skip(ReadOnlySpan<char> line, GuiStyle style, ref float x, float edge)
    {
        var i = 0;
        while (x < edge && i < line.Length)
        {
            var end = x + FontFace.Advance(TextLines.CodeAt(line, i, out var length), style.FontSize, style.Bold);
            // The letter that reaches the edge is kept. With advances of 10 from x 0 and an edge
            // of 25, two letters are passed, x becomes 20 and the third is painted.
            if (end >= edge) break;
            (x, i) = (end, i + length);
        }
        return i;
    }

    /// <summary>The edges, in the coordinates of the space, beyond which no letter can show. Ink may leave its letter's box a little.</summary>
    private static Vector4 ReachOf(GuiSpace space, GuiStyle style, Rect rect)
    {
        var clip = space.Clip.Bounds;
        Vector2 a = space.ToGui(clip.Position), b = space.ToGui(clip.Position + clip.Size);
        // Sorted again, since a space that mirrors swaps the corners.
        var (from, to) = (Vector2.Min(a, b), Vector2.Max(a, b));
        // Once turned, two opposite corners no longer span the clip's box in the space; the other
        // two have to be included.
        if (!space.IsUpright)
        {
            (a, b) = (space.ToGui(new Vector2(clip.X, clip.Bottom)), space.ToGui(new Vector2(clip.Right, clip.Y)));
            (from, to) = (Vector2.Min(from, Vector2.Min(a, b)), Vector2.Max(to, Vector2.Max(a, b)));
        }
        if (style.Clip) (from, to) = (Vector2.Max(from, rect.Position), Vector2.Min(to, rect.Position + rect.Size));
        var margin = style.FontSize / 2 + 2;
        return new Vector4(from.X - margin, from.Y - margin, to.X + margin, to.Y + margin);
    }

    /// <summary>What all lines of a text share.</summary>
    private readonly ref struct Run(GuiSpace space, GlyphSet glyphs, GuiStyle style, Rect rect, ulong tint)
    {
        public readonly GuiSpace Space = space;
        public readonly GlyphSet Glyphs = glyphs;
        public readonly ulong Tint = tint;
        /// <summary>
        /// 1 up to size 256; size 512 is drawn at twice the size of its pictures.
        /// </summary>
        public readonly float Scale = MathF.Max(1, style.FontSize / (float)LargestFont);

        /// <summary>In the coordinates of the space.</summary>
        public readonly Rect? Cut = style.Clip ? rect : null;

        /// <summary>
        /// Left, top, right and bottom in X, Y, Z and W, worked out once for all lines.
        /// </summary>
        public readonly Vector4 Reach = ReachOf(space, style, rect);

        /// <summary>Pixels fall on pixels: the letters can stand exactly where they are sharpest.</summary>
        public readonly bool Sharp = space.IsPlain && space.Clip.IsBox && style.FontSize <= LargestFont;
    }

    private void AddSharp(ReadOnlySpan<char> line, in Run run, float x, float y)
    {
        var origin = run.Space.ToScreen.Translation;
        var clip = run.Space.Clip.Bounds;
        // The style's rectangle is in the space and the clip on the screen, so it is moved before
        // the two are intersected. From here on everything is in screen coordinates.
        if (run.Cut is { } cut) clip = clip.Intersect(cut.Moved(origin.X, origin.Y));
        var edges = Edges(clip);
        x += origin.X;
        // Rounded to a whole row, so that the letters' pixel rows are not blurred: 10.4 becomes 10
        // and 10.5 becomes 11.
        var baseLine = MathF.Floor(y + origin.Y + 0.501f) + run.Glyphs.Ascent;
        var right = run.Reach.Z + origin.X;
        for (var i = 0; i < line.Length && x < right; i++)
        {
            int code = line[i];
            if (char.IsHighSurrogate((char)code))
            {
                code = TextLines.CodeAt(line, i, out var length);
                // The loop itself steps over one char, so only the rest of the pair is added.
                i += length - 1;
            }
            // The reference has to be used up before the next At, which may replace the array
            // behind it. x keeps its fraction while pixel is whole, so rounding does not add up
            // along the line.
            ref var glyph = ref run.Glyphs.At(code, x, out var pixel);
            x += glyph.Advance;
            // After the advance, so that spaces and letters without a picture still take their
            // width.
            if (glyph.Page == null) continue;
            Choose(glyph.Page, Blend.Alpha);
            var place = new Vector2(pixel, baseLine) + glyph.Offset;
            var end = place + glyph.Size;
            AddUpright(new Vector4(place.X, place.Y, glyph.Uv.X, glyph.Uv.Y), new Vector4(end.X, end.Y, glyph.Uv.Z, glyph.Uv.W), edges, run.Tint);
        }
    }

    private void AddTurned(ReadOnlySpan<char> line, in Run run, float x, float baseLine)
    {
        for (var i = 0; i < line.Length && x < run.Reach.Z;)
        {
            // Place 0, without a shift: the transform decides where the pixels fall, so quarter
            // places would gain nothing.
            ref var glyph = ref run.Glyphs.At(TextLines.CodeAt(line, i, out var length), 0);
            i += length;
            // With the clear frame, for smooth edges.
            var place = new Vector2(x, baseLine) + (glyph.Offset - Vector2.One) * run.Scale;
            x += glyph.Advance * run.Scale;
            if (glyph.Page == null) continue;
            Choose(glyph.Page, Blend.Alpha);
            // One pixel of frame on each side, matching the step back in place and the wider
            // texture coordinates below: a picture of 10 by 12 at scale 2 fills 24 by 28.
            var end = place + (glyph.Size + new Vector2(2)) * run.Scale;
            const float pixel = 1f / Atlas.PageSize;
            var from = new Vector4(place, glyph.Uv.X - pixel, glyph.Uv.Y - pixel);
            var to = new Vector4(end, glyph.Uv.Z + pixel, glyph.Uv.W + pixel);
            // In the space, before the transform, so that the style's rectangle turns together
            // with the text.
            if (run.Cut is { } cut && !Cut(ref from, ref to, Edges(cut))) continue;
            if (run.Space.IsUpright && run.Space.Clip.IsBox)
                AddUpright(OnScreen(run.Space, from), OnScreen(run.Space, to), Edges(run.Space.Clip.Bounds), run.Tint);
            else AddTurned(run.Space, from, to, run.Tint);
        }
    }

    private GlyphSet GlyphsOf(GuiStyle style)
    {
        var size = Math.Min(style.FontSize, LargestFont);
        return _glyphs[size * 2 + (style.Bold ? 1 : 0)] ??= new GlyphSet(_atlas, _glyphPainter, size, style.Bold);
    }

    // ---- quads: XY is the place, ZW the place in the texture ----

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private void AddUpright(Vector4 from, Vector4 to, Vector4 edges, ulong tint)
    {
        // Quads wholly inside skip the cut and its divisions.
        if (from.X >= edges.X && from.Y >= edges.Y && to.X <= edges.Z && to.Y <= edges.W || Cut(ref from, ref to, edges))
            _batches.Add(from, to, tint);
    }

    /// <summary>Takes off what lies outside, in the texture too. False when nothing is left.</summary>
    private static bool Cut(ref Vector4 from, ref Vector4 to, Vector4 edges)
    {
        // Merely touching an edge counts as outside.
        if (from.X >= edges.Z || from.Y >= edges.W || to.X <= edges.X || to.Y <= edges.Y) return false;
        // Taken before either corner moves, since both cuts need the ratio of the uncut quad. A
        // quad from x 0 to 10 with u 0 to 0.5 has 0.05 for each pixel; an edge at 4 moves its
        // start to x 4 and u 0.2.
        var whole = to - from;
        var perPixel = new Vector2(whole.Z / whole.X, whole.W / whole.Y);
        var first = Vector2.Max(new Vector2(edges.X - from.X, edges.Y - from.Y), default);
        var last = Vector2.Max(new Vector2(to.X - edges.Z, to.Y - edges.W), default);
        from += new Vector4(first, first.X * perPixel.X, first.Y * perPixel.Y);
        to -= new Vector4(last, last.X * perPixel.X, last.Y * perPixel.Y);
        return true;
    }

    /// <summary>The general way: the turned quad is cut by the turned clip, and the corners that come out are filled.</summary>
    private void AddTurned(GuiSpace space, Vector4 from, Vector4 to, ulong tint)
    {
        var matrix = space.ToScreen;
        // A space squashed to a line or a point has no inverse and covers no area, so nothing is
        // drawn.
        if (!Matrix3x2.Invert(matrix, out var back)) return;
        Span<Vector2> corners = stackalloc Vector2[ClipRegion.MostPoints];
        ClipRegion.Corners(new Rect(from.X, from.Y, to.X - from.X, to.Y - from.Y), matrix, corners);
        // The quad's four corners and the result share one buffer, which has room for the most
        // points a cut can give.
        var count = ClipRegion.Cut(corners[..4], space.Clip.Points, corners);
        var size = to - from;
        var perPixel = new Vector2(size.Z / size.X, size.W / size.Y);
        Span<Vector4> points = stackalloc Vector4[ClipRegion.MostPoints];
        for (var i = 0; i < count; i++)
        {
            // Each corner is taken back into the space, where its distance from the quad's start
            // gives the texture coordinates, also for corners that the cut created.
            var inside = Vector2.Transform(corners[i], back) - new Vector2(from.X, from.Y);
            points[i] = new Vector4(corners[i], from.Z + inside.X * perPixel.X, from.W + inside.Y * perPixel.Y);
        }
        // A fan around the first point, two triangles for each quad. Five points give 0 1 2 3 and
        // 0 3 4 4, whose second triangle is empty; fewer than three give nothing.
        for (var i = 1; i + 1 < count; i += 2) _batches.Add(points[0], points[i], points[i + 1], points[Math.Min(i + 2, count - 1)], tint);
    }

    /// <summary>
    /// Leaves out M12 and M21, so it holds only for upright spaces; callers test that first. The
    /// texture coordinates pass through unchanged.
    /// </summary>
    private static Vector4 OnScreen(GuiSpace space, Vector4 corner)
    {
        ref readonly var m = ref space.ToScreen;
        return new Vector4(corner.X * m.M11 + m.M31, corner.Y * m.M22 + m.M32, corner.Z, corner.W);
    }

    private static Vector4 Edges(Rect r) => new(r.X, r.Y, r.Right, r.Bottom);

    /// <summary>
    /// Red is in the lowest 16 bits and alpha in the highest, the order in which the vertex format
    /// reads them from little-endian memory. 1 is 0x3C00 as a half, so opaque white is
    /// 0x3C003C003C003C00.
    /// </summary>
    private static ulong Pack(Color color) =>
        BitConverter.HalfToUInt16Bits((Half)color.R) | (ulong)BitConverter.HalfToUInt16Bits((Half)color.G) << 16
        | (ulong)BitConverter.HalfToUInt16Bits((Half)color.B) << 32 | (ulong)BitConverter.HalfToUInt16Bits((Half)color.A) << 48;

    public void Dispose()
    {
        _batches.Dispose();
        _atlas.Dispose();
        _glyphPainter.Dispose();
    }
}
