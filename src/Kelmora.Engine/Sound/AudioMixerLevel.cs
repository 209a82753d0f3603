namespace Kelmora.Engine.Sound;

/// <summary>A level the player moves; several groups may follow one.</summary>
internal sealed class AudioMixerLevel
{
    private float _decibels;

    public float Gain { get; private set; } = 1;

    public float Decibels
    {
        get => _decibels;
        set => (_decibels, Gain) = (value, Sound.Decibels.ToGain(value));
    }
}
