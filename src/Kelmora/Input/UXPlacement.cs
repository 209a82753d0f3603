namespace Kelmora.Input;

/// <summary>Moves what is being placed. Takes no gesture yet.</summary>
[StandIn]
public class UXPlacement : UXPlayInteraction, IInteraction
{
    protected IPlacementInterface? placement;
    protected Modes mode;

    public enum Modes
    {
        Auto = 0,

        /// <summary>It is where the pointer is.</summary>
        Direct = 1,

        /// <summary>It moves as the pointer moves.</summary>
        Indirect = 2,
    }

    public void Initialise(IPlacementInterface placement, Modes mode)
    {
        this.placement = placement;
        this.mode = mode;
    }

    public virtual bool OnBegin(Performance performance) => false;
    public virtual void OnUpdate(Performance performance) { }
    public virtual void OnCancel(Performance performance) { }
    public virtual void OnEnd(Performance performance) { }
}
