using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Zq.Engine.Graphics;

/// <summary>
/// A corner of something that is built anew for every picture: particles, trails, lines, letters. Four make a
/// quad, in turn round its edge. See <see cref="SceneDrawList.AddQuads"/>.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
internal struct EffectVertex
{
    public const int Size = 32;

    /// <summary>Relative to the eye (<see cref="View.Eye"/>), in the world's directions.</summary>
    public Vector3 Position;

    /// <summary>As <see cref="PackNormal"/> makes it.</summary>
    public uint Normal;

    /// <summary>A byte a channel, red lowest.</summary>
    public uint Color;

    public Vector2 Uv;

    /// <summary>Whatever the shader wants to know beside: four numbers from 0 to 1, packed as a colour.</summary>
    public uint Custom;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Set(Vector3 position, uint normal, uint color, Vector2 uv, uint custom = uint.MaxValue)
    {
        Position = position;
        Normal = normal;
        Color = color;
        Uv = uv;
        Custom = custom;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static uint PackColor(Vector4 rgba)
    {
        var whole = Vector128.ConvertToInt32Native((Vector4.ClampNative(rgba, Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f)).AsVector128());
        return Vector128.Shuffle(whole.AsByte(), Vector128.Create(0x0C080400u).AsByte()).AsUInt32().ToScalar();
    }

    public static uint PackNormal(Vector3 n) => Byte(n.X * 127.5f + 128) | Byte(n.Y * 127.5f + 128) << 8 | Byte(n.Z * 127.5f + 128) << 16 | 255u << 24;

    public static uint PackColor(Color c) => Byte(c.R * 255 + 0.5f) | Byte(c.G * 255 + 0.5f) << 8 | Byte(c.B * 255 + 0.5f) << 16 | Byte(c.A * 255 + 0.5f) << 24;

    private static uint Byte(float value) => (uint)Math.Clamp(value, 0, 255);
}
