using Kelmora.Store;

namespace Kelmora;

/// <summary>Can be raised to higher levels for a price.</summary>
public interface IEntityLevelable : IEntityLevel
{
    ResourceSet GetLevelUpCost();
    bool AttemptLevelUp();

    /// <summary>Prewarmed, the listener hears of the present level as a change from none, or to none.</summary>
    void RegisterLevelListener(IOnEntityLevel callback, bool enable, bool prewarm);
}
