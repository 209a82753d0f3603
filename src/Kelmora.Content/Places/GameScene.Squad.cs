using System.Linq;
using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Foundation;
using Kelmora.Rendering;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Content.Places;

// The hero, the soldiers, and the people whom they meet.
internal static partial class GameScene
{
    /// <summary>Where the hero lands: on the beach beside the jetty, looking inland.</summary>
    private static readonly Vector3 Landing = new(141, 0, 236);

    private const float WornOutPitch = 1.4f;

    private static void BuildSquad(Play play)
    {
        var world = play.World!;
        FillWardrobe(play.Store_Inventory!);
        world.Soldier = BuildSoldier(world, "Hero", People.Hero(isArmed: false), Landing, Wardrobe.HeroLook, Wardrobe.Find(Wardrobe.HeroClothes));
        play.Soldiers = [world.Soldier, BuildSoldier(world, "Scout", People.Scout(isArmed: false), Landing + new Vector3(1.8f, 0, 0.9f))];
        world.Squad = (Squad)new SceneObject("The squad", world.SceneObject).Add(new Squad
        {
            Sound_IssueMove = SoundTable.Find("go"),
            Sound_IssueAttack = SoundTable.Find("attack"),
            Sound_IssueInteract = SoundTable.Find("use"),
        });
        foreach (var soldier in play.Soldiers)
            world.Squad.RegisterSolider(soldier, true);
        BasePeople.Build(world);
    }

    /// <summary>
    /// Adds everything that the hero can own: the cheapest first, then things that are used up, and last what costs
    /// gems. The rifle is his from the beginning.
    /// </summary>
    private static void FillWardrobe(StoreContext inventory)
    {
        var items = new List<StoreItemKv>();
        Assets.GetAll(items);
        inventory.AvailableItems =
        [
            .. items.OrderBy(static item => item is Ability).ThenBy(static item => item.GetTier(0).Cost.Currency?.Name == Money.Gems)
                .ThenBy(static item => item.GetTier(0).Cost.Amount),
        ];
        inventory.DefaultPurchased = [Assets.Find<EI_Weapon>(Weapons.Rifle)!];
    }

    private static ESoldier BuildSoldier(World world, string name, SceneObject person, Vector3 place, string look = Wardrobe.PlainLook,
        CustomizableItem? clothes = null)
    {
        var body = new SceneObject(name, world.SceneObject);
        body.Transform.Position = world.GetLandAt(place.XZ());
        body.Transform.Rotation = Turn.About(Vector3.UnitY, 180);
        var soldier = body.Add<ESoldier>();
        soldier.Type = new EntityType { Name = name, Icon = Icons.Squad, IconFlat = Icons.Squad, Sound_Select = SoundTable.Find("unit") };
        soldier.Weapon = Assets.Find<EI_Weapon>(Weapons.Rifle);
        soldier.TalkSound = Assets.Find<AudioClipBundle>(name);
        soldier.Sound_KillZombie = SoundTable.Find("coin");
        soldier.Sound_Hit = SoundTable.Find("swipe");
        soldier.Model = UnitFigure.Fit(body, person, clothes);
        UnitFigure.ShowThroughAll(soldier.Model);
        soldier.Customizations = Assets.Find<PlayerCustomizations>(look);
        var yawn = SoundTable.Find("yawn");
        soldier.OnDeath += isDead =>
        {
            if (isDead)
                yawn.Begin().SetPosition(soldier.Position).SetPitch(WornOutPitch).Play();
        };
        AddStaticEntity(world, soldier);
        return soldier;
    }

    /// <summary>
    /// Adds an entity that is in the world when the game starts, and is found by its file id afterwards.
    /// </summary>
    internal static void AddStaticEntity(World world, MonoEntity entity)
    {
        world.StaticEntities ??= world.SceneObject.Add<WorldProxy>();
        world.StaticEntities.StaticEntities = [.. world.StaticEntities.StaticEntities, entity];
    }
}
