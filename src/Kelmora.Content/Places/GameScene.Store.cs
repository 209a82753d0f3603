/*
 * Sets up what the player owns and where he can trade. BuildStore needs the currencies and
 * building lists to be in Assets, and the game's store and advert manager to exist; it adds one
 * resource per currency to the play object and fills the shop lists. BuildTraders puts the pedlar,
 * the mine and two stands on the land. All four go through Put, which also registers them as
 * static entities, so an entity must be below the world before it is put.
 */
using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Content.Pages;
using Kelmora.Engine.Collision;
using Kelmora.Persistence;
using Kelmora.Store;
using Kelmora.Units;
using Kelmora.WorldLogic;

namespace Kelmora.Content.Places;

// The player's money, and the traders.
internal static partial class GameScene
{
    /// <summary>
    /// This is the starting limit for watts, not an amount in hand.
    /// </summary>
    private const int StartWatts = 10;

    /// <summary>The amount of a currency that the player has never had. The first of it is announced.</summary>
    private const int NeverSeen = -1;

    /// <summary>How many hero tokens can be held.</summary>
    private const int HeroTokens = 4;

    private static void BuildStore(Play play)
    {
        // Both currencies are set first, because the store takes them from play further down.
        play.StandardResource = Assets.Find<Currency>(Money.Coins);
        play.PremiumResource = Assets.Find<Currency>(Money.Gems);
        var watts =
            (ResourceItemCapped)play.SceneObject.Add(new ResourceItemCapped { Currency = Assets.Find<Currency>(Money.Watts), StartingCapacity = StartWatts });
        // The grenades start at -1 and not 0, which keeps "never had any" apart from "used them
        // all up", as the shells at 0 show no such difference.
        play.Resources = [AddPurse(play, Money.Coins, 500), AddPurse(play, Money.Gems, 10), watts, AddPurse(play, Money.Shells, 0),
            AddPurse(play, Money.Grenades, NeverSeen), AddTokens(play)];

        play.Store_Play!.StandardCurrency = play.StandardResource;
        play.Store_Play.PremiumCurrency = play.PremiumResource;
        // The game's own store offers just these, while the list of all items below also holds
        // those for the bases.
        play.Store_Play.AvailableItems = [.. StoreItems.ForGame];
        Game.Instance!.Store!.Default = play.Store_Play;
        Game.Instance.Store.Items = [.. StoreItems.ForGame, .. StoreItems.ForBases];

        Game.Instance.AdvertManager!.Service =
            (AdvertSlides)play.SceneObject.Add(new AdvertSlides { Slides = AdvertPage.Slides, Kept = 2, Page = AdvertPage.Page.Reference });

        play.AllStructures = Assets.Find<BuildingCollection>(Buildings.All);
        // Both properties share one filter object, so a change to it shows in both.
        play.BuildingTypes = play.BuildingTypes_Others = Assets.Find<BuildingFilter>(Buildings.Menu);
    }

    /// <summary>Adds the balloons, which drift by once the first base has held its third wave.</summary>
    private static void BuildBalloons(World world) => new SceneObject("Balloons", world.SceneObject).Add(new SatelliteManager
    {
        World = world,
        Satellites = Satellites.MakeBalloons(),
        SpeedRange = new(1, 1.5f),
        SatelliteAltitude = 6.5f,
        SpawnInterval = 240,
        EnableSatellites = new WC_BaseLevel { Filter = new VariablesFilter { Values = new("Shore", "Powered") }, MinLevel = 3 },
        AreKnown = new WC_MissionComplete { MissionName = "radio" },
    });

    /// <summary>
    /// Adds the traders outside the bases: a pedlar, as long as his crate is worth its price; a mine that needs a
    /// permit and brings up gems; a kiosk that sells coins for gems; and a shop that takes shells.
    /// </summary>
    private static void BuildTraders(World world)
    {
        // Made by hand below the world, on the layer for picking, because he isn't one of the
        // buildings.
        var pedlar = new SceneObject("Pedlar", world.SceneObject) { Layer = Layers.Pick }.Add<EStarterPack>();
        Put(pedlar, StarterPlaces.Pedlar, 200);
        // The offer is bound to levels 4 to 9.
        pedlar.MinimumLevel = 4;
        pedlar.MaximumLevel = 9;
        pedlar.StarterPack = StoreItems.PedlarsCrate;
        pedlar.StarterPackUI = OfferPages.Offer.Reference;
        People.Pedlar().Transform.SetParent(pedlar.Transform);
        pedlar.SceneObject.Add(new CapsuleCollider { Centre = new(0, 1, 0), Radius = 0.7f });

        // The mine is created disabled, so that its file id is set before it becomes active.
        var mine = MonoEntityExt.CreateUncontainedDisabled(Buildings.Find("Mine"), world.Transform);
        mine.FileId = "quarry mine";
        mine.SceneObject.Active = true;
        // Put adds the mine to the static entities; this list is separate and has to be extended
        // here.
        world.SerializableEntities = [.. world.SerializableEntities, mine];
        Put(mine, StarterPlaces.Mine, 205);

        // The three abilities are sold from the inventory's store and the box of wages from the
        // play store, so each entry names its store type.
        var kiosk = PutStand(world, Buildings.Kiosk, StarterPlaces.Kiosk, 160,
        [
            .. Array.ConvertAll<string, EBuildingStore.StoreItemMeta>([Abilities.Firework, Abilities.Thermos, Abilities.Flare],
                name => new(Play.StoreTypes.Inventory, Assets.Find<Ability>(name)!)),
            new(Play.StoreTypes.Play, StoreItems.BoxOfWages),
        ]);
        PutStand(world, Buildings.SwapShop, StarterPlaces.SwapShop, 150, []);
        world.DefaultStandardStore = kiosk;
        // The cast needs the "Mine" building to be a store, and throws if its kind is changed to
        // another.
        world.DefaultPremiumStore = (EBuildingStore)mine;
    }

    /// <summary>
    /// Makes a stand that is disabled until its goods are set, then switches it on and puts it in
    /// place. An empty list of goods is allowed, as for the swap shop.
    /// </summary>
    private static EBuildingStore PutStand(World world, string name, Vector2 at, float yaw, EBuildingStore.StoreItemMeta[] sells)
    {
        var stand = (EBuildingStore)MonoEntityExt.CreateUncontainedDisabled(Buildings.Find(name), world.Transform);
        stand.AvailableItems = sells;
        stand.SceneObject.Active = true;
        Put(stand, at, yaw);
        return stand;
    }

    /// <summary>
    /// Finds the world among the entity's parents, so an entity outside a world fails here. Call it
    /// once per entity: the registration appends without looking for duplicates.
    /// </summary>
    private static void Put(MonoEntity entity, Vector2 at, float yaw)
    {
        var world = entity.SceneObject.GetAbove<World>()!;
        entity.Transform.Position = world.GetLandAt(at);
        entity.Transform.Rotation = Turn.About(Vector3.UnitY, yaw);
        AddStaticEntity(world, entity);
    }

    /// <summary>
    /// Capped like the watts: the 4 is the limit, not the number of tokens at the start.
    /// </summary>
    private static ResourceItemCapped AddTokens(Play play) => (ResourceItemCapped)play.SceneObject.Add(new ResourceItemCapped
    {
        Currency = Assets.Find<Currency>(Money.HeroTokens), FileId = "tok", StartingCapacity = HeroTokens,
    });

    /// <summary>
    /// Adds an uncapped resource that takes its file id from its currency. If the currency isn't
    /// found, the id is null. A start of -1 is allowed and stands for NeverSeen.
    /// </summary>
    private static ResourceItem AddPurse(Play play, string money, double start)
    {
        var currency = Assets.Find<Currency>(money);
        return (ResourceItem)play.SceneObject.Add(new ResourceItem { Currency = currency, FileId = currency?.FileId, StartingAmount = start });
    }
}
