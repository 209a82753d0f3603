namespace Kelmora;

/// <summary>How one entity regards another.</summary>
public enum Hostilities
{
    Friendly = 0,
    Indifferent = 1,
    Unfriendly = 2,
    Hostile = 3,
}
