namespace Kelmora.Store;

/// <summary>An item that can be bought and used only in certain states of the world.</summary>
public interface IStoreItemWorldEnabled
{
    bool GetIsEnabled(World world);
}
