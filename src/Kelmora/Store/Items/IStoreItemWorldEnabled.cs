namespace Kelmora.Store;

/// <summary>Can be bought and used only while the world is so far.</summary>
public interface IStoreItemWorldEnabled
{
    bool GetIsEnabled(World world);
}
