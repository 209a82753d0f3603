namespace Kelmora;

/// <summary>An entity with a rectangular footprint, given on its own x and z axes.</summary>
public interface IEntityBounds
{
    Rect LocalBounds { get; }
}
