namespace Kelmora.Input;

/// <summary>Can be dropped on other things.</summary>
public interface IEntityInteractor
{
    /// <summary>Finds those things; for one use.</summary>
    EntityFilter GetInteractableFilter();

    /// <summary>The player holds the dragged thing over one that takes it.</summary>
    /// <param name="enable">False once he has moved on or let go.</param>
    void NotifyAimedAt(MonoEntity target, bool enable) { }
}
