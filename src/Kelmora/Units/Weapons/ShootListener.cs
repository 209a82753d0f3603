using Kelmora.Engine.Animation;

namespace Kelmora.Units;

/// <summary>Sits on an animated figure and passes the shots and blows of its animation on to the shooter.</summary>
public sealed class ShootListener : Component, IAnimationEvents
{
    public IShootEvents? Listener { get; private set; }

    public void Shoot() => Listener?.PerformShot();
    public void Melee() => Listener?.PerformMelee();

    public void OnAnimationEvent(string name, int value)
    {
        if (name == "Shoot")
            Shoot();
        else if (name == "Melee")
            Melee();
    }

    protected override void OnCreate() => Listener = GetAbove<IShootEvents>();
}
