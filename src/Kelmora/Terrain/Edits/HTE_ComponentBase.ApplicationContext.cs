namespace Kelmora.Terrain;

public partial class HTE_ComponentBase
{
    /// <summary>What all edits of one application share.</summary>
    public struct ApplicationContext
    {
        /// <summary>The table in which edits claim the kinds of ground that they paint, by name.</summary>
        public HTerrainSystem.TerrainTypeData Typedata;

        /// <summary>The cells that are made anew.</summary>
        public RectInt Range;
    }
}
