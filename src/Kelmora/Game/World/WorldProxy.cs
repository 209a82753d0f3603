namespace Kelmora;

/// <summary>Hands the entities that a scene brought along to the world, once there is one.</summary>
public sealed class WorldProxy : Component
{
    public MonoEntity?[] StaticEntities = [];

    /// <summary>The list stays readable afterwards; only the waiting ends.</summary>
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
