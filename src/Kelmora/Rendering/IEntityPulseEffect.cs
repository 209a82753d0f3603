namespace Kelmora.Rendering;

/// <summary>Can pulse, to show that something may be put there.</summary>
public interface IEntityPulseEffect
{
    void SetPulseEffect(PulseModes mode);
}
