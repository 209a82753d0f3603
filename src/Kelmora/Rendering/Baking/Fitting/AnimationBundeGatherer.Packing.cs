namespace Kelmora.Rendering;

// Other ways to pack values, for textures that are compressed in blocks.
partial class AnimationBundeGatherer
{
    /// <summary>Packs four numbers between -1 and 1 into one byte each, the first in the highest byte.</summary>
    public static uint PackAsUInt(Vector4 v) =>
        Pack(v.X, 127.5f, 128, 255) << 24 | Pack(v.Y, 127.5f, 128, 255) << 16 | Pack(v.Z, 127.5f, 128, 255) << 8 | Pack(v.W, 127.5f, 128, 255);

    /// <summary>Packs three numbers into ten bits each, and the last one into the two highest bits.</summary>
    public static uint PackAsUInt10_2(Vector4 v) =>
        Pack(v.W, 1.5f, 2, 3) << 30 | Pack(v.X, 512.5f, 513, 1023) << 20 | Pack(v.Y, 512.5f, 513, 1023) << 10 | Pack(v.Z, 512.5f, 513, 1023);

    public static Int4 ColorMin(Int4 a, Color32 b) => new(Math.Min(a.X, b.R), Math.Min(a.Y, b.G), Math.Min(a.Z, b.B), Math.Min(a.W, b.A));
    public static Int4 ColorMax(Int4 a, Color32 b) => new(Math.Max(a.X, b.R), Math.Max(a.Y, b.G), Math.Max(a.Z, b.B), Math.Max(a.W, b.A));

    /// <summary>The error when a colour is stored as one of four steps between two others.</summary>
    public static int ColorError4(Color32 color, Int4 min, Int4 max)
    {
        var c = ToInt4(color);
        return (Error(c.X, min.X, max.X) + Error(c.Y, min.Y, max.Y) + Error(c.Z, min.Z, max.Z) + Error(c.W, min.W, max.W)) / 4;

        static int Error(int value, int low, int high)
        {
            var (a, d) = (4 * (value - low), Math.Max(high - low, 4));
            return Math.Abs(a - d * (int)MathF.Round(a / (float)d));
        }
    }

    /// <summary>The error of a row, in which each block of four columns has its own two colours.</summary>
    public static int ScoreRow(ReadOnlySpan<Color32> row, ReadOnlySpan<(Int4 Min, Int4 Max)> blocks)
    {
        var score = 0;
        for (var x = 0; x < row.Length; x++)
            score += ColorError4(row[x], blocks[x / Block].Min, blocks[x / Block].Max);
        return score;
    }

    /// <summary>The number of orders in which the rows can be put.</summary>
    public static int GetPermutationCount(int[] boneremap)
    {
        var count = 1;
        for (var i = 2; i <= boneremap.Length; i++)
            count = unchecked(count * i);
        return count;
    }

    /// <summary>Splits the number of an order into its digits.</summary>
    public static void InitialisePermutation(int[] boneremap, int n, int f)
    {
        for (var i = 0; i < boneremap.Length; i++)
        {
            f /= boneremap.Length;
            var a = f == 0 ? 0 : n / f;
            boneremap[i] = a;
            n -= a * f;
        }
    }

    private static uint Pack(float value, float scale, float offset, float most)
    {
        var packed = MathF.Truncate(value * scale + offset);
        return (uint)(packed < most ? MathF.Max(packed, 0) : most);
    }
}
