namespace Kelmora.Terrain;

public static partial class LOS
{
    /// <summary>Tells how wide an upright rectangle looks from afar.</summary>
    public static class QuadGridHelper
    {
        /// <summary>
        /// The direction in which the rectangle begins, clockwise, as seen from (0, 0); inverted, the one in which it ends.
        /// </summary>
        public static ushort GetStartAngleMinMax(Int2 minV, Int2 maxV, bool invert)
        {
            var sideY = invert == minV.X + maxV.X < 0 ? maxV.Y : minV.Y;
            var x = sideY <= 0 != invert ? maxV.X : minV.X;
            var sideX = invert == minV.Y + maxV.Y < 0 ? minV.X : maxV.X;
            var y = sideX <= 0 != invert ? minV.Y : maxV.Y;
            return MathHelper.AngFromDXY(new(x, y));
        }
    }
}
