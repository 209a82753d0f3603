namespace Kelmora.Bases;

/// <summary>Has items that take time to upgrade.</summary>
public interface IEntityUpgradable
{
    /// <summary>In seconds.</summary>
    float GetDuration(int itemId);

    /// <summary>The upgrade began, or ended.</summary>
    void RegisterUpgrade(int itemId, bool enable);

    void NotifyComplete(int itemId);
}
