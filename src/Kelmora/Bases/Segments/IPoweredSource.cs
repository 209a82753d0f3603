namespace Kelmora.Bases;

/// <summary>Supplies what stands in it with power: a base, or a building ground of one.</summary>
public interface IPoweredSource
{
    bool IsPowered { get; }

    /// <summary>While there is power, the listener is told of it at once, and of its end when it leaves.</summary>
    void RegisterOnPowered(IEntityOnPowered listener, bool enable);
}
