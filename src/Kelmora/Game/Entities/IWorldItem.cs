namespace Kelmora;

/// <summary>An object that belongs to a world.</summary>
public interface IWorldItem
{
    World? World { get; }
}
