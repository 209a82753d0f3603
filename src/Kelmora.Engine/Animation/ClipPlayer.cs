namespace Kelmora.Engine.Animation;

/// <summary>
/// Plays one clip on the parts below its object. <see cref="Time"/> goes on after the clip's end, so code that waits
/// for the end compares it with the clip's length. It runs after <see cref="Animator"/>, so where both move a part, the
/// clip player decides.
/// </summary>
[FrameOrder(EngineOrders.Clips)]
public sealed class ClipPlayer : Component
{
    private readonly List<Transform?> _parts = [];
    private AnimationClip? _bound;
    private double _time;
    private double _told = -1;

    public AnimationClip? Clip;
    public float Speed = 1;

    /// <summary>Seconds to wait, after <see cref="Play"/>, before the clip starts to move.</summary>
    public float Delay;

    public bool PlayOnEnable;

    /// <summary>True to run by real time, for objects that are shown while the game is paused.</summary>
    public bool IsUnscaled;

    public bool IsPlaying { get; private set; }

    /// <summary>
    /// Seconds played. Setting it moves the parts at once; listeners are told again of marks that lie after the new
    /// time.
    /// </summary>
    public float Time
    {
        get => (float)_time;
        set
        {
            _time = value;
            _told = value <= 0 ? -1 : value;
            Pose();
        }
    }

    /// <summary>True when the clip has been played to its end, or when there is none.</summary>
    public bool IsComplete => Clip is null || _time >= Clip.Length;

    /// <summary>Plays on from the present time.</summary>
    public void Play() => IsPlaying = true;

    /// <summary>Plays from the start, and tells listeners of all marks again.</summary>
    public void Restart()
    {
        Time = 0;
        Play();
    }

    public void Pause() => IsPlaying = false;

    protected override void OnEnable()
    {
        if (PlayOnEnable)
            Restart();
    }

    protected override void OnFrame()
    {
        if (!IsPlaying || Clip is null)
            return;
        var seconds = IsUnscaled ? Clock.UnscaledFrameTime : Clock.FrameTime;
        if (Delay > 0)
        {
            Delay -= seconds;
            return;
        }
        _time += seconds * Speed;
        Pose();
        Tell(Clip);
    }

    private void Pose()
    {
        if (Clip is null)
            return;
        if (!ReferenceEquals(_bound, Clip))
        {
            _bound = Clip;
            _parts.Clear();
            foreach (var track in Clip.Tracks)
                _parts.Add(ClipTrack.Find(Transform, track.Path));
        }
        var share = Clip.ShareAt(_time);
        for (var i = 0; i < _parts.Count; i++)
            if (_parts[i] is { } part && part.SceneObject.IsAlive())
                AnimationClip.Place(part, Clip.Tracks[i], share);
    }

    private void Tell(AnimationClip clip)
    {
        var (from, to) = (_told, _time);
        _told = _time;
        for (var i = 0; i < clip.Marks.Count; i++)
        {
            var mark = clip.Marks[i];
            var at = (double)mark.Time;
            if (clip.IsLooping && clip.Length > 0 && to > at)
                at += Math.Floor((to - at) / clip.Length) * clip.Length;
            if (at <= from || at > to)
                continue;
            for (var c = 0; c < SceneObject.ComponentList.Count; c++)
                if (SceneObject.ComponentList[c] is IAnimationEvents listener)
                    try { listener.OnAnimationEvent(mark.Name, mark.Value); }
                    catch (Exception error) { Log.Exception(error, this); }
        }
    }
}
