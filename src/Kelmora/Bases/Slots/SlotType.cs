namespace Kelmora.Bases;

/// <summary>A kind of slot, and the cells of ground it covers.</summary>
public class SlotType : EntityType
{
    /// <summary>False for slots in which buildings use no supply.</summary>
    public bool EnableSupplyCost = true;
}
