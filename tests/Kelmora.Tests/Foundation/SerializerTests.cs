using System.IO;
using Kelmora.Foundation;

namespace Kelmora.Tests.Foundation;

public sealed class SerializerTests
{
    [Fact]
    public void A_record_is_plain_little_endian_bytes()
    {
        var stream = new MemoryStream();
        var writer = new SerialWriter(stream);
        Assert.Equal((-2, 1f, 200, -1, 65535, 7), Record(writer, -2, 1, 200, -1, 65535, 7));
        writer.Flush();
        Assert.Equal("FEFF0000803FC8FFFFFF07000000", Convert.ToHexString(stream.ToArray()));

        stream.Position = 0;
        var reader = new SerialReader(stream);
        Assert.Equal((-2, 1f, 200, -1, 65535, 7), Record(reader, 0, 0, 0, 0, 0, 0));
        Assert.Throws<EndOfStreamException>(() => reader.SerializeInline((byte)0));
    }

    private static (short, float, byte, sbyte, ushort, int) Record(
        Serializer serializer, short a, float b, byte c, sbyte d, ushort e, int f) =>
        (serializer.SerializeInline(a), serializer.SerializeInline(b), serializer.SerializeInline(c),
            serializer.SerializeInline(d), serializer.SerializeInline(e), serializer.SerializeInline(f));
}
