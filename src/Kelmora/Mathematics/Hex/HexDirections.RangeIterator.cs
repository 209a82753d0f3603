namespace Kelmora.Mathematics;

public readonly partial struct HexDirections
{
    /// <summary>
    /// Goes through the cells around a circle, row by row, so that jobs can share the rows. Some of the cells lie
    /// outside the circle, so the caller has to check the distance.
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

        /// <summary>The number of rows; 0 or less when there are none.</summary>
        public readonly int IterationCount1 => Max.Y - Min.Y + 1;

        /// <summary>The smallest number of rows to give to one batch of a job, for a number of rows in all.</summary>
        public static int GetBatchCount(int itC) => itC < 8 ? 4 : itC < 12 ? 3 : 1;

        /// <summary>Moves to just before the first cell of a row.</summary>
        public void SetIterator1(int y)
        {
            var half = RadiusF * 1.4142135f - MathF.Abs(y * PointH.RowHeight - CentreF.Y);
            half = half < RadiusF ? half : RadiusF;
            XRange = new Int2(Math.Max(Min.X, (int)(CentreF.X - half)), Math.Min(Max.X, (int)(CentreF.X + half)));
            Current = new PointH(XRange.X - 1, y);
        }

        /// <summary>Moves to the next cell of the row; returns false at its end.</summary>
        public bool Next2()
        {
            Current = new PointH(Current.PackedX + 1, Current.PackedY);
            return Current.PackedX <= XRange.Y;
        }
    }
}
