using Kelmora.Bases;

namespace Kelmora.Menus;

/// <summary>What a button of the turret row does with the turret that is dropped on it.</summary>
public abstract class TurretAction : Asset
{
    /// <summary>Lets the button say what it would do with the target of the bar.</summary>
    public virtual void UpdateState(UISegTurretsButton button, object? target) { }

    /// <summary>True when it was done. Another turret may have taken the place of the first.</summary>
    public virtual bool InvokeFor(ref ETurret? turret) => false;
}
