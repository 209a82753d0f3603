namespace Kelmora;

/// <summary>An entity that has an <see cref="EntityType"/>.</summary>
public interface IEntityTyped
{
    EntityType? Type { get; }
}
