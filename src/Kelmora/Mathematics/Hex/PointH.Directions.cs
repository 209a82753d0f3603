namespace Kelmora.Mathematics;

public readonly partial record struct PointH
{
    /// <summary>
    /// The six neighbours, clockwise from the upper right. Offsets are those from a cell in an even row.
    /// </summary>
    public static class Directions
    {
        public const int Length = 6;

        public static readonly PointH[] Points = [new(0, 1), new(1, 0), new(0, -1), new(-1, -1), new(-1, 0), new(-1, 1)];

        /// <summary>The way from a cell's centre to that of each neighbour.</summary>
        public static readonly XVector2[] Vectors = Array.ConvertAll(Points, point => point.ToVector2());

        /// <summary>A set of neighbours.</summary>
        [Flags]
        public enum Mask : byte
        {
            RightUp = 1,
            Right = 2,
            RightDown = 4,
            LeftDown = 8,
            Left = 16,
            LeftUp = 32,
        }
    }
}
