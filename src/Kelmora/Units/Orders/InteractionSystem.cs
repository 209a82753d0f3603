namespace Kelmora.Units;

/// <summary>Lists what can be used. Nothing fills it yet.</summary>
public sealed class InteractionSystem : SystemBase
{
    public readonly List<IInteractable> Items = [];
}
