using Kelmora.Bases;

namespace Kelmora.Menus;

/// <summary>What a button in the bar does with a turret that is dropped on it.</summary>
public abstract class TurretAction : Asset
{
    /// <summary>Updates the button for the target of the bar.</summary>
    public virtual void UpdateState(UISegTurretsButton button, object? target) { }

    /// <summary>Carries out the action. True when that was done; the turret may have been replaced by another one.</summary>
    public virtual bool InvokeFor(ref ETurret? turret) => false;
}
