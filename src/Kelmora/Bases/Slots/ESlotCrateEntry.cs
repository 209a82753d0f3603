namespace Kelmora.Bases;

/// <summary>Where crates come in. Nobody else may put anything there.</summary>
public class ESlotCrateEntry : ESlotItem
{
    public override bool AcceptsEntity(AcceptEntityInfo info) => false;
}
