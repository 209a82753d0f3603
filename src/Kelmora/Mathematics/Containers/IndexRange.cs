namespace Kelmora.Mathematics;

/// <summary>A run of slots.</summary>
public readonly record struct IndexRange(int start, int length)
{
    public int end => start + length;
}
