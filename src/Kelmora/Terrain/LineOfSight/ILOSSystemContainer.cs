namespace Kelmora.Terrain;

/// <summary>An object that has a line of sight for everything below it.</summary>
public interface ILOSSystemContainer
{
    LOSSystem? LOSSystem { get; }
}
