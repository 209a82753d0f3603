namespace Kelmora.Mathematics;

public readonly partial struct HexDirections
{
    /// <summary>
    /// Goes through the triangles between cell centres that a ray crosses. Triangle (x, y) lies between rows y and y +
    /// 1 and points up where x + y is even. The ray has no end, so the caller decides when to stop.
    /// </summary>
    public struct TriRayIterator
    {
        // The distance from a triangle's centre to its edges.
        private const float InnerRadius = 0.28867513f;

        /// <summary>Where the ray begins, in cell units.</summary>
        public Vector2 Origin;

        public Vector2 Direction;

        /// <summary>The present triangle.</summary>
        public Int2 Current;

        /// <summary>The centre of the triangle that the last step left.</summary>
        public Vector2 CurrentCentre;

        private int _axis0;
        private Exit _exit1;
        private Exit _exit2;

        /// <summary>Moves to the triangle that contains the origin.</summary>
        public void Initialise()
        {
            _axis0 = GetNearest(Mirrored(Direction));
            _exit1 = CreateExit((_axis0 + 5) % 6);
            _exit2 = CreateExit((_axis0 + 1) % 6);

            var row = Origin.Y / PointH.RowHeight;
            var y = FloorToInt(row);
            var x = y + 2 * FloorToInt(Origin.X - row * 0.5f);
            if ((row - y) * 0.5f + (Origin.X - x * 0.5f) > 1)
                x++;

            Current = new Int2(x, y);
        }

        /// <summary>Goes to the next triangle along the ray.</summary>
        public void Next()
        {
            var (x, y) = Current;
            var pointsUp = ((x + y) & 1) == 0;
            CurrentCentre = new Vector2((x + 1) * 0.5f, (y + (pointsUp ? 0.333f : 0.667f)) * PointH.RowHeight);

            var axis = _axis0;
            if (((x + y + axis) & 1) != 0)
            {
                var way = CurrentCentre - Origin;
                axis = _exit1.GetTime(way) < _exit2.GetTime(way) ? _exit1.Axis : _exit2.Axis;
            }

            Current += GetStep(axis);
        }

        /// <summary>The cells at the present triangle's corners; the second is its tip.</summary>
        public readonly void GetCorners(out PointH c0, out PointH c1, out PointH c2)
        {
            var (x, y) = Current;
            if (((x + y) & 1) == 0)
            {
                c0 = new PointH((x - (y & 1)) / 2, y);
                c1 = new PointH((x + (y & 1)) / 2, y + 1);
                c2 = new PointH(c0.PackedX + 1, y);
            }
            else
            {
                c0 = new PointH((x - ((y + 1) & 1)) / 2, y + 1);
                c1 = new PointH((x + 1 - (y & 1)) / 2, y);
                c2 = new PointH(c0.PackedX + 1, y + 1);
            }
        }

        // The edges of the triangles face the neighbours of a cell, mirrored at the diagonal.
        private static Vector2 Mirrored(Vector2 v) => new(v.Y, v.X);

        private readonly Exit CreateExit(int axis) => new(axis, Mirrored(Get(axis).ToFloat2()), Direction, InnerRadius);

        /// <summary>The step over the edge that faces an axis: sideways, or to the row above or below.</summary>
        private static Int2 GetStep(int axis)
        {
            var (x, y) = Get(axis);
            return y != 0 ? new Int2(y, 0) : new Int2(0, x);
        }

        // Rounds down, except that whole negative numbers become one less. Initialise corrects that.
        private static int FloorToInt(float v) => v < 0 ? (int)v - 1 : (int)v;
    }
}
