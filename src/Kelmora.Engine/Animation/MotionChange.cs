namespace Kelmora.Engine.Animation;

/// <summary>A change of a layer from one state to another, with its conditions and the seconds of its fade.</summary>
public sealed class MotionChange
{
    internal readonly record struct Condition(int Hash, float Above, float Below);

    private readonly List<Condition> _conditions = [];

    internal MotionChange(MotionState? from, MotionState to, float seconds)
    {
        From = from;
        To = to;
        Seconds = seconds;
    }

    /// <summary>The state that the change starts from; null for any state.</summary>
    public MotionState? From { get; }
    public MotionState To { get; }
    public float Seconds { get; }

    internal bool WaitsForEnd { get; private set; }
    internal List<Condition> Conditions => _conditions;

    /// <summary>Allows the change only while a switch is on, or once a trigger has been set.</summary>
    public MotionChange When(string parameter) => WhenAbove(parameter, 0.5f);

    public MotionChange Unless(string parameter) => WhenBelow(parameter, 0.5f);

    public MotionChange WhenAbove(string parameter, float value)
    {
        _conditions.Add(new(AnimatorHash.Of(parameter), value, float.PositiveInfinity));
        return this;
    }

    public MotionChange WhenBelow(string parameter, float value)
    {
        _conditions.Add(new(AnimatorHash.Of(parameter), float.NegativeInfinity, value));
        return this;
    }

    /// <summary>Allows the change only after the present state has been played to its end.</summary>
    public MotionChange AtEnd()
    {
        WaitsForEnd = true;
        return this;
    }
}
