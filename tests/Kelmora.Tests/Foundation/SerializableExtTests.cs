using Kelmora.Foundation;

namespace Kelmora.Tests.Foundation;

public sealed class SerializableExtTests
{
    [Theory]
    [InlineData(0, "00")]
    [InlineData(1, "01")]
    [InlineData(-1, "02")]
    [InlineData(2, "03")]
    [InlineData(64, "7F")]
    [InlineData(-64, "8001")]
    [InlineData(int.MaxValue, "FDFFFFFF0F")]
    public void Signed_counts(int value, string bytes)
    {
        var document = Written(bytes, scope => scope.SerializeVariant(ref value));
        var read = 99;
        Assert.True(document.SerializeVariant(ref read));
        Assert.Equal(value, read);
    }

    [Theory]
    [InlineData(0, "00")]
    [InlineData(127, "7F")]
    [InlineData(128, "8001")]
    [InlineData(300, "AC02")]
    [InlineData(ulong.MaxValue, "FFFFFFFFFFFFFFFFFF01")]
    public void Unsigned_counts(ulong value, string bytes)
    {
        var document = Written(bytes, scope => scope.SerializeVariant(ref value));
        ulong read = 99;
        Assert.True(document.SerializeVariant(ref read));
        Assert.Equal(value, read);
    }

    [Theory]
    [InlineData("ab", "E162", "ab")]
    [InlineData("", "00", "")]
    [InlineData(null, "00", "")]
    [InlineData("a\u00e9", "E169", "ai")] // spoils itself, but not the values behind it
    public void Short_texts(string? value, string bytes, string expected)
    {
        var document = Written(bytes + "07", scope =>
        {
            scope.SerializeB128(ref value);
            scope.SerializeInline((byte)7);
        });
        string? read = null;
        Assert.True(document.SerializeB128(ref read));
        Assert.Equal(expected, read);
        Assert.Equal(7, document.SerializeInline((byte)0));
    }

    [Theory]
    [InlineData(0, 0x00, 0)]
    [InlineData(15, 0x0F, 15)]
    [InlineData(31, 0x1F, 31)]
    [InlineData(33, 0x20, 32)]
    [InlineData(100, 0x39, 100)]
    [InlineData(600_000, 0xFF, 507_904)]
    [InlineData(uint.MaxValue, 0xFF, 507_904)]
    public void One_byte_counters(uint value, byte code, uint decoded)
    {
        Assert.Equal(code, SerializableExt.UIntToExp1(value));
        Assert.Equal(decoded, SerializableExt.Exp1ToUInt(code));
    }

    [Theory]
    [InlineData(2047, 0x07FF, 2047)]
    [InlineData(2048, 0x0800, 2048)]
    [InlineData(uint.MaxValue, 0x5BFF, 4_292_870_144)]
    [InlineData(1L << 32, 0x5C00, 1L << 32)]
    public void Two_byte_counters(long value, ushort code, long decoded)
    {
        Assert.Equal(code, SerializableExt.ULongToExp2((ulong)value));
        Assert.Equal((ulong)decoded, SerializableExt.Exp2ToULong(code));
        if (value <= uint.MaxValue)
            Assert.Equal((uint)decoded, SerializableExt.Exp2ToUInt(SerializableExt.UIntToExp2((uint)value)));
    }

    [Fact]
    public void Quantities_and_places_take_their_stored_value_on_both_sides()
    {
        var pos = new Vector3(500, 10, -250);
        var small = 1f;
        var beyond = -3f;
        // 64; -128; 16384, 3277, -8192
        var document = Written("40800040CD0C00E0", scope =>
        {
            scope.SerializeLQ(ref small);
            scope.SerializeLQ(ref beyond);
            scope.SerializeMQ(ref pos);
        });
        Assert.Equal(1.007874f, small);

        float readSmall = 0, readBeyond = 0;
        var readPos = Vector3.Zero;
        document.SerializeLQ(ref readSmall);
        document.SerializeLQ(ref readBeyond);
        Assert.True(document.SerializeMQ(ref readPos));
        Assert.Equal((small, beyond, pos), (readSmall, readBeyond, readPos));
    }

    [Theory]
    [InlineData(90, 0, 90.71f)]
    [InlineData(-90, 40, 269.29f)]
    public void Headings_lose_their_pitch(float yaw, float pitch, float expected)
    {
        var rotation = Quaternion.CreateFromYawPitchRoll(
            float.DegreesToRadians(yaw), float.DegreesToRadians(pitch), 0);
        var given = rotation;
        var document = Written(null, scope => scope.SerializeYaw(ref rotation));
        Assert.Equal(given, rotation);

        Assert.True(document.SerializeYaw(ref rotation));
        var turned = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(expected));
        Assert.Equal(1, Math.Abs(Quaternion.Dot(turned, rotation)), 4);
    }

    [Fact]
    public void An_object_comes_back_to_its_place_in_the_world()
    {
        var parent = new SceneObject("parent");
        parent.Transform.Position = new Vector3(100, 0, 0);
        var placed = new SceneObject("placed", parent).Transform;
        placed.Position = new Vector3(500, 10, 250);
        placed.Rotation = Turn.Euler(30, 180, 0);
        var document = Written(null, scope => scope.Serialize(placed));

        Assert.True(new SceneObject("other").Transform is var other && document.Serialize(other));
        Expect.Less((other.Position - placed.Position).Length(), 0.05f);
        Assert.Equal(0, Turn.Between(other.Rotation, Turn.Euler(0, 181.4f, 0)), 0);
        Assert.False(default(JBScope).Serialize(other));
    }

    [Fact]
    public void A_missing_scope_reads_as_zeros_and_empty_texts()
    {
        var scope = default(JBScope);
        uint count = 3;
        var signed = 3;
        uint counter = 3;
        var text = "x";
        Assert.False(scope.SerializeVariant(ref count) || scope.SerializeVariant(ref signed));
        Assert.False(scope.SerializeB128(ref text));
        scope.SerializeExp2B(ref counter);
        Assert.Equal((0u, 3, 0u, ""), (count, signed, counter, text));
    }

    private static JsonBinaryReader Written(string? bytes, Action<JBScope> content)
    {
        var text = SaveText.Write(document => content(document));
        if (bytes is not null)
        {
            using var raw = SaveText.Read(text);
            var read = Enumerable.Range(0, raw.GetRemainingBytes()).Select(_ => raw.SerializeInline((byte)0));
            Assert.Equal(bytes, Convert.ToHexString(read.ToArray()));
        }

        return SaveText.Read(text);
    }
}
