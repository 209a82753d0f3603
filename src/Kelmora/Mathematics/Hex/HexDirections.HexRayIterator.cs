namespace Kelmora.Mathematics;

public readonly partial struct HexDirections
{
    /// <summary>
    /// Goes through the cells that a ray crosses. The ray has no end, so the caller decides when to stop.
    /// </summary>
    public struct HexRayIterator
    {
        /// <summary>Where the ray begins, in cell units.</summary>
        public readonly Vector2 Origin;

        public readonly Vector2 Direction;

        public PointH Current;

        /// <summary>The centre of the cell that the last step left.</summary>
        public Vector2 CurrentCentre;

        /// <summary>The direction of the last step; -1 before the first.</summary>
        public int LastDirection = -1;

        /// <summary>Where the ray left the last cell, in lengths of <see cref="Direction"/>; -1 before the first step.</summary>
        public float LastDistance = -1;

        private readonly Exit _exit0;
        private readonly Exit _exit1;
        private readonly Exit _exit2;

        public HexRayIterator(Vector2 origin, Vector2 direction)
        {
            Origin = origin;
            Direction = direction;
            Current = PointH.FromFloat(origin);
            CurrentCentre = origin;

            var axis = GetNearest(direction);
            _exit0 = CreateExit(axis, direction);
            _exit1 = CreateExit((axis + 1) % 6, direction);
            _exit2 = CreateExit((axis + 5) % 6, direction);
        }

        /// <summary>Goes to the next cell along the ray.</summary>
        public void Next()
        {
            CurrentCentre = Current.ToFloat2();
            var way = CurrentCentre - Origin;
            var time0 = _exit0.GetTime(way);
            var time1 = _exit1.GetTime(way);
            var time2 = _exit2.GetTime(way);

            (LastDistance, LastDirection) = time0 < time1 && time0 < time2 ? (time0, _exit0.Axis)
                : time1 < time2 ? (time1, _exit1.Axis)
                : (time2, _exit2.Axis);
            Current += Get(LastDirection);
        }

        private static Exit CreateExit(int axis, Vector2 ray) => new(axis, Get(axis).ToFloat2(), ray, 0.5f);
    }
}
