namespace Kelmora.Store;

/// <summary>Can be shown as a thing, not only as an icon.</summary>
public interface IStoreItemVisuals
{
    Transform? Visuals { get; }
}
