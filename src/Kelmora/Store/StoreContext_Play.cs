namespace Kelmora.Store;

/// <summary>Purchases that change the whole game.</summary>
[StandIn]
public sealed class StoreContext_Play : StoreContext
{
    /// <summary>What all purchases together come to.</summary>
    public struct PlayState()
    {
        /// <summary>Scales standard income.</summary>
        public float StandardFactor = 1;
    }

    public PlayState State = new();
}
