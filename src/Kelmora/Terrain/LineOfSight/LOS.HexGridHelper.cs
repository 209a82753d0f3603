using Kelmora.Mathematics;

namespace Kelmora.Terrain;

public static partial class LOS
{
    /// <summary>Converts between cells and places, and tells how wide a cell looks from afar.</summary>
    public static class HexGridHelper
    {
        private const int RowHeight = 173205;
        private const int TwoRows = 200000;

        /// <summary>The centre of a cell.</summary>
        public static Int2 HGridToPosG(Int2 cell, int scale) =>
            new((int)((long)scale * (2 * cell.X + (cell.Y & 1)) / 2), (int)((long)scale * cell.Y * RowHeight / TwoRows));

        /// <summary>The cell that contains a place.</summary>
        public static Int2 PosGToHGrid(Int2 posG, int scale) => PointH.FromInt(posG, scale).AsVector2Int();

        /// <summary>Roughly the cell of a place: as if the rows weren't shifted.</summary>
        public static Int2 PosGToGridG(Int2 posG, int scaleG) => new(posG.X / scaleG, WorldToGridY(posG.Y) / scaleG);

        public static int GridToWorldY(int dY) => (int)((long)dY * RowHeight / TwoRows);
        public static int WorldToGridY(int dY) => (int)((long)dY * TwoRows / RowHeight);

        /// <summary>The direction in which a cell begins, clockwise, as seen by a viewer; inverted, the one in which it ends.</summary>
        public static ushort GetStartAngle(Int2 pos, Int2 agent, LOSSystem.Sizing sizing, bool invert)
        {
            var scale = sizing.ScaleG;
            int dx = pos.X - agent.X, dy = pos.Y - agent.Y;
            if (Math.Abs((long)dy) * RowHeight < Math.Abs((long)dx) * (TwoRows / 2))
            {
                var half = (int)(((long)scale * RowHeight + 99999) / 100000 + 1) / 2;
                return MathHelper.AngFromDXY(new(dx, invert == dx < 0 ? dy + half : dy - half));
            }
            dx += dy < 0 == invert ? -scale / 2 : scale / 2;
            return MathHelper.AngFromDXY(new(dx, invert == dx < 0 ? dy + scale / 4 : dy - scale / 4));
        }

        public static ushort GetEndAngle(Int2 pos, Int2 agent, LOSSystem.Sizing sizing) => GetStartAngle(pos, agent, sizing, true);
    }
}
