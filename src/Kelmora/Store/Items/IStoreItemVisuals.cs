namespace Kelmora.Store;

/// <summary>An item that can be shown as a 3D model.</summary>
public interface IStoreItemVisuals
{
    Transform? Visuals { get; }
}
