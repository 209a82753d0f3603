namespace Kelmora.Input;

/// <summary>Base of everything that a gesture can do in the game. The dispatcher is on an object above.</summary>
public abstract class UXPlayInteraction : Component
{
    public UXPlayDispatcher PlayDispatcher { get; private set; } = null!;
    public Play? Play => PlayDispatcher.Play;
    public World? World => Play?.World;

    protected override void OnCreate() => PlayDispatcher = GetAbove<UXPlayDispatcher>()!;
}
