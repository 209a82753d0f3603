using Kelmora.Foundation;

namespace Kelmora.Store;

/// <summary>The stores of the game and the bank they use.</summary>
[StandIn]
public class StoreManager : Singleton<StoreManager>
{
    public StoreContext? DefaultContext;

    public void Bind(IStoreBridge bridge) => DefaultContext?.Bind(bridge);
}
