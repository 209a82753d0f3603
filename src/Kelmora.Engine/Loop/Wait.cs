namespace Kelmora.Engine;

/// <summary>What a routine waits for before its next step.</summary>
public readonly struct Wait
{
    private readonly double _seconds;
    private readonly Func<bool>? _condition;

    private Wait(double seconds, Func<bool>? condition)
    {
        _seconds = seconds;
        _condition = condition;
    }

    public static Wait Frame => default;

    /// <summary>Waits for some seconds of scaled game time.</summary>
    public static Wait Seconds(double seconds) => new(seconds, null);

    /// <summary>Waits until a condition is true, which is checked once a frame.</summary>
    public static Wait Until(Func<bool> condition) => new(0, condition);

    internal bool IsOver(double since) => _condition is null ? Clock.Now - since >= _seconds : _condition();
}
