/*
 * Writes fixed-size values as bare bytes through a BinaryWriter, so whoever reads them must ask
 * for the same types in the same order.
 */
using System.IO;
using System.Runtime.InteropServices;
using System.Text;

namespace Kelmora.Foundation;

public sealed class SerialWriter(BinaryWriter writer) : Serializer
{
    public SerialWriter(Stream stream) : this(new BinaryWriter(stream, Encoding.UTF8))
    {
    }

    public override bool IsReading => false;

    public void Flush() => writer.Flush();

    public override bool Serialize(ref short data) => Put(ref data);
    public override bool Serialize(ref ushort data) => Put(ref data);
    public override bool Serialize(ref int data) => Put(ref data);
    public override bool Serialize(ref float data) => Put(ref data);
    public override bool Serialize(ref byte data) => Put(ref data);
    public override bool Serialize(ref sbyte data) => Put(ref data);

    private bool Put<T>(ref T data) where T : unmanaged
    {
        // The span views the variable's own memory, so a short gives two bytes in the machine's
        // byte order. False means that nothing was read.
        writer.Write(MemoryMarshal.AsBytes(new ReadOnlySpan<T>(in data)));
        return false;
    }
}
