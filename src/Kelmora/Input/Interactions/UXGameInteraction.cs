namespace Kelmora.Input;

/// <summary>Something that a gesture can do to the things in the world. It begins, and is done, unless it says more.</summary>
public abstract class UXGameInteraction : UXPlayInteraction, IInteraction
{
    /// <summary>Whose gestures it serves.</summary>
    public UXGameInteractionDispatcher? GameDispatcher { get; private set; }

    public void Initialise(UXGameInteractionDispatcher dispatcher) => GameDispatcher = dispatcher;

    /// <summary>Whether it would take a gesture. Without one, whether it would take a press of the right button anywhere.</summary>
    public virtual bool CanInteract(UXGameInteractionDispatcher.Instance? instance) => true;

    public abstract bool OnBegin(Performance performance);
    public virtual void OnUpdate(Performance performance) { }
    public virtual void OnCancel(Performance performance) { }
    public virtual void OnEnd(Performance performance) { }
}
