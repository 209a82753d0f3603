namespace Kelmora.Engine.Graphics;

/// <summary>
/// Something of which the graphics card gets a copy, such as a mesh or a texture. The copy is made when it is first
/// needed, updated when <see cref="Version"/> has changed, and freed when this object is destroyed or
/// garbage-collected.
/// </summary>
public abstract class GraphicsResource : EngineObject
{
    internal GraphicsTwin? Twin { get; set; }

    /// <summary>Rises with every change.</summary>
    public int Version { get; private set; }

    /// <summary>Frees the memory at once. Objects that still use the resource are drawn without it.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        IsDestroyed = true;
        Twin?.Release();
        Twin = null;
        OnDestroyed();
    }

    protected virtual void OnDestroyed() { }

    protected void MarkChanged() => Version++;
}
