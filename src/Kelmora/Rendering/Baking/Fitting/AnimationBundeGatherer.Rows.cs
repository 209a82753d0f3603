/*
 * Reorders the rows of a texture so that each block of four rows holds similar colours.
 * OptimiseTextureRows starts with the rows in their given order and lets ImproveRows swap pairs as
 * long as that lowers the error from GetBlockRowError. Only the list changes during the search;
 * MoveRows moves the pixels once at the end. The list changes its meaning on the way, from the row
 * at each place to the place of each row, which is what GetBoneUV expects.
 */
namespace Kelmora.Rendering;

partial class AnimationBundeGatherer
{
    private const int Block = 4;
    private const int MostPasses = 101;

    /// <summary>
    /// Expects components between 0 and 1, and drops the fraction: 0.5 becomes 127.
    /// </summary>
    public static Color32 PackNFToByte(Vector3 v) => new((byte)(int)(255 * v.X), (byte)(int)(255 * v.Y), (byte)(int)(255 * v.Z));

    public static float Difference(Color32 a, Color32 b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G) + Math.Abs(a.B - b.B) + Math.Abs(a.A - b.A);

    /// <summary>How different the four rows of a block are.</summary>
    public static float GetBlockRowError(ReadOnlySpan<int> boneremap, int y, ReadOnlySpan<Color32> pixels, int width)
    {
        // Any row of a block gives the same result: for y = 6, first is 4 and places 4 to 7 are
        // measured. Here boneremap holds the row at each place.
        var first = y / Block * Block;
        var error = 0f;
        for (var x = 0; x < width; x++)
        {
            var sum = default(Int4);
            for (var i = 0; i < Block; i++)
                sum += ToInt4(pixels[boneremap[first + i] * width + x]);
            // In whole numbers, so a fraction is dropped. A channel with 10, 10, 20, 20 has the
            // mean 15 and adds 4 * 25 = 100.
            var mean = sum / Block;
            for (var i = 0; i < Block; i++)
                error += (mean - ToInt4(pixels[boneremap[first + i] * width + x])).LengthSquared;
        }
        return error;
    }

    /// <summary>Puts similar rows next to each other, which compresses better. Fills the new place of each row.</summary>
    public static void OptimiseTextureRows(Span<Color32> pixels, int[] boneremap, int width)
    {
        var count = boneremap.Length;
        for (var i = 0; i < count; i++)
            boneremap[i] = i;
        // Rows that don't fill whole blocks can't be measured.
        if (width < Block || count < Block || count % Block != 0)
            return;
        // A swap can make others worthwhile, so passes repeat until one finds nothing or the limit
        // is reached.
        for (var pass = 0; pass < MostPasses && ImproveRows(pixels, boneremap, width); pass++)
        {
        }
        // So far the list held the row at each place. Callers need the place of each row.
        var rows = (int[])boneremap.Clone();
        // For example, rows 2, 0, 1, 3 become places 1, 2, 0, 3.
        for (var place = 0; place < count; place++)
            boneremap[rows[place]] = place;
        MoveRows(pixels, boneremap, width);
    }

    private static bool ImproveRows(ReadOnlySpan<Color32> pixels, int[] rows, int width)
    {
        var improved = false;
        for (var y = 0; y < rows.Length; y++)
        {
            var here = GetBlockRowError(rows, y, pixels, width);
            // Starting at 0 accepts only swaps that lower the error, so equal ones can't keep the
            // passes going.
            var (best, least) = (-1, 0f);
            for (var other = y + 1; other < rows.Length; other++)
            {
                // Swapping rows within a block changes nothing.
                if (other / Block == y / Block)
                    continue;
                var there = GetBlockRowError(rows, other, pixels, width);
                (rows[y], rows[other]) = (rows[other], rows[y]);
                // A swap affects just these two blocks, so comparing them before and after is
                // enough. The trial is undone at once.
                var change = GetBlockRowError(rows, y, pixels, width) + GetBlockRowError(rows, other, pixels, width) - here - there;
                (rows[y], rows[other]) = (rows[other], rows[y]);
                if (change < least)
                    (best, least) = (other, change);
            }
            if (best < 0)
                continue;
            (rows[y], rows[best]) = (rows[best], rows[y]);
            improved = true;
        }
        return improved;
    }

    private static void MoveRows(Span<Color32> pixels, int[] rows, int width)
    {
        // Without a copy, a row could be overwritten before it was moved.
        var before = pixels.ToArray();
        for (var row = 0; row < rows.Length; row++)
            before.AsSpan(row * width, width).CopyTo(pixels[(rows[row] * width)..]);
    }

    /// <summary>
    /// Holds sums and negative differences of colours, which don't fit into bytes.
    /// </summary>
    public readonly record struct Int4(int X, int Y, int Z, int W)
    {
        public int LengthSquared => X * X + Y * Y + Z * Z + W * W;

        public static Int4 operator +(Int4 a, Int4 b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z, a.W + b.W);
        public static Int4 operator -(Int4 a, Int4 b) => new(a.X - b.X, a.Y - b.Y, a.Z - b.Z, a.W - b.W);
        public static Int4 operator /(Int4 a, int by) => new(a.X / by, a.Y / by, a.Z / by, a.W / by);
    }

    public static Int4 ToInt4(Color32 c) => new(c.R, c.G, c.B, c.A);
    public static Color32 ToColor32(Int4 c) => new((byte)c.X, (byte)c.Y, (byte)c.Z, (byte)c.W);
}
