using Kelmora.Foundation;

namespace Kelmora;

/// <summary>
/// The time of day, in degrees: 0 is midnight and 180 is noon. The world advances it, and in every frame the scene is
/// lit by a table of samples.
/// </summary>
public sealed partial class TimeOfDay : Component
{
    private const float FullDay = 360;
    private const float Noon = 180;

    // A time that is past a limit by no more than this fraction of a day returns to the limit.
    private const float PastLimit = 0.1f;

    public float Time = Noon;
    public float SunAngle = -90;
    public float MoonAngle = -90;
    public float SunIntensity = 1;
    public float MoonIntensity = 1;

    /// <summary>Keeps the sun and the moon away from the horizon. 0 switches this off.</summary>
    public float AngleClampIntensity = 1.5f;

    /// <summary>How long a blend between two samples stays near the brighter one.</summary>
    public float LightForceOnPower = 4;
    public float ShadowForceOnPower = 2;

    /// <summary>True when the samples only describe the morning, and the afternoon uses them backwards.</summary>
    public bool MirrorAround180 = true;

    /// <summary>Degrees per second of world time.</summary>
    public float BaseRate = 2;

    /// <summary>The samples of the light, sorted by time.</summary>
    public LightCapture[] Captures = [];

    private readonly List<float> _rateModifiers = [];
    private readonly List<float> _limitTimes = [];
    private float _limitVelocity;

    /// <summary>Degrees per second: the base rate multiplied by all registered modifiers.</summary>
    public float Rate { get; private set; }

    /// <summary>True while a limit holds the time of day, for an unknown time.</summary>
    public bool IsHeld => _limitTimes.Count > 0;

    public void SetTime(float time) => Time = time;

    /// <summary>Advances the time of day by a step of the world.</summary>
    public void OnUpdate(float deltaTime)
    {
        if (_limitTimes.Count == 0)
        {
            Time = (Time + Rate * deltaTime) % FullDay;
            return;
        }
        var limit = _limitTimes[0];
        var offset = Time - limit;
        offset -= FullDay * MathF.Ceiling(offset / FullDay - PastLimit);
        offset = Easing.VelocityEase(offset, 0, Rate * 0.5f, ref _limitVelocity, deltaTime);
        Time = Scalar.Repeat(limit + offset, FullDay);
    }

    public void RegisterRateModifier(float amount, bool enable)
    {
        _rateModifiers.AddRemove(amount, enable);
        Rate = BaseRate;
        foreach (var modifier in _rateModifiers)
            Rate *= modifier;
    }

    /// <summary>
    /// Adds or removes a limit. While there are limits, the time moves to the first one and stops there.
    /// </summary>
    public void RegisterTimeLimit(float time, bool enable)
    {
        if (enable && _limitTimes.Count == 0)
            _limitVelocity = Rate;
        _limitTimes.AddRemove(time, enable);
    }

    protected override void OnCreate()
    {
        Rate = BaseRate;
        UpdateLighting();
    }

    protected override void OnAfterFrame()
    {
        UpdateOverrides(Clock.FrameTime);
        UpdateLighting();
    }
}
