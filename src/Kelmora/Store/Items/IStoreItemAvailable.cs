namespace Kelmora.Store;

/// <summary>Is not sold in every world.</summary>
public interface IStoreItemAvailable
{
    bool GetIsAvailable(World world);
}
