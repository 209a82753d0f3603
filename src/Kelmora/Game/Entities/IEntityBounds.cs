namespace Kelmora;

/// <summary>Takes up ground: a rectangle of its own x and z.</summary>
public interface IEntityBounds
{
    Rect LocalBounds { get; }
}
