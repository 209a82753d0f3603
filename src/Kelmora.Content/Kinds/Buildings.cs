using Kelmora.Bases;
using Kelmora.Content.Look;
using Kelmora.Content.Models;
using Kelmora.Content.Pages;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Animation;
using Kelmora.Engine.Collision;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Missions;
using Kelmora.Persistence;
using Kelmora.Store;
using Kelmora.Terrain;

namespace Kelmora.Content.Kinds;

/// <summary>
/// The buildings of a base, one row for each. Prices, wages and levels are those of the first base; slots multiply
/// them.
/// </summary>
public static class Buildings
{
    /// <summary>The catalogue in which saved buildings are looked up.</summary>
    public const string All = "All structures";

    /// <summary>The filter with the buildings that the build menu offers.</summary>
    public const string Menu = "Buildings";

    /// <summary>The keyword of everything that fits into a building slot.</summary>
    public const string Keyword = "Building";

    /// <summary>The keywords of the two buildings that have an additional part on their panels.</summary>
    public const string Ear = "Ear", Polisher = "Polisher";

    /// <summary>The name of the building, and of its best scores.</summary>
    public const string Switchboard = "Switchboard";

    /// <summary>The name of the building with which the player can call the next wave at once.</summary>
    public const string DinnerBell = "Dinner bell";

    public const string Kiosk = "Harbour kiosk";
    public const string SwapShop = "Swap shop";
    public const string FerryOffice = "Ferry office";

    private const int ClipLevels = 5;
    private const int FourHours = 4 * 60 * 60;

    private static readonly List<EBuilding> Made = [];
    private static Currency? _coins;
    private static Currency? _watts;

    /// <summary>A template by name.</summary>
    public static EBuilding Find(string name) => Assets.Find<BuildingCollection>(All)!.FindByName(name)!;

    public static EBuildingConstruction Site => (EBuildingConstruction)Assets.Find<BuildingCollection>(All)!.FindByFileId("site")!;

    internal static void Make()
    {
        Made.Clear();
        _coins = Assets.Find<Currency>(Money.Coins);
        _watts = Assets.Find<Currency>(Money.Watts);

        var mint =
            Build<EBuildingIncome>(new("Mint", "mint", Icons.Mint, "Coins, more at each level.", Coins: 100, Watts: 2), Houses.Mint, levels: 5,
                done: Each(0.5f, false, "Coin", share => new(0, 0, 180 * share)));
        mint.Levelable.BaseState = new(6, Coins(4));
        mint.Levelable.Levels = [new(Coins(400), new(6, Coins(10))), new(Coins(1_500), new(6, Coins(22))), new(Coins(6_000), new(6, Coins(48))),
            new(Coins(20_000), new(6, Coins(100)))];
        mint.IncomePivotOffset = new(0, 5.4f, 0);

        var windup =
            Build<EBuildingSupply>(new("Windup", "windup", Icons.Windup, "Ten more watts for the others.", Coins: 60), Houses.Windup,
                new AnimationClip("Wind up", 6, loops: true).Turn("Key", Wind));
        windup.Amount = new(_watts, 10);

        var office =
            Build<EBuildingStore>(new("Works office", "works", Icons.Works, "Sells what makes a base better.", Coins: 50), Houses.WorksOffice,
                done: new AnimationClip("Tap", 0.5f)
                    .Turn("Pencil", (0, default), (0.12f, new(0, 0, -14)), (0.24f, default), (0.36f, new(0, 0, -14)), (0.5f, default)));
        office.Store = Play.StoreTypes.BaseSegment;
        office.Mask = StoreItems.BaseMask;

        var polisher =
            Build<EBuildingOreRefiner>(new("Polisher", "polish", Icons.Polisher, "Pays more with each fuse.", Coins: 200, Watts: 3),
                Houses.Polisher, levels: 3, Each(2, true, "Wheels", share => new(360 * share, 0, 0)));
        polisher.Type!.Keywords = [Keyword, Polisher];
        polisher.Levelable.BaseState = new(60, Coins(1));
        polisher.Levelable.Levels = [new(Coins(2_000), new(60, Coins(3))), new(Coins(20_000), new(60, Coins(8)))];
        polisher.IncomePivotOffset = new(0, 4, 0);

        var tea =
            Build<EBuildingMedCentre>(new("Tea tent", "tea", Icons.Tea, "Wounds close sooner in this base.", Coins: 150, Watts: 2), Houses.TeaTent,
                levels: 3, Hop());
        tea.Levelable.BaseState = new(0.8f);
        tea.Levelable.Levels = [new(Coins(1_000), new(0.6f)), new(Coins(8_000), new(0.5f))];

        var ear =
            Build<EBuildingRadar>(new("Big Ear", "ear", Icons.Ear, "Daily supplies, more at each level.", Coins: 300, Watts: 2), Houses.BigEar,
                levels: 3, Prick());
        ear.Levelable.BaseState = new(60, 1);
        ear.Levelable.Levels = [new(Coins(3_000), new(90, 2)), new(Coins(30_000), new(130, 3))];
        ear.Type!.Keywords = [Keyword, Ear];
        ear.CacheTemplate = Satellites.MakeSupply();

        var outfitter =
            Build<EBuildingStoreInteract>(new("Outfitter", "outfit", Icons.Outfitter, "The hero's things, to try on.", Coins: 250, Watts: 3),
                Houses.Outfitter, levels: 3, done: Lift());
        outfitter.Store = Play.StoreTypes.Inventory;
        outfitter.Mask = StoreItems.HeroMask;
        outfitter.AutoFireWhenInteract = true;
        outfitter.Levelable.BaseState = new(1);
        outfitter.Levelable.Levels = [new(Coins(5_000), new(2)), new(Coins(50_000), new(0))];
        outfitter.InteractPivot = outfitter.SceneObject.Joint("Counter", new(0, 0, 2.4f), yaw: 20).Transform;
        outfitter.FocusCamera =
            (Camera)outfitter.SceneObject.Joint("View", new(2.5f, 6, 10.5f), yaw: 196, pitch: 32)
                .Add(new Camera { FieldOfView = 45, Enabled = false, CullingMask = Layers.SeenOnLand });
        outfitter.PreviewingGO = outfitter.SceneObject.Joint("Price tag", new(1.5f, 2.4f, 2.4f));
        Houses.PriceTag(outfitter.PreviewingGO);
        outfitter.PreviewingGO.Active = false;

        var switchboard =
            Build<EBuildingHackCentre>(new(Switchboard, "switch", Icons.Switchboard, "A game of lines, a star each. The best score pays.", Coins: 400,
                Watts: 2), Houses.Switchboard,
                new AnimationClip("Lines", 4, loops: true).Move("Row0", share => Shown(share < 0.6f)).Move("Row1", share => Shown(share is < 0.2f or > 0.45f))
                    .Move("Row2", share => Shown(share > 0.3f)),
                new AnimationClip("Ring", 0.6f).Turn("Handset", share => new(0, 0, 6 * MathF.Sin(share * 50) * (1 - share))));
        switchboard.SubPanelUI = HackPage.Page.Opener;
        switchboard.OpenCue = "Play";
        switchboard.Type!.IsUnlocked = false;
        switchboard.Sprite_HighScore = Icons.Challenge;
        switchboard.Leaderboard = Assets.Add(new Leaderboard { Name = Switchboard, ServiceId = Switchboard, MultiplierBase = 1 });

        var nest = Build<EBuildingWithSlot>(new("Crow's nest", "nest", Icons.Nest, "Room for one more turret.", Coins: 500), Houses.CrowsNest,
            new AnimationClip("Sway", 4, loops: true).Turn("Mast", share => new(0, 0, 1.5f * MathF.Sin(share * MathF.Tau))));
        nest.Type!.IsUnlocked = false;
        nest.NestedSlot = MakeNestSlot(nest.SceneObject);

        var bell = Build<EBuilding>(new(DinnerBell, "bell", Icons.DinnerBell, "Calls the next wave. Now.", Coins: 800), Houses.DinnerBell,
            done: new AnimationClip("Ring", 2.4f).Turn("Bell", share => new(0, 0, 38 * MathF.Sin(share * 18) * (1 - share))));
        bell.Type!.IsUnlocked = false;
        bell.BuildingUIOverride = BeastPart.Panel.Reference;

        MakeMine();
        MakeStand(new(Kiosk, "kiosk", Icons.Bag, "Fireworks, tea, flares, and a box of wages."), Stands.Kiosk, Play.StoreTypes.Inventory);
        MakeStand(new(SwapShop, "swap", Icons.Shell, "Has gems. Wants shells. All of them."), Stands.SwapShop, Play.StoreTypes.Play);
        Made[^1].BuildingUIOverride = TraderPart.Panel.Reference;
        MakeFerryOffice();
        MakeSite();
        Assets.Add(new BuildingCollection { Name = All, Own = Made.ToArray() });
        Assets.Add(new BuildingFilter { Name = Menu, Source = Assets.Find<BuildingCollection>(All), Keywords = [Keyword] });
    }

    /// <summary>What the build menu and the panel of a building show.</summary>
    private readonly record struct Card(string Name, string Id, Sprite Icon, string Says, int Coins = 0, int Watts = 0);

    /// <summary>Makes a building that looks the same at every level.</summary>
    private static T Build<T>(Card card, Action<SceneObject> look, AnimationClip? working = null, AnimationClip? done = null) where T : EBuilding, new() =>
        Build<T>(card, (house, _) => look(house), 1, working, done);

    /// <summary>Makes a building that looks different at each level.</summary>
    private static T Build<T>(Card card, Action<SceneObject, int> look, int levels, AnimationClip? working = null, AnimationClip? done = null)
        where T : EBuilding, new()
    {
        var house = new SceneObject(card.Name) { Layer = Layers.Pick };
        var building = house.Add<T>();
        building.Type = Assets.Add(new BuildingType
        {
            Name = card.Name, FileId = card.Id, Description = card.Says, Keywords = [Keyword], Cost = Coins(card.Coins),
            SupplyCost = card.Watts > 0 ? new(_watts, card.Watts) : default, Size = new(4, 4),
            Icon = card.Icon, BuildGridIcon = card.Icon,
            Sound_Select = SoundTable.Find(card.Name is "Outfitter" or Kiosk or SwapShop ? "shop bell" : "building"),
        });
        var parts = new ItemLevelVisibility.ConditionalVisibility[levels];
        for (var level = 0; level < levels; level++)
        {
            var shown = levels == 1 ? house : house.Joint($"Level {level}", default);
            look(shown, level);
            shown.Active = level == 0;
            // The last look is also used for all higher levels.
            parts[level] = new() { Object = shown, LevelMask = level == levels - 1 ? uint.MaxValue << level : 1u << level };
        }
        if (levels > 1)
            house.Add(new ItemLevelVisibility { Parts = parts });
        house.AddTouch();
        // The ground is blocked in whole cells, about as far as the walls reach. Soldiers need a way to the beacon
        // between two buildings.
        house.Add(new NavObstacle { Centre = new(0, 1, 0), Size = new(2.2f, 2, 2.2f), StopsZombies = true });
        house.Add(new BuildingLook { Lit = Surfaces.Lit, Dark = Surfaces.Dark, Working = Player(house, working), Done = Player(house, done) });
        Made.Add(building);
        return building;
    }

    /// <summary>
    /// Makes a slot for one turret of any kind that the base takes. Soldiers reach it from the ground.
    /// </summary>
    private static ESlotBuilding MakeNestSlot(SceneObject house)
    {
        var body = house.Joint("Nest", new(0, Houses.NestHeight, 0));
        var reach = body.Joint("Reach", new(0, -Houses.NestHeight, 0));
        reach.Layer = Layers.Slots;
        reach.Add(new SphereCollider { Radius = 1.6f });
        return (ESlotBuilding)body.Add(new ESlotBuilding
        {
            KeywordWhitelist = [Turrets.Yard, Turrets.Hill, Turrets.High, Turrets.Sea], PulseEffect = body.AddPulse(),
        });
    }

    /// <summary>Makes the mine, which stands by itself and digs once its permit is bought.</summary>
    private static void MakeMine()
    {
        var gems = Assets.Find<Currency>(Money.Gems);
        var mine = Build<EIAPMine>(new("Mine", "mine", Icons.Mine, "Brings up a gem every four hours."), Houses.Mine,
            new AnimationClip("Dig", 8, loops: true).Turn("Wheel", share => new(360 * share, 0, 0)));
        mine.Type!.Keywords = [];
        // The cart is empty until the mine may dig.
        var cart = mine.Transform.Find("Gems")!.SceneObject;
        cart.Active = false;
        // Meanwhile, a glint over the cart shows that the mine is worth a look.
        var offer = mine.SceneObject.Joint("Offer", cart.Transform.LocalPosition with { Y = 0.3f });
        mine.InteractParticles = Template.Instantiate(Bursts.Glint, offer).SceneObject;
        mine.SceneObject.Add(new ItemLevelVisibility
        {
            Parts = [new() { Object = cart, LevelMask = uint.MaxValue << 1 }, new() { Object = offer, LevelMask = 1 }],
        });
        mine.Store = Play.StoreTypes.Play;
        mine.Mask = StoreItems.MineMask;
        mine.UnlockItem = StoreItems.Permit;
        mine.HeroItem = StoreItems.Permit;
        mine.IncomePerTick = new(gems, 1);
        mine.TickRate = 1f / FourHours;
        mine.InteractPivot = mine.SceneObject.Joint("Counter", new(0, 0, 3), yaw: 180).Transform;
        mine.ResourceTemplates = [Pickup("Gem", new(gems, 1), "gem", Finds.GemPile), Pickup("Lost wages", Coins(1), "coins", Finds.CoinPile),
            Pickup("Lost wages", Coins(2), "coins", Finds.CoinPile)];
        mine.SpawnPoints = (TransformCollection)mine.SceneObject.Add(new TransformCollection
        {
            Transforms = Around(6),
        });
    }

    /// <summary>Makes a stand that is in the land from the beginning, and is never built.</summary>
    private static void MakeStand(Card card, Action<SceneObject> look, Play.StoreTypes store)
    {
        var stand =
            Build<EBuildingStore>(card, look, new AnimationClip("Wind", 5, loops: true).Turn("Umbrella", share => new(0, 0, 2 * MathF.Sin(share * MathF.Tau))));
        stand.Type!.Keywords = [];
        stand.Type.IsUnlocked = false;
        stand.Store = store;
    }

    /// <summary>Makes the office where heroes come ashore once the jetty is mended.</summary>
    private static void MakeFerryOffice()
    {
        var office =
            Build<EBuildingStore>(new(FerryOffice, "ferry", Icons.Squad, "Planks, tokens, and a list of odd jobs. No tickets today."), Stands.FerryOffice,
                new AnimationClip("Flag", 3, loops: true).Turn("Flag", share => new(0, 14 * MathF.Sin(share * MathF.Tau), 0)));
        office.Type!.Keywords = [];
        office.Type.IsUnlocked = false;
        office.Store = Play.StoreTypes.Play;
        office.Mask = StoreItems.FerryMask;
        office.BuildingUIOverride = FerryPart.Panel.Reference;
    }

    private static TransformCollection.TransformData[] Around(int count)
    {
        var places = new TransformCollection.TransformData[count];
        for (var i = 0; i < count; i++)
            places[i] = new(Turn.Euler(0, 40 + 40 * i, 0).Rotate(new(0, 0, 4.5f + i % 3)), Turn.Euler(0, 70 * i, 0));
        return places;
    }

    /// <summary>Makes money that lies on the ground. A soldier who walks over it or a click collects it.</summary>
    public static EResourcePickup Pickup(string name, ResourceSet money, string sound, Action<SceneObject> look)
    {
        var pickup = new SceneObject(name) { Layer = Layers.Pick }.Add<EResourcePickup>();
        pickup.Resource = money;
        pickup.Sound_Collect = SoundTable.Find(sound);
        look(pickup.SceneObject);
        pickup.SceneObject.Add(new SphereCollider { Centre = new(0, 0.4f, 0), Radius = 0.8f });
        return pickup;
    }

    private static void MakeSite()
    {
        var site = new SceneObject("Site") { Layer = Layers.Pick }.Add<EBuildingConstruction>();
        site.Type = Assets.Add(new BuildingType { Name = "Site", FileId = "site", Description = "Something is being built here.", Size = new(4, 4) });
        site.Construction.TotalBuildPoints = 7;
        site.HologramMaterial = new Material("Hologram");
        site.BeginParticlesTemplate = Bursts.Dust;
        site.CompleteParticlesTemplate = Bursts.Dust;
        site.SoundConstruction = SoundTable.Find("hammer");
        site.SoundComplete = SoundTable.Find("built");
        site.SceneObject.Add(new BoxCollider { Centre = new(0, 1.3f, 0), Size = new(3.6f, 2.6f, 3.6f) });
        Made.Add(site);
    }

    private static ClipPlayer? Player(SceneObject house, AnimationClip? clip) => clip is null ? null : (ClipPlayer)house.Add(new ClipPlayer { Clip = clip });

    /// <summary>Makes a clip that turns the part with a name, whatever the building's level is.</summary>
    private static AnimationClip Each(float seconds, bool loops, string part, Func<float, Vector3> turn)
    {
        var clip = new AnimationClip(part, seconds, loops);
        for (var level = 0; level < ClipLevels; level++)
            clip.Turn($"{part}{level}", turn);
        return clip;
    }

    /// <summary>Makes a clip in which the lid of the teapot hops.</summary>
    private static AnimationClip Hop()
    {
        var clip = new AnimationClip("Hop", 5, loops: true);
        for (var level = 0; level < ClipLevels; level++)
            clip.Move($"Lid{level}", (4.4f, default), (4.5f, new(0, 0.22f, 0)), (4.6f, default), (4.7f, new(0, 0.12f, 0)), (4.8f, default));
        return clip;
    }

    /// <summary>
    /// The rotation of a key that runs down by a quarter turn and is wound up by three. It looks the same from both
    /// sides.
    /// </summary>
    private static Vector3 Wind(float share)
    {
        var time = share * 6;
        if (time < 4.5f)
            return new(0, 20 * time, 0);
        var pull = (time - 4.5f) * 2;
        return new(0, 90 - 90 * (MathF.Floor(pull) + Scalar.SmoothStep(0, 1, Scalar.Clamp01((pull - MathF.Floor(pull)) * 1.6f))), 0);
    }

    /// <summary>Makes a clip in which the ears turn apart and together.</summary>
    private static AnimationClip Prick()
    {
        var clip = new AnimationClip("Listen", 7, loops: true);
        for (var level = 0; level < ClipLevels; level++)
            foreach (var side in (int[])[-1, 1])
                clip.Turn(side < 0 ? $"EarL{level}" : $"EarR{level}", share => new(0, side * 15 * MathF.Sin(share * MathF.Tau), 0));
        return clip;
    }

    /// <summary>Makes a clip that lifts the hat, to make room for a hero who changes his clothes.</summary>
    private static AnimationClip Lift()
    {
        var clip = new AnimationClip("Lift", 1.6f);
        for (var level = 0; level < ClipLevels; level++)
            clip.Move($"Hat{level}", (0, default), (0.25f, new(0, 0.3f, 0)), (1.3f, new(0, 0.3f, 0)), (1.6f, default));
        return clip;
    }

    /// <summary>The position of a lamp on its board, into which it sinks while it is off.</summary>
    private static Vector3 Shown(bool isOn) => isOn ? default : new(0, 0, -0.08f);

    private static ResourceSet Coins(double amount) => new(_coins, amount);
}
