using Kelmora.Store;

namespace Kelmora.Content.Places;

/// <summary>The crates of a base hold its plainest turrets, until it buys better ones.</summary>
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
