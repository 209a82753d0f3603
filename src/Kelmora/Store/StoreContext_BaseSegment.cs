/*
 * Extends the inherited purchase list with State, a public struct of factors and plain values that
 * other code reads and changes in place.
 */
using Kelmora.Bases;
using Kelmora.Foundation;

namespace Kelmora.Store;

/// <summary>Purchases that change one base.</summary>
[StandIn]
public class StoreContext_BaseSegment : StoreContext
{
    public struct StateData()
    {
        public float StandardIncomeFactor = 1;
        public float IdleIncomeDurationMin;
        public float CritDamageChance;
        public float CrateSpawnRateFactor = 1;
        public int CrateSpawnQualityMin;
        public int CrateSpawnQualityMax;
    }

    /// <summary>
    /// Without new() the field initialisers would not run, and both factors would be 0.
    /// </summary>
    public StateData State = new();

    public void Initialise(BaseSegment segment) { }
    public void Serialize(JBScope scope) { }
}
