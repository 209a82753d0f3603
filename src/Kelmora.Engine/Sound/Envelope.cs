namespace Kelmora.Engine.Sound;

/// <summary>How a sound comes and goes: a rise, a held part, and a fall that lets it ring out.</summary>
/// <param name="Curve">1 falls evenly; higher falls fast first and rings on quietly, like struck things do.</param>
public readonly record struct Envelope(float Attack, float Hold, float Decay, float Curve = 3)
{
    public float Length => Attack + Hold + Decay;

    public float At(float seconds)
    {
        if (seconds < 0 || seconds >= Length)
            return 0;
        if (seconds < Attack)
            return seconds / Attack;
        var falling = seconds - Attack - Hold;
        return falling <= 0 ? 1 : MathF.Pow(1 - falling / Decay, Curve);
    }
}
