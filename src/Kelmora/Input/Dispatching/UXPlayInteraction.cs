namespace Kelmora.Input;

/// <summary>Something that a gesture can do in the game; it lives below its dispatcher.</summary>
public abstract class UXPlayInteraction : Component
{
    public UXPlayDispatcher PlayDispatcher { get; private set; } = null!;
    public Play? Play => PlayDispatcher.Play;
    public World? World => Play?.World;

    protected override void OnCreate() => PlayDispatcher = GetAbove<UXPlayDispatcher>()!;
}
