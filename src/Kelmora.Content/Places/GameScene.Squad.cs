using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Content.Places;

// The hero, the soldiers, and whom they meet.
internal static partial class GameScene
{
    /// <summary>On the beach beside the jetty, looking inland.</summary>
    private static readonly Vector3 Landing = new(141, 0, 236);

    private static void BuildSquad(Play play)
    {
        var world = play.World!;
        world.Soldier = BuildSoldier(play, "Hero", People.Hero(), Landing);
        play.Soldiers = [world.Soldier];
    }

    private static ESoldier BuildSoldier(Play play, string name, SceneObject person, Vector3 place)
    {
        var body = new SceneObject(name, play.World!.SceneObject);
        body.Transform.Position = play.World.TerrainSystem is { } land ? place with { Y = land.GetHeightAt(place) } : place;
        body.Transform.Rotation = Turn.About(Vector3.UnitY, 180);
        var soldier = body.Add<ESoldier>();
        soldier.Weapon = Assets.Find<EI_Weapon>(Weapons.Rifle);
        soldier.Model = BuildFigure(body, person);
        AddStaticEntity(play.World, soldier);
        return soldier;
    }

    /// <summary>Lets a figure of the <see cref="People"/> serve a unit.</summary>
    private static AnimatorModel BuildFigure(SceneObject owner, SceneObject person)
    {
        person.Transform.SetParent(owner.Transform);
        var model = person.Add<AnimatorModel>();
        model.Animator = person.Get<Animator>();
        model.Model = (CustomizableModel)person.Add(new CustomizableModel { Animator = model.Animator });
        var renderers = new List<Renderer>();
        person.GetBelow(renderers);
        model.Renderers = [.. renderers];
        person.Add<ShootListener>();
        return model;
    }

    /// <summary>Enters the world when the game starts, and is found by its file id afterwards.</summary>
    private static void AddStaticEntity(World world, MonoEntity entity)
    {
        world.StaticEntities ??= world.SceneObject.Add<WorldProxy>();
        world.StaticEntities.StaticEntities = [.. world.StaticEntities.StaticEntities, entity];
    }
}
