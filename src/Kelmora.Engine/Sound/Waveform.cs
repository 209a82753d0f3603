namespace Kelmora.Engine.Sound;

/// <summary>The shapes a tone can have, from soft to harsh.</summary>
public enum Waveform
{
    Sine,
    Triangle,
    Square,
    Saw,
}
