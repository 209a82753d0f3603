using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Store;

namespace Kelmora.Hud;

/// <summary>
/// Shows what the bases earned while the game was closed. The player already has the money, but the counters leave it out until
/// the box closes. The world rests meanwhile, so that no base falls while this page covers the view.
/// </summary>
public sealed partial class DLG_IdleIncome : DialogBox, IGUIRestsWorld
{
    private const float HoldSeconds = 1;
    private const float ReleaseSeconds = 0.8f;

    /// <summary>The template of a row. Its parent is the column of the rows.</summary>
    public DLG_IdleIncomeItem? ItemTemplate;

    /// <summary>The texts of the sums, "RStd" and "RPrem".</summary>
    public DynamicText DynamicText = new();

    public Button? BtnDouble;
    public AudioClipBundle? Sound_ItemPopIn;
    public AudioClipBundle? Sound_Claim;
    public AudioClipBundle? Sound_Double;
    public AudioClipBundle? Sound_Tick;

    private UIItemBinding<BaseSegment, DLG_IdleIncomeItem>? _items;
    private ResourceItemBase.ModifierReference _stdIncomeRef;
    private ResourceItemBase.ModifierReference _premIncomeRef;
    private double _stdIncome;
    private double _premIncome;
    private int _showings;
    private bool _isGiven;
    private bool _isWatching;
    private bool _isAsked;

    public IdleIncomeSet? IncomeSet { get; private set; }

    /// <summary>True while the counters still leave out what the player has earned.</summary>
    public bool IsHolding { get; private set; }

    private bool CanGive => IsActive && !_isGiven && !_isWatching;

    /// <summary>Fills the rows, and makes the counters leave the income out.</summary>
    public void Hold(IdleIncomeSet income)
    {
        IsHolding = true;
        _stdIncomeRef.Dispose();
        _premIncomeRef.Dispose();
        FillRows(income);
        _stdIncomeRef = Hold(income.Play, income.Play.StandardResource, _stdIncome);
        _premIncomeRef = Hold(income.Play, income.Play.PremiumResource, _premIncome);
    }

    public void Begin(IdleIncomeSet income)
    {
        IncomeSet = income;
        _showings++;
        _isGiven = _isAsked = false;
        Hold(income);
        Show();
        _showTime = Clock;
        _itemTick = 0;
    }

    /// <summary>Called by the button "Collect".</summary>
    public void Claim()
    {
        if (!CanGive)
            return;
        _isGiven = true;
        Sound_Claim.PlayOrNull();
        Hide();
    }

    /// <summary>Called by the button that pays the whole income once more for an advert.</summary>
    public void Double() => DoubleAdwatch().Forget();

    public async System.Threading.Tasks.ValueTask DoubleAdwatch()
    {
        if (!CanGive || IncomeSet is not { Play: var play } || Game.Instance?.AdvertManager is not { } adverts)
            return;
        // The box may close and open for another absence during the advert, so its amounts are kept here.
        var (standard, premium) = (new ResourceSet(play.StandardResource, _stdIncome), new ResourceSet(play.PremiumResource, _premIncome));
        var (standardHold, premiumHold) = (_stdIncomeRef, _premIncomeRef);
        var own = _showings;
        _isWatching = true;
        bool isWatched;
        try { isWatched = await adverts.BeginAdWatch(); }
        finally { _isWatching = false; }
        if (!isWatched)
            return;
        Sound_Double.PlayOrNull();
        if (_showings == own)
        {
            _isGiven = true;
            Hide();
        }
        LetFly(play, standard, ref standardHold);
        LetFly(play, premium, ref premiumHold);
        GiveAgain(play, standard);
        GiveAgain(play, premium);
    }

    /// <summary>
    /// A click beside the box, or Escape, collects. While the income can be doubled, the first one only asks for attention.
    /// </summary>
    public override bool SendBack()
    {
        if (!CanGive || _isAsked || BtnDouble is not { Interactable: true })
            return base.SendBack();
        _isAsked = true;
        Ask();
        return true;
    }

    public override void Deactivate()
    {
        EndHold();
        base.Deactivate();
    }

    protected override void OnDisable()
    {
        _tickInstance.Stop();
        base.OnDisable();
    }

    private void FillRows(IdleIncomeSet income)
    {
        _stdIncome = 0;
        _premIncome = 0;
        _items ??= new(ItemTemplate!);
        using var filler = _items.BeginFilling();
        foreach (var segment in income.Play.World?.BaseSegmentSystem?.ActiveSegments ?? [])
        {
            var row = filler.RequireItem(segment);
            if (income.Incomes.TryGetValue(segment, out var earned))
            {
                _stdIncome += earned.StandardIncome;
                _premIncome += earned.PremiumIncome;
                row.SetIncome(earned);
            }
            else
                row.SetIncome(null);
        }
    }

    private static ResourceItemBase.ModifierReference Hold(Play play, Currency? currency, double amount) =>
        play.GetResource(currency)?.CreateDisplayModifier(amount, HoldSeconds, float.MaxValue) ?? ResourceItemBase.ModifierReference.None;

    /// <summary>Lets the counters rise by the income that they have left out.</summary>
    public void EndHold()
    {
        IsHolding = false;
        _stdIncomeRef.End(ReleaseSeconds, 0);
        _premIncomeRef.End(ReleaseSeconds, 0);
    }

    private void LetFly(Play play, ResourceSet income, ref ResourceItemBase.ModifierReference hold)
    {
        if (income.Amount <= 0)
            return;
        hold.Dispose();
        play.DisplayDeliver(income, Transform, 0.2f);
    }

    private void GiveAgain(Play play, ResourceSet income)
    {
        if (income.Amount <= 0)
            return;
        play.Deliver(income);
        play.DisplayDeliver(income, Transform, 1);
    }
}
