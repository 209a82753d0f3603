using System.IO;
using System.Text;

namespace Kelmora.Foundation;

public sealed class SerialWriter(BinaryWriter writer) : Serializer
{
    public SerialWriter(Stream stream) : this(new BinaryWriter(stream, Encoding.UTF8))
    {
    }

    public override bool IsReading => false;

    public void Flush() => writer.Flush();

    public override bool Serialize(ref short data)
    {
        writer.Write(data);
        return false;
    }

    public override bool Serialize(ref ushort data)
    {
        writer.Write(data);
        return false;
    }

    public override bool Serialize(ref int data)
    {
        writer.Write(data);
        return false;
    }

    public override bool Serialize(ref float data)
    {
        writer.Write(data);
        return false;
    }

    public override bool Serialize(ref byte data)
    {
        writer.Write(data);
        return false;
    }

    public override bool Serialize(ref sbyte data)
    {
        writer.Write(data);
        return false;
    }
}
