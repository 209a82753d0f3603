namespace Kelmora.Engine.Sound;

/// <summary>The shapes of a tone's wave, from soft to harsh.</summary>
public enum Waveform
{
    Sine,
    Triangle,
    Square,
    Saw,
}
