namespace Kelmora.Terrain;

public partial class LOSSystem
{
    /// <summary>
    /// A wall or a house that is not part of the ground: a turned rectangle by its middle and its two half-axes, and how
    /// high it reaches. Two are equal when their ids are.
    /// </summary>
    public struct HeightBlocker : IEquatable<HeightBlocker>
    {
        // A thinner wall would have gaps between the middles of the cells.
        private const int LeastHalf = 22;

        /// <summary>The id; 0 while the wall is not registered.</summary>
        public int Id;
        public Int2 PositionG;
        public Int2 XDimensionG;
        public Int2 ZDimensionG;

        /// <summary>The height of the top of the wall in the world.</summary>
        public short HeightG;

        public readonly bool Equals(HeightBlocker other) => Id == other.Id;
        public override readonly bool Equals(object? obj) => obj is HeightBlocker other && Equals(other);
        public override readonly int GetHashCode() => Id;

        /// <summary>The wall as it counts: at least thick enough to hide something.</summary>
        internal readonly HeightBlocker Thickened() => this with
        {
            XDimensionG = Thicken(XDimensionG, new(ZDimensionG.Y, -ZDimensionG.X)),
            ZDimensionG = Thicken(ZDimensionG, new(-XDimensionG.Y, XDimensionG.X)),
        };

        /// <summary>The first and last cell of the rectangle around the wall, both included.</summary>
        internal readonly (Int2 First, Int2 Last) GetCells(int scaleG)
        {
            var extent = new Int2(Math.Abs(XDimensionG.X) + Math.Abs(ZDimensionG.X), Math.Abs(XDimensionG.Y) + Math.Abs(ZDimensionG.Y));
            return (LOS.HexGridHelper.PosGToHGrid(PositionG - extent, scaleG), LOS.HexGridHelper.PosGToHGrid(PositionG + extent, scaleG));
        }

        internal readonly bool Covers(Int2 placeG)
        {
            var delta = placeG - PositionG;
            return Math.Abs(Dot(delta, XDimensionG)) <= Dot(XDimensionG, XDimensionG)
                && Math.Abs(Dot(delta, ZDimensionG)) <= Dot(ZDimensionG, ZDimensionG);
        }

        private static Int2 Thicken(Int2 axis, Int2 instead)
        {
            if (Dot(axis, axis) >= LeastHalf * LeastHalf)
                return axis;
            Vector2 way = axis != default ? axis : instead != default ? instead : new Int2(1, 0);
            way *= LeastHalf / way.Length();
            return new((int)MathF.Round(way.X), (int)MathF.Round(way.Y));
        }

        private static long Dot(Int2 a, Int2 b) => (long)a.X * b.X + (long)a.Y * b.Y;
    }
}
