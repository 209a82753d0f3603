using Kelmora.Engine.Graphics;

namespace Kelmora.Terrain;

public partial class LOSManager
{
    /// <summary>The picture of one side's view.</summary>
    public sealed class ContextOutput(Int2 size)
    {
        /// <summary>Of the map, when the pixels last set out to follow it, and when they were last sent to the card.</summary>
        public int AgentDataVersion, MapDataVersion;

        /// <summary>-1 for none.</summary>
        public int ActiveContextId = -1;

        public readonly Texture TextureData = new(size.X, size.Y, TextureFormat.Rg8, name: "Line of sight");

        /// <summary>Batches of pixels that are still on their way. The jobs count too.</summary>
        public NativeArray<int> RequireUpdate = new(1);

        /// <summary>The map's origin when the pixels were written.</summary>
        public Int2 OffsetG;

        /// <summary>How many hold the fog away.</summary>
        public int DisableRef;

        internal NativeArray<ushort> Pixels = new(size.X * size.Y);

        /// <summary>After a start nothing fades in: the land was already seen like this.</summary>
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
