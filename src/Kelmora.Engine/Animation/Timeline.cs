namespace Kelmora.Engine.Animation;

/// <summary>
/// Plays clips on objects, and shows objects for a while, each at its own time. A timeline that has ended keeps its end
/// time, so that code that checks it later still sees the end.
/// </summary>
[FrameOrder(EngineOrders.Timelines)]
public sealed class Timeline : Component
{
    private double _time;

    public List<TimelineTrack> Tracks = [];
    public TimelineEnd EndMode;
    public bool PlayOnEnable;

    /// <summary>True to run by real time, for objects that are shown while the game is paused.</summary>
    public bool IsUnscaled;

    public bool IsPlaying { get; private set; }

    /// <summary>The time at which the last track ends, in seconds.</summary>
    public float Duration
    {
        get
        {
            var end = 0f;
            foreach (var track in Tracks)
                end = MathF.Max(end, track.Start + track.Length);
            return end;
        }
    }

    /// <summary>Seconds played. Setting it shows that moment at once.</summary>
    public float Time
    {
        get => (float)_time;
        set
        {
            _time = Math.Clamp(value, 0, Duration);
            Show();
        }
    }

    /// <summary>
    /// Plays a clip on an object from a start time on, in seconds. Length 0 stands for the whole clip.
    /// </summary>
    public Timeline Add(Transform target, AnimationClip clip, float start = 0, float length = 0)
    {
        Tracks.Add(new() { Target = target, Clip = clip, Start = start, Length = length > 0 ? length : clip.Length });
        return this;
    }

    /// <summary>
    /// Shows an object only for some seconds from a start time on, and switches it off before and after.
    /// </summary>
    public Timeline Add(SceneObject target, float start, float length)
    {
        Tracks.Add(new() { Target = target.Transform, Start = start, Length = length });
        return this;
    }

    /// <summary>Plays on from the present time, or from the start when the timeline is at its end.</summary>
    public void Play()
    {
        if (_time >= Duration)
            _time = 0;
        IsPlaying = true;
        Show();
    }

    public void Stop() => IsPlaying = false;

    protected override void OnEnable()
    {
        if (PlayOnEnable)
            Play();
    }

    protected override void OnFrame()
    {
        if (!IsPlaying)
            return;
        var duration = Duration;
        _time += IsUnscaled ? Clock.UnscaledFrameTime : Clock.FrameTime;
        if (_time >= duration)
        {
            _time = EndMode == TimelineEnd.Loop && duration > 0 ? _time % duration : duration;
            IsPlaying = EndMode != TimelineEnd.None;
        }
        Show();
    }

    private void Show()
    {
        for (var i = 0; i < Tracks.Count; i++)
        {
            var track = Tracks[i];
            if (track.Target is not { } target || !target.SceneObject.IsAlive())
                continue;
            if (track.Clip is null)
                target.SceneObject.Active = _time >= track.Start && _time < track.Start + track.Length;
            else if (_time >= track.Start)
                track.Clip.Sample(target, (float)Math.Min(_time - track.Start, track.Length));
        }
    }
}
