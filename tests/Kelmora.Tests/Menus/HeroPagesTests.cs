using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Menus;
using Kelmora.Rendering;
using Kelmora.Store;
using Kelmora.Tests.Game;
using Kelmora.Units;

namespace Kelmora.Tests.Menus;

/// <summary>The hero's clothes, the things that gems buy, and hired heroes, in the game as it is shipped.</summary>
public sealed class HeroPagesTests : IDisposable
{
    private readonly AuthoredGame _game = new();

    public HeroPagesTests()
    {
        _game.Start();
        World.MissionSystemV2!.BeginUnload();
        World.MissionSystemV2.SceneObject.Active = false;
        _game.Run(1);
    }

    private static World World => AuthoredGame.Play.World!;
    private static ESoldier Hero => World.Soldier!;
    private static ResourceItemBase Tokens => AuthoredGame.Play.GetResource(Assets.Find<Currency>(Money.HeroTokens)!)!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Clothes_that_are_tried_on_are_worn_once_the_page_closes()
    {
        var before = Hero.Customizations!.Hash;
        Hero.WearItem(Wardrobe.Find(Wardrobe.Letter), true);
        var page = Open<UIPlayerCustomizer>("UIPlayerCustomizer");
        // A mission that ends takes back what he carried.
        Hero.WearItem(Wardrobe.Find(Wardrobe.Letter), false);
        Back();
        Assert.Equal(before, Hero.Customizations!.Hash);

        page.NavigateToSelf();
        _game.Run(0.5);
        var kinds = new List<UIPlayerCustomizerCategory>();
        page.SceneObject.GetBelow(kinds);
        var headgear = kinds.Single(kind => kind.CategoryName == Wardrobe.Headgear);
        var count = headgear.Category!.Items.Length;
        Assert.False(headgear.ColorCustomizer!.SceneObject.Active);
        // The hat that the hero wears at first has a name as well.
        Assert.Equal("Cap", page.FindWorn(headgear.Category));
        // "None" is one of the choices, in both directions.
        var seen = new List<int>();
        for (var i = 0; i <= count; i++, headgear.NextSelectedPart())
            seen.Add(headgear.Index);
        Assert.Equal(Enumerable.Range(-1, count + 1), seen);
        Assert.Equal(-1, headgear.Index);
        headgear.PrevSelectedPart();
        Assert.Equal(count - 1, headgear.Index);
        headgear.SetSelectedPart(0);
        _game.Run(0.1);
        Assert.True(headgear.ColorCustomizer.SceneObject.Active);

        Assert.DoesNotContain(headgear.Item, Worn());
        Back();
        Assert.Contains(Wardrobe.Find("Sun hat"), Worn());
        Assert.NotNull(Hero.WeaponBinding);

        _game.Close(TimeSpan.FromMinutes(1));
        _game.Start();
        _game.Run(1);
        Assert.Contains(Wardrobe.Find("Sun hat"), Worn());

        // The page is still open when the game ends.
        page = Open<UIPlayerCustomizer>("UIPlayerCustomizer");
        page.SetItemEnabled(Wardrobe.Find("Sun hat"), false);
        page.SetColorChannel(Wardrobe.Coat, 3);
        _game.Run(0.1);
        _game.Close(TimeSpan.FromMinutes(1));
        _game.Start();
        _game.Run(1);
        Assert.DoesNotContain(Wardrobe.Find("Sun hat"), Worn());
        Assert.Equal(3, Open<UIPlayerCustomizer>("UIPlayerCustomizer").GetColorIndex(Wardrobe.Coat));
    }

    [Fact]
    public void A_fallen_hero_out_of_view_stands_in_the_mirror()
    {
        Hero.DeltaHitPoints(-1000);
        _game.Run(2);
        Hero.Model!.SetVisible(false);
        var page = Open<UIPlayerCustomizer>("UIPlayerCustomizer");
        var dreams = page.SceneObject.GetBelow<AnimatorStateEnable>()!.Items.Single();
        Assert.Equal((true, false), (page.SceneObject.GetBelow<CustomizableModel>()!.Renderer!.Enabled, dreams.Target.Active));
    }

    [Theory]
    [InlineData("closes the panel")]
    [InlineData("sells it")]
    [InlineData("closes the game")]
    public void Weapons_that_were_only_tried_are_given_back_when_the_outfitter_is_closed_or_sold(string then)
    {
        var outfitter = BuildOutfitter();
        var own = Hero.Weapon;
        Enter(outfitter);
        _game.Run(1);
        var cards = new List<UIStoreItem>();
        UIPlay.Instance!.CommandUI!.GetObjectNoLoad()!.Active!.GetBelow(cards);
        Assert.True(outfitter.TrySelectItem(cards.First(card => card.Item.Item is EI_Weapon weapon && !ReferenceEquals(weapon, own))));
        _game.Run(0.5);
        Assert.NotSame(own, Hero.Weapon);

        Assert.False(IsViewBack());
        if (then == "closes the game")
        {
            _game.Close(TimeSpan.FromMinutes(1));
            _game.Start();
            _game.Run(1);
            Assert.Equal(own!.Visuals[0].Name,
                Assert.Single(Worn(), static item => Array.Exists(item!.Parts, static part => part.ExclusiveChannels.Contains("Weapon")))!.Name);
            return;
        }
        if (then == "sells it")
            outfitter.DestroySelf();
        else
            Back();
        _game.Run(2);
        Assert.Same(own, Hero.Weapon);
        Assert.False(outfitter.IsInteracting);
        Assert.Empty(World.Squad!.Tasks);
        Assert.True(IsViewBack());

        static bool IsViewBack() => Vector3.Distance(CameraManager.FindMainCamera()!.Transform.Position, AuthoredGame.Play.Camera!.Transform.Position) < 1;
    }

    /// <summary>A panel that opened over the line would end it, and the player would never read it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_outfitters_panel_waits_for_a_line_that_is_more_than_a_remark(bool isRemark)
    {
        var outfitter = BuildOutfitter();
        // No line is shown while the lamp wakes.
        _game.Run(BaseLights.WakeDuration);
        var line = UIPlay.Instance!.DialogueUI!.ResolveObject()!.BeginDialogue(new(null, "Scout", "Look.", IsRemark: isRemark))!;
        _game.RunUntil(() => line.IsSeen, 5);
        Enter(outfitter);
        _game.Run(2);
        Assert.Equal(isRemark, IsOpen());
        line.EndDialogue(force: true);
        _game.Run(1);
        Assert.True(IsOpen());

        static bool IsOpen() => UIPlay.Instance!.CommandUI!.GetObjectNoLoad() is { ActiveDialog: not null };
    }

    [Fact]
    public void A_chest_waits_until_the_hero_is_dressed()
    {
        Open<UIPlayerCustomizer>("UIPlayerCustomizer");
        var chest = UIPlay.Instance!.ChestRevealRef!.ResolveObject()!;
        UIPlay.Instance.ShowChestRevealDialog(Assets.Find<EI_Weapon>(Weapons.LongBarrel)!);
        UIPlay.Instance.ShowChestRevealDialog(StoreItems.BoxOfWages);
        _game.Run(2);
        Assert.False(chest.IsActive);
        Back();
        // The chests come one after the other.
        foreach (var name in (string[])[Weapons.LongBarrel, "Box of wages"])
        {
            _game.Run(2);
            Assert.True(chest.IsActive && !chest.IsOpen && chest.ItemPivot!.ChildCount > 0);
            Assert.Contains(name, AuthoredGame.Read(chest.SceneObject.Name), StringComparison.Ordinal);
            Assert.DoesNotContain("{{", AuthoredGame.Read(chest.SceneObject.Name), StringComparison.Ordinal);
            chest.Tapped();
            _game.Run(2);
            chest.Tapped();
        }
        _game.Run(2);
        Assert.False(chest.IsActive);
    }

    [Fact]
    public void Only_one_thing_is_worn_in_a_place_of_the_grid()
    {
        var page = Open<UIPlayerCustomizer>("UIPlayerCustomizer");
        var (rucksack, rockets, goggles) = (Wardrobe.Find("Rucksack"), Wardrobe.Find("Rocket rucksack 1"), Wardrobe.Find("Goggles"));
        var other = new CustomizableItem { Name = "Basket", Parts = [new() { ExclusiveChannels = ["Pack"] }] };
        page.SetItemEnabled(other, true);
        page.SetItemEnabled(rockets, true);
        page.SetItemEnabled(goggles, true);
        Cell(page, rucksack).ToggleEnabled();
        Assert.Equal((true, false, true), (page.GetItemEnabled(rucksack), page.GetItemEnabled(other), page.GetItemEnabled(goggles)));
        // A bought thing that the rucksack covers stays on the hero.
        Assert.True(page.GetItemEnabled(rockets));
        page.SetItemEnabled(rucksack, false);
        Assert.False(Cell(page, rucksack).Toggle!.IsOn);
    }

    [Theory]
    [InlineData("Sharp eyes", 10, true, 0)]
    [InlineData("Union rate", 14, false, 14)]
    [InlineData("Union rate", 15, true, 0)]
    public void Gems_buy_an_item_only_when_they_cover_its_price(string item, double gems, bool isBought, double left)
    {
        AuthoredGame.Play.GetResource(AuthoredGame.Play.PremiumResource)!.SetAmount(gems);
        var page = Open<UIPremiumStore>("UIPremiumStore");
        Card(page, item).Purchase();
        _game.Run(0.5);
        Assert.Equal(left, AuthoredGame.Gems);
        Assert.Equal(isBought, AuthoredGame.Play.Store_Play!.GetPurchase(Assets.Find<StoreItem>(item)!).IsPurchased);
        Assert.Equal(!isBought, AuthoredGame.IsShown("DLG_Message"));
        // The back key closes the message first.
        if (!isBought)
            Back();
        Assert.True(page.IsActive);
        Back();
        Assert.False(page.IsActive);
    }

    [Fact]
    public void The_ferry_office_hires_out_heroes_once_the_jetty_is_mended()
    {
        _game.AwaitView();
        World.Selection!.SelectEntity(FindOffice(), append: false);
        _game.Run(1);
        Scenes.FindObject("TAB_UIMultiplayer")!.Get<UIMultiplayer>()!.OpenHeroes();
        _game.Run(0.5);
        var store = Scenes.FindObject("TAB_UIMPStore")!.Get<UIMPStore>()!;
        Assert.True(store.IsActive);
        Assert.False(store.HeroesUI!.Toggle!.Interactable);
        Assert.Null(World.MPNPCSystem!.GetHero(Kelmora.Game.Instance!.Networking!.RequireHero("Runa")));

        AuthoredGame.Play.GetResource(AuthoredGame.Play.StandardResource)!.SetAmount(2_500);
        Card(store, "New planks").Purchase();
        _game.Run(0.2);
        Assert.True(store.HeroesUI.Toggle.Interactable);
        store.HeroesUI.Toggle.IsOn = true;
        _game.Run(0.5);
        Assert.True(store.HeroesUI.IsActive);
        Assert.False(store.SceneObject.Active);

        Hire(store.HeroesUI, "Bent");
        Assert.True(AuthoredGame.IsShown("DLG_Message"));
        Back();
        Tokens.SetAmount(2);
        Hire(store.HeroesUI, "Bent");
        Assert.Equal(1, Tokens.Amount);
        Assert.False(store.HeroesUI.IsActive);
        Assert.Contains("on the way", AuthoredGame.Read("Tiny info box"));
        var bent = World.MPNPCSystem.GetHero(Kelmora.Game.Instance.Networking.RequireHero("Bent"))!;
        Assert.NotNull(bent);
        Assert.NotNull(bent.WeaponBinding);
        var worn = new List<CustomizableItem?>();
        bent.Customizations!.GetItems(worn);
        Assert.Superset(new HashSet<CustomizableItem?> { Wardrobe.Find("Nightcap"), Wardrobe.Find("Rifle") }, worn.ToHashSet());
        // The same hero cannot be hired twice.
        Assert.False(World.MPNPCSystem.RecruitHero(bent.Hero!));
        _game.Run(20, framesPerSecond: 30);
        Assert.InRange(Vector3.Distance(bent.Position, Hero.Position), 0, 8);

        var names = new List<UIHeroNameItem>();
        Scenes.FindObject("UIHeroNames")!.GetBelow(names, includeOff: true);
        Assert.Contains("Bent", names.Select(name => name.TxtName!.Value));
        // The names of two heroes in the same place can still be read.
        var runa = World.MPNPCSystem.RequireHero(Kelmora.Game.Instance.Networking.RequireHero("Runa"))!;
        bent.Transform.Position = runa.Transform.Position = Hero.Position;
        _game.Run(0.1);
        names.Clear();
        Scenes.FindObject("UIHeroNames")!.GetBelow(names, includeOff: true);
        var places = names.Where(name => name.TxtName!.Value is "Bent" or "Runa")
            .Select(name => name.TxtName!.RectTransform.RectIn(name.Transform.Parent!)).ToArray();
        Assert.Equal(2, places.Length);
        Assert.False(places[0].Overlaps(places[1]));

        // A name is not half hidden by a panel, either.
        var hud = Kelmora.Hud.UIPlay.Instance!;
        var inventory = hud.SceneObject.GetBelow<UIInventory>(includeOff: true)!;
        hud.SceneObject.GetBelow<UISoldierPanel>(includeOff: true)!.ShowTab(inventory);
        _game.Run(0.5);
        Assert.True(inventory.SceneObject.IsLive);
        var bag = (RectTransform)inventory.Transform.Find("Panel")!;
        var (free, hidden) = (0, 0);
        for (var nearer = 0; nearer <= 30; nearer += 3)
        {
            bent.Transform.Position = Hero.Position - (Kelmora.Input.CameraManager.FindMainCamera()!.Transform.Forward with { Y = 0 }).Unit() * nearer;
            _game.Run(0.4);
            var label = names.Single(name => name.TxtName!.Value == "Bent");
            if (!label.SceneObject.Active)
                hidden++;
            else if (!bag.RectIn(label.Transform.Parent!).Overlaps(label.TxtName!.RectTransform.RectIn(label.Transform.Parent!)))
                free++;
            else
                Assert.Fail($"The bag hides a part of the name, with Bent {nearer} nearer than the hero.");
        }
        Assert.True(free > 0 && hidden > 0, $"{free} free, {hidden} hidden");
        bent.SceneObject.Destroy();
        _game.Run(0.1);
        names.Clear();
        Scenes.FindObject("UIHeroNames")!.GetBelow(names, includeOff: true);
        Assert.DoesNotContain("Bent", names.Select(name => name.TxtName!.Value));
    }

    [Fact]
    public void A_token_for_which_there_is_no_room_is_not_paid()
    {
        var token = Assets.Find<StoreItem>("Hero token")!;
        Tokens.SetAmount(3);
        Assert.True(AuthoredGame.Play.Store_Play!.BeginPurchase(token).GetResult().IsSuccess);
        Assert.False(AuthoredGame.Play.Store_Play.BeginPurchase(token).GetResult().IsSuccess);
        Assert.Equal((4, 7), (Tokens.Amount, AuthoredGame.Gems));
    }

    [Fact]
    public void A_token_is_sold_for_each_neighbour_and_none_after_the_last_was_hired()
    {
        var (store, token) = (AuthoredGame.Play.Store_Play!, Assets.Find<StoreItem>("Hero token")!);
        store.ForcePurchase(StoreItems.NewPlanks);
        AuthoredGame.Play.GetResource(AuthoredGame.Play.PremiumResource)!.SetAmount(100);
        foreach (var neighbour in Kelmora.Game.Instance!.Networking!.GetRecruitableHeroes()!)
        {
            Assert.True(store.BeginPurchase(token).GetResult().IsSuccess);
            Assert.True(World.MPNPCSystem!.RecruitHero(neighbour) && Tokens.TakeWhole(1));
        }
        Assert.False(store.BeginPurchase(token).GetResult().IsSuccess);
        Assert.Equal((0, 88), (Tokens.Amount, AuthoredGame.Gems));
    }

    [Fact]
    public void The_panel_of_the_switchboard_shows_its_tokens()
    {
        var board = MonoEntityExt.Create((EBuildingHackCentre)Buildings.Find(Buildings.Switchboard), World);
        board.TokenCount = 5;
        World.Selection!.SelectEntity(board, append: false);
        _game.Run(1);
        Assert.Equal(5, Count(Color.White));
        board.TokenCount = 1;
        _game.Run(0.1);
        Assert.Equal((1, 3), (Count(Color.White), Count(null)));

        static int Count(Color? color)
        {
            var tokens = new List<UIMinigameToken>();
            Scenes.FindObject("TAB_Switchboard")!.GetBelow(tokens);
            return tokens.Count(token => color is null || token.Image!.Color == color);
        }
    }

    private EBuildingStoreInteract BuildOutfitter()
    {
        _game.AwaitView();
        var home = World.BaseSegmentSystem!.BaseSegments[0];
        home.SetMode(BaseSegment.Modes.Activated);
        _game.Run(1);
        var slot = home.Slots.OfType<ESlotBuilding>().First(static slot => slot.FindBuildableById(Buildings.Find("Outfitter").Type!.FileId) is not null);
        return (EBuildingStoreInteract)slot.ForceBuild(Buildings.Find("Outfitter"), enableConstruction: false).Instance!;
    }

    private void Enter(EBuildingStoreInteract store)
    {
        World.Squad!.WarpToPosition(store.GetInteractPosition(Hero));
        World.Squad.AppendTask(new TaskInteract(store), cancelExisting: true, playEffects: true);
        _game.RunUntil(() => store.IsInteracting, 10);
    }

    private static EBuildingStore FindOffice()
    {
        var stores = new List<EBuildingStore>();
        World.GetBelow(stores);
        return stores.Single(store => store.Type!.Name == Buildings.FerryOffice);
    }

    private static List<CustomizableItem?> Worn()
    {
        var items = new List<CustomizableItem?>();
        Hero.Customizations!.GetItems(items);
        return items;
    }

    private static UIPlayerCustomizerCategoryGridItem Cell(Component page, CustomizableItem item)
    {
        var cells = new List<UIPlayerCustomizerCategoryGridItem>();
        page.SceneObject.GetBelow(cells);
        return cells.Single(cell => cell.Item == item);
    }

    private static UIStoreItem Card(Component page, string name)
    {
        var cards = new List<UIStoreItem>();
        page.SceneObject.GetBelow(cards);
        return cards.Single(card => card.Item.Item?.Name == name);
    }

    private void Hire(UIMPHeroes page, string name)
    {
        var heroes = new List<UIMPHeroItem>();
        page.SceneObject.GetBelow(heroes);
        heroes.Single(hero => hero.Item.Name == name).Recruit();
        _game.Run(0.5);
    }

    private T Open<T>(string name) where T : UIPage
    {
        var page = Scenes.FindObject(name)!.Get<T>()!;
        page.NavigateToSelf();
        _game.Run(0.5);
        return page;
    }

    /// <summary>Presses the back key.</summary>
    private void Back()
    {
        Assert.True(Scenes.FindObject("Interface")!.Get<GUIRootKv>()!.SendBack());
        _game.Run(0.5);
    }
}
