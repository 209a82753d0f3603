/*
 * Reads fixed-size values one after another through a BinaryReader; as the bytes carry no names or
 * types, the calls must repeat the order and types of the writing.
 */
using System.IO;
using System.Text;

namespace Kelmora.Foundation;

public sealed class SerialReader(BinaryReader reader) : Serializer
{
    public SerialReader(Stream stream) : this(new BinaryReader(stream, Encoding.UTF8))
    {
    }

    public override bool IsReading => true;

    public override bool Serialize(ref short data)
    {
        // At the end of the stream this throws before the assignment, so data keeps its old value.
        data = reader.ReadInt16();
        return true;
    }

    public override bool Serialize(ref ushort data)
    {
        data = reader.ReadUInt16();
        return true;
    }

    public override bool Serialize(ref int data)
    {
        data = reader.ReadInt32();
        return true;
    }

    public override bool Serialize(ref float data)
    {
        data = reader.ReadSingle();
        return true;
    }

    public override bool Serialize(ref byte data)
    {
        data = reader.ReadByte();
        return true;
    }

    public override bool Serialize(ref sbyte data)
    {
        data = reader.ReadSByte();
        return true;
    }
}
