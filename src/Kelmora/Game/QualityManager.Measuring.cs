using System.Threading.Tasks;
using Kelmora.Input;
using Kelmora.Rendering;

namespace Kelmora;

// Measures how fast the machine draws, and chooses the quality by that.
public sealed partial class QualityManager
{
    private const int FirstJudgedFrame = 20;
    private const int SwitchedOff = -1;

    // The quality changes when frames have collected more points than this, without a frame of the opposite kind.
    private const int PointsToChange = 10;
    private const int IdleFrameRate = 15;
    private const float VerySlow = 0.2f;
    private const float Slow = 1 / 15f;
    private const float SlowAtIdle = 0.1f;
    private const float Fast = 0.02f;
    private const float FastAtLowest = 1 / 30f;

    // Seconds until a level that was too slow is tried again. The wait doubles each time that level fails.
    private const float FirstPatience = 30;
    private const float MostPatience = 1000;

    private int _measuredSteps;
    private int _timedFrames = SwitchedOff;
    private int _timedState;
    private int _tooMuch = int.MaxValue;
    private float _retryTime;
    private float _patience = FirstPatience;

    /// <summary>
    /// Points for the frames that were measured at the first start: fast frames are good, slow ones are bad.
    /// </summary>
    public record struct MeasurementData(int TotalFrames, int GoodFrames, int BadFrames);

    public MeasurementData Measurement { get; private set; }

    /// <summary>True while frames are being measured. The frame rate isn't limited then.</summary>
    public bool IsMeasuring { get; private set; }

    public bool AutoEnabled => _timedFrames >= 0;

    public void SetAutoEnabled(bool enable)
    {
        _timedFrames = enable ? 0 : SwitchedOff;
        Preferences.SetInt(AutoKey, enable ? 1 : 0);
        Enabled = true;
    }

    public void BeginMeasuring()
    {
        Measurement = default;
        _measuredSteps = 0;
        IsMeasuring = true;
    }

    public void EndMeasurement()
    {
        IsMeasuring = false;
        Preferences.SetInt(MeasuredKey, 0);
        Preferences.BeginFlush();
    }

    protected override void OnFrame()
    {
        if (Clock.PictureTime == 0 || Clock.UnscaledTime < NoChangeUntil || Clock.FrameCount < FirstJudgedFrame)
            return;
        if (IsMeasuring)
            Measure(Clock.PictureTime);
        else if (AutoEnabled)
            Watch(Clock.PictureTime, Clock.SmoothFrameTime);
        else
            Enabled = false;
    }

    private void Measure(float frameTime)
    {
        if (CameraManager.FindMainCamera() is not { Enabled: true, CullingMask: not 0 })
            return;
        var grade = frameTime switch
        {
            < 1 / 55f => 2,
            < 0.02f => 1,
            > 0.05f => -2,
            > 1 / 30f => -1,
            _ => 0,
        };
        var (total, good, bad) = Measurement;
        Measurement = new(total + Math.Max(Math.Abs(grade), 1), good + Math.Max(grade, 0), bad + Math.Max(-grade, 0));
        (total, good, bad) = Measurement;
        if (Game.IsDebugMode)
            Log.Message($"Quality G:{good} - B:{bad} / {total}");

        var isEasy = good > 50;
        if (isEasy && _measuredSteps >= 0 && CurrentQuality < MaxQuality)
        {
            Step(1);
            return;
        }
        if (!isEasy && _measuredSteps > 0 && (total > 100 || bad > 10))
        {
            // The level below was fast enough, so it is used.
            Step(-1);
            EndMeasurement();
            return;
        }
        if (total > 100 || isEasy)
        {
            EndMeasurement();
            return;
        }
        if (bad <= 5 * Math.Max(good - 1, 0) + 10)
            return;
        Step(-1);
        if (CurrentQuality > 0)
            return;
        EndMeasurement();
        TellLowQuality().Forget();
    }

    /// <summary>
    /// Tells the player that the quality was reduced. Waits for the end of a film, which would
    /// continue behind the message.
    /// </summary>
    private static async ValueTask TellLowQuality()
    {
        while (CinematicManager.Instance is { HasCinematic: true } or { ActiveCinematic: not null })
            await NextFrame.Awaited;
        if (Game.Instance is { PlayUI: { } hud } game && game.IsAlive())
            hud.ShowMessage("Low Quality", "Graphics quality has been reduced to improve performance. You can increase quality in Settings.");
    }

    private void Step(int by)
    {
        _measuredSteps = by;
        SetQuality(Math.Max(CurrentQuality + by, 0), enableAuto: false);
        Measurement = default;
    }

    private void Watch(float frameTime, float smoothTime)
    {
        var points = Judge(frameTime, smoothTime);
        if (Math.Sign(points) != Math.Sign(_timedState))
            _timedFrames = 0;
        _timedState = points;
        _timedFrames += Math.Abs(points);
        if (_timedFrames <= PointsToChange)
            return;
        var level = Math.Clamp(CurrentQuality + Math.Sign(points), AutoQualityRange.X, AutoQualityRange.Y);
        if (level > CurrentQuality && level >= _tooMuch && Clock.UnscaledTime < _retryTime)
            return;
        if (level < CurrentQuality)
        {
            // The wait becomes longer when the same level fails again. Otherwise the quality would
            // switch back and forth forever.
            _patience = CurrentQuality == _tooMuch ? MathF.Min(_patience * 2, MostPatience) : FirstPatience;
            _tooMuch = CurrentQuality;
            _retryTime = Clock.UnscaledTime + _patience;
        }
        SetQuality(level, enableAuto: true);
    }

    /// <summary>
    /// Rates a frame. Points below 0 mean that the machine is too slow for the current quality, points
    /// above 0 that it could do more.
    /// </summary>
    private int Judge(float frameTime, float smoothTime)
    {
        if (frameTime > 2 * smoothTime || Clock.TimeScale != 1)
            return 0;
        // While the player does nothing, the game lowers the frame rate itself.
        var isResting = Clock.TargetFrameRate == IdleFrameRate;
        if (smoothTime > VerySlow)
            return -3;
        if (smoothTime > (CurrentQuality == 1 || isResting ? SlowAtIdle : Slow))
            return -2;
        return smoothTime < (CurrentQuality == 0 ? FastAtLowest : Fast) ? 1 : 0;
    }
}
