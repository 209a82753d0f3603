namespace Kelmora.Terrain;

public interface ILOSSystemContainer
{
    LOSSystem? LOSSystem { get; }
}
