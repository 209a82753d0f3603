using static Kelmora.Terrain.LOS;

namespace Kelmora.Terrain;

public partial class LOSSystem
{
    /// <summary>A viewer as the jobs use him: his place on the map, and how far and how high he sees.</summary>
    internal readonly struct Viewer
    {
        public readonly Int2 Place;
        public readonly Int2 Cell;

        /// <summary>The distance from which on the viewer sees nothing, and the one up to which he sees everything.</summary>
        public readonly int Reach, Core;
        public readonly int Reach2, Core2;
        public readonly int Top;

        private readonly Sizing _sizing;
        private readonly Int2 _obstruction;

        public Viewer(in Agent.LOSData agent, Int2 origin, Int2 obstruction, Sizing sizing)
        {
            _sizing = sizing;
            _obstruction = obstruction;
            Place = agent.PositionG - origin;
            Cell = HexGridHelper.PosGToHGrid(Place, sizing.ScaleG);
            Reach = agent.RangeG + RangeSpread;
            Core = agent.RangeG - RangeSpread;
            Reach2 = Reach * Reach;
            Core2 = Core * Core;
            Top = agent.TopAltitudeG;
        }

        /// <summary>The squared distance to the middle of a cell.</summary>
        public int GetDistance2(Int2 cell) => MathHelper.GetDistance2(HexGridHelper.HGridToPosG(cell, _sizing.ScaleG), Place);

        /// <summary>Whether a cell that may hide others is near enough to matter.</summary>
        public bool IsInReach(Int2 cell) => MathHelper.GetDistance2(HexGridHelper.HGridToPosG(cell, _sizing.ScaleG) + _obstruction, Place) < Reach2;

        /// <summary>The directions that a cell covers which may hide others.</summary>
        public Sector GetOccluder(Int2 cell) => GetSector(HexGridHelper.HGridToPosG(cell, _sizing.ScaleG) + _obstruction);

        /// <summary>Reduces a value with the distance, between where the viewer sees everything and where he sees nothing.</summary>
        public int Fade(int value, int distance2) =>
            distance2 <= Core2 ? value : (Reach - SqrtFastI((uint)distance2)) * value / (2 * RangeSpread);

        /// <summary>The directions that a cell with its middle at a place covers.</summary>
        public Sector GetSector(Int2 place) => new(
            HexGridHelper.GetStartAngle(place, Place, _sizing, false), HexGridHelper.GetStartAngle(place, Place, _sizing, true),
            MathHelper.GetDistance2(place, Place));
    }

    /// <summary>The directions that a cell covers, clockwise from start to end, and its squared distance.</summary>
    internal readonly record struct Sector(ushort Start, ushort End, int Distance2)
    {
        public ushort Width => (ushort)(End - Start);

        public bool Contains(ushort angle) => MathHelper.IsAngleBetween(angle, Start, End);
        public bool Overlaps(Sector other) => MathHelper.IsAngleOverlap(Start, End, other.Start, other.End);
    }
}
