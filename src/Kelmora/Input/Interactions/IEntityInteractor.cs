namespace Kelmora.Input;

/// <summary>A thing that can be dropped on other things.</summary>
public interface IEntityInteractor
{
    /// <summary>A filter for the things that this can be dropped on. The caller disposes it.</summary>
    EntityFilter GetInteractableFilter();

    /// <summary>Called with true when the player drags this over a thing on which it would be dropped now.</summary>
    /// <param name="enable">False when the player has moved on or let go.</param>
    void NotifyAimedAt(MonoEntity target, bool enable) { }
}
