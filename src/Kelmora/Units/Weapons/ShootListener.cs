namespace Kelmora.Units;

/// <summary>Sits on an animated model and passes its shots and blows on to whoever carries them out.</summary>
public sealed class ShootListener : Component
{
    public IShootEvents? Listener { get; private set; }

    public void Shoot() => Listener?.PerformShot();
    public void Melee() => Listener?.PerformMelee();

    protected override void OnCreate() => Listener = GetAbove<IShootEvents>();
}
