namespace Kelmora.Bases;

/// <summary>An object with items that take time to upgrade.</summary>
public interface IEntityUpgradable
{
    /// <summary>The duration of the upgrade in seconds.</summary>
    float GetDuration(int itemId);

    /// <summary>Called when the upgrade begins or ends.</summary>
    void RegisterUpgrade(int itemId, bool enable);

    void NotifyComplete(int itemId);
}
