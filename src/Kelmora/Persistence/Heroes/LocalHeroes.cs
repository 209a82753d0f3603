namespace Kelmora.Persistence;

/// <summary>Heroes for who plays without a network: they come with the game.</summary>
public sealed class LocalHeroes : Component
{
    public NetHero[] Heroes = [];
}
