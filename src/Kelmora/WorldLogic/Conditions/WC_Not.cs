namespace Kelmora.WorldLogic;

/// <summary>True while its condition is false. Without a condition it is always false.</summary>
public sealed class WC_Not : WorldCondition
{
    public WorldCondition? Condition;

    public override Result GetResult(World world) => Condition is not null && !Condition.GetResult(world);

    protected override void BindListener(bool enable)
    {
        if (Condition is null)
            return;
        if (enable)
            Condition.OnResultChanged += Notify;
        else
            Condition.OnResultChanged -= Notify;
    }

    private void Notify(WorldCondition condition) => NotifyValueChanged();
}
