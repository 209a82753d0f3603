using Kelmora.Bases;

namespace Kelmora.Menus;

/// <summary>Sells turrets.</summary>
[StandIn]
public abstract class UITurretStore : Component
{
    /// <summary>Chooses what may make room for a turret.</summary>
    public static ISlotFinder? SlotFinder { get; set; }

    public interface ISlotFinder
    {
        /// <summary>The accepting slot whose entity counts least.</summary>
        ESlotBase? FindLeastImportantSlot(IReadOnlyList<MonoEntity> slots, ETurret turret);
    }
}
