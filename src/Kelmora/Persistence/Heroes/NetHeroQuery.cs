namespace Kelmora.Persistence;

/// <summary>Heroes that somebody asked for.</summary>
public sealed class NetHeroQuery
{
    /// <summary>How many read it.</summary>
    public int References;

    public List<NetHero> Items { get; } = [];
}
