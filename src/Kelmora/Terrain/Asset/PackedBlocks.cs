using System.Buffers.Binary;
using System.IO;
using System.Numerics;
using ICSharpCode.SharpZipLib.BZip2;

namespace Kelmora.Terrain;

/// <summary>
/// Unpacks a bzip2 stream on all cores. Its blocks stand alone, so each is cut out, given a head and an end of its
/// own, and unpacked by itself.
/// </summary>
internal static class PackedBlocks
{
    private const ulong BlockStart = 0x314159265359;
    private const ulong StreamEnd = 0x177245385090;
    private const int MarkBits = 48;
    private const int CheckBits = 32;
    private const int HeadBytes = 4;

    // More than the largest terrain has; whoever forged more is read as slowly as he likes.
    private const int MostBlocks = 600;

    /// <summary>The unpacked bytes, or null when the stream is not a plain row of blocks.</summary>
    public static byte[]? Unpack(byte[] packed)
    {
        var marks = FindMarks(packed);
        if (marks.Count is < 3 or > MostBlocks || marks[^1].IsBlock)
            return null;
        for (var i = 0; i < marks.Count - 1; i++)
            if (!marks[i].IsBlock)
                return null;

        var job = new UnpackJob { Packed = packed, Marks = marks.ToArray(), Blocks = new byte[marks.Count - 1][] };
        job.ScheduleBatch(job.Blocks.Length, 1).Complete();

        var check = 0u;
        var length = 0;
        for (var i = 0; i < job.Blocks.Length; i++)
        {
            check = BitOperations.RotateLeft(check, 1) ^ (uint)Read(packed, marks[i].Bit + MarkBits, CheckBits);
            length += job.Blocks[i].Length;
        }
        if (check != (uint)Read(packed, marks[^1].Bit + MarkBits, CheckBits))
            throw new InvalidDataException("The blocks do not belong together.");

        var whole = new byte[length];
        var at = 0;
        foreach (var block in job.Blocks)
        {
            block.CopyTo(whole, at);
            at += block.Length;
        }
        return whole;
    }

    /// <summary>Blocks start at any bit, so every bit is looked at.</summary>
    private static List<(long Bit, bool IsBlock)> FindMarks(byte[] packed)
    {
        const ulong mask = (1ul << MarkBits) - 1;
        var marks = new List<(long, bool)>();
        var window = 0ul;
        for (var i = HeadBytes; i < packed.Length; i++)
        {
            window = window << 8 | packed[i];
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

    /// <summary>Up to 56 bits from any bit on.</summary>
    private static ulong Read(byte[] packed, long bit, int count)
    {
        Span<byte> bytes = stackalloc byte[8];
        var from = packed.AsSpan((int)(bit >> 3));
        from[..Math.Min(8, from.Length)].CopyTo(bytes);
        return BinaryPrimitives.ReadUInt64BigEndian(bytes) << (int)(bit & 7) >> (64 - count);
    }

    private struct UnpackJob : IJobBatch
    {
        public byte[] Packed;
        public (long Bit, bool IsBlock)[] Marks;
        public byte[][] Blocks;

        public readonly void Execute(int start, int count)
        {
            for (var i = start; i < start + count; i++)
                Blocks[i] = Unpack(Marks[i].Bit, Marks[i + 1].Bit);
        }

        private readonly byte[] Unpack(long from, long to)
        {
            var bits = to - from;
            var alone = new byte[HeadBytes + (bits + MarkBits + CheckBits + 7) / 8];
            Packed.AsSpan(0, HeadBytes).CopyTo(alone);
            var shift = (int)(from & 7);
            var source = (int)(from >> 3);
            for (var i = 0; i * 8L < bits; i++)
                alone[HeadBytes + i] = (byte)((Packed[source + i] << 8 | (source + i + 1 < Packed.Length ? Packed[source + i + 1] : 0)) >> (8 - shift));

            // The block's own check is the check of a stream that holds nothing else.
            var end = HeadBytes * 8 + bits;
            alone[end >> 3] &= (byte)(0xFF00 >> (int)(end & 7));
            Write(alone, end, StreamEnd, MarkBits);
            Write(alone, end + MarkBits, Read(Packed, from + MarkBits, CheckBits), CheckBits);

            using var stream = new BZip2InputStream(new MemoryStream(alone));
            using var block = new MemoryStream();
            stream.CopyTo(block);
            return block.ToArray();
        }

        private static void Write(byte[] bytes, long bit, ulong value, int count)
        {
            for (var i = count - 1; i >= 0; i--, bit++)
                if ((value >> i & 1) != 0)
                    bytes[bit >> 3] |= (byte)(0x80 >> (int)(bit & 7));
        }
    }
}
