using System.Runtime.CompilerServices;
using System.Text;

namespace Kelmora.Engine;

/// <summary>A short name that lives inside a plain record: 32 bytes, 29 of them for UTF-8 text.</summary>
public struct FixedText32 : IEquatable<FixedText32>
{
    /// <summary>The most bytes that a text can have.</summary>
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

    // One more than the text may fill: a zero always follows it.
    [InlineArray(Capacity + 1)]
    private struct Bytes
    {
        private byte _first;
    }
}
