using Kelmora.Store;

namespace Kelmora.Units;

/// <summary>A bought upgrade that works by itself.</summary>
[StandIn]
public class EI_PassiveUpgrade : StoreItem
{
    /// <summary>0 or less takes it away.</summary>
    public virtual void SetLevelOnSoldier(ESoldier soldier, int level) { }
}
