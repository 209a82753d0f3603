using System.Buffers.Binary;
using System.IO;

namespace Kelmora.Foundation;

/// <summary>Reads records that lie in memory as a whole, several times as fast as from a stream.</summary>
public sealed class MemoryReader(byte[] bytes) : Serializer
{
    private int _next;

    public override bool IsReading => true;

    public override bool Serialize(ref short data)
    {
        data = BinaryPrimitives.ReadInt16LittleEndian(Take(sizeof(short)));
        return true;
    }

    public override bool Serialize(ref ushort data)
    {
        data = BinaryPrimitives.ReadUInt16LittleEndian(Take(sizeof(ushort)));
        return true;
    }

    public override bool Serialize(ref int data)
    {
        data = BinaryPrimitives.ReadInt32LittleEndian(Take(sizeof(int)));
        return true;
    }

    public override bool Serialize(ref float data)
    {
        data = BinaryPrimitives.ReadSingleLittleEndian(Take(sizeof(float)));
        return true;
    }

    public override bool Serialize(ref byte data)
    {
        data = Take(1)[0];
        return true;
    }

    public override bool Serialize(ref sbyte data)
    {
        data = (sbyte)Take(1)[0];
        return true;
    }

    private ReadOnlySpan<byte> Take(int count)
    {
        if (bytes.Length - _next < count)
            throw new EndOfStreamException();
        _next += count;
        return bytes.AsSpan(_next - count, count);
    }
}
