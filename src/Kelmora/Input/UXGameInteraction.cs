namespace Kelmora.Input;

/// <summary>Something that a gesture can do to the things in the world.</summary>
[StandIn]
public abstract class UXGameInteraction : UXPlayInteraction, IInteraction
{
    /// <summary>Whether it would take a gesture of the right button, wherever that began.</summary>
    public virtual bool CanInteract() => true;

    public virtual bool OnBegin(Performance performance) => false;
    public virtual void OnUpdate(Performance performance) { }
    public virtual void OnCancel(Performance performance) { }
    public virtual void OnEnd(Performance performance) { }
}
