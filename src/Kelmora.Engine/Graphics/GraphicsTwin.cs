namespace Kelmora.Engine.Graphics;

/// <summary>The copy of one resource that a device keeps.</summary>
internal abstract class GraphicsTwin
{
    /// <summary>The version of the resource when it was last copied.</summary>
    public int Version = -1;

    /// <summary>
    /// Has the device free the memory in the next frame. Can be called from any thread, and more than once.
    /// </summary>
    public abstract void Release();
}
