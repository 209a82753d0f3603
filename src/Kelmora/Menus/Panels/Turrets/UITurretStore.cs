using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Engine.Particles;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>Sells turrets to the base that is looked at: a card for each level that the player may see.</summary>
public partial class UITurretStore : UICommandPanel
{
    private static readonly RunValue<SlotFinderLogic> Finder = new(static () => new());

    /// <summary>Brings turrets whose kind has no crate of its own; without one they arrive unpacked.</summary>
    public ECrate? DeliveryCrate;

    public UITurretStoreItem? ItemPrefab;

    /// <summary>Shown while it has nothing to sell.</summary>
    public SceneObject? GOEmpty;

    /// <summary>Says so, and below it where this base's first turret is made.</summary>
    public Text? EmptyTitle;
    public Text? EmptyNote;

    /// <summary>What brings the next turret for here, or lets coins buy it.</summary>
    public Text? WayNote;

    /// <summary>Makes the prices.</summary>
    public TA_Upgrade? TurretBuyer;

    public ParticleSystem? AdwatchBuyParticles;

    /// <summary>Fuses by itself while the base has it.</summary>
    public StoreItem? AutoFuseItem;

    public int AutoFuseMinutes = 30;
    public Image? AutoFuseIcon;
    public Text? AutoFuseText;
    public Button? AutoFuseButton;
    public AudioClipBundle? Sound_PurchaseTurret;

    /// <summary>To the neighbouring bases.</summary>
    public Button? BtnPrev;
    public Button? BtnNext;

    private UIItemBinding<TurretLevelType, UITurretStoreItem>? _items;
    private int _shownSeconds = -1;
    private (BaseSegment? Segment, BaseStep? Step) _supply;
    private (BaseSegment? Segment, BaseStep? Step, ETurret? Next, int Seconds) _way;

    /// <summary>Serves the world as well, when it spawns a turret.</summary>
    public static SlotFinderLogic SlotFinder => Finder.Value;

    private BaseSegment? Segment => PlayUI?.ActiveSegment;

    private bool IsAutoFusing => _shownSeconds >= 0;

    /// <summary>Shows the part of the base that its turrets stand in.</summary>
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

    /// <summary>The base that would take the turret: the one that is looked at, or else any lit one.</summary>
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

    /// <summary>In the base that would take it, with all that is owned there.</summary>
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
                // With a buyer all levels of a kind cost the same: nobody pays that for less than the best.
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

    /// <param name="step">In another base. It is sooner done than what lets coins buy the first kind of this one.</param>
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
