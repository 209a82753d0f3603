namespace Kelmora.Persistence;

/// <summary>A list of heroes, with a count of its users.</summary>
public sealed class NetHeroQuery
{
    /// <summary>The number of users of this list.</summary>
    public int References;

    public List<NetHero> Items { get; } = [];
}
