namespace Kelmora.Input;

/// <summary>Decides what a press on the world does: tap, order, select, move or drag. Takes none yet.</summary>
[StandIn]
public class UXGameInteractionDispatcher : UXPlayInteraction, IInteraction
{
    public UXGameInteraction? EntityOrder;
    public UXGameInteraction? EntityMove;
    public IInteraction? CameraControls;

    /// <summary>Remembers what was pressed; false leaves the press to others.</summary>
    public virtual bool BeginInteraction(Performance performance, Component? target) => false;

    public virtual bool OnBegin(Performance performance) => false;
    public virtual void OnUpdate(Performance performance) { }
    public virtual void OnCancel(Performance performance) { }
    public virtual void OnEnd(Performance performance) { }
}
