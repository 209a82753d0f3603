using Kelmora.Foundation;
using Kelmora.Units;

namespace Kelmora.Bases;

// The soldiers inside the store: they can't be hurt, stand at the counter, and may hold a weapon that is not bought.
public partial class EBuildingStoreInteract
{
    private const float TurnSpeed = 400;
    private const float ShowInterval = 5;
    private const float AimTime = 0.5f;
    private const float ShowTime = 2;

    private readonly Dictionary<ESoldier, EI_Weapon?> _originalWeapon = new(ReferenceEqualityComparer.Instance);

    /// <summary>The weapon that the soldier leaves with: his own, unless the one he tries on has been bought.</summary>
    public EI_Weapon? GetLastingWeapon(ESoldier soldier) =>
        _originalWeapon.TryGetValue(soldier, out var original) && original is not null && !IsOwned(soldier.Weapon) ? original : soldier.Weapon;

    /// <summary>Turns the soldier to the counter, and lets him fire now and then.</summary>
    public void Soldier_ProcessState(ESoldier soldier, ref ESoldier.FrameState state)
    {
        RotateToFace(soldier.Transform, Counter.Rotation, TurnSpeed * TimedEvent.ClockDelta);
        if (soldier.Weapon is null || !AutoFireWhenInteract)
            return;
        var time = Clock.Now % ShowInterval;
        if (time >= ShowTime)
            return;
        state.RequireLayer1 = true;
        state.EnableShoot |= time >= AimTime;
    }

    private void RegisterSoldier(ESoldier soldier, bool enable)
    {
        if (enable)
        {
            _originalWeapon[soldier] = soldier.Weapon;
            soldier.ProcessState += Soldier_ProcessState;
        }
        else
        {
            soldier.ProcessState -= Soldier_ProcessState;
            var lasting = GetLastingWeapon(soldier);
            _originalWeapon.Remove(soldier);
            if (!ReferenceEquals(lasting, soldier.Weapon))
                soldier.EquipWeapon(lasting).Forget();
        }
        soldier.RegisterInvlunerable(enable);
    }

    private bool IsOwned(EI_Weapon? weapon) => weapon is not null && Play?.Store_Inventory is { } inventory && weapon.GetIsPurchased(inventory, 0);
}
