namespace Kelmora.WorldLogic;

/// <summary>
/// True when its condition has been true for some time. It doesn't notify its listeners of that, so the result has
/// to be checked repeatedly.
/// </summary>
public sealed class WC_Delay : WorldCondition
{
    private const double NotRunning = -1;

    public WorldCondition? Condition;

    /// <summary>Seconds for which the condition has to be true.</summary>
    public float Delay = 1;

    private double _endTime = NotRunning;

    public override Result GetResult(World world)
    {
        if (Condition is null || !Condition.GetResult(world))
        {
            _endTime = NotRunning;
            return Result.False;
        }
        if (_endTime < 0)
            _endTime = Clock.Now + Delay;
        return Clock.Now >= _endTime;
    }

    protected override void BindListener(bool enable) { }
}
