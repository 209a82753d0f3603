namespace Kelmora.Bases;

/// <summary>The slot where crates arrive. Nothing else can be put there.</summary>
public class ESlotCrateEntry : ESlotItem
{
    public override bool AcceptsEntity(AcceptEntityInfo info) => false;
}
