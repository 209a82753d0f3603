namespace Kelmora.Units;

/// <summary>A list of everything that can be used. Nothing fills it yet.</summary>
public sealed class InteractionSystem : SystemBase
{
    public readonly List<IInteractable> Items = [];
}
