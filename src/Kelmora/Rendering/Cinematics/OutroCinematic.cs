using System.Threading.Tasks;
using Kelmora.Engine.Sound;
using Kelmora.Foundation;
using Kelmora.Missions;

namespace Kelmora.Rendering;

/// <summary>
/// The end of the story: at dawn the bells of all bases ring, and the ferry comes home. A script activates it, and waits until it
/// is over.
/// </summary>
public sealed class OutroCinematic : CinematicBase, IActivatable, IActivatableProgress
{
    // The times of day when the scene begins, late in the night, and ends, in the morning.
    private const float LastDark = 76;
    private const float Dawn = 92;

    /// <summary>The share of the scene after which the night is over.</summary>
    private const float DawnShare = 0.5f;

    /// <summary>The higher this power, the earlier the ferry slows down.</summary>
    private const float Braking = 2;

    /// <summary>The length of the scene.</summary>
    public float Seconds = 60;

    /// <summary>The ferry, which sails from its place to the berth.</summary>
    public Transform? Ferry;

    public Vector3 Berth;

    /// <summary>The ferry that lies at the berth after the scene.</summary>
    public SceneObject? Moored;

    /// <summary>How far the camera moves while the ferry comes in.</summary>
    public Vector3 Glide;

    /// <summary>How many degrees the camera turns meanwhile, from the ferry to the land.</summary>
    public float Pan;

    /// <summary>The sound settings of the bells. <see cref="Ring"/> makes the sound itself when it is needed.</summary>
    public AudioClipBundle? Bells;

    public Func<Task<AudioClip>>? Ring;

    public AudioClipBundle? Horn;

    /// <summary>The seconds at which the ferry sounds its horn.</summary>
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
            // The time of day changes to the morning even when the player skips the scene.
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

    /// <summary>Holds back dialogue and other events from the fade to black until the scene ends.</summary>
    private IEnumerator<Wait> KeepPeace()
    {
        using var peace = new Busy(Busy.Id_Endgame);
        while (this.IsAlive() && IsInProgress)
            yield return Wait.Frame;
    }

    /// <summary>Starts the bells and the music at the same time, because they belong together.</summary>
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
