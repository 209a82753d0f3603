namespace Kelmora.Bases;

/// <summary>A slot that holds any entity that fits into slots.</summary>
public class ESlotItem : ESlotBase
{
    public override bool AcceptsEntity(AcceptEntityInfo info) => info.Entity is IEntitySlottable;
}
