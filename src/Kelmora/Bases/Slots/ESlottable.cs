namespace Kelmora.Bases;

/// <summary>Can sit in a slot.</summary>
[StandIn]
public class ESlottable : MonoEntity
{
    public ESlotBase? Slot => Container as ESlotBase;

    public void BindToSlot(ESlotBase? slot, bool animateBind) => SetContainer(slot);
}
