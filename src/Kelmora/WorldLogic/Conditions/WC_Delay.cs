namespace Kelmora.WorldLogic;

/// <summary>Holds once its condition has held for a while. It tells nobody when that is: ask it again and again.</summary>
public sealed class WC_Delay : WorldCondition
{
    private const double NotRunning = -1;

    public WorldCondition? Condition;

    /// <summary>In seconds.</summary>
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
