using Kelmora.Menus;

namespace Kelmora.Bases;

/// <summary>Hears of its panel opening and closing.</summary>
public interface IEntityNotifyUIActive
{
    void NotifyUIActive(UICommandPanel panel, bool active);
}
