namespace Kelmora.Engine;

/// <summary>A named, authored thing that many share and that is told apart by identity.</summary>
public abstract class Asset : EngineObject
{
    /// <summary>Ends the asset's part in this run; references to it then count as missing.</summary>
    public virtual void Destroy() => IsDestroyed = true;
}
