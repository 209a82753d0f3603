namespace Kelmora;

/// <summary>Has a kind of its own.</summary>
public interface IEntityTyped
{
    EntityType? Type { get; }
}
