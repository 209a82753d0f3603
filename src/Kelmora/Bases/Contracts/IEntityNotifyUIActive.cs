using Kelmora.Menus;

namespace Kelmora.Bases;

/// <summary>An entity that is told when its panel opens and closes.</summary>
public interface IEntityNotifyUIActive
{
    void NotifyUIActive(UICommandPanel panel, bool active);
}
