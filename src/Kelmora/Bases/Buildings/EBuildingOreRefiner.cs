using Kelmora.Gui;

namespace Kelmora.Bases;

/// <summary>A building that earns more with each fusion in its base, in whole amounts some seconds apart.</summary>
public sealed class EBuildingOreRefiner : EBuildingIncome, IEntityWithAmount, IBuildingCustomCue
{
    /// <summary>The least number of seconds between payments; 0 or less keeps the interval of the level.</summary>
    public float OverrideInterval = 4;

    public override LevelState GetIncomeConfiguration(int level, BaseSegment? home = null)
    {
        var (interval, income) = base.GetIncomeConfiguration(level);
        if ((Segment ?? home) is { } segment)
            income *= segment.Statistics.TurretFuseCount;
        if (OverrideInterval <= 0 || income.Amount <= 0)
            return new(interval, income);
        // The interval grows so that the whole amounts add up to the exact income.
        var amount = Math.Ceiling(OverrideInterval * income.Amount / interval);
        return new((float)(amount * interval / income.Amount), income with { Amount = amount });
    }

    public double GetAmount(ESlotBase? slot) => ModifyIncome(Levelable.GetState().Income, slot, jitter: false).Amount;

    public void ApplyCue(ref string cue)
    {
        if (Segment is not null)
            cue += $"\nEarning {GetIncomePerMinute()} per minute";
    }

    /// <summary>Writes what one fusion adds to the income.</summary>
    public override void PushDynamicText(DynamicText text) => PushStats(text,
        ModifyIncome(Levelable.GetState().Income, jitter: false),
        HasNextLevel ? ModifyIncome(Levelable.GetState(Level + 1).Income, jitter: false) : default, "/min per fuse");
}
