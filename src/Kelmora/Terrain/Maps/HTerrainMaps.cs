using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>
/// Turns the cells of a terrain into what shaders and the chunk renderer need: a picture of heights, one of ground
/// layers, and the tiles that cover the land.
/// </summary>
public static partial class HTerrainMaps
{
    public const float TriAspect = HTerrainSystem.TriAspect;
    public const float TriH = HTerrainSystem.TriH;

    /// <summary>Keeps a texture of the right size; otherwise makes a new one.</summary>
    /// <returns>Whether the texture is new.</returns>
    public static bool AllocateDataTexture([NotNull] ref Texture? texture, Int2 size, TextureFormat format, TextureFilter filter)
    {
        if (texture.IsAlive())
        {
            if (texture.Width == size.X && texture.Height == size.Y)
                return false;

            Release(ref texture);
        }

        texture = new Texture(size.X, size.Y, format) { Filter = filter, Wrap = TextureWrap.Clamp };
        return true;
    }

    public static void Release(ref Texture? texture)
    {
        texture?.Destroy();
        texture = null;
    }

    public static void SetData<T>(Texture texture, NativeArray<T> pixels, Int2 size) where T : unmanaged =>
        texture.SetPixels<T>(pixels.AsSpan(0, size.X * size.Y));

    /// <summary>The rotation toward a direction on the ground; 256 is a full turn.</summary>
    public static byte GetRotation(Vector2 direction) =>
        (byte)(int)(MathF.Atan2(-direction.X, direction.Y) * (256 / MathF.Tau));

    /// <summary>The height that a pixel of the height picture stands for.</summary>
    public static float GetHeight(Color32 pixel, float range, float min) => pixel.B / 255f * range + min;

    /// <summary>A colour in 16 bits.</summary>
    public static ushort Pack565(Color32 colour) => (ushort)((colour.R >> 3 << 11) | (colour.G >> 2 << 5) | (colour.B >> 3));

    /// <summary>A value from -1 to 1 in a few bits, with a random part of a step so that gradients stay smooth.</summary>
    public static byte PackFloatS(float v, int n, int offset, float dither)
    {
        float half = 1 << (n - 1);
        return (byte)(Math.Clamp(Truncate(half * v + half + dither), 0, (1 << n) - 1) << offset);
    }

    public static PointH ClampToSize(PointH cell, Int2 size) => new HexGrid(size, XReal.One).ClampPoint(cell);

    public static void Swap(ref int a, ref int b) => (a, b) = (b, a);

    /// <summary>Cuts off the fraction. A value too large for an int becomes the lowest one.</summary>
    private static int Truncate(float value) => value < int.MaxValue ? (int)value : int.MinValue;
}
