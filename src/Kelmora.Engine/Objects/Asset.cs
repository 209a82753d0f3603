namespace Kelmora.Engine;

/// <summary>A named, authored thing that many share and that is told apart by identity. See <see cref="Assets"/>.</summary>
public abstract class Asset : EngineObject
{
    internal bool IsLoaded;

    /// <summary>All assets of this run exist.</summary>
    protected virtual void OnLoad() { }

    /// <summary>The run ends, and the asset with it: let go of everything.</summary>
    protected virtual void OnUnload() { }

    /// <summary>Ends the asset's part in this run; references to it then count as missing.</summary>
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
