using System.Buffers.Binary;
using System.IO;
using System.Linq;
using System.Threading;
using ICSharpCode.SharpZipLib.BZip2;

namespace Kelmora.Terrain;

/// <summary>
/// Unpacks a bzip2 stream on all cores. Its blocks stand alone, so each is cut out, given a head and an end of its
/// own, and unpacked by itself. Packing goes the other way, with blocks small enough for every core to have some.
/// </summary>
internal static class PackedBlocks
{
    private const int BlockBytes = 20_000;
    private const int SmallestBlocks = 1;
    private const ulong BlockStart = 0x314159265359;
    private const ulong StreamEnd = 0x177245385090;
    private const int MarkBits = 48;
    private const int CheckBits = 32;
    private const int HeadBytes = 4;

    // The most bytes to unpack, and more than the largest terrain has: a few kilobytes of forged blocks could fill any memory.
    private const int MostBytes = 160 << 20;

    private static readonly bool[] IsWithinMark = FindMiddles();

    /// <summary>Packs bytes into one bzip2 stream that any reader of such streams understands.</summary>
    public static byte[] Pack(ReadOnlySpan<byte> plain)
    {
        var blocks = new List<byte[]>();
        for (var at = 0; at < plain.Length; at += BlockBytes)
        {
            var alone = new MemoryStream();
            using (var stream = new BZip2OutputStream(alone, SmallestBlocks))
                stream.Write(plain.Slice(at, Math.Min(BlockBytes, plain.Length - at)));
            blocks.Add(alone.ToArray());
        }

        var check = 0u;
        var end = HeadBytes * 8L;
        var whole = new byte[blocks.Sum(static block => block.Length) + HeadBytes + (MarkBits + CheckBits) / 8 + 1];
        blocks[0].AsSpan(0, HeadBytes).CopyTo(whole);
        foreach (var block in blocks)
        {
            var blockEnd = FindMarks(block)[^1].Bit;
            for (long bit = HeadBytes * 8; bit < blockEnd; bit += 8)
            {
                var count = (int)Math.Min(8, blockEnd - bit);
                Write(whole, end, Read(block, bit, count), count);
                end += count;
            }
            check = BitOperations.RotateLeft(check, 1) ^ (uint)Read(block, HeadBytes * 8 + MarkBits, CheckBits);
        }
        Write(whole, end, StreamEnd, MarkBits);
        Write(whole, end + MarkBits, check, CheckBits);
        return whole[..(int)((end + MarkBits + CheckBits + 7) / 8)];
    }

    /// <summary>The unpacked bytes, or null when the stream is not a plain row of blocks or holds too much.</summary>
    public static byte[]? Unpack(byte[] packed, int mostBytes = MostBytes)
    {
        var marks = FindMarks(packed);
        if (marks.Count < 3 || marks[^1].IsBlock)
            return null;
        for (var i = 0; i < marks.Count - 1; i++)
            if (!marks[i].IsBlock)
                return null;

        var job = new UnpackJob
        {
            Packed = packed, Marks = marks.ToArray(), Blocks = new MemoryStream[marks.Count - 1], MostBytes = mostBytes, Length = new long[1],
        };
        job.ScheduleBatch(job.Blocks.Length, 1).Complete();
        if (job.Length[0] > mostBytes)
            return null;

        var check = 0u;
        var whole = new MemoryStream(new byte[job.Length[0]], 0, (int)job.Length[0], true, true);
        for (var i = 0; i < job.Blocks.Length; i++)
        {
            check = BitOperations.RotateLeft(check, 1) ^ (uint)Read(packed, marks[i].Bit + MarkBits, CheckBits);
            job.Blocks[i].WriteTo(whole);
        }
        if (check != (uint)Read(packed, marks[^1].Bit + MarkBits, CheckBits))
            throw new InvalidDataException("The blocks do not belong together.");
        return whole.GetBuffer();
    }

    /// <summary>Finds where blocks begin, and where the last one ends. That can be at any bit, so every bit is looked at.</summary>
    private static List<(long Bit, bool IsBlock)> FindMarks(byte[] packed)
    {
        const ulong mask = (1ul << MarkBits) - 1;
        var marks = new List<(long, bool)>();
        var window = 0ul;
        for (var i = HeadBytes; i < packed.Length; i++)
        {
            window = window << 8 | packed[i];
            if (!IsWithinMark[(byte)(window >> 16)])
                continue;

            for (var bit = 7; bit >= 0; bit--)
            {
                var seen = window >> bit & mask;
                if (seen is not (BlockStart or StreamEnd))
                    continue;
                var start = (i + 1L) * 8 - bit - MarkBits;
                if (start >= HeadBytes * 8)
                    marks.Add((start, seen == BlockStart));
            }
        }
        return marks;
    }

    /// <summary>Which bytes can stand in the middle of a mark, whatever bit it starts at: few, so most places are passed at once.</summary>
    private static bool[] FindMiddles()
    {
        var middles = new bool[256];
        for (var bit = 0; bit < 8; bit++)
            middles[(byte)(BlockStart << bit >> 16)] = middles[(byte)(StreamEnd << bit >> 16)] = true;
        return middles;
    }

    /// <summary>Reads up to 56 bits, from any bit on.</summary>
    private static ulong Read(byte[] packed, long bit, int count)
    {
        Span<byte> bytes = stackalloc byte[8];
        var from = packed.AsSpan((int)(bit >> 3));
        from[..Math.Min(8, from.Length)].CopyTo(bytes);
        return BinaryPrimitives.ReadUInt64BigEndian(bytes) << (int)(bit & 7) >> (64 - count);
    }

    /// <summary>Writes bits, from any bit on, where all bits are still 0.</summary>
    private static void Write(byte[] bytes, long bit, ulong value, int count)
    {
        for (var i = count - 1; i >= 0; i--, bit++)
            if ((value >> i & 1) != 0)
                bytes[bit >> 3] |= (byte)(0x80 >> (int)(bit & 7));
    }

    private struct UnpackJob : IJobBatch
    {
        public byte[] Packed;
        public (long Bit, bool IsBlock)[] Marks;
        public MemoryStream[] Blocks;
        public int MostBytes;

        /// <summary>The number of bytes unpacked so far, in one place that all jobs share.</summary>
        public long[] Length;

        public readonly void Execute(int start, int count)
        {
            for (var i = start; i < start + count && Volatile.Read(ref Length[0]) <= MostBytes; i++)
                Blocks[i] = Unpack(Marks[i].Bit, Marks[i + 1].Bit);
        }

        private readonly MemoryStream Unpack(long from, long to)
        {
            var bits = to - from;
            var alone = new byte[HeadBytes + (bits + MarkBits + CheckBits + 7) / 8];
            Packed.AsSpan(0, HeadBytes).CopyTo(alone);
            var shift = (int)(from & 7);
            var source = (int)(from >> 3);
            for (var i = 0; i * 8L < bits; i++)
                alone[HeadBytes + i] = (byte)((Packed[source + i] << 8 | (source + i + 1 < Packed.Length ? Packed[source + i + 1] : 0)) >> (8 - shift));

            // The check of a block is also the check of a stream that holds nothing else.
            var end = HeadBytes * 8 + bits;
            alone[end >> 3] &= (byte)(0xFF00 >> (int)(end & 7));
            Write(alone, end, StreamEnd, MarkBits);
            Write(alone, end + MarkBits, Read(Packed, from + MarkBits, CheckBits), CheckBits);

            using var stream = new BZip2InputStream(new MemoryStream(alone));
            var block = new MemoryStream();
            var part = new byte[1 << 14];
            while (stream.Read(part, 0, part.Length) is > 0 and var count && Interlocked.Add(ref Length[0], count) <= MostBytes)
                block.Write(part, 0, count);
            return block;
        }
    }
}
