namespace Kelmora.Store;

/// <summary>An item that isn't sold in every world.</summary>
public interface IStoreItemAvailable
{
    bool GetIsAvailable(World world);
}
