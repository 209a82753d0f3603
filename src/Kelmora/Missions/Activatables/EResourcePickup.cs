using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Missions;

/// <summary>Money that lies on the ground, for a soldier who walks over it or is sent there.</summary>
public class EResourcePickup : ECollectablePickup
{
    private const double MinutesBelow = 1_000;
    private const double LeastPerMinute = 1_000;
    private const float NumberHeight = 0.5f;

    /// <summary>The money that the pickup pays. Below a thousand, an amount of the standard currency counts minutes of income.</summary>
    public ResourceSet Resource;

    private MonoEntity? _collector;

    public override void PerformPickup(MonoEntity? source)
    {
        if (IsActivated)
            return;
        _collector = source;
        SetActivated(true);
        _collector = null;
    }

    /// <summary>
    /// Pays the soldier who took it, or the hero when a script activated it. Every way leads through here, so it pays only once.
    /// </summary>
    public override void NotifyActivatedChanged(bool activated, bool isUserAction)
    {
        if (activated && isUserAction)
        {
            DeliverIncomeTo(_collector ?? World?.Soldier);
            BeginCollecting();
            return;
        }
        StopCollecting();
        base.NotifyActivatedChanged(activated, isUserAction);
    }

    public void DeliverIncomeTo(MonoEntity? source)
    {
        if (Play is not { } play || Resource.IsNone)
            return;
        var income = Resource;
        if (ReferenceEquals(income.Currency, play.StandardResource) && income.Amount < MinutesBelow)
            income = income with { Amount = Math.Max(play.GetIncomePerMinute().Amount, LeastPerMinute) * income.Amount };
        if (source is not IEntityResourceDelivery own)
            play.Deliver(income);
        else if (!own.DeliverResource(income))
            return;
        World!.Effects?.CreateIncomeDisplay(Position + Vector3.UnitY * NumberHeight, income);
    }
}
