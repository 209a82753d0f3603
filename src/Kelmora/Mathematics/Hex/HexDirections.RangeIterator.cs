namespace Kelmora.Mathematics;

public readonly partial struct HexDirections
{
    /// <summary>
    /// The cells around a circle, row by row, so that rows can be shared among jobs. It yields the octagon around the
    /// circle; callers test the distance.
    /// </summary>
    public struct RangeIterator
    {
        public Int2 Min;
        public Int2 Max;
        public Vector2 CentreF;
        public float RadiusF;
        public PointH Current;

        /// <summary>The first and last column of the present row.</summary>
        public Int2 XRange;

        public RangeIterator(Vector2 centre, float radius, RectInt rectangle)
        {
            CentreF = centre;
            RadiusF = radius;
            Min = new Int2(rectangle.X, Math.Max(rectangle.Y, (int)((centre.Y + 0.5f - radius) / PointH.RowHeight)));
            Max = new Int2(rectangle.XMax - 1, Math.Min(rectangle.YMax - 1, (int)((centre.Y + 0.5f + radius) / PointH.RowHeight)));
            Current = new PointH(0, Min.Y - 1);
        }

        /// <summary>The number of rows; none when it is not above 0.</summary>
        public readonly int IterationCount1 => Max.Y - Min.Y + 1;

        /// <summary>The least number of rows that is worth a batch of its own.</summary>
        public static int GetBatchCount(int itC) => itC < 8 ? 4 : itC < 12 ? 3 : 1;

        /// <summary>Goes before the first cell of a row.</summary>
        public void SetIterator1(int y)
        {
            float half = RadiusF * 1.4142135f - MathF.Abs(y * PointH.RowHeight - CentreF.Y);
            half = half < RadiusF ? half : RadiusF;
            XRange = new Int2(Math.Max(Min.X, (int)(CentreF.X - half)), Math.Min(Max.X, (int)(CentreF.X + half)));
            Current = new PointH(XRange.X - 1, y);
        }

        /// <summary>Goes to the next cell of the row.</summary>
        public bool Next2()
        {
            Current = new PointH(Current.PackedX + 1, Current.PackedY);
            return Current.PackedX <= XRange.Y;
        }
    }
}
