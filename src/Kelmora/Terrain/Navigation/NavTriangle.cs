namespace Kelmora.Terrain;

/// <summary>Three neighbouring cells, and how much each of them counts at a place between them.</summary>
/// <param name="A">The corner from which the shares count.</param>
/// <param name="B">The next cell of its row.</param>
/// <param name="C">The cell in the other row.</param>
/// <param name="ShareB">How much of B counts at the place.</param>
/// <param name="ShareC">How much of C counts at the place.</param>
/// <param name="Side">1 when the triangle points up the land, -1 when it points down.</param>
internal readonly record struct NavTriangle(int A, int B, int C, float ShareB, float ShareC, int Side)
{
    public float Blend(float[] values) => Blend(values[A], values[B], values[C]);

    public float Blend(float a, float b, float c) => a + (b - a) * ShareB + (c - a) * ShareC;

    /// <summary>How much the values grow over one column and over one row.</summary>
    public (float Column, float Row) GetSlopes(float[] values) =>
        ((values[B] - values[A]) * Side, (values[C] - values[A]) * Side);
}
