using Kelmora.Mathematics;

namespace Kelmora.Terrain;

public partial class LOSManager
{
    private const float Steepness = 2550;
    private const float Middle = 127;

    /// <summary>Fills the land between every four neighbouring bits of a bitmap.</summary>
    public struct DeserializeJob : IJob
    {
        public NativeArray<byte> Data;
        public Int2 DataSize;
        public Int2 MapSize;
        public NativeArray<LOSSystem.ContextCell> Map;

        public readonly void Execute()
        {
            for (var y = -1; y < DataSize.Y; y++)
                for (var x = 0; x <= DataSize.X; x++)
                {
                    var quad = Bit(x - 1, y) | Bit(x, y) << 1 | Bit(x - 1, y + 1) << 2 | Bit(x, y + 1) << 3;
                    var (mapX, mapY) = MapSize;
                    var p00 = new Int2(Math.Max(0, mapX * (2 * x - 1) / (2 * DataSize.X)), Math.Max(0, mapY * (2 * y + 1) / (2 * DataSize.Y)));
                    var p11 = new Int2(Math.Min(mapX * (2 * x + 1) / (2 * DataSize.X), mapX - 1), Math.Min(mapY * (2 * y + 3) / (2 * DataSize.Y), mapY - 1));
                    UpscaleQuad(Map, p00, p11, MapSize, quad);
                }
        }

        private readonly int Bit(int x, int y) => GetData(Data.AsSpan(), new(x, y), DataSize) ? 1 : 0;
    }

    /// <summary>Where a cell lies between two others, from 0 to 1, shifted a little by noise.</summary>
    public static Vector2 GetWarpedPostion(Int2 cell, Vector2 w00, Vector2 w11)
    {
        var noise = new Vector2(
            CoherentNoise.Utils.GradientCoherentNoise2D(cell.X / 10f, cell.Y / 10f, 0),
            CoherentNoise.Utils.GradientCoherentNoise2D(cell.X / 10f, cell.Y / 10f, 1));
        return (noise + ToFloat(cell) - w00) / (w11 - w00);
    }

    /// <summary>Discovers the cells between four corners. What is seen right now stays discovered.</summary>
    /// <param name="quad">A bit for each corner that was seen: low left, low right, high left, high right.</param>
    public static void UpscaleQuad(NativeArray<LOSSystem.ContextCell> map, Int2 p00, Int2 p11, Int2 size, int quad)
    {
        var w00 = ToFloat(p00);
        var w11 = ToFloat(p11);
        for (var y = p00.Y; y < p11.Y; y++)
            for (var x = p00.X; x < p11.X; x++)
            {
                ref var cell = ref map[x + y * size.X];
                var discovered = quad switch
                {
                    0 => (byte)0,
                    15 => (byte)255,
                    _ => GetDiscovered(GetWarpedPostion(new(x, y), w00, w11), quad, p00, p11, w00, w11)
                };
                cell.Discovered = Math.Max(discovered, cell.Visibility);
            }
    }

    private static byte GetDiscovered(Vector2 at, int quad, Int2 p00, Int2 p11, Vector2 w00, Vector2 w11)
    {
        // If two neighbouring corners are set, the border runs across the middle. Otherwise one corner differs, and the border runs round
        // it.
        switch (quad)
        {
            case 0b0011: return ToByte(1 - at.Y);
            case 0b0101: return ToByte(1 - at.X);
            case 0b1100: return ToByte(at.Y);
            case 0b1010: return ToByte(at.X);
        }
        var isAlone = BitOperations.IsPow2(quad);
        var corner = isAlone ? BitOperations.Log2((uint)quad) : BitOperations.Log2((uint)(~quad & 15));
        var place = (ToFloat(new((corner & 1) != 0 ? p11.X : p00.X, corner >= 2 ? p11.Y : p00.Y)) - w00) / (w11 - w00);
        var value = ToByte(Vector2.Distance(at, place));
        return isAlone ? (byte)(255 - value) : value;
    }

    /// <summary>Turns a share into a byte, along a steep ramp around a half.</summary>
    private static byte ToByte(float value) => (byte)MathF.Round(Math.Clamp((value - 0.5f) * Steepness + Middle, 0, 255));

    private static Vector2 ToFloat(Int2 cell) => new PointH(cell.X, cell.Y).ToFloat2();
}
