namespace Kelmora;

/// <summary>Passes the entities that came with a scene to the world, as soon as the world has started.</summary>
public sealed class WorldProxy : Component
{
    public MonoEntity?[] StaticEntities = [];

    /// <summary>Adds the entities to the world. The list can still be searched afterwards.</summary>
    public void InitialiseEntities(World world)
    {
        if (!world.IsInitialised)
            return;
        Enabled = false;
        world.InitialiseEntities(StaticEntities);
    }

    public MonoEntity? FindById(string fileId)
    {
        foreach (var entity in StaticEntities)
            if (entity.IsAlive() && entity.FileId == fileId)
                return entity;
        return null;
    }

    protected override void OnFrame()
    {
        if (Game.Instance is { Play.World: { } world })
            InitialiseEntities(world);
    }
}
