using Kelmora.Gui;

namespace Kelmora.Bases;

/// <summary>Earns more with every fuse that its base has seen, in whole amounts that are seconds apart.</summary>
public sealed class EBuildingOreRefiner : EBuildingIncome, IEntityWithAmount, IBuildingCustomCue
{
    /// <summary>The least seconds between payments; 0 or less pays as it comes.</summary>
    public float OverrideInterval = 4;

    public override LevelState GetIncomeConfiguration(int level, BaseSegment? home = null)
    {
        var (interval, income) = base.GetIncomeConfiguration(level);
        if ((Segment ?? home) is { } segment)
            income *= segment.Statistics.TurretFuseCount;
        if (OverrideInterval <= 0 || income.Amount <= 0)
            return new(interval, income);
        // Whole amounts, as far apart as it takes for every single fuse to count.
        var amount = Math.Ceiling(OverrideInterval * income.Amount / interval);
        return new((float)(amount * interval / income.Amount), income with { Amount = amount });
    }

    public double GetAmount(ESlotBase? slot) => ModifyIncome(Levelable.GetState().Income, slot, jitter: false).Amount;

    public void ApplyCue(ref string cue)
    {
        if (Segment is not null)
            cue += $"\nEarning {GetIncomePerMinute()} per minute";
    }

    /// <summary>What one fuse is worth.</summary>
    public override void PushDynamicText(DynamicText text) => PushStats(text,
        ModifyIncome(Levelable.GetState().Income, jitter: false),
        HasNextLevel ? ModifyIncome(Levelable.GetState(Level + 1).Income, jitter: false) : default, "/min per fuse");
}
