namespace Kelmora.Engine.Graphics;

/// <summary>What a device keeps for one resource.</summary>
internal abstract class GraphicsTwin
{
    /// <summary>The version of the resource that was copied last.</summary>
    public int Version = -1;

    /// <summary>Safe from any thread and more than once: the device frees its memory at the next frame.</summary>
    public abstract void Release();
}
