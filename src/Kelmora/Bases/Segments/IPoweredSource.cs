namespace Kelmora.Bases;

/// <summary>A source of power for the entities in it: a base, or a building ground of a base.</summary>
public interface IPoweredSource
{
    bool IsPowered { get; }

    /// <summary>
    /// Adds or removes a listener. While there is power, a new listener is told at once that it has power, and a leaving one that
    /// it has none.
    /// </summary>
    void RegisterOnPowered(IEntityOnPowered listener, bool enable);
}
