namespace Kelmora.Engine.Sound;

/// <summary>Stands in where there is no sound card: sounds begin and end on time, unheard.</summary>
public sealed class SilentAudioDevice(SoundMixer mixer) : AudioDevice
{
    private double _lastSeconds = Clock.Source.Seconds;
    private double _owed;

    public override bool IsPaused
    {
        get;
        set
        {
            // Nobody may have called while the game was held: that time belongs to the old state.
            Advance();
            field = value;
        }
    }

    /// <remarks>Real time, not frame time: loudspeakers too play on through a long frame.</remarks>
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
