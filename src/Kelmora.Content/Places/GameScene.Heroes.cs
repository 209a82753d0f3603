/*
 * Sets up the ferry office and the computer-run neighbours who land on the beach. BuildHeroes puts
 * the office in the world, adds a network context that is served by LocalHeroes on the same game
 * object, and gives the hero system the template from MakeHero and the landing places. The world
 * and the building templates have to be ready first.
 */
using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Persistence;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Content.Places;

// The other heroes, and the office where they come ashore.
internal static partial class GameScene
{
    /// <summary>Places on the beach, on both sides of the jetty.</summary>
    private static readonly Vector2[] Landings = [new(133, 236), new(128, 237), new(152, 236)];

    private static void BuildHeroes(Game game, World world)
    {
        // The office is created switched off, so it is switched on by hand before it is put in its
        // place.
        var office = (EBuildingStore)MonoEntityExt.CreateUncontainedDisabled(Buildings.Find(Buildings.FerryOffice), world.Transform);
        office.SceneObject.Active = true;
        Put(office, StarterPlaces.FerryOffice, 170);

        game.Networking = (NetworkContext)game.SceneObject.Add(new NetworkContext
        {
            App = (LocalHeroes)game.SceneObject.Add(new LocalHeroes { Heroes = Neighbours.Make(), Condition = StoreItems.NewPlanks }),
        });
        var heroes = world.MPNPCSystem = AddSystem<MPNPCSystem>(world, "Heroes");
        heroes.HeroTemplate = MakeHero();
        heroes.SpawnPoints = heroes.SceneObject.Add<TransformCollectionList>();
        // Each flat landing place becomes a point on the land, turned half round about the upright
        // axis.
        heroes.SpawnPoints.RegisterCollection((TransformCollection)heroes.SceneObject.Add(new TransformCollection
        {
            Transforms = Array.ConvertAll(Landings, place => new TransformCollection.TransformData(world.GetLandAt(place), Turn.About(Vector3.UnitY, 180))),
        }), true);
    }

    private static EMPNPC MakeHero()
    {
        var body = new SceneObject("Neighbour");
        var hero = body.Add<EMPNPC>();
        hero.Weapon = Assets.Find<EI_Weapon>(Weapons.Rifle);
        // The figure is built unarmed, because the rifle is given to the hero separately as his
        // Weapon.
        hero.Model = UnitFigure.Fit(body, People.Hero(isArmed: false), Wardrobe.Find(Wardrobe.HeroClothes));
        hero.Customizations = Assets.Find<PlayerCustomizations>(Wardrobe.HeroLook);
        return hero;
    }
}
