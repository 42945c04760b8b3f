/*
 * Draws pictures on the sheets of the plates that NamePlates has placed, and so places nothing
 * itself. Fill reads Placed and Selected, and depends on the sheet, line sizes and InFront that
 * the last placing pass left in each plate. OnCreated prepares the materials it chooses from. On a
 * sheet the origin is the name's lower centre, a step is a pixel, and negative Y goes up.
 */
using System.Numerics;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;

namespace Zq.UI.Hud;

/// <summary>Behind the names, where they were last placed: the signboards of stores, and an orb on each side of the target's.</summary>
public sealed class NameMarks : QuadRenderer
{
    /// <summary>
    /// Below the 0 and up that NamePlates gives its shadows and letters.
    /// </summary>
    private const sbyte BehindPlates = -1;
    private const int OrbPixels = 32;

    public NamePlates? Plates;
    public Color BoxColor = new(0, 0, 0, 0.55f);

    private Material? _boardInFront, _orbMat;

    protected override void OnCreated()
    {
        if (Shader.Find("Zq/NameMark") is not { } shader)
        {
            Log.Error("[名字贴片] 找不到着色器 Zq/NameMark");
            return;   // without a material it is never asked to draw
        }
        Material = new Material(shader, "招牌底");
        // OverEverything changes the material it is given, so it gets a copy; otherwise the boards
        // of far plates would lose their hiding too.
        _boardInFront = NamePlates.OverEverything(Material.Copy());
        _orbMat = NamePlates.OverEverything(new Material(shader, "选中圆圈") { MainTexture = Orb() });
    }

    protected override void OnDestroyed() => _orbMat?.MainTexture?.Dispose();

    protected override void Fill(Quads quads)
    {
        if (Plates == null) return;
        // A single line is the name alone, with nothing above it for a board to back.
        foreach (var plate in Plates.Placed)
            if (plate.Box && plate.Main.Lines >= 2) Signboard(quads, plate);
        if (Plates.Selected is { Drawn: true } selected) Orbs(quads, selected);
    }

    private void Signboard(Quads quads, NamePlates.Plate plate)
    {
        var (line, above) = (plate.Main.LineHeight, plate.Main.Lines - 1);
        var width = 0f;
        for (var i = 0; i < above; i++) width = MathF.Max(width, plate.Main.LineWidth(i));
        // With three lines of 20 pixels the board reaches from -62 to -18: 2 above the top line,
        // and 2 into the name's line.
        var board = new Rect(-width / 2 - 0.3f * line, -(above + 1.1f) * line, width + 0.6f * line, (above + 0.2f) * line);
        quads.Picture(plate.InFront ? _boardInFront! : Material!, plate.Sheet, board, BoxColor.WithAlpha(BoxColor.A * plate.Alpha), BehindPlates);
    }

    private void Orbs(Quads quads, NamePlates.Plate plate)
    {
        var size = 0.85f * plate.Main.LineHeight;
        // Leaves a quarter of an orb between name and orb: for a line of 40 and a name 100 wide,
        // the orb is 34 and its centre 75.5 from the middle.
        var aside = plate.Main.LineWidth(plate.Main.Lines - 1) / 2 + 0.75f * size;
        var orb = new Rect(-size / 2, -(plate.Main.LineHeight + size) / 2, size, size);
        quads.Picture(_orbMat!, plate.Sheet, orb.Moved(-aside, 0), Color.White.WithAlpha(plate.Alpha), BehindPlates);
        quads.Picture(_orbMat!, plate.Sheet, orb.Moved(aside, 0), Color.White.WithAlpha(plate.Alpha), BehindPlates);
    }

    /// <summary>A blue glass ball with a dark rim, lit from the upper left.</summary>
    private static Texture Orb()
    {
        var rgba = new byte[OrbPixels * OrbPixels * 4];
        for (var i = 0; i < OrbPixels * OrbPixels; i++)
        {
            // Pixel centres from -1 to 1 with Y upwards, so the first row lies near 0.97 and the
            // light's positive Y is at the top.
            var p = new Vector2(i % OrbPixels + 0.5f, OrbPixels - i / OrbPixels - 0.5f) / OrbPixels * 2 - Vector2.One;
            var d = p.Length();
            var shine = 0.85f * Math.Clamp(1 - 2.5f * Vector2.Distance(p, new Vector2(-0.35f, 0.4f)), 0, 1);
            var color = new Vector3(0.55f, 0.8f, 1) - new Vector3(0.45f, 0.55f, 0.25f) * MathF.Min(d, 1);
            // Beyond 0.82 of the radius the colour drops to 60 percent for the rim. Alpha is full
            // up to 0.9, half at 0.95 and 0 from 1 on, which smooths the edge and empties the
            // corners.
            var pixel = new Vector4(Vector3.Lerp(color, Vector3.One, shine) * (d > 0.82f ? 0.6f : 1), Math.Clamp((1 - d) * 10, 0, 1));
            for (var channel = 0; channel < 4; channel++) rgba[4 * i + channel] = (byte)MathF.Round(255 * pixel[channel]);
        }
        return new Texture(OrbPixels, OrbPixels, rgba, name: "orb");
    }
}
