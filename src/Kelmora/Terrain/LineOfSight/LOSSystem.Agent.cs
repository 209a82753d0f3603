namespace Kelmora.Terrain;

public partial class LOSSystem
{
    /// <summary>Whoever opens the fog around it for its side.</summary>
    public record struct Agent(Agent.LOSData Data, int Team)
    {
        /// <summary>Where it stands, how far it sees, how high the ground is under it and its eyes above that.</summary>
        public record struct LOSData(Int2 PositionG, ushort RangeG, short AltitudeG, byte HeightG)
        {
            public readonly short TopAltitudeG => (short)(AltitudeG + HeightG);
        }
    }
}
