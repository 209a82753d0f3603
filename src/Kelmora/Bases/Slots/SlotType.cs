namespace Kelmora.Bases;

/// <summary>A kind of slot, and the ground it takes.</summary>
public class SlotType : EntityType
{
    /// <summary>Off for slots in which buildings draw no power of their own.</summary>
    public bool EnableSupplyCost = true;
}
