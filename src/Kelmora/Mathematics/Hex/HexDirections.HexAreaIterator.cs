namespace Kelmora.Mathematics;

public readonly partial struct HexDirections
{
    /// <summary>Every cell within some steps of a centre, ring by ring from the outermost inwards, the centre last.</summary>
    public struct HexAreaIterator(PointH centre, int size)
    {
        public PointH Centre = centre;

        /// <summary>The steps from the centre to <see cref="Current"/>; -1 after the last cell.</summary>
        public int Spread = size;

        public int Direction = -1;

        /// <summary>The steps taken in the present direction.</summary>
        public int Edge;

        public PointH Current = centre + HexDirections.Get(4) * size;

        public readonly bool IsValid => Spread >= 0;

        public readonly PointH Get() => Current;

        public bool Next()
        {
            if (Direction == -1)
            {
                Direction = 0;
                return true;
            }

            if (Spread <= 0)
            {
                Spread = -1;
                return false;
            }

            Current += HexDirections.Get(Direction);
            if (++Edge < Spread)
                return true;

            Edge = 0;
            if (++Direction > 5)
            {
                Direction = 0;
                Spread--;
                Current = new PointH(Current.PackedX + 1, Current.PackedY);
            }

            return true;
        }
    }
}
