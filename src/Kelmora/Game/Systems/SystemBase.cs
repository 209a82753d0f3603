namespace Kelmora;

/// <summary>
/// A service of the simulated world. Placed below the <see cref="World"/>, it registers itself when it is
/// created; the scene's order of creation is the order in which systems are stepped.
/// </summary>
/// <remarks>
/// When you derive from it: <see cref="OnCreate"/> calls the base first, or the world never steps the system. Other
/// systems exist in <see cref="OnCreate"/> but know the world only from <see cref="Initialise"/> on. A step may last
/// milliseconds or a month: compute with its length, don't loop over its ticks. What throws in a step is logged and the
/// time counts as lived, so pay first and tell the listeners afterwards.
/// </remarks>
public abstract class SystemBase : Component, ISystemUpdatable
{
    private ProfilerMarker? _updateMarker;

    public World? World { get; private set; }

    /// <summary>Called once, when the world starts, in the order of registration.</summary>
    public virtual void Initialise(World world) { }

    public void Step(in WorldTime time)
    {
        using (_updateMarker?.Sample())
            OnUpdate(time);
    }

    /// <summary>Registers with the world; systems with more to create do so after the base.</summary>
    protected override void OnCreate()
    {
        World = GetAbove<World>();
        World?.RegisterSystem(this, true);
        _updateMarker = new ProfilerMarker($"Updating {Name}");
    }

    protected sealed override void OnDestroy()
    {
        OnDispose();
        World?.RegisterSystem(this, false);
    }

    protected virtual void OnDispose() { }
    protected virtual void OnUpdate(in WorldTime time) { }

    /// <summary>How many ticks of a clock of so many a second lie between two times in seconds.</summary>
    public static int GetRateTicks(double time0, double time1, double rate, double phase) =>
        (int)Math.Clamp(Math.Round(time1 * rate + phase) - Math.Round(time0 * rate + phase), int.MinValue, int.MaxValue);

    /// <summary>The same between a stored event time in milliseconds and a time of the game clock.</summary>
    public static int GetRateTicks(uint time0, TimeSpan time1, float rate, float phase)
    {
        var passed = unchecked(WorldTime.ToInt(time1) - time0);
        return GetRateTicks(time0 / 1000d, (time0 + (double)passed) / 1000d, rate, phase);
    }

    /// <summary>How many whole intervals, in milliseconds, ended between two event times.</summary>
    public static uint GetRateTicks(uint time0, uint time1, uint intervalMS) =>
        intervalMS == 0 ? 0 : unchecked(time1 - time0 / intervalMS * intervalMS) / intervalMS;
}
