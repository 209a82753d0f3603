namespace Kelmora.Engine;

/// <summary>
/// A named piece of authored content that many objects share, and that is compared by identity. See
/// <see cref="Assets"/>.
/// </summary>
public abstract class Asset : EngineObject
{
    internal bool IsLoaded;

    /// <summary>Called when all assets of this run of the game exist.</summary>
    protected virtual void OnLoad() { }

    /// <summary>
    /// Called when the run of the game ends, and the asset with it; the asset has to release what it holds.
    /// </summary>
    protected virtual void OnUnload() { }

    /// <summary>Removes the asset from this run of the game; references to it then count as missing.</summary>
    public virtual void Destroy()
    {
        if (IsDestroyed)
            return;
        if (IsLoaded)
        {
            IsLoaded = false;
            try { OnUnload(); }
            catch (Exception error) { Log.Exception(error, this); }
        }
        IsDestroyed = true;
    }

    internal void Load()
    {
        if (IsLoaded || IsDestroyed)
            return;
        IsLoaded = true;
        try { OnLoad(); }
        catch (Exception error) { Log.Exception(error, this); }
    }
}
