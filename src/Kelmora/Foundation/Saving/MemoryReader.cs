using System.IO;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Kelmora.Foundation;

/// <summary>
/// Reads records from an array of bytes, several times as fast as a <see cref="SerialReader"/>
/// reads them from a stream.
/// </summary>
public sealed class MemoryReader(byte[] bytes) : Serializer
{
    private int _next;

    public override bool IsReading => true;

    public override bool Serialize(ref short data) => Take(ref data);
    public override bool Serialize(ref ushort data) => Take(ref data);
    public override bool Serialize(ref int data) => Take(ref data);
    public override bool Serialize(ref float data) => Take(ref data);
    public override bool Serialize(ref byte data) => Take(ref data);
    public override bool Serialize(ref sbyte data) => Take(ref data);

    private bool Take<T>(ref T data) where T : unmanaged
    {
        if (bytes.Length - _next < Unsafe.SizeOf<T>())
            throw new EndOfStreamException();
        data = MemoryMarshal.Read<T>(bytes.AsSpan(_next));
        _next += Unsafe.SizeOf<T>();
        return true;
    }
}
