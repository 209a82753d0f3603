using Kelmora.Store;

namespace Kelmora.Persistence;

/// <summary>The heroes of other players for a game without a network. They come with the game.</summary>
public sealed class LocalHeroes : Component
{
    public NetHero[] Heroes = [];

    /// <summary>The purchase that makes the heroes available; null when they need none.</summary>
    public StoreItem? Condition;

    public bool HaveCome => Condition is null || Game.Instance?.Play.Store_Play is { } store && Condition.GetIsPurchased(store, 0);
}
