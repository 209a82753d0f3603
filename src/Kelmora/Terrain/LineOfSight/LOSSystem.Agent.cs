namespace Kelmora.Terrain;

public partial class LOSSystem
{
    /// <summary>A viewer who opens the fog around him for his side.</summary>
    public record struct Agent(Agent.LOSData Data, int Team)
    {
        /// <summary>Where a viewer stands, how far he sees, how high the ground is under him, and how high his eyes are above it.</summary>
        public record struct LOSData(Int2 PositionG, ushort RangeG, short AltitudeG, byte HeightG)
        {
            public readonly short TopAltitudeG => (short)(AltitudeG + HeightG);
        }
    }
}
