using Kelmora.Store;

namespace Kelmora.Units;

/// <summary>A unit that keeps what it finds, instead of giving it to the player.</summary>
public interface IEntityResourceDelivery
{
    /// <summary>False when the unit does not take it; then the player gets it.</summary>
    bool DeliverResource(ResourceSet resource);
}
