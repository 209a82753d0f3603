namespace Kelmora;

/// <summary>Hears of an entity's levels; -1 stands for none.</summary>
public interface IOnEntityLevel
{
    void NotifyLevel(IEntityLevelable item, int olevel, int nlevel);
}
