using Kelmora.Store;

namespace Kelmora.Persistence;

/// <summary>Heroes for who plays without a network: they come with the game.</summary>
public sealed class LocalHeroes : Component
{
    public NetHero[] Heroes = [];

    /// <summary>They come once it is bought.</summary>
    public StoreItem? Condition;

    public bool HaveCome => Condition is null || Game.Instance?.Play.Store_Play is { } store && Condition.GetIsPurchased(store, 0);
}
