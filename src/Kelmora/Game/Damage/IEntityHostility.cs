namespace Kelmora;

/// <summary>Says how it regards somebody else.</summary>
public interface IEntityHostility
{
    Hostilities GetHostility(Component? source);
}

public enum Hostilities
{
    Friendly = 0,
    Indifferent = 1,
    Unfriendly = 2,
    Hostile = 3,
}
