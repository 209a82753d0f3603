using Kelmora.Engine.Graphics;

namespace Kelmora.Terrain;

public partial class LOSManager
{
    /// <summary>The picture of one side's view.</summary>
    public sealed class ContextOutput(Int2 size)
    {
        /// <summary>
        /// The version of the viewers that the pixels follow, and that of the map that was last sent to the graphics card.
        /// </summary>
        public int AgentDataVersion, MapDataVersion;

        /// <summary>The side that is shown; -1 for none.</summary>
        public int ActiveContextId = -1;

        public readonly Texture TextureData = new(size.X, size.Y, TextureFormat.Rg8, name: "Line of sight");

        /// <summary>How many batches of pixels still change. The jobs count it up.</summary>
        public NativeArray<int> RequireUpdate = new(1);

        /// <summary>The map's origin when the pixels were written.</summary>
        public Int2 OffsetG;

        /// <summary>How many callers hide the fog.</summary>
        public int DisableRef;

        internal NativeArray<ushort> Pixels = new(size.X * size.Y);

        /// <summary>True until the first update, in which nothing fades in: the land had been seen before.</summary>
        internal bool IsFresh = true;

        public bool IsDisabled => DisableRef > 0;
        public Texture OutputTexture => IsDisabled ? Texture.White : TextureData;

        public void Dispose()
        {
            TextureData.Destroy();
            RequireUpdate.Dispose();
            Pixels.Dispose();
        }
    }
}
