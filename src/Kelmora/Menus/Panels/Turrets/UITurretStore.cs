using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Engine.Particles;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>Sells turrets to the base in view, with a card for each turret that the player may see.</summary>
public partial class UITurretStore : UICommandPanel
{
    private static readonly RunValue<SlotFinderLogic> Finder = new(static () => new());

    /// <summary>The crate for turrets whose kind has none of its own; null to deliver those without a crate.</summary>
    public ECrate? DeliveryCrate;

    public UITurretStoreItem? ItemPrefab;

    /// <summary>Shown while there is nothing to sell.</summary>
    public SceneObject? GOEmpty;

    /// <summary>
    /// The text that says that there is nothing to sell. <see cref="EmptyNote"/> says how to make the first turret for this base.
    /// </summary>
    public Text? EmptyTitle;
    public Text? EmptyNote;

    /// <summary>The text that says how the player gets the next turret for this base.</summary>
    public Text? WayNote;

    /// <summary>Sets the prices.</summary>
    public TA_Upgrade? TurretBuyer;

    public ParticleSystem? AdwatchBuyParticles;

    /// <summary>The item that lets the base fuse turrets by itself.</summary>
    public StoreItem? AutoFuseItem;

    public int AutoFuseMinutes = 30;
    public Image? AutoFuseIcon;
    public Text? AutoFuseText;
    public Button? AutoFuseButton;
    public AudioClipBundle? Sound_PurchaseTurret;

    /// <summary>The button that shows the previous lit base. <see cref="BtnNext"/> shows the next one.</summary>
    public Button? BtnPrev;
    public Button? BtnNext;

    private UIItemBinding<TurretLevelType, UITurretStoreItem>? _items;
    private int _shownSeconds = -1;
    private (BaseSegment? Segment, BaseStep? Step) _supply;
    private (BaseSegment? Segment, BaseStep? Step, ETurret? Next, int Seconds) _way;

    /// <summary>Finds slots for turrets. The world uses it as well when it creates a turret.</summary>
    public static SlotFinderLogic SlotFinder => Finder.Value;

    private BaseSegment? Segment => PlayUI?.ActiveSegment;

    private bool IsAutoFusing => _shownSeconds >= 0;

    /// <summary>Opens the store, and shows the stage of the base with its turrets.</summary>
    public override void Activate()
    {
        base.Activate();
        if (Segment?.Stages is not { CurrentStage: not { IsTurret: true } } stages)
            return;
        foreach (var stage in stages.Stages)
            if (stage.IsTurret)
            {
                stage.RequireActive();
                return;
            }
    }

    public void DeltaBase(int delta) => PlayUI?.ModeSelectUI?.DeltaItem(delta);

    /// <summary>The base that accepts a turret: the one in view, or else any lit one.</summary>
    public BaseSegment? FindValidSegmentFor(ETurret turret)
    {
        if (Segment is { } viewed && viewed.GetAcceptsTurret(turret))
            return viewed;
        var lit = World?.BaseSegmentSystem?.ActiveSegments ?? [];
        for (var i = 0; i < lit.Count; i++)
            if (lit[i].GetAcceptsTurret(turret))
                return lit[i];
        return null;
    }

    public ResourceSet GetCost(UITurretStoreItem card) => card.Item.TurretPrefab is { } turret ? GetCost(turret) : ResourceSet.None;

    /// <summary>The income of the turret in the base that accepts it, with all upgrades there.</summary>
    public ResourceSet GetIncomePerMinute(UITurretStoreItem card)
    {
        if (card.Item is not { TurretPrefab: { } turret, Type: { } type })
            return ResourceSet.None;
        var income = type.GetLevelConfig(card.Item.Level).GetIncomePerMinute();
        return FindValidSegmentFor(turret)?.ModifyIncome(income, enableJitter: false) ?? income;
    }

    protected override void OnFrame()
    {
        UpdateCards();
        UpdateEmpty(_items is not { Count: > 0 });
        if (BtnPrev is not null)
            BtnPrev.Interactable = PlayUI?.ModeSelectUI?.GetDeltaItem(-1) is not null;
        if (BtnNext is not null)
            BtnNext.Interactable = PlayUI?.ModeSelectUI?.GetDeltaItem(1) is not null;
        UpdateAutoFuse();
    }

    private void UpdateEmpty(bool isEmpty)
    {
        if (GOEmpty is not null)
            GOEmpty.Active = isEmpty;
        if (!isEmpty || EmptyNote is null || Segment is not { } segment)
            return;
        var step = BaseStep.FindSupply(segment);
        var now = (segment, step);
        if (now == _supply)
            return;
        _supply = now;
        EmptyTitle?.Value = TurretFuse.FindKindBelow(segment)?.Type?.NextUpgrade is { } first
            ? $"This base takes {first.Name}s and better. None is for sale yet." : "What this base takes is not for sale yet.";
        EmptyNote.Value = DescribeSupply(segment, step) ?? "";
    }

    internal ResourceSet GetCost(ETurret turret) => TurretBuyer?.GetPurchaseCost(turret, FindValidSegmentFor(turret))
        ?? Play?.GetTurretCost(turret.Type?.Cost ?? ResourceSet.None, FindValidSegmentFor(turret)) ?? ResourceSet.None;

    private void UpdateCards()
    {
        if (ItemPrefab is null)
            return;
        _items ??= new(ItemPrefab);
        using var pass = _items.BeginFilling();
        if (Play is not { TurretTypes: { } kinds } play || Segment is not { } segment)
            return;
        ETurret? next = null;
        var (isOffered, isForCoins) = (false, false);
        foreach (var kind in kinds)
        {
            if (kind is not ETurret { Type: { } type } turret || !segment.GetAcceptsTurret(turret))
                continue;
            for (var level = 0; level < type.LevelCount; level++)
                // When prices depend on the best turret, all levels of a kind cost the same, so only the highest one is offered.
                if (play.GetTurretUnlockState(type, level) is { IsRevealed: true } unlocked
                    && !(TurretBuyer is not null && level + 1 < type.LevelCount && play.GetTurretUnlockState(type, level + 1).IsRevealed))
                    pass.RequireItem(new TurretLevelType(turret, level, GetPurchaseType(turret, unlocked)));
            if (!play.GetTurretUnlockState(type, turret.SelfLevel).IsRevealed)
                continue;
            isOffered = true;
            if (play.GetIsForCoins(turret))
                isForCoins = true;
            else if (!type.Cost.IsNone)
                next ??= turret;
        }
        ShowWay(segment, isOffered && !isForCoins ? BaseStep.FindSupply(segment) : null, next);
    }

    /// <param name="step">
    /// The step in another base that brings the first turret for this one. It is shown first, because it is quicker.
    /// </param>
    private void ShowWay(BaseSegment segment, BaseStep? step, ETurret? next)
    {
        var crates = segment.Deliveries;
        if ((segment, step, next, crates.IsAlive() ? (int)crates.TimeToCrate : 0) is var now && now == _way)
            return;
        _way = now;
        var note = DescribeSupply(segment, step) ?? (next is not null && BaseStep.FindKind(World, Play.GetLevelForCoins(next)) is { } last
            ? $"Once you have made the {last.Name}, coins buy {next.Name}s." : "");
        WayNote?.Value = $"{note}{(crates.IsAlive() ? crates.DescribeNextCrate() : "")}".TrimStart();
    }

    private static string? DescribeSupply(BaseSegment segment, BaseStep? step) =>
        step is { Title: var title } && TurretFuse.FindKindBelow(segment)?.Type?.NextUpgrade is { } made ? $"For {made.Name}s: {title}." : null;

    private TurretLevelType.PurchaseTypes GetPurchaseType(ETurret turret, Play.TurretUnlockState unlocked)
    {
        if (TurretBuyer is null)
            return unlocked.IsPurchasable ? TurretLevelType.PurchaseTypes.Currency : TurretLevelType.PurchaseTypes.Invalid;
        var price = TurretBuyer.GetPurchaseCost(turret);
        return price.IsAdvert ? TurretLevelType.PurchaseTypes.Advert
            : price.IsNone ? TurretLevelType.PurchaseTypes.Invalid
            : TurretLevelType.PurchaseTypes.Currency;
    }

    private void UpdateAutoFuse()
    {
        if (AutoFuseText is null || AutoFuseItem is null)
            return;
        var running = Segment?.StoreContext?.GetTimedPurchase(AutoFuseItem) ?? default;
        var isRunning = running.Item is not null;
        var isOffered = !isRunning && AdvertOffers.IsReady;
        AutoFuseText.SceneObject.Active = !isOffered;
        AutoFuseButton?.Interactable = isRunning || isOffered;
        if (AutoFuseIcon is not null)
            AutoFuseIcon.SceneObject.Active = isOffered;
        if (!isRunning)
        {
            _shownSeconds = -1;
            AutoFuseText.Value = AdvertOffers.Label;
            return;
        }
        var seconds = (int)running.Timer.TotalSeconds;
        if (seconds == _shownSeconds)
            return;
        _shownSeconds = seconds;
        AutoFuseText.Value = TextExt.StringifyTime(running.Timer.ToWholeUnits(), TextExt.TimeFormat.TinySecondsPlus);
    }
}
