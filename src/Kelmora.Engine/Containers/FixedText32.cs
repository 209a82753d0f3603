using System.Runtime.CompilerServices;
using System.Text;

namespace Kelmora.Engine;

/// <summary>A short text stored within a struct itself: 32 bytes, of which up to 29 hold UTF-8 text.</summary>
public struct FixedText32 : IEquatable<FixedText32>
{
    /// <summary>The most bytes that the text can have in UTF-8.</summary>
    public const int Capacity = 29;

    private ushort _length;
    private Bytes _bytes;

    public FixedText32(string text) : this(Encoding.UTF8.GetBytes(text)) { }

    public FixedText32(ReadOnlySpan<byte> utf8)
    {
        if (utf8.Length > Capacity)
            throw new ArgumentException($"The text has {utf8.Length} bytes; {Capacity} fit.");

        _length = (ushort)utf8.Length;
        utf8.CopyTo(_bytes);
    }

    /// <summary>The length in bytes.</summary>
    public readonly int Length => _length;

    [UnscopedRef]
    public readonly ReadOnlySpan<byte> Utf8 => ((ReadOnlySpan<byte>)_bytes)[.._length];

    public static implicit operator FixedText32(string text) => new(text);

    public static bool operator ==(FixedText32 a, FixedText32 b) => a.Equals(b);

    public static bool operator !=(FixedText32 a, FixedText32 b) => !a.Equals(b);

    public readonly bool Equals(FixedText32 other) => Utf8.SequenceEqual(other.Utf8);

    public override readonly bool Equals(object? obj) => obj is FixedText32 other && Equals(other);

    public override readonly int GetHashCode()
    {
        var hash = new HashCode();
        hash.AddBytes(Utf8);
        return hash.ToHashCode();
    }

    public override readonly string ToString() => Encoding.UTF8.GetString(Utf8);

    // One byte more than the text can have, so that a zero always follows it.
    [InlineArray(Capacity + 1)]
    private struct Bytes
    {
        private byte _first;
    }
}
