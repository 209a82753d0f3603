using Kelmora.Store;

namespace Kelmora;

/// <summary>An entity whose level can be raised for a price.</summary>
public interface IEntityLevelable : IEntityLevel
{
    ResourceSet GetLevelUpCost();
    bool AttemptLevelUp();

    /// <summary>
    /// Adds or removes a listener. With <paramref name="prewarm"/>, the listener is notified at once: of a change from
    /// no level to the current one, or back to none.
    /// </summary>
    void RegisterLevelListener(IOnEntityLevel callback, bool enable, bool prewarm);
}
