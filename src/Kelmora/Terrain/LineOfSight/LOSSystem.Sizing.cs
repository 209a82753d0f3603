namespace Kelmora.Terrain;

public partial class LOSSystem
{
    /// <summary>How many cells the map has, and how far apart they are.</summary>
    public record struct Sizing(Int2 Size, int ScaleG)
    {
        public static readonly Sizing Default = new(default, 20);

        /// <summary>The size of the map in chunks: one column and one row more than needed when the cells come out even.</summary>
        public readonly Int2 ChunkSize => Size / LOSSystem.ChunkSize + new Int2(1, 1);

        public readonly bool Contains(Int2 cell) => (uint)cell.X < (uint)Size.X && (uint)cell.Y < (uint)Size.Y;
    }
}
