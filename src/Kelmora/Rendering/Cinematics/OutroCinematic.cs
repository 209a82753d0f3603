using System.Threading.Tasks;
using Kelmora.Engine.Sound;
using Kelmora.Foundation;
using Kelmora.Missions;

namespace Kelmora.Rendering;

/// <summary>How the story ends: dawn, the bells of all bases, and the ferry that comes home. A script activates it, and waits until it is over.</summary>
public sealed class OutroCinematic : CinematicBase, IActivatable, IActivatableProgress
{
    // Times of the day: it begins in the last of the night, and ends in the morning.
    private const float LastDark = 76;
    private const float Dawn = 92;

    /// <summary>The part of the scene in which it dawns.</summary>
    private const float DawnShare = 0.5f;

    /// <summary>How softly the ferry slows down: she takes her time.</summary>
    private const float Braking = 2;

    /// <summary>The whole scene.</summary>
    public float Seconds = 60;

    /// <summary>Comes in from where it stands.</summary>
    public Transform? Ferry;

    public Vector3 Berth;

    /// <summary>The one that lies there for good, once she has come in.</summary>
    public SceneObject? Moored;

    /// <summary>How far the camera moves while the ferry comes.</summary>
    public Vector3 Glide;

    /// <summary>Degrees that the camera turns meanwhile: from the ferry to the land.</summary>
    public float Pan;

    /// <summary>How the bells are played; what they ring is only made when it is needed.</summary>
    public AudioClipBundle? Bells;

    public Func<Task<AudioClip>>? Ring;

    public AudioClipBundle? Horn;

    /// <summary>When the ferry answers the bells.</summary>
    public float[] HornTimes = [];

    private readonly List<IActivatableListener> _listeners = [];
    private Vector3 _start, _eye;
    private Quaternion _look;
    private AudioManager.PlayInstance _ringing;
    private float _beginTime;
    private int _horns;
    private bool _isOn;

    public bool IsActivated { get; private set; }

    public bool IsInProgress => Manager is { } manager && (ReferenceEquals(manager.BoundCinematic, this) || ReferenceEquals(manager.ActiveCinematic, this));

    private static CinematicManager? Manager => Game.Instance?.Coordinator?.CinematicManager;

    public void SetActivated(bool activated)
    {
        if (activated == IsActivated)
            return;
        IsActivated = activated;
        if (activated)
        {
            Manager?.BeginCinematic(this);
            Manager?.Run(KeepPeace());
        }
        else if (IsInProgress)
            Manager?.EndCinematic();
        WatcherList.Tell(_listeners, this, static (listener, outro) =>
        {
            listener.NotifyActivated(outro);
            listener.NotifyActivatedChanged(outro, outro.IsActivated);
        });
    }

    public void RegisterListener(IActivatableListener listener, bool enable) => _listeners.AddRemove(listener, enable);

    public override bool GetIsComplete() => _isOn && Clock.Time - _beginTime >= Seconds;

    public override void RegisterAcitvation(bool enable)
    {
        if (enable == _isOn)
            return;
        _isOn = enable;
        if (Game.Instance?.Play is { } play)
        {
            play.World?.LOSManager?.RegisterDisabled(enable);
            play.Configuration.DisableMusicRef += enable ? 1 : -1;
            // A player who skips the film comes back to the morning, too.
            play.World?.TimeOfDay?.SetTime(enable ? LastDark : Dawn);
        }
        Moored?.Active = !enable;
        _beginTime = Clock.Time;
        _horns = 0;
        base.RegisterAcitvation(enable);
        _ringing.FadeOut(1);
        if (enable)
            RingBells().Forget();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _start = Ferry?.LocalPosition ?? default;
        _eye = Camera?.Transform.LocalPosition ?? default;
        _look = Camera?.Transform.LocalRotation ?? Quaternion.Identity;
    }

    protected override void OnFrame()
    {
        var time = Clock.Time - _beginTime;
        var share = Scalar.Clamp01(time / Seconds);
        Game.Instance?.Play?.World?.TimeOfDay?.SetTime(Scalar.Lerp(LastDark, Dawn, Scalar.Clamp01(share / DawnShare)));
        var way = 1 - MathF.Pow(1 - share, Braking);
        if (Ferry is not null)
            Ferry.LocalPosition = Vector3.Lerp(_start, Berth, way);
        if (Camera is not null)
        {
            Camera.Transform.LocalPosition = _eye + Glide * way;
            Camera.Transform.LocalRotation = Turn.About(Vector3.UnitY, Pan * way) * _look;
        }
        if (_horns < HornTimes.Length && time >= HornTimes[_horns])
        {
            _horns++;
            Horn.PlayOrNull();
        }
    }

    /// <summary>Nobody talks over it, and nothing else begins, from the moment in which the picture fades.</summary>
    private IEnumerator<Wait> KeepPeace()
    {
        using var peace = new Busy(Busy.Id_Endgame);
        while (this.IsAlive() && IsInProgress)
            yield return Wait.Frame;
    }

    /// <summary>Bells and music begin together, for they are one piece.</summary>
    private async ValueTask RingBells()
    {
        if (Ring is null)
            return;
        var clip = await Ring();
        if (!_isOn || !this.IsAlive() || AudioManagerKv.Instance is not { } audio)
            return;
        audio.StopMusic();
        audio.SetMusicTrack(audio.NormalMusic, fadeOut: 0, fadeIn: 0, crossfade: false);
        var play = Bells.Begin().RequireInstance();
        play.Clip = clip;
        _ringing = play.Play();
    }
}
