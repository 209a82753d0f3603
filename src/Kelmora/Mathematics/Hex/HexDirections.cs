namespace Kelmora.Mathematics;

/// <summary>The ways from cell to cell: the six neighbours, and walks over areas and along rays.</summary>
public readonly partial struct HexDirections
{
    public static readonly HexDirections Directions = default;

    public PointH this[int index] => Get(index);

    /// <summary>The offset to a neighbour, clockwise from the upper right, written for an even row.</summary>
    public static PointH Get(int index) => index < 3 ? new PointH(index & 1, 1 - index) : new PointH(-1, index - 4);
}
