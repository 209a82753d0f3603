namespace Kelmora.Input;

/// <summary>Can be dropped on other things.</summary>
public interface IEntityInteractor
{
    /// <summary>Finds those things; for one use.</summary>
    EntityFilter GetInteractableFilter();

    /// <summary>Let go now, it would be dropped on this.</summary>
    void NotifyAimedAt(MonoEntity target) { }
}
