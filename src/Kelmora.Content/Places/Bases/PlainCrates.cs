using Kelmora.Store;

namespace Kelmora.Content.Places;

/// <summary>Makes the crates of a base contain its plainest turrets, until the base buys better ones.</summary>
internal sealed class PlainCrates(int level) : IModificationSustained
{
    public bool Apply(StoreContext context)
    {
        if (context is not StoreContext_BaseSegment store)
            return false;
        ref var state = ref store.GetMutatableState();
        state.CrateSpawnQualityMin += level;
        state.CrateSpawnQualityMax += level;
        return true;
    }
}
