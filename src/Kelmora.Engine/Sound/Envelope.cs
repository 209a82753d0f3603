namespace Kelmora.Engine.Sound;

/// <summary>How the volume of a sound changes: it rises, is held, and falls. Times are in seconds.</summary>
/// <param name="Curve">
/// 1 falls evenly; higher values fall fast at first and then slowly, as when something is struck.
/// </param>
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
