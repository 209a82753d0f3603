namespace Kelmora;

/// <summary>Belongs to a world.</summary>
public interface IWorldItem
{
    World? World { get; }
}
