namespace Kelmora.Engine.Graphics;

/// <summary>
/// Something the graphics card gets a copy of. It is whole without one: the copy is made when it is
/// first drawn, refreshed when <see cref="Version"/> moved on, and given back on destruction or collection.
/// </summary>
public abstract class GraphicsResource : EngineObject
{
    internal GraphicsTwin? Twin { get; set; }

    /// <summary>Moves on with every change.</summary>
    public int Version { get; private set; }

    /// <summary>Gives the memory back at once; what still refers to this is drawn without it.</summary>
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
