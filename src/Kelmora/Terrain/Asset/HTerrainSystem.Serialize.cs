/*
 * Turns a terrain into a stream and back with one sequence of steps: each serializer call writes
 * the value it is given or yields the stored one, so the order of calls is the format. Serialize2
 * runs the header, the kinds of ground, then heights, cliffs and type cells, after HTerrainData
 * has handled the version. The header comes first because its Size tells how many heights follow.
 * A bad size or count throws, and HTerrainData.Load then builds flat ground from the Size and
 * Scale left behind.
 */
using System.IO;
using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>The stored form of a terrain, read and written by the same steps.</summary>
public partial class HTerrainSystem
{
    /// <summary>
    /// Keeps Size.X * Size.Y at 16,777,216 or less, within int, and each side within its ushort.
    /// </summary>
    private const int MaxStoredSize = 4096;

    /// <summary>The size that is used in place of a damaged one.</summary>
    private const int FallbackSize = 128;

    private const int ScaleBits = 3;

    /// <summary>The bit, beside seven others, that says that more bytes follow.</summary>
    private const int HasMore = 0x80;

    /// <summary>Reads or writes everything that is stored after the version.</summary>
    public void Serialize2(Serializer serializer, int version)
    {
        SerializeHeader(serializer, version);
        SerializeTypes(serializer, version);
        if (serializer.IsReading)
        {
            // A forged size fails here at the end of the stream, before it takes much memory.
            var heights = new NativeList<HeightData.HeightCell>(Math.Min(Size.X * Size.Y, 1 << 16));
            for (var i = 0; i < Size.X * Size.Y; i++)
                heights.Add(new HeightData.HeightCell { Height = serializer.SerializeInline((short)0) });

            // The old cells are given up only once every height is read; a stream that ends early
            // throws before this.
            DisposeMap();
            AllocateMap();
            heights.AsSpan().CopyTo(HeightMap.HeightCells.AsSpan());
            NavMap.Cells.AsSpan().Fill(NavData.Cell.Free);
        }
        else
        {
            foreach (ref var cell in HeightMap.HeightCells)
                serializer.Serialize(ref cell.Height);
        }

        foreach (ref var cell in HeightMap.CliffCells.AsSpan())
            Serialize(serializer, ref cell);

        foreach (ref var cell in HeightMap.TypeCells.AsSpan())
            Serialize(serializer, ref cell);

        if (serializer.IsReading)
            LoadFinalize();
    }

    public void SerializeHeader(Serializer serializer, int version)
    {
        // A raw scale of 8191 shifts down to 0 and is refused; 8192 gives 1, the least that
        // passes.
        if (serializer.IsWriting && (!IsStorable(Width) || !IsStorable(Height) || Scale.RawValue >> (16 - ScaleBits) is < 1 or > byte.MaxValue))
            throw new InvalidOperationException($"A terrain of {Width} x {Height} cells and scale {Scale} cannot be stored.");

        int width = serializer.SerializeInline((ushort)Width);
        int height = serializer.SerializeInline((ushort)Height);
        // A stored width of 5000 becomes 128 here, but the mismatch throws only after Scale is
        // usable too, since HTerrainData.Load falls back on both.
        Size = new Int2(IsStorable(width) ? width : FallbackSize, IsStorable(height) ? height : FallbackSize);
        serializer.SerializeLQ(ref Scale, ScaleBits);
        if (Scale == XReal.Zero)
        {
            Log.Error("[LOAD] A terrain is stored without a scale, 2 is taken", this);
            Scale = 2;
        }

        if (Size != new Int2(width, height))
            throw new InvalidDataException($"A terrain of {width} x {height} cells.");
    }

    public void SerializeTypes(Serializer serializer, int version)
    {
        if (serializer.IsReading)
            AllocateFixed();

        // Drops only the invalid tail: with valid kinds at 0 and 2 the count is 3, and the gap
        // keeps its place.
        var types = TypeData.TerrainTypes.AsSpan();
        var count = types.Length;
        while (count > 0 && !types[count - 1].IsValid)
            count--;

        count = serializer.SerializeInline((byte)count);
        if (count > types.Length)
            throw new InvalidDataException($"A terrain with {count} kinds of ground; {types.Length} fit.");

        for (var i = 0; i < count; i++)
        {
            var name = types[i].Name32;
            serializer.Serialize(ref name);
            types[i] = new TerrainType(i, (TerrainType.Flags)serializer.SerializeInline((ushort)types[i].Type), name);
        }

        types[count..].Fill(TerrainType.Invalid);
    }

    private static bool IsStorable(int size) => size is > 0 and <= MaxStoredSize;

    private static void Serialize(Serializer serializer, ref HeightData.CliffCell cell)
    {
        // Mask 5 with an offset is stored as 0x85 and two more bytes, without one as 0x05 alone.
        // Reading then leaves Offset untouched, so the cell must come in with a zero offset.
        int head = serializer.SerializeInline((byte)((int)cell.MaskTop & ~HasMore | (cell.Offset != Point2B.Zero ? HasMore : 0)));
        cell.MaskTop = (PointH.Directions.Mask)(head & ~HasMore);
        if ((head & HasMore) != 0)
            cell.Offset = new Point2B(serializer.SerializeInline(cell.Offset.X), serializer.SerializeInline(cell.Offset.Y));
    }

    private static void Serialize(Serializer serializer, ref HeightData.TypeCell cell)
    {
        serializer.Serialize(ref cell.Id);
        // Full intensity, 255, costs no byte: a clear top bit stands for it. Flags must be decoded
        // before the rotation, which is stored only if they ask for it.
        int head = serializer.SerializeInline((byte)((int)cell.Flags & ~HasMore | (cell.Intensity != 255 ? HasMore : 0)));
        cell.Flags = (HeightData.TypeFlags)(head & ~HasMore);
        cell.Intensity = (head & HasMore) != 0 ? serializer.SerializeInline(cell.Intensity) : (byte)255;
        if (cell.HasFlag(HeightData.TypeFlags.ManualRotation))
            serializer.Serialize(ref cell.Rotation);
    }
}
