using Kelmora.Foundation;

namespace Kelmora;

/// <summary>
/// The world's clock of day and night, in degrees: 0 is midnight, 180 noon. The world moves it on; every frame
/// it lights the scene from a table of samples.
/// </summary>
public sealed partial class TimeOfDay : Component
{
    private const float FullDay = 360;
    private const float Noon = 180;

    // A time up to this share of a day past a limit counts as past it and comes back.
    private const float PastLimit = 0.1f;

    public float Time = Noon;
    public float SunAngle = -90;
    public float MoonAngle = -90;
    public float SunIntensity = 1;
    public float MoonIntensity = 1;

    /// <summary>Keeps the light from sinking to the horizon; 0 lets it.</summary>
    public float AngleClampIntensity = 1.5f;

    /// <summary>How long a blend stays with the brighter of two samples.</summary>
    public float LightForceOnPower = 4;
    public float ShadowForceOnPower = 2;

    /// <summary>The samples describe the morning; the afternoon runs them backwards.</summary>
    public bool MirrorAround180 = true;

    /// <summary>Degrees for each second of world time.</summary>
    public float BaseRate = 2;

    /// <summary>By time, ascending.</summary>
    public LightCapture[] Captures = [];

    private readonly List<float> _rateModifiers = [];
    private readonly List<float> _limitTimes = [];
    private float _limitVelocity;

    /// <summary>The base rate times all that is registered.</summary>
    public float Rate { get; private set; }

    /// <summary>Nobody can say when it goes on.</summary>
    public bool IsHeld => _limitTimes.Count > 0;

    public void SetTime(float time) => Time = time;

    /// <summary>Moves on by a step of the world, of whatever length.</summary>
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

    /// <summary>While any limit is registered, the time eases toward the first and stays there.</summary>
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
