namespace Kelmora.Input;

/// <summary>Knows what it can be dropped on, or sent to.</summary>
public interface IEntityInteractor
{
    EntityFilter GetInteractableFilter();
}
