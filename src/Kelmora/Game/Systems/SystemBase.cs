namespace Kelmora;

/// <summary>
/// A system of the simulated world. It has to be below the <see cref="World"/> in the scene, and registers itself when
/// it is created. Systems are stepped in the order of their creation.
/// </summary>
/// <remarks>
/// For derived classes: in <see cref="OnCreate"/>, call the base method first, or the system is never stepped. Other
/// systems exist in <see cref="OnCreate"/>, but know the world only from <see cref="Initialise"/> on. A step can last
/// milliseconds or a month, so calculate with its length instead of looping over its ticks. When a step throws, the
/// error is logged and the step isn't repeated, so pay income before you notify listeners.
/// </remarks>
public abstract class SystemBase : Component, ISystemUpdatable
{
    private ProfilerMarker? _updateMarker;

    public World? World { get; private set; }

    /// <summary>Called once when the world starts, in the order in which the systems were created.</summary>
    public virtual void Initialise(World world) { }

    public void Step(in WorldTime time)
    {
        using (_updateMarker?.Sample())
            OnUpdate(time);
    }

    /// <summary>
    /// Registers the system with the world. Derived classes call this before they create anything else.
    /// </summary>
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

    /// <summary>
    /// The number of ticks between two times in seconds, of a clock with <paramref name="rate"/> ticks per second.
    /// </summary>
    public static int GetRateTicks(double time0, double time1, double rate, double phase) =>
        (int)Math.Clamp(Math.Round(time1 * rate + phase) - Math.Round(time0 * rate + phase), int.MinValue, int.MaxValue);

    /// <summary>The number of ticks between a stored event time in milliseconds and a time of the game clock.</summary>
    public static int GetRateTicks(uint time0, TimeSpan time1, float rate, float phase)
    {
        var passed = unchecked(WorldTime.ToInt(time1) - time0);
        return GetRateTicks(time0 / 1000d, (time0 + (double)passed) / 1000d, rate, phase);
    }

    /// <summary>
    /// The number of whole intervals that ended between two event times. All values are in milliseconds.
    /// </summary>
    public static uint GetRateTicks(uint time0, uint time1, uint intervalMS) =>
        intervalMS == 0 ? 0 : unchecked(time1 - time0 / intervalMS * intervalMS) / intervalMS;
}
