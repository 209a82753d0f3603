namespace Kelmora.Terrain;

/// <summary>Has a line of sight for whatever stands below it.</summary>
public interface ILOSSystemContainer
{
    LOSSystem? LOSSystem { get; }
}
