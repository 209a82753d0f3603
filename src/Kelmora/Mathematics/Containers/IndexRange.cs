namespace Kelmora.Mathematics;

/// <summary>A run of neighbouring slots.</summary>
public readonly record struct IndexRange(int start, int length)
{
    public int end => start + length;
}
