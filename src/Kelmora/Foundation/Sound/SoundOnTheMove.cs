namespace Kelmora.Foundation;

/// <summary>Hums for as long as its object moves, and from where it is.</summary>
public sealed class SoundOnTheMove : Component
{
    private const float FadeRate = 2;

    // How long the sound waits for the next way: longer than a pause between two.
    private const float Patience = 0.4f;

    public AudioClipBundle? Sound;

    private AudioManager.PlayInstance _play;
    private Vector3 _place;
    private float _movedAt;

    protected override void OnEnable() => (_place, _movedAt) = (Transform.Position, float.MinValue);

    protected override void OnFrame()
    {
        var place = Transform.Position;
        if (place != _place)
            (_place, _movedAt) = (place, Clock.Time);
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
