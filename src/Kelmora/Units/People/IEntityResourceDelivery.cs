using Kelmora.Store;

namespace Kelmora.Units;

/// <summary>Takes what it finds for itself, before the player gets it.</summary>
public interface IEntityResourceDelivery
{
    /// <summary>False when it refuses.</summary>
    bool DeliverResource(ResourceSet resource);
}
