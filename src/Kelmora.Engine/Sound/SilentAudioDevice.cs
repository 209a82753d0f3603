namespace Kelmora.Engine.Sound;

/// <summary>
/// Takes the place of the loudspeakers when there are none: sounds begin and end on time, but aren't heard.
/// </summary>
public sealed class SilentAudioDevice(SoundMixer mixer) : AudioDevice
{
    private double _lastSeconds = Clock.Source.Seconds;
    private double _owed;

    public override bool IsPaused
    {
        get;
        set
        {
            // The time since the last call still belongs to the old state.
            Advance();
            field = value;
        }
    }

    /// <remarks>Uses real time, not frame time, because loudspeakers also go on playing during a long frame.</remarks>
    public override void Advance()
    {
        var seconds = Clock.Source.Seconds;
        var passed = seconds - _lastSeconds;
        _lastSeconds = seconds;
        if (IsPaused || !(passed > 0))
            return;
        _owed += passed * SoundMixer.SampleRate;
        var frames = (long)_owed;
        _owed -= frames;
        mixer.Skip(frames);
    }
}
