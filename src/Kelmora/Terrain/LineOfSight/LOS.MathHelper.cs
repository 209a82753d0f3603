namespace Kelmora.Terrain;

public static partial class LOS
{
    /// <summary>
    /// Directions as 16-bit numbers that grow clockwise from the west by 8191 an eighth of a turn. A turn is 8 short of
    /// 65536, which does no harm, since only differences are compared.
    /// </summary>
    public static class MathHelper
    {
        private const int Eighth = 8191;

        public static ushort AngFromDXY(Int2 delta)
        {
            var (dx, dy) = delta;
            if (dx > dy)
                return (ushort)(dx > -dy ? 4 * Eighth - Eighth * dy / dx : 6 * Eighth + Eighth * dx / dy);
            if (-dx > dy)
                return (ushort)-(Eighth * dy / dx);
            return (ushort)(dy == 0 ? 0 : 2 * Eighth + Eighth * dx / dy);
        }

        /// <summary>Whether two clockwise spans share a direction.</summary>
        public static bool IsAngleOverlap(ushort aS, ushort aE, ushort bS, ushort bE) => (ushort)(bS - aE - 1) >= (ushort)(bE - aS);

        public static bool IsAngleBetween(ushort angle, ushort osang, ushort oeang) => (ushort)(angle - osang) <= (ushort)(oeang - osang);

        /// <summary>The square of a distance.</summary>
        public static int GetDistance2(Int2 pos, Int2 agent)
        {
            var delta = pos - agent;
            return delta.X * delta.X + delta.Y * delta.Y;
        }
    }
}
