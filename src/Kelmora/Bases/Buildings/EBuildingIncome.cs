using Kelmora.Gui;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>A building that pays at a fixed interval while it has power, also for the time while the game was closed.</summary>
public class EBuildingIncome : EBuildingLevelable<EBuildingIncome.LevelState>, IEntityIncome, IEntityWithDynamicText, ISystemUpdatable
{
    private const float LongestPhase = 2;

    /// <summary>Where the amount floats up, as an offset from the building.</summary>
    public Vector3 IncomePivotOffset = Vector3.UnitY;

    private readonly float _phase = Chance.Float() * LongestPhase;
    private World? _steppedBy;

    /// <summary>The amount of one payment, and the seconds between payments.</summary>
    public record struct LevelState(float Interval, ResourceSet Income);

    /// <summary>True when the building stands on free ground, although its base has slots that pay more.</summary>
    public bool IsOutsideItsPlaces =>
        BuildArea is not null && Segment is { } segment && segment.Slots.Exists(static slot => slot is ESlotBuilding { IncomeMultiplier: > 1 });

    public Currency? GetIncomeCurrency() => GetIncomeConfiguration().Income.Currency;

    public LevelState GetIncomeConfiguration() => GetIncomeConfiguration(Level);

    /// <param name="home">The base that the building may be placed in.</param>
    public virtual LevelState GetIncomeConfiguration(int level, BaseSegment? home = null) => Levelable.GetState(level);

    public ResourceSet GetIncomePerMinute() => GetIncomePerMinute(Level);

    public ResourceSet GetIncomePerMinute(int level) => GetIncomePerMinute(level, HomeSlot);

    /// <summary>The income per minute in a slot, or on free ground of a base.</summary>
    public ResourceSet GetIncomePerMinute(int level, ESlotBase? slot, BaseSegment? home = null)
    {
        var (interval, income) = GetIncomeConfiguration(level, home);
        return income.Amount > 0
            ? ModifyIncome(income with { Amount = Math.Round(TimeSpan.SecondsPerMinute / interval * income.Amount) }, slot, jitter: false, home)
            : income;
    }

    public override void RegisterSelf(bool enable)
    {
        if (!enable)
        {
            _steppedBy?.RegisterUpdatable(this, false);
            _steppedBy = null;
        }
        base.RegisterSelf(enable);
        if (enable)
            (_steppedBy = World)?.RegisterUpdatable(this, true);
    }

    public void Step(in WorldTime time)
    {
        if (!IsRegistered || !IsPowered || Play is not { } play)
            return;
        var (interval, income) = GetIncomeConfiguration();
        var payments = (Segment?.GetPaidTime(time) ?? time).GetTicks(MathF.Max(interval, 1), _phase);
        if (payments == 0 || income.IsNone || income.Amount == 0)
            return;
        income = ModifyIncome(income * payments, jitter: true);
        World!.Effects?.CreateIncomeDisplay(Position + IncomePivotOffset, income);
        play.Deliver(income);
        if (time.IsBackground)
            play.NotifyIdleIncome(income, Segment);
        NotifyWorked();
    }

    public virtual void PushDynamicText(DynamicText text) =>
        PushStats(text, GetIncomePerMinute(), HasNextLevel ? GetIncomePerMinute(Level + 1) : ResourceSet.None, "/min");

    /// <summary>Writes the income, and that of the next level: "+20 Coins/min   >   +44 Coins/min".</summary>
    protected static void PushStats(DynamicText text, ResourceSet now, ResourceSet next, string rate = "")
    {
        var stats = text.GetDynamic("Stats");
        var hash = HashCode.Combine(now, next);
        if (stats.Hash == hash)
            return;
        stats.SetValue(next.IsNone ? $"+{now}{rate}" : $"+{now}{rate}<color=#8af>   >   <b>+{next}{rate}</b></color>", hash);
    }
}
