/*
 * Places the things to pick up, open or break, and the counters that show how many journals and
 * shells are found. BuildFinds makes one LandFinds and hands it to the other builders, which add
 * their things to the land through it and group many of them in named collections.
 * Array.ConvertAll keeps the order of the place lists, so a thing has the same number in its
 * collection as its place has in the list. BuildFinds needs a world in the play, and it calls the
 * other builders itself, apart from Count, which BuildShells and BuildJournals use to finish their
 * counters.
 */
using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Interface;
using Kelmora.Missions;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Content.Places;

// Things that the player finds when he leaves the road.
internal static partial class GameScene
{
    /// <summary>
    /// The text of the shell counter says "Five shells each", so that text has to change with this
    /// number. The 12 heaps hold 60 shells together.
    /// </summary>
    private const int ShellsEach = 5;
    /// <summary>
    /// The six piles hold 24 gems together.
    /// </summary>
    private const int GemsEach = 4;

    /// <summary>The most income that a cash machine contains, in minutes.</summary>
    private const int CashInMachine = 4;

    // Saved games know a found thing by its number in its list, so new places are added at the end of a list.
    private static readonly Vector2[] Shells =
    [
        new(96, 238), new(107, 237), new(115, 239), new(126, 237), new(131, 236), new(149, 237),
        new(159, 238), new(170, 237), new(179, 238), new(193, 239), new(203, 238), new(212, 237),
    ];

    /// <summary>The places of coins behind wrecks and houses, and their value in minutes of income.</summary>
    private static readonly (Vector2 Place, float Minutes)[] CoinPiles =
    [
        (new(168, 194), 0.1f), (new(67, 179), 0.1f), (new(92, 184), 0.1f), (new(103, 202), 0.15f), (new(55, 198), 0.15f), (new(85, 208), 0.15f),
        (new(206, 164.4f), 0.2f), (new(140, 74), 0.2f), (new(252, 29), 0.25f), (new(226, 36), 0.3f), (new(332, 161), 0.3f), (new(358, 164), 0.3f),
    ];

    /// <summary>
    /// The order matters here as it does for the shells: a place put in the middle would shift the
    /// numbers of the piles after it.
    /// </summary>
    private static readonly Vector2[] GemPiles = [new(66, 200), new(159.4f, 64.8f), new(35.8f, 60), new(262, 76), new(232, 42), new(356, 186)];

    private static void BuildFinds(Play play)
    {
        var finds = new LandFinds(play.World!);
        // The counters' component has to exist before the two collections are built, because Count
        // makes the object of each counter below it.
        var counters = play.World!.DisplayCollections = new SceneObject("To find", play.World.SceneObject).Add<ActivatableDisplayCollections>();
        counters.Collections = [BuildJournals(finds, counters), BuildShells(finds, counters)];

        // The local function Money hides the class of the same name inside this method, so the
        // class is written as Kinds.Money here. For coins the amount is in minutes of income, so
        // 0.1 is worth six seconds of it. For gems it is a plain number of gems.
        finds.Collect("coins", Array.ConvertAll(CoinPiles, pile => Money(Kinds.Money.Coins, pile.Minutes, pile.Place, Finds.CoinPile, "coins")));
        finds.Collect("gems", Array.ConvertAll(GemPiles, place => Money(Kinds.Money.Gems, GemsEach, place, Finds.GemPile, "gem")));
        BuildExplosives(finds);
        // The order counts in this collection too: the two fireworks are numbers 0 and 1, and the
        // grenades are number 2.
        finds.Collect("things",
            Item(Abilities.Firework, new(102.4f, 195.5f)), Item(Abilities.Firework, new(166, 133)),
            Money(Kinds.Money.Grenades, 3, new(181.5f, 113), static box => box.Part("Box", Finds.Grenades()), "take"));
        BuildCrossings(finds);

        // The name is both the label of the plan and the key for Buildings.Find, so it has to be
        // written exactly as the building is named.
        Plan("Crow's nest", new(76.5f, 188.2f));
        Plan("Switchboard", new(232, 50));
        Plan(Buildings.DinnerBell, new(332, 66));
        BuildCashMachines(finds);
        BuildBoxes(finds);

        // The last argument is worked out from the place and isn't random, so a pile gets the same
        // value whenever the land is built, while its neighbours differ. A pile at X 168 gets
        // 1176.
        ActivatableEntity Money(string currency, float amount, Vector2 place, Action<SceneObject> look, string sound) =>
            finds.AddSmall(currency, place, new EResourcePickup
            {
                Resource = new(Assets.Find<Currency>(currency), amount), Sound_Collect = SoundTable.Find(sound),
            }, look, place.X * 7);

        // The look is a box of fireworks whatever the name is, so another ability would need a
        // look of its own.
        ActivatableEntity Item(string name, Vector2 place)
        {
            var pickup = finds.AddSmall(name, place, new EStoreItemPickup
            {
                Item = Assets.Find<Ability>(name), Store = Play.StoreTypes.Inventory, Sound_Collect = SoundTable.Find("take"),
            }, static box => box.Part("Box", Finds.Fireworks()));
            // The pickup is also used up when a soldier only walks over it.
            pickup.OnPickup += () => pickup.SetActivated(true);
            return pickup;
        }

        // Plans are not handed to Collect here, unlike the coins and gems, so they have no number
        // in a collection.
        void Plan(string building, Vector2 place) =>
            finds.AddSmall($"Plan of {building}", place,
                new EBlueprint { BuildingTemplate = Buildings.Find(building), Sound_Collect = SoundTable.Find("paper") },
                static roll => roll.Part("Roll", Finds.Blueprint()), 30);
    }

    private static ActivatableDisplayCollection BuildShells(LandFinds finds, Component owner)
    {
        // The same collection goes to Count, so the counter refers to the very heaps that are
        // placed here.
        var shells = finds.Collect("shells", Array.ConvertAll<Vector2, ActivatableEntity>(Shells, place => finds.AddSmall("Shell", place, new EResourcePickup
        {
            Resource = new(Assets.Find<Currency>(Money.Shells), ShellsEach), Sound_Collect = SoundTable.Find("shell"),
        }, Finds.Shell, place.X * 31)));
        return Count(owner, new ActivatableDisplayCollection(), "Shells", "Shell heaps", Icons.Shell, shells,
            "Five shells each. The swap shop in the village gives gems for them.");
    }

    /// <summary>
    /// Fills in the counter that the caller made, puts it on a new object below the owner and
    /// returns it. The caller chooses the type, which is how the journals pass a
    /// LoreDisplayCollection with their texts already in it.
    /// </summary>
    internal static ActivatableDisplayCollection Count(Component owner, ActivatableDisplayCollection counter, string id, string name, Sprite icon,
        ActivatableCollection things, string use)
    {
        counter.Id = id;
        counter.Display = new() { Name = name, Icon = icon, Use = use };
        counter.Collections = [things];
        return (ActivatableDisplayCollection)new SceneObject(name, owner.SceneObject).Add(counter);
    }

    /// <summary>Adds the cash machines, which a grenade opens.</summary>
    private static void BuildCashMachines(LandFinds finds)
    {
        // One template is made before the loop and serves all the machines, so a change to it
        // changes what each of them gives.
        var cash = Buildings.Pickup("Cash", new(Assets.Find<Currency>(Money.Coins), CashInMachine), "coins", Finds.CoinPile);
        foreach (var (place, yaw) in ((Vector2, float)[])[(new(90, 181.8f), 180), (new(230, 168), 180), (new(350, 164.6f), 200)])
        {
            var machine = finds.Add("ATM", place, new EDestructableResource
            {
                RequiredCurrencies = [Assets.Find<Currency>(Money.Grenades)!], ResourceTemplate = cash, Sound_Open = SoundTable.Find("bang"),
                Advice = "It is a cash machine, and it is full. A box of Grenades stands by the mine east of the old quarry, south of Shore.",
            }, yaw);
            // The key comes from the X of the place, rounded to a whole number: the machine at 90
            // is kept as "atm 90". Two machines therefore must not round to the same X, and moving
            // one along X changes its key. The EEmptied stands at the same place and points back
            // to its machine.
            machine.Memory = finds.Keep($"atm {place.X:0}", finds.Add("Emptied", place, new EEmptied { Thing = machine }));
            machine.SceneObject.Part("Machine", Finds.CashMachine());
            // With its centre at half its height, the box reaches from the foot of the machine up
            // to 2.4.
            machine.SceneObject.Add(new Engine.Collision.BoxCollider { Centre = new(0, 1.2f, 0), Size = new(1.3f, 2.4f, 1.1f) });
        }
    }

    /// <summary>Adds old boxes and barrels with some money in them. One hit breaks them.</summary>
    private static void BuildBoxes(LandFinds finds)
    {
        // Both models are made once and shared by the boxes in the loop.
        var (crate, barrel) = (Leftovers.Crate(), Leftovers.Barrel(Palette.Panel));
        foreach (var (place, isCrate) in ((Vector2, bool)[])
        [
            (new(143.5f, 180), true), (new(142, 178.4f), true), (new(148.6f, 180.6f), false), (new(155, 181), true), (new(156.4f, 182), false),
            (new(88, 195), true), (new(75, 199), false), (new(96, 204.5f), true), (new(236, 54), true), (new(342, 178), false),
        ])
        {
            var box = finds.Place("Old box", place, place.X * 17);
            AddModel(box, "Body", isCrate ? crate : barrel);
            // A size of 1.1 around a centre at 0.5 reaches from 0.05 below the foot of the box to
            // 1.05 above it.
            box.Add(new Engine.Collision.BoxCollider { Centre = new(0, 0.5f, 0), Size = new(1.1f) });
            box.Add(new PropDestructible
            {
                Income = new(Assets.Find<Currency>(Money.Coins), 5), DestroyParticles = Bursts.BoxBreaks,
                Sound_Destroy = SoundTable.Find("box breaks")
            });
        }
    }
}
