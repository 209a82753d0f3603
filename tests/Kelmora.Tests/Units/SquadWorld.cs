using Kelmora.Bases;
using Kelmora.Engine;
using Kelmora.Rendering;
using Kelmora.Tests.Game;
using Kelmora.Tests.Terrain;
using Kelmora.Units;

namespace Kelmora.Tests.Units;

/// <summary>A small game on flat ground with a hero in the middle of it.</summary>
internal sealed class SquadWorld : IDisposable
{
    public static readonly Vector3 Middle = new(64, 0, 64);

    /// <summary>Adds to the world before it starts.</summary>
    public Action<World>? Extend { get; init; }

    public SquadWorld() => Game.Extend = Build;

    public GameWorld Game { get; } = new();
    public World World => Game.World;
    public ESoldier Hero => World.Soldier!;
    public Squad Squad => World.Squad!;

    public SquadWorld Start()
    {
        Game.Start();
        return this;
    }

    public void Run(double seconds, int framesPerSecond = 60) => Game.Run(seconds, framesPerSecond);

    public void Dispose() => Game.Dispose();

    /// <summary>A soldier who stands somewhere and has a muzzle, but no animations.</summary>
    public static ESoldier AddSoldier(World world, string name, Vector3 place)
    {
        var body = new SceneObject(name, world.SceneObject);
        body.Transform.Position = place;
        var soldier = body.Add<ESoldier>();
        soldier.FileId = name;
        var figure = new SceneObject("Figure", body);
        new SceneObject(EI_Weapon.FirePivot, figure).Transform.LocalPosition = new(0, 1, 0.5f);
        soldier.Model = figure.Add<AnimatorModel>();
        soldier.Model.Model = figure.Add<CustomizableModel>();
        world.StaticEntities ??= world.SceneObject.Add<WorldProxy>();
        world.StaticEntities.StaticEntities = [.. world.StaticEntities.StaticEntities, soldier];
        return soldier;
    }

    private void Build(World world)
    {
        world.TerrainSystem = Terrains.Create(64, 64);
        world.BaseSegmentSystem = new SceneObject("Bases", world.SceneObject).Add<BaseSegmentSystem>();
        world.EntityMap = world.SceneObject.Add<EntityMap>();
        world.Soldier = AddSoldier(world, "hero", Middle);
        Extend?.Invoke(world);
    }
}
