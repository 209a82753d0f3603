namespace Kelmora.Engine.Sound;

/// <summary>A volume that the player sets; several groups can share it.</summary>
internal sealed class AudioMixerLevel
{
    private float _decibels;

    public float Gain { get; private set; } = 1;

    public float Decibels
    {
        get => _decibels;
        set
        {
            _decibels = value;
            Gain = Sound.Decibels.ToGain(value);
        }
    }
}
