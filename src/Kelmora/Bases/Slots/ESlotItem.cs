namespace Kelmora.Bases;

/// <summary>Holds anything that fits into slots.</summary>
public class ESlotItem : ESlotBase
{
    public override bool AcceptsEntity(AcceptEntityInfo info) => info.Entity is IEntitySlottable;
}
