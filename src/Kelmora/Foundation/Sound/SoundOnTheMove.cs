namespace Kelmora.Foundation;

/// <summary>Plays a looping sound at the position of its object while the object moves.</summary>
public sealed class SoundOnTheMove : Component
{
    private const float FadeRate = 2;

    // Seconds without movement after which the sound fades out. This is longer than a pause between two moves.
    private const float Patience = 0.4f;

    public AudioClipBundle? Sound;

    private AudioManager.PlayInstance _play;
    private Vector3 _place;
    private float _movedAt;

    protected override void OnEnable()
    {
        _place = Transform.Position;
        _movedAt = float.MinValue;
    }

    protected override void OnFrame()
    {
        var place = Transform.Position;
        if (place != _place)
        {
            _place = place;
            _movedAt = Clock.Time;
        }
        if (Clock.Time - _movedAt > Patience)
        {
            _play.FadeOut(FadeRate);
            _play = AudioManager.PlayInstance.Invalid;
            return;
        }
        if (_play.IsComplete)
            _play = Sound.Begin().RequireInstance().SetLooping(true).SetPosition(place).Play();
        _play.Position = place;
    }

    protected override void OnDisable() => _play.Stop();
}
