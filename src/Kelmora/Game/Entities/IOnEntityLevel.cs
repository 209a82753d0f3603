namespace Kelmora;

/// <summary>Is notified when the level of an entity changes. A level of -1 means none.</summary>
public interface IOnEntityLevel
{
    void NotifyLevel(IEntityLevelable item, int olevel, int nlevel);
}
