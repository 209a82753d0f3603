namespace Kelmora.Input;

/// <summary>
/// Base of everything that a gesture can do to things in the world. Most of them do it all when they begin.
/// </summary>
public abstract class UXGameInteraction : UXPlayInteraction, IInteraction
{
    /// <summary>The dispatcher that gives gestures to this.</summary>
    public UXGameInteractionDispatcher? GameDispatcher { get; private set; }

    public void Initialise(UXGameInteractionDispatcher dispatcher) => GameDispatcher = dispatcher;

    /// <summary>
    /// Whether this would take a gesture; with null, whether it would take a press of the right button anywhere.
    /// </summary>
    public virtual bool CanInteract(UXGameInteractionDispatcher.Instance? instance) => true;

    public abstract bool OnBegin(Performance performance);
    public virtual void OnUpdate(Performance performance) { }
    public virtual void OnCancel(Performance performance) { }
    public virtual void OnEnd(Performance performance) { }
}
